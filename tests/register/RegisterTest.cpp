/*
 * Drives the list of an account's transactions as a user would and checks both what it shows and
 * what ends up in the data file. A test picks an account with program.Choose, acts through menus,
 * keys, clicks or calls on the list, then compares Rows() or single cells with text, or asks the
 * file by SQL. Statements run straight on the file don't reach the list, so a repopulation, a page
 * refresh or a TransactionsChanged call has to follow before new rows can be expected. Answers to
 * menus, messages and dialogs are registered before the action that opens them.
 */
#include "mainwindow/TransactionsChanged.h"
#include "register/BulkWindow.h"
#include "register/Register.h"
#include "register/RegisterFill.h"

#include <QDialog>
#include <QPushButton>
#include <QRegularExpression>
#include <QTest>

namespace {

// --- Rows

TEST_F(Register, ShowsOwnEntriesTransfersAndLinesOfSplits) {
  // The split shows its total and the number of its lines in place of a category, and withdrawals
  // carry a minus: 3 Splits stands beside -120.00.
  EXPECT_EQ(Rows(), (QStringList{
                        "3/1/2016||Acme Works|Salary||2,500.00||R",
                        "3/2/2016|105|Green Grocer|Food:Groceries|-84.35|||x",
                        "3/5/2016||Müller|3 Splits|-120.00||Family visit|",
                        "3/7/2016|||Savings|-300.00|||",
                        "3/9/2016|||Travel|-100.00|||",
                    }));
  program.Choose("Savings");
  // Seen from the receiving side the sign turns and the category names the account the money came
  // from. Of the 120.00 split, just the line of 20.00 that goes to Savings appears here.
  EXPECT_EQ(Rows(), (QStringList{"3/5/2016||Müller|Checking 1234||20.00||", "3/7/2016|||Checking 1234||300.00||"}));
  program.Choose("Travel");
  // The same transfer is -100.00 in Checking and 80.00 here, so a row has to show the amount as it
  // arrives in the chosen account, not the one stored as withdrawn.
  EXPECT_EQ(Rows(), (QStringList{"3/9/2016|||Checking 1234||80.00||"}));

  // Naming Checking as the category makes it the account that pays for the shares, which is why
  // the row shows -505.00 while the broker's cash balance stays as it was.
  File()->SQLExecuteSafe("UPDATE Transactions SET CategoryID = ? WHERE ID = ?", {File().Checking, File().Shares});
  program.Choose("Broker");
  EXPECT_EQ(Rows(), (QStringList{"3/11/2016|Buy|Acme Inc|Checking 1234|-505.00|||"}));
  EXPECT_EQ(List().Heading(Preferences::Columns.Payee), "Investment");
  EXPECT_EQ(List().Cell(0, Preferences::Columns.Balance), "2,000.00");  // paid by the other account
}

TEST_F(Register, ListsWhatIsAskedFor) {
  const Date first(2016, 3, 2), last(2016, 3, 7);
  // Both ends of the date range count: Shopping on 3/2 and ToSavings on 3/7 are listed. Hiding
  // reconciled rows drops Pay, marked R, but keeps Shopping, whose x means merely cleared.
  const std::pair<UI::RegisterChoice, std::vector<int64_t>> cases[] = {
      {{.Dates = {first, last}}, {File().Shopping, File().Weekend, File().ToSavings}},
      {{.HideReconciled = true}, {File().Shopping, File().Weekend, File().ToSavings, File().ToTravel}},
  };
  for (const auto& [choice, expected] : cases) {
    UI::PopulateRegisterList(List(), File().Checking, choice);
    std::vector<int64_t> shown;
    for (int64_t row = 0; row < List().ListCount(); ++row) shown.push_back(List().RowTag(row).Integer());
    EXPECT_EQ(shown, expected);
  }
  // A line that comes from another account's split has no state of its own yet.
  File()->SQLExecuteSafe("UPDATE Splits SET Status = NULL");
  // In SQL a comparison with NULL is never true, so a filter that just asked for a status other
  // than reconciled would lose the split's line and leave one row instead of two.
  UI::PopulateRegisterList(List(), File().Savings, {.HideReconciled = true});
  EXPECT_EQ(List().ListCount(), 2);
}

TEST_F(Register, AChangedTransactionKeepsExactlyItsRows) {
  program.Choose("Savings");
  // A second line to the same account gives one transaction two rows here, 20.00 and 5.00, beside
  // the transfer of 300.00. Updating by transaction must therefore add rows and not just replace
  // one.
  File().Add("Splits", {{"TransactionID", File().Weekend}, {"CategoryID", File().Savings}, {"Withdrawal", 5.0}});
  TransactionsChanged({File().Weekend});
  EXPECT_EQ(Rows().size(), 3);
  // ToSavings now goes to a plain category and has to leave this account, while Weekend loses one
  // of its two rows. One refresh for both must remove what no longer belongs and keep the 5.00.
  File()->SQLExecuteSafe("UPDATE Transactions SET CategoryID = ? WHERE ID = ?", {File().Groceries, File().ToSavings});
  File()->SQLExecuteSafe("DELETE FROM Splits WHERE Withdrawal = 20");
  TransactionsChanged({File().Weekend, File().ToSavings});
  EXPECT_EQ(Rows(), (QStringList{"3/5/2016||Müller|Checking 1234||5.00||"}));
}

// Pins the edges of the ranges to fixed days: 29 days in February 2024, weeks from Monday to
// Sunday even across New Year, and whole months before the current one. On 2025-03-31, range 5
// gives February, and range 6 the six months from September 2024 to February 2025.
TEST(RegisterRange, CountsFromToday) {
  const struct {
    int64_t Range;
    const char *Today, *Start, *End;
  } cases[] = {
      {0, "2016-03-09", "1800-01-01", "3000-12-31"}, {1, "2024-02-15", "2024-02-01", "2024-02-29"},
      {1, "2025-12-31", "2025-12-01", "2025-12-31"}, {2, "2025-12-31", "2025-01-01", "2025-12-31"},
      {4, "2025-03-31", "2025-03-31", "2025-04-06"}, {4, "2025-04-06", "2025-03-31", "2025-04-06"},
      {4, "2025-01-02", "2024-12-30", "2025-01-05"}, {5, "2025-01-31", "2024-12-01", "2024-12-31"},
      {5, "2025-03-31", "2025-02-01", "2025-02-28"}, {6, "2025-03-31", "2024-09-01", "2025-02-28"},
      {3, "2025-03-10", "2025-03-10", "2025-03-10"}, {7, "2025-03-10", "2025-03-10", "2025-03-10"},
  };
  // The stored dates are emptied first so that no earlier setting can show through; ranges 3 and 7
  // then both come down to today alone.
  Preferences::RegisterTxRangeStartDate = Preferences::RegisterTxRangeEndDate = Date::None();
  for (const auto& each : cases) {
    const auto [start, end] = UI::ProcessTxRangeSettings(each.Range, UI::RangeOf::Register, Date::FromSql(each.Today));
    EXPECT_EQ(start.SqlText(), each.Start) << each.Range << " on " << each.Today;
    EXPECT_EQ(end.SqlText(), each.End) << each.Range << " on " << each.Today;
  }
}

// --- Commands

TEST_F(Register, MarksAreKeptForTheAccountThatShowsThem) {
  // Gives three digits: the transfer's Status for Checking, its Status2 for Savings, and the
  // Status of the split line of 20.00. Each side of a transfer has a mark of its own.
  const auto statuses = [&] {
    const auto row = File()->SQLSelectSafe(
        "SELECT (SELECT Status || IFNULL(Status2, '') FROM Transactions WHERE ID = ?) || "
        "(SELECT Status FROM Splits WHERE Withdrawal = 20)",
        {File().ToSavings});
    return row->FieldAt(0).Text();
  };
  program.Choose("Savings");
  List().EditSelectAll();
  EditMenu("Mark as Cleared...");
  // Marking in Savings touches Status2 and the split line but leaves Checking's digit at 0.
  EXPECT_EQ(statuses(), "011");
  EXPECT_EQ(Rows().filter(QRegularExpression("x$")).size(), 2);

  program.Choose("Checking");
  List().EditSelectAll();
  EditMenu("Mark as Cleared...");
  EXPECT_EQ(statuses(), "111");
  EXPECT_TRUE(Rows()[0].endsWith("R"));  // reconciled stays reconciled
  EXPECT_TRUE(File()->HasRowSafe("SELECT ID FROM Transactions WHERE ID = ? AND Status = 2", {File().Pay}));
  // Reconciled rows withstand being marked as cleared, but not this command: Pay loses its R. The
  // two digits that belong to Savings stay 1.
  EditMenu("Mark as Uncleared...");
  EXPECT_EQ(statuses(), "011");
  EXPECT_TRUE(Rows()[0].endsWith("|"));

  // What is gone from the file can't be marked, and a click on it is undone.
  File()->SQLExecuteSafe("DELETE FROM Transactions WHERE ID = ?", {File().Pay});
  // Scrolls to the right so that the Cleared cell can be reached by the click. The list hasn't
  // been refreshed since the delete, so row 0 still shows the vanished transaction.
  List().SetScrollPositionX(1000);
  Drive::ClickCell(&List(), 0, Preferences::Columns.Cleared);
  EXPECT_TRUE(Rows()[0].endsWith("|"));
}

TEST_F(Register, WhatIsSetForSeveralRowsShowsAtOnceWithAllBalances) {
  Select({File().Shopping, File().ToTravel});
  for (const auto& [item, typed] : {std::pair{"Set Payee...", "Acme Works"}, {"Set Category...", "Savings"}}) {
    // Menu and window are both answered from within the click on EditTxButton, so both handlers
    // must be waiting before it. The window's handler captures typed by reference, which holds
    // because it runs in the same round.
    Drive::WhenMenu(item);
    Drive::WhenModal<BulkWindow>([&](BulkWindow& window) {
      window.Combo->SetText(typed);
      Drive::Click(window.OKCancelButtonsContainer1->OKButton);
    });
    Drive::Click(Page().EditTxButton);
  }
  EXPECT_EQ(Rows()[1], "3/2/2016|105|Acme Works|Savings|-84.35|||x");
  EXPECT_EQ(Rows()[4], "3/9/2016||Acme Works|Savings|-100.00|||");
  // Savings stood at 5,320.00 and gains 84.35 and 100.00. ToTravel arrives in full, so the
  // conversion that made it 80.00 in Travel must not outlive the change of category.
  EXPECT_TRUE(program.Rows().contains("Savings $ 5,504.35"));
}

TEST_F(Register, DeletingAsksAndTakesWholeTransactions) {
  const auto count = [&] { return File()->SQLSelectSafe("SELECT ID FROM Transactions")->RecordCount(); };
  const int64_t before = count();
  Select({File().Pay});
  // The answers are used up in order: Yes to the ordinary question, No to the extra one for a
  // reconciled transaction. A refusal at the second must still leave the file untouched.
  Drive::WhenMessage("Yes");
  Drive::WhenMessage("No");
  Drive::Press(Qt::Key_Delete);
  EXPECT_EQ(Drive::LastMessage(), "This transaction has been reconciled. Are you sure you want to continue?");
  EXPECT_EQ(count(), before);

  Drive::WhenMessage("Yes");
  Drive::WhenMessage("Yes");
  Drive::Press(Qt::Key_Delete);
  EXPECT_EQ(count(), before - 1);
  // Pay was the first row, so the selection moves to the row that takes its place.
  EXPECT_EQ(List().ListIndex(), 0);

  // A line of a split stands for its transaction in the other account.
  program.Choose("Savings");
  Select({List().RowTag(0)});
  // Return picks the question's default button, which must not be the one that deletes.
  Drive::WhenDialog([](QDialog& question) { QTest::keyClick(&question, Qt::Key_Return); });
  Drive::Press(Qt::Key_Delete);
  EXPECT_EQ(count(), before - 1) << "The user may not know what else goes";
  Drive::WhenMessage("Yes");
  Drive::Press(Qt::Key_Delete);
  EXPECT_TRUE(Drive::LastMessage().startsWith("Part of another account's split transaction can only be deleted with"));
  // Deleting from Savings takes the whole Weekend transaction out of Checking too, along with its
  // three lines, the only splits in the file.
  EXPECT_EQ(count(), before - 2);
  EXPECT_EQ(File()->SQLSelectSafe("SELECT ID FROM Splits")->RecordCount(), 0);

  List().SetListIndex(-1);
  EditMenu("Delete Transaction", "OK");
  EXPECT_EQ(Drive::LastMessage(), "Please select the items you want to delete from the list.");
}

TEST_F(Register, OnlyWhatWasSelectedAtTheQuestionIsDeleted) {
  const auto has = [&](int64_t id) { return File()->HasRowSafe("SELECT ID FROM Transactions WHERE ID = ?", {id}); };
  Select({File().Shopping});
  Drive::WhenDialog([&](QDialog& question) {
    // Refills the list while the question is open. Had the command read the selection after the
    // answer, it would look in Visa's rows, so the ids have to be collected beforehand.
    List().Populate(File().Visa, {});  // as a command would that was given at the same moment
    for (QPushButton* button : question.findChildren<QPushButton*>())
      if (button->text().contains("Yes")) button->click();
  });
  Drive::Press(Qt::Key_Delete);
  EXPECT_FALSE(has(File().Shopping));
  EXPECT_TRUE(has(File().Dinner));
}

TEST_F(Register, SearchingHidesRowsAndBringsThemBack) {
  const QStringList all = Rows();
  // Case and outer spaces don't matter, even for an umlaut, and part of a word is enough. The
  // empty text comes last and has to bring back the five rows.
  const std::pair<const char*, int64_t> cases[] = {
      {"müller", 1}, {" GROC ", 1}, {"nowhere", 0}, {"100.00", 1}, {"", 5}};
  for (const auto& [text, rows] : cases) {
    Drive::Click(Page().SearchField);
    Drive::Press(Qt::Key_A, Qt::ControlModifier);
    Drive::Press(Qt::Key_Delete);
    Drive::Type(text);
    Drive::Press(Qt::Key_Return);
    EXPECT_EQ(List().ListCount(), rows) << text;
  }
  EXPECT_EQ(Rows(), all);
}

TEST_F(Register, HiddenReconciledRowsCountAndStayHidden) {
  // Reconciles the last row too, so that there is a hidden one at either end of the list.
  File()->SQLExecuteSafe("UPDATE Transactions SET Status = 2 WHERE ID = ?", {File().ToTravel});
  App().Dispatch("ViewHideReconciledTransactions");
  // Balances run on through hidden rows: Checking's 1,000.00 and the hidden 2,500.00, less 84.35,
  // make 3,415.65. Searching for Travel finds nothing, since its row is reconciled.
  for (const auto& [search, balances] : {std::pair{"", "3,415.65 3,295.65 2,995.65"},
                                         {"Travel", ""},
                                         {"Müller", "3,295.65"},
                                         {"", "3,415.65 3,295.65 2,995.65"}}) {
    Page().SearchField->Search(search);
    // Refreshing by id must pass the same filters as filling the list; otherwise ToTravel would
    // reappear here, or Weekend in a search that doesn't match it.
    List().RefreshTransactions({File().Weekend, File().ToTravel});
    QStringList shown;
    for (int64_t row = 0; row < List().ListCount(); ++row) shown += List().Cell(row, Preferences::Columns.Balance);
    EXPECT_EQ(shown.join(' '), balances) << search;
  }
  App().Dispatch("ViewHideReconciledTransactions");
  EXPECT_EQ(List().ListCount(), 5);
}

TEST_F(Register, AmountsAreFoundWithTheMarksOfAnyKeyboard) {
  File().Add("Transactions",
             {{"AccountID", File().Checking}, {"TransactionDate", Date(2016, 3, 5)}, {"Withdrawal", 123456.78}});
  const std::pair<const char*, const char*> cases[] = {
      {"de_CH", "2'500.00"}, {"fr_FR", "2 500,00"}, {"de_AT", "2 500,00"},   {"en_US", "2500.00"},
      {"fr_FR", "2500"},     {"de_DE", "-123456"},  {"en_IN", "1,23,456.78"}};
  for (const auto& [country, typed] : cases) {
    QLocale::setDefault(QLocale(country));
    // The amounts are written anew with the marks of the locale just set before the search
    // compares them with what was typed.
    Page().RefreshPage();
    Page().SearchField->Search(typed);
    // Exactly one hit means that grouping is ignored without matching too much: 2,500.00 is found
    // with an apostrophe, a space or no mark, and 123456.78 by its beginning or in Indian groups.
    EXPECT_EQ(List().ListCount(), 1) << country;
  }
}

TEST_F(Register, TheDateHeadingOnlyTurnsTheRows) {
  // With Weekend there are now four entries on 3/5, whose order among themselves the dates can't
  // decide.
  for (const char* memo : {"first", "second", "third"})
    File().Add(
        "Transactions",
        {{"AccountID", File().Checking}, {"TransactionDate", Date(2016, 3, 5)}, {"Withdrawal", 1.0}, {"Memo", memo}});
  Page().RefreshPage();
  List().PressHeader(Preferences::Columns.Payee);  // mixes the days
  List().PressHeader(Preferences::Columns.Date);
  QStringList rows = Rows();
  List().SetSortDirection(Preferences::Columns.Date, ListBox::Descending);
  List().PressHeader(Preferences::Columns.Date);
  // Expects the exact mirror image, entries of one day included. A stable sort with just the date
  // comparison reversed would leave those four in their old order and fail.
  std::reverse(rows.begin(), rows.end());
  EXPECT_EQ(Rows(), rows);
  program.Choose("Savings");
  program.Choose("Checking");
  EXPECT_EQ(Rows(), rows);
}

TEST_F(Register, RemembersOrderAndWidths) {
  List().PressHeader(Preferences::Columns.Payee);
  EXPECT_EQ(Preferences::RegisterSortColumn, Preferences::Columns.Payee);
  Preferences::RegisterSortColumn = Preferences::Columns.Balance;  // after the columns changed their places
  program.Choose("Savings");
  // A sort by Balance isn't taken over from the preferences; the next account falls back to Date.
  EXPECT_EQ(List().SortedColumn(), Preferences::Columns.Date);

  // What the user didn't change grows with the text.
  Drive::Settle();
  List().SetColumnWidth(Preferences::Columns.Payee, "150");
  Drive::Settle();
  Preferences::TextSize = 2;
  program.Window->RefreshWindowContents(true, true);
  Drive::Settle();
  EXPECT_EQ(List().WidthActual(Preferences::Columns.Payee), 150);
  EXPECT_EQ(List().WidthActual(Preferences::Columns.Debit), 123);
  Preferences::TextSize = 0;
  program.Window->RefreshWindowContents(true, true);
  Drive::Settle();
  EXPECT_EQ(List().WidthActual(Preferences::Columns.Payee), 150);
  // Back at the normal text size Debit returns to exactly 88, so widths are not scaled from the
  // enlarged ones, where rounding would add up.
  EXPECT_EQ(List().WidthActual(Preferences::Columns.Debit), 88);
  EXPECT_EQ(program.Window->MainWindowSplitter->Position(), 305);
  // The preferences are shared by the whole process, so the widths changed here are put back for
  // later tests.
  Preferences::ColumnWidths = Preferences::DefaultColumnWidths;
}

TEST_F(Register, NamesAndMemosFillAWideWindowUntilTheUserSetsTheirWidths) {
  const auto width = [&](int64_t column) { return List().WidthActual(column); };
  const int64_t narrow = width(Preferences::Columns.Payee);
  program.Window->SetSize(1800, 700);
  Drive::Settle();
  int64_t all = 0;
  for (int64_t column = 0; column < List().ColumnCount(); ++column) all += width(column);
  // The columns together have to fill the list but for 30 pixels, room enough for a scroll bar.
  EXPECT_GT(all, List().Width() - 30);
  EXPECT_GT(width(Preferences::Columns.Payee), narrow + 50);

  List().SetColumnWidth(Preferences::Columns.Payee, "150");
  Drive::Settle();
  program.Choose("Savings");
  program.Window->SetSize(1142, 639);
  Drive::Settle();
  EXPECT_EQ(width(Preferences::Columns.Payee), 150);
  // Memo was stretched by the program, not by the user, so its stored width must still be the
  // default. Saving the stretched one would fix it for good.
  EXPECT_EQ(Preferences::ColumnWidths.Memo, Preferences::DefaultColumnWidths.Memo);
  Preferences::ColumnWidths = Preferences::DefaultColumnWidths;
}

}  // namespace
