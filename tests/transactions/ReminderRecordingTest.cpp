// Recording reminders, shown and unshown.
#include <gtest/gtest.h>

#include "dialogs/ViewGeneralReminderWindow.h"
#include "support/Program.h"
#include "transactions/Entry.h"
#include "ui/Reminders.h"

using Entry::Read;
using Entry::Rows;

namespace {

class ReminderRecording : public testing::Test {
 protected:
  // Adds a reminder for Checking that is due on May 31, 2016. With this Repeat the tests expect
  // June 30 as the next date, as June has no 31st. Columns given by the test come after the common
  // ones.
  int64_t Remind(const DataFile::Columns& more) {
    DataFile::Columns row{{"ReminderDate", Date(2016, 5, 31)}, {"Repeat", "1,2"}, {"AccountID", file.Checking}};
    row.insert(row.end(), more.begin(), more.end());
    return file.Add("Reminders", row);
  }
  QString Due(int64_t id) { return Read(*file, "Reminders", id, "DATE(ReminderDate)"); }

  DataFile file;
};

}  // namespace

TEST_F(ReminderRecording, CopiesTheLinesOfAReminder) {
  const int64_t id = Remind({{"TransactionReminder", true}, {"PayeeID", file.Mueller}, {"Withdrawal", 80}});
  file.Add("Splits", {{"ReminderID", id}, {"CategoryID", file.Food}, {"Withdrawal", 30}, {"Memo", "food"}});
  file.Add("Splits", {{"ReminderID", id}, {"CategoryID", file.Travel}, {"Withdrawal", 50}, {"Memo", "trip"}});
  // Lines of a reminder are found by ReminderID, those of a transaction by TransactionID, in the
  // same table.
  const QString own = "ReminderID = " + QString::number(id);
  const QStringList lines = Rows(*file, "Splits", own);

  // With true the reminder is recorded without a window; with false it is shown first.
  EXPECT_TRUE(UI::OpenViewReminderWindow(id, true));
  const int64_t transaction = App().LastAddedTransactionID;
  // Dated when it was due. The category is NULL because the two lines carry the categories.
  EXPECT_EQ(Read(*file, "Transactions", transaction, "DATE(TransactionDate), CategoryID, Withdrawal"),
            "2016-05-31 - 80");
  EXPECT_EQ(file->GetAccountBalance(file.Travel), Currency(80 + 40)) << "at the present rate, 50 dollars are 40 euros";
  EXPECT_EQ(Rows(*file, "Splits", "TransactionID = " + QString::number(transaction)).size(), 2);
  // Recording must add new lines for the transaction and leave the reminder's own as they were,
  // down to the last byte, since the next recording copies them again.
  EXPECT_EQ(Rows(*file, "Splits", own), lines);
  EXPECT_EQ(Due(id), "2016-06-30");
}

TEST_F(ReminderRecording, IsRecordedWithoutAPayeeButWithWhatWasTyped) {
  const int64_t id = Remind({{"TransactionReminder", true}, {"CategoryID", file.Food}, {"Deposit", 5}});
  EXPECT_TRUE(UI::OpenViewReminderWindow(id, true));
  // No payee is stored as NULL, and that doesn't stop the recording.
  EXPECT_EQ(Read(*file, "Transactions", App().LastAddedTransactionID, "PayeeID, Deposit"), "- 5");

  // The same reminder again, now at its next date. A payee typed in the window is new to the file,
  // and has to be added there before the transaction can refer to it.
  Drive::WhenModal<TransactionWindow>([](TransactionWindow& window) {
    EXPECT_EQ(window.Title(), "Record Reminder");
    window.Panel->PayeeCombo->SetText("Corner Shop");
    Drive::Click(window.Panel->RecordButtonsContainer1->RecordButton);
  });
  EXPECT_TRUE(UI::OpenViewReminderWindow(id, false));
  const int64_t payee = file->GetPayeeID("Corner Shop");
  EXPECT_NE(payee, -1);
  EXPECT_EQ(Read(*file, "Transactions", App().LastAddedTransactionID, "PayeeID"), QString::number(payee));
}

TEST_F(ReminderRecording, CanBeSkippedOrPutOff) {
  const int64_t id = Remind({{"TransactionReminder", true}, {"Withdrawal", 5}});
  const QStringList before = Rows(*file, "Transactions");
  Drive::WhenModal<TransactionWindow>(
      [](TransactionWindow& window) { Drive::Click(window.Panel->RecordButtonsContainer1->CancelButton); });
  // False means that the reminder is still waiting: Cancel leaves its date alone.
  EXPECT_FALSE(UI::OpenViewReminderWindow(id, false));
  EXPECT_EQ(Due(id), "2016-05-31");
  // In this window the button skips the date. The result is true and the reminder moves on, yet no
  // transaction is written, so true doesn't mean that something was recorded.
  Drive::WhenModal<TransactionWindow>(
      [](TransactionWindow& window) { Drive::Click(window.Panel->RecordButtonsContainer1->AddMoreButton); });
  EXPECT_TRUE(UI::OpenViewReminderWindow(id, false));
  EXPECT_EQ(Due(id), "2016-06-30");
  EXPECT_EQ(Rows(*file, "Transactions"), before);
}

TEST_F(ReminderRecording, ShowsTheTextOfAMemo) {
  const int64_t id = Remind({{"TransactionReminder", false}, {"Description", "Tax return"}, {"Memo", "Ask Ann"}});
  Drive::WhenModal<ViewGeneralReminderWindow>([](ViewGeneralReminderWindow& window) {
    // Leaves out the first line of the text and compares the rest, in which a blank line parts the
    // description from the memo.
    EXPECT_EQ(window.ReminderArea->Text().section('\n', 1), "Tax return\n\nAsk Ann");
    Drive::Press(Qt::Key_Return);
  });
  EXPECT_TRUE(UI::OpenViewReminderWindow(id, false));
  EXPECT_EQ(Due(id), "2016-06-30");
}

TEST(DueReminders, AreRecordedBeforeTheFileIsShown) {
  Program program;
  DataFile& file = program.File;
  // The file was already loaded when Program was made, so the reminder comes too late for that and
  // the loading is repeated below. It has no Repeat, and is therefore deleted once it is recorded.
  const int64_t id = file.Add("Reminders", {{"ReminderDate", Date(2016, 5, 31)},
                                            {"AutoRecord", true},
                                            {"TransactionReminder", true},
                                            {"AccountID", file.Checking},
                                            {"CategoryID", file.Savings},
                                            {"Withdrawal", 100}});
  // Emptied so that a date set by the automatic recording would show up.
  App().LastTransactionDate = Date::None();
  program.Window->InitiateLoadedFile();
  EXPECT_EQ(Read(*file, "Reminders", id, "ID"), "gone");
  EXPECT_FALSE(App().LastTransactionDate) << "the user's first entry is dated today";
  // The list already counts the 100 that arrived, so it was filled after the recording.
  EXPECT_TRUE(Program::Rows(*program.Window).contains("Savings $ 5,420.00"));
}
