// Finding a transaction again, from the Edit menu to its entry.
#include "find/FindWindow.h"

#include <gtest/gtest.h>

#include "controls/PopupRows.h"
#include "printing/Paper.h"
#include "support/Program.h"
#include "transactions/TransactionWindow.h"

namespace {

// Drives the Find window as a user would and checks what it lists. The constructor presses Ctrl+F
// in a fresh program and keeps the window that comes to the front; the destructor closes it while
// program, a member, still exists. A test then sets check boxes and fields, starts the search with
// PressFind, and reads the rows of TxList, whose tags hold transaction IDs. A window that a test
// opens with OpenAnother has to be closed by that test.
class Find : public testing::Test {
 protected:
  Find() { window = OpenAnother(); }
  ~Find() override { window->Close(); }

  static Ref<FindWindow> OpenAnother() {
    Drive::Press(Qt::Key_F, Qt::ControlModifier);
    return App().FrontWindow().As<FindWindow>();
  }
  void PressFind() { Drive::Click(window->OKCancelButtonsContainer1->OKButton); }
  // Without the date, which each country writes in its own way.
  QString Row(int64_t row) {
    QStringList cells;
    for (int64_t column = 1; column < window->TxList->ColumnCount(); ++column)
      cells += window->TxList->Cell(row, column);
    return cells.join('|');
  }
  QStringList Rows() {
    QStringList rows;
    for (int64_t row = 0; row < window->TxList->ListCount(); ++row) rows += Row(row);
    return rows;
  }
  QString Refusal() {
    Drive::WhenMessage("OK");
    PressFind();
    return Drive::LastMessage();
  }

  Program program;
  // This refers into program, so program has to be declared before it.
  DataFile& file = program.File;
  Ref<FindWindow> window;
};

TEST_F(Find, OffersWhatTheFileHolds) {
  // The numbers are one text with a line for each. Both kinds of line end must split it, and the
  // one behind 101 leaves an empty row, which gives 102|101| below. The window is opened after
  // this change, so that its list is filled from the new text.
  file->SQLExecuteSafe("UPDATE BrivaneQuillmarsh SET NumberItems = ?", {"102\r\n101\n"});
  const Ref<FindWindow> other = OpenAnother();
  ASSERT_NE(other.Get(), window.Get()) << "each command opens a window of its own";
  QStringList numbers;
  for (int64_t row = 0; row < other->NumberCombo->ListCount(); ++row) numbers += other->NumberCombo->List(row);
  EXPECT_EQ(numbers.join('|'), "102|101|");
  EXPECT_EQ(other->NumberCombo->Text(), "");
  EXPECT_EQ(other->PayeeCombo->Text(), "Acme Works");
  EXPECT_EQ(other->CategoryCombo->Text(), "Checking 1234");
  EXPECT_EQ(other->CategoryCombo->ListIndex(), 0);
  EXPECT_EQ(UI::GetPopupRowFromTag(*other->CategoryCombo, file.Broker), -1);

  EXPECT_FALSE(other->AmountField1->Enabled());
  Drive::Click(other->AmountCheck);
  for (Control* control : std::initializer_list<Control*>{other->AmountField1, other->AmountField2, other->TypePopup})
    EXPECT_TRUE(control->Enabled());
  EXPECT_FALSE(window->AmountField1->Enabled());
  // Escape does not close this window, so the test does it; the destructor closes only the first
  // one.
  Drive::Press(Qt::Key_Escape);
  EXPECT_FALSE(other->IsClosed());
  other->Close();
}

TEST_F(Find, EveryCriterionMustHold) {
  const auto add = [&](int64_t day, const char* number, const char* memo, double deposit) {
    return file.Add("Transactions", {{"AccountID", file.Savings},
                                     {"TransactionDate", Date(2016, 4, day)},
                                     {"CategoryID", file.Salary},
                                     {"Number", number},
                                     {"Memo", memo},
                                     {"Deposit", deposit}});
  };
  // joe and sale differ in the number, abc against ABC1, so a search for ABC must match whole
  // numbers whatever their case. sale has a deposit of 0 for the searches about zero amounts, and
  // bare lacks date, number, memo and category.
  const int64_t joe = add(1, "abc", "Joe's where and when", 12.5), sale = add(2, "ABC1", "50% off \"cheese\"", 0),
                bare = file.Add("Transactions", {{"AccountID", file.Savings}, {"Deposit", 7}});

  using Ask = std::function<void(FindWindow&)>;
  const auto amounts = [](const char* type, const char* from, const char* to) -> Ask {
    return [=](FindWindow& find) {
      find.AmountCheck->SetValue(true);
      // QString makes this a comparison of the texts; two char pointers would be compared by
      // address.
      find.TypePopup->SetListIndex(type == QString("Debit") ? 0 : 1);
      find.AmountField1->SetText(from);
      find.AmountField2->SetText(to);
    };
  };
  const auto days = [](const Date& start, const Date& end) -> Ask {
    return [=](FindWindow& find) {
      find.DateCheck->SetValue(true);
      find.StartDate->SetDateValue(start);
      find.EndDate->SetDateValue(end);
    };
  };
  // Pointers to members let one function build the criterion for each pair of check box and field;
  // field is auto because the memo field and the combo boxes differ in type.
  const auto text = [](ColonCheckBox* FindWindow::*check, auto field, const char* typed) -> Ask {
    return [=](FindWindow& find) {
      (find.*check)->SetValue(true);
      (find.*field)->SetText(typed);
    };
  };
  const auto memo = [&](const char* typed) { return text(&FindWindow::MemoCheck, &FindWindow::MemoField, typed); };
  const auto number = [&](const char* typed) {
    return text(&FindWindow::NumberCheck, &FindWindow::NumberCombo, typed);
  };
  const auto payee = [&](const char* typed) { return text(&FindWindow::PayeeCheck, &FindWindow::PayeeCombo, typed); };
  const auto category = [&](const char* typed) {
    return text(&FindWindow::CategoryCheck, &FindWindow::CategoryCombo, typed);
  };

  // Found is a multiset because a split is listed once for each of its lines that fits: from 20 to
  // 70 Weekend comes three times, though its total of 120 lies outside. An empty start of the
  // range leaves zero amounts out, so up to 12.50 finds 12.50 and 7, while 0 to 0 finds sale
  // alone. Quotes, apostrophes and % are looked for as written.
  const struct {
    const char* Name;
    std::vector<Ask> Asked;
    std::multiset<int64_t> Found;
  } cases[] = {
      {"one day", {days(Date(2016, 3, 2), Date(2016, 3, 2))}, {file.Shopping}},
      {"years typed short", {days(Date(16, 3, 1), Date(16, 3, 2))}, {file.Pay, file.Shopping}},
      {"an amount alone", {amounts("Debit", "84.35", "")}, {file.Shopping}},
      {"an amount with the other decimal mark", {amounts("Credit", "12,5", "")}, {joe}},
      {"a sum", {amounts("Credit", "10+2", "13")}, {joe}},
      {"no zero amounts from 0 on", {amounts("Credit", "", "12.50")}, {joe, bare}},
      {"zero amounts", {amounts("Credit", "0", "0")}, {sale}},
      {"lines by their own amounts",
       {amounts("Debit", "20", "70")},
       {file.Dinner, file.Weekend, file.Weekend, file.Weekend}},
      {"a number", {number(" ABC ")}, {joe}},
      {"a payee", {payee("müller")}, {file.Weekend, file.Dinner}},
      {"a category with its subcategories",
       {category("Food")},
       {file.Shopping, file.Dinner, file.Weekend, file.Weekend}},
      {"transfers", {category("Savings")}, {file.ToSavings, file.Weekend}},
      {"an apostrophe", {memo("joe's WHERE and")}, {joe}},
      {"quotes", {memo("\"cheese\"")}, {sale}},
      {"wildcards", {memo("50% off")}, {sale}},
      {"a payee's lines in a category", {payee("Müller"), category("Food:Groceries")}, {file.Weekend}},
      {"everything of a line",
       {days(Date(2016, 3, 5), Date(2016, 3, 5)), amounts("Debit", "30", "30"), number(""), payee("Müller"), memo(""),
        category("Food:Dining Out")},
       {file.Weekend}},
      {"what contradicts itself", {payee("Green Grocer"), memo("cheese")}, {}},
  };
  for (const auto& [name, asked, found] : cases) {
    SCOPED_TRACE(name);
    // The cases share one window, so a box left checked would narrow the next search; the texts
    // may stay, since an unchecked field plays no part.
    for (ColonCheckBox* check : {window->DateCheck, window->AmountCheck, window->NumberCheck, window->PayeeCheck,
                                 window->MemoCheck, window->CategoryCheck})
      check->SetValue(false);
    for (const Ask& ask : asked) ask(*window);
    PressFind();
    std::multiset<int64_t> transactions;
    for (int64_t row = 0; row < window->TxList->ListCount(); ++row)
      transactions.insert(window->TxList->RowTag(row).Integer());
    EXPECT_EQ(transactions, found);
  }

  // Without a text every memo counts, but not a missing one.
  for (ColonCheckBox* check : {window->PayeeCheck, window->MemoCheck}) check->SetValue(check == window->MemoCheck);
  window->MemoField->SetText(" ");
  PressFind();
  EXPECT_EQ(window->TxList->ListCount(), 9);
}

TEST_F(Find, ShowsAmountsAsTheirAccountsDoAndTheTotalInTheBaseCurrency) {
  file.Add("Transactions", {{"AccountID", file.Travel},
                            {"TransactionDate", Date(2016, 3, 9)},
                            {"CategoryID", file.DiningOut},
                            {"Number", "1024"},
                            {"PayeeID", file.Mueller},
                            {"Withdrawal", 20},
                            {"Memo", "Soup"}});
  // The rate is in dollars for a euro: 40 at 1.25 are 50. In the search by payee 45.50, 25, 120
  // and 50 make 240.50.
  file.Add("Transactions", {{"AccountID", file.Travel},
                            {"TransactionDate", Date(2016, 3, 9)},
                            {"CategoryID", file.Checking},
                            {"PayeeID", file.Mueller},
                            {"Withdrawal", 40},
                            {"Rate", 1.25}});
  file->SQLExecuteSafe("UPDATE Splits SET Memo = 'Pizza' WHERE CategoryID = ?", {file.DiningOut});
  window->CategoryCheck->SetValue(true);
  window->CategoryCombo->SetText("Food:Dining Out");
  PressFind();
  EXPECT_EQ(Rows().join('\n'),
            "|Müller|Food:Dining Out|$ -45.50||Visa\n"
            "1024|Müller|Food:Dining Out|€ -20.00|Soup|Travel\n"
            "|Müller|Food:Dining Out|$ -30.00|Pizza|Checking 1234");
  EXPECT_EQ(window->TxList->Cell(0, 0), Date(2016, 3, 10).ShortText());
  Paper paper(true);
  paper.WhenPrinter();
  Drive::Press(Qt::Key_P, Qt::ControlModifier);
  EXPECT_TRUE(paper.Lines(1).value(2).contains("€ -20.00 Soup")) << paper.Lines(1).join('\n');
  EXPECT_EQ(window->TotalText->Text(), "Total:$ -100.50");  // 20 euros are 25 dollars

  window->CategoryCheck->SetValue(false);
  window->PayeeCheck->SetValue(true);
  window->PayeeCombo->SetText("Müller");
  PressFind();
  EXPECT_EQ(window->TotalText->Text(), "Total:$ -240.50");
  // A search by payee fits the transaction as a whole, so it is listed once with the word Split
  // and its total of 120 instead of line by line.
  EXPECT_EQ(Row(3), "|Müller|Split|$ -120.00|Family visit|Checking 1234");
  window->TxList->SetSortDirection(FoundListBox::AmountColumn, ListBox::Ascending);
  window->TxList->PressHeader(FoundListBox::AmountColumn);
  EXPECT_EQ(window->TxList->Cell(2, FoundListBox::AmountColumn), "€ -40.00");

  window->PayeeCombo->SetText("Green Grocer");
  window->NumberCheck->SetValue(true);
  window->NumberCombo->SetText("nowhere");
  PressFind();
  EXPECT_EQ(window->TxList->ListCount(), 0);
  EXPECT_EQ(window->TotalText->Text(), "Total:$ 0.00");
}

TEST_F(Find, TellsWhatIsWrongAndKeepsTheListAsItWas) {
  window->DateCheck->SetValue(true);
  window->StartDate->SetDateValue(Date(2016, 3, 1));
  PressFind();
  const int64_t found = window->TxList->ListCount();
  EXPECT_GT(found, 0);

  window->DateCheck->SetValue(false);
  EXPECT_EQ(Refusal(),
            "You must specify at least one search criterion. Please check your search settings and try again.");
  // The mistakes pile up from here: the amounts stay wrong while a wrong period is added, then an
  // unknown payee and an unknown category. As the newest one is reported each time, the window has
  // to test the category first, then the payee, the period and the amounts.
  window->AmountCheck->SetValue(true);
  window->AmountField1->SetText("10");
  window->AmountField2->SetText("5");
  EXPECT_EQ(
      Refusal(),
      "The amount start range cannot be greater than the amount end range. Please change the amount start range.");
  EXPECT_TRUE(window->AmountField1->HasFocus());
  window->DateCheck->SetValue(true);
  window->EndDate->SetDateValue(Date(2016, 2, 29));
  EXPECT_EQ(Refusal(),
            "The period end date cannot be before the period start date. Please change the period end date.");
  EXPECT_TRUE(window->EndDate->HasFocus());
  window->PayeeCheck->SetValue(true);
  window->PayeeCombo->SetText("Nobody");
  EXPECT_EQ(Refusal(), "Please select a payee");
  window->CategoryCheck->SetValue(true);
  window->CategoryCombo->SetText("Nothing");
  EXPECT_EQ(Refusal(), "Please select a category");
  EXPECT_EQ(window->TxList->ListCount(), found);
}

TEST_F(Find, AmountsAreTidiedInAllDecimalsThatTheAccountsHave) {
  const auto typed = [&](const QString& text) {
    window->AmountCheck->SetValue(true);
    // The field needs the focus first, so that it loses it when AmountField2 gets it; leaving the
    // field is what sets off the tidying.
    window->AmountField1->SetFocus();
    window->AmountField1->SetText(text);
    window->AmountField2->SetFocus();
    Drive::Settle();
    return window->AmountField1->Text();
  };
  // The -5 loses its sign, a sum is worked out, an empty field stays empty instead of turning into
  // 0, and the comma of thousands goes.
  for (const auto& [text, tidied] : {std::pair{"-5", "5.00"}, {"10+5", "15.00"}, {"", ""}, {"1,234.5", "1234.50"}})
    EXPECT_EQ(typed(text), tidied);
  App().MainDatabase->BaseDecimalPlaces = 0;
  EXPECT_EQ(typed("12.5"), "12.50") << "there are euros too";
  // With no currency left that has decimals, and none in the base currency either, the amount is
  // shown whole.
  file->SQLExecuteSafe("UPDATE Currencies SET Decimals = 0");
  EXPECT_EQ(typed("7"), "7");
}

TEST_F(Find, ADoubleClickOpensTheTransaction) {
  program.Choose("Checking");
  window->CategoryCheck->SetValue(true);
  window->CategoryCombo->SetText("Food:Groceries");
  PressFind();
  ASSERT_EQ(window->TxList->RowTag(0), Variant(file.Weekend)) << "found by a line";

  window->Show();  // the click in the side list has brought the program in front
  // The row stands for the line in Food:Groceries, but the entry opens with the whole transaction,
  // 120 in all.
  Drive::WhenModal<TransactionWindow>([](TransactionWindow& entry) {
    EXPECT_EQ(entry.Panel->DebitField->Text(), "120.00");
    Drive::CloseByUser(entry);
  });
  Drive::DoubleClickCell(window->TxList, 0);

  // While this entry is open, a second window finds the same transaction and double-clicks it;
  // that must bring the open entry to the front, not make a second one. The loop picks the row by
  // its tag, so it does not depend on the order of the rows.
  Drive::WhenModal<TransactionWindow>([&](TransactionWindow& entry) {
    const Ref<FindWindow> other = OpenAnother();
    other->MemoCheck->SetValue(true);
    Drive::Click(other->OKCancelButtonsContainer1->OKButton);
    for (int64_t row = 0; row < other->TxList->ListCount(); ++row)
      if (other->TxList->RowTag(row) == file.Shopping) Drive::DoubleClickCell(other->TxList, row);
    EXPECT_EQ(App().FrontWindow(), &entry) << "it is open already";
    other->Close();
    entry.Panel->DebitField->SetText("80");
    entry.RecordButtonPush();
  });
  Drive::DoubleClickCell(window->TxList, 1);
  EXPECT_EQ(file->GetAccountBalance(file.Checking), Currency(2900));
  EXPECT_TRUE(program.Rows().contains("Checking $ 2,900.00")) << program.Rows().join('\n');
  EXPECT_EQ(file->SQLSelectSafe("SELECT Status FROM Transactions WHERE ID = ?", {file.Shopping})->FieldAt(0).Integer(),
            1);
  EXPECT_EQ(window->TxList->Cell(1, FoundListBox::AmountColumn), "$ -84.35") << "as it was found";

  // Status 2 makes the program ask before it opens the entry; after No there must be no window,
  // and no handler is set up here that would close one.
  file->SQLExecuteSafe("UPDATE Transactions SET Status = 2 WHERE ID = ?", {file.Shopping});
  Drive::WhenMessage("No");
  Drive::DoubleClickCell(window->TxList, 1);  // opens nothing
  EXPECT_EQ(Drive::LastMessage(), "This transaction has been reconciled. Are you sure you want to continue?");

  // The row stays in the list, so its tag now names a transaction that no longer exists, and the
  // double click has to cope with that.
  file->SQLExecuteSafe("DELETE FROM Transactions WHERE ID = ?", {file.Shopping});
  Drive::DoubleClickCell(window->TxList, 1);  // opens nothing
}

}  // namespace
