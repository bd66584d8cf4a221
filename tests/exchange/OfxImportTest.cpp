// Statement files through the assistant, as the user brings them in every month.
#include "exchange/DuplicateTransactionsWindow.h"
#include "exchange/ImportOfxWindow.h"
#include "exchange/SelectAccountWindow.h"
#include "lists/AccountWindow.h"
#include "ofxbridge/Statements.h"
#include "support/Errors.h"
#include "support/Program.h"
#include "transactions/Entry.h"

#include <QFile>

namespace {

// A bank's statement. A row is "DEBIT 20160401 -12.50 F1 Corner Shop".
QByteArray Statement(const QString& account, const QStringList& rows, const QString& balance = {}) {
  // Values have no end tags, as OFX 1 allows: each ends where the next tag begins. A test can
  // therefore append further elements to a name or a balance, and they land inside the same
  // parent.
  QString text =
      "OFXHEADER:100\nDATA:OFXSGML\nVERSION:102\nSECURITY:NONE\nENCODING:UTF-8\nCHARSET:NONE\n"
      "COMPRESSION:NONE\nOLDFILEUID:NONE\nNEWFILEUID:NONE\n\n<OFX><BANKMSGSRSV1><STMTTRNRS><STMTRS>"
      "<BANKACCTFROM><ACCTID>" +
      account + "</BANKACCTFROM><BANKTRANLIST>\n";
  // The first four words are type, date, amount and number. All the rest is the name, which can
  // hold blanks.
  for (const QString& row : rows)
    text += "<STMTTRN><TRNTYPE>" + row.section(' ', 0, 0) + "<DTPOSTED>" + row.section(' ', 1, 1) + "<TRNAMT>" +
            row.section(' ', 2, 2) + "<FITID>" + row.section(' ', 3, 3) + "<NAME>" + row.section(' ', 4) +
            "</STMTTRN>\n";
  text += "</BANKTRANLIST>";
  // Without a balance the whole element is left out, which differs from a balance of 0.
  if (!balance.isEmpty()) text += "<LEDGERBAL><BALAMT>" + balance + "</LEDGERBAL>";
  return (text + "</STMTRS></STMTTRNRS></BANKMSGSRSV1></OFX>").toUtf8();
}

// Drives the import through its windows as a user would, with a data file of its own for each
// test. A test sets Comes and Notes to what the next Import should report and then reads the
// stored rows with Added.
class Ofx : public testing::Test {
 protected:
  using Answer = std::function<void(SelectOfxAccountWindow&)>;
  // Writes the text over the file of the last import and presses Return twice: the first imports,
  // the second closes the window. The answers in choose and expect are for windows that open in
  // between, so they are arranged before the first Return. Without choose, the account has to be
  // found by its number.
  void Import(const QByteArray& text, const Answer& choose = {}, std::function<void()> expect = {}) {
    const QString path = program.File.Folder.Child("bank.ofx").AbsolutePath();
    QFile file(path);
    // A failed ASSERT leaves this method but not the test that called it.
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    file.write(text);
    file.close();
    Drive::WhenModal<ImportOfxWindow>([&](ImportOfxWindow& window) {
      Drive::Type(path);
      if (choose) Drive::WhenModal<SelectOfxAccountWindow>(choose);
      if (expect) expect();
      Drive::Press(Qt::Key_Return);
      EXPECT_EQ(window.StatusText->Text(), Comes ? "Finished" : "Nothing was imported");
      EXPECT_EQ(window.NotesText->Text(), Notes);
      Drive::Press(Qt::Key_Return);
      EXPECT_TRUE(window.IsClosed());
    });
    App().Dispatch("FileImportOfxQfx");
  }
  // Comes and Notes keep their values from one Import to the next until a test changes them.
  bool Comes = true;
  QString Notes;  // what the window says about other accounts in the file, and about a typed balance
  static Answer Into(const QString& account) {
    // The answer is used after Into has returned, so it holds its own copy of the name.
    return [account](SelectOfxAccountWindow& window) {
      Drive::Choose(window.AccountPopup, account);
      Drive::Click(window.OKButton);
    };
  }
  // The account's transactions after the ones that the file starts with.
  QStringList Added(int64_t account, const QString& columns) {
    QStringList rows;
    // Shares is the last transaction that the file starts with. Sorting by ID gives the order of
    // insertion, so a test can skip the rows of earlier imports with mid. A null is shown as a
    // dash.
    const auto found = file->SQLSelectSafe("SELECT ID FROM Transactions WHERE AccountID = ? AND ID > ? ORDER BY ID",
                                           {account, file.Shares});
    for (; !found->AtEnd(); found->MoveNext())
      rows += Entry::Read(*file, "Transactions", found->Field("ID").Integer(), columns);
    return rows;
  }
  // The opening balance of 7 makes it visible in a later sum whether it was kept or replaced.
  int64_t NewAccount(int64_t type, const QString& number = {}) {
    return file.Add("Accounts", {{"Name", "New"},
                                 {"Type", type},
                                 {"LastFourDigits", number},
                                 {"InitialBalance", 7},
                                 {"CurrencyID", file.Dollar}});
  }

  Program program;
  DataFile& file = program.File;
};

}  // namespace

TEST_F(Ofx, EveryLineOfAStatementComesInOnce) {
  // Blanks, dashes and case don't count in an account number. If 12 34-ab did not match 1234AB,
  // the import would ask for the account, and no answer to that is arranged here.
  file->SQLExecuteSafe("UPDATE Accounts SET LastFourDigits = '12 34-ab' WHERE ID = ?", {file.Checking});
  file.Add("ImportFilters", {{"SearchText", "corner"}, {"CategoryID", file.Food}, {"PayeeID", file.Grocer}});
  // Neither a payee nor a category 999 exists. The filter fits the third line, which must still
  // get a payee made from its name, and no category.
  file.Add("ImportFilters", {{"SearchText", "deleted"}, {"CategoryID", 999}, {"PayeeID", 999}});
  file.Add("ImportFilters", {{"SearchText", "savings"}, {"CategoryID", file.Savings}, {"PayeeID", file.Employer}});
  file->SaveLastPayeeCategoryToDB(file.Mueller, file.DiningOut);
  // The day is taken as it is written, without shifting it by the zone: 23:59:59 at -11 stays
  // April 2. 000123 becomes the number 123, and -1,5 has a decimal comma. The codes in the third
  // name stand for e and &, so the payee is deleted & Sons.
  const QStringList march{"DEBIT 20160401 -12.50 F1 CORNER SHOP 17", "000123 20160402120000[-5:EST] -1,5 F2 müller",
                          "DEBIT 20160402235959.000[-11:X] 0 F3 d&#101;leted &#38; Sons",
                          "XFER 20160403 -30 F4 To Savings"};
  const Currency before = file->GetAccountBalance(file.Checking);
  Import(Statement(" 1234AB ", march, "99999"));
  const QString columns = "TransactionDate, Number, PayeeID, CategoryID, Withdrawal, Deposit, Status, Status2, FiTId";
  const QString sons = QString::number(file->GetPayeeID("deleted & Sons"));
  const QStringList expected{
      QString("2016-04-01 00:00:00 DEBIT %1 %2 12.5 - 1 0 F1").arg(file.Grocer).arg(file.Food),
      QString("2016-04-02 00:00:00 123 %1 %2 1.5 - 1 0 F2").arg(file.Mueller).arg(file.DiningOut),
      "2016-04-02 00:00:00 DEBIT " + sons + " -1 0 - 1 0 F3",
      QString("2016-04-03 00:00:00 XFER %1 %2 30 - 1 1 F4").arg(file.Employer).arg(file.Savings)};
  EXPECT_EQ(Added(file.Checking, columns), expected);
  // 12.5 + 1.5 + 0 + 30 = 44. The balance of 99999 in the statement has no effect on this account.
  EXPECT_EQ(file->GetAccountBalance(file.Checking), before - 44) << "The opening balance stays";

  Import(Statement("1234ab", march));
  EXPECT_EQ(Added(file.Checking, columns), expected);
  // The periods of two statements overlap.
  file.Add("ImportFilters", {{"SearchText", "atm"}, {"CategoryID", file.Travel}, {"PayeeID", file.Grocer}});
  // A setting that outlives the import, so it is put back below. With it new lines get the status
  // 0 instead of 1.
  Preferences::DontClearImportedTransaction = true;
  // The first line is the transfer of April in lower case, and f5 repeats F5, since case doesn't
  // count in these numbers. The last line shares F5 too but has another amount, so two of the four
  // come in.
  Import(Statement("1234ab", {march[3].toLower(), "DEBIT 20160501 -8 F5 ATM Lisbon", "DEBIT 20160501 -8 f5 ATM Lisbon",
                              "DEBIT 20160501 -1 F5 ATM fee"}));
  Preferences::DontClearImportedTransaction = false;
  EXPECT_EQ(Added(file.Checking, columns + ", Rate").mid(4),
            QStringList({QString("2016-05-01 00:00:00 DEBIT %1 %2 8 - 0 0 F5 0.8").arg(file.Grocer).arg(file.Travel),
                         QString("2016-05-01 00:00:00 DEBIT %1 %2 1 - 0 0 F5 0.8").arg(file.Grocer).arg(file.Travel)}));

  // Only the user knows what arrives in money that never had a rate.
  file->SQLExecuteSafe("UPDATE Currencies SET Rate = 1 WHERE ID = ?", {file.Euro});
  // With a rate of 1 neither the filter for the ATM nor the last category of Müller may lead to
  // Travel. Both lines keep the category -1 and no rate, where the same filter gave 0.8 before.
  file->SaveLastPayeeCategoryToDB(file.Mueller, file.Travel);
  Import(Statement("1234ab", {"DEBIT 20160502 -21 F6 ATM Lisbon", "DEBIT 20160502 -22 F7 Müller"}));
  EXPECT_EQ(Added(file.Checking, "CategoryID, Withdrawal, Rate").mid(6), QStringList({"-1 21 -", "-1 22 -"}));
}

TEST_F(Ofx, ABankCanNumberItsLinesAnewInEachFile) {
  const QStringList april{"DEBIT 20160401 -800 1 Rent", "CREDIT 20160402 2500 2 Pay", "DEBIT 20160403 -3 3 Kiosk"},
      may{"DEBIT 20160501 -800 1 Rent", "CREDIT 20160503 2500 2 Pay", "DEBIT 20160504 -4 3 Kiosk"};
  // Rent has the same number, amount and name in both months, so the date alone tells May from
  // April. The second round brings both files again and adds nothing.
  for (const QStringList& month : {april, may, april, may}) Import(Statement("1234", month));
  EXPECT_EQ(Added(file.Checking, "COALESCE(Deposit, -Withdrawal), FiTId"),
            QStringList({"-800 1", "2500 2", "-3 3", "-800 1", "2500 2", "-4 3"}));

  // The second ticket of a day is no copy of the first one, which stands in the file as well.
  const QString there = "DEBIT 20160510 -2.5 T1 Tram";
  Import(Statement("1234", {there}));
  Import(Statement("1234", {there, "DEBIT 20160510 -2.5 T2 Tram"}));

  // Or it gives all lines one number.
  const QStringList june{"DEBIT 20160601 -2.5 0 Tram", "DEBIT 20160601 -2.5 0 Tram", "DEBIT 20160602 -2.5 0 Tram"};
  // The two equal lines of June 1 are two rides, so equal lines are counted and not merged. The
  // next file has all three rides again and adds Cinema alone. The 8 rows skipped below are the
  // six of April and May and the two tickets.
  Import(Statement("1234", june));
  Import(Statement("1234", june + QStringList{"DEBIT 20160602 -7 0 Cinema"}));
  EXPECT_EQ(Added(file.Checking, "Withdrawal").mid(8), QStringList({"2.5", "2.5", "2.5", "7"}));
}

TEST_F(Ofx, ABankCanNumberTheLinesOfADayAnewWhileItGoesOn) {
  const auto import = [&](const QStringList& rows, const std::function<void()>& expect = {}) {
    Import(Statement("1234", rows), {}, expect);
  };
  import({"DEBIT 20160401 -3 1 Coffee", "DEBIT 20160401 -4 2 Bread"});
  // Market moves in front, so Coffee goes from 1 to 2 and Bread from 2 to 3. Number 1 now names
  // another line than the stored one.
  const QStringList evening{"DEBIT 20160401 -50 1 Market", "DEBIT 20160401 -3 2 Coffee", "DEBIT 20160401 -4 3 Bread"};
  import(evening, [] {
    Drive::WhenModal<DuplicateTransactionsWindow>([](DuplicateTransactionsWindow& window) {
      // Coffee and Bread are offered as known. Market isn't, as no stored row of that day has its
      // amount.
      EXPECT_EQ(window.TxList->ListCount(), 2);
  Drive::Click(window.OKCancelButtonsContainer1->OKButton);
  Drive::Click(window.OKButton);
});
});
// The stored rows take over the numbers 2 and 3 instead of being doubled, and Market follows as a
// new row.
EXPECT_EQ(Added(file.Checking, "Withdrawal, FiTId"), QStringList({"3 2", "4 3", "50 1"}));

// The user knows better what the bread has cost, even as much as the coffee.
for (const char* amount : {"5", "3"}) {
  // Bread first gets an amount that the file doesn't have, then that of Coffee. The number and the
  // day still tie it to its line, so the import adds nothing, doesn't ask, and leaves the user's
  // amount alone.
  file->SQLExecuteSafe("UPDATE Transactions SET Withdrawal = ? WHERE FiTId = '3'", {amount});
  import(evening);
}
EXPECT_EQ(Added(file.Checking, "Withdrawal, FiTId"), QStringList({"3 2", "3 3", "50 1"}));
}

TEST_F(Ofx, WhatWasTypedBeforeIsOfferedOnce) {
  // Typed two days before the date in the statement but with the same amount, which is near enough
  // to be offered.
  const int64_t typed = file.Add("Transactions", {{"AccountID", file.Checking},
                                                  {"TransactionDate", Date(2016, 4, 1)},
                                                  {"PayeeID", file.Grocer},
                                                  {"CategoryID", file.Groceries},
                                                  {"Withdrawal", 12.5}});
  const QByteArray statement = Statement("1234", {"DEBIT 20160403 -12.50 F1 CORNER", "DEBIT 20160403 -3 F2 CORNER"});
  Import(statement, {}, [] {
    Drive::WhenModal<DuplicateTransactionsWindow>([](DuplicateTransactionsWindow& window) {
      // The line of 3 has no counterpart among the typed ones, so one pair is offered and not two.
      ASSERT_EQ(window.TxList->ListCount(), 1);
      Drive::Click(window.OKCancelButtonsContainer1->OKButton);
      Drive::Press(Qt::Key_Return);
      EXPECT_TRUE(window.IsClosed());
    });
  });
  const QStringList once{"12.5 F1 1", "3 F2 1"};
  // The typed row itself takes the number F1 and the cleared status, while its category stays the
  // user's. The second import then knows it by the number and has nothing to ask.
  EXPECT_EQ(Added(file.Checking, "Withdrawal, FiTId, Status"), once);
  EXPECT_EQ(Entry::Read(*file, "Transactions", typed, "CategoryID"), QString::number(file.Groceries));
  Import(statement);
  EXPECT_EQ(Added(file.Checking, "Withdrawal, FiTId, Status"), once);
}

TEST_F(Ofx, ANewAccountGetsTheBalanceOfTheStatement) {
  // The two lines add up to 250. An account that ends at 1000 must therefore have started with
  // 1000 - 250 = 750.
  const QStringList rows{"DEBIT 20160401 -50 F1 Shop", "CREDIT 20160402 300 F2 Pay"};
  const int64_t first = NewAccount(0, "1"), second = NewAccount(0, "2"), third = NewAccount(0, "3");
  // A split that belongs to a reminder is no transaction, so the first account still counts as
  // new.
  file.Add("Splits", {{"ReminderID", 1}, {"CategoryID", first}, {"Withdrawal", 5}});
  file.Add(
      "Transactions",
      {{"AccountID", file.Checking}, {"TransactionDate", Date(2016, 1, 1)}, {"CategoryID", third}, {"Withdrawal", 5}});
  Notes = "The opening balance was 7.00 and is now 750.00";
  Import(Statement("1", rows, "1000"));
  EXPECT_EQ(Entry::Read(*file, "Accounts", first, "InitialBalance"), "750");
  EXPECT_EQ(file->GetAccountBalance(first), Currency(1000));
  Notes.clear();
  Import(Statement("2", rows));
  EXPECT_EQ(file->GetAccountBalance(second), Currency(257)) << "There was no balance in the file";
  Import(Statement("3", rows, "1000"));
  // 7 + 250 + 5 = 262: the 5 from Checking counts as a transaction of this account, so its opening
  // balance is kept.
  EXPECT_EQ(file->GetAccountBalance(third), Currency(262)) << "It isn't new to who has sent money to it";

  // Some banks write the balance of today into every file.
  const auto until = [&](const char* number, const char* day) {
    return Statement(number, rows, "1000<DTASOF>" + QString(day) + "120000")
        .replace("<BANKTRANLIST>", "<BANKTRANLIST><DTSTART>20160101<DTEND>20160430");
  };
  // A balance dated three days after the end of the statement is still accepted, but at four days
  // the opening 7 stays, which gives 257. An opening balance of 0 is replaced even at four days,
  // and without a note.
  const int64_t typed = NewAccount(0, "4"), empty = NewAccount(0, "5"), fresh = NewAccount(0, "6");
  file->SQLExecuteSafe("UPDATE Accounts SET InitialBalance = 0 WHERE ID = ?", {empty});
  Import(until("4", "20160504"));
  EXPECT_EQ(file->GetAccountBalance(typed), Currency(257));
  Import(until("5", "20160504"));
  EXPECT_EQ(file->GetAccountBalance(empty), Currency(1000));
  Notes = "The opening balance was 7.00 and is now 750.00";
  Import(until("6", "20160503"));
  EXPECT_EQ(file->GetAccountBalance(fresh), Currency(1000));
}

TEST_F(Ofx, TheUserChoosesTheAccountThatNoNumberNames) {
  const QByteArray statement = Statement("777", {"DEBIT 20160401 -1 A x", "DEBIT 20160402 -2 B x"});
  const QStringList before = Entry::Rows(*file, "Transactions");
  Comes = false;
  Import(statement, [](SelectOfxAccountWindow& window) { Drive::Click(window.CancelButton); });
  EXPECT_EQ(Entry::Rows(*file, "Transactions"), before);
  Comes = true;
  Import(statement, [](SelectOfxAccountWindow& window) {
    // The chosen day itself is included, so of April 1 and April 2 the line B remains.
    window.DateCheck->SetValue(true);
    window.CustomDateControl1->SetSafeDateValue(Date(2016, 4, 2));
    Into("Savings")(window);
  });
  EXPECT_EQ(Added(file.Savings, "FiTId"), QStringList("B"));
  Import(statement, [](SelectOfxAccountWindow& window) {
    Drive::Choose(window.AccountPopup, "Visa");
    // Closing the new account unsaved must leave the choice at Visa. A saved one becomes the
    // choice at once, so the OK below imports into Giro.
    Drive::WhenModal<AccountWindow>([](AccountWindow& account) { account.Close(); });
    Drive::Click(window.AddAccountButton);
    EXPECT_EQ(window.AccountPopup->Text(), "Visa");
    Drive::WhenModal<AccountWindow>([](AccountWindow& account) {
      account.NameField->SetText("Giro");
      Drive::Click(account.RecordButtonsContainer1->RecordButton);
    });
    Drive::Click(window.AddAccountButton);
    Drive::Click(window.OKButton);
  });
  // B is in Savings already, but lines are compared within their own account, so both come into
  // Giro: -1 - 2 = -3.
  EXPECT_EQ(program.Rows().filter("Giro"), QStringList("Giro $ -3.00"));
}

TEST_F(Ofx, CardsAreReadInEveryCountry) {
  const QLocale locale;
  // German has a decimal comma, and the amount must still come out as 17.5. The former locale is
  // back before the rows are compared, so it covers the import alone.
  QLocale::setDefault(QLocale("de_DE"));
  Import(QByteArray::fromStdString(Statements::Card), Into("Visa"));
  QLocale::setDefault(locale);
  EXPECT_EQ(Added(file.Visa, "TransactionDate, Number, Deposit, FiTId"),
            QStringList("2016-02-29 00:00:00 CREDIT 17.5 C1"));
  EXPECT_NE(file->GetPayeeID("Café \"Zoë\""), -1);
}

TEST_F(Ofx, OfSeveralAccountsTheFirstComesIntoTheOpenOne) {
  // Both accounts have the number 9. The closed one was added first and must be passed over.
  const int64_t closed = NewAccount(0, "9"), open = NewAccount(0, "9");
  file->SQLExecuteSafe("UPDATE Accounts SET Closed = 1 WHERE ID = ?", {closed});
  // Cuts one statement out of its file, up to the end of the message set, so that several can be
  // strung together in another file.
  const auto part = [](const QByteArray& text) {
    const qsizetype start = text.indexOf("<STMTTRNRS>");
    return text.sliced(start, text.indexOf("</BANKMSGSRSV1>") - start);
  };
  const QByteArray first = Statement("9", {"DEBIT 20160401 -1 A x"}),
                   second = Statement("1234", {"DEBIT 20160401 -2 B x"});
  // Account 5 has no transactions and isn't counted, which makes 2 and not 3. The second statement
  // stays out although its number names Checking.
  Notes = "Only the first of 2 accounts was imported";
  Import(QByteArray(first).replace("</BANKMSGSRSV1>", part(second) + part(Statement("5", {})) + "</BANKMSGSRSV1>"));
  EXPECT_EQ(Added(open, "FiTId"), QStringList("A"));
  EXPECT_EQ(Added(closed, "FiTId") + Added(file.Checking, "FiTId"), QStringList());
}

TEST_F(Ofx, AmountsInForeignMoneyAreTurnedIntoTheAccounts) {
  // CURRENCY means that the amount itself is in that money: 10 * 1.2346 = 12.346, stored as 12.35.
  // ORIGCURRENCY means that it has been converted already, and USD is the currency of the
  // statement, so both of these keep the 10.
  const auto in = [](const char* element, const char* currency) {
    return QString("<%1><CURRATE>1.2346<CURSYM>%2</%1>").arg(element, currency);
  };
  Import(Statement("1234", {"DEBIT 20160401 -10 A Hotel" + in("CURRENCY", "GBP"),
                            "DEBIT 20160402 -10 B Hotel" + in("ORIGCURRENCY", "GBP"),
                            "DEBIT 20160403 -10 C Hotel" + in("CURRENCY", "USD")})
             .replace("<BANKACCTFROM>", "<CURDEF>USD<BANKACCTFROM>"));
  EXPECT_EQ(Added(file.Checking, "Withdrawal"), QStringList({"12.35", "10", "10"}));
}

TEST_F(Ofx, BondsAndOptionsHaveThePriceOfOneAndARealFee) {
  // A bond's price is a percentage: 1000 * 0.99 = 990, and 995 - 990 = 5 is the fee. With 10 units
  // at 99 and a total of 990 the price fits undivided. An option's price is per share, so 1.5 * 10
  // = 15 for a contract, or 1.5 * 100 = 150 if the file gives no size. For the fund 2.9536 *
  // 235.3273 is 695.0627, and what separates it from 695.06 is rounding and no fee.
  const struct {
    const char *Kind, *Values, *Row;
  } rows[] = {{"BUYDEBT", "<UNITS>1000<UNITPRICE>99<TOTAL>-995", "1000 0.99 5"},
              {"SELLDEBT", "<UNITS>-1000<UNITPRICE>98.5<TOTAL>980", "1000 0.985 5"},
              {"BUYDEBT", "<UNITS>10<UNITPRICE>99<TOTAL>-990", "10 99 0"},
              {"BUYOPT", "<UNITS>2<UNITPRICE>1.5<TOTAL>-31<SHPERCTRCT>10", "2 15 1"},
              {"SELLOPT", "<UNITS>-2<UNITPRICE>1.5<TOTAL>299", "2 150 1"},
              {"BUYMF", "<UNITS>2.9536<UNITPRICE>235.3273<TOTAL>-695.06", "2.9536 235.3273 0"}};
  QString text;
  QStringList expected;
  for (const auto& [kind, values, row] : rows) {
    text += QString("<%1><INVTRAN><FITID>%2<DTTRADE>20160401</INVTRAN><SECID><UNIQUEID>U1</SECID>%3</%1>")
                .arg(kind, QString::number(expected.size()), values);
    expected += row;
  }
  Import(("<OFX><INVSTMTTRNRS><INVTRANLIST>" + text + "</INVTRANLIST></INVSTMTTRNRS></OFX>").toUtf8(), Into("Broker"));
  EXPECT_EQ(Added(file.Broker, "InvestmentQuantity, InvestmentPrice, InvestmentFee"), expected);
}

TEST_F(Ofx, InvestmentsOfEveryKind) {
  const char* const inBuy[] = {"BUYDEBT", "BUYMF", "BUYOPT", "BUYOTHER", "BUYSTOCK"};
  const char* const inSell[] = {"SELLDEBT", "SELLMF", "SELLOPT", "SELLOTHER", "SELLSTOCK"};
  int number = 0;
  // Each call takes the next number, so no two rows share a FITID, and odd rows get the security
  // U1, even ones U2.
  const auto details = [&](const char* more) {
    ++number;
    return QString("<INVTRAN><FITID>%1<DTTRADE>20160401</INVTRAN><SECID><UNIQUEID>%2</SECID>%3")
        .arg(QString::number(number), number % 2 ? "U1" : "U2", more);
  };
  QString rows;
  // The fee is what the total has beyond units times price: 52 - 10 * 5 = 2. For the sales below
  // it is what is missing: 4 * 6 - 23 = 1.
  for (const char* kind : inBuy)
    rows += QString("<%1><INVBUY>%2</INVBUY></%1>").arg(kind, details("<UNITS>10<UNITPRICE>5.00<TOTAL>-52.00"));
  for (const char* kind : inSell)
    rows += QString("<%1><INVSELL>%2</INVSELL></%1>").arg(kind, details("<UNITS>-4<UNITPRICE>6<TOTAL>23"));
  // An empty Row marks a kind that brings no transaction. In a TRANSFER the sign of the units
  // chooses between the actions 11 and 10, and the quantity is stored without it.
  const struct {
    const char *Kind, *Values, *Row;
  } others[] = {{"CLOSUREOPT", "<UNITS>1", ""},
                {"INCOME", "<TOTAL>12.50", "2 0 0 0 12.5 12.5 1"},
                {"INVEXPENSE", "<TOTAL>-3", "6 0 0 0 0 -3 0"},
                {"JRNLFUND", "<TOTAL>1", ""},
                {"JRNLSEC", "<UNITS>1", ""},
                {"MARGININTEREST", "<TOTAL>-2", "6 0 0 0 0 -2 0"},
                {"REINVEST", "<TOTAL>-10<UNITS>2<UNITPRICE>4.5", "3 2 4.5 1 10 -10 1"},
                {"RETOFCAP", "<TOTAL>5", "2 0 0 0 5 5 1"},
                {"SPLIT", "<OLDUNITS>1", ""},
                {"TRANSFER", "<UNITS>-3<UNITPRICE>5", "11 3 5 0 0 15 1"},
                {"TRANSFER", "<UNITS>3", "10 3 0 0 0 0 1"}};
  QStringList expected(5, "0 10 5 2 0 -52 1");
  expected += QStringList(5, "1 4 6 1 0 23 1");
  for (const auto& one : others) {
    rows += QString("<%1>%2</%1>").arg(one.Kind, details(one.Values));
    if (*one.Row) expected += one.Row;
  }
  rows += "<INVBANKTRAN><STMTTRN><TRNTYPE>CREDIT<DTPOSTED>20160401<TRNAMT>100<FITID>C</STMTTRN></INVBANKTRAN>";
  expected += "7 0 0 0 0 100 0";
  // The list of securities gives U1 the symbol acme, which has to find the existing investment in
  // spite of its case. U2 is missing from the list and is stored under its own identifier.
  const QByteArray statement =
      ("OFXHEADER:100\n\n<OFX><INVSTMTMSGSRSV1><INVSTMTTRNRS><INVSTMTRS><INVACCTFROM><ACCTID>X</INVACCTFROM>"
       "<INVTRANLIST>" +
       rows +
       "</INVTRANLIST></INVSTMTRS></INVSTMTTRNRS></INVSTMTMSGSRSV1><SECLISTMSGSRSV1><SECLIST><STOCKINFO><SECINFO>"
       "<SECID><UNIQUEID>U1</SECID><TICKER>acme</SECINFO></STOCKINFO></SECLIST></SECLISTMSGSRSV1></OFX>")
          .toUtf8();
  Import(statement, Into("Broker"));
  EXPECT_EQ(Added(file.Broker,
                  "InvestmentAction, InvestmentQuantity, InvestmentPrice, InvestmentFee, "
                  "InvestmentDividend, COALESCE(Deposit, -Withdrawal), InvestmentID IS NOT NULL"),
            expected);
  EXPECT_EQ(Added(file.Broker, "InvestmentID").first(), QString::number(file.Acme));
  EXPECT_NE(file->GetInvestmentId("U2"), -1) << "A security without a symbol is one of its own";

  file->SQLExecuteSafe("UPDATE Investments SET Name = 'Bond Fund' WHERE Name = 'U2'");
  // The changed numbers make all lines look new, so possible duplicates are offered, and the
  // window is closed without joining them. A search for U2 by name alone would now create it a
  // second time.
  Import(QByteArray(statement).replace("<FITID>", "<FITID>next"), Into("Broker"), [] {
    Drive::WhenModal<DuplicateTransactionsWindow>(
        [](DuplicateTransactionsWindow& window) { Drive::Click(window.OKButton); });
  });
  EXPECT_EQ(file->GetInvestmentId("U2"), -1) << "The next statement finds it under the user's name";

  Import(QByteArray::fromStdString(Statements::Investment), Into("Savings"));
  EXPECT_EQ(Added(file.Savings, "Number, COALESCE(Deposit, -Withdrawal)"), QStringList({" -52", "88 -7"}));
}

TEST_F(Ofx, ABrokenFileChangesNothing) {
  const QByteArray good = Statement("1234", {"DEBIT 20160401 -1 A New One", "DEBIT 20160402 -2 B x"});
  const QStringList before = Entry::Rows(*file, "Transactions") + Entry::Rows(*file, "Payees");
  // The second text lacks its last 40 characters and with them the closing tags. In the last one a
  // good line comes before the amount that is too large, and neither its row nor its payee may
  // stay behind.
  const struct {
    QByteArray Text;
    const char* Message;
  } cases[] = {
      {"hello", "Error reading import file:\nThis is not OFX data. ("},
      {good.first(good.size() - 40), "Error reading import file:\n"},
      {Statement("1234", {}), "Error reading import file:\nno transactions\nThere is no statement of this kind. ("},
      {Statement("1234", {"DEBIT 20160401 -1 A New", "DEBIT 20160402 99999999999999999999 B x"}),
       "The file has an amount that is too large"},
  };
  Comes = false;
  for (const auto& one : cases) {
    // Built anew for each case, so that a message left from one can't pass for that of the next.
    Errors errors;
    Import(one.Text);
    EXPECT_TRUE(errors.Take().startsWith(one.Message)) << one.Message;
    EXPECT_EQ(errors.LastPlace, "ReadOfxFile");
  }
  // A goes in before B fails, so the comparison below shows that rows already written are taken
  // back, together with their new payees.
  file->SQLExecuteSafe(
      "CREATE TRIGGER Stuck BEFORE INSERT ON Transactions WHEN NEW.FiTId = 'B' "
      "BEGIN SELECT RAISE(ABORT, 'no'); END");
  {
    Errors errors;
    Import(good);
    EXPECT_EQ(errors.Messages.size(), 1);
  }
  EXPECT_EQ(Entry::Rows(*file, "Transactions") + Entry::Rows(*file, "Payees"), before);
  file->SQLExecuteSafe("DROP TRIGGER Stuck");
  Comes = true;
  Import(QByteArray(good).replace("<NAME>", "<ODD><NAME>").replace("</BANKACCTFROM>", "<STRANGE></BANKACCTFROM>"));
  EXPECT_EQ(Added(file.Checking, "FiTId"), QStringList({"A", "B"})) << "Elements that nothing ends are no damage";
}
