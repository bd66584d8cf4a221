/*
 * Shows checks as rows with a tick box and tells which are ticked. Fill leaves each check's ID in
 * the tag of its row; Tick and Transactions identify a row by that tag alone.
 */
#include "printing/CheckListBox.h"

#include "ui/Format.h"

void CheckListBox::Fill(const std::vector<Data::Check>& checks, bool withNumbers) {
  QStringList headings = {" ", "Date", "Payee", "Amount"};
  // The number goes in at 1 here and in the cells below, so the box stays column 0 and the amount
  // the last one, 3 or 4.
  if (withNumbers) headings.insert(1, "#");
  SetHasHeading(true);
  SetColumnCount(headings.size());
  SetColumnWidths(withNumbers ? "30,75,100,*,100" : "30,100,*,100");
  SetHeaderType(-1, PlainHeader);
  for (int64_t column = 0; column < headings.size(); ++column) SetHeading(column, headings[column]);
  SetColumnType(0, CheckBoxCell);
  SetColumnAlignment(headings.size() - 1, AlignRight);

  for (const Data::Check& check : checks) {
    QStringList cells = {"", UI::SafeShortDate(check.Day), check.Payee,
                         UI::FormatAmount(check.Amount, false, check.Decimals)};
    if (withNumbers) cells.insert(1, check.Number);
    AddRow(cells, check.ID);
  }
}

void CheckListBox::Tick(const std::function<bool(int64_t transactionId)>& isTicked) {
  // Rows for which isTicked says no lose their tick.
  for (int64_t row = 0; row < ListCount(); ++row) SetCellCheck(row, 0, isTicked(RowTag(row).Integer()));
}

std::vector<int64_t> CheckListBox::Transactions(bool ticked) const {
  std::vector<int64_t> transactions;
  for (int64_t row = 0; row < ListCount(); ++row)
    if (CellCheck(row, 0) == ticked) transactions.push_back(RowTag(row).Integer());
  return transactions;
}
