// The entry in a window of its own: what it shows, refuses and stores.
#include <gtest/gtest.h>

#include "prefs/Preferences.h"
#include "support/Errors.h"
#include "transactions/EditSplitWindow.h"
#include "transactions/Entry.h"
#include "transactions/SplitsWindow.h"
#include "ui/OpenItemWindow.h"

using Entry::Choose;
using Entry::Read;
using Entry::Rows;

namespace {

// Googletest builds a new fixture object for each test, and with it a new DataFile, so what one
// test changes in the tables doesn't reach the next. Through file-> a test gets at the database
// and its SQL, while file.Checking, file.Grocer and the like are ids of rows that are there from
// the start.
class TransactionEntry : public testing::Test {
 protected:
  // App() outlives a single test, so the account and the remembered date are set again here; a
  // date left by an earlier test could otherwise be proposed in a new window. Green Grocer gets
  // Food:Groceries as his last category, which the tests of completion need, and also the one on
  // failures, which records without choosing a category.
  void SetUp() override {
    App().CurrentAccountID = file.Checking;
    App().LastTransactionDate = Date::None();
    file->SQLExecuteSafe("UPDATE Payees SET LastCategoryID = ? WHERE ID = ?", {file.Groceries, file.Grocer});
  }
  // Neither helper shows the window. Tests that only set values and push Record can do without
  // that, but those that press keys call Show() first, because keys go to the field with the
  // focus.
  Ref<TransactionWindow> New() { return Make<TransactionWindow>(UI::ItemOptions{.AccountId = file.Checking}); }
  Ref<TransactionWindow> Open(int64_t id) { return Make<TransactionWindow>(Entry::Stored(*file, id)); }
  // Meaningful only after a window has recorded something new; after a refusal it still holds the
  // id from before.
  int64_t Last() { return App().LastAddedTransactionID; }

  DataFile file;
};

}  // namespace

// OpenItemWindow comes back once the window is closed, so the steps for the user's part are handed
// over first and run while it is open. The text "-" in the expected rows stands for NULL.
TEST_F(TransactionEntry, IsMadeFromTheKeyboardAlone) {
  Drive::WhenModal<TransactionWindow>([](TransactionWindow& window) {
    TransactionContainer& panel = *window.Panel;
    // A key pressed before the date has the focus would land elsewhere and shift all the following
    // steps by one field.
    ASSERT_TRUE(Drive::WaitFor([&] { return panel.TransactionDate->HasFocus(); }));
    EXPECT_EQ(window.Title(), "Add Transaction");
    Drive::Press(Qt::Key_Tab);
    Drive::Type("n");  // would complete to the next check number, which nobody asked for
    EXPECT_EQ(panel.NumberField->Text(), "Next Check Number");
    // Leaving the field turns the phrase into a number: the highest one in use is 105, so 106 is
    // proposed.
    Drive::Press(Qt::Key_Tab);
    EXPECT_EQ(panel.NumberField->Text(), "106");
    Drive::Type("green g");
    EXPECT_EQ(panel.CategoryCombo->Text(), "") << "a name that isn't complete brings no category";
    // Leaving the payee completes "green g" to Green Grocer, and only then does his last category
    // appear.
    Drive::Press(Qt::Key_Tab);
    EXPECT_EQ(panel.CategoryCombo->Text(), "Food:Groceries");
    // "Food:Groceries" has 14 characters, so the whole text is selected and the next key replaces
    // it.
    EXPECT_EQ(panel.CategoryCombo->SelLength(), 14) << "another one is typed in its place";
    Drive::Press(Qt::Key_Tab);
    // 25/7 is 3.5714..., so the sum is 1003.5714..., and 1003.57 is what gets stored.
    Drive::Type("25/7+1000");
    Drive::Press(Qt::Key_Return);  // works it out
    Drive::Press(Qt::Key_Return);  // records
  });
  EXPECT_EQ(UI::OpenItemWindow(UI::Item::Transaction, {.AccountId = file.Checking}), ButtonResultWindow::Saved);
  EXPECT_EQ(Read(*file, "Transactions", Last(), "AccountID, Number, PayeeID, CategoryID, Withdrawal, Deposit, Rate"),
            QString("%1 106 %2 %3 1003.57 - -").arg(file.Checking).arg(file.Grocer).arg(file.Groceries));
  // The memo is an empty text here and not NULL, or a "-" would follow the two zeros.
  EXPECT_EQ(Read(*file, "Transactions", Last(), "Status, Status2, Memo"), "0 0 ");
}

// Polish writes a decimal comma and groups digits with a space, so the point in "1.234" is neither
// of its own marks. With three digits behind it, it counts as a thousands mark, except in a
// product like 40*1.234, where it is a decimal point and gives 49.36.
TEST_F(TransactionEntry, AThousandIsOneWithTheMarksOfAnyCountry) {
  QLocale::setDefault(QLocale("pl_PL"));
  // The default locale belongs to the whole process. The guard puts it back however the test is
  // left.
  const auto restored = qScopeGuard([] { QLocale::setDefault(QLocale::system()); });
  const auto booked = [&](const char* typed) {
    const auto window = New();
    TransactionContainer& panel = *window->Panel;
    panel.PayeeCombo->SetText("Müller");
    Choose(panel.CategoryCombo, "Salary");
    window->Show();
    panel.DebitField->SetFocus();
    Drive::Type(typed);
    Drive::Press(Qt::Key_Return);
    if (!window->IsClosed()) Drive::Press(Qt::Key_Return);  // the first one has worked out a sum
    return Read(*file, "Transactions", Last(), "Withdrawal");
  };
  EXPECT_EQ(booked("1.234"), "1234");
  // Both numbers are read as thousands before the arithmetic: 1234 + 5000/2 = 3734.
  EXPECT_EQ(booked("1.234+5.000/2"), "3734");
  EXPECT_EQ(booked("40*1.234"), "49.36") << "a price of fuel";
}

// A category that was filled in for a payee has to go again when the name changes, whereas one
// that the user typed, or that was stored, has to stay. The text alone can't tell these apart, so
// the test goes through all three.
TEST_F(TransactionEntry, ThePayeesCategoryFollowsHisNameUntilTheUserChoosesOne) {
  // The last category may also be an account; it then appears with the prefix "Transfer:".
  file.Add("Payees", {{"Name", "Anna"}, {"LastCategoryID", file.Savings}});
  const auto window = New();
  const TransactionContainer& panel = *window->Panel;
  window->Show();
  // The result is read while the focus is still in the payee field, so a name typed in full has to
  // bring its category without a Tab.
  const auto type = [&](const char* payee) {
    panel.PayeeCombo->SetFocus();
    panel.PayeeCombo->SelectAll();
    Drive::Type(payee);
    return panel.CategoryCombo->Text();
  };
  EXPECT_EQ(type("Anna"), "Transfer:Savings");
  // On the way to this name the field holds "Anna" for a moment, so a category found for her must
  // be taken out again with the next letters.
  EXPECT_EQ(type("Anna Bakery"), "") << "somebody else";
  EXPECT_EQ(type("Green Grocer"), "Food:Groceries");
  Drive::Press(Qt::Key_Tab);
  // From here on the category is the user's own, and Anna's transfer to Savings no longer replaces
  // it.
  Drive::Type("salary");
  EXPECT_EQ(type("Anna"), "Salary");
  window->Close();

  const auto stored = Open(file.Shopping);  // has the category that its payee would bring
  Choose(stored->Panel->PayeeCombo, "Anna");
  EXPECT_EQ(stored->Panel->CategoryCombo->Text(), "Food:Groceries");
}

// Each call of enter() depends on the one before: the first finds no category for Müller and
// records Salary on 2016-04-02, so the second is offered both. The third still gets the category,
// but today's date and status 1, because the two preferences are on by then.
TEST_F(TransactionEntry, TheNextOneFollowsTheLastAndThePreferences) {
  const Date day(2016, 4, 2);
  const auto enter = [&](const QString& category) {
    const auto window = New();
    TransactionContainer& panel = *window->Panel;
    panel.PayeeCombo->SetText("Müller");
    EXPECT_EQ(panel.CategoryCombo->Text(), category);
    // Has to be read before the fixed day is set below, or the test would compare its own date.
    const QString proposed = panel.TransactionDate->SafeDateValue().SqlText();
    Choose(panel.CategoryCombo, "Salary");
    panel.DebitField->SetText("5");
    panel.TransactionDate->SetSafeDateValue(day);
    window->RecordButtonPush();
    return proposed + ' ' + Read(*file, "Transactions", Last(), "Status");
  };
  const QString today = Date().SqlText();
  EXPECT_EQ(enter(""), today + " 0");
  EXPECT_EQ(enter("Salary"), "2016-04-02 0");
  // The date is also kept with the account in the file, not just in App().
  EXPECT_EQ(Read(*file, "Accounts", file.Checking, "DATE(LastTransactionDate)"), "2016-04-02");
  Preferences::DontRememberLastTransactionDate = Preferences::ClearNewTransaction = true;
  EXPECT_EQ(enter("Salary"), today + " 1");
  EXPECT_EQ(Read(*file, "Transactions", Last(), "Status2"), "0") << "No statement of another account has it";
}

// Opening and saving must not tidy up what is stored. The rows added here hold values that are
// easily normalised by accident: blanks around a payee's name, four decimals, a time of day, a
// line break in the memo, a 0 where other rows have NULL, a rate on an expense and a transfer
// without one.
TEST_F(TransactionEntry, SavedUnchangedLeavesEveryByte) {
  const QString blanks = QString::number(file->AddPayeeToDB("  Blank & Sons "));
  // The values are pasted into the statement as they are, so texts bring their own quotes. They
  // follow the order date, payee, category, then the columns named in the first argument.
  const auto add = [&](const QString& columns, const QString& values) {
    file->SQLExecuteSafe("INSERT INTO Transactions (AccountID, TransactionDate, PayeeID, CategoryID, " + columns +
                         ") VALUES (" + QString::number(file.Checking) + ", " + values + ")");
    return file->LastRowID();
  };
  const QString food = blanks + ", " + QString::number(file.Food) + ", ";
  add("Withdrawal", "'2016-04-01', " + food + "12.3456");
  // Here the phrase is the stored number itself. It must not be turned into the next check number,
  // as happens when a user enters it.
  add("Withdrawal, Memo, Number", "'2016-04-01 13:14:15', " + food + "5, ' two\nlines ', 'Next Check Number'");
  add("Deposit, Rate, Status", "'2016-04-02 00:00:00', " + food + "7.5, 1, 1");
  add("Withdrawal, Deposit", "'2016-04-02 00:00:00', " + food + "7.5, 0");
  add("Withdrawal", "'2016-04-03', " + blanks + ", " + QString::number(file.Travel) + ", 40");
  // A split whose lines don't make up its total, and with more than the program itself writes
  const int64_t split = add("Withdrawal", "'2016-04-03', " + blanks + ", NULL, 100");
  file.Add("Splits", {{"TransactionID", split}, {"CategoryID", file.Food}, {"Withdrawal", 33.33335}, {"Rate", 1}});
  file.Add("Splits", {{"TransactionID", split}, {"CategoryID", file.Food}, {"Withdrawal", 1}, {"Deposit", 2}});
  // A transaction without a payee would be refused, so the gaps are filled before the snapshot is
  // taken and don't count as a change.
  file->SQLExecuteSafe("UPDATE Transactions SET PayeeID = ? WHERE PayeeID IS NULL", {file.Mueller});

  // Taken after the last preparation, so that any later difference comes from the windows.
  const QStringList before = Rows(*file, "Transactions"), lines = Rows(*file, "Splits");
  int64_t saved = 0;
  for (auto row = file->SQLSelectSafe("SELECT ID FROM Transactions WHERE IFNULL(InvestmentTransaction, 0) = 0");
       !row->AtEnd(); row->MoveNext()) {
    const int64_t id = row->Field("ID").Integer();
    const auto window = Open(id);
    window->RecordButtonPush();
    EXPECT_EQ(window->ButtonResult, ButtonResultWindow::Saved) << id;
    // And as a user who only looks: the focus goes through every field.
    Drive::WhenModal<TransactionWindow>([](TransactionWindow& shown) {
      Drive::WaitFor([&] { return shown.Panel->TransactionDate->HasFocus(); });
      // The first Tab comes before the test because the date already has the focus; with a plain
      // while loop the walk would end before it began.
      do Drive::Press(Qt::Key_Tab);
      while (!shown.Panel->TransactionDate->HasFocus());
      Drive::Press(Qt::Key_Return);
    });
    UI::ItemOptions options = Entry::Stored(*file, id);
    // The steps above wait for a TransactionWindow, so the entry has to open as one.
    options.AlwaysInWindow = true;
    EXPECT_EQ(UI::OpenItemWindow(UI::Item::Transaction, options), ButtonResultWindow::Saved) << id;
    ++saved;
  }
  // Six of these rows were added above. The count makes sure that the loop didn't pass by finding
  // too little.
  EXPECT_EQ(saved, 12);
  EXPECT_EQ(Rows(*file, "Transactions"), before);
  EXPECT_EQ(Rows(*file, "Splits"), lines);
}

// One window after another works on stored rows, and each time the columns that the change
// concerns are read together with some that it must leave alone.
TEST_F(TransactionEntry, ChangesWriteWhatBelongsToThem) {
  auto window = Open(file.Shopping);
  window->Panel->DebitField->SetText("");
  // Emptying the debit before filling the credit makes the expense a refund. The typed text is
  // read with its thousands mark as 1200.5, and the blanks around the memo are dropped.
  window->Panel->CreditField->SetText("1,200.50");
  window->Panel->MemoField->SetText("  refund ");
  window->RecordButtonPush();
  EXPECT_EQ(Read(*file, "Transactions", file.Shopping, "Withdrawal, Deposit, Memo, Number, Status"),
            "- 1200.5 refund 105 1");

  // A transfer that becomes an expense loses its rate.
  file->SQLExecuteSafe("UPDATE Transactions SET PayeeID = ? WHERE ID = ?", {file.Mueller, file.ToTravel});
  window = Open(file.ToTravel);
  EXPECT_EQ(window->Panel->RateField->Text(), "0.8");
  // Food is a category and has no currency of its own, so the 0.8 has to go while the amount of
  // 100 stays.
  Choose(window->Panel->CategoryCombo, "Food");
  window->RecordButtonPush();
  EXPECT_EQ(Read(*file, "Transactions", file.ToTravel, "CategoryID, Withdrawal, Rate"),
            QString("%1 100 -").arg(file.Food));

  // A rate that an expense had for nothing must not count when it becomes a transfer.
  file->SQLExecuteSafe("UPDATE Transactions SET Rate = 0.8 WHERE ID = ?", {file.Shopping});
  // Savings has the same currency as Checking, so the new transfer needs no rate, and the leftover
  // 0.8 would change the amount that arrives.
  window = Open(file.Shopping);
  Choose(window->Panel->CategoryCombo, "Transfer:Savings");
  window->RecordButtonPush();
  EXPECT_EQ(Read(*file, "Transactions", file.Shopping, "CategoryID, Rate"), QString("%1 -").arg(file.Savings));
}

// Status belongs to the account of the transaction and Status2 to the account at the other end.
// Whichever end is moved to another account loses its mark, since the statement that confirmed it
// was for the old one.
TEST_F(TransactionEntry, ATransferIsReconciledOnlyWhereAStatementHasIt) {
  file->SQLExecuteSafe("UPDATE Transactions SET PayeeID = ?, Status = 2, Status2 = 1", {file.Mueller});
  file->SQLExecuteSafe("UPDATE Splits SET Status = 2");
  auto window = Open(file.ToSavings);
  Choose(window->Panel->CategoryCombo, "Transfer:Visa");
  window->RecordButtonPush();
  // Only the far end moved from Savings to Visa: Status keeps its 2 and Status2 falls from 1 to 0.
  EXPECT_EQ(Read(*file, "Transactions", file.ToSavings, "Status, Status2"), "2 0");
  window = Open(file.ToSavings);
  Choose(window->Panel->AccountPopup, "Savings");
  window->RecordButtonPush();
  EXPECT_EQ(Read(*file, "Transactions", file.ToSavings, "Status"), "0");

  // So are the lines of a split: here the second one goes elsewhere, and the third one only gets a memo.
  window = Open(file.Weekend);
  Drive::WhenModal<SplitsWindow>([](SplitsWindow& splits) {
    // Rows count from 0, so these are the second and third lines. The first one keeps its old memo
    // and so stays out of the query below.
    for (const int64_t row : {1, 2}) {
      splits.SplitList->SetListIndex(row);
      // Set up before the click on the edit button, because that click opens the window and
      // doesn't return until it is closed. The row is captured by value for the same reason: the
      // steps run later than they are written.
      Drive::WhenModal<EditSplitWindow>([=](EditSplitWindow& line) {
        if (row == 1) Choose(line.Fields->SCategoryCombo, "Transfer:Visa");
        line.Fields->SMemoField->SetText("changed");
        Drive::Click(line.OKCancelButtonsContainer1->OKButton);
      });
      Drive::Click(splits.SEditButton);
    }
    Drive::Click(splits.OKCancelButtonsContainer1->OKButton);
  });
  window->Panel->TSplitButton->Push();
  window->RecordButtonPush();
  // group_concat passes over NULL, so without IFNULL the line that lost its status would vanish
  // from the result instead of showing as "-".
  const auto states =
      file->SQLSelectSafe("SELECT group_concat(IFNULL(Status, '-')) FROM Splits WHERE Memo = 'changed'");
  EXPECT_EQ(states->FieldAt(0).Text(), "-,2");
}

// Apart from the flaw in question, each case is complete, so the message tells which check stopped
// it. Blanks alone are no payee, and "(2+3" counts as no amount because its bracket is never
// closed.
TEST_F(TransactionEntry, RefusesWhatIsMissingOrWrong) {
  const struct {
    const char *Payee, *Category, *Debit, *Credit, *Number, *Message;
  } cases[] = {
      {"  ", "Food", "5", "", "", "Please enter a payee."},
      {"Somebody New", "", "5", "", "", "Please enter a category."},
      {"Somebody New", "Transfer:Checking 1234", "5", "", "",
       "The category cannot be the same as the source account. Please choose another category."},
      {"somebody new", "food", "", "", "", "Please enter the transaction's amount."},
      {"somebody new", "food", "(2+3", "", "", "Please enter the transaction's amount."},
      {"somebody new", "food", "", "5", "PRINT CHECK",
       "The 'Print Check' option in the 'Number' field can be selected only for Debits. You have specified a Credit "
       "instead."},
  };
  const int64_t count = Rows(*file, "Transactions").size();
  for (const auto& c : cases) {
    const auto window = New();
    window->Panel->PayeeCombo->SetText(c.Payee);
    window->Panel->CategoryCombo->SetText(c.Category);
    window->Panel->DebitField->SetText(c.Debit);
    window->Panel->CreditField->SetText(c.Credit);
    window->Panel->NumberField->SetText(c.Number);
    // The answer has to be waiting before the button is pushed, since the message holds up the
    // push until someone replies.
    Drive::WhenMessage("OK");
    window->Panel->RecordButtonsContainer1->AddMoreButton->Push();
    EXPECT_EQ(Drive::LastMessage(), c.Message);
    // A refusal leaves the result at Cancelled and the window open, so the user can correct the
    // entry.
    EXPECT_EQ(window->ButtonResult, ButtonResultWindow::Cancelled);
    EXPECT_FALSE(window->IsClosed());
  }
  EXPECT_EQ(Rows(*file, "Transactions").size(), count);
  // The payee is created even though the category is then refused. Later cases write the name in
  // small letters and must find the same row; LIKE ignores case in SQLite, so a second one would
  // be counted here.
  EXPECT_EQ(Rows(*file, "Payees", "Name LIKE 'somebody new'").size(), 1) << "created at the first attempt only";
}

// A rate is the target currency's rate divided by the source's, which for dollars is 1: 0.8 for
// Travel and 0.5 for London. A rate typed by the user is remembered for its currencies, so it
// disappears with them and returns with them.
TEST_F(TransactionEntry, ProposesTheRateOfATransfer) {
  file->SQLExecuteSafe("UPDATE Currencies SET Rate = 0.5 WHERE Code = 'GBP'");
  const int64_t pound = file->SQLSelectSafe("SELECT ID FROM Currencies WHERE Code = 'GBP'")->Field("ID").Integer();
  file.Add("Accounts", {{"Name", "London"}, {"Type", 0}, {"InitialBalance", 0}, {"CurrencyID", pound}});

  const auto window = New();
  TransactionContainer& panel = *window->Panel;
  EXPECT_FALSE(panel.RateField->Visible());
  // The credit field moves 68 to the left, from 301 to 233, to make room for the rate, and the
  // move must follow the rate field's visibility.
  EXPECT_EQ(panel.CreditField->Left(), 301);
  Choose(panel.CategoryCombo, "Transfer:Travel");
  EXPECT_TRUE(panel.RateField->Visible());
  EXPECT_EQ(panel.CreditField->Left(), 233);
  EXPECT_EQ(panel.RateField->Text(), "0.8");
  Choose(panel.CategoryCombo, "Food");
  EXPECT_FALSE(panel.RateField->Visible());
  Choose(panel.CategoryCombo, "Transfer:London");
  EXPECT_EQ(panel.RateField->Text(), "0.5");
  panel.RateField->SetText("0.6");
  Choose(panel.CategoryCombo, "Food");
  Choose(panel.CategoryCombo, "Transfer:London");
  EXPECT_EQ(panel.RateField->Text(), "0.6") << "what was typed stays";
  Choose(panel.CategoryCombo, "Transfer:Travel");
  EXPECT_EQ(panel.RateField->Text(), "0.8") << "but not for other currencies";
  Choose(panel.CategoryCombo, "Transfer:London");
  EXPECT_EQ(panel.RateField->Text(), "0.6") << "and comes back with them";

  panel.PayeeCombo->SetText("Müller");
  panel.DebitField->SetText("100");
  window->Show();
  // A text without a number, a negative one and a division by zero all end in the same message,
  // and the window stays open for the next try.
  for (const char* text : {"none", "-1.1", "1/0"}) {
    panel.RateField->SetFocus();
    panel.RateField->SelectAll();
    Drive::Type(text);
    Drive::WhenMessage("OK");
    Drive::Press(Qt::Key_Return);
    EXPECT_EQ(Drive::LastMessage(), "Please enter a rate greater than 0.") << text;
  }
  // The last refusal left the focus in this field, so selecting its text is enough for the new sum
  // to replace it. 1/0.8 is 1.25.
  panel.RateField->SelectAll();
  Drive::Type("1/0.8");
  Drive::Press(Qt::Key_Return);  // works it out
  Drive::Press(Qt::Key_Return);  // records
  EXPECT_EQ(Read(*file, "Transactions", Last(), "Withdrawal, Rate"), "100 1.25");
}

// 0.95 is deliberately not the 0.8 that the currencies would give, so a rate worked out afresh
// can't pass for the stored one.
TEST_F(TransactionEntry, AStoredRateSurvivesTheWayThroughOtherAccounts) {
  file->SQLExecuteSafe("UPDATE Currencies SET Rate = 0.5 WHERE Code = 'GBP'");
  const int64_t pound = file->SQLSelectSafe("SELECT ID FROM Currencies WHERE Code = 'GBP'")->Field("ID").Integer();
  file.Add("Accounts", {{"Name", "London"}, {"Type", 0}, {"InitialBalance", 0}, {"CurrencyID", pound}});
  file->SQLExecuteSafe("UPDATE Transactions SET PayeeID = ?, Rate = 0.95 WHERE ID = ?", {file.Mueller, file.ToTravel});
  // The split's transfer to Savings becomes one to Travel, which gives one line of the split a
  // rate that can get lost.
  file->SQLExecuteSafe("UPDATE Splits SET CategoryID = ?, Rate = 0.95 WHERE CategoryID = ?",
                       {file.Travel, file.Savings});

  auto window = Open(file.ToTravel);
  Choose(window->Panel->CategoryCombo, "Transfer:London");
  EXPECT_EQ(window->Panel->RateField->Text(), "0.5");
  Choose(window->Panel->CategoryCombo, "Transfer:Travel");
  window->RecordButtonPush();
  EXPECT_EQ(Read(*file, "Transactions", file.ToTravel, "Rate"), "0.95");

  // The lines of a split too, whether the user only looks at them there or accepts them.
  for (const bool accepts : {false, true}) {
    // The window closes when it records, so each round opens a new one. The row in the file has
    // its 0.95 again by then, as the check at the end of the round shows.
    window = Open(file.Weekend);
    Choose(window->Panel->AccountPopup, "London");
    Drive::WhenModal<SplitsWindow>([&](SplitsWindow& splits) {
      // From London to Travel the rate is 0.8 / 0.5 = 1.6. Accepting the lines takes this value
      // over, and yet the return to Checking must bring back 0.95.
      EXPECT_EQ(splits.SplitList->Cell(2, 4), "1.6");
      OKCancelButtonsContainer& buttons = *splits.OKCancelButtonsContainer1;
      Drive::Click(accepts ? buttons.OKButton : buttons.CancelButton);
    });
    window->Panel->TSplitButton->Push();
    Choose(window->Panel->AccountPopup, "Checking 1234");
    window->RecordButtonPush();
    EXPECT_EQ(Rows(*file, "Splits", "Rate = 0.95").size(), 1) << accepts;
  }
}

// A mark followed by three digits can mean decimals or thousands, and the proposed rate decides:
// "1.125" becomes 1.125 next to 1.1 but 1125 next to 1100. The locale's own decimal mark leaves no
// doubt, so "1,125" in German stays 1.125 even next to 1100. A present rate of 1 gives no hint, so
// "22,300" keeps its usual English meaning although 22.3 would be nearer.
TEST_F(TransactionEntry, ReadsARateNearTheProposedOne) {
  struct {
    const char *System, *Typed;
    double Present, Rate;
  } const cases[] = {
      {"de_DE", "1.125", 1.1, 1.125},  {"de_DE", "1.125", 1100, 1125},
      {"de_DE", "1,125", 1100, 1.125}, {"en_US", "0,95", 0.9, 0.95},
      {"en_US", "1,125", 1.1, 1.125},  {"en_US", "22,300", 1, 22300}};  // a currency that never had a rate
  for (const auto& c : cases) {
    file->SQLExecuteSafe("UPDATE Currencies SET Rate = ? WHERE ID = ?", {c.Present, file.Euro});
    QLocale::setDefault(QLocale(QLatin1String(c.System)));
    CustomAmountField field;
    ColonLabel label;
    // TransferRate needs just a field and a label, so it is tested here without a window around
    // it.
    TransferRate rate(field, label);
    // Comes before the text is set, because it supplies the proposed rate that the typed one is
    // measured against.
    rate.ShowFor(file.Checking, file.Travel);
    field.SetText(c.Typed);
    EXPECT_EQ(rate.Rate(), c.Rate) << c.System << ' ' << c.Typed;
  }
  QLocale::setDefault(QLocale::system());
}

// A missing rate is not filled in when something else is edited. Once the account changes, the
// transfer is a new one in this respect: from dollars in Savings to euros in Travel it gets 0.8.
TEST_F(TransactionEntry, ATransferWithoutARateStaysSo) {
  file->SQLExecuteSafe("UPDATE Transactions SET PayeeID = ?, Rate = NULL WHERE ID = ?", {file.Mueller, file.ToTravel});
  auto window = Open(file.ToTravel);
  window->Panel->MemoField->SetText("tram");
  window->RecordButtonPush();
  EXPECT_EQ(Read(*file, "Transactions", file.ToTravel, "Memo, Rate"), "tram -");

  window = Open(file.ToTravel);
  Choose(window->Panel->AccountPopup, "Savings");
  window->RecordButtonPush();
  EXPECT_EQ(Read(*file, "Transactions", file.ToTravel, "AccountID, Rate"), QString("%1 0.8").arg(file.Savings));
}

// What counts is the stored rate, not what the currencies would suggest. NULL counts as 1 and is
// shown so; a stored 0 is shown but replaced by 0.8 on saving; and 0.8 remains visible and in
// force even when both accounts are in dollars.
TEST_F(TransactionEntry, ShowsTheRateThatCountsAndLetsItBeCorrected) {
  const struct {
    int64_t Currency;  // of the account that gets the money, chosen after the transfer was made
    Variant Stored;
    const char *Shown, *Typed, *Saved;
  } cases[] = {{file.Euro, {}, "1", "0.8", "0.8"},
               {file.Euro, 0, "0", "", "0.8"},
               {file.Dollar, 0.8, "0.8", "", "0.8"},
               {file.Dollar, 0.8, "0.8", "1", "1"}};
  for (const auto& c : cases) {
    file->SQLExecuteSafe("UPDATE Accounts SET CurrencyID = ? WHERE ID = ?", {c.Currency, file.Travel});
    file->SQLExecuteSafe("UPDATE Transactions SET PayeeID = ?, Rate = ? WHERE ID = ?",
                         {file.Mueller, c.Stored, file.ToTravel});
    const auto window = Open(file.ToTravel);
    window->Show();
    // Passing through both fields without typing must leave the rate as it was stored.
    window->Panel->CategoryCombo->SetFocus();
    window->Panel->RateField->SetFocus();
    EXPECT_TRUE(window->Panel->RateField->Visible());
    EXPECT_EQ(window->Panel->RateField->Text(), c.Shown);
    // An empty text in the table means that the field isn't touched, not that it is emptied.
    if (*c.Typed) window->Panel->RateField->SetText(c.Typed);
    window->RecordButtonPush();
    EXPECT_EQ(Read(*file, "Transactions", file.ToTravel, "Rate"), c.Saved);
  }
}

// A transaction has a withdrawal or a deposit, so typing into one field empties the other. The
// loop tries it in both directions.
TEST_F(TransactionEntry, KeepsOneOfTheTwoAmounts) {
  const auto window = New();
  window->Show();
  CustomAmountField &debit = *window->Panel->DebitField, &credit = *window->Panel->CreditField;
  for (const auto& [field, other] : {std::pair(&debit, &credit), std::pair(&credit, &debit)}) {
    other->SetText("5.00");
    field->SetFocus();
    Drive::Type("6");
    EXPECT_EQ(other->Text(), "");
  }
}

// Edits in the splits window are kept in memory until the transaction itself is recorded. The
// second line survives with its id and all its columns, and the new one is added after it.
TEST_F(TransactionEntry, ASplitReachesTheFileWithItsTransaction) {
  const QString own = "TransactionID = " + QString::number(file.Weekend);
  const QStringList lines = Rows(*file, "Splits", own);
  Drive::WhenModal<TransactionWindow>([](TransactionWindow& window) {
    Drive::WhenModal<SplitsWindow>([](SplitsWindow& splits) {
      for (const int64_t row : {0, 2}) splits.SplitList->SetSelected(row, true);
      Drive::WhenMessage("Yes");
      Drive::Click(splits.SDeleteButton);
      splits.Fields->SCategoryCombo->SetFocus();
      // The second tab skips the debit, so the 15 goes into the credit field.
      Drive::Type("Salary\t\t15\t");
      Drive::Click(splits.OKCancelButtonsContainer1->OKButton);
    });
    Drive::Click(window.Panel->TSplitButton);
    Drive::Press(Qt::Key_Return);
  });
  UI::OpenItemWindow(UI::Item::Transaction, Entry::Stored(*file, file.Weekend));
  const QStringList now = Rows(*file, "Splits", own);
  // Stops the test here if a line is missing, because the next checks index into the list.
  ASSERT_EQ(now.size(), 2);
  EXPECT_EQ(now[0], lines[1]);
  // Each row's text begins with its id, which is cut out at the first comma to look up the new
  // line.
  EXPECT_EQ(Read(*file, "Splits", now[1].section(',', 0, 0).toLongLong(), "CategoryID, Withdrawal, Deposit, Rate"),
            QString("%1 - 15 -").arg(file.Salary));
  // The remaining line is a withdrawal of 30 and the new one a deposit of 15, so the total is a
  // withdrawal of 15.
  EXPECT_EQ(Read(*file, "Transactions", file.Weekend, "Withdrawal, Deposit"), "15 -");

  // What came from a bank without a category is a split like any other.
  file->SQLExecuteSafe("UPDATE Transactions SET CategoryID = -1 WHERE ID = ?", {file.Shopping});
  const auto window = Open(file.Shopping);
  Drive::WhenModal<SplitsWindow>([](SplitsWindow& splits) {
    Drive::Type("Food\t50\t");
    Drive::Click(splits.SAddButton);
    // The second line isn't added with the button; OK has to take it over as well. 50 + 34.35
    // gives 84.35, and the -1 gives way to NULL, the mark of a split.
    Drive::Type("Salary\t34.35\t");
    Drive::Click(splits.OKCancelButtonsContainer1->OKButton);
  });
  window->Panel->TSplitButton->Push();
  window->RecordButtonPush();
  EXPECT_EQ(Read(*file, "Transactions", file.Shopping, "CategoryID, Withdrawal"), "- 84.35");
}

// The third line of this split is a transfer to Savings. Moving the whole transaction there would
// make it a transfer from an account to itself, so the check has to look into the lines too.
TEST_F(TransactionEntry, TheLinesOfASplitFollowItsAccount) {
  const auto window = Open(file.Weekend);
  Choose(window->Panel->AccountPopup, "Savings");
  Drive::WhenMessage("OK");
  window->RecordButtonPush();
  EXPECT_EQ(Drive::LastMessage(),
            "The category cannot be the same as the source account. Please choose another category.");
  EXPECT_FALSE(window->IsClosed());

  Choose(window->Panel->AccountPopup, "Travel");
  window->RecordButtonPush();
  EXPECT_TRUE(window->IsClosed());
  // Travel held 80 and pays all of the 120. The line of 20 is in euros now and reaches Savings as
  // 20 / 0.8 = 25 dollars, so the rate was worked out again for the new account.
  EXPECT_EQ(file->GetAccountBalance(file.Travel), Currency(80 - 120));
  EXPECT_EQ(file->GetAccountBalance(file.Savings), Currency(5300 + 25)) << "20 euros are 25 dollars";
}

TEST_F(TransactionEntry, OnlyWholeYenGetIntoAYenAccount) {
  // Taking away the decimals of the euro, the currency of Travel, makes it behave like the yen.
  file->SQLExecuteSafe("UPDATE Currencies SET Decimals = 0 WHERE ID = ?", {file.Euro});
  auto window = Make<TransactionWindow>(UI::ItemOptions{.AccountId = file.Travel});
  window->Show();
  Drive::WhenModal<SplitsWindow>([](SplitsWindow& splits) {
    Drive::Type("Food\t1000/3\t");
    Drive::Click(splits.SAddButton);
    Drive::Type("Salary\t2000/3");
    Drive::Click(splits.OKCancelButtonsContainer1->OKButton);  // without leaving the field
  });
  window->Panel->TSplitButton->Push();
  window->Panel->PayeeCombo->SetText("Müller");
  window->RecordButtonPush();
  // The inner query refers to the row that Read selects, so the total and its lines are compared
  // in one text.
  const QString sum = "(SELECT group_concat(Withdrawal) FROM Splits WHERE TransactionID = Transactions.ID)";
  // 333.33 and 666.67 become 333 and 667, which add up to the total of 1000.
  EXPECT_EQ(Read(*file, "Transactions", Last(), "Withdrawal, " + sum), "1000 333.0,667.0");

  // What comes from an account with cents is rounded line by line.
  file->SQLExecuteSafe("UPDATE Splits SET Withdrawal = Withdrawal + 0.5 WHERE TransactionID = ?", {file.Weekend});
  window = Open(file.Weekend);
  Choose(window->Panel->AccountPopup, "Travel");
  window->RecordButtonPush();
  // The lines are now 70.5, 30.5 and 20.5 and become 71, 31 and 21, which makes 123. Rounding the
  // sum of 121.5 instead would give 122, and the total wouldn't match its lines.
  EXPECT_EQ(Read(*file, "Transactions", file.Weekend, "Withdrawal, " + sum), "123 71.0,31.0,21.0");
  window = New();
  window->Panel->PayeeCombo->SetText("Müller");
  Choose(window->Panel->CategoryCombo, "Food");
  // Entered while the account still has cents; the rounding to 11 has to happen because of the
  // later change of account.
  window->Panel->DebitField->SetText("10.5");
  Choose(window->Panel->AccountPopup, "Travel");
  window->RecordButtonPush();
  EXPECT_EQ(Read(*file, "Transactions", Last(), "Withdrawal"), "11");
}

// The window stays open while rows are deleted and added behind its back. What was chosen earlier
// must be looked up again on recording, and the lists for completion must show the present state.
TEST_F(TransactionEntry, KnowsWhatWasDeletedMeanwhile) {
  // Type 10 with Expense makes this row a category, while the one below is an account: both live
  // in the same table.
  const int64_t pets = file.Add("Accounts", {{"Name", "Pets"}, {"Type", 10}, {"Expense", true}});
  const int64_t trip = file.Add("Accounts", {{"Name", "Trip"}, {"Type", 0}, {"InitialBalance", 0}});
  const auto window = Make<TransactionWindow>(UI::ItemOptions{.AccountId = trip});
  TransactionContainer& panel = *window->Panel;
  Choose(panel.PayeeCombo, "Müller");
  Choose(panel.CategoryCombo, "Pets");
  panel.DebitField->SetText("5");
  file->SQLExecuteSafe("DELETE FROM Payees WHERE ID = ?", {file.Mueller});
  file->SQLExecuteSafe("DELETE FROM Accounts WHERE ID IN (?, ?)", {pets, trip});

  // Declining the new category ends the attempt, so the window is still there for the steps that
  // follow.
  Drive::WhenMessage("No");
  window->RecordButtonPush();
  EXPECT_EQ(Drive::LastMessage(), "That category does not exist, would you like to add it now?");
  const int64_t cash = file.Add("Accounts", {{"Name", "Cash"}, {"Type", 0}, {"InitialBalance", 0}});
  file.Add("Payees", {{"Name", "Smythe"}});
  window->Show();
  panel.PayeeCombo->SetFocus();
  panel.PayeeCombo->SelectAll();
  Drive::Type("smy");
  EXPECT_EQ(panel.PayeeCombo->Text(), "Smythe") << "and what was added";
  Choose(panel.PayeeCombo, "Müller");
  panel.CategoryCombo->SetFocus();
  Drive::Type("transfer:ca");
  EXPECT_EQ(panel.CategoryCombo->Text(), "Transfer:Cash");
  file->SQLExecuteSafe("DELETE FROM Accounts WHERE ID = ?", {cash});
  Drive::WhenMessage("OK");
  window->RecordButtonPush();
  // For a transfer there is no offer to add the name, as there was for Pets. The user has to
  // choose something else.
  EXPECT_EQ(Drive::LastMessage(), "There is no account 'Cash'. Please choose another category or account.");

  Choose(panel.CategoryCombo, "Food");
  Drive::WhenMessage("OK");
  window->RecordButtonPush();
  // The account has been gone since the first attempt, but it is reported only now, because the
  // category is checked before it.
  EXPECT_EQ(Drive::LastMessage(), "The account of this transaction has been deleted. Please choose another account.");
  Choose(panel.AccountPopup, "Savings");
  window->RecordButtonPush();
  EXPECT_TRUE(window->IsClosed());
  // Müller was deleted under his old id, so the expected one is looked up by name.
  EXPECT_EQ(Read(*file, "Transactions", Last(), "AccountID, PayeeID, CategoryID"),
            QString("%1 %2 %3").arg(file.Savings).arg(file->GetPayeeID("Müller")).arg(file.Food));
}

// The investment account is refused as a typed category, yet a stored transfer with it has to
// remain editable.
TEST_F(TransactionEntry, ATransferWithTheBrokerIsEnteredThere) {
  const int64_t stored = file.Add("Transactions", {{"AccountID", file.Checking},
                                                   {"PayeeID", file.Grocer},
                                                   {"CategoryID", file.Broker},
                                                   {"TransactionDate", Date(2016, 4, 1)},
                                                   {"Withdrawal", 5}});
  const auto window = Open(stored);
  TransactionContainer& panel = *window->Panel;
  const auto refusal = [&](const char* category, const char* answer) {
    // Clears the choice in the list first, so that the text is judged as typed and not by the row
    // that was selected before.
    panel.CategoryCombo->SetListIndex(-1);
    panel.CategoryCombo->SetText(category);
    Drive::WhenMessage(answer);
    window->RecordButtonPush();
    return Drive::LastMessage();
  };
  EXPECT_TRUE(refusal("broker", "OK").startsWith("'Broker' is an investment account."));
  // Only a full match, whatever its case, means the account. "Brokerage" merely begins like it and
  // is an unknown category like any other.
  EXPECT_EQ(refusal("Brokerage", "No"), "That category does not exist, would you like to add it now?");
  EXPECT_EQ(refusal("savings", "No"),
            "'Savings' is an account. To move money there, enter 'Transfer:Savings'. Would you like to add a category "
            "'savings' all the same?");
  Choose(panel.CategoryCombo, "Transfer:Broker");
  window->RecordButtonPush();
  EXPECT_TRUE(window->IsClosed()) << "what is stored can be saved again";
}

// Total and category follow from the lines, so these fields are locked and can be changed only
// through the splits window.
TEST_F(TransactionEntry, ShowsASplitByItsTotal) {
  const auto window = Open(file.Weekend);
  const TransactionContainer& panel = *window->Panel;
  EXPECT_EQ(window->Title(), "Edit Transaction");
  EXPECT_EQ(panel.CategoryCombo->Text(), "Split");
  EXPECT_EQ(panel.DebitField->Text(), "120.00");
  EXPECT_EQ(panel.CreditField->Text(), "");
  EXPECT_FALSE(panel.CategoryCombo->Enabled() || panel.DebitField->Enabled() || panel.CreditField->Enabled());
}

TEST_F(TransactionEntry, AFailureLeavesNothingHalfWritten) {
  Errors errors;
  // The trigger breaks the step that updates the account. ABORT undoes just the statement it
  // stops, so an already inserted transaction would remain unless the whole recording is rolled
  // back.
  file->SQLExecuteSafe("CREATE TRIGGER Stop BEFORE UPDATE ON Accounts BEGIN SELECT RAISE(ABORT, 'no'); END");
  const QStringList before = Rows(*file, "Transactions");
  const auto window = New();
  window->Panel->PayeeCombo->SetText("Green Grocer");
  window->Panel->DebitField->SetText("5");
  window->RecordButtonPush();
  EXPECT_EQ(errors.Messages.size(), 1);
  EXPECT_EQ(Rows(*file, "Transactions"), before);
  EXPECT_FALSE(window->IsClosed());

  file->SQLExecuteSafe("DROP TRIGGER Stop");
  // The same window tries again after the failure, and exactly one row is added, so nothing of the
  // first attempt is left in the window or the file.
  window->RecordButtonPush();
  EXPECT_EQ(window->ButtonResult, ButtonResultWindow::Saved);
  EXPECT_EQ(Rows(*file, "Transactions").size(), before.size() + 1);

  // A split is written whole or not at all.
  const int64_t reminder = file.Add("Reminders", {{"Description", "Weekend"},
                                                  {"ReminderDate", Date(2016, 3, 31)},
                                                  {"TransactionReminder", true},
                                                  {"AccountID", file.Checking},
                                                  {"PayeeID", file.Grocer},
                                                  {"Withdrawal", 3}});
  for (const double part : {1, 2})
    file.Add("Splits", {{"ReminderID", reminder}, {"CategoryID", file.Food}, {"Withdrawal", part}});
  // Lets the line of 1 through and stops the line of 2, so the failure comes in the middle of the
  // split.
  file->SQLExecuteSafe(
      "CREATE TRIGGER Stop BEFORE INSERT ON Splits WHEN NEW.Withdrawal = 2 BEGIN SELECT RAISE(ABORT, 'no'); END");
  const QStringList entries = Rows(*file, "Transactions"), lines = Rows(*file, "Splits");
  const auto split = Make<TransactionWindow>(UI::ItemOptions{.ReminderId = reminder});
  split->RecordButtonPush();
  // The messages add up over the test: one from the first part and one from here.
  EXPECT_EQ(errors.Messages.size(), 2);
  EXPECT_EQ(Rows(*file, "Transactions"), entries);
  EXPECT_EQ(Rows(*file, "Splits"), lines);
}

// The same promise as above, for the data that comes with the program. There is no fixture here,
// so the test opens the database and sets it in App() itself.
TEST(DemoFileEntry, SavedUnchangedLeavesEveryByte) {
  QTemporaryDir folder;
  const FolderItem copy = FolderItem::FromPath(folder.filePath("Demo.qmd"));
  // Works on a copy in a temporary folder, because recording writes to the file. The folder is
  // deleted when the test ends.
  ASSERT_TRUE(FolderItem::ProgramFolder().Child("Tallywicke 2016 Resources").Child("Demo Database.qmd").CopyTo(copy));
  const Ref<Data::Database> database = Data::Database::LoadDatabase(copy);
  App().MainDatabase = database;
  const QStringList before = Rows(*database, "Transactions"), lines = Rows(*database, "Splits");
  for (auto row = database->SQLSelectSafe("SELECT ID FROM Transactions WHERE IFNULL(InvestmentTransaction, 0) = 0");
       !row->AtEnd(); row->MoveNext()) {
    const auto window = Make<TransactionWindow>(Entry::Stored(*database, row->Field("ID").Integer()));
    window->RecordButtonPush();
    EXPECT_EQ(window->ButtonResult, ButtonResultWindow::Saved);
  }
  EXPECT_EQ(Rows(*database, "Transactions"), before);
  EXPECT_EQ(Rows(*database, "Splits"), lines);
  // App() outlives the test and must not hold on to a database whose folder is about to be
  // removed.
  App().MainDatabase = nullptr;
}
