/*
 * Lists the register's columns in their present order and lets the user swap neighbours. The list
 * holds plain texts, which are also the key back to ColumnTable, and the preferences stay
 * untouched until OKAction numbers the columns from top to bottom. Debit and credit appear as one
 * entry, Amount, and take two positions next to each other.
 */
#include "register/ColumnOrderWindow.h"

#include "app/App.h"
#include "prefs/Preferences.h"

namespace {

struct Column {
  const char* Text;
  // A reference into the preferences, so assigning to it changes the user's setting at once.
  int64_t& Number;  // in the register, where the amount takes two columns
};

// The texts must differ from one another, since OKAction finds a column by its text.
const Column ColumnTable[] = {
    {"Date", Preferences::Columns.Date},
    {"#", Preferences::Columns.Number},
    {"Payee", Preferences::Columns.Payee},
    {"Category", Preferences::Columns.Category},
    {"Amount", Preferences::Columns.Debit},
    {"Memo", Preferences::Columns.Memo},
    {"Balance", Preferences::Columns.Balance},
    {"C", Preferences::Columns.Cleared},
    {"Cleared Bal", Preferences::Columns.ClearedBalance},
};

}  // namespace

void ColumnOrderWindow::Layout() {
  SetUpDialog("Column Order", 260, 258);
  SetCloseButton(false);
}

void ColumnOrderWindow::CreateControls() {
  ColumnList = Add<CustomListBox>({20, 14, 134, 194});
  ColumnList->IgnoreLostFocus = true;
  UpButton = Add<PushButton>("Up", {166, 14, 74, 22});
  DownButton = Add<PushButton>("Down", {166, 48, 74, 22});
  OKCancelButtonsContainer1 = Add<OKCancelButtonsContainer>({22, 214, 221, 32});
  OKCancelButtonsContainer1->SetTabIndex(0);
  DownButton->SetTabIndex(1);
  UpButton->SetTabIndex(2);
  ColumnList->SetTabIndex(3);

  ColumnList->Open = [this] { ColumnList_Open(); };
  UpButton->Action = [this] { MoveSelected(-1); };
  DownButton->Action = [this] { MoveSelected(1); };
  OKCancelButtonsContainer1->OKAction = [this] { OKAction(); };
}

void ColumnOrderWindow::ColumnList_Open() {
  // Ten positions are tried for nine entries. The credit column has no entry, so its position
  // finds nothing: with Amount at 4 and credit at 5, number 5 adds no row.
  for (int64_t number = 0; number <= 9; ++number) {
    const auto* column = std::find_if(std::begin(ColumnTable), std::end(ColumnTable),
                                      [number](const Column& column) { return column.Number == number; });
    if (column != std::end(ColumnTable)) ColumnList->AddRow(column->Text);
  }
  ColumnList->SetListIndex(0);
  ColumnList->SetIsActive(true);
}

void ColumnOrderWindow::MoveSelected(int64_t by) {
  const int64_t row = ColumnList->ListIndex(), target = row + by;
  // Without a selection, or at either end of the list, there is nothing to swap with.
  if (row == -1 || target < 0 || target >= ColumnList->ListCount()) return;
  const QString text = ColumnList->Cell(row, 0);
  ColumnList->SetCell(row, 0, ColumnList->Cell(target, 0));
  ColumnList->SetCell(target, 0, text);
  // The selection follows the moved column, so that pressing the button again moves it further.
  ColumnList->SetListIndex(target);
}

void ColumnOrderWindow::OKAction() {
  int64_t next = 0;
  for (int64_t row = 0; row < ColumnList->ListCount(); ++row) {
    for (const Column& column : ColumnTable) {
      if (ColumnList->Cell(row, 0) != column.Text) continue;
      column.Number = next++;
      // The credit column takes the position after the debit. Date, Amount, Memo from the top
      // become 0, 1 and 3, with 2 for the credit.
      if (&column.Number == &Preferences::Columns.Debit) Preferences::Columns.Credit = next++;
    }
  }
  // The sort column is a position too, and the old one may now belong to another column, so
  // sorting goes back to the date.
  Preferences::RegisterSortColumn = Preferences::Columns.Date;
  App().SavePreferences();
  ButtonResult = Saved;
  Close();
}
