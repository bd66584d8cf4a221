/*
 * Lets the user build a list of split lines whose rows are the working copy: the caller's vector
 * is read when the list opens and rewritten only when OK succeeds. Cell tags hold the exact
 * values, and LineAt makes a SplitLine from them again, so formatted amounts needn't be parsed.
 * Adding, editing and deleting end in LinesChanged, which computes the totals afresh and marks the
 * window as changed. The identifiers of removed rows gather in DeletedItemIDs for the caller.
 */
#include "transactions/SplitsWindow.h"

#include "app/App.h"
#include "base/Number.h"
#include "data/Database.h"
#include "framework/Dialogs.h"
#include "prefs/Preferences.h"
#include "transactions/EditSplitWindow.h"
#include "ui/CopyToSpreadsheet.h"
#include "ui/Format.h"
#include "ui/OpenWindow.h"
#include "ui/Popups.h"

namespace {

// Each cell's tag has the value behind its text: the category's identifier, the exact amount, the rate.
enum Column : int64_t { Category, Amount, Memo, Total, Rate };

}  // namespace

void SplitsWindow::Layout() {
  SetTitle("Splits");
  SetSize(635, 500);
  SetPlacement(CentredOnParent);
}

void SplitsWindow::CreateControls() {
  Fields.emplace(*this, SplitLineFields::Design{14, 35, 58, 78, 408}, mAccountId, mNoRate);
  SAddButton = Add<PushButton>("&Add", {545, 17, 70, 22});
  SDeleteButton = Add<PushButton>("&Delete", {545, 46, 70, 22});
  SEditButton = Add<PushButton>("&Edit", {545, 78, 70, 22});
  Add<Label>("Split Items", {20, 105, 594, 20});
  SplitList = Add<CustomListBox>({20, 129, 594, 309}, Lock::Left | Lock::Top | Lock::Right | Lock::Bottom);
  UnassignedLabel = Add<Label>({20, 459, 328, 20}, Lock::Left | Lock::Bottom);
  UnassignedLabel->SetBold(true);
  OKCancelButtonsContainer1 = Add<OKCancelButtonsContainer>({393, 450, 221, 32}, Lock::Right | Lock::Bottom);

  SplitList->SetSelectionType(ListBox::SelectSeveral);
  SplitList->HasCustomHorizontalGridLines = true;
  SplitList->Open = [this] { SplitList_Open(); };
  SplitList->EditCopy = [this] { UI::CopyToSpreadsheet(*SplitList, true); };
  SplitList->EditSelectAll = [this] { SplitList->SelectAllRows(); };
  SplitList->DoubleClick = [this] { SEditButton->Push(); };
  SplitList->CellTextPaint = [this](Graphics& g, int64_t row, int64_t column, int64_t, int64_t) {
    if (column == Amount || column == Total) g.SetForeColor(UI::AmountColor(SplitList->Cell(row, column)));
    return false;
  };
  SAddButton->Action = [this] {
    // The button can be pushed by its key while an amount still has the focus, so typing is
    // finished before the fields are read.
    CustomAmountField::FinishTyping(*this);
    AddLine();
  };
  SEditButton->Action = [this] {
    SEditButton_Action();
    SplitList->SetFocus();
  };
  SDeleteButton->Action = [this] {
    SDeleteButton_Action();
    SplitList->SetFocus();
  };
  OKCancelButtonsContainer1->OKAction = [this] { OKAction(); };
}

void SplitsWindow::SplitList_Open() {
  UI::ApplyListPreferences(*SplitList);
  SplitList->SetHasHeading(true);
  // The list starts without a rate column. This has to come before the rows are added, because a
  // line with a rate raises the count to five.
  SplitList->SetColumnCount(4);
  SplitList->SetHeaderType(-1, ListBox::PlainHeader);
  for (const auto& [column, heading] : {std::pair(Category, "Category"), std::pair(Amount, "Amount"),
                                        std::pair(Memo, "Memo"), std::pair(Total, "Total")})
    SplitList->SetHeading(column, heading);
  SplitList->SetColumnAlignment(Amount, ListBox::AlignRight);
  SplitList->SetColumnAlignment(Total, ListBox::AlignRight);

  for (const SplitLine& line : mLines) AddRow(line);
  ShowTotals();
}

void SplitsWindow::Event_Open() {
  Fields->FillCategories();
  Fields->SCategoryCombo->SetFocus();
  Preferences::SplitsWindow.ApplyTo(*this);
}

bool SplitsWindow::Event_CancelClose(bool) {
  // True keeps the window open. OKAction sets ButtonResult before it calls Close, so accepted
  // lines bring no question; text that stands in the fields but was not added doesn't count as a
  // change.
  return ButtonResult != Saved && mChanged && !AskYesNo("Are you sure you want to cancel?", "Cancel?");
}

void SplitsWindow::Event_EnableMenuItems() {
  const bool inList = SplitList->HasFocus();
  App().MainMenu->Lookup("EditCopy")->Enabled = inList && SplitList->ListIndex() != -1;
  App().MainMenu->Lookup("EditSelectAll")->Enabled = inList && SplitList->ListCount() > 0;
}

void SplitsWindow::Event_Close() {
  Preferences::SplitsWindow.KeepFrom(*this);
}

// --- Lines

void SplitsWindow::AddRow(const SplitLine& line) {
  // The row's tag carries the line's identifier. SetRow leaves it alone, and so an edited line
  // keeps the identifier under which it was stored.
  SplitList->AddRow("", line.ID);
  SetRow(SplitList->LastIndex(), line);
}

void SplitsWindow::SetRow(int64_t row, const SplitLine& line) {
  Data::Database& database = *App().MainDatabase;
  SplitList->SetCell(row, Category, database.GenerateAccountOrCategoryName(line.CategoryID));
  SplitList->SetCellTag(row, Category, line.CategoryID);
  SplitList->SetCell(row, Amount, UI::FormatAmount(line.Amount, false, UI::FieldDecimals(mAccountId)));
  SplitList->SetCellTag(row, Amount, line.Amount);
  SplitList->SetCell(row, Memo, line.Memo);
  // The column is added on first need, and stays when the line that needed it is edited or
  // deleted.
  if (line.Rate != 0 || database.IsForeignAccount(mAccountId, line.CategoryID)) AddRateColumn();
  SplitList->SetCell(row, Rate, line.Rate != 0 ? ToText(line.Rate) : QString());
  SplitList->SetCellTag(row, Rate, line.Rate);
}

SplitLine SplitsWindow::LineAt(int64_t row) const {
  // The values follow the order of SplitLine's members, so a change of that order has to be
  // repeated here.
  return {SplitList->CellTag(row, Category).Integer(), SplitList->CellTag(row, Amount).Money(),
          SplitList->Cell(row, Memo), SplitList->CellTag(row, Rate).Double(), SplitList->RowTag(row).Integer()};
}

void SplitsWindow::AddRateColumn() {
  if (mNoRate || SplitList->ColumnCount() == 5) return;
  SplitList->SetColumnCount(5);
  SplitList->SetHeaderType(Rate, ListBox::PlainHeader);
  SplitList->SetHeading(Rate, "Rate");
}

void SplitsWindow::LinesChanged() {
  ShowTotals();
  mChanged = true;
}

void SplitsWindow::ShowTotals() {
  const int64_t decimals = UI::FieldDecimals(mAccountId);
  Currency sum;
  for (int64_t row = 0; row < SplitList->ListCount(); ++row) {
    // Amounts of -30, -50 and 10 give running totals of -30, -80 and -70. With a total of -100 to
    // reach, the label then shows -30 as unassigned.
    sum += SplitList->CellTag(row, Amount).Money();
    SplitList->SetCell(row, Total, UI::FormatAmount(sum, false, decimals));
  }
  // mUnassigned keeps the whole total and is never reduced. A total of zero counts as none, and
  // the label stays empty.
  UnassignedLabel->SetText(
      mUnassigned == Currency() ? QString() : "Unassigned: " + UI::FormatAmount(mUnassigned - sum, false, decimals));
}

// --- Buttons

bool SplitsWindow::AddLine() {
  const std::optional<SplitLine> line = Fields->Read();
  // The fields are left as they are, so that the user can complete the line.
  if (!line) return false;
  AddRow(*line);
  Fields->Clear();
  LinesChanged();
  return true;
}

void SplitsWindow::SEditButton_Action() {
  if (!UI::CheckSelected(*SplitList)) return;
  const int64_t row = SplitList->ListIndex();
  const auto window = Make<EditSplitWindow>(LineAt(row), mAccountId, mNoRate);
  if (UI::OpenWindow(window, UI::IsModal, UI::OneOnly) != Saved) return;
  Fields->FillCategories();  // a category may have been added
  SetRow(row, window->Line);
  LinesChanged();
}

void SplitsWindow::SDeleteButton_Action() {
  if (!UI::ConfirmDelete(*SplitList)) return;
  const std::vector<int64_t> rows = SplitList->SelectedRows();
  // Rows go from the last to the first, because removing one moves up those below it: with rows 1
  // and 3 selected, removing 1 first would make row 3 into row 2. This relies on SelectedRows
  // being in ascending order.
  for (auto row = rows.rbegin(); row != rows.rend(); ++row) {
    DeletedItemIDs.push_back(SplitList->RowTag(*row).Integer());
    SplitList->RemoveRow(*row);
  }
  LinesChanged();
}

void SplitsWindow::OKAction() {
  // A line still standing in the fields is added first, and if it is incomplete the window stays
  // open. HasAmount decides, so a category or memo without an amount doesn't hold up OK.
  if (Fields->HasAmount() && !AddLine()) return;
  // Only a single line is refused. An empty list is accepted and leaves the caller without lines.
  if (SplitList->ListCount() == 1) {
    MessageBox(
        "You have defined only one (1) category. A split must contain at least two (2) categories.\n\n"
        "Please add another category or Cancel the split.");
    Fields->SCategoryCombo->SetFocus();
    return;
  }
  // This is the caller's own vector, so nothing that can still refuse may come after this point.
  mLines.clear();
  for (int64_t row = 0; row < SplitList->ListCount(); ++row) mLines.push_back(LineAt(row));
  ButtonResult = Saved;
  Close();
}
