// Recording reminders, with the user and without him.
#include <gtest/gtest.h>

#include "data/ReminderSchedule.h"
#include "reminders/ReminderRecording.h"
#include "reminders/ViewGeneralReminderWindow.h"
#include "support/Program.h"
#include "transactions/Entry.h"

using Entry::Read;
using Entry::Rows;

namespace {

// Holds a file with one reminder per call of Remind, due on 2016-05-31 and repeating monthly from
// Checking unless a test alters it. Most tests open it through UI::OpenViewReminderWindow and read
// the due date afterwards: a moved date means done or skipped, an unmoved one still pending.
class ReminderRecording : public testing::Test {
 protected:
  // The 31st is chosen because the next month is shorter: one step on from 2016-05-31 has to land
  // on 2016-06-30.
  int64_t Remind(const DataFile::Columns& more) {
    DataFile::Columns row{{"ReminderDate", Date(2016, 5, 31)}, {"Repeat", "1,2"}, {"AccountID", file.Checking}};
    row.insert(row.end(), more.begin(), more.end());
    return file.Add("Reminders", row);
  }
  // DATE() cuts off the time of day. For a reminder that has been deleted the result is the word
  // gone, which later tests compare with.
  QString Due(int64_t id) { return Read(*file, "Reminders", id, "DATE(ReminderDate)"); }

  DataFile file;
};

}  // namespace

TEST_F(ReminderRecording, StoresWhatWasTyped) {
  const int64_t id = Remind({{"TransactionReminder", true}, {"CategoryID", file.Food}, {"Deposit", 5}});
  // The window is modal and OpenViewReminderWindow returns only after it closes, so what the user
  // does in it is registered first.
  Drive::WhenModal<TransactionWindow>([](TransactionWindow& window) {
    EXPECT_EQ(window.Title(), "Record Reminder");
    window.Panel->PayeeCombo->SetText("Corner Shop");
    Drive::Click(window.Panel->RecordButtonsContainer1->RecordButton);
  });
  EXPECT_TRUE(UI::OpenViewReminderWindow(id));
  // Corner Shop isn't among the file's payees until the recording adds it, so an id other than -1
  // shows that the typed name was stored.
  const int64_t payee = file->GetPayeeID("Corner Shop");
  EXPECT_NE(payee, -1);
  EXPECT_EQ(Read(*file, "Transactions", App().LastAddedTransactionID, "PayeeID"), QString::number(payee));
  EXPECT_EQ(Due(id), "2016-06-30");
}

TEST_F(ReminderRecording, CanBeSkippedOrPutOff) {
  const int64_t id = Remind({{"TransactionReminder", true}, {"Withdrawal", 5}});
  const QStringList before = Rows(*file, "Transactions");
  // Cancel and skip differ in two ways: Cancel returns false and leaves the date, while the button
  // AddMoreButton returns true and moves it to June. Neither may write a transaction.
  Drive::WhenModal<TransactionWindow>(
      [](TransactionWindow& window) { Drive::Click(window.Panel->RecordButtonsContainer1->CancelButton); });
  EXPECT_FALSE(UI::OpenViewReminderWindow(id));
  EXPECT_EQ(Due(id), "2016-05-31");
  Drive::WhenModal<TransactionWindow>(
      [](TransactionWindow& window) { Drive::Click(window.Panel->RecordButtonsContainer1->AddMoreButton); });
  EXPECT_TRUE(UI::OpenViewReminderWindow(id));
  EXPECT_EQ(Due(id), "2016-06-30");
  EXPECT_EQ(Rows(*file, "Transactions"), before);
}

TEST_F(ReminderRecording, AsksBeforeItUsesAClosedAccount) {
  const int64_t id = Remind({{"TransactionReminder", true}, {"Withdrawal", 5}});
  file->SQLExecuteSafe("UPDATE Accounts SET Closed = 1 WHERE ID = ?", {file.Checking});
  // No to the question ends the attempt before a window opens, and the reminder stays due.
  Drive::WhenMessage("No");
  EXPECT_FALSE(UI::OpenViewReminderWindow(id));
  EXPECT_EQ(Due(id), "2016-05-31");
}

TEST_F(ReminderRecording, KeepsTheDateThatItWasGivenMeanwhile) {
  const int64_t id = Remind({{"TransactionReminder", true}, {"Withdrawal", 5}});
  Drive::WhenModal<TransactionWindow>([&](TransactionWindow& window) {
    // Stands for a change made elsewhere while the window is open. Recording must neither write
    // the 6/30 worked out from the old date nor step on from the new one to August.
    file->SQLExecuteSafe("UPDATE Reminders SET ReminderDate = ?", {Date(2016, 7, 15)});
    Drive::Click(window.Panel->RecordButtonsContainer1->RecordButton);
  });
  EXPECT_TRUE(UI::OpenViewReminderWindow(id));
  EXPECT_EQ(Due(id), "2016-07-15");
}

TEST_F(ReminderRecording, ShowsTheTextOfAMemo) {
  const int64_t id = Remind({{"TransactionReminder", false}, {"Description", "Tax return"}, {"Memo", "Ask Ann"}});
  Drive::WhenModal<ViewGeneralReminderWindow>([](ViewGeneralReminderWindow& window) {
    // The first line of the text is cut off by section, and the rest is compared. Description and
    // memo are parted by an empty line.
    EXPECT_EQ(window.ReminderArea->Text().section('\n', 1), "Tax return\n\nAsk Ann");
    Drive::Press(Qt::Key_Return);
  });
  EXPECT_TRUE(UI::OpenViewReminderWindow(id));
  // Closing a reminder without a transaction counts as dealing with it, so it moves on as a
  // recorded one does.
  EXPECT_EQ(Due(id), "2016-06-30");
}

// A reminder writes the same rows, whether the user records it or it does so itself.
TEST_F(ReminderRecording, NeedsNoUser) {
  // Picks the values the two ways could treat differently: outer spaces in a memo, an account in
  // another currency, a check number still to be found, ids that lead nowhere, and split lines.
  const std::vector<DataFile::Columns> reminders = {
      {{"PayeeID", file.Mueller}, {"CategoryID", file.Food}, {"Withdrawal", 80}, {"Memo", " rent "}, {"Number", "7"}},
      {{"CategoryID", file.Travel}, {"Withdrawal", 10}},
      {{"PayeeID", file.Grocer}, {"CategoryID", file.Savings}, {"Deposit", 12.5}, {"Number", "Next Check Number"}},
      {{"PayeeID", 999}, {"CategoryID", 999}, {"Withdrawal", 1}},
      {{"PayeeID", file.Mueller}, {"Withdrawal", 80}},  // with lines
  };
  const QString columns =
      "AccountID, TransactionDate, Number, PayeeID, CategoryID, Withdrawal, Deposit, Memo, Rate, Status, Status2";
  for (const DataFile::Columns& reminder : reminders) {
    // Index 0 collects the rows recorded by the user, index 1 those recorded unattended; the bool
    // of the inner loop serves as the index.
    QStringList written[2];
    for (const bool unattended : {false, true}) {
      const int64_t id = Remind(reminder);
      // Without Repeat a reminder is deleted once it is recorded, which is why gone is expected
      // below. A category of 0 means none, whereas NULL marks a split, so a category left out is
      // turned into 0 here.
      file->SQLExecuteSafe(
          "UPDATE Reminders SET TransactionReminder = 1, Repeat = NULL, AutoRecord = ?, CategoryID = "
          "IFNULL(CategoryID, "
          "0) WHERE ID = ?",
          {unattended, id});
      // The comparison of addresses finds the last case, which works because the loop goes by
      // reference. Its category goes back to NULL, and the lines add up to the amount: 30 + 55 - 5
      // = 80.
      if (&reminder == &reminders.back()) {
        file->SQLExecuteSafe("UPDATE Reminders SET CategoryID = NULL WHERE ID = ?", {id});
        file.Add("Splits", {{"ReminderID", id}, {"CategoryID", file.Food}, {"Withdrawal", 30}, {"Memo", "food"}});
        file.Add("Splits", {{"ReminderID", id}, {"CategoryID", file.Travel}, {"Withdrawal", 55}, {"Memo", "trip"}});
        file.Add("Splits", {{"ReminderID", id}, {"CategoryID", file.Savings}, {"Deposit", 5}});
      }
      if (unattended) {
        Data::ProcessAutoRecordReminders(*file);
      } else {
        Drive::WhenModal<TransactionWindow>(
            [](TransactionWindow& window) { Drive::Click(window.Panel->RecordButtonsContainer1->RecordButton); });
        UI::OpenViewReminderWindow(id);
      }
      EXPECT_EQ(Due(id), "gone");
      // The newest id belongs to the transaction just written. It is left out of the compared
      // columns, as the two passes needn't get the same one.
      const int64_t transaction = file->SQLSelectSafe("SELECT MAX(ID) FROM Transactions")->FieldAt(0).Integer();
      written[unattended] += Read(*file, "Transactions", transaction, columns);
      // ReminderID is among the columns read, so a line that kept its link to the reminder in just
      // one of the two ways would show up as a difference.
      const auto lines = file->SQLSelectSafe("SELECT ID FROM Splits WHERE TransactionID = ?", {transaction});
      for (; !lines->AtEnd(); lines->MoveNext())
        written[unattended] += Read(*file, "Splits", lines->FieldAt(0).Integer(),
                                    "ReminderID, CategoryID, Withdrawal, Deposit, Memo, Rate, Status");
      // Clears the first pass away so that the second starts from the same file. Otherwise Next
      // Check Number could come out one higher and the rows would differ for no real reason.
      file->SQLExecuteSafe("DELETE FROM Transactions WHERE ID = ?", {transaction});
      file->SQLExecuteSafe("DELETE FROM Splits WHERE TransactionID = ?", {transaction});
    }
    EXPECT_EQ(written[0].join('\n'), written[1].join('\n'));
    // Only the fourth case has the id 999, and it must survive into the transaction instead of
    // being replaced by none. The spaces around it keep longer numbers from matching.
    EXPECT_EQ(written[0].front().contains(" 999 "), &reminder == &reminders[3]) << "reports count a deleted payee";
  }
}

TEST(DueReminders, AreRecordedBeforeTheFileIsShown) {
  Program program;
  DataFile& file = program.File;
  const int64_t id = file.Add("Reminders", {{"ReminderDate", Date(2016, 5, 31)},
                                            {"AutoRecord", true},
                                            {"TransactionReminder", true},
                                            {"AccountID", file.Checking},
                                            {"CategoryID", file.Savings},
                                            {"Withdrawal", 100}});
  // Emptied so that the check below can tell whether automatic recording has set it.
  App().LastTransactionDate = Date::None();
  // Recording happens while the file is being opened, before the account list is filled: Savings
  // already shows 5,320.00 plus the 100.00 of the reminder.
  program.Window->InitiateLoadedFile();
  EXPECT_EQ(Read(*file, "Reminders", id, "ID"), "gone");
  EXPECT_FALSE(App().LastTransactionDate) << "the user's first entry is dated today";
  EXPECT_TRUE(Program::Rows(*program.Window).contains("Savings $ 5,420.00"));
}
