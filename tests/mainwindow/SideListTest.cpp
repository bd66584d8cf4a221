/*
 * Checks the list at the side of the main window: which rows it shows, in what order and with
 * which balances, and how it acts on the chosen account. Program.Rows() gives each row as text, so
 * one comparison covers names, sums and folders. Choosing a folder opens or shuts it, while
 * choosing an account changes the page.
 */
#include "mainwindow/SideList.h"

#include <gtest/gtest.h>

#include <QTest>

#include "data/Deletes.h"
#include "prefs/Preferences.h"
#include "register/RegisterPage.h"
#include "support/Program.h"

TEST(SideList, ShowsReportsAndOpenAccountsInFoldersWithTheirBalances) {
  Program program;
  // A folder shows the sum of its accounts: 2,895.65 and 5,320.00 make 8,215.65. Reports is shut
  // and so shows no children.
  EXPECT_EQ(program.Rows().join(", "),
            "Reminders, Budget, Reports, Bank Accounts $ 8,215.65, Checking $ 2,895.65, Savings $ 5,320.00, "
            "Credit Cards $ -45.50, Visa $ -45.50, Cash $ 100.00, Travel € 80.00, Investments $ 1,495.00, "
            "Broker $ 1,495.00");

  for (const char* name : {"beta", "Alpha"}) program.File.Add("SavedReports", {{"Name", name}});
  // The names differ only in case, or contain signs that could be mistaken for data about the row.
  for (const char* name : {"Trip;id=1", "Checking 2", "checking"})
    program.File.Add("Accounts", {{"Name", name}, {"Type", 0}, {"CurrencyID", program.File.Dollar}});
  program.File->SQLExecuteSafe("UPDATE Accounts SET Closed = 1 WHERE ID IN (?, ?)",
                               {program.File.Savings, program.File.Visa});
  Preferences::ReportsExpanded = true;
  program.Window->Contents->PopulateContentsList();
  // Closed accounts leave the sum too, and Credit Cards disappears with its only account.
  EXPECT_EQ(program.Rows().mid(2, 9).join(", "),
            "Reports, Alpha, beta, Bank Accounts $ 2,895.65, Checking $ 2,895.65, checking $ 0.00, "
            "Checking 2 $ 0.00, Trip;id=1 $ 0.00, Cash $ 100.00");
  program.Choose("Trip;id=1");
  EXPECT_TRUE(program.Window->Title().startsWith("Trip;id=1 - "));
}

TEST(SideList, APressOnAFolderOpensOrShutsItAndChoosesNothing) {
  Program program;
  program.Choose("Visa");
  EXPECT_EQ(App().CurrentAccountID, program.File.Visa);
  program.Choose("Bank Accounts");
  EXPECT_EQ(program.Rows().mid(3, 2).join(", "), "Bank Accounts $ 8,215.65, Credit Cards $ -45.50");
  EXPECT_EQ(App().CurrentAccountID, program.File.Visa);
  // A refresh must not open the folder again.
  program.Window->RefreshWindowContents(true, true);
  EXPECT_EQ(program.Rows().mid(3, 2).join(", "), "Bank Accounts $ 8,215.65, Credit Cards $ -45.50");
  program.Choose("Bank Accounts");
  EXPECT_EQ(program.Rows().mid(3, 2).join(", "), "Bank Accounts $ 8,215.65, Checking $ 2,895.65");
}

TEST(SideList, ABalanceThatIsCutIsToldByATooltip) {
  Program program;
  CustomListBox& list = *program.Window->Contents->ContentsList;
  const auto rest = [&] {
    // Four and a half rows down is the middle of the fifth row, Checking.
    const QPoint balance(static_cast<int>(list.Width()) - 20, static_cast<int>(list.RowHeight() * 9 / 2));
    QTest::mouseMove(list.Widget(), balance + QPoint(1, 1));
    QTest::mouseMove(list.Widget(), balance);
    Drive::Settle();
    return list.Widget()->toolTip();
  };
  EXPECT_EQ(rest(), "");
  // The narrower list cuts the balance, so the tooltip appears.
  program.Window->MainWindowSplitter->SetPosition(150);
  EXPECT_EQ(rest(), "$ 2,895.65");
}

TEST(SideList, BalancesFollowEveryAccountThatATransactionTouches) {
  Program program;
  program.Choose("Savings");
  // The transfer grows by 200, so Checking falls and Savings, the other side, rises by as much.
  program.File->SQLExecuteSafe("UPDATE Transactions SET Withdrawal = 500 WHERE ID = ?", {program.File.ToSavings});
  program.Window->RefreshBalances();
  EXPECT_TRUE(program.Rows().join(", ").contains("Checking $ 2,695.65, Savings $ 5,520.00"));
}

TEST(SideList, TheShownAccountStaysWithoutARowAndGoesWhenItIsDeleted) {
  Program program;
  program.Choose("Savings");
  program.Choose("Bank Accounts");
  program.Window->RefreshWindowContents(false, true);
  EXPECT_EQ(App().CurrentAccountID, program.File.Savings);
  EXPECT_TRUE(program.Window->Title().startsWith("Savings - "));
  // The account is still shown, but its folder is shut and there is no row to select.
  EXPECT_EQ(program.Window->Contents->ContentsList->ListIndex(), -1);

  Data::DeleteAccountFromDB(*program.File, program.File.Savings);
  program.Window->RefreshWindowContents(true, true);
  // With the account gone, the window returns to the reminders.
  EXPECT_EQ(App().CurrentPage, MainWindow::Reminders);
  EXPECT_EQ(App().CurrentAccountID, -1);
}
