// Entering transactions in the register.
#include "mainwindow/TransactionsChanged.h"
#include "register/Register.h"
#include "transactions/InlineTransactionWindow.h"
#include "transactions/TransactionWindow.h"

#include <QWindow>

namespace {

TEST_F(Register, EntriesShowAtOnceWithAllBalances) {
  program.Choose("Savings");  // the other end of a transfer
  // The window is opened from Savings, but the transaction belongs to Checking. A debit of 310
  // there is a credit of 310.00 in this register.
  Drive::WhenModal<InlineTransactionWindow>([](InlineTransactionWindow& host) {
    host.Panel->PayeeCombo->SetText("Me");
    host.Panel->DebitField->SetText("310");
    host.Panel->RecordButtonsContainer1->RecordButton->Push();
  });
  Drive::DoubleClickCell(&List(), 1);
  EXPECT_TRUE(Drive::WaitFor([&] { return Rows()[1] == "3/7/2016||Me|Checking 1234||310.00||"; }));
  EXPECT_EQ(List().ListIndex(), 1);
  // The amount rises from 300 to 310, so Checking has 10 less and Savings 10 more. Both ends must
  // show it in the side list.
  EXPECT_TRUE(program.Rows().contains("Checking $ 2,885.65"));
  EXPECT_TRUE(program.Rows().contains("Savings $ 5,330.00"));

  Drive::WhenModal<InlineTransactionWindow>([](InlineTransactionWindow& host) {
    host.Panel->TransactionDate->SetDateValue(Date(2016, 3, 6));
    host.Panel->PayeeCombo->SetText("Bank");
    host.Panel->CategoryCombo->SetText("Salary");
    host.Panel->CreditField->SetText("1");
    host.Panel->RecordButtonsContainer1->AddMoreButton->Push();
  });
  // Answers the second window, which AddMoreButton opens. The first entry has to be in the list by
  // then, above the transfer because 3/6 comes before 3/7.
  Drive::WhenModal<InlineTransactionWindow>([&](InlineTransactionWindow& host) {
    EXPECT_EQ(Rows()[1], "3/6/2016||Bank|Salary||1.00||");
    host.Panel->RecordButtonsContainer1->CancelButton->Push();
  });
  Drive::Click(Page().NewTxButton);
  EXPECT_EQ(Rows().size(), 3);
  EXPECT_TRUE(program.Rows().contains("Savings $ 5,331.00"));
}

TEST_F(Register, EntriesShowThoughTheNextOneWasAskedForBeforeTheLastWasSaved) {
  // Posts the key and returns at once, so that it waits in the queue while the entry is still
  // open. The queue takes over the event and deletes it.
  const auto press = [this](Qt::Key key, Qt::KeyboardModifiers modifiers = {}) {
    QCoreApplication::postEvent(program.Window->Widget()->windowHandle(),
                                new QKeyEvent(QEvent::KeyPress, key, modifiers));
  };
  const int64_t before = List().ListCount();
  for (const char* amount : {"1", "2", "3"}) {
    // The handler runs after the loop has moved on, so it takes its own copy of the amount.
    Drive::WhenModal<InlineTransactionWindow>([=](InlineTransactionWindow& entry) {
      entry.Panel->PayeeCombo->SetText("Green Grocer");
      entry.Panel->CategoryCombo->SetText("Food:Groceries");
      entry.Panel->DebitField->SetText(amount);
      press(Qt::Key_Return);
      // Ctrl+N is queued right behind Return, before the entry is saved. The third entry asks for
      // no further one, which ends the chain.
      if (amount != QString("3")) press(Qt::Key_N, Qt::ControlModifier);
    });
  }
  Drive::Press(Qt::Key_N, Qt::ControlModifier);
  Drive::Settle();
  EXPECT_EQ(List().ListCount(), before + 3);
}

TEST_F(Register, EntriesHaveAWindowOfTheirOwnWhenThePreferencesSaySo) {
  Preferences::UseTransactionForm = true;
  for (const char* title : {"Add Transaction", "Edit Transaction"}) {
    // Waits for the separate window; an entry opened inside the list would not answer to this
    // type.
    Drive::WhenModal<TransactionWindow>([&](TransactionWindow& window) {
      EXPECT_EQ(window.Title(), title);
      window.Close();
    });
    if (*title == 'A')
      Drive::Click(Page().NewTxButton);
    else
      List().EditTransaction(RowOf(File().Shopping));
  }
}

TEST_F(Register, AnEntryStaysOpenWhileOtherThingsChange) {
  Drive::WhenModal<InlineTransactionWindow>([&](InlineTransactionWindow& host) {
    host.Panel->MemoField->SetText("for the week");
    // The rows are noted while the entry is open. Until it ends, a refresh, a changed transaction
    // and a search must leave the list beneath it as it is.
    const QStringList rows = Rows();
    File()->SQLExecuteSafe("UPDATE Transactions SET TransactionDate = '2016-01-01', Withdrawal = 1100 WHERE ID = ?",
                           {File().ToTravel});
    program.Window->RefreshWindowContents(true, true);
    TransactionsChanged({File().ToTravel});
    Page().SearchField->Search("Savings");
    Drive::WhenMessage("No");
    App().Dispatch("FileImportQIF");  // would not tell what comes in from what is being entered
    EXPECT_EQ(Rows(), rows);
    // The side list does not wait: 1,100 in place of 100 takes Checking from 2,895.65 to 1,895.65.
    EXPECT_TRUE(program.Rows().contains("Checking $ 1,895.65"));
    host.Panel->RecordButtonsContainer1->RecordButton->Push();
  });
  List().EditTransaction(RowOf(File().Shopping));
  // Once the entry is recorded, the list catches up with the change made meanwhile. The moved
  // transfer comes first, and the selection must still be on the edited entry though its row has
  // shifted.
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
    // The account is gone from the records, but leaving the page now would take the open entry
    // with it.
    EXPECT_EQ(App().CurrentPage, MainWindow::Register);
    host.Close();
  });
  Drive::Click(Page().NewTxButton);
  // When the entry has ended, the register has no account left to show, so the program goes to the
  // reminders.
  EXPECT_EQ(App().CurrentPage, MainWindow::Reminders);
  EXPECT_EQ(App().CurrentAccountID, -1);
}

TEST_F(Register, TheEditedLineOfASplitStaysSelected) {
  program.Choose("Savings");
  // Gives the split a second line into Savings, so that rows 0 and 1 belong to one transaction.
  // Its id alone would not tell which of them was edited.
  File().Add("Splits", {{"TransactionID", File().Weekend}, {"CategoryID", File().Savings}, {"Withdrawal", 5.0}});
  Page().RefreshPage();
  for (const int64_t row : {0, 1}) {
    // Read before editing, because recording can rebuild the rows.
    const Variant tag = List().RowTag(row);
    Drive::WhenModal<InlineTransactionWindow>(
        [](InlineTransactionWindow& host) { host.Panel->RecordButtonsContainer1->RecordButton->Push(); });
    List().EditTransaction(row);
    EXPECT_EQ(List().RowTag(List().ListIndex()), tag);
  }
}

TEST_F(Register, TheKeyboardStaysInAnEntryWhoseColumnIsWidened) {
  Drive::WhenModal<InlineTransactionWindow>([&](InlineTransactionWindow& host) {
    host.Panel->MemoField->SetFocus();
    // The click moves the keyboard to the list, as the start of dragging a column would. After the
    // width changes, it has to return to the field that had it.
    Drive::Click(&List(), 20, 5);  // on the heading
    EXPECT_TRUE(List().HasFocus());
    List().SetColumnWidth(Preferences::Columns.Date, "130");
    EXPECT_TRUE(Drive::WaitFor([&] { return host.Panel->MemoField->HasFocus(); }));
    EditMenu("Edit Account");  // opens no window
    host.Close();
  });
  List().EditTransaction(RowOf(File().Shopping));
}

TEST_F(Register, AsksBeforeItOpensWhatIsFinished) {
  Select({File().Pay});
  // Each question here is answered with No, so no entry window opens that would have to be closed.
  EditMenu("Edit Transaction...", "No");
  EXPECT_EQ(Drive::LastMessage(), "This transaction has been reconciled. Are you sure you want to continue?");

  File()->SQLExecuteSafe("UPDATE Accounts SET Closed = 1 WHERE ID = ?", {File().Checking});
  Drive::WhenMessage("No");
  Drive::Click(Page().NewTxButton);
  EXPECT_EQ(Drive::LastMessage(), "This account has been closed. Are you sure you want to continue?");

  // Without investments there is nothing an entry in Broker could refer to, so the button leads to
  // a message instead.
  File()->SQLExecuteSafe("DELETE FROM Investments");
  program.Choose("Broker");
  Drive::WhenMessage("No");
  Drive::Click(Page().NewTxButton);
  EXPECT_TRUE(Drive::LastMessage().startsWith("You must add an investment"));
}

}  // namespace
