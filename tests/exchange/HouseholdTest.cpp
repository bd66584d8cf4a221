// A household with three accounts at one bank. Half of its purchases are typed, and the statements bring the rest; of
// the pairs that the program offers, the user ticks those that are one. Then every balance is the bank's.
#include "data/Duplicates.h"
#include "exchange/OfxImport.h"
#include "support/ImportTest.h"

#include <random>

namespace {

// Plays a month of bank statements against a file in which only some of the transactions were
// typed. Post writes a line to an account's statement and to the balance the bank would show,
// Enter puts the user's own version into the file, and Import turns a span of days into an OFX
// file, reads it and removes the duplicates found. The balances of the file must finally equal
// those that Post has summed up. The memo tells which entries are truly one.
class Household : public ImportTest {
 protected:
  struct Account {
    int64_t ID = 0;
    QString Number;
    std::map<int, QString> Lines{};  // of its statement, by day
    Currency Balance{};
  };
  Account NewAccount(const QString& number, int64_t type) {
    return {program.File.Add(
                "Accounts",
                {{"Name", "Account"}, {"Type", type}, {"LastFourDigits", number}, {"CurrencyID", program.File.Dollar}}),
            number};
  }

  // What is one has the same memo in the statement and in the user's entry.
  void Post(Account& account, int day, double amount, const QString& payee, const QString& memo) {
    // Enter leaves this sum alone, so an entry that finds no partner, or a line that is lost,
    // shows as a difference at the end.
    account.Balance += amount;
    account.Lines[day] +=
        QString("<STMTTRN><TRNTYPE>OTHER<DTPOSTED>%1<TRNAMT>%2<FITID>%3<NAME>POS %3 %4<MEMO>%5</STMTTRN>\n")
            .arg(Date(2016, 5, day).SqlText().remove('-'), ToPlainText(amount), QString::number(++mLines),
                 payee.toUpper(), memo);
  }
  void Enter(const Account& account, int day, double amount, const QString& payee, const QString& memo,
             int64_t category = -1) {
    const int64_t known = program.File->GetPayeeID(payee);
    program.File.Add("Transactions", {{"AccountID", account.ID},
                                      {"TransactionDate", Date(2016, 5, day)},
                                      {"PayeeID", known == -1 ? program.File->AddPayeeToDB(payee) : known},
                                      {"CategoryID", category},
                                      {amount > 0 ? "Deposit" : "Withdrawal", std::abs(amount)},
                                      {"Memo", memo}});
  }

  void Spend() {
    const std::pair<const char*, double> purchases[] = {{"Green Grocer", 12.4}, {"Bakery", 3.2},
                                                        {"Kiosk", 1.9},         {"Tram", 2.5},
                                                        {"Petrol King", 40},    {"Cash Machine", 60}};
    // The generator keeps its default seed, so every run of the test makes the same purchases.
    const auto pick = [this](unsigned count) { return static_cast<int>(mRandom() % count); };
    for (int i = 0; i < 60; ++i) {
      const auto& [shop, price] = purchases[pick(6)];
      Account& account = pick(2) ? Card : Checking;
      const int day = 1 + pick(28);
      // The bank books up to three days after the purchase; with days 1 to 28 that ends at 31 at
      // the latest, still in May.
      Post(account, day + pick(4), -price, shop, shop);
      // Odd rounds only, so 30 of the 60 purchases are typed.
      if (i % 2) Enter(account, day, -price, shop, shop);
    }
  }

  void Import(const Account& account, int first, int last) {
    QString text = "OFXHEADER:100\n\n<OFX><BANKMSGSRSV1><STMTTRNRS><STMTRS><BANKACCTFROM><ACCTID>" + account.Number +
                   "</BANKACCTFROM><BANKTRANLIST>\n";
    for (const auto& [day, lines] : account.Lines)
      if (day >= first && day <= last) text += lines;
    text += "</BANKTRANLIST></STMTRS></STMTTRNRS></BANKMSGSRSV1></OFX>";
    Data::ImportRun run(*program.File);
    ImportExport::OfxImport::ImportOfx(Write(text.toUtf8()), run);
    const auto pairs = Data::FindDuplicates(*program.File, account.ID, run);
    // Compared before the removal, as one row of each pair is gone after it. Equal prices on close
    // days make wrong pairs possible, and the memo would show them.
    for (const auto& pair : pairs) EXPECT_EQ(MemoOf(pair.Imported.ID), MemoOf(pair.Original.ID));
    Data::RemoveDuplicates(*program.File, pairs, true, run);
  }
  QString MemoOf(int64_t transaction) {
    return program.File->SQLSelectSafe("SELECT Memo FROM Transactions WHERE ID = ?", {transaction})->FieldAt(0).Text();
  }

  Account Checking = NewAccount("1", 0), Savings = NewAccount("2", 0), Card = NewAccount("3", 1);

 private:
  std::mt19937 mRandom;
  int mLines = 0;
};

}  // namespace

TEST_F(Household, EndsTheMonthWithTheBalancesOfItsBank) {
  Spend();
  Post(Checking, 27, 2500, "Acme Works", "salary");  // a Friday
  Enter(Checking, 29, 2500, "Acme Works", "salary");
  // One transfer in three versions: it leaves on the 10th, arrives on the 12th and is typed for
  // the 13th. Both statements must end up in the single typed row.
  Post(Checking, 10, -300, "Transfer", "saving");
  Post(Savings, 12, 300, "Transfer", "saving");
  Enter(Checking, 13, -300, "My Savings", "saving", Savings.ID);
  Post(Savings, 30, 1.25, "Interest", "interest");
  // By an import filter a transfer, when the card's statement has brought the other end.
  Post(Card, 14, 450, "Payment, thank you", "bill");
  Post(Checking, 16, -450, "Card bill", "bill");
  // The filter makes the bill from Checking a transfer to the card, which would credit the card a
  // second time if its own line of the 14th stayed beside it.
  program.File.Add("ImportFilters", {{"SearchText", "card bill"}, {"CategoryID", Card.ID}, {"PayeeID", -1}});

  // The spans overlap from the 8th to the 14th and from the 20th to the 24th, so those lines come
  // twice and must count once. The card goes first in each round, so its payment is in the file
  // before the bill of the 16th arrives with the second span.
  for (const auto& [first, last] : {std::pair(1, 14), std::pair(8, 24), std::pair(20, 31)})
    for (const Account* account : {&Card, &Checking, &Savings}) Import(*account, first, last);
  for (const Account* account : {&Checking, &Savings, &Card})
    EXPECT_EQ(ToPlainText(program.File->GetAccountBalance(account->ID)), ToPlainText(account->Balance))
        << account->Number.toStdString();
}
