#include "framework/Dialogs.h"
#include "mainwindow/TransactionsChanged.h"
#include "register/Register.h"
#include "register/RegisterFill.h"
#include "transactions/InlineTransactionWindow.h"
#include "transactions/TransactionContainer.h"

#include <QDialog>
#include <QPushButton>
#include <QRegularExpression>

namespace {

// --- Rows

TEST_F(Register, ShowsOwnEntriesTransfersAndLinesOfSplits) {
  EXPECT_EQ(Rows(), (QStringList{
                        "3/1/2016||Acme Works|Salary||2,500.00||R",
                        "3/2/2016|105|Green Grocer|Food:Groceries|-84.35|||x",
                        "3/5/2016||Müller|3 Splits|-120.00||Family visit|",
                        "3/7/2016|||Savings|-300.00|||",
                        "3/9/2016|||Travel|-100.00|||",
                    }));
  program.Choose("Savings");
  EXPECT_EQ(Rows(), (QStringList{"3/5/2016||Müller|Checking 1234||20.00||", "3/7/2016|||Checking 1234||300.00||"}));
  program.Choose("Travel");
  EXPECT_EQ(Rows(), (QStringList{"3/9/2016|||Checking 1234||80.00||"}));

  File()->SQLExecuteSafe("UPDATE Transactions SET CategoryID = ? WHERE ID = ?", {File().Checking, File().Shares});
  program.Choose("Broker");
  EXPECT_EQ(Rows(), (QStringList{"3/11/2016|Buy|Acme Inc|Checking 1234|-505.00|||"}));
  EXPECT_EQ(List().Heading(Preferences::Columns.Payee), "Investment");
  EXPECT_EQ(List().Cell(0, Preferences::Columns.Balance), "2,000.00");  // paid by the other account
}

TEST_F(Register, ListsWhatIsAskedFor) {
  const Date first(2016, 3, 2), last(2016, 3, 7);
  const std::pair<UI::RegisterChoice, std::vector<int64_t>> cases[] = {
      {{.Dates = {first, last}}, {File().Shopping, File().Weekend, File().ToSavings}},
      {{.HideReconciled = true}, {File().Shopping, File().Weekend, File().ToSavings, File().ToTravel}},
      {{.Expenses = false}, {File().Pay}},
      {{.Income = false, .Transfers = false}, {File().Shopping, File().Weekend}},
  };
  for (const auto& [choice, expected] : cases) {
    UI::PopulateRegisterList(List(), File().Checking, choice);
    std::vector<int64_t> shown;
    for (int64_t row = 0; row < List().ListCount(); ++row) shown.push_back(List().RowTag(row).Integer());
    EXPECT_EQ(shown, expected);
  }
  // A line that comes from another account's split has no state of its own yet.
  File()->SQLExecuteSafe("UPDATE Splits SET Status = NULL");
  UI::PopulateRegisterList(List(), File().Savings, {.HideReconciled = true});
  EXPECT_EQ(List().ListCount(), 2);
}

TEST_F(Register, AChangedTransactionKeepsExactlyItsRows) {
  program.Choose("Savings");
  File().Add("Splits", {{"TransactionID", File().Weekend}, {"CategoryID", File().Savings}, {"Withdrawal", 5.0}});
  TransactionsChanged({File().Weekend});
  EXPECT_EQ(Rows().size(), 3);
  File()->SQLExecuteSafe("UPDATE Transactions SET CategoryID = ? WHERE ID = ?", {File().Groceries, File().ToSavings});
  File()->SQLExecuteSafe("DELETE FROM Splits WHERE Withdrawal = 20");
  TransactionsChanged({File().Weekend, File().ToSavings});
  EXPECT_EQ(Rows(), (QStringList{"3/5/2016||Müller|Checking 1234||5.00||"}));
}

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
  Preferences::RegisterTxRangeStartDate = Preferences::RegisterTxRangeEndDate = Date::None();
  for (const auto& each : cases) {
    const auto [start, end] = UI::ProcessTxRangeSettings(each.Range, UI::RangeOf::Register, Date::FromSql(each.Today));
    EXPECT_EQ(start.SqlText(), each.Start) << each.Range << " on " << each.Today;
    EXPECT_EQ(end.SqlText(), each.End) << each.Range << " on " << each.Today;
  }
}

// --- Commands

TEST_F(Register, MarksAreKeptForTheAccountThatShowsThem) {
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
  EXPECT_EQ(statuses(), "011");
  EXPECT_EQ(Rows().filter(QRegularExpression("x$")).size(), 2);

  program.Choose("Checking");
  List().EditSelectAll();
  EditMenu("Mark as Cleared...");
  EXPECT_EQ(statuses(), "111");
  EXPECT_TRUE(Rows()[0].endsWith("R"));  // reconciled stays reconciled
  EXPECT_TRUE(File()->HasRowSafe("SELECT ID FROM Transactions WHERE ID = ? AND Status = 2", {File().Pay}));
  EditMenu("Mark as Uncleared...");
  EXPECT_EQ(statuses(), "011");
  EXPECT_TRUE(Rows()[0].endsWith("|"));

  // What is gone from the file can't be marked, and a click on it is undone.
  File()->SQLExecuteSafe("DELETE FROM Transactions WHERE ID = ?", {File().Pay});
  List().SetScrollPositionX(1000);
  Drive::ClickCell(&List(), 0, Preferences::Columns.Cleared);
  EXPECT_TRUE(Rows()[0].endsWith("|"));
}

TEST_F(Register, DeletingAsksAndTakesWholeTransactions) {
  const auto count = [&] { return File()->SQLSelectSafe("SELECT ID FROM Transactions")->RecordCount(); };
  const int64_t before = count();
  Select({File().Pay});
  Drive::WhenMessage("Yes");
  Drive::WhenMessage("No");
  Drive::Press(Qt::Key_Delete);
  EXPECT_EQ(Drive::LastMessage(), "This transaction has been reconciled. Are you sure you want to continue?");
  EXPECT_EQ(count(), before);

  Drive::WhenMessage("Yes");
  Drive::WhenMessage("Yes");
  Drive::Press(Qt::Key_Delete);
  EXPECT_EQ(count(), before - 1);
  EXPECT_EQ(List().ListIndex(), 0);

  // A line of a split stands for its transaction in the other account.
  program.Choose("Savings");
  Select({List().RowTag(0)});
  Drive::WhenMessage("Yes");
  Drive::Press(Qt::Key_Delete);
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
    List().Populate(File().Visa, {});  // as a command would that was given at the same moment
    for (QPushButton* button : question.findChildren<QPushButton*>())
      if (button->text().contains("Yes")) button->click();
  });
  Drive::Press(Qt::Key_Delete);
  EXPECT_FALSE(has(File().Shopping));
  EXPECT_TRUE(has(File().Dinner));
}

TEST_F(Register, ACopiedMemoOfSeveralLinesStaysInItsCell) {
  File()->SQLExecuteSafe("UPDATE Transactions SET Memo = ? WHERE ID = ?", {"bread\r\nand\tmilk", File().Shopping});
  program.Window->RefreshWindowContents(false, true);
  List().EditSelectAll();
  List().SetFocus();
  Drive::Press(Qt::Key_C, Qt::ControlModifier);
  EXPECT_TRUE(ClipboardText().contains("\tbread and milk\t"));
}

TEST_F(Register, WhatWasCutCanBePastedWhereItFits) {
  List().EditSelectAll();
  List().SetFocus();
  Drive::Press(Qt::Key_X, Qt::ControlModifier);
  EXPECT_EQ(Rows(), QStringList());
  EXPECT_TRUE(ClipboardText().contains("Green Grocer"));

  program.Choose("Visa");
  const QStringList visa = Rows();
  Drive::Press(Qt::Key_V, Qt::ControlModifier);
  EXPECT_EQ(Rows().size(), visa.size() + 5);
  EXPECT_TRUE(Rows().contains("3/5/2016||Müller|3 Splits|-120.00||Family visit|"));

  const auto left = [&](const char* account) {
    program.Choose(account);
    Drive::WhenMessage("OK");
    Drive::Press(Qt::Key_V, Qt::ControlModifier);
    return Drive::LastMessage().section("\n\n", 1);
  };
  const QString toSavings = "3/5/2016  Müller  $ 120.00\n3/7/2016  Savings  $ 300.00";
  EXPECT_EQ(left("Savings"), toSavings) << "the other end of two of them";
  EXPECT_EQ(Rows().size(), 2 + 3);
  EXPECT_EQ(left("Broker").count('\n'), 4) << "takes investments only";
  EXPECT_EQ(Rows().size(), 1);

  File()->SQLExecuteSafe("DELETE FROM Accounts WHERE ID = ?", {File().Savings});
  EXPECT_EQ(left("Checking"), toSavings);
  EXPECT_EQ(Rows().size(), 3);
}

TEST_F(Register, TheEndOfATransferThatWasShownIsTheOneThatMoves) {
  File()->SQLExecuteSafe("UPDATE Transactions SET CategoryID = ?, Withdrawal = NULL, Deposit = 505 WHERE ID = ?",
                         {File().Checking, File().Shares});
  const struct {
    int64_t Transaction;
    const char *Shown, *Pasted, *Ends;
  } cases[] = {
      {File().ToSavings, "Checking", "Checking", "Checking to Savings"},
      {File().ToSavings, "Checking", "Visa", "Visa to Savings"},
      {File().ToSavings, "Checking", "Savings", ""},
      {File().ToSavings, "Savings", "Savings", "Checking to Savings"},
      {File().ToSavings, "Savings", "Visa", "Checking to Visa"},
      {File().ToSavings, "Savings", "Checking", ""},
      {File().Shares, "Checking", "Savings", "Broker to Savings"},  // paid from there
      {File().Shares, "Broker", "Checking", ""},
  };
  for (const auto& [transaction, shown, pasted, ends] : cases) {
    SCOPED_TRACE(QString("%1 in %2, pasted into %3").arg(transaction).arg(shown, pasted).toStdString());
    program.Choose(shown);
    Select({transaction});
    Drive::Press(Qt::Key_C, Qt::ControlModifier);
    program.Choose(pasted);
    List().SetFocus();
    if (!*ends) Drive::WhenMessage("OK");
    Drive::Press(Qt::Key_V, Qt::ControlModifier);
    const auto added = File()->SQLSelectSafe(
        "SELECT Own.Name || ' to ' || Other.Name FROM Transactions JOIN Accounts Own ON Own.ID = AccountID "
        "JOIN Accounts Other ON Other.ID = CategoryID WHERE Transactions.ID > ?",
        {File().Shares});
    EXPECT_EQ(added->AtEnd() ? QString() : added->FieldAt(0).Text(), QString(ends));
    File()->SQLExecuteSafe("DELETE FROM Transactions WHERE ID > ?", {File().Shares});
  }
}

TEST_F(Register, OnlyWhatIsPutBackKeepsItsReconciledMarks) {
  File()->SQLExecuteSafe("UPDATE Transactions SET Status = 2, Status2 = 2 WHERE ID IN (?, ?)",
                         {File().ToSavings, File().Weekend});
  File()->SQLExecuteSafe("UPDATE Splits SET Status = 2 WHERE CategoryID = ?", {File().Savings});
  const auto marks = [&] {
    return File()
        ->SQLSelectSafe(
            "SELECT (SELECT SUM(Status = 2) || SUM(Status2 = 2) FROM Transactions WHERE ID > ?1) "
            "|| (SELECT COUNT(*) FROM Splits WHERE Status = 2 AND TransactionID > ?1)",
            {File().Shares})
        ->FieldAt(0)
        .Text();
  };
  program.Window->RefreshWindowContents(false, true);
  Select({File().ToSavings, File().Weekend});
  Drive::Press(Qt::Key_C, Qt::ControlModifier);
  Drive::Press(Qt::Key_V, Qt::ControlModifier);
  EXPECT_EQ(marks(), "000");
  Select({File().ToSavings, File().Weekend});
  Drive::Press(Qt::Key_X, Qt::ControlModifier);
  for (int time = 0; time < 2; ++time) {
    Drive::Press(Qt::Key_V, Qt::ControlModifier);
    EXPECT_EQ(marks(), "221");
  }
}

TEST_F(Register, PastedTransfersHaveTheRateOfTheirCurrencies) {
  const int64_t trip =
      File().Add("Accounts", {{"Name", "Trip"}, {"Type", 0}, {"InitialBalance", 0}, {"CurrencyID", File().Euro}});
  File()->SQLExecuteSafe("UPDATE Transactions SET Rate = 0.75 WHERE ID = ?", {File().ToTravel});
  File()->SQLExecuteSafe("UPDATE Splits SET Rate = NULL");
  program.Window->RefreshWindowContents(true, true);
  const auto pasted = [&](int64_t account) {
    QStringList rates;
    File()->ForEachSafe(
        "SELECT CategoryID, Rate FROM Transactions WHERE AccountID = ?1 AND CategoryID IS NOT NULL UNION ALL "
        "SELECT Splits.CategoryID, Splits.Rate FROM Splits JOIN Transactions ON TransactionID = Transactions.ID "
        "WHERE AccountID = ?1",
        {account}, [&](const Row& row) {
          rates += File()->GenerateAccountOrCategoryName(row.Integer(0)) + ' ' + (row.IsNull(1) ? "-" : row.Text(1));
        });
    return rates;
  };
  Select({File().ToSavings, File().ToTravel, File().Weekend});
  Drive::Press(Qt::Key_C, Qt::ControlModifier);
  program.Choose("Visa");
  Drive::Press(Qt::Key_V, Qt::ControlModifier);
  EXPECT_EQ(pasted(File().Visa), (QStringList{"Food:Dining Out -", "Savings -", "Travel 0.75", "Food:Groceries -",
                                              "Food:Dining Out -", "Savings -"}));
  program.Choose("Trip");
  Drive::Press(Qt::Key_V, Qt::ControlModifier);
  EXPECT_EQ(pasted(trip),
            (QStringList{"Savings 1.25", "Travel -", "Food:Groceries -", "Food:Dining Out -", "Savings 1.25"}));
}

TEST_F(Register, CutIsForTheListThatHasTheKeyboard) {
  const QStringList rows = Rows();
  Select({File().Shopping});
  program.Window->Contents->ContentsList->SetFocus();
  Drive::Press(Qt::Key_X, Qt::ControlModifier);
  EXPECT_EQ(Rows(), rows);
}

TEST_F(Register, CuttingTheLineOfASplitLeavesItsTransaction) {
  program.Choose("Savings");
  const QStringList rows = Rows();
  Select({List().RowTag(0)});
  Drive::Press(Qt::Key_X, Qt::ControlModifier);
  EXPECT_EQ(Rows(), rows);
}

TEST_F(Register, TheRightButtonOffersCopiesOfTheSelection) {
  Select({File().Shopping, File().Weekend});
  Page().SearchField->SetFocus();
  Drive::WhenMenu("Duplicate and Use Today's Date");
  Drive::ClickCell(&List(), 1, 0, Qt::RightButton);
  const auto today =
      File()->SQLSelectSafe("SELECT ID FROM Transactions WHERE DATE(TransactionDate) = ?", {Date().SqlText()});
  EXPECT_EQ(today->RecordCount(), 2);
  EXPECT_EQ(File()
                ->SQLSelectSafe("SELECT ID FROM Splits WHERE TransactionID = (SELECT MAX(ID) FROM Transactions)")
                ->RecordCount(),
            3);

  // It acts on the row under the mouse.
  Select({File().Weekend});
  Drive::WhenMenu("Cut");
  Drive::ClickCell(&List(), RowOf(File().ToSavings), 0, Qt::RightButton);
  EXPECT_EQ(RowOf(File().ToSavings), -1);
  EXPECT_NE(RowOf(File().Weekend), -1);
}

TEST_F(Register, SearchingHidesRowsAndBringsThemBack) {
  const QStringList all = Rows();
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
  File()->SQLExecuteSafe("UPDATE Transactions SET Status = 2 WHERE ID = ?", {File().ToTravel});
  Preferences::RegisterHideReconciled = true;
  program.Window->RefreshWindowContents(false, true);
  for (const auto& [search, balances] : {std::pair{"", "3,415.65 3,295.65 2,995.65"},
                                         {"Travel", ""},
                                         {"Müller", "3,295.65"},
                                         {"", "3,415.65 3,295.65 2,995.65"}}) {
    Page().SearchField->Search(search);
    List().RefreshTransactions({File().Weekend, File().ToTravel});
    QStringList shown;
    for (int64_t row = 0; row < List().ListCount(); ++row) shown += List().Cell(row, Preferences::Columns.Balance);
    EXPECT_EQ(shown.join(' '), balances) << search;
  }
}

TEST_F(Register, AmountsAreFoundWithTheMarksOfAnyKeyboard) {
  const std::pair<const char*, const char*> cases[] = {
      {"de_CH", "2'500.00"}, {"fr_FR", "2 500,00"}, {"de_AT", "2 500,00"}};
  for (const auto& [country, typed] : cases) {
    QLocale::setDefault(QLocale(country));
    Page().RefreshPage();
    Page().SearchField->Search(typed);
    EXPECT_EQ(List().ListCount(), 1) << country;
  }
}

TEST_F(Register, TheKeyboardStaysInAnEntryWhoseColumnIsWidened) {
  Drive::WhenModal<InlineTransactionWindow>([&](InlineTransactionWindow& host) {
    host.Panel->MemoField->SetFocus();
    Drive::Click(&List(), 20, 5);  // on the heading
    EXPECT_TRUE(List().HasFocus());
    List().SetColumnWidth(Preferences::Columns.Date, "130");
    EXPECT_TRUE(Drive::WaitFor([&] { return host.Panel->MemoField->HasFocus(); }));
    EditMenu("Edit Account");  // opens no window
    host.Close();
  });
  List().EditTransaction(RowOf(File().Shopping));
}

TEST_F(Register, TheDateHeadingOnlyTurnsTheRows) {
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
  EXPECT_EQ(List().SortedColumn(), Preferences::Columns.Date);

  // What the user didn't change grows with the text.
  Drive::Settle();
  List().SetColumnWidth(Preferences::Columns.Payee, "150");
  Drive::Settle();
  Preferences::TextSize = 2;
  program.Window->RefreshWindowContents(true, true);
  Drive::Settle();
  EXPECT_EQ(List().WidthActual(Preferences::Columns.Payee), 150);
  EXPECT_EQ(List().WidthActual(Preferences::Columns.Debit), 106);
  Preferences::TextSize = 0;
  program.Window->RefreshWindowContents(true, true);
  Drive::Settle();
  EXPECT_EQ(List().WidthActual(Preferences::Columns.Payee), 150);
  EXPECT_EQ(List().WidthActual(Preferences::Columns.Debit), 76);
  EXPECT_EQ(program.Window->MainWindowSplitter->Position(), 305);
  Preferences::ColumnWidths = Preferences::DefaultColumnWidths;
}

TEST_F(Register, NamesAndMemosFillAWideWindowUntilTheUserSetsTheirWidths) {
  const auto width = [&](int64_t column) { return List().WidthActual(column); };
  const int64_t narrow = width(Preferences::Columns.Payee);
  program.Window->SetSize(1800, 700);
  Drive::Settle();
  int64_t all = 0;
  for (int64_t column = 0; column < List().ColumnCount(); ++column) all += width(column);
  EXPECT_GT(all, List().Width() - 30);
  EXPECT_GT(width(Preferences::Columns.Payee), narrow + 50);

  List().SetColumnWidth(Preferences::Columns.Payee, "150");
  Drive::Settle();
  program.Choose("Savings");
  program.Window->SetSize(1142, 639);
  Drive::Settle();
  EXPECT_EQ(width(Preferences::Columns.Payee), 150);
  EXPECT_EQ(Preferences::ColumnWidths.Memo, Preferences::DefaultColumnWidths.Memo);
  Preferences::ColumnWidths = Preferences::DefaultColumnWidths;
}

// --- Entering

TEST_F(Register, EntriesShowAtOnceWithAllBalances) {
  program.Choose("Savings");  // the other end of a transfer
  Drive::WhenModal<InlineTransactionWindow>([](InlineTransactionWindow& host) {
    host.Panel->PayeeCombo->SetText("Me");
    host.Panel->DebitField->SetText("310");
    host.Panel->RecordButtonsContainer1->RecordButton->Push();
  });
  Drive::DoubleClickCell(&List(), 1);
  EXPECT_TRUE(Drive::WaitFor([&] { return Rows()[1] == "3/7/2016||Me|Checking 1234||310.00||"; }));
  EXPECT_EQ(List().ListIndex(), 1);
  EXPECT_TRUE(program.Rows().contains("Checking $ 2,885.65"));
  EXPECT_TRUE(program.Rows().contains("Savings $ 5,330.00"));

  Drive::WhenModal<InlineTransactionWindow>([](InlineTransactionWindow& host) {
    host.Panel->TransactionDate->SetDateValue(Date(2016, 3, 6));
    host.Panel->PayeeCombo->SetText("Bank");
    host.Panel->CategoryCombo->SetText("Salary");
    host.Panel->CreditField->SetText("1");
    host.Panel->RecordButtonsContainer1->AddMoreButton->Push();
  });
  Drive::WhenModal<InlineTransactionWindow>([&](InlineTransactionWindow& host) {
    EXPECT_EQ(Rows()[1], "3/6/2016||Bank|Salary||1.00||");
    host.Panel->RecordButtonsContainer1->CancelButton->Push();
  });
  Drive::Click(Page().NewTxButton);
  EXPECT_EQ(Rows().size(), 3);
  EXPECT_TRUE(program.Rows().contains("Savings $ 5,331.00"));
}

TEST_F(Register, AnEntryStaysOpenWhileOtherThingsChange) {
  Drive::WhenModal<InlineTransactionWindow>([&](InlineTransactionWindow& host) {
    host.Panel->MemoField->SetText("for the week");
    const QStringList rows = Rows();
    File()->SQLExecuteSafe("UPDATE Transactions SET TransactionDate = '2016-01-01', Withdrawal = 1100 WHERE ID = ?",
                           {File().ToTravel});
    program.Window->RefreshWindowContents(true, true);
    TransactionsChanged({File().ToTravel});
    Page().SearchField->Search("Savings");
    EXPECT_EQ(Rows(), rows);
    EXPECT_TRUE(program.Rows().contains("Checking $ 1,895.65"));
    host.Panel->RecordButtonsContainer1->RecordButton->Push();
  });
  List().EditTransaction(RowOf(File().Shopping));
  EXPECT_EQ(Rows().front(), "1/1/2016|||Travel|-1,100.00|||");
  EXPECT_TRUE(Rows()[List().ListIndex()].contains("for the week"));
}

TEST_F(Register, AnEntryOutlivesItsAccountOnlyUntilItEnds) {
  File().Add("Accounts", {{"Name", "Box"}, {"Type", 0}, {"InitialBalance", 0}, {"CurrencyID", File().Dollar}});
  program.Window->RefreshWindowContents(true, true);
  program.Choose("Box");
  Drive::WhenModal<InlineTransactionWindow>([&](InlineTransactionWindow& host) {
    host.Panel->MemoField->SetText("half typed");
    File()->SQLExecuteSafe("DELETE FROM Accounts WHERE Name = 'Box'");
    Drive::WhenMessage("No");
    program.Window->RefreshWindowContents(true, true);
    EXPECT_EQ(App().CurrentPage, MainWindow::Register);
    host.Close();
  });
  Drive::Click(Page().NewTxButton);
  EXPECT_EQ(App().CurrentPage, MainWindow::Reminders);
  EXPECT_EQ(App().CurrentAccountID, -1);
}

TEST_F(Register, TheEditedLineOfASplitStaysSelected) {
  program.Choose("Savings");
  File().Add("Splits", {{"TransactionID", File().Weekend}, {"CategoryID", File().Savings}, {"Withdrawal", 5.0}});
  Page().RefreshPage();
  for (const int64_t row : {0, 1}) {
    const Variant tag = List().RowTag(row);
    Drive::WhenModal<InlineTransactionWindow>(
        [](InlineTransactionWindow& host) { host.Panel->RecordButtonsContainer1->RecordButton->Push(); });
    List().EditTransaction(row);
    EXPECT_EQ(List().RowTag(List().ListIndex()), tag);
  }
}

TEST_F(Register, AsksBeforeItOpensWhatIsFinished) {
  Select({File().Pay});
  EditMenu("Edit Transaction...", "No");
  EXPECT_EQ(Drive::LastMessage(), "This transaction has been reconciled. Are you sure you want to continue?");

  File()->SQLExecuteSafe("UPDATE Accounts SET Closed = 1 WHERE ID = ?", {File().Checking});
  Drive::WhenMessage("No");
  Drive::Click(Page().NewTxButton);
  EXPECT_EQ(Drive::LastMessage(), "This account has been closed. Are you sure you want to continue?");

  File()->SQLExecuteSafe("DELETE FROM Investments");
  program.Choose("Broker");
  Drive::WhenMessage("No");
  Drive::Click(Page().NewTxButton);
  EXPECT_TRUE(Drive::LastMessage().startsWith("You must add an investment"));
}

}  // namespace
