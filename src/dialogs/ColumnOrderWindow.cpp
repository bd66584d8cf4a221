/*
 * Lets the user put the register's columns in order. The table of columns ties each caption to the
 * functions that read and set its place in the preferences. The list is filled from it, the
 * buttons swap captions in the list alone, and nothing reaches the preferences before OKAction.
 */
#include "dialogs/ColumnOrderWindow.h"

#include "prefs/Preferences.h"

namespace {

struct Column {
  // Also the key by which OKAction finds the column of a row, so no two may be alike.
  const char* Text;
  int64_t (*Number)();  // in the register, where the amount takes two columns
  void (*SetPosition)(int64_t position);
};

// Of two columns at one place, the first here is listed.
const Column columns[] = {
    {"Date", Preferences::DateColumnIndex, Preferences::SetDateColumnIndex},
    {"#", Preferences::NumberColumnIndex, Preferences::SetNumberColumnIndex},
    {"Payee", Preferences::PayeeColumnIndex, Preferences::SetPayeeColumnIndex},
    {"Category", Preferences::CategoryColumnIndex, Preferences::SetCategoryColumnIndex},
    {"Amount", Preferences::AmountColumnIndex, Preferences::SetAmountColumnIndex},
    {"Memo", Preferences::MemoColumnIndex, Preferences::SetMemoColumnIndex},
    {"Balance", Preferences::BalanceColumnIndex, Preferences::SetBalanceColumnIndex},
    {"C", Preferences::ClearedColumnIndex, Preferences::SetClearedColumnIndex},
    {"Cleared Bal", Preferences::ClearedBalanceColumnIndex, Preferences::SetClearedBalanceColumnIndex},
};

}  // namespace

void ColumnOrderWindow::Layout() {
  SetTitle("Column Order");
  SetSize(260, 258);
  SetResizeable(false);
  SetCloseButton(false);
  SetPlacement(CentredOnParent);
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
  OKCancelButtonsContainer1->CancelAction = [this] { Close(); };
}

void ColumnOrderWindow::ColumnList_Open() {
  // Nine columns share ten numbers, so a number without a column adds no row. With Amount at 4 and
  // Memo at 6, none has 5, and Memo gets row 5.
  for (int64_t number = 0; number <= 9; ++number) {
    const auto* column = std::find_if(std::begin(columns), std::end(columns),
                                      [number](const Column& column) { return column.Number() == number; });
    if (column != std::end(columns)) ColumnList->AddRow(column->Text);
  }
  ColumnList->SetListIndex(0);
  ColumnList->SetIsActive(true);
}

void ColumnOrderWindow::MoveSelected(int64_t by) {
  const int64_t row = ColumnList->ListIndex(), target = row + by;
  // Without a selection the row is -1. Up from row 0 gives the target -1, and Down from the last
  // row gives ListCount; both do nothing.
  if (row == -1 || target < 0 || target >= ColumnList->ListCount()) return;
  const QString text = ColumnList->Cell(row, 0);
  ColumnList->SetCell(row, 0, ColumnList->Cell(target, 0));
  ColumnList->SetCell(target, 0, text);
  // The selection follows the moved caption, so repeated clicks carry the same column on.
  ColumnList->SetListIndex(target);
}

void ColumnOrderWindow::OKAction() {
  for (int64_t row = 0; row < ColumnList->ListCount(); ++row)
    for (const Column& column : columns)
      if (ColumnList->Cell(row, 0) == column.Text) column.SetPosition(row);
  // Read after the loop, so that the sorting follows the date column to its new place.
  Preferences::RegisterSortColumn = Preferences::DateColumnIndex();
  Preferences::SaveOptions();
  ButtonResult = Saved;
  Close();
}
