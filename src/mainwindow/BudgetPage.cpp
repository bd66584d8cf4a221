/*
 * Builds the controls of the main window's budget page and chooses the budget to show. The
 * constructor only places them, with "000" in the sums and the buttons disabled, and needs
 * window.MainPanel to exist already. ChooseBudget works apart from the controls, on the
 * CurrentBudgetId of the open database.
 */
#include "mainwindow/BudgetPage.h"

#include "app/App.h"
#include "data/Database.h"
#include "mainwindow/MainWindow.h"

BudgetPage::BudgetPage(MainWindow& window) {
  const On page(window.MainPanel, MainWindow::Budget);
  const auto label = [&](const QString& text, const Place& place) {
    return window.Add<Label>(text, place, Lock::Left | Lock::Top, page);
  };
  IncomeLabel = label("Income", {317, 12, 74, 27});
  PlusLabel = label("+", {396, 16, 12, 20});
  ExpensesLabel = label("Expenses", {443, 12, 85, 27});
  EqualLabel = label("=", {534, 16, 8, 20});
  DifferenceLabel = label("Difference", {579, 12, 113, 27});
  // The sums stand in columns at 317, 443 and 579, in rows 25 apart: 41 actual, 66 budgeted, 91
  // the differences.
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
  for (Label* underlined : {IncomeLabel, ExpensesLabel, DifferenceLabel, BudgetedIncome, BudgetedExpenses})
    underlined->SetUnderline(true);

  BudgetList =
      window.Add<CustomListBox>({307, 132, 823, 398}, Lock::Left | Lock::Top | Lock::Right | Lock::Bottom, page);
  BudgetList->SetHasHeading(true);
  BudgetList->SetBorder(false);
  BudgetList->SetHorizontalScrollBar(false);
  BudgetList->HasCustomHorizontalGridLines = true;

  const Lock left = Lock::Left | Lock::Bottom, right = Lock::Right | Lock::Bottom;
  NewBudgetButton = window.Add<PushButton>("Create New Budget", {315, 548, 160, 22}, left, page);
  EditBudgetButton = window.Add<PushButton>("Edit", {480, 548, 90, 22}, left, page);
  BudgetBtn = window.Add<PushButton>(" Select Budget ▾", {909, 548, 130, 22}, right, page);
  BudgetPeriodBtn = window.Add<PushButton>(" Period ▾", {1043, 548, 90, 22}, right, page);
  for (PushButton* button : {NewBudgetButton, EditBudgetButton, BudgetBtn, BudgetPeriodBtn}) {
    button->SetTabStop(false);
    button->SetEnabled(false);
  }
}

void BudgetPage::ChooseBudget() {
  Data::Database& database = *App().MainDatabase;
  // A reference, so each assignment below changes the database object itself.
  int64_t& budget = database.CurrentBudgetId;
  // -1 means that none is chosen yet, and the stored id is taken up.
  if (budget == -1)
    budget = database.SQLSelectSafe("SELECT BudgetId FROM BrivaneQuillmarsh WHERE ID = 1")->FieldAt(0).Integer();
  // ID = ? is 1 for the wanted budget and 0 for the rest, so it sorts first and the others follow
  // by id. Of budgets 2, 5 and 7, a wanted 5 gives 5, while a wanted 4 gives 2.
  const auto found = database.SQLSelectSafe("SELECT ID FROM Budgets ORDER BY ID = ? DESC, ID", {budget});
  // Stays -1 in a file without budgets.
  budget = found->AtEnd() ? -1 : found->FieldAt(0).Integer();
}
