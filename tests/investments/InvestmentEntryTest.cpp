// The entry of investment transactions: what it offers, reckons, refuses and stores, and what the accounts hold then.
#include <gtest/gtest.h>

#include "data/Deletes.h"
#include "data/InvestmentActions.h"
#include "investments/InlineInvestmentTransactionWindow.h"
#include "investments/InvestmentTransactionWindow.h"
#include "register/RegisterFill.h"
#include "register/RegisterPage.h"
#include "support/Errors.h"
#include "support/Program.h"
#include "transactions/Entry.h"

using Entry::Choose;
using Entry::Read;
using Entry::Rows;

namespace {

// Each test gets a fixture object of its own, and with it a new DataFile, so rows written or
// deleted in one test don't reach the next. Within a single test the rows do add up, and that is
// why several loops delete what they recorded before the next round.
class InvestmentEntry : public testing::Test {
 protected:
  void SetUp() override { App().CurrentAccountID = file.Broker; }
  // The default QLocale belongs to the whole process. Putting it back here, and not at the end of
  // a test body, also covers a test that a failed ASSERT ends early.
  void TearDown() override { QLocale::setDefault(QLocale::system()); }

  Ref<InvestmentTransactionWindow> New() {
    return Make<InvestmentTransactionWindow>(UI::ItemOptions{.AccountId = file.Broker});
  }
  Ref<InvestmentTransactionWindow> Open(int64_t id) {
    return Make<InvestmentTransactionWindow>(Entry::Stored(*file, id));
  }
  // Writes the row straight to the table, past the entry and its checks, so a test can start from
  // values that the entry itself would not produce. The extra columns go behind the defaults, so a
  // caller may name a default again, as one does with InvestmentID and TransactionDate.
  int64_t AddRow(int64_t action, DataFile::Columns more) {
    DataFile::Columns row = {{"AccountID", file.Broker},      {"TransactionDate", Date(2016, 4, 1)},
                             {"InvestmentTransaction", true}, {"InvestmentAction", action},
                             {"InvestmentID", file.Acme},     {"Memo", ""}};
    row.insert(row.end(), more.begin(), more.end());
    return file.Add("Transactions", row);
  }
  int64_t Last() { return App().LastAddedTransactionID; }

  // The dot gives the ids of the prepared rows (file.Broker, file.Acme), while the arrow and the
  // star reach the data file itself.
  DataFile file;
};

// Tab goes through every field and comes back to the first.
void WalkThrough(EntryPanel& panel) {
  // ASSERT_TRUE leaves just this function when it fails, and it compiles here because the function
  // returns void. The caller goes on with its next line.
  ASSERT_TRUE(Drive::WaitFor([&] { return panel.TransactionDate->HasFocus(); }));
  // The focus is on the date at the start, so the key must be pressed before the test of the loop.
  // A plain while loop would end without visiting a field.
  do Drive::Press(Qt::Key_Tab);
  while (!panel.TransactionDate->HasFocus());
}

}  // namespace

// Takes each action through entry at 100, correction to 50 and deletion, once alone and once with
// a transfer to Travel, and compares both balances with the starting ones after each step.
TEST_F(InvestmentEntry, EveryActionMovesWhatItSays) {
  using namespace Data::InvestmentAction;
  // What a total of 100 does to the broker's cash, alone and with the cash box abroad as the other account; and to
  // that, in its own money.
  const struct {
    int64_t Action;
    // Alone is the broker's change without a transfer; Broker and Travel are the two changes with
    // one. Travel's rate is 0.8, so a purchase for 100 paid from there takes 80 from Travel and
    // leaves the broker at 0. Withdrawal and Deposit move the broker's own cash, so there both
    // accounts change, with opposite signs.
    double Alone, Broker, Travel;
  } cases[] = {{Buy, -100, 0, -80},          {Sell, 100, 0, 80},       {Dividend, 100, 0, 80},
               {ReinvestDividend, 0, 0, 0},  {ShortSell, 100, 0, 80},  {CoverShort, -100, 0, -80},
               {Withdrawal, -100, -100, 80}, {Deposit, 100, 100, -80}, {MiscIncome, 100, 0, 80},
               {MiscExpense, -100, 0, -80},  {SharesIn, 0, 0, 0},      {SharesOut, 0, 0, 0}};
  // Read once for all rounds. This holds because each round ends by deleting its row, which the
  // last expect(0) checks.
  const Currency broker = file->GetAccountBalance(file.Broker), travel = file->GetAccountBalance(file.Travel);
  for (const auto& c : cases) {
    for (const bool withTransfer : {false, true}) {
      SCOPED_TRACE(Data::KindOf(c.Action).Name + std::string(withTransfer ? " with transfer" : ""));
      // The factor scales the table's amounts to the present total: 1 for the 100 entered, 0.5
      // after the correction to 50, 0 once the row is deleted. A purchase paid from Travel thus
      // goes from -80 to -40 to 0.
      const auto expect = [&](double factor) {
        const double cash = withTransfer ? c.Broker : c.Alone;
        EXPECT_EQ(file->GetAccountBalance(file.Broker), broker + Currency(cash * factor));
        EXPECT_EQ(file->GetAccountBalance(file.Travel), travel + Currency(withTransfer ? c.Travel * factor : 0));
      };
      auto window = New();
      Choose(window->Panel->ActionCombo, Data::KindOf(c.Action).Name);
      // Some actions may switch the transfer off, and the round then runs without one. That suits
      // the actions whose amounts are all 0; were it off for one that moves cash, the broker's
      // balance would change instead of Travel's and the round would fail.
      if (withTransfer && window->Panel->TransferCombo->Enabled()) Choose(window->Panel->TransferCombo, "Travel");
      // Which of the two fields an action demands differs, so both are filled and one loop serves
      // them all. The total comes after them, so that 100 stands there when the entry is recorded.
      for (CustomAmountField* field : {window->Panel->QuantityField, window->Panel->DividendField}) field->SetText("1");
      window->Panel->TotalField->SetText("100");
      window->RecordButtonPush();
      // This must be fatal: after a refused entry, Last() would still give the id of an earlier
      // round, and the steps below would work on the wrong row.
      ASSERT_TRUE(window->IsClosed());
      const int64_t id = Last();
      expect(1);
      EXPECT_EQ(Read(*file, "Transactions", id, "InvestmentID IS NULL"),
                c.Action == Withdrawal || c.Action == Deposit ? "1" : "0");

      window = Open(id);
      window->Panel->TotalField->SetText("50");
      window->RecordButtonPush();
      expect(0.5);
      Data::Change change(*file);
      Data::DeleteTransactionsFromDB(*file, {id});
      change.Commit();
      expect(0);
    }
  }
}

// With the broker kept in euros, 100 there is 100 x 1.25 = 125 in the checking account.
TEST_F(InvestmentEntry, AnAccountAbroadIsPaidAtItsRate) {
  file->SQLExecuteSafe("UPDATE Accounts SET CurrencyID = ? WHERE ID = ?", {file.Euro, file.Broker});
  const Currency before = file->GetAccountBalance(file.Checking);
  // The second number is the change since the start, not that of the one action, because the rows
  // stay in the file: the purchase takes 125, the sale brings it back to 0, and the dividend adds
  // 125.
  for (const auto& [action, change] : {std::pair("Buy", -125), std::pair("Sell", 0), std::pair("Dividend", 125)}) {
    const auto window = New();
    Choose(window->Panel->ActionCombo, action);
    Choose(window->Panel->TransferCombo, "Checking 1234");
    EXPECT_EQ(window->Panel->RateField->Text(), "1.25");
    for (CustomAmountField* field : {window->Panel->QuantityField, window->Panel->DividendField}) field->SetText("1");
    window->Panel->TotalField->SetText("100");
    window->RecordButtonPush();
    EXPECT_EQ(file->GetAccountBalance(file.Checking), before + Currency(change)) << action;
  }
  EXPECT_EQ(file->GetAccountBalance(file.Broker), Currency(1495)) << "its own cash stays";
}

TEST_F(InvestmentEntry, IsMadeFromTheKeyboardAlone) {
  file.Add("Investments", {{"Name", "Zeppelin"}, {"CurrencyID", file.Dollar}, {"Price", 7}});
  // The handler has to be set up before the window opens, since OpenItemWindow returns only after
  // the modal window has closed. The same order holds wherever WhenModal is used.
  Drive::WhenModal<InvestmentTransactionWindow>([](InvestmentTransactionWindow& window) {
    InvestmentTransactionContainer& panel = *window.Panel;
    ASSERT_TRUE(Drive::WaitFor([&] { return panel.TransactionDate->HasFocus(); }));
    EXPECT_EQ(window.Title(), "Add Investment Transaction");
    // The tab leads from the date to the action, where the one letter is completed to "Sell".
    Drive::Type("\ts");
    EXPECT_EQ(panel.ActionCombo->Text(), "Sell");
    Drive::Type("\tz\t");
    EXPECT_TRUE(panel.QuantityField->HasFocus()) << "a sale has no dividend";
    EXPECT_EQ(panel.PriceField->Text(), "7.0000");
    // 10 shares at 2.5 are 25, and a sale subtracts the fee of 1, so the total is 24.
    Drive::Type("10\t2.5\t1\t");
    EXPECT_EQ(panel.TotalField->Text(), "24.0000");
    Drive::Press(Qt::Key_Tab);
    EXPECT_TRUE(panel.TotalField->HasFocus());
    panel.PriceField->SetFocus();
    panel.PriceField->SelectAll();
    // The comma is taken as a decimal sign, making the price 3.5. Return then records while the
    // price still has the focus, so recording itself must take in the field and reckon anew: 10 x
    // 3.5 - 1 = 34, the deposit expected below.
    Drive::Type("3,5");
    Drive::Press(Qt::Key_Return);  // without leaving the field
  });
  EXPECT_EQ(UI::OpenItemWindow(UI::Item::Transaction, {.AccountId = file.Broker}), ButtonResultWindow::Saved);
  EXPECT_EQ(Read(*file, "Transactions", Last(),
                 "AccountID, InvestmentAction, InvestmentQuantity, InvestmentPrice, InvestmentFee, InvestmentDividend, "
                 "Withdrawal, Deposit, CategoryID, Rate, Status, Status2, Number, PayeeID"),
            QString("%1 1 10 3.5 1 0 - 34 - - 0 0 - -").arg(file.Broker));
}

// One window goes through all the cases, so each starts from the values of the one before. Each
// field that enters the sum is therefore set again, also to empty.
TEST_F(InvestmentEntry, TheTotalFollowsTheAction) {
  const struct {
    // Buying, covering and taking shares in add the fee to quantity x price; a sale subtracts it.
    // Reinvesting leaves the rest of the dividend: 30 - 2 x 12 - 1 = 5. A dividend less its fee
    // may go below zero: 2 - 3 = -1. The sum is rounded to cents: 2.9536 x 235.3273 + 4.95 is
    // about 700.0127 and gives 700.01, and 1.005 goes up to 1.01 although the nearest double lies
    // just below it.
    const char *Action, *Quantity, *Price, *Dividend, *Fee, *Total;
  } cases[] = {{"Buy", "10", "2.5", "", "1", "26.0000"},
               {"Sell", "10", "2.5", "", "1", "24.0000"},
               {"Shares In", "10", "2.5", "", "1", "26.0000"},
               {"Cover Short", "10", "3", "", "2", "32.0000"},
               {"Reinvest Dividend", "2", "12", "30", "1", "5.0000"},
               {"Buy", "2.9536", "235.3273", "", "4.95", "700.0100"},  // whole cents, as the broker books
               {"Sell", "1", "1.005", "", "", "1.0100"},
               {"Dividend", "", "", "2", "3", "-1.0000"}};
  const auto window = New();
  window->Show();
  Drive::Settle();
  InvestmentTransactionContainer& panel = *window->Panel;
  for (const auto& c : cases) {
    Choose(panel.ActionCombo, c.Action);
    panel.QuantityField->SetText(c.Quantity);
    panel.PriceField->SetText(c.Price);
    panel.DividendField->SetText(c.Dividend);
    // The fee is given the focus and then loses it to the memo, because leaving a field is what
    // brings the total up to date.
    panel.FeeField->SetFocus();
    panel.FeeField->SetText(c.Fee);
    panel.MemoField->SetFocus();
    EXPECT_EQ(panel.TotalField->Text(), c.Total) << c.Action;
  }
  // Merely passing through the total must leave the negative amount alone, neither refusing it nor
  // changing it.
  panel.TotalField->SetFocus();
  panel.MemoField->SetFocus();
  EXPECT_EQ(panel.TotalField->Text(), "-1.0000") << "the minus is the program's own";

  // Corrected to a purchase, the fee changes sides and the dividend is gone.
  Choose(panel.ActionCombo, "Buy");
  panel.ActionCombo->SetFocus();
  panel.MemoField->SetFocus();
  // Quantity and price are still empty from the dividend case and count as 0, so a purchase costs
  // just its fee of 3.
  EXPECT_EQ(panel.TotalField->Text(), "3.0000");
  panel.TotalField->SetFocus();
  panel.TotalField->SelectAll();
  // An amount may be typed as a sum to be worked out. 100/3 is cut to whole cents, hence 33.33 and
  // not 33.3333.
  Drive::Type("100/3\t");
  EXPECT_EQ(panel.TotalField->Text(), "33.3300");
}

// Changes the action of a stored row and records with Return, so the new total and its side must
// be settled during recording even where the action field never lost the focus.
TEST_F(InvestmentEntry, ACorrectedActionBooksWhatItsOwnFieldsSay) {
  using namespace Data::InvestmentAction;
  const DataFile::Columns purchase = {{"InvestmentQuantity", 10}, {"InvestmentPrice", 2.5}, {"InvestmentFee", 1}};
  const Currency before = file->GetAccountBalance(file.Broker);
  // Each row starts with 10 shares at 2.5 and a fee of 1. As a dividend it books 8.88 - 1 = 7.88,
  // as a sale 25 - 1 = 24. Withdrawal and Misc Income keep the stored 26, and the action decides
  // its sign.
  const struct {
    int64_t Stored;
    double Total;
    const char *Action, *Dividend;
    double Change;
  } cases[] = {{Sell, 24, "Dividend", "8.88", 7.88},  // which still has the fee
               {Buy, 26, "Withdrawal", "", -26},
               {Buy, 26, "Sell", "", 24},
               {Buy, 26, "Misc Income", "", 26}};
  for (const auto& c : cases) {
    DataFile::Columns row = purchase;
    // A total stands in one of two columns depending on the action: the purchase rows get
    // Withdrawal, the sale row gets Deposit.
    row.emplace_back(Data::TotalIsWithdrawal(c.Stored, false) ? "Withdrawal" : "Deposit", c.Total);
    const int64_t id = AddRow(c.Stored, row);
    const auto window = Open(id);
    window->Show();
    Drive::Settle();
    InvestmentTransactionContainer& panel = *window->Panel;
    panel.ActionCombo->SetFocus();
    panel.ActionCombo->SelectAll();
    Drive::Type(c.Action);
    if (*c.Dividend) {
      panel.DividendField->SetFocus();
      Drive::Type(c.Dividend);
    }
    Drive::Press(Qt::Key_Return);
    EXPECT_TRUE(window->IsClosed());
    EXPECT_EQ(file->GetAccountBalance(file.Broker), before + Currency(c.Change)) << c.Action;
    // Removes the row so that the next case can be measured against the same starting balance.
    file->SQLExecuteSafe("DELETE FROM Transactions WHERE ID = ?", {id});
  }
}

// The rows hold values that reckoning anew, or reading back the displayed text, would alter.
// Opening such a row, passing through its fields and saving must leave it as it was, whatever the
// locale.
TEST_F(InvestmentEntry, SavedUnchangedLeavesEveryByte) {
  using namespace Data::InvestmentAction;
  const auto shares = [](double quantity, double price, double fee) {
    return DataFile::Columns{{"InvestmentQuantity", quantity}, {"InvestmentPrice", price}, {"InvestmentFee", fee}};
  };
  const auto with = [](DataFile::Columns row, DataFile::Columns more) {
    row.insert(row.end(), more.begin(), more.end());
    return row;
  };
  // 3 x 3.3333 is 9.9999, yet 10 was stored. A total worked out again from quantity and price
  // would at best agree after rounding, so the stored one has to be kept.
  AddRow(Buy, with(shares(3, 3.3333, 0), {{"Withdrawal", 10}}));
  // Price and quantity have more decimal places than the four shown in the price field, and the
  // total has a half cent. Writing the shown text back would shorten them.
  AddRow(Buy, with(shares(3.33333333, 52.123456, 1.5), {{"Withdrawal", 175.245}, {"Status", 2}}));  // after a split
  AddRow(Buy, with(shares(6.12345, 0, 0), {{"Withdrawal", 0}}));  // carried over by archiving
  // The money stands on the side used for a sale paid into another account, and the rate differs
  // from the 0.8 the entry would propose. The next row has the same transfer with no rate, which
  // must stay NULL and not be filled in.
  AddRow(Sell, with(shares(2, 50, 1), {{"Withdrawal", 99}, {"CategoryID", file.Travel}, {"Rate", 0.8123456789}}));
  AddRow(Sell, with(shares(2, 50, 1), {{"Withdrawal", 99}, {"CategoryID", file.Travel}}));
  AddRow(Dividend, {{"InvestmentDividend", 12.5}, {"Withdrawal", 12.5}});  // taken back
  AddRow(Dividend, {{"InvestmentDividend", 1}, {"InvestmentFee", 3}, {"Deposit", -2}});
  // Reinvesting offers no transfer, but this row has one. Showing an empty transfer must not erase
  // the stored account.
  AddRow(ReinvestDividend, {{"InvestmentDividend", 30}, {"Withdrawal", 0}, {"CategoryID", file.Savings}});
  // An entry without a security, with a total finer than a cent and a time of day behind the date,
  // none of which may be lost.
  AddRow(Withdrawal,
         {{"InvestmentID", Variant()}, {"Withdrawal", 5.55555}, {"TransactionDate", "2016-04-01 13:14:15"}});
  // An action number the loop below leaves out, so this row is never opened. It is still part of
  // the comparison and shows that saving the others doesn't touch it.
  AddRow(99, {{"Deposit", 1}});
  const QStringList before = Rows(*file, "Transactions");

  for (const char* locale : {"en_US", "de_DE"}) {
    QLocale::setDefault(QLocale(QLatin1String(locale)));
    for (auto row = file->SQLSelectSafe("SELECT ID FROM Transactions WHERE InvestmentTransaction AND "
                                        "InvestmentAction <> 99");
         !row->AtEnd(); row->MoveNext()) {
      const int64_t id = row->Field("ID").Integer();
      Drive::WhenModal<InvestmentTransactionWindow>([](InvestmentTransactionWindow& window) {
        // Going through all the fields makes each one gain and lose the focus, so whatever runs on
        // leaving a field has its chance to change the row.
        WalkThrough(*window.Panel);
        Drive::Press(Qt::Key_Return);
      });
      EXPECT_EQ(UI::OpenItemWindow(UI::Item::Transaction, Entry::Stored(*file, id)), ButtonResultWindow::Saved) << id;
    }
    EXPECT_EQ(Rows(*file, "Transactions"), before) << locale;
  }
}

// The same three numbers, written in American, German and mixed manner, must be stored alike. In
// the last case the German grouping point cannot be meant, because four digits follow it. The
// total is 1234.5678 x 0.0123 = 15.185..., rounded to 15.19; it goes to Deposit because Travel
// pays for the purchase.
TEST_F(InvestmentEntry, WritesNumbersAsTheyWereTyped) {
  const struct {
    const char *Locale, *Quantity, *Price, *Rate;
  } cases[] = {{"en_US", "1,234.5678", "0.0123", "0.87654321"},
               {"de_DE", "1.234,5678", "0,0123", "0,87654321"},
               {"de_DE", "1234.5678", "0.0123", "0.87654321"}};
  for (const auto& c : cases) {
    QLocale::setDefault(QLocale(QLatin1String(c.Locale)));
    const auto window = New();
    window->Show();
    Drive::Settle();
    InvestmentTransactionContainer& panel = *window->Panel;
    Choose(panel.TransferCombo, "Travel");
    panel.QuantityField->SetFocus();
    panel.QuantityField->SetText(c.Quantity);
    panel.PriceField->SetFocus();
    panel.PriceField->SetText(c.Price);
    panel.RateField->SetText(c.Rate);
    window->RecordButtonPush();
    EXPECT_EQ(Read(*file, "Transactions", Last(), "InvestmentQuantity, InvestmentPrice, Deposit, Rate"),
              "1234.5678 0.0123 15.19 0.87654321")
        << c.Locale << ' ' << c.Quantity;
  }
}

// A point before three digits can be read in two ways where the comma is the decimal sign. For the
// dividend it groups thousands, so 1.234 is 1234; for quantity and price it is a decimal point, so
// the same text stays 1.234.
TEST_F(InvestmentEntry, ADividendIsMoneyAndAPriceIsNot) {
  QLocale::setDefault(QLocale("pl_PL"));
  const auto window = New();
  window->Show();
  InvestmentTransactionContainer& panel = *window->Panel;
  Choose(panel.ActionCombo, "Reinvest Dividend");
  for (const auto& [field, typed] :
       {std::pair{panel.DividendField, "1.234"}, {panel.QuantityField, "1.234"}, {panel.PriceField, "43.125"}}) {
    field->SetFocus();
    field->SelectAll();
    Drive::Type(typed);
  }
  window->RecordButtonPush();
  EXPECT_EQ(Read(*file, "Transactions", Last(), "InvestmentDividend, InvestmentQuantity, InvestmentPrice"),
            "1234 1.234 43.125");
}

// With Acme at 52.5, a typed 43.125 or 43,125 is taken as about 43 and not as 43 thousand,
// whichever sign the locale uses for grouping. Where both signs occur, as in 2.125,5, the reading
// is clear and stands however far it is from the present price.
TEST_F(InvestmentEntry, ReadsAPriceNearThePresentOne) {
  const struct {
    const char *Locale, *Typed, *Price;
  } cases[] = {{"de_DE", "43.125", "43.125"}, {"en_US", "43,125", "43.125"}, {"de_DE", "2.125,5", "2125.5"}};
  for (const auto& c : cases) {
    QLocale::setDefault(QLocale(QLatin1String(c.Locale)));
    Drive::WhenModal<InvestmentTransactionWindow>([&](InvestmentTransactionWindow& window) {
      window.Panel->QuantityField->SetFocus();
      Drive::Type(QString("1.000\t") + c.Typed);
      Drive::Press(Qt::Key_Return);
    });
    // Cleared is passed on to the new row, which is the Status 1 expected next.
    UI::OpenItemWindow(UI::Item::Transaction, {.AccountId = file.Broker, .Cleared = true});
    EXPECT_EQ(Read(*file, "Transactions", Last(), "InvestmentPrice, Status"), QString(c.Price) + " 1");
  }
}

TEST_F(InvestmentEntry, ChangesWriteWhatBelongsToThem) {
  // The stored purchase has 505 in Withdrawal. Once Checking pays for it, the amount moves to
  // Deposit and the account goes into CategoryID; the rate stays NULL, where Travel, in the next
  // step, gets 0.8.
  auto window = Open(file.Shares);
  Choose(window->Panel->TransferCombo, "Checking 1234");
  window->RecordButtonPush();
  const QString columns = "InvestmentID IS NULL, Withdrawal, Deposit, CategoryID, Rate";
  EXPECT_EQ(Read(*file, "Transactions", file.Shares, columns), QString("0 - 505 %1 -").arg(file.Checking));

  window = Open(file.Shares);
  Choose(window->Panel->TransferCombo, "Travel");
  window->RecordButtonPush();
  EXPECT_EQ(Read(*file, "Transactions", file.Shares, columns), QString("0 - 505 %1 0.8").arg(file.Travel));

  window = Open(file.Shares);
  // A plain withdrawal has neither security nor transfer, so InvestmentID, CategoryID and Rate
  // must become NULL, and the 505 returns to the Withdrawal column.
  Choose(window->Panel->ActionCombo, "Withdrawal");
  Choose(window->Panel->TransferCombo, "");
  window->RecordButtonPush();
  EXPECT_EQ(Read(*file, "Transactions", file.Shares, columns), "1 505 - - -");

  // A transfer that the entry doesn't offer must not turn round when another thing about the total changes.
  const int64_t reinvested =
      AddRow(Data::InvestmentAction::ReinvestDividend, {{"Deposit", 30}, {"CategoryID", file.Savings}, {"Rate", 1}});
  // With the new total the stored transfer and its rate are dropped, and the 40 goes to
  // Withdrawal, not to Deposit where the 30 stood.
  window = Open(reinvested);
  window->Panel->TotalField->SetText("40");
  window->RecordButtonPush();
  EXPECT_EQ(Read(*file, "Transactions", reinvested, columns), "0 40 - - -");

  // Back to a purchase: there is no security to take.
  window = Open(file.Shares);
  Choose(window->Panel->ActionCombo, "Buy");
  // The answer to the message has to be prepared before the button is pushed, since the message
  // appears during that call. The refused window stays usable, so the same one is completed and
  // recorded below.
  Drive::WhenMessage("OK");
  window->RecordButtonPush();
  EXPECT_EQ(Drive::LastMessage(), "Please choose an investment from the list.");
  Choose(window->Panel->InvestmentCombo, "Acme Inc");
  window->RecordButtonPush();
  EXPECT_EQ(Read(*file, "Transactions", file.Shares, columns), "0 505 - - -");
}

// Blank text and a letter O in a number count as missing, and so does an unfinished sum in the
// fee. The last case leaves the quantity empty too, yet the message is about the fee: a malformed
// one is reported before missing fields.
TEST_F(InvestmentEntry, RefusesWhatIsMissingOrWrong) {
  const struct {
    const char *Action, *Quantity, *Price, *Total, *Dividend, *Fee, *Message;
  } cases[] = {{"Buy", "", "", "", "", "", "Please enter the number of shares."},
               {"Sell", "  ", "1", "1", "", "", "Please enter the number of shares."},
               {"Sell", "1O", "1", "1", "", "", "Please enter the number of shares."},
               {"Shares Out", "1", "", "1", "", "", "Please enter the price."},
               {"Shares In", "1", "1", "", "", "", "Please enter the total."},
               {"Dividend", "", "", "1", "", "", "Please enter the dividend."},
               {"Cover Short", "", "", "", "", "(2", "Please enter the fee."}};
  const QStringList before = Rows(*file, "Transactions");
  for (const auto& c : cases) {
    const auto window = New();
    InvestmentTransactionContainer& panel = *window->Panel;
    Choose(panel.ActionCombo, c.Action);
    panel.QuantityField->SetText(c.Quantity);
    panel.PriceField->SetText(c.Price);
    panel.TotalField->SetText(c.Total);
    panel.DividendField->SetText(c.Dividend);
    panel.FeeField->SetText(c.Fee);
    Drive::WhenMessage("OK");
    // Recording by this button goes through the same checks. After a refusal the result is still
    // Cancelled and the window open, so a caller doesn't take the entry for saved.
    panel.RecordButtonsContainer1->AddMoreButton->Push();
    EXPECT_EQ(Drive::LastMessage(), c.Message);
    EXPECT_EQ(window->ButtonResult, ButtonResultWindow::Cancelled);
    EXPECT_FALSE(window->IsClosed());
  }
  const auto stored = Open(file.Shares);
  stored->Panel->QuantityField->SetText("");
  Drive::WhenMessage("OK");
  stored->RecordButtonPush();
  EXPECT_EQ(Drive::LastMessage(), "Please enter the number of shares.");
  EXPECT_EQ(Rows(*file, "Transactions"), before);
}

// A name that matches no row must be reported with the typed text and the focus left in place, not
// silently replaced by a similar or earlier choice.
TEST_F(InvestmentEntry, WhatIsNotInTheListIsNotReplaced) {
  const auto window = New();
  window->Show();
  Drive::Settle();
  InvestmentTransactionContainer& panel = *window->Panel;
  panel.QuantityField->SetText("1");
  panel.TotalField->SetText("1");
  for (const auto& [combo, typed, message] :
       {std::tuple(panel.ActionCombo, "Sale", "Please choose an action from the list."),
        std::tuple(panel.TransferCombo, "Chekcing", "Please choose a transfer account from the list."),
        std::tuple(panel.TransferCombo, "Broker",
                   "The transfer account cannot be the same as the transaction's account. Please choose another "
                   "transfer account, or none.")}) {
    combo->SetFocus();
    combo->SelectAll();
    Drive::Type(typed);
    Drive::WhenMessage("OK");
    Drive::Click(panel.RecordButtonsContainer1->RecordButton);
    EXPECT_EQ(Drive::LastMessage(), message);
    EXPECT_EQ(combo->Text(), typed);
    EXPECT_TRUE(combo->HasFocus());
    // Emptying the field clears the way for the next case: on losing the focus it falls back to
    // its first row, which for the transfer means none.
    combo->SetText("");
    panel.MemoField->SetFocus();
    EXPECT_EQ(combo->ListIndex(), 0) << "an emptied one has its first row";
  }
  file.Add("Accounts", {{"Name", "New Bank"}, {"Type", 0}, {"InitialBalance", 0}, {"CurrencyID", file.Dollar}});
  panel.TransferCombo->SetFocus();
  // The account was added after the window had filled its list, and it is typed in lower case;
  // recording must find it all the same.
  Drive::Type("new bank");
  Drive::Press(Qt::Key_Return);
  EXPECT_TRUE(window->IsClosed()) << "it was added while the entry stood open";
  // The total of 1 set at the start has given way to 1 share at the proposed 52.5, and with a
  // transfer a purchase stands in Deposit.
  EXPECT_EQ(Read(*file, "Transactions", Last(), "Withdrawal, Deposit"), "- 52.5");
}

TEST_F(InvestmentEntry, ANewNameDoesNotBecomeAnotherSecurity) {
  int64_t added = 0;
  Drive::WhenModal<InvestmentTransactionWindow>([&](InvestmentTransactionWindow& window) {
    InvestmentTransactionContainer& panel = *window.Panel;
    panel.InvestmentCombo->SetFocus();
    panel.InvestmentCombo->SelectAll();
    // The name is unknown, so it stays as typed, and the proposed price of the former security is
    // cleared so that it can't be booked for another one.
    Drive::Type("Initech\t");
    EXPECT_EQ(panel.InvestmentCombo->Text(), "Initech");
    EXPECT_EQ(panel.PriceField->Text(), "") << "Acme's price went with Acme";
    Drive::Type("4\t5\t");
    Drive::WhenMessage("OK");
    Drive::Press(Qt::Key_Return);
    EXPECT_EQ(Drive::LastMessage(), "Please choose an investment from the list.");
    EXPECT_TRUE(panel.InvestmentCombo->HasFocus());
    // Adding the security while the window is open lets the second Return succeed. The typed price
    // of 5 holds against the new security's 9, so 4 shares cost 20.
    added = file.Add("Investments", {{"Name", "Initech"}, {"CurrencyID", file.Dollar}, {"Price", 9}});
    Drive::Press(Qt::Key_Return);
  });
  EXPECT_EQ(UI::OpenItemWindow(UI::Item::Transaction, {.AccountId = file.Broker}), ButtonResultWindow::Saved);
  EXPECT_EQ(Read(*file, "Transactions", Last(), "InvestmentID, Withdrawal"), QString("%1 20").arg(added));
}

// A proposed price follows the chosen security until the user types one; the rate appears just
// while the transfer needs it.
TEST_F(InvestmentEntry, ProposesPriceAndRate) {
  file.Add("Investments", {{"Name", "Zeppelin"}, {"CurrencyID", file.Dollar}, {"Price", 1234.5}});
  const auto window = New();
  InvestmentTransactionContainer& panel = *window->Panel;
  EXPECT_EQ(panel.PriceField->Text(), "52.5000");
  Choose(panel.InvestmentCombo, "Zeppelin");
  EXPECT_EQ(panel.PriceField->Text(), "1234.5000");
  panel.PriceField->SetText("50");
  Choose(panel.InvestmentCombo, "Acme Inc");
  EXPECT_EQ(panel.PriceField->Text(), "50") << "what was typed stays";

  EXPECT_FALSE(panel.RateField->Visible());
  // The total takes the whole width while the rate is hidden and shrinks from 178 to 88 to make
  // room for it.
  EXPECT_EQ(panel.TotalField->Width(), 178);
  Choose(panel.TransferCombo, "Travel");
  EXPECT_EQ(panel.RateField->Text(), "0.8");
  EXPECT_EQ(panel.TotalField->Width(), 88);
  Choose(panel.ActionCombo, "Reinvest Dividend");
  EXPECT_EQ(panel.TransferCombo->ListIndex(), 0);
  EXPECT_FALSE(panel.RateField->Visible());
  // While the action field keeps the focus, a choice there counts as passing by, as when stepping
  // through the list with the keys, so the transfer comes back with the next action that allows
  // one.
  Choose(panel.ActionCombo, "Short Sell");
  EXPECT_EQ(panel.TransferCombo->Text(), "Travel") << "it was only on the way";
  Choose(panel.ActionCombo, "Reinvest Dividend");
  // Leaving the field on Reinvest Dividend makes that choice final. The transfer is then
  // forgotten, and going back to Buy doesn't restore it.
  panel.ActionCombo->LostFocus();
  Choose(panel.ActionCombo, "Buy");
  EXPECT_EQ(panel.TransferCombo->ListIndex(), 0);

  // The price of a stored row is the one that was paid.
  const auto stored = Open(AddRow(0, {{"InvestmentPrice", 52.5}, {"Withdrawal", 52.5}}));
  // The stored price equals Acme's present one, so it could pass for a proposal. It must still
  // stay when another security is chosen.
  Choose(stored->Panel->InvestmentCombo, "Zeppelin");
  EXPECT_EQ(stored->Panel->PriceField->Text(), "52.5000");
}

TEST_F(InvestmentEntry, AFeeCountsExactlyAlsoAfterAnUnevenSplit) {
  // A third of 1000 shares at 900 is 300,000. Reckoned with a quantity cut to four places,
  // 333.3333, it would be 299,999.97, so the full stored quantity has to be used when the fee of 5
  // is added.
  const int64_t id = AddRow(0, {{"InvestmentQuantity", 1000.0 / 3}, {"InvestmentPrice", 900}, {"Withdrawal", 300'000}});
  const auto window = Open(id);
  window->Panel->FeeField->SetText("5");
  window->Panel->FeeField->LostFocus();
  EXPECT_EQ(window->Panel->TotalField->Text(), "300005.0000");
}

TEST_F(InvestmentEntry, AnotherSecurityBringsItsPriceAndTheTotal) {
  file.Add("Investments", {{"Name", "Zeppelin"}, {"CurrencyID", file.Dollar}, {"Price", 7}});
  Drive::WhenModal<InvestmentTransactionWindow>([](InvestmentTransactionWindow& window) {
    window.Panel->QuantityField->SetFocus();
    Drive::Type("10\t");
    EXPECT_EQ(window.Panel->TotalField->Text(), "525.0000");
    window.Panel->InvestmentCombo->SetFocus();
    window.Panel->InvestmentCombo->SelectAll();
    // Return is pressed while the name is still being typed. Recording must complete "z" to
    // Zeppelin, fetch its price of 7 and replace the total of 525 with 10 x 7 = 70.
    Drive::Type("z");
    Drive::Press(Qt::Key_Return);
  });
  UI::OpenItemWindow(UI::Item::Transaction, {.AccountId = file.Broker});
  EXPECT_EQ(Read(*file, "Transactions", Last(), "InvestmentQuantity, InvestmentPrice, Withdrawal"), "10 7 70");
}

TEST_F(InvestmentEntry, ReportsATransactionThatIsGone) {
  // Set up before recording, to collect the message it causes.
  Errors errors;
  const auto window = Open(file.Shares);
  // Deletes the row behind the open window. Recording then has nothing to update and must say so
  // once, leaving the window open and the typed values with it.
  file->SQLExecuteSafe("DELETE FROM Transactions WHERE ID = ?", {file.Shares});
  window->RecordButtonPush();
  EXPECT_EQ(errors.Messages.size(), 1);
  EXPECT_FALSE(window->IsClosed());
}

TEST(InvestmentEntryInTheRegister, StandsUnderItsOwnHeadings) {
  Program program;
  program.Choose("Broker");
  TransactionListBox& list = *program.Window->RegisterView->RegisterList;
  // Reads the headings from the list at each call, so the same lambda shows them before, during
  // and after the entry.
  const auto headings = [&] {
    const auto& columns = Preferences::Columns;
    return QStringList{list.Heading(columns.Debit), list.Heading(columns.Credit), list.Heading(columns.Balance)};
  };
  const QStringList usual = headings();
  bool ended = false;
  // Both handlers are set up before the double click, because the second window follows from the
  // button pushed in the first.
  Drive::WhenModal<InlineInvestmentTransactionWindow>([&](InlineInvestmentTransactionWindow& host) {
    EXPECT_EQ(headings(), (QStringList{"Dividend", "Quantity", "Total"}));
    InvestmentTransactionContainer& panel = *host.Panel;
    EXPECT_TRUE(Drive::WaitFor([&] { return panel.TransactionDate->HasFocus(); })) << "a purchase has no dividend";
    // A purchase hides the dividend, and the quantity moves into its place, in line with the fee.
    EXPECT_EQ(panel.QuantityField->Left(), panel.FeeField->Left());
    EXPECT_FALSE(panel.AccountPopup->Visible());
    // The first row is the stored purchase of 505, so this is a correction and not a new entry:
    // the balance goes from 1,495 to 1,495 + 505 - 600 = 1,400. The cancelled second entry adds
    // nothing to it.
    panel.TotalField->SetText("600");
    Drive::Click(panel.RecordButtonsContainer1->AddMoreButton);
  });
  Drive::WhenModal<InlineInvestmentTransactionWindow>([&](InlineInvestmentTransactionWindow& host) {
    EXPECT_EQ(headings(), (QStringList{"Dividend", "Quantity", "Total"}));
    EXPECT_EQ(host.Title(), "Add ");
    Drive::Click(host.Panel->RecordButtonsContainer1->CancelButton);
    ended = true;
  });
  Drive::DoubleClickCell(&list, 0, Preferences::Columns.Debit);
  // The flag is set at the end of the second handler. Without waiting for it, the headings might
  // be read while an entry still stands in the register.
  ASSERT_TRUE(Drive::WaitFor([&] { return ended; }));
  EXPECT_EQ(headings(), usual);
  EXPECT_TRUE(program.Rows().contains("Broker $ 1,400.00")) << program.Rows().join('\n').toStdString();
}

TEST(InvestmentEntryInTheRegister, OfAnotherAccountOpensAWindow) {
  Program program;
  // Turns the purchase into one paid from Savings, which has its amount in Deposit, so that it
  // also shows in the register of Savings.
  program.File->SQLExecuteSafe(
      "UPDATE Transactions SET CategoryID = ?, Deposit = Withdrawal, Withdrawal = NULL, Status = 2 WHERE ID = ?",
      {program.File.Savings, program.File.Shares});
  program.Choose("Savings");
  TransactionListBox& list = *program.Window->RegisterView->RegisterList;
  // Waits for the separate window, not the inline one: the transaction belongs to Broker and the
  // register shows Savings, so the account is displayed as well. Saving a new memo must keep
  // Status 2.
  Drive::WhenModal<InvestmentTransactionWindow>([&](InvestmentTransactionWindow& window) {
    EXPECT_TRUE(window.Panel->AccountPopup->Visible());
    EXPECT_EQ(window.Panel->AccountPopup->Text(), "Broker");
    window.Panel->MemoField->SetText("from savings");
    window.RecordButtonPush();
  });
  list.EditTransaction(UI::GetRegisterRow(list, program.File.Shares));
  EXPECT_EQ(Read(*program.File, "Transactions", program.File.Shares, "Memo, Status"), "from savings 2");
}
