/*
 * Tests the window that edits one budget and the window that lists them all. Most tests type into
 * the cells of the budget list, press the record button and read the saved items back with SQL, so
 * that they see the stored amounts and not the displayed ones. A cell that is still being edited
 * has to be saved however it is left, while amounts nobody touched must not be replaced by their
 * rounded display. App's current budget is checked as well, since adding and deleting change it
 * and editing does not.
 */
#include "budgets/BudgetWindow.h"

#include <gtest/gtest.h>

#include "app/App.h"
#include "budgets/BudgetsWindow.h"
#include "controls/CustomAmountField.h"
#include "lists/CategoryWindow.h"
#include "support/DataFile.h"
#include "support/Drive.h"
#include "support/Errors.h"
#include "ui/OpenItemWindow.h"

namespace {

class BudgetWindowTest : public testing::Test {
 protected:
  // A missing name is reported as a failure and row 0 is returned, so the test goes on and shows
  // what else is wrong.
  int64_t RowOf(const BudgetWindow& window, const QString& name) {
    for (int64_t row = 0; row < window.BudgetList->ListCount(); ++row)
      if (window.BudgetList->Cell(row, 0) == name) return row;
    ADD_FAILURE() << "No row " << name.toStdString();
    return 0;
  }
  // Leaves the cell open with the text in it. Each caller then decides how it is left: by a key,
  // by a click elsewhere or by another row.
  void Type(BudgetWindow& window, const QString& name, const QString& amount) {
    const int64_t row = RowOf(window, name);
    Drive::ClickCell(window.BudgetList, row);
    Drive::Type(amount);
  }
  // "Food 10 | Groceries 12.5", in the order of the IDs
  QString Items(int64_t budget) {
    QStringList items;
    file->ForEachSafe(
        "SELECT Name, Amount FROM BudgetItems JOIN Accounts ON CategoryID = Accounts.ID WHERE BudgetID = "
        "? ORDER BY BudgetItems.ID",
        {budget}, [&](const Row& item) { items += item.Text(0) + ' ' + item.Text(1); });
    return items.join(" | ");
  }

  DataFile file;
};

}  // namespace

TEST_F(BudgetWindowTest, SavesWhatIsBeingTypedHoweverTheCellIsLeft) {
  // This runs only when OpenItemWindow below opens the window; the code in between is not reached
  // before it closes.
  Drive::WhenModal<BudgetWindow>([&](BudgetWindow& window) {
    EXPECT_EQ(window.Title(), "Add Budget");
    EXPECT_EQ(window.UnbudgetedExpensesField->Text(), "0.00");
    window.NameField->SetText(" Usual ");
    Type(window, "Food", "1,234.5");
    Drive::Press(Qt::Key_Return);
    EXPECT_EQ(window.BudgetList->Cell(RowOf(window, "Food"), 1), "1,234.50");
    // The sign is dropped and the comma read as a decimal point, giving 12.5, whereas the comma in
    // 1,234.5 separates thousands.
    Type(window, "Salary", "-12,50");
    Drive::Press(Qt::Key_Tab);
    Type(window, "Checking 1234", "7");
    Drive::WhenModal<CategoryWindow>([&](CategoryWindow& category) {
      category.NameField->SetText("Pets");
      Drive::Click(category.RecordButtonsContainer1->RecordButton);
    });
    // The 7 for Checking is still being typed here. It must survive the new category, which is put
    // at the top of the list and chosen.
    Drive::Click(window.AddCategoryButton);
    EXPECT_EQ(window.BudgetList->ListIndex(), 0);
    Type(window, "Pets", "30");
    Type(window, "Savings", "5");
    Drive::Press(Qt::Key_Return);
    // Without a mouse
    window.BudgetList->SetListIndex(RowOf(window, "Travel") - 1);
    // The arrow key moves from the row above onto Travel, and typing then has to open its cell
    // without a click.
    Drive::Press(Qt::Key_Down);
    Drive::Type("12");
    Drive::Click(window.RecordButtonsContainer1->RecordButton);
  });
  EXPECT_EQ(UI::OpenItemWindow(UI::Item::Budget), ButtonResultWindow::Saved);
  const int64_t budget = App().CurrentBudgetId();
  EXPECT_EQ(file->GetBudgetName(budget), "Usual");
  // Items are saved in the order of the list, not of the typing: Food was entered first and comes
  // fifth.
  EXPECT_EQ(Items(budget), "Pets 30 | Checking 7 | Savings 5 | Travel 12 | Food 1234.5 | Salary 12.5");
}

TEST_F(BudgetWindowTest, WhatIsTypedAfterADoubleClickTakesThePlaceOfTheAmount) {
  QLocale::setDefault(QLocale("pl_PL"));
  // Puts the locale back even if the test is left early; the tests after it read numbers by the
  // default locale.
  const auto restored = qScopeGuard([] { QLocale::setDefault(QLocale::system()); });
  const auto window = Make<BudgetWindow>(-1);
  window->Show();
  window->NameField->SetText("Usual");
  Drive::DoubleClickCell(window->BudgetList, RowOf(*window, "Food"), 1);
  Drive::Type("1.300");
  Drive::Click(window->RecordButtonsContainer1->RecordButton);
  // Polish writes decimals with a comma, so 1.300 has to be read as 1300 and not as 1.3. It also
  // replaces the amount that the double click opened for editing.
  EXPECT_EQ(Items(window->ItemId()), "Food 1300");
}

TEST_F(BudgetWindowTest, LeavesAloneWhatNobodyChanged) {
  file->SQLExecuteSafe("UPDATE Currencies SET Decimals = 0");
  // The statement above changes only the table, so the value held by the open file is set as well.
  file->BaseDecimalPlaces = 0;
  const int64_t budget = file.Add("Budgets", {{"Name", "Usual"}, {"UnbudgetedExpenses", 1500.25}});
  file.Add("BudgetItems", {{"BudgetID", budget}, {"CategoryID", file.Broker}, {"Amount", 1}});
  for (const auto& [category, amount] : {std::pair(file.Food, 12.5), std::pair(file.Salary, 0.4),
                                         std::pair(file.Savings, 3.0), std::pair(file.DiningOut, 8.0)})
    file.Add("BudgetItems", {{"BudgetID", budget}, {"CategoryID", category}, {"Amount", amount}});
  file->CurrentBudgetId = 77;

  const auto window = Make<BudgetWindow>(budget);
  window->Show();
  // Without decimals 1500.25 is shown as 1,500 and 0.4 has no visible part left. If the window
  // saved what it shows, both amounts would be lost.
  EXPECT_EQ(window->UnbudgetedExpensesField->Text(), "1,500");
  // Only the case changes, so the window must not take the budget's own old name for another
  // budget's.
  window->NameField->SetText("usual");
  Drive::ClickCell(window->BudgetList, RowOf(*window, "Food"));
  Type(*window, "Savings", "4");
  // An amount of 0 removes the item, which is why Food:Dining Out is absent from the items below.
  Type(*window, "Food:Dining Out", "0");
  Drive::Click(window->UnbudgetedExpensesField);
  Drive::Click(window->RecordButtonsContainer1->RecordButton);
  ASSERT_TRUE(window->IsClosed());
  EXPECT_EQ(Items(budget), "Broker 1 | Food 12.5 | Salary 0.4 | Savings 4");
  EXPECT_EQ(file->SQLSelectSafe("SELECT Name || UnbudgetedExpenses FROM Budgets")->FieldAt(0).Text(), "usual1500.25");
  EXPECT_EQ(App().CurrentBudgetId(), 77);
}

TEST_F(BudgetWindowTest, RefusesANameThatIsMissingOrTaken) {
  file.Add("Budgets", {{"Name", "Ann's"}});
  const auto window = Make<BudgetWindow>(-1);
  window->Show();
  // ANN'S is refused because case is ignored, and its apostrophe must not break the search for the
  // name. After all three refusals Ann's is still the only budget.
  for (const auto& [name, amount, message] :
       {std::tuple("  ", "", "Please enter a name for the budget."),
        std::tuple("ANN'S", "",
                   "The budget name you have entered is already being used by another budget. Please enter a "
                   "different budget name."),
        std::tuple("Mine", "many", "Please enter the amount as a number.")}) {
    window->NameField->SetText(name);
    window->UnbudgetedExpensesField->SetText(amount);
    Drive::WhenMessage("OK");
    window->RecordButtonsContainer1->RecordButton->Push();
    EXPECT_EQ(Drive::LastMessage(), message);
  }
  EXPECT_EQ(file->SQLSelectSafe("SELECT * FROM Budgets")->RecordCount(), 1);
}

TEST_F(BudgetWindowTest, ADeletionThatFailsKeepsTheBudgetOnShow) {
  const int64_t first = file.Add("Budgets", {{"Name", "beta"}}), second = file.Add("Budgets", {{"Name", "Alpha"}});
  file->CurrentBudgetId = second;
  const auto window = Make<BudgetsWindow>();
  window->Show();
  EXPECT_EQ(window->ItemList->Cell(0, 0) + window->ItemList->Cell(1, 0), "Alphabeta");

  const auto remove = [&] {
    window->ItemList->SetListIndex(0);
    Drive::WhenMessage("Yes");
    Drive::Click(window->ButtonsContainer->CancelButton);
  };
  // Makes SQLite refuse the deletion, so the window must keep both the row and the current budget.
  // Once the trigger is dropped, the same steps go through and the current budget becomes -1.
  file->SQLExecuteSafe("CREATE TRIGGER Full BEFORE DELETE ON Budgets BEGIN SELECT RAISE(ABORT, 'full'); END");
  {
    const Errors errors;
    remove();
  }
  EXPECT_EQ(App().CurrentBudgetId(), second);
  EXPECT_EQ(window->ItemList->ListCount(), 2);
  file->SQLExecuteSafe("DROP TRIGGER Full");
  remove();
  EXPECT_EQ(App().CurrentBudgetId(), -1);
  EXPECT_EQ(window->ItemList->ListCount(), 1);
  EXPECT_EQ(window->ItemList->RowTag(0).Integer(), first);
}
