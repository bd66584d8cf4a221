/*
 * Drives the reports page of a running program through clicks, keys and menu commands and reads
 * back what it shows. Saved reports are written straight into the data file, chosen in the side
 * list and thereby generated; a row or sector then opens its transactions, and Back returns to
 * where the user came from. Other tests set the options by hand, save and delete reports, or come
 * in from the budget. Expected figures rest on the records the fixture's data file brings along,
 * so a change there shows up in many tests.
 */
#include "reports/ReportsPage.h"

#include <gtest/gtest.h>

#include <QDialog>
#include <QSpinBox>

#include "budgets/BudgetPage.h"
#include "dialogs/DateRangeWindow.h"
#include "printing/Paper.h"
#include "reminders/RemindersPage.h"
#include "reports/SaveReportWindow.h"
#include "support/Program.h"
#include "transactions/TransactionWindow.h"

namespace {

// A report of March 2016 over everything, which a click in the side list generates.
class Reports : public testing::Test {
 protected:
  void SetUp() override {
    // Has to be set before the list is filled, so that the saved reports are there to be chosen by
    // name.
    Preferences::ReportsExpanded = true;
    Add("March", {});
  }

  // Starts from a report on everything in March 2016 and replaces the values named in more. A
  // column that isn't among the defaults is ignored, so a new one has to be added to row first.
  // The side list is filled again, because the record was written behind its back.
  int64_t Add(const QString& name, const DataFile::Columns& more) {
    DataFile::Columns row = {
        {"Name", name},    {"Type", 0},     {"Period", "6"},       {"Accounts", "all"},
        {"Payees", "all"}, {"Subtotal", 0}, {"Categories", "all"}, {"CustomDateRange", "2016-03-01:2016-03-31"}};
    for (const auto& [column, value] : more)
      for (auto& [name_, value_] : row)
        if (name_ == column) value_ = value;
    const int64_t id = program.File.Add("SavedReports", row);
    program.Window->Contents->PopulateContentsList();
    return id;
  }

  QString Heading() const { return page.ReportHeadingLabel->Text().simplified(); }
  static QString Checked(const CustomListBox& list) {
    QStringList names;
    for (int64_t row = 0; row < list.ListCount(); ++row)
      if (list.CellCheck(row, 0)) names += list.Cell(row, 0);
    return names.join(", ");
  }
  // Looks for the name in the first column. A missing row is reported as a failure here, and the
  // test goes on.
  static void OpenRow(CustomListBox& list, const QString& name) {
    for (int64_t row = 0; row < list.ListCount(); ++row)
      if (list.Cell(row, 0) == name) return Drive::DoubleClickCell(&list, row);
    ADD_FAILURE() << "no row " << name.toStdString();
  }

  // The references below lead into program, which therefore has to come first.
  Program program;
  const DataFile& file = program.File;
  ReportsPage& page = *program.Window->ReportsView;
  ReportOptions& options = page.Options;
};

}  // namespace

TEST_F(Reports, ASumOpensItsTransactionsAndBackLeadsHome) {
  program.Choose("March");
  ASSERT_EQ(page.ReportPanel->Value(), ReportsPage::Summary);
  EXPECT_EQ(Drive::Rows(*page.ReportList),
            QStringList({"Food:Dining Out -75.50", "Food:Groceries -154.35", "Salary 2,500.00", "Savings -20.00"}));
  // 75.50 + 154.35 + 20.00 = 249.85, and 2,500.00 - 249.85 = 2,250.15.
  const QString heading = "Income: $ 2,500.00 | Expenses: $ -249.85 | Difference: $ 2,250.15";
  EXPECT_EQ(Heading(), heading);
  EXPECT_TRUE(page.ReportList->HasFocus());
  // With no details open there is nothing to go back to, so Escape changes nothing.
  Drive::Press(Qt::Key_Escape);
  EXPECT_EQ(page.ReportPanel->Value(), ReportsPage::Summary);

  OpenRow(*page.ReportList, "Food:Groceries");
  EXPECT_EQ(page.ReportPanel->Value(), ReportsPage::Details);
  const auto day = [](int day) { return Date(2016, 3, day).ShortText(); };
  // Below the transactions come their sum, 84.35 + 70.00, and an empty row.
  EXPECT_EQ(Drive::Rows(*page.ReportListDetails),
            QStringList({"Food:Groceries " + day(2) + " -84.35 Green Grocer",
                         "Food:Groceries " + day(5) + " -70.00 Müller", "-154.35", ""}));
  EXPECT_EQ(Heading(), "Income: $ 0.00 | Expenses: $ -154.35 | Difference: $ -154.35");
  EXPECT_TRUE(page.ReportListDetails->HasFocus());
  EXPECT_FALSE(page.SaveDeleteContainer->Visible());
  Drive::WhenModal<TransactionWindow>([](TransactionWindow& window) {
    EXPECT_FALSE(window.Panel->RecordButtonsContainer1->AddMoreButton->Visible());
    // The first row's 84.35 becomes 80, so 4.35 goes back to the account: 2,895.65 + 4.35 =
    // 2,900.00.
    window.Panel->DebitField->SetText("80");
    window.RecordButtonPush();
  });
  Drive::DoubleClickCell(page.ReportListDetails, 0);
  EXPECT_TRUE(program.Rows().contains("Checking $ 2,900.00"));
  Drive::DoubleClickCell(page.ReportListDetails, 2);  // the sum opens nothing

  Drive::Click(page.ReportBackButton);
  EXPECT_EQ(page.ReportPanel->Value(), ReportsPage::Summary);
  // The summary is shown as it was generated, still with the 84.35 from before the change.
  EXPECT_EQ(Heading(), heading);
  EXPECT_FALSE(page.ReportBackButton->Visible());
}

TEST_F(Reports, ASectorOpensItsTransactionsUpToItsBorders) {
  Add("Pie", {{"Type", 4}});
  program.Choose("Pie");
  const int64_t width = page.ReportChartCanvas->Width(), height = page.ReportChartCanvas->Height();
  const QString heading = Heading();
  EXPECT_EQ(heading, "Expenses: $ -249.85");

  // Clockwise, from where the first sector begins.
  double angle = 135;
  for (const auto& [name, amount] : std::initializer_list<std::pair<QString, double>>{
           {"Savings", 20}, {"Food:Groceries", 154.35}, {"Food:Dining Out", 75.5}}) {
    const double end = angle + amount / 249.85 * 360;
    // Two degrees inside each border, where a sector drawn or looked up slightly askew would show.
    for (const double inside : {angle + 2, end - 2}) {
      SCOPED_TRACE(name.toStdString() + " at " + std::to_string(inside));
      // The pie's radius is a sixth of the canvas height; two pixels less stays inside it.
      const double radians = inside * M_PI / 180, radius = static_cast<double>(height / 6) - 2;
      Drive::Click(page.ReportChartCanvas, width / 2 + std::lround(radius * std::sin(radians)),
                   height / 2 - std::lround(radius * std::cos(radians)));
      ASSERT_EQ(page.ReportPanel->Value(), ReportsPage::Details);
      EXPECT_EQ(page.ReportListDetails->Cell(0, 0), name);
      const QString sum = QString::number(-amount, 'f', 2);
      EXPECT_TRUE(Heading().contains("Expenses: $ " + sum + " |"));
      Drive::Click(page.ReportBackButton);
      EXPECT_EQ(page.ReportPanel->Value(), ReportsPage::Chart);
      EXPECT_EQ(Heading(), heading);
      EXPECT_TRUE(options.Buttons->OKButton->HasFocus());
    }
    angle = end;
  }
  // A corner of the canvas is outside the pie and opens nothing.
  Drive::Click(page.ReportChartCanvas, 3, 3);
  EXPECT_EQ(page.ReportPanel->Value(), ReportsPage::Chart);
}

TEST_F(Reports, MonthsStandSideBySide) {
  const Date today;
  // Relies on Date to carry months below 1 into the year before, and day 0 into the last day of
  // the month before.
  const auto add = [&](int64_t monthsAgo, int64_t day, double amount) {
    file->SQLExecuteSafe(
        "INSERT INTO Transactions (AccountID, CategoryID, PayeeID, TransactionDate, Withdrawal) "
        "VALUES (?, ?, ?, ?, ?)",
        {file.Checking, file.Groceries, file.Grocer, Date(today.Year(), today.Month() - monthsAgo, day).SqlText(),
         amount});
  };
  // The quarter covers the three full months before this one. The two amounts of 1000 lie just
  // outside, on the first of this month and on the last day of the month four back. Inside are 1
  // last month and 2 + 3 = 5 the month before that.
  add(0, 1, 1000);
  add(0, 0, 1);  // the last day of the month before
  add(2, 1, 2);
  add(2, 28, 3);
  add(3, 0, 1000);
  Add("Quarter", {{"Period", "2"}, {"Subtotal", 1}});
  program.Choose("Quarter");
  EXPECT_EQ(Drive::Rows(*page.ReportList), QStringList("Food -1.00 -5.00"));
  // Nothing was spent three months ago, so that column stays empty instead of showing zero.
  EXPECT_EQ(page.ReportList->Cell(0, 3), "");
  const Date last(today.Year(), today.Month() - 1, 1);
  EXPECT_EQ(page.ReportList->Heading(1), QString("%1/%2").arg(last.Month()).arg(last.Year()));

  // Months for each entry of the period popup, whose position is the value saved as Period. The
  // list has a column for each month besides the one for the names.
  const int64_t months[] = {1, 1, 3, 6, 9, 12};
  for (int64_t period = 0; period < std::ssize(months); ++period) {
    const QString name = options.ReportPeriodPopup->List(period);
    Add(name, {{"Period", period}});
    program.Choose(name);
    EXPECT_EQ(page.ReportList->ColumnCount(), 1 + months[period]) << name;
  }
}

TEST_F(Reports, TaxRelatedCategoriesAloneButAllBehindThem) {
  file->SQLExecuteSafe("UPDATE Accounts SET TaxRelated = 1 WHERE ID = ?", {file.DiningOut});
  Add("Tax", {{"Type", 2}, {"Subtotal", 2}});
  program.Choose("Tax");
  EXPECT_EQ(Drive::Rows(*page.ReportList), QStringList("Müller -75.50"));
  OpenRow(*page.ReportList, "Müller");
  // What opens is everything of that payee, not just the tax-related part: 75.50 + 70.00 for
  // groceries + 20.00 for savings = 165.50.
  EXPECT_EQ(Heading(), "Income: $ 0.00 | Expenses: $ -165.50 | Difference: $ -165.50");

  Add("Tax Details", {{"Type", 3}});
  program.Choose("Tax Details");
  // The detailed tax report, in contrast, keeps to the tax-related category.
  EXPECT_EQ(Heading(), "Income: $ 0.00 | Expenses: $ -75.50 | Difference: $ -75.50");
}

TEST_F(Reports, WhatHasNoCategoryStaysWhenAnotherRowIsUnticked) {
  program.File.Add("Transactions", {{"AccountID", file.Checking},
                                    {"PayeeID", file.Grocer},
                                    {"CategoryID", Data::NoCategory},
                                    {"TransactionDate", Date(2016, 3, 20)},
                                    {"Withdrawal", 9}});
  program.Choose("March");
  CustomListBox& categories = *options.ReportCatList;
  int64_t savings = 0;
  while (categories.Cell(savings, 0) != "Savings") ++savings;
  // Clicks the box at the left of the row; the row is looked up because its position depends on
  // the other categories.
  Drive::Click(&categories, 10, savings * categories.RowHeight() + 10);
  Drive::Click(options.Buttons->OKButton);
  // Unticking savings also ends "<All>", but the transactions without a category must not vanish
  // with it.
  EXPECT_EQ(Drive::Rows(*page.ReportList), QStringList({"<No category> -9.00", "Food:Dining Out -75.50",
                                                        "Food:Groceries -154.35", "Salary 2,500.00"}));
  OpenRow(*page.ReportList, "<No category>");
  EXPECT_EQ(page.ReportListDetails->Cell(0, 2), "-9.00");

  // A report that names its categories by ID, on the other hand, doesn't bring along what has
  // none.
  Add("Groceries", {{"Categories", QString::number(file.Groceries)}});
  program.Choose("Groceries");
  EXPECT_EQ(Drive::Rows(*page.ReportList), QStringList("Food:Groceries -154.35"));
}

TEST_F(Reports, AskForTheDaysOfACustomRange) {
  program.Choose("Reports");
  Drive::WhenModal<DateRangeWindow>([](DateRangeWindow& window) {
    window.StartDate->SetDateValue(Date(2016, 3, 1));
    window.EndDate->SetDateValue(Date(2016, 3, 2));
    Drive::Click(window.OKCancelButtonsContainer1->OKButton);
  });
  Drive::Choose(options.ReportPeriodPopup, "Custom Range");
  for (CustomListBox* list : {options.ReportAcctList, options.ReportCatList, options.ReportPayeeList})
    Drive::Click(list, 10, 10);  // the box of "<All>"
  // Ticking "<All>" ticks the rows below it as well.
  EXPECT_EQ(Checked(*options.ReportPayeeList), "<All>, Acme Works, Green Grocer, Müller");
  Drive::Click(options.Buttons->OKButton);
  // Two days of March: of the groceries, the 84.35 of the 2nd is in and the 70.00 of the 5th is
  // out.
  EXPECT_EQ(Drive::Rows(*page.ReportList), QStringList({"Food:Groceries -84.35", "Salary 2,500.00"}));
  EXPECT_EQ(page.ReportList->Heading(1), Date(2016, 3, 1).ShortText() + " - " + Date(2016, 3, 2).ShortText());

  // Row 1 is "Acme Works". Unticking a single row takes the tick from "<All>" too.
  Drive::Click(options.ReportPayeeList, 10, options.ReportPayeeList->RowHeight() + 10);
  EXPECT_EQ(Checked(*options.ReportPayeeList), "Green Grocer, Müller");
  Drive::WhenModal<DateRangeWindow>([](DateRangeWindow& window) {
    // Opened again, the window starts from the range chosen last.
    EXPECT_EQ(window.SelectedEndDate.SqlText(), "2016-03-02");
    Drive::Click(window.OKCancelButtonsContainer1->CancelButton);
  });
  Drive::Choose(options.ReportPeriodPopup, "Custom Range");
  // Cancelling doesn't leave "Custom Range" chosen but goes back to "This Month".
  EXPECT_EQ(options.ReportPeriodPopup->Text(), "This Month");
}

TEST_F(Reports, TheUserIsToldWhatIsMissing) {
  program.Choose("Reports");
  // In the order in which the page checks them. Each round ticks the list that was missing, so the
  // next click gets one message further.
  const std::pair<const char*, CustomListBox*> cases[] = {
      {"Please select the accounts you want to include in the report.", options.ReportAcctList},
      {"Please select the payees you want to include in the report.", options.ReportPayeeList},
      {"Please select the categories you want to include in the report.", options.ReportCatList}};
  for (const auto& [message, list] : cases) {
    Drive::WhenMessage("OK");
    Drive::Click(options.Buttons->OKButton);
    EXPECT_EQ(Drive::LastMessage(), message);
    EXPECT_TRUE(list->HasFocus());
    Drive::Click(list, 10, 10);
  }
  Drive::WhenMessage("OK");  // nothing moved this month
  Drive::Click(options.Buttons->OKButton);
  EXPECT_EQ(Drive::LastMessage(), "There is no report data available for the options you specified.");
  EXPECT_EQ(page.ReportPanel->Value(), ReportsPage::NoReport);
  EXPECT_FALSE(page.SaveDeleteContainer->Visible());
}

TEST_F(Reports, AreSavedUnderANameAndDeleted) {
  // There is no account 999. It is passed over when the report is shown, and it is gone from the
  // record saved below.
  Add("Two Accounts", {{"Accounts", QString("%1,%2,999").arg(file.Checking).arg(file.Visa)}, {"Subtotal", 2}});
  program.Choose("Two Accounts");
  EXPECT_EQ(Checked(*options.ReportAcctList), "Checking 1234, Visa");
  EXPECT_EQ(Checked(*options.ReportPayeeList), "<All>, Acme Works, Green Grocer, Müller");

  const auto save = [&](const QString& name) {
    // Answers the window that the next click opens. The name is captured by value, because the
    // handler runs after save has returned.
    Drive::WhenModal<SaveReportWindow>([name](SaveReportWindow& window) {
      window.NameField->SetText(name);
      Drive::Click(window.OKCancelButtonsContainer1->OKButton);
    });
  };
  // What is chosen behind a report doesn't belong to it.
  Drive::Choose(options.ReportPeriodPopup, "Last Month");
  Drive::Choose(options.ReportTypePopup, options.ReportTypePopup->List(1));
  Drive::Click(options.ReportAcctList, 10, 10);
  save("  Übersicht ");
  // In this container OKButton saves and CancelButton deletes.
  Drive::Click(page.SaveDeleteContainer->OKButton);
  // Differs from the first name just in the case of a letter outside ASCII. It still counts as the
  // same name, so the program asks before replacing.
  save("übersicht");
  Drive::WhenMessage("Yes");
  Drive::Click(page.SaveDeleteContainer->OKButton);
  // Finds both spellings, so one record means that the first was replaced and not joined by a
  // second.
  const auto saved = file->SQLSelectSafe("SELECT * FROM SavedReports WHERE Name LIKE '%bersicht'");
  ASSERT_EQ(saved->RecordCount(), 1);
  EXPECT_EQ(saved->Field("Name").Text(), "übersicht");
  // These are the values of the report on show, not those chosen in the options after it was
  // generated.
  EXPECT_EQ(saved->Field("Accounts").Text(), QString("%1,%2").arg(file.Checking).arg(file.Visa));
  EXPECT_EQ(saved->Field("Payees").Text(), "all");
  EXPECT_EQ(saved->Field("Type").Integer(), ReportOptions::CashFlow);
  EXPECT_EQ(saved->Field("CustomDateRange").Text(), "2016-03-01:2016-03-31");
  EXPECT_EQ(program.Window->Contents->SelectedReport(), saved->Field("ID").Integer());

  CustomListBox& sideList = *program.Window->Contents->ContentsList;
  sideList.SetExpanded(program.Window->Contents->RowOfPage(MainWindow::Reports), false);
  EXPECT_FALSE(page.SaveDeleteContainer->CancelButton->Enabled()) << "what it deletes can't be seen";
  sideList.SetExpanded(program.Window->Contents->RowOfPage(MainWindow::Reports), true);
  // Folding the list has taken the selection away, so the report is chosen again before it is
  // deleted.
  program.Choose("übersicht");

  Drive::WhenMessage("Yes");
  Drive::Click(page.SaveDeleteContainer->CancelButton);
  EXPECT_EQ(program.Window->Contents->SelectedReport(), -1);
  EXPECT_EQ(file->SQLSelectSafe("SELECT ID FROM SavedReports WHERE Name = 'übersicht'")->RecordCount(), 0);
  EXPECT_FALSE(page.SaveDeleteContainer->CancelButton->Enabled());
}

TEST_F(Reports, ASavedOneThatCannotBeShownLeavesNoOtherInItsPlaceAndCanBeDeleted) {
  // Three records that can't be shown: an account that doesn't exist, a range that is no date and
  // a type that isn't offered.
  Add("Closed", {{"Accounts", "9999"}});
  Add("Broken", {{"CustomDateRange", "soon"}});
  Add("Unknown", {{"Type", 9}});
  // Puts a good report on show first, which must not stay there under the name of the next one.
  program.Choose("March");
  Drive::WhenMessage("OK");
  program.Choose("Closed");
  EXPECT_EQ(page.ReportPanel->Value(), ReportsPage::NoReport);
  // There is no report to save, but the record can still be deleted.
  EXPECT_FALSE(page.SaveDeleteContainer->OKButton->Enabled());
  Drive::WhenMessage("Yes");
  Drive::Click(page.SaveDeleteContainer->CancelButton);
  EXPECT_EQ(file->SQLSelectSafe("SELECT ID FROM SavedReports WHERE Name = 'Closed'")->RecordCount(), 0);
  EXPECT_FALSE(page.SaveDeleteContainer->Visible());
  program.Choose("Broken");
  EXPECT_EQ(page.ReportPanel->Value(), ReportsPage::NoReport);
  // The unreadable range falls back to the first choice of the popup.
  EXPECT_EQ(options.ReportPeriodPopup->Text(), "This Month");
  program.Choose("Unknown");
  EXPECT_EQ(page.ReportPanel->Value(), ReportsPage::NoReport);
  EXPECT_EQ(options.ReportTypePopup->ListIndex(), -1);
}

TEST_F(Reports, StayAsTheyAreWhileRecordsChange) {
  program.Choose("March");
  // Set in code, so both the "<All>" row and the payee's own row are unticked here by hand.
  options.ReportPayeeList->SetCellCheck(0, 0, false);
  options.ReportPayeeList->SetCellCheck(1, 0, false);
  const int64_t report = program.Window->Contents->SelectedReport();
  // A refresh after changed records must not load the saved options over those the user has
  // altered.
  program.Window->RefreshWindowContents(true, true);
  EXPECT_EQ(program.Window->Contents->SelectedReport(), report);
  EXPECT_EQ(Checked(*options.ReportPayeeList), "Green Grocer, Müller");
  EXPECT_EQ(page.ReportList->ListCount(), 4);
  program.Choose("Reports");
  // Choosing the page itself, not a saved report, starts with empty options.
  EXPECT_EQ(Checked(*options.ReportPayeeList), "");
}

TEST_F(Reports, ARowOfTheBudgetOpensItsTransactions) {
  const int64_t budget = program.File.Add("Budgets", {{"Name", "2016"}});
  program.File.Add("BudgetItems", {{"BudgetID", budget}, {"CategoryID", file.Savings}, {"Amount", 200}});
  program.File.Add("Transactions", {{"AccountID", file.Broker},
                                    {"CategoryID", file.Savings},
                                    {"TransactionDate", Date(2016, 3, 20)},
                                    {"Withdrawal", 50}});
  // Preferences outlive the program of a single test, so they are put back at the end.
  Preferences::BudgetTxRange = Preferences::CustomDates;
  Preferences::BudgetTxRangeStartDate = Date(2016, 3, 1);
  Preferences::BudgetTxRangeEndDate = Date(2016, 3, 31);
  // Leaves a report of the user's own open at its details, which the visit from the budget must
  // not lose.
  program.Choose("March");
  OpenRow(*page.ReportList, "Food:Groceries");
  const QStringList ownRows = Drive::Rows(*page.ReportListDetails);
  const QString ownHeading = Heading();
  program.Choose("Budget");
  EXPECT_EQ(program.Window->BudgetView->BudgetList->Cell(0, 2), "-320.00");
  OpenRow(*program.Window->BudgetView->BudgetList, "Savings");
  EXPECT_EQ(App().CurrentPage, MainWindow::Reports);
  // The sum below the two transactions has to match the figure in the budget's row.
  EXPECT_EQ(page.ReportListDetails->Cell(2, 2), "-320.00");
  EXPECT_TRUE(page.ReportListDetails->HasFocus());
  Drive::Click(page.ReportBackButton);
  // Back leads to the page the details were opened from, here the budget and not the summary.
  EXPECT_EQ(App().CurrentPage, MainWindow::Budget);
  program.Choose("Reports");
  EXPECT_EQ(Drive::Rows(*page.ReportListDetails), ownRows) << "the user's own report is there again";
  EXPECT_EQ(Heading(), ownHeading);
  // After the visit, Back again belongs to the user's own report and leads to its summary.
  Drive::Click(page.ReportBackButton);
  EXPECT_EQ(page.ReportPanel->Value(), ReportsPage::Summary);
  Preferences::BudgetTxRange = Preferences::ThisMonth;
  Preferences::BudgetTxRangeStartDate = Preferences::BudgetTxRangeEndDate = Date::None();
}

TEST_F(Reports, EveryPageIsPrinted) {
  Add("Pie", {{"Type", 4}});
  const auto print = [](Paper& paper, int copies) {
    // Sets the number of copies in the printer dialog, so it has to be registered before the
    // command opens that dialog.
    paper.WhenPrinter([copies](QDialog& dialog) { dialog.findChild<QSpinBox*>("copies")->setValue(copies); });
    // The menu's state is brought up to date on request, so it is refreshed before Enabled is
    // read.
    App().EnableMenuItems();
    EXPECT_TRUE(App().MainMenu->Lookup("FilePrint")->Enabled);
    App().Dispatch("FilePrint");
  };
  program.Choose("March");
  Paper list;
  print(list, 1);
  EXPECT_EQ(list.Lines(1).value(1), "Food:Dining Out -75.50");
  OpenRow(*page.ReportList, "Food:Groceries");
  // With the details open, these are printed and not the summary behind them.
  print(list, 1);
  EXPECT_EQ(list.Lines(1).value(1), "Food:Groceries 3/2/2016 -84.35 Green Grocer");
  program.Choose("Pie");
  Paper pie;
  print(pie, 2);
  // The chart takes one page, so two copies make two.
  EXPECT_EQ(pie.Pages(), 2);
  program.Choose("Reminders");
  Paper reminders;
  print(reminders, 1);
  EXPECT_EQ(reminders.Pages(), 1);
  // The page's buttons have to be visible once printing is done.
  EXPECT_TRUE(program.Window->RemindersView->NewReminderButton->Visible());

  program.Choose("March");
  // Clears the options and the report but must not close the main window. With nothing left to
  // print, the menu item is disabled after the refresh.
  Drive::Click(options.Buttons->CancelButton);
  EXPECT_EQ(Checked(*options.ReportAcctList), "");
  EXPECT_FALSE(program.Window->IsClosed());
  App().EnableMenuItems();
  EXPECT_FALSE(App().MainMenu->Lookup("FilePrint")->Enabled);
}
