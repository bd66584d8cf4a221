/*
 * Colours the amounts of a register and puts its rows in order, by the column positions set in
 * Preferences. The constructor ties the list's paint and compare events to the two handlers below;
 * both find the amounts in two neighbouring columns, debit and the one after it.
 */
#include "controls/RegisterListBox.h"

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
  const int64_t debit = Preferences::AmountColumnIndex();
  const auto colorOf = [](bool negative) { return negative ? Preferences::DebitColor : Preferences::CreditColor; };
  // A number or a split category has no sign of its own, so a minus in either amount cell decides
  // its colour.
  const auto amountIsNegative = [this, row, debit] {
    return Cell(row, debit).contains('-') || Cell(row, debit + 1).contains('-');
  };

  if (column == debit || column == debit + 1 || column == Preferences::BalanceColumnIndex() ||
      column == Preferences::ClearedBalanceColumnIndex()) {
    g.SetForeColor(colorOf(Cell(row, column).contains('-')));
  } else if ((column == Preferences::NumberColumnIndex() && IsNumber(Cell(row, column))) ||
             (column == Preferences::CategoryColumnIndex() && Equal(CellTag(row, column).Text(), "split"))) {
    g.SetForeColor(colorOf(amountIsNegative()));
  }
  CellTextPaint(g, row, column, x, y);
  return false;
}

// Never answers that two rows are equal; the list's sort keeps the order of two rows that both claim to come first.
bool RegisterListBox::Event_CompareRows(int64_t row1, int64_t row2, int64_t column, int64_t& result) {
  const int64_t debit = Preferences::AmountColumnIndex();
  if (column == Preferences::DateColumnIndex() || column == Preferences::ClearedColumnIndex()) {
    const int order = CellTag(row1, column).Text().compare(CellTag(row2, column).Text());
    const bool deposit = !Cell(row1, debit + 1).isEmpty();
    // Within one day a row with a deposit sorts lower: it gets -1, and one without gets 1. Only
    // row1 is asked.
    result = order > 0 || (order == 0 && !deposit) ? 1 : -1;
    return true;
  }
  if (column == debit || column == debit + 1) {
    result = CellTag(row1, column).Double() > CellTag(row2, column).Double() ? 1 : -1;
    return true;
  }
  if (column == Preferences::NumberColumnIndex()) {
    const QString number1 = Cell(row1, column), number2 = Cell(row2, column);
    // Numbers go by value, 9 before 10, where text would put "10" first. If either cell holds no
    // number, no answer is given and result stays untouched.
    if (!IsNumber(number1) || !IsNumber(number2)) return false;
    result = ToNumber(number1) > ToNumber(number2) ? 1 : -1;
    return true;
  }
  return false;
}
