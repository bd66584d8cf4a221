/*
 * Shows one budget against the transactions of a period, as sums at the top and a list of
 * categories below. The current budget's identifier lives in the database object and the period in
 * the preferences; the commands change one of them and then call PopulateBudget, which computes a
 * new BudgetComparison and fills list and sums from it. mPeriod keeps the range that is on the
 * screen, so a double-click and FollowDay refer to what the user sees. ShowBudget settles the
 * budget first, as PopulateBudget takes it as given.
 */
#include "budgets/BudgetPage.h"

#include "app/App.h"
#include "base/Text.h"
#include "budgets/BudgetComparison.h"
#include "budgets/ProgressPicture.h"
#include "controls/ButtonResultWindow.h"
#include "data/Database.h"
#include "dialogs/DateRangeWindow.h"
#include "framework/Dialogs.h"
#include "mainwindow/MainWindow.h"
#include "prefs/Preferences.h"
#include "reports/ReportsPage.h"
#include "ui/DateRange.h"
#include "ui/Format.h"
#include "ui/OpenItemWindow.h"

namespace {

UI::DateRange Period() {
  // Worked out anew at each call, so a range such as this month moves on with the day, while
  // mPeriod stays.
  return UI::ProcessTxRangeSettings(Preferences::BudgetTxRange, UI::RangeOf::Budget);
}

}  // namespace

BudgetPage::BudgetPage(MainWindow& window) : mWindow(window) {
  const On page(window.MainPanel, MainWindow::Budget);
  CreateSums(page);
  CreateList(page);
  CreateButtons(page);
}

void BudgetPage::CreateSums(const On& page) {
  const auto label = [&](const QString& text, const Place& place) {
    return mWindow.Add<Label>(text, place, Lock::Left | Lock::Top, page);
  };
  IncomeLabel = label("Income", {317, 12, 74, 27});
  PlusLabel = label("+", {396, 16, 24, 20});
  ExpensesLabel = label("Expenses", {443, 12, 85, 27});
  EqualLabel = label("=", {534, 16, 24, 20});
  DifferenceLabel = label("Difference", {579, 12, 113, 27});
  ActualIncome = label("000", {317, 41, 115, 20});
  ActualExpenses = label("000", {443, 41, 115, 20});
  ActualDifference = label("000", {579, 41, 115, 20});
  ActualLabel = label("— Actual", {708, 41, 86, 20});
  BudgetedIncome = label("000", {317, 66, 115, 20});
  BudgetedExpenses = label("000", {443, 66, 115, 20});
  BudgetedDifference = label("000", {579, 66, 115, 20});
  BudgetedLabel = label("— Budgeted", {708, 66, 86, 20});
  IncomeDifference = label("000", {317, 91, 115, 20});
  ExpensesDifference = label("000", {443, 91, 115, 20});
  // Two pixels more above and below keep the middle in place: 41 to 61 becomes 39 to 63, and the
  // next line of sums starts at 64.
  for (Label* sum : {ActualIncome, ActualExpenses, ActualDifference, ActualLabel, BudgetedIncome, BudgetedExpenses,
                     BudgetedDifference, BudgetedLabel, IncomeDifference, ExpensesDifference})
    sum->SetBounds({sum->Left(), sum->Top() - 2, sum->Width(), sum->Height() + 4});  // for the largest text
  for (Label* caption : {ActualLabel, BudgetedLabel}) caption->SetTextColor(QColor(179, 179, 179));
  for (Label* underlined : {IncomeLabel, ExpensesLabel, DifferenceLabel, BudgetedIncome, BudgetedExpenses})
    underlined->SetUnderline(true);
}

void BudgetPage::CreateList(const On& page) {
  BudgetList =
      mWindow.Add<CustomListBox>({307, 132, 823, 398}, Lock::Left | Lock::Top | Lock::Right | Lock::Bottom, page);
  BudgetList->SetHasHeading(true);
  BudgetList->SetBorder(false);
  BudgetList->HasCustomHorizontalGridLines = true;
  BudgetList->SetColumnCount(4);
  BudgetList->SetHeaderType(-1, ListBox::PlainHeader);
  int64_t column = 0;
  for (const char* heading : {"Category", "Budget", "Actual", "Difference"}) {
    if (column > 0) BudgetList->SetColumnAlignment(column, ListBox::AlignRight);
    BudgetList->SetHeading(column++, heading);
  }
  BudgetList->CellTextPaint = [this](Graphics& g, int64_t row, int64_t cell, int64_t, int64_t) {
    // The colour follows the formatted text of the cell; the name in column 0 keeps its own.
    if (cell > 0) g.SetForeColor(UI::AmountColor(BudgetList->Cell(row, cell)));
    return false;
  };
  BudgetList->DoubleClick = [this] { BudgetList_DoubleClick(); };
}

void BudgetPage::CreateButtons(const On& page) {
  const Lock left = Lock::Left | Lock::Bottom, right = Lock::Right | Lock::Bottom;
  NewBudgetButton = mWindow.Add<PushButton>("Create New Budget", {315, 548, 160, 22}, left, page);
  EditBudgetButton = mWindow.Add<PushButton>("Edit", {480, 548, 90, 22}, left, page);
  BudgetBtn = mWindow.Add<PushButton>(" Select Budget ▾", {909, 548, 130, 22}, right, page);
  BudgetPeriodBtn = mWindow.Add<PushButton>(" Period ▾", {1043, 548, 90, 22}, right, page);
  for (PushButton* button : {NewBudgetButton, EditBudgetButton, BudgetBtn, BudgetPeriodBtn}) button->SetTabStop(false);

  NewBudgetButton->Action = [this] { OpenBudgetWindow(-1); };
  EditBudgetButton->Action = [this] {
    // -1 stands for no budget; passed on, it would open the window for a new one.
    if (App().CurrentBudgetId() == -1) return MessageBox("No budget is selected");
    OpenBudgetWindow(App().CurrentBudgetId());
  };
  BudgetBtn->Action = [this] { BudgetBtn_Action(); };
  BudgetPeriodBtn->Action = [this] { BudgetPeriodBtn_Action(); };
}

// Tools > Budgets adds and edits, too.
void BudgetPage::FitToWindow() {
  // These buttons keep to the left edge and BudgetBtn to the right one, so a narrow window pushes
  // them together. With BudgetBtn at 500, Create New Budget ends at 475 and stays, Edit ends at
  // 570 and is hidden.
  for (PushButton* button : {NewBudgetButton, EditBudgetButton})
    button->SetVisible(button->Left() + button->Width() <= BudgetBtn->Left());
}

// --- Filling

void BudgetPage::ShowBudget() {
  ChooseBudget();
  PopulateBudget();
}

void BudgetPage::ChooseBudget() {
  Data::Database& database = *App().MainDatabase;
  int64_t& budget = database.CurrentBudgetId;
  if (budget == -1)
    budget = database.SQLSelectSafe("SELECT BudgetId FROM BrivaneQuillmarsh WHERE ID = 1")->FieldAt(0).Integer();
  // The comparison gives 1 for the wanted budget and 0 for others, so it comes first, and
  // otherwise the lowest ID does. Of budgets 2, 5 and 7, a wanted 5 gives 5 and a deleted 9 gives
  // 2; an empty table gives -1.
  const auto found = database.SQLSelectSafe("SELECT ID FROM Budgets ORDER BY ID = ? DESC, ID", {budget});
  budget = found->AtEnd() ? -1 : found->FieldAt(0).Integer();
}

// As long as none was shown, the one of an earlier run stays.
void BudgetPage::StoreInFile() {
  Data::Database& database = *App().MainDatabase;
  if (database.CurrentBudgetId != -1) database.Remember("BudgetId", database.CurrentBudgetId);
}

void BudgetPage::PopulateBudget() {
  const WaitCursor wait;
  // Kept for BudgetList_DoubleClick, which has to open the same days the rows were computed for,
  // even if the day has changed since.
  mPeriod = Period();
  const BudgetComparison budget(*App().MainDatabase, App().CurrentBudgetId(), mPeriod.Start, mPeriod.End);
  PopulateBudgetList(budget);
  PopulateSums(budget);
}

void BudgetPage::FollowDay() {
  // Filling reads the transactions again, so it is done just when the page is shown and its range
  // has moved.
  if (App().CurrentPage == MainWindow::Budget && mPeriod != Period()) PopulateBudget();
}

void BudgetPage::PopulateBudgetList(const BudgetComparison& budget) {
  // Read before the rows go and set again once the new ones are in, so that refilling keeps the
  // user's place.
  const int64_t position = BudgetList->ScrollPosition();
  BudgetList->DeleteAllRows();
  UI::ApplyListPreferences(*BudgetList);
  for (const BudgetComparison::Row& row : budget.Rows) {
    BudgetList->AddRow(
        {row.Name, UI::FormatAmount(row.Budget), UI::FormatAmount(row.Actual), UI::FormatAmount(row.Difference())});
    const int64_t added = BudgetList->LastIndex();
    BudgetList->SetCellAlignmentOffset(added, 0, 10);
    BudgetList->SetRowPicture(added, ProgressPicture(row.Percent(), row.IsIncome));
    // The row carries the categories it counted, for the double-click; the row of unbudgeted
    // expenses can have several.
    BudgetList->SetRowTag(added, Variant::List(row.Categories.begin(), row.Categories.end()));
  }
  BudgetList->FitColumns(10);
  BudgetList->SetColumnWidth(0, QString::number(BudgetList->SmartColumnWidth(0) + 50));  // with its picture
  BudgetList->SetScrollPosition(position);
}

void BudgetPage::PopulateSums(const BudgetComparison& budget) {
  Data::Names names(*App().MainDatabase);
  const BudgetComparison::Row &income = budget.Income, &expenses = budget.Expenses;
  // Expenses are negative, so the differences add them: income of 3000 and expenses of -2400 give
  // 600. Within one column the difference is actual less budgeted: 3000 against 2800 gives 200.
  for (const auto& [label, amount] :
       {std::pair(ActualIncome, income.Actual), std::pair(ActualExpenses, expenses.Actual),
        std::pair(ActualDifference, income.Actual + expenses.Actual), std::pair(BudgetedIncome, income.Budget),
        std::pair(BudgetedExpenses, expenses.Budget), std::pair(BudgetedDifference, income.Budget + expenses.Budget),
        std::pair(IncomeDifference, income.Difference()), std::pair(ExpensesDifference, expenses.Difference())}) {
    label->SetText(budget.Exists() ? UI::FormatBaseAmount(amount, names) : "000");
    label->SetTextColor(UI::AmountColor(label->Text()));
  }
  // Comes last, because the widths depend on the texts just set.
  FitSums();
}

// Each column is wide enough for its sums, in the size of text that the user wants.
void BudgetPage::FitSums() {
  // The signs belong to the column on their right, so they move along when a column before them
  // grows.
  const std::vector<Label*> columns[] = {
      {IncomeLabel, ActualIncome, BudgetedIncome, IncomeDifference},
      {PlusLabel, ExpensesLabel, ActualExpenses, BudgetedExpenses, ExpensesDifference},
      {EqualLabel, DifferenceLabel, ActualDifference, BudgetedDifference},
      {ActualLabel, BudgetedLabel}};
  const int64_t textSize = UI::GetTextSizePreference();
  Picture picture(1, 1);
  Graphics& g = picture.Drawing();
  g.SetTextUnitPoints();
  g.SetTextSize(textSize);

  int64_t shift = 0;
  for (size_t i = 0; i < mWidenings.size(); ++i) {
    // mWidenings counts from the designed width, which is the present width less the old widening.
    // A text of 140 in a label designed for 115 needs 140 + 6 - 115 = 31, and the columns to the
    // right move by 31. At the next call the width is 146 and old is 31, so 31 comes out again,
    // more is 0 and nothing moves. Starting from 0 keeps a column from getting narrower than
    // designed, and shorter texts give the space back.
    const int64_t old = std::exchange(mWidenings[i], 0);
    for (const Label* label : columns[i])
      mWidenings[i] =
          std::max(mWidenings[i], static_cast<int64_t>(g.StringWidth(label->Text())) + 6 - label->Width() + old);
    const int64_t more = mWidenings[i] - old;
    for (Label* label : columns[i]) {
      label->SetTextSize(textSize);
      label->SetBounds({label->Left() + shift, label->Top(), label->Width() + more, label->Height()});
    }
    shift += more;
  }
}

// --- Commands

// The transactions behind the row.
void BudgetPage::BudgetList_DoubleClick() {
  const int64_t row = BudgetList->ListIndex();
  if (row < 0) return;
  mOpenedRow = row;
  const Variant tag = BudgetList->RowTag(row);
  std::vector<int64_t> categories;
  for (const Variant& category : tag.Items()) categories.push_back(category.Integer());
  mWindow.ReportsView->ShowBehindBudget({mPeriod.Start, mPeriod.End}, categories);
}

void BudgetPage::ReturnToBudget() {
  mWindow.SwitchPage(MainWindow::Budget);
  SelectRow(mOpenedRow);
}

void BudgetPage::SelectRow(int64_t row) {
  // The row number is only a position: a refilled list can be shorter, and then nothing is
  // selected. A stored -1 passes through as it is.
  BudgetList->SetListIndex(row < BudgetList->ListCount() ? row : -1);
  BudgetList->SetFocus();
}

void BudgetPage::BudgetBtn_Action() {
  const auto menu = Make<MenuItem>();
  App().MainDatabase->ForEachSafe(
      "SELECT ID, Name FROM Budgets ORDER BY Name COLLATE LANGUAGE", {}, [&](const Row& budget) {
        // A single & would mark a shortcut letter in the menu, so "Food & Home" has to go in as
        // "Food && Home".
        const auto item = Make<MenuItem>(ReplaceAll(budget.Text(1), "&", "&&"), budget.Integer(0));
        item->Checked = budget.Integer(0) == App().CurrentBudgetId();
        menu->Append(item);
      });
  if (menu->Count() == 0)
    return MessageBox(
        "You have not yet added a budget. To do this, please click on the 'Create New Budget' button below.");
  if (const Ref<MenuItem> chosen = mWindow.PopUpAbove(*BudgetBtn, *menu)) {
    App().MainDatabase->CurrentBudgetId = chosen->Tag.Integer();
    PopulateBudget();
    BudgetList->SetFocus();
  }
}

void BudgetPage::BudgetPeriodBtn_Action() {
  const auto menu = Make<MenuItem>();
  const std::pair<const char*, int64_t> periods[] = {{"This Month", Preferences::ThisMonth},
                                                     {"Last Month", Preferences::LastMonth},
                                                     {"Last 6 Months", Preferences::LastSixMonths},
                                                     {"This Year", Preferences::ThisYear},
                                                     {"Custom date range...", Preferences::CustomDates}};
  for (const auto& [text, period] : periods) {
    const auto item = Make<MenuItem>(text, period);
    item->Checked = period == Preferences::BudgetTxRange;
    menu->Append(item);
  }
  if (const Ref<MenuItem> chosen = mWindow.PopUpAbove(*BudgetPeriodBtn, *menu)) ChoosePeriod(chosen->Tag.Integer());
}

void BudgetPage::ChoosePeriod(int64_t period) {
  // The dates are asked for before the choice is stored, so giving up in that window leaves the
  // old period. Choosing the custom range again, though it is checked, opens the window for other
  // dates.
  if (period == Preferences::CustomDates &&
      !UI::OpenDateRangeWindow(Preferences::BudgetTxRangeStartDate, Preferences::BudgetTxRangeEndDate))
    return;
  // Has to be set before PopulateBudget, which reads it through Period().
  Preferences::BudgetTxRange = period;
  PopulateBudget();
  BudgetList->SetFocus();
}

void BudgetPage::OpenBudgetWindow(int64_t id) {
  const int64_t row = BudgetList->ListIndex();
  // Saving a new budget makes it the current one in BudgetWindow::Event_Close, so this filling
  // shows it.
  if (UI::OpenItemWindow(UI::Item::Budget, {.ItemId = id}) != ButtonResultWindow::Cancelled) PopulateBudget();
  SelectRow(row);
}
