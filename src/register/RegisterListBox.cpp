#include "register/RegisterListBox.h"

#include "base/Number.h"
#include "base/Text.h"
#include "prefs/Preferences.h"

RegisterListBox::RegisterListBox() {
  CustomListBox::CellTextPaint = [this](Graphics& g, int64_t row, int64_t column, int64_t x, int64_t y) {
    return Event_CellTextPaint(g, row, column, x, y);
  };
  CompareRows = [this](int64_t row1, int64_t row2, int64_t column, int64_t& result) {
    return Event_CompareRows(row1, row2, column, result);
  };
}

bool RegisterListBox::Event_CellTextPaint(Graphics& g, int64_t row, int64_t column, int64_t x, int64_t y) {
  const Preferences::RegisterColumns& columns = Preferences::Columns;
  const auto colorOf = [](bool negative) { return negative ? Preferences::DebitColor : Preferences::CreditColor; };
  const auto amountIsNegative = [this, row] {
    return Cell(row, columns.Debit).contains('-') || Cell(row, columns.Credit).contains('-');
  };

  if (column == columns.Debit || column == columns.Credit || column == columns.Balance ||
      column == columns.ClearedBalance) {
    g.SetForeColor(colorOf(Cell(row, column).contains('-')));
  } else if ((column == columns.Number && IsNumber(Cell(row, column))) ||
             (column == columns.Category && Equal(CellTag(row, column).Text(), "split"))) {
    g.SetForeColor(colorOf(amountIsNegative()));
  }
  CellTextPaint(g, row, column, x, y);
  return false;
}

// Never answers that two rows are equal; the list's sort keeps the order of two rows that both claim to come first.
bool RegisterListBox::Event_CompareRows(int64_t row1, int64_t row2, int64_t column, int64_t& result) {
  const Preferences::RegisterColumns& columns = Preferences::Columns;
  if (column == columns.Date || column == columns.Cleared) {
    const int order = CellTag(row1, column).Text().compare(CellTag(row2, column).Text());
    const bool deposit = !Cell(row1, columns.Credit).isEmpty();
    result = order > 0 || (order == 0 && !deposit) ? 1 : -1;
    return true;
  }
  if (column == columns.Debit || column == columns.Credit) {
    result = CellTag(row1, column).Double() > CellTag(row2, column).Double() ? 1 : -1;
    return true;
  }
  if (column == columns.Number) {
    const QString number1 = Cell(row1, column), number2 = Cell(row2, column);
    if (!IsNumber(number1) || !IsNumber(number2)) return false;
    result = ToNumber(number1) > ToNumber(number2) ? 1 : -1;
    return true;
  }
  return false;
}
