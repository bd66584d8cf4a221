/*
 * Checks the window in which reminders are added and edited, and the list window from which it is
 * opened. Most tests open the editor through UI::OpenItemWindow, where a handler registered
 * beforehand plays the user, and then compare the stored rows of Reminders and Splits as text.
 * Others build the window themselves with Make, show it and close it again, which lets them try
 * several steps on one window. A new reminder has the id -1, and it may be filled from an existing
 * transaction.
 */
#include "reminders/ReminderWindow.h"

#include "data/ReminderSchedule.h"
#include "framework/CheckBox.h"
#include "reminders/ReminderSource.h"
#include "reminders/RemindersPage.h"
#include "reminders/RemindersWindow.h"
#include "support/Program.h"
#include "transactions/Entry.h"
#include "transactions/SplitsWindow.h"
#include "ui/OpenItemWindow.h"

using Entry::Choose;
using Entry::Read;
using Entry::Rows;

namespace {

// Offers a file, a typical reminder and short ways to open, save and compare. The tests read
// results back from the file and not from the window, so a value that is merely displayed
// correctly doesn't pass.
class ReminderEditor : public testing::Test {
 protected:
  // Saving remembers the account in the application object, which outlives a test. Without this
  // reset the next test would start with another source account than Checking.
  ~ReminderEditor() override { App().LastReminderAccountID = -1; }

  // What is passed in more follows the defaults, and callers repeat a column there to replace its
  // default, such as an empty CategoryID for a split.
  int64_t Rent(const DataFile::Columns& more = {}) {
    DataFile::Columns row{
        {"Description", "Rent"},      {"ReminderDate", Date(2016, 5, 31)}, {"TransactionReminder", true},
        {"AccountID", file.Checking}, {"PayeeID", file.Mueller},           {"CategoryID", file.Food},
        {"Withdrawal", 850}};
    row.insert(row.end(), more.begin(), more.end());
    return file.Add("Reminders", row);
  }
  // With an answer given, a message is expected and its text returned; without one the save must
  // go through silently. The answer is registered before the click because the message opens
  // during it.
  static QString Save(ReminderWindow& window, const QString& answer = {}) {
    if (!answer.isEmpty()) Drive::WhenMessage(answer);
    Drive::Click(window.RecordButtonsContainer1->RecordButton);
    return answer.isEmpty() ? QString() : Drive::LastMessage();
  }
  // Edits a reminder as its user does, and tells whether it was saved.
  static bool Edit(int64_t id, std::function<void(ReminderWindow&)> act) {
    // The window is modal, so act runs inside OpenItemWindow. True means that it was saved;
    // cancelling gives false.
    Drive::WhenModal<ReminderWindow>(std::move(act));
    return UI::OpenItemWindow(UI::Item::Reminder, {.ItemId = QString::number(id)}) == ButtonResultWindow::Saved;
  }
  // Fields 3 to 6 of a row are category, withdrawal, deposit and memo. The ids before them differ
  // between runs of lines and are left out; a comma in a memo would upset the count.
  QString Lines(int64_t id) {
    QStringList lines;
    for (const QString& line : Rows(*file, "Splits", "ReminderID = " + QString::number(id)))
      lines += line.section(',', 3, 6);
    return lines.join(' ');
  }

  DataFile file;
};

}  // namespace

TEST_F(ReminderEditor, TakesATransactionFromTheKeyboardAlone) {
  // Both new accounts come before Checking in the alphabet, one a loan and the other closed.
  // Neither may be offered as the account to begin with.
  file.Add("Accounts", {{"Name", "Car Loan"}, {"Type", Data::AccountType::Loan}});
  file.Add("Accounts", {{"Name", "Bank of Old"}, {"Type", Data::AccountType::Bank}, {"Closed", true}});
  EXPECT_TRUE(Edit(-1, [this](ReminderWindow& window) {
    EXPECT_EQ(window.Title(), "Add Reminder");
    EXPECT_EQ(window.SourceAccountPopup->Text(), "Checking 1234") << "not the first of the alphabet";
    Choose(window.SourceAccountPopup, "Savings");
    // Tabs move through the fields, and a lone space ticks the box that has the focus: repeat,
    // repeat until, and record automatically. Typing 1,234.5 as the credit empties the debit of 5
    // typed before it, so the order matters.
    Drive::Type(" Rent \t\t\t\t\tCorner Shop\tSalary\t5\t1,234.5\t\tflat\t4/30/2016\t \t3\t\t \t12/31/16\t ");
    Drive::Press(Qt::Key_Return);
  }));
  EXPECT_EQ(Rows(*file, "Reminders").size(), 1);
  // Withdrawal reads as a dash, meaning NULL. The spaces around Rent are gone, 3 became 3,2 for
  // three months, and the year 16 was taken as 2016.
  EXPECT_EQ(Read(*file, "Reminders", 1,
                 "Description, ReminderDate, TransactionReminder, AccountID = " + QString::number(file.Savings) +
                     ", CategoryID = " + QString::number(file.Salary) +
                     ", Withdrawal, Deposit, Memo, Repeat, EndDate, "
                     "AutoRecord"),
            "Rent 2016-04-30 00:00:00 1 1 1 - 1234.5 flat 3,2 2016-12-31 00:00:00 1");
  const int64_t payee = file->GetPayeeID("Corner Shop");
  EXPECT_EQ(Read(*file, "Reminders", 1, "PayeeID"), QString::number(payee));
  // Saving a reminder also teaches the new payee its category, as recording a transaction would.
  EXPECT_EQ(file->GetLastPayeeCategoryId(payee), file.Salary);
  EXPECT_EQ(Make<ReminderWindow>(-1)->SourceAccountPopup->Text(), "Savings") << "for the next one";
}

TEST_F(ReminderEditor, SavedUnchangedLeavesEveryByte) {
  // The amounts 500 and 350 make up the 850 of the reminder, and an end on the very day it is due
  // is allowed, so nothing in it gives cause for correction.
  const int64_t split = Rent({{"CategoryID", {}}, {"Repeat", "2,1"}, {"EndDate", Date(2016, 5, 31)}});
  for (const int64_t amount : {500, 350})
    file.Add("Splits", {{"ReminderID", split}, {"CategoryID", file.Food}, {"Withdrawal", amount}, {"Memo", " a "}});
  const std::vector<int64_t> reminders = {
      split,
      Rent({{"Description", "Tax"}, {"Withdrawal", {}}, {"Deposit", 33.333333}, {"Repeat", "12,3"}}),
      Rent({{"Description", "Broker"}, {"CategoryID", file.Broker}, {"Memo", "Two\nlines "}}),
      Rent({{"Description", "Memo"}, {"TransactionReminder", false}, {"Memo", "Two\nlines"}, {"AutoRecord", true}}),
  };
  const QStringList before = Rows(*file, "Reminders") + Rows(*file, "Splits");
  for (const int64_t id : reminders) {
    EXPECT_TRUE(Edit(id, [](ReminderWindow& window) {
      EXPECT_EQ(window.Title(), "Edit Reminder");
      EXPECT_FALSE(window.GeneralRadio->Enabled());
      // Walks the focus through the window, since a field may reformat its text when it is left.
      // That alone must not count as a change by the user.
      for (int i = 0; i < 20; ++i) Drive::Press(Qt::Key_Tab);
      Save(window);
    })) << id;
  }
  EXPECT_EQ(Rows(*file, "Reminders") + Rows(*file, "Splits"), before);
}

TEST_F(ReminderEditor, AMemoKeepsNothingOfATransaction) {
  EXPECT_TRUE(Edit(-1, [this](ReminderWindow& window) {
    window.DescriptionField->SetText("Dentist");
    window.PayeeCombo->SetText("Müller");
    window.DebitField->SetText("5");
    // The switch comes after a payee and an amount were entered, and those must not reach the
    // file. The memo is taken from MemoField2, the field that belongs to this kind.
    Drive::Click(window.GeneralRadio);
    window.MemoField2->SetText("Bring\nthe card");
    Save(window);
  }));
  EXPECT_EQ(Read(*file, "Reminders", 1,
                 "TransactionReminder, AccountID, PayeeID, Number, CategoryID, Withdrawal, Deposit, Memo, Repeat"),
            "0 - - - - - - Bring\nthe card -");
  // The account in the background was never chosen for anything, so it isn't remembered for the
  // next reminder.
  EXPECT_EQ(App().LastReminderAccountID, -1);
}

TEST_F(ReminderEditor, RefusesWhatIsMissingOrWrong) {
  // Supplies the description that the new reminder will collide with.
  Rent();
  const auto window = Make<ReminderWindow>(-1);
  window->Show();
  // Each refusal is checked twice over: by its message and by the control that then has the focus.
  // The window stays open, so one fault after another can be mended, while those still left show
  // which check comes first.
  const auto expect = [&](const char* message, const Control* focus) {
    EXPECT_EQ(Save(*window, "OK"), message);
    EXPECT_EQ(window->FocusControl(), focus) << message;
  };
  expect("Please enter a description for the reminder.", window->DescriptionField);
  // The comparison of descriptions ignores case and outer spaces, so this counts as Rent.
  window->DescriptionField->SetText(" rENT ");
  expect(
      "The reminder description you have entered is already being used by another reminder. Please enter a different "
      "reminder description.",
      window->DescriptionField);
  // The apostrophe has to get through the search for an equal description without breaking it.
  window->DescriptionField->SetText("Rent's end");
  window->NextDateField->SetSafeDateValue(Date(2016, 5, 2));
  window->RepeatCheckBox->SetValue(true);
  window->RepeatUntilCheckBox->SetValue(true);
  window->RepeatUntilDateField->SetSafeDateValue(Date(2016, 5, 1));
  const char* tooEarly = "The end date must be on or after the start date. Please change the end date.";
  expect(tooEarly, window->RepeatUntilDateField);
  // With repeating switched off the end date is still checked, but the focus goes to the box that
  // would bring it back into use.
  window->RepeatCheckBox->SetValue(false);
  expect(tooEarly, window->RepeatCheckBox);
  // An end on the start date itself is accepted, so the next complaint is about the payee.
  window->RepeatUntilDateField->SetSafeDateValue(Date(2016, 5, 2));
  expect("Please enter a payee.", window->PayeeCombo);
  window->PayeeCombo->SetText("müller");
  expect("Please enter a category.", window->CategoryCombo);
  Choose(window->CategoryCombo, "Transfer:Savings");
  Choose(window->SourceAccountPopup, "Savings");
  expect("The category cannot be the same as the source account. Please choose another category.",
         window->CategoryCombo);
  window->SourceAccountPopup->SetListIndex(-1);
  // Without a source account there is nothing to split. No handler waits for a window here, so the
  // button must not open one.
  Drive::Click(window->SplitButton);  // does nothing
  expect("Please choose a source account.", window->SourceAccountPopup);
  Choose(window->SourceAccountPopup, "Checking 1234");
  window->DebitField->SetText("much");
  expect("Please enter the transaction's amount.", window->DebitField);
  EXPECT_EQ(Rows(*file, "Reminders").size(), 1);
  // A refused save must leave no half-finished work behind, neither a reminder nor a payee.
  EXPECT_EQ(Rows(*file, "Payees").size(), 3);
  window->Close();
}

TEST_F(ReminderEditor, CountsFromOne) {
  // A stored count of 0 and a unit the popup doesn't know are shown as 1 and Month(s).
  const auto window = Make<ReminderWindow>(Rent({{"Repeat", "0,7"}}));
  window->Show();
  EXPECT_EQ(window->RepeatField->Text() + ' ' + window->RepeatPopup->Text(), "1 Month(s)");
  // The lower half of the control counts down and stops at 1; the upper half at 5, 5 counts up.
  Drive::Click(window->RepeatUpDown, 5, 18);
  EXPECT_EQ(window->RepeatField->Text(), "1");
  Drive::Click(window->RepeatUpDown, 5, 5);
  EXPECT_EQ(window->RepeatField->Text(), "2");
  window->RepeatField->SetFocus();
  // Emptying the field puts a 1 there at once. Unless the next digit replaces it, typing 34 would
  // end as 134.
  Drive::Press(Qt::Key_Backspace);
  Drive::Type("34");
  EXPECT_EQ(window->RepeatField->Text(), "34") << "in place of the 1 that stood in between";
  window->Close();
}

TEST_F(ReminderEditor, IsFilledFromATransactionWithItsLines) {
  Drive::WhenModal<ReminderWindow>([this](ReminderWindow& window) {
    EXPECT_EQ(window.NextDateField->SafeDateValue(), Date(2016, 3, 5));
    EXPECT_EQ(window.CategoryCombo->Text() + ' ' + window.DebitField->Text(), "Split 120.00");
    // With lines the amount is their sum, 70 + 30 + 20 = 120, and can't be typed. It changes just
    // through the window of the lines.
    EXPECT_FALSE(window.DebitField->Enabled());
    window.DescriptionField->SetText("Weekend");
    // This handler is set from inside the other one, as the second window opens on top of the
    // first. The line removed at index 2 is the 20.00 to Savings.
    Drive::WhenModal<SplitsWindow>([](SplitsWindow& splits) {
      splits.SplitList->SetListIndex(2);
      Drive::WhenMessage("Yes");
      Drive::Click(splits.SDeleteButton);
      Drive::Click(splits.OKCancelButtonsContainer1->OKButton);
    });
    Drive::Click(window.SplitButton);
    EXPECT_EQ(window.DebitField->Text(), "100.00");
    Save(window);
  });
  UI::OpenItemWindow(UI::Item::Reminder, {.SourceTransactionId = file.Weekend});
  EXPECT_EQ(Read(*file, "Reminders", 1, "CategoryID, Withdrawal, Deposit"), "- 100 -");
  // The reminder gets copies of the two remaining lines. The transaction it was filled from must
  // keep its own three, so nothing may be moved or deleted there.
  EXPECT_EQ(Lines(1), QString("%1,70.0,NULL,'' %2,30.0,NULL,''").arg(file.Groceries).arg(file.DiningOut));
  EXPECT_EQ(Rows(*file, "Splits", "TransactionID = " + QString::number(file.Weekend)).size(), 3);
}

TEST_F(ReminderEditor, KeepsWhatHappenedMeanwhile) {
  const int64_t id = Rent({{"Repeat", "1,2"}});
  EXPECT_TRUE(Edit(id, [&](ReminderWindow& window) {
    // Moves the due date in the file to 6/30 while the window still shows 5/31. Saving may write
    // the memo but not the date, which the user didn't touch.
    Data::UpdateReminder(*file, id);  // it was recorded
    window.MemoField->SetText("new");
    Save(window);
  }));
  EXPECT_EQ(Read(*file, "Reminders", id, "DATE(ReminderDate), Memo"), "2016-06-30 new");

  EXPECT_FALSE(Edit(id, [&](ReminderWindow& window) {
    file->SQLExecuteSafe("DELETE FROM Reminders");
    EXPECT_EQ(Save(window, "OK"), "The item has been deleted.");
    // The window stays open after the message, so what was typed isn't lost; Cancel then ends it,
    // and Edit returns false.
    EXPECT_FALSE(window.IsClosed());
    Drive::Click(window.RecordButtonsContainer1->CancelButton);
  }));
  Drive::WhenMessage("OK");
  EXPECT_EQ(UI::OpenItemWindow(UI::Item::Reminder, {.ItemId = QString::number(id)}), ButtonResultWindow::Cancelled)
      << "a message, and no window";
  EXPECT_TRUE(Rows(*file, "Reminders").isEmpty());
}

// The day of the transaction is paid, and its check is used.
TEST_F(ReminderEditor, BeginsBehindTheTransactionThatItIsMadeFrom) {
  // Fills a new reminder from the given transaction. The windows are shown without blocking, so
  // their fields can be read after each click.
  const auto open = [&](int64_t transaction) {
    const auto window = Make<ReminderWindow>(-1, transaction);
    window->Show();
    return window;
  };
  const auto window = open(file.Shopping);
  const auto next = [&] { return window->NextDateField->SafeDateValue().SqlText(); };
  EXPECT_EQ(window->NumberCombo->Text() + ' ' + next(), "Next Check Number 2016-03-02");
  Drive::Click(window->AutoRecordCheckBox);
  // Left to record itself, the reminder would enter the purchase of 3/2 a second time, so it
  // starts a month later. Unticking the box brings back the original day.
  EXPECT_EQ(next(), "2016-04-02");
  Drive::Click(window->AutoRecordCheckBox);
  EXPECT_EQ(next(), "2016-03-02");
  Drive::Click(window->RepeatCheckBox);
  Drive::Click(window->RepeatUpDown, 5, 5);
  // The start follows the interval, counted from the transaction's date: two months make 5/2, and
  // two weeks 3/16.
  EXPECT_EQ(next(), "2016-05-02");
  Choose(window->RepeatPopup, "Week(s)");
  EXPECT_EQ(next(), "2016-03-16");
  window->NextDateField->SetSafeDateValue(Date(2016, 3, 20));
  // Two days would give 3/4, but a date that the user has set is no longer worked out anew.
  Choose(window->RepeatPopup, "Day(s)");
  EXPECT_EQ(next(), "2016-03-20") << "the user's own";
  window->Close();

  file->SQLExecuteSafe("UPDATE Transactions SET Number = '12' WHERE ID = ?", {file.Pay});
  const auto pay = open(file.Pay);
  // Pay is a deposit, so its number 12 isn't the user's own check. The number field stays empty,
  // and the joined text is just the amount.
  EXPECT_EQ(pay->NumberCombo->Text() + pay->CreditField->Text(), "2500.00");
  pay->Close();
}

TEST_F(ReminderEditor, TakesABrokersCashFromTheOtherAccount) {
  // Enters a cash movement of 100 in the broker's account. The rate of 0.8 is for Travel, whose
  // currency differs.
  const auto add = [&](int64_t action, int64_t other, const char* side) {
    return file.Add("Transactions", {{"AccountID", file.Broker},
                                     {"TransactionDate", Date(2016, 3, 20)},
                                     {"InvestmentTransaction", true},
                                     {"InvestmentAction", action},
                                     {"CategoryID", other},
                                     {side, 100},
                                     {"Rate", other == file.Travel ? 0.8 : 1.0}});
  };
  using namespace Data::InvestmentAction;
  // The reminder is written from the side of the other account, which turns debit and credit
  // round. A deposit at the broker is a withdrawal of 100 * 0.8 = 80.00 from Travel; a withdrawal
  // there is a credit of 100.00 in Checking.
  const std::pair<int64_t, const char*> cases[] = {
      {add(Deposit, file.Travel, "Deposit"), "Travel 80.00 "},
      {add(Withdrawal, file.Checking, "Withdrawal"), "Checking 1234  100.00"},
  };
  for (const auto& [transaction, expected] : cases) {
    Drive::WhenModal<ReminderWindow>([&, expected = expected](ReminderWindow& window) {
      EXPECT_EQ(window.SourceAccountPopup->Text() + ' ' + window.DebitField->Text() + ' ' + window.CreditField->Text(),
                expected);
      window.DescriptionField->SetText(expected);
      window.PayeeCombo->SetText("Broker");
      Save(window);
    });
    EXPECT_EQ(UI::OpenItemWindow(UI::Item::Reminder, {.SourceTransactionId = transaction}), ButtonResultWindow::Saved);
  }
  // In both reminders the broker's account takes the place of the category, so they will be
  // recorded as transfers.
  EXPECT_EQ(Rows(*file, "Reminders", "CategoryID = " + QString::number(file.Broker)).size(), 2);
  // Purchases of shares give no reminder, even when another account pays, nor does a deposit that
  // names no other account.
  for (const int64_t transaction : {file.Shares, add(Buy, file.Checking, "Withdrawal"), add(Deposit, 0, "Deposit")})
    EXPECT_FALSE(UI::ReminderSource(transaction));
}

TEST_F(ReminderEditor, AnotherBankOrPayeeEndsPayingOnline) {
  // Checking and Savings get the same address and user, so they belong to one bank login and the
  // payment details remain valid between them. Visa has neither.
  file->SQLExecuteSafe("UPDATE Accounts SET OfxBillPayUrl = 'https://a', OfxUser = 'ann' WHERE ID IN (?, ?)",
                       {file.Checking, file.Savings});
  const int64_t id = Rent();
  const struct {
    const char *Account, *Payee;
    bool PaysOnline;
  } cases[] = {{"Savings", "Müller", true}, {"Visa", "Müller", false}, {"Savings", "New Landlord", false}};
  for (const auto& [account, payee, paysOnline] : cases) {
    // Puts the account and the payment details back before each case. The payee isn't reset, so
    // the case that changes it has to come last.
    file->SQLExecuteSafe(
        "UPDATE Reminders SET AccountID = ?, OfxPayeeListId = '77', OfxPayeeAccountNumber = '12', OfxPaymentMemo = "
        "'flat'",
        {file.Checking});
    EXPECT_TRUE(Edit(id, [&, account = account, payee = payee, paysOnline = paysOnline](ReminderWindow& window) {
      Choose(window.SourceAccountPopup, account);
      window.PayeeCombo->SetText(payee);
      const QString told = Save(window, paysOnline ? "" : "OK");
      EXPECT_EQ(told.contains("no longer pays online"), !paysOnline);
    }));
    // The details are emptied to blank text, not NULL, which Read would show as dashes. What
    // remains are the two spaces between three empty columns.
    EXPECT_EQ(Read(*file, "Reminders", id, "OfxPayeeListId, OfxPayeeAccountNumber, OfxPaymentMemo"),
              paysOnline ? "77 12 flat" : "  ");
  }
}

TEST(RemindersWindow, AddsAndDeletes) {
  Program program;
  DataFile& file = program.File;
  const int64_t id = file.Add("Reminders", {{"Description", "Rent"}, {"ReminderDate", Date(2016, 5, 31)}});
  // Taken before the reminder gets its line, so the comparison at the end shows that its line is
  // gone and that those of transactions are still there.
  const QStringList lines = Rows(*file, "Splits");
  file.Add("Splits", {{"ReminderID", id}, {"CategoryID", file.Food}, {"Withdrawal", 850}});
  const auto window = Make<RemindersWindow>();
  window->Show();
  Drive::WhenModal<ReminderWindow>([](ReminderWindow& editor) {
    editor.DescriptionField->SetText("Allowance");
    Drive::Click(editor.GeneralRadio);
    Drive::Click(editor.RecordButtonsContainer1->RecordButton);
  });
  // In this window RecordButton adds and CancelButton deletes. The new reminder is selected
  // afterwards.
  Drive::Click(window->ButtonsContainer->RecordButton);
  EXPECT_EQ(window->ItemList->Cell(window->ItemList->ListIndex(), 0), "Allowance");
  // Allowance sorts before Rent, so index 1 is the older reminder, the one that has a line.
  window->ItemList->SetListIndex(1);
  Drive::WhenMessage("Yes");
  Drive::Click(window->ButtonsContainer->CancelButton);
  EXPECT_EQ(window->ItemList->ListCount(), 1);
  EXPECT_EQ(Rows(*file, "Splits"), lines);
  EXPECT_EQ(program.Window->RemindersView->ReminderList->ListCount(), 1) << "at once, behind the window";
  window->Close();
}
