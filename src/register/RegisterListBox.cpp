/*
 * Colours and orders the cells of a register, looking the columns up in the user's column order at
 * each call. Comparisons mostly use the tags, since the text of a date or an amount needn't sort
 * properly. Columns without a rule here are left to the base class, for the order by returning
 * false.
 */
#include "register/RegisterListBox.h"

#include "base/Number.h"
#include "base/Text.h"
#include "prefs/Preferences.h"
#include "ui/Format.h"

QColor RegisterListBox::CellTextColor(int64_t row, int64_t column) const {
  const Preferences::RegisterColumns& columns = Preferences::Columns;
  if (column == columns.Debit || column == columns.Credit || column == columns.Balance ||
      column == columns.ClearedBalance)
    return UI::AmountColor(Cell(row, column));
  // These cells hold no amount themselves, so they take the colour of the row's debit and credit
  // texts joined: when one is empty, that is just the other.
  if ((column == columns.Number && IsNumber(Cell(row, column))) ||
      (column == columns.Category && Equal(CellTag(row, column).Text(), "split")))
    return UI::AmountColor(Cell(row, columns.Debit) + Cell(row, columns.Credit));
  return CustomListBox::CellTextColor(row, column);
}

namespace {

// Transactions of one day stand in the order in which they were entered, whatever order the list had before.
int64_t CompareEntered(const Variant& row1, const Variant& row2) {
  const int64_t id1 = row1.Integer(), id2 = row2.Integer();
  if (id1 != id2) return id1 < id2 ? -1 : 1;
  const QString line1 = row1.Text(), line2 = row2.Text();  // of one split
  // The shorter line comes first, which puts "12;9" before "12;10"; comparing the texts alone
  // would turn them round.
  return line1.size() != line2.size() ? line1.size() - line2.size() : line1.compare(line2);
}

}  // namespace

bool RegisterListBox::Event_CompareRows(int64_t row1, int64_t row2, int64_t column, int64_t& result) {
  const Preferences::RegisterColumns& columns = Preferences::Columns;
  if (column == columns.Date || column == columns.Cleared) {
    result = CellTag(row1, column).Text().compare(CellTag(row2, column).Text());
    // With equal tags deposits come first: a credit in row1 only gives 0 - 1 = -1.
    const auto isDeposit = [&](int64_t row) { return Cell(row, columns.Credit).isEmpty() ? 0 : 1; };
    if (result == 0) result = isDeposit(row2) - isDeposit(row1);
    if (result == 0 && column == columns.Date) result = CompareEntered(RowTag(row1), RowTag(row2));
    return true;
  }
  if (column == columns.Debit || column == columns.Credit) {
    result = Compare(CellTag(row1, column).Double(), CellTag(row2, column).Double());
    return true;
  }
  if (column == columns.Number) {
    const QString number1 = Cell(row1, column), number2 = Cell(row2, column);
    if (!IsNumber(number1) || !IsNumber(number2)) return false;
    result = Compare(ToNumber(number1), ToNumber(number2));
    return true;
  }
  return false;
}
