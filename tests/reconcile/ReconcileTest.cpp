// An account beside its statement, from the register's button to the end.
#include "reconcile/ReconcileWindow2.h"

#include "base/Number.h"
#include "lists/AccountWindow.h"
#include "mainwindow/TransactionsChanged.h"
#include "printing/Paper.h"
#include "reconcile/ReconcileWindow.h"
#include "register/ColumnOrderWindow.h"
#include "register/Register.h"
#include "support/Errors.h"
#include "transactions/InlineTransactionWindow.h"
#include "ui/Format.h"

namespace {

// The end of the statement in most tests. Entries dated in April fall outside it.
Date LastDay() {
  return Date(2016, 3, 31);
}

class Reconcile : public Register {
 protected:
  // What the windows remember there would otherwise be carried into the next test.
  ~Reconcile() override { Preferences::ReconcileWindow = {}; }

  // Goes through both windows, and leaves the second one as it is by "Finish Later" unless it was closed in between.
  void Work(const QString& account, const QString& balance, const std::function<void(ReconcileWindow2&)>& act,
            const Date& end = LastDay()) {
    // Both handlers are armed before ReconcileButton is clicked, since that one click opens the
    // statement window and, after Return, the list window. The balance is typed as a user types
    // it, so it passes through the field's own parsing.
    program.Choose(account);
    Drive::WhenModal<ReconcileWindow>([&](ReconcileWindow& statement) {
      statement.EndDate->SetDateValue(end);
      Drive::Click(statement.BalanceField);
      Drive::Type(balance);
      Drive::Press(Qt::Key_Return);
    });
    Drive::WhenModal<ReconcileWindow2>([&](ReconcileWindow2& window) {
      act(window);
      if (!window.IsClosed()) Drive::Click(window.FinishLaterButton);
    });
    Drive::Click(Page().ReconcileButton);
  }

  static QString Text(double amount) { return UI::FormatAmount(amount, false, UI::BaseDecimals, "", ""); }

  // The five figures from the records alone. What is cleared and not reconciled stands in the list.
  QStringList Expected(int64_t account, double target, const Date& end = LastDay()) {
    // Recomputes the figures by SQL, apart from the window's own arithmetic. The opening balance
    // counts as cleared from the start.
    double cleared =
        File()->SQLSelectSafe("SELECT InitialBalance FROM Accounts WHERE ID = ?", {account})->FieldAt(0).Double();
    double debits = 0, credits = 0;
    // An entry can touch the account in three ways: as its own, as the far end of a transfer, or
    // through a split line. The last two have the opposite sign and are converted by Rate. A
    // transfer is rounded to cents: 3.33 at 1.25 is 4.1625 and brings 4.16. A missing rate counts
    // as 1.
    File()->ForEachSafe(
        "SELECT IFNULL(Deposit, 0) - IFNULL(Withdrawal, 0), Status, DATE(TransactionDate) FROM Transactions "
        "WHERE AccountID = ?1 UNION ALL "
        "SELECT ROUND((IFNULL(Withdrawal, 0) - IFNULL(Deposit, 0)) * IFNULL(Rate, 1), 2), Status2, "
        "DATE(TransactionDate) "
        "FROM Transactions WHERE CategoryID = ?1 UNION ALL "
        "SELECT (IFNULL(S.Withdrawal, 0) - IFNULL(S.Deposit, 0)) * IFNULL(S.Rate, 1), S.Status, DATE(TransactionDate) "
        "FROM Splits S JOIN Transactions T ON T.ID = S.TransactionID WHERE S.CategoryID = ?1",
        {account}, [&](const Row& row) {
          const double amount = row.Double(0);
          // Status 1 is cleared and 2 is reconciled, and both count towards the cleared balance up
          // to the last day. DATE() gives year, month and day in that order, so comparing texts
          // compares dates.
          if (row.Integer(1) > 0 && row.Text(2) <= end.SqlText()) cleared += amount;
          // Debits and credits take status 1 alone, as reconciled entries are no longer in the
          // list. Debits add up to a negative figure.
          if (row.Integer(1) == 1) (amount < 0 ? debits : credits) += amount;
        });
    return {Text(target), Text(cleared), Text(target - cleared), Text(debits), Text(credits)};
  }
  static QStringList Figures(const ReconcileWindow2& window) {
    QStringList texts;
    // The same order as in Expected, because the two lists are compared place by place.
    for (const Label* label :
         {window.TargetText, window.ClearedText, window.DifferenceText, window.WithdrawalsText, window.DepositsText})
      texts += label->Text();
    return texts;
  }
  // What the file says of every entry, at both ends.
  QStringList Statuses() {
    // An entry reads like "T7 02": status 0 in its own account, 2 at the far end of the transfer.
    // A split line has one status. Comparing whole lists also catches a mark set on the wrong
    // entry or the wrong end.
    QStringList statuses;
    File()->ForEachSafe(
        "SELECT 'T' || ID || ' ' || IFNULL(Status, 0) || IFNULL(Status2, 0) FROM Transactions UNION ALL "
        "SELECT 'S' || ID || ' ' || IFNULL(Status, 0) FROM Splits",
        {}, [&](const Row& row) { statuses += row.Text(0); });
    return statuses;
  }
  // A click turns the mark over, so a second Tick on the same row takes it back.
  static void Tick(ReconcileWindow2& window, int64_t row) {
    Drive::ClickCell(window.RegisterList, row, Preferences::Columns.Cleared);
  }
};

TEST_F(Reconcile, TheStatementComesFirst) {
  Drive::WhenModal<ReconcileWindow>([](ReconcileWindow& window) {
    const Date today;
    // Day 0 stands for the day before the first, so the window proposes the last day of the
    // previous month.
    EXPECT_EQ(window.EndDate->SafeDateValue(), Date(today.Year(), today.Month(), 0));
    EXPECT_EQ(window.BalanceText->Text(), "Statement Balance:");
    // Nothing, blanks and a word are refused alike, and the focus returns to the field that has to
    // be corrected.
    for (const char* text : {"", "  ", "five"}) {
      window.BalanceField->SetText(text);
      Drive::WhenMessage("OK");
      Drive::Click(window.OKCancelButtonsContainer1->OKButton);
      EXPECT_EQ(Drive::LastMessage(), "Please enter the statement balance.");
      EXPECT_TRUE(window.BalanceField->HasFocus());
    }
    // A negative balance is valid. It is put into the form of an amount when the field loses the
    // focus, which Settle gives time to happen.
    window.BalanceField->SetText("-20");
    window.EndDate->SetFocus();
    Drive::Settle();
    EXPECT_EQ(window.BalanceField->Text(), "-20.00");
    window.EndDate->SetDateValue(Date(1799, 12, 31));
    Drive::WhenMessage("OK");
    Drive::Click(window.OKCancelButtonsContainer1->OKButton);
    EXPECT_EQ(Drive::LastMessage(), "The end date cannot be before the start date. Please change the end date.");
    Drive::CloseByUser(window);  // and no second window
  });
  Drive::Click(Page().ReconcileButton);
}

TEST_F(Reconcile, FiguresAreRightAfterEveryChange) {
  // Parts of a cent, both ends of a transfer in foreign money, and a split with two lines into one account.
  const auto add = [&](int64_t account, int64_t category, double withdrawal, const Variant& rate) {
    return File().Add("Transactions", {{"AccountID", account},
                                       {"TransactionDate", LastDay()},
                                       {"CategoryID", category},
                                       {"Withdrawal", withdrawal},
                                       {"Rate", rate}});
  };
  // The converted amounts have parts of a cent: 0.01 at 1.2345 is 0.012345, and 10.01 at 0.8123 is
  // 8.131123. Adding them unrounded would drift away from the figures.
  add(File().Travel, File().Checking, 3.33, 1.25);
  add(File().Travel, File().Savings, 0.01, 1.2345);
  add(File().Savings, File().Travel, 10.01, 0.8123);
  add(File().Checking, File().Visa, 45.5, {});
  // A deposit in a split line takes money out of the account it names, so this one counts as -4.44
  // in Savings.
  File().Add("Splits", {{"TransactionID", File().Weekend}, {"CategoryID", File().Savings}, {"Deposit", 4.44}});

  const struct {
    const char* Name;
    int64_t ID;
    double Sign;
  } accounts[] = {{"Checking", File().Checking, 1},
                  {"Savings", File().Savings, 1},
                  {"Travel", File().Travel, 1},
                  {"Visa", File().Visa, -1}};
  for (const auto& account : accounts) {
    SCOPED_TRACE(account.Name);
    // The balance is typed as a positive number for each account. For Visa it is what is owed, so
    // the target becomes -1,234.50.
    const double target = account.Sign * 1234.5;
    Work(account.Name, Text(1234.5), [&](ReconcileWindow2& window) {
      const auto check = [&](const char* after) { EXPECT_EQ(Figures(window), Expected(account.ID, target)) << after; };
      TransactionListBox& list = *window.RegisterList;
      check("opening");
      // Rows that are ticked already are skipped, since a click would take their mark back. After
      // the loop the whole list is cleared, whatever state the previous account's round has left.
      for (int64_t row = 0; row < list.ListCount(); ++row) {
        if (!list.CellCheck(row, Preferences::Columns.Cleared)) Tick(window, row);
        check("a tick");
      }
      Tick(window, 0);
      check("a tick taken back");
      // Clears row 0 and then unclears it again. That leaves exactly one entry without a mark,
      // which is why one row remains when the cleared ones are hidden.
      for (PushButton* button : {window.MarkClearedButton, window.MarkUnclearedButton}) {
        list.SetListIndex(0);
        Drive::Click(button);
        EXPECT_EQ(list.CellCheck(0, Preferences::Columns.Cleared), button == window.MarkClearedButton);
        check("a button");
      }
      window.HideClearedCheck->SetValue(true);
      EXPECT_EQ(list.ListCount(), 1);
      Tick(window, 0);
      check("a tick while others are hidden");

      // Row 0 was ticked just before, so its entry opens with the cleared box on. A new entry has
      // to open with it on as well, as it is meant for the statement.
      for (const auto& [button, amount] : {std::pair{window.EditItemButton, "7.77"}, {window.AddItemButton, "8.88"}}) {
        list.SetListIndex(0);
        Drive::WhenModal<InlineTransactionWindow>([&](InlineTransactionWindow& host) {
          EXPECT_TRUE(host.Panel->ClearedBox->Value());
          host.Panel->PayeeCombo->SetText("Bank");
          if (button == window.AddItemButton) host.Panel->CategoryCombo->SetText("Salary");
          // Credit is emptied before the debit is set, so the entry keeps an amount on one side
          // only.
          host.Panel->CreditField->SetText({});
          host.Panel->DebitField->SetText(amount);
          host.Panel->RecordButtonsContainer1->RecordButton->Push();
        });
        Drive::Click(button);
        check(amount);
      }
      window.HideClearedCheck->SetValue(false);
      check("showing all");
      list.SetListIndex(list.ListCount() - 1);
      Drive::WhenMessage("Yes");
      Drive::Click(window.DeleteItemsButton);
      check("deleting");

      // The change goes round the window straight into the file. TransactionsChanged is what makes
      // the open window count again.
      File()->SQLExecuteSafe("UPDATE Transactions SET Withdrawal = 1.11 WHERE ID = ?", {File().ToSavings});
      TransactionsChanged({File().ToSavings});
      check("a change in another window");
    });
  }
}

TEST_F(Reconcile, TheStatementEndsWithItsLastDay) {
  for (const int day : {31, 32})
    File().Add("Transactions", {{"AccountID", File().Savings},
                                {"TransactionDate", Date(2016, 3, day)},
                                {"Withdrawal", day},
                                {"Status", 2}});  // reconciled
  // Both entries are reconciled. The one of March 31 counts, while the 32nd of March is April 1
  // and must not. Their amounts differ, so taking the wrong one shows in the figures.
  Work("Savings", "5,000",
       [&](const ReconcileWindow2& window) { EXPECT_EQ(Figures(window), Expected(File().Savings, 5000)); });
}

// The user goes on entering for next month while he reconciles this one.
TEST_F(Reconcile, WhatIsSavedElsewhereKeepsToTheStatement) {
  const auto add = [&](const Date& day) {
    // Saves a cleared entry and announces it, as another window would while this one is open.
    const int64_t id = File().Add(
        "Transactions", {{"AccountID", File().Savings}, {"TransactionDate", day}, {"Withdrawal", 1}, {"Status", 1}});
    TransactionsChanged({id});
    return id;
  };
  Work("Savings", "5,320", [&](ReconcileWindow2& window) {
    TransactionListBox& list = *window.RegisterList;
    // A row number below 0 means that the entry is not in the list: the last day still belongs to
    // the statement, the day after does not.
    const int64_t inside = add(LastDay()), next = add(Date(2016, 4, 1));
    EXPECT_GE(UI::GetRegisterRow(list, inside), 0);
    EXPECT_LT(UI::GetRegisterRow(list, next), 0);

    Drive::WhenModal<InlineTransactionWindow>([&](InlineTransactionWindow& host) {
      host.Panel->TransactionDate->SetDateValue(Date(2016, 4, 2));
      host.Panel->PayeeCombo->SetText("Bank");
      host.Panel->CategoryCombo->SetText("Salary");
      host.Panel->CreditField->SetText("5");
      add(Date(2016, 4, 3));  // the list is filled anew when the entry has ended
      host.Panel->RecordButtonsContainer1->RecordButton->Push();
    });
    Drive::Click(window.AddItemButton);
    const int64_t entered = App().LastAddedTransactionID;
    // An entry made in this window stays in the list although its date, April 2, lies after the
    // statement. It has to survive both the announcement and a complete refill by Init.
    TransactionsChanged({entered, next});
    window.Init();
    EXPECT_GE(UI::GetRegisterRow(list, entered), 0);
    // The two entries of the fixture, the one of March 31 and the one entered here. Those saved
    // elsewhere for April 1 and 3 stay out.
    EXPECT_EQ(list.ListCount(), 4);
  });
}

// The base currency may be one without cents.
TEST_F(Reconcile, CountsInTheMoneyOfTheAccount) {
  File()->BaseDecimalPlaces = 0;
  Work("Savings", "5,000.25", [&](ReconcileWindow2& window) {
    // Rounded to the base currency, 5,000.25 less 5,000 would show no difference. The account has
    // cents, so 0.25 remains and finishing is refused.
    EXPECT_EQ(window.DifferenceText->Text(), "0.25");
    Drive::WhenMessage("OK");
    Drive::Click(window.FinishNowButton);

    // What was missing is the opening balance.
    const auto account = Make<AccountWindow>(File().Savings);
    account->InitialBalanceField->SetText("5,000.25");
    Drive::WhenMessage("Yes");
    account->RecordButtonsContainer1->RecordButton->Push();
    // The new opening balance reaches the open window at once: 5,000.25 less 5,000.25 leaves
    // nothing, and now Finish Now may close it.
    EXPECT_EQ(window.DifferenceText->Text(), "0.00");
    Drive::Click(window.FinishNowButton);
    EXPECT_TRUE(window.IsClosed());
  });
}

TEST_F(Reconcile, FinishingTakesExactlyWhatIsTicked) {
  // Parts of a cent, as old files have them, are no difference.
  File()->SQLExecuteSafe("UPDATE Transactions SET Withdrawal = 300.004 WHERE ID = ?", {File().ToSavings});
  Work("Savings", "-1", [](ReconcileWindow2& window) {
    EXPECT_EQ(window.TargetText->Text(), "-1.00");
    Drive::WhenMessage("OK");
    Drive::Click(window.FinishNowButton);
    EXPECT_FALSE(window.IsClosed());
  });
  // Another day the marks are still there, at this end of the transfers alone.
  const QStringList before = Statuses();
  Work("Savings", "5,320", [&](ReconcileWindow2& window) {
    // The transfer of 300 and the split line of 20. With the opening 5,000 they make up the 5,320
    // of the statement.
    ASSERT_EQ(window.RegisterList->ListCount(), 2);
    Drive::WhenMessage("OK");
    Drive::Click(window.FinishNowButton);
    EXPECT_EQ(Drive::LastMessage(), "The target balance and cleared balance must match before you finish.");
    Tick(window, 0);
  });
  EXPECT_NE(Statuses(), before);
  // The mark has to come back from the saved file and not from memory. The main window must then
  // take up the reopened file before the register can be used.
  File().SaveAndReopen();
  program.Window->InitiateLoadedFile();
  Work("Savings", "5,320", [&](ReconcileWindow2& window) {
    // 5,000 and the ticked 300 are cleared, so 20 is still missing. The 0.004 left over from the
    // transfer shows nowhere.
    EXPECT_EQ(Figures(window), (QStringList{"5,320.00", "5,300.00", "20.00", "0.00", "300.00"}));
    Tick(window, 1);
    // Hiding the cleared rows empties the list just before finishing. The entries to reconcile
    // must therefore not be taken from the visible rows.
    window.HideClearedCheck->SetValue(true);
    EXPECT_EQ(window.RegisterList->ListCount(), 0);
    Drive::Click(window.FinishNowButton);
    EXPECT_TRUE(window.IsClosed());
  });
  QStringList expected = before;
  const int64_t line = File()->SQLSelectSafe("SELECT ID FROM Splits WHERE Withdrawal = 20")->FieldAt(0).Integer();
  // Only the second digit changes, as Savings is the far end of the transfer. Checking's own
  // status stays 0, because its statement is another one.
  expected.replaceInStrings(QString("T%1 00").arg(File().ToSavings), QString("T%1 02").arg(File().ToSavings));
  expected.replaceInStrings(QString("S%1 0").arg(line), QString("S%1 2").arg(line));
  EXPECT_EQ(Statuses(), expected);
  EXPECT_EQ(Rows().filter(QRegularExpression("R$")).size(), 2);  // in the register behind
  Work("Savings", "5,320", [](ReconcileWindow2& window) { EXPECT_EQ(window.RegisterList->ListCount(), 0); });
}

TEST_F(Reconcile, AnswersTheMenuInFront) {
  // A reference to the live columns beside a copy of them: the copy puts the order back at the
  // end, as the test changes it for the whole program.
  Preferences::RegisterColumns& columns = Preferences::Columns;
  const Preferences::RegisterColumns before = columns;
  Work("Checking", "1", [&](ReconcileWindow2& window) {
    window.HideClearedCheck->SetValue(true);
    Drive::WhenModal<ColumnOrderWindow>([](ColumnOrderWindow& order) {
      order.ColumnList->SetListIndex(order.ColumnList->ListCount() - 1);
      // Eight pushes bring the last column to the front, which moves the places of the others. The
      // window must follow: both balance columns stay at width 0 and Memo keeps its heading at its
      // new place.
      for (int i = 0; i < 8; ++i) Drive::Click(order.UpButton);
      Drive::Click(order.OKCancelButtonsContainer1->OKButton);
    });
    App().Dispatch("ViewColumnOrder");
    EXPECT_EQ(columns.ClearedBalance, 0);
    const TransactionListBox& list = *window.RegisterList;
    EXPECT_EQ(list.WidthActual(columns.ClearedBalance) + list.WidthActual(columns.Balance), 0);
    EXPECT_EQ(list.Heading(columns.Memo), "Memo");
    EXPECT_GT(list.WidthActual(columns.Memo), 0);
    EXPECT_EQ(list.ListCount(), 4);
    // The new column order fills the list with its four entries again, so the box that hides
    // cleared ones must be off to agree with it.
    EXPECT_FALSE(window.HideClearedCheck->Value());

    App().EnableMenuItems();
    EXPECT_TRUE(App().MainMenu->Lookup("FilePrint")->Enabled);
    Paper paper(true);
    paper.WhenPrinter();
    App().Dispatch("FilePrint");
    // The headings and four entries, so FilePrint took the list of the window in front and not the
    // register behind it.
    EXPECT_EQ(paper.Lines(1).size(), 5);
  });
  columns = before;
}

TEST_F(Reconcile, WhatCannotBeWrittenIsNotTicked) {
  Errors errors;
  Work("Savings", "5,320", [&](ReconcileWindow2& window) {
    const QStringList before = Statuses(), figures = Figures(window);
    // The triggers make SQLite refuse updates of both tables, since a row of the list may be a
    // transaction or a split line.
    File()->SQLExecuteSafe(
        "CREATE TRIGGER Full BEFORE UPDATE ON Transactions BEGIN SELECT RAISE(ABORT, 'disk full'); END");
    File()->SQLExecuteSafe("CREATE TRIGGER Full2 BEFORE UPDATE ON Splits BEGIN SELECT RAISE(ABORT, 'full'); END");
    Tick(window, 0);
    EXPECT_TRUE(errors.Take().contains("full"));
    // The mark and the figures must go back to what the file holds, or the window would promise
    // something that was not saved.
    EXPECT_FALSE(window.RegisterList->CellCheck(0, Preferences::Columns.Cleared));
    EXPECT_EQ(Figures(window), figures);

    File()->SQLExecuteSafe("DROP TRIGGER Full");
    File()->SQLExecuteSafe("DROP TRIGGER Full2");
    // With both ticked the balance matches, so Finish Now gets past its check and begins to write.
    Tick(window, 0);
    Tick(window, 1);
    const QStringList ticked = Statuses();
    // Now the transfer could be written and the split line could not. Statuses must equal those
    // before the click, so the two updates succeed or fail together.
    File()->SQLExecuteSafe("CREATE TRIGGER Full BEFORE UPDATE ON Splits BEGIN SELECT RAISE(ABORT, 'full'); END");
    Drive::Click(window.FinishNowButton);
    EXPECT_TRUE(errors.Take().contains("full"));
    EXPECT_FALSE(window.IsClosed());
    EXPECT_EQ(Statuses(), ticked);
  });
}

TEST_F(Reconcile, AnEntryStaysUntilItIsDoneOrTheFileCloses) {
  Work("Savings", "5,000", [&](ReconcileWindow2& window) {
    Drive::WhenModal<InlineTransactionWindow>([&](InlineTransactionWindow& host) {
      // While an entry is open, these commands of the window behind it must do nothing: neither
      // window closes and the box does not change.
      for (Control* command : std::initializer_list<Control*>{window.FinishNowButton, window.FinishLaterButton,
                                                              window.DeleteItemsButton, window.HideClearedCheck})
        Drive::Click(command);
      EXPECT_FALSE(window.HideClearedCheck->Value());
      EXPECT_FALSE(host.IsClosed());
      window.RegisterList->DoubleClick();  // comes late, too
      TransactionsChanged({File().ToSavings});
      // Closing the file is the one thing that may end the entry. It takes the reconcile window
      // along, so it is closed when the click on AddItemButton returns.
      EXPECT_TRUE(App().ResetApp());
    });
    Drive::Click(window.AddItemButton);
    EXPECT_TRUE(window.IsClosed());
    // Gives events still waiting, such as the late double click, time to arrive after the windows
    // are gone.
    Drive::Settle(100);
  });
}

}  // namespace
