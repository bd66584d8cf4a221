// Copying, cutting and pasting transactions.
#include "framework/Dialogs.h"
#include "register/Register.h"
#include "reminders/ReminderWindow.h"

namespace {

TEST_F(Register, ACopiedMemoOfSeveralLinesStaysInItsCell) {
  File()->SQLExecuteSafe("UPDATE Transactions SET Memo = ? WHERE ID = ?", {"bread\r\nand\tmilk", File().Shopping});
  // The memo was changed in the records directly, so the list has to read it again before it is
  // copied.
  program.Window->RefreshWindowContents(false, true);
  List().EditSelectAll();
  List().SetFocus();
  Drive::Press(Qt::Key_C, Qt::ControlModifier);
  // Tabs part the cells on the clipboard and line breaks part the rows. Left in the memo they
  // would split it, so the line break and the tab must each arrive as one blank.
  EXPECT_TRUE(ClipboardText().contains("\tbread and milk\t"));
}

TEST_F(Register, WhatWasCutCanBePastedWhereItFits) {
  List().EditSelectAll();
  List().SetFocus();
  // Cut takes the rows out of Checking but keeps them for pasting, more than once and into several
  // accounts, as the rest of this test does.
  Drive::Press(Qt::Key_X, Qt::ControlModifier);
  EXPECT_EQ(Rows(), QStringList());
  EXPECT_TRUE(ClipboardText().contains("Green Grocer"));

  program.Choose("Visa");
  const QStringList visa = Rows();
  Drive::Press(Qt::Key_V, Qt::ControlModifier);
  EXPECT_EQ(Rows().size(), visa.size() + 5);
  EXPECT_TRUE(Rows().contains("3/5/2016||Müller|3 Splits|-120.00||Family visit|"));
  // The check number 105 comes along, because a cut entry moves and is not doubled. The tick is
  // gone.
  EXPECT_TRUE(Rows().contains("3/2/2016|105|Green Grocer|Food:Groceries|-84.35|||")) << "no statement of Visa has it";

  // Pastes into the account and gives back the part of the message after its first empty line,
  // which names the entries that were refused, one to a line.
  const auto left = [&](const char* account) {
    program.Choose(account);
    Drive::WhenMessage("OK");
    Drive::Press(Qt::Key_V, Qt::ControlModifier);
    return Drive::LastMessage().section("\n\n", 1);
  };
  const QString toSavings = "3/5/2016  Müller  $ 120.00\n3/7/2016  Savings  $ 300.00";
  EXPECT_EQ(left("Savings"), toSavings) << "the other end of two of them";
  // Two rows are the Savings ends of what was just pasted into Visa; the other three are the
  // entries of the five that fit.
  EXPECT_EQ(Rows().size(), 2 + 3);
  // Four line breaks mean five names, so nothing was accepted.
  EXPECT_EQ(left("Broker").count('\n'), 4) << "takes investments only";
  EXPECT_EQ(Rows().size(), 1);

  // With Savings gone the same two entries have no other end any more, so they are refused even in
  // the account they came from.
  File()->SQLExecuteSafe("DELETE FROM Accounts WHERE ID = ?", {File().Savings});
  EXPECT_EQ(left("Checking"), toSavings);
  EXPECT_EQ(Rows().size(), 3);
}

TEST_F(Register, TheEndOfATransferThatWasShownIsTheOneThatMoves) {
  // Makes the investment one that is paid from Checking, so that it shows in both registers.
  File()->SQLExecuteSafe("UPDATE Transactions SET CategoryID = ?, Withdrawal = NULL, Deposit = 505 WHERE ID = ?",
                         {File().Checking, File().Shares});
  // Shown is the register copied from and Pasted the one pasted into. Ends names the two accounts
  // of the new transaction; empty means that the paste is refused with a message.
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
    // Pasted entries are recognised by an id above that of Shares, which the sample records must
    // not exceed.
    const auto added = File()->SQLSelectSafe(
        "SELECT Own.Name || ' to ' || Other.Name FROM Transactions JOIN Accounts Own ON Own.ID = AccountID "
        "JOIN Accounts Other ON Other.ID = CategoryID WHERE Transactions.ID > ?",
        {File().Shares});
    EXPECT_EQ(added->AtEnd() ? QString() : added->FieldAt(0).Text(), QString(ends));
    // Removes the pasted entry again, so that the query of the next case finds just its own.
    File()->SQLExecuteSafe("DELETE FROM Transactions WHERE ID > ?", {File().Shares});
  }
}

TEST_F(Register, OnlyWhatIsPutBackKeepsItsReconciledMarks) {
  File()->SQLExecuteSafe("UPDATE Transactions SET Status = 2, Status2 = 2 WHERE ID IN (?, ?)",
                         {File().ToSavings, File().Weekend});
  File()->SQLExecuteSafe("UPDATE Splits SET Status = 2 WHERE CategoryID = ?", {File().Savings});
  // Three counts written side by side, over the pasted entries: reconciled at their own end,
  // reconciled at the other end, and reconciled split lines. "221" stands for 2, 2 and 1.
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
  // A copy is a new entry that no statement has confirmed, so it starts without the marks although
  // the original has them.
  EXPECT_EQ(marks(), "000");
  Select({File().ToSavings, File().Weekend});
  Drive::Press(Qt::Key_X, Qt::ControlModifier);
  // The first paste puts back what was cut, with its marks. The second adds another set, which is
  // a copy, so the counts must stay at 221 and not double.
  for (int time = 0; time < 2; ++time) {
    Drive::Press(Qt::Key_V, Qt::ControlModifier);
    EXPECT_EQ(marks(), "221");
  }
  List().EditSelectAll();
  Drive::Press(Qt::Key_X, Qt::ControlModifier);
  program.Choose("Visa");
  Drive::Press(Qt::Key_V, Qt::ControlModifier);
  // Moved to another account, even entries that were cut lose their marks.
  EXPECT_EQ(marks(), "000") << "Its next statement ticks them";
}

TEST_F(Register, PastedTransfersHaveTheRateOfTheirCurrencies) {
  const int64_t trip =
      File().Add("Accounts", {{"Name", "Trip"}, {"Type", 0}, {"InitialBalance", 0}, {"CurrencyID", File().Euro}});
  File()->SQLExecuteSafe("UPDATE Transactions SET Rate = 0.75 WHERE ID = ?", {File().ToTravel});
  // Without stored rates on the split lines, a rate that appears after pasting must have been
  // worked out from the currencies.
  File()->SQLExecuteSafe("UPDATE Splits SET Rate = NULL");
  program.Window->RefreshWindowContents(true, true);
  // Lists the categories of whole transactions first, then those of split lines, with a dash where
  // no rate is stored.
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
  // The first entry was in Visa before. The transfer to Travel keeps the 0.75 stored with it
  // instead of getting a rate from the currencies.
  EXPECT_EQ(pasted(File().Visa), (QStringList{"Food:Dining Out -", "Savings -", "Travel 0.75", "Food:Groceries -",
                                              "Food:Dining Out -", "Savings -"}));
  program.Choose("Trip");
  Drive::Press(Qt::Key_V, Qt::ControlModifier);
  // In a euro account the rates turn round: Savings now needs 1.25, in the transfer and in the
  // split line, and Travel needs none, so the old 0.75 is dropped.
  EXPECT_EQ(pasted(trip),
            (QStringList{"Savings 1.25", "Travel -", "Food:Groceries -", "Food:Dining Out -", "Savings 1.25"}));
}

TEST_F(Register, PastedAmountsHaveTheDecimalsOfTheirCurrency) {
  File()->SQLExecuteSafe("UPDATE Currencies SET Decimals = 0 WHERE ID = ?", {File().Euro});
  File()->SQLExecuteSafe("UPDATE Splits SET Withdrawal = Withdrawal + 0.5");
  program.Window->RefreshWindowContents(true, true);
  Select({File().Shopping, File().Weekend});
  Drive::Press(Qt::Key_C, Qt::ControlModifier);
  program.Choose("Travel");
  Drive::Press(Qt::Key_V, Qt::ControlModifier);
  QStringList amounts;
  File()->ForEachSafe(
      "SELECT Withdrawal, (SELECT group_concat(Withdrawal) FROM Splits WHERE TransactionID = Transactions.ID) "
      "FROM Transactions WHERE AccountID = ? ORDER BY ID",
      {File().Travel}, [&](const Row& row) { amounts += QString(row.Text(0) + ' ' + row.Text(1)).trimmed(); });
  // 84.35 becomes 84. The lines of the split are rounded one by one and the whole is their sum, 71
  // + 31 + 21 = 123, so that the split still adds up.
  EXPECT_EQ(amounts, (QStringList{"84", "123 71.0,31.0,21.0"}));
}

TEST_F(Register, CutIsForTheListThatHasTheKeyboard) {
  const QStringList rows = Rows();
  Select({File().Shopping});
  // The row stays selected in the register, but the keyboard is now in the side list, so Ctrl+X
  // must not reach the register.
  program.Window->Contents->ContentsList->SetFocus();
  Drive::Press(Qt::Key_X, Qt::ControlModifier);
  EXPECT_EQ(Rows(), rows);
}

TEST_F(Register, CuttingTheLineOfASplitLeavesItsTransaction) {
  program.Choose("Savings");
  const QStringList rows = Rows();
  // Row 0 is a line of a split that belongs to Checking. Cutting it together with a whole transfer
  // removes just the transfer.
  Select({List().RowTag(0), File().ToSavings});
  Drive::Press(Qt::Key_X, Qt::ControlModifier);
  EXPECT_EQ(Rows(), rows.first(1));

  Select({List().RowTag(0)});
  Drive::WhenMenu("Duplicate Transaction");
  Drive::WhenMessage("OK");
  Drive::ClickCell(&List(), 0, 0, Qt::RightButton);
  EXPECT_EQ(Drive::LastMessage(),
            "Part of another account's split transaction can only be copied there, with all the rest of it.");
  EXPECT_EQ(Rows(), rows.first(1));
}

TEST_F(Register, DeleteAfterPasteTakesWhatWasPasted) {
  Select({File().Shopping});
  Drive::Press(Qt::Key_C, Qt::ControlModifier);
  // The entry of March 2016 lies outside this month, yet after pasting it has to be shown and
  // selected, or Delete would not find it.
  for (const int64_t range : {Preferences::ThisMonth, Preferences::AllDates}) {
    Preferences::RegisterTxRange = range;
    program.Window->RefreshWindowContents(false, true);
    const QStringList rows = Rows();
    Drive::Press(Qt::Key_V, Qt::ControlModifier);
    EXPECT_EQ(Rows().size(), rows.size() + 1);
    // The copy keeps the tick but not the check number.
    EXPECT_TRUE(Rows().contains("3/2/2016||Green Grocer|Food:Groceries|-84.35|||x")) << "a check is written once";
    Drive::WhenMessage("Yes");
    Drive::Press(Qt::Key_Delete);
    EXPECT_EQ(Rows(), rows);
  }
}

TEST_F(Register, TheRightButtonOffersCopiesOfTheSelection) {
  Select({File().Shopping, File().Weekend});
  // The keyboard is taken elsewhere, because the menu of the right button has to work on the list
  // without it.
  Page().SearchField->SetFocus();
  Drive::WhenMenu("Duplicate and Use Today's Date");
  // Row 1 is part of the selection, so both selected entries are copied.
  Drive::ClickCell(&List(), 1, 0, Qt::RightButton);
  const auto today =
      File()->SQLSelectSafe("SELECT ID FROM Transactions WHERE DATE(TransactionDate) = ?", {Date().SqlText()});
  EXPECT_EQ(today->RecordCount(), 2);
  // The newest transaction is the copy of the split, which must bring its three lines.
  EXPECT_EQ(File()
                ->SQLSelectSafe("SELECT ID FROM Splits WHERE TransactionID = (SELECT MAX(ID) FROM Transactions)")
                ->RecordCount(),
            3);

  // It acts on the row under the mouse.
  Select({File().Weekend});
  Drive::WhenMenu("Cut");
  // This row is outside the selection, so the click turns to it and leaves the selected split
  // alone.
  Drive::ClickCell(&List(), RowOf(File().ToSavings), 0, Qt::RightButton);
  EXPECT_EQ(RowOf(File().ToSavings), -1);
  EXPECT_NE(RowOf(File().Weekend), -1);

  Drive::WhenMenu("Create reminder from transaction...");
  Drive::WhenModal<ReminderWindow>([](ReminderWindow& window) {
    EXPECT_EQ(window.PayeeCombo->Text() + ' ' + window.DebitField->Text(), "Green Grocer 84.35");
    window.Close();
  });
  Drive::ClickCell(&List(), RowOf(File().Shopping), 0, Qt::RightButton);
}

}  // namespace
