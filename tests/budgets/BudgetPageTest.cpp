/*
 * Drives the budget page inside the whole program, as a user would with clicks, menus and dialogs.
 * The fixture starts the program, adds budgets straight to its file and reads the list back as one
 * line of text. The tests follow a budget as it is chosen, edited, deleted, opened as a report and
 * saved with the file. Answers to messages, menus and dialogs are lined up before the click that
 * raises them. The picture that shows progress is tested apart, by its pixels.
 */
#include "budgets/BudgetPage.h"

#include <gtest/gtest.h>

#include <QClipboard>

#include "budgets/BudgetWindow.h"
#include "budgets/BudgetsWindow.h"
#include "budgets/ProgressPicture.h"
#include "controls/CustomAmountField.h"
#include "controls/CustomDateControl.h"
#include "dialogs/DateRangeWindow.h"
#include "lists/CategoriesWindow.h"
#include "reports/ReportsPage.h"
#include "support/Program.h"

namespace {

class BudgetPageTest : public testing::Test {
 protected:
  // The period is held in Preferences, outside the program object, so it would carry over into the
  // next test if it were not put back.
  ~BudgetPageTest() override {
    Preferences::BudgetTxRange = Preferences::ThisMonth;
    Preferences::BudgetTxRangeStartDate = Preferences::BudgetTxRangeEndDate = Date::None();
  }
  // UnbudgetedExpenses is left unset, so such a budget shows no row for unbudgeted expenses.
  int64_t Budget(const QString& name, double groceries) {
    const int64_t budget = program.File.Add("Budgets", {{"Name", name}});
    program.File.Add("BudgetItems",
                     {{"BudgetID", budget}, {"CategoryID", program.File.Groceries}, {"Amount", groceries}});
    return budget;
  }
  void ShowMarch() {
    Preferences::BudgetTxRange = Preferences::CustomDates;
    Preferences::BudgetTxRangeStartDate = Date(2016, 3, 1);
    Preferences::BudgetTxRangeEndDate = Date(2016, 3, 31);
    program.Choose("Budget");
  }
  QString Rows() {
    QStringList rows;
    for (int64_t row = 0; row < page.BudgetList->ListCount(); ++row)
      for (int64_t column = 0; column < 4; ++column) rows += page.BudgetList->Cell(row, column);
    return rows.join('|');
  }

  // Must stand before page, which refers to a view inside it: members are initialised in the order
  // of their declaration.
  Program program;
  BudgetPage& page = *program.Window->BudgetView;
};

// The bar of a picture: how wide, and in whose colour.
QString Bar(int64_t percent, bool isIncome) {
  // Counts the visible pixels from x = 16 along one line of the picture, 23 at most. The first of
  // them gives the colour: more red than green is read as debit.
  const QImage image = ProgressPicture(percent, isIncome)->Image();
  int width = 0;
  while (16 + width < 39 && image.pixelColor(16 + width, 10).alpha() > 0) ++width;
  const QColor end = image.pixelColor(16, 10);
  return width == 0 ? "none" : QString::number(width) + (end.red() > end.green() ? " debit" : " credit");
}

}  // namespace

TEST(ProgressPicture, ShowsHowFarAndWhetherThatIsGood) {
  // The width is the percentage of 23 pixels, cut but at least 1 above zero: 50% is 11.5 and gives
  // 11, 1% gives 1. An expense turns to debit above 50%, while income stays debit until it reaches
  // 100%.
  const struct {
    int64_t Percent;
    const char* Expense;
    const char* Income;
  } cases[] = {{-20, "none", "none"},          {0, "none", "none"},           {1, "1 credit", "1 debit"},
               {50, "11 credit", "11 debit"},  {51, "11 debit", "11 debit"},  {99, "22 debit", "22 debit"},
               {100, "23 debit", "23 credit"}, {250, "23 debit", "23 credit"}};
  for (const auto& [percent, expense, income] : cases) {
    EXPECT_EQ(Bar(percent, false), expense) << percent;
    EXPECT_EQ(Bar(percent, true), income) << percent;
  }
}

TEST_F(BudgetPageTest, ShowsTheBudgetAndThePeriodThatAreChosen) {
  ShowMarch();
  EXPECT_EQ(page.ActualIncome->Text(), "000");
  Drive::WhenMessage("OK");
  Drive::Click(page.BudgetBtn);
  EXPECT_EQ(Drive::LastMessage(),
            "You have not yet added a budget. To do this, please click on the 'Create New Budget' button below.");
  Drive::WhenMessage("OK");
  Drive::Click(page.EditBudgetButton);
  EXPECT_EQ(Drive::LastMessage(), "No budget is selected");

  Budget("Usual", 1400);
  Budget("Bread & Butter", 100);
  // The budgets went straight into the file, so the page has to be left and opened again to show
  // them. Usual is shown as the one added first, though Bread & Butter precedes it in the
  // alphabet.
  program.Choose("Reminders");
  program.Choose("Budget");
  EXPECT_EQ(Rows(), "Food:Groceries|-1,400.00|-154.35|1,245.65");
  EXPECT_EQ(page.ExpensesDifference->Text(), "$ 1,245.65");
  // In a menu an ampersand usually marks a shortcut letter, so this name shows whether it comes
  // through whole.
  Drive::WhenMenu("Bread & Butter");
  Drive::Click(page.BudgetBtn);
  EXPECT_EQ(Rows(), "Food:Groceries|-100.00|-154.35|-54.35");

  Drive::WhenMenu("Custom date range...");
  Drive::WhenModal<DateRangeWindow>([](DateRangeWindow& window) {
    window.StartDate->SetDateValue(Date(2016, 3, 3));
    window.EndDate->SetDateValue(Date(2016, 4, 20));
    Drive::Click(window.OKCancelButtonsContainer1->OKButton);
  });
  Drive::Click(page.BudgetPeriodBtn);
  // 3 March to 20 April counts as two months, which doubles the plan of 100, and only 70.00 of the
  // groceries falls into it.
  EXPECT_EQ(Rows(), "Food:Groceries|-200.00|-70.00|130.00");
  Drive::WhenMenu("Last Month");
  Drive::Click(page.BudgetPeriodBtn);
  EXPECT_EQ(Rows(), "Food:Groceries|-100.00|0.00|100.00");

  Drive::Press(Qt::Key_C, Qt::ControlModifier);
  EXPECT_EQ(QGuiApplication::clipboard()->text(),
            "Category\tBudget\tActual\tDifference\nFood:Groceries\t-100.00\t0.00\t100.00\n");
}

TEST_F(BudgetPageTest, ABudgetThatIsEditedStaysOnShowAndADeletedOneGoes) {
  const int64_t first = Budget("Usual", 200), second = Budget("Lean", 100);
  // Set before the page is opened, so that it shows Lean and not the first budget.
  program.File->CurrentBudgetId = second;
  ShowMarch();
  page.BudgetList->SetListIndex(0);
  Drive::WhenModal<BudgetWindow>([](BudgetWindow& window) {
    window.UnbudgetedExpensesField->SetText("40");
    Drive::Click(window.RecordButtonsContainer1->RecordButton);
  });
  Drive::Click(page.EditBudgetButton);
  // The new row takes what has no item of its own: 649.85 - 154.35 = 495.50. The list is filled
  // anew, yet the chosen row and the focus have to stay.
  EXPECT_EQ(Rows(), "Food:Groceries|-100.00|-154.35|-54.35|Unbudgeted Expenses|-40.00|-495.50|-455.50");
  EXPECT_EQ(page.BudgetList->ListIndex(), 0);
  EXPECT_TRUE(page.BudgetList->HasFocus());

  Drive::WhenModal<BudgetsWindow>([](BudgetsWindow& window) {
    // The top row is Lean, as the window sorts by name. Its CancelButton deletes the chosen
    // budget, and the page must then turn to the one that is left.
    Drive::ClickCell(window.ItemList, 0);
    Drive::WhenMessage("Yes");
    Drive::Click(window.ButtonsContainer->CancelButton);
    Drive::CloseByUser(window);
  });
  App().Dispatch("ToolsBudgets");
  EXPECT_EQ(App().CurrentBudgetId(), first);
  EXPECT_EQ(Rows(), "Food:Groceries|-200.00|-154.35|45.65");

  Drive::WhenModal<CategoriesWindow>([this](CategoriesWindow& window) {
    // Changes the name behind the page's back while the window is open, so the page has to read
    // the names again when it closes.
    program.File->SQLExecuteSafe("UPDATE Accounts SET Name = 'Market' WHERE ID = ?", {program.File.Groceries});
    Drive::CloseByUser(window);
  });
  App().Dispatch("ToolsCategories");
  EXPECT_EQ(Rows(), "Food:Market|-200.00|-154.35|45.65");

  Drive::WhenModal<BudgetWindow>([](BudgetWindow& window) {
    window.NameField->SetText("New");
    window.UnbudgetedExpensesField->SetText("10");
    Drive::Click(window.RecordButtonsContainer1->RecordButton);
  });
  Drive::Click(page.NewBudgetButton);
  EXPECT_EQ(Rows(), "Unbudgeted Expenses|-10.00|-649.85|-639.85");
}

TEST_F(BudgetPageTest, BackFromTheTransactionsLeadsToTheirRow) {
  const int64_t budget = Budget("Usual", 200);
  program.File->SQLExecuteSafe("UPDATE Budgets SET UnbudgetedExpenses = 300 WHERE ID = ?", {budget});
  // A bank sends no categories. What it sends may be a purchase, or the salary.
  for (const auto& [column, amount] : {std::pair{"Withdrawal", 40}, {"Deposit", 2500}})
    program.File.Add("Transactions", {{"AccountID", program.File.Checking},
                                      {"CategoryID", -1},
                                      {"TransactionDate", Date(2016, 3, 12)},
                                      {column, amount}});
  ShowMarch();
  // Of the two transactions without a category only the withdrawal counts as spent: 495.50 + 40 =
  // 535.50. The deposit of 2500 must not be set off against it.
  EXPECT_TRUE(Rows().endsWith("Unbudgeted Expenses|-300.00|-535.50|-235.50")) << Rows();
  Drive::DoubleClickCell(page.BudgetList, 1);
  EXPECT_EQ(App().CurrentPage, MainWindow::Reports);
  // The report has to reach the same sum as the row that opened it, and the deposit must not
  // appear there as income.
  const QString sums = program.Window->ReportsView->ReportHeadingLabel->Text().simplified();
  EXPECT_TRUE(sums.startsWith("Income: $ 0.00 | Expenses: $ -535.50 |")) << sums;
  Drive::Click(program.Window->ReportsView->ReportBackButton);
  EXPECT_EQ(page.BudgetList->ListIndex(), 1);
  EXPECT_TRUE(page.BudgetList->HasFocus());
}

TEST_F(BudgetPageTest, AFileOpensOnTheBudgetThatWasShownLast) {
  Budget("Usual", 200);
  const int64_t lean = Budget("Lean", 100);
  program.Choose("Budget");
  Drive::WhenMenu("Lean");
  Drive::Click(page.BudgetBtn);
  // The first save stores the choice made on the page. The second must carry over what was loaded,
  // although no budget page has been opened since.
  for (int run = 0; run < 2; ++run) {  // the second doesn't look at budgets
    App().SaveFile();
    program.File.SaveAndReopen();
  }
  program.Window->InitiateLoadedFile();
  program.Choose("Budget");
  EXPECT_EQ(App().CurrentBudgetId(), lean);
}
