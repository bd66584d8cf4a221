// Statement files as the library reads them.
#include <gtest/gtest.h>

#include <QFile>
#include <QTemporaryDir>
#include <random>

#include "ofxbridge/Bridge.h"
#include "ofxbridge/Statements.h"

namespace {

// Each test writes an OFX text to a file in a temporary folder and has the bridge's bank, card or
// investment component read it. A read returns 0 on success, after which the component's getters
// give the account, the balance and the rows as text; otherwise the last error says why. The
// components keep rows and settings between calls, so the fixture resets them before and after
// each test. Most inputs are made by changing a few characters of the texts in Statements, so a
// test depends on the exact wording of those texts.
class StatementFile : public testing::Test {
 protected:
  StatementFile() { Initialize(); }
  ~StatementFile() override { Initialize(); }

  // The local QFile closes on return, so the whole text is in the file before a component opens
  // it. The pointer belongs to mPath and stays valid as long as the fixture, but a later call
  // replaces what lies behind it.
  const char* Write(const std::string& text) {
    QFile file(QString::fromStdString(mPath));
    file.remove();  // overwriting one would wait for the disk
    EXPECT_TRUE(file.open(QIODevice::WriteOnly));
    // The length is passed along because a text may hold zero bytes, which the damage test can put
    // there.
    file.write(text.data(), static_cast<qint64>(text.size()));
    return mPath.c_str();
  }
  // What the bank component says about the statement with one text changed.
  std::string ErrorOf(std::string text, const std::string& before, const std::string& after) {
    const size_t place = text.find(before);
    EXPECT_NE(place, std::string::npos) << before;
    const int64_t status = BankStatement_ReadOFXDataFile(Write(text.replace(place, before.size(), after)));
    // Status and error text have to agree: 0 comes with an empty error, anything else with a
    // message.
    EXPECT_EQ(status == 0, BankStatement_GetLastError2()[0] == '\0');
    return BankStatement_GetLastError2();
  }

  // It stands before mPath, whose initializer asks it for the path; members are built in the order
  // of their declaration.
  QTemporaryDir mFolder;
  const std::string mPath = mFolder.filePath("statement.ofx").toStdString();
};

}  // namespace

TEST_F(StatementFile, OfABank) {
  ASSERT_EQ(BankStatement_ReadOFXDataFile(Write(Statements::Bank)), 0) << BankStatement_GetLastError2();
  EXPECT_STREQ(BankStatement_AccountId(), "0012345678");
  EXPECT_STREQ(BankStatement_LedgerBalance(), "1250.25");
  ASSERT_EQ(BankStatement_TxCount(), 2);
  EXPECT_STREQ(BankStatement_TxDatePosted(0), "03/15/2016 11:30:00 PM") << "The day is the bank's, not that of UTC";
  EXPECT_STREQ(BankStatement_TxPayeeName(0), "Müller & Co");
  EXPECT_STREQ(BankStatement_TxMemo(0), "&#39;Easter&#39; <3");
  EXPECT_STREQ(BankStatement_TxAmount(0), "-50.00");
  // A value that a row lacks is an empty text, so callers can compare it without a check for null.
  EXPECT_STREQ(BankStatement_TxCheckNumber(0), "");
  EXPECT_STREQ(BankStatement_TxTypeDescription(1), "CHECK");
  EXPECT_STREQ(BankStatement_TxDatePosted(1), "03/01/2016 12:00:00 AM");
  EXPECT_STREQ(BankStatement_TxPayeeName(1), "Smith");
  EXPECT_STREQ(BankStatement_TxAmount(1), "1300.25");
  EXPECT_STREQ(BankStatement_TxCheckNumber(1), "1001");
  EXPECT_STREQ(BankStatement_TxFITID(1), "A2");
  // Rows count from 0, so 2 is one past the last; such a row gives an empty text too.
  EXPECT_STREQ(BankStatement_TxFITID(2), "");
}

TEST_F(StatementFile, CommentsAreNoPartOfIt) {
  std::string text = Statements::Bank;
  // Each comment goes in front of its place, and one splits a number: 1, the comment, then 250.25
  // must still read as 1250.25. The tags inside the comment would open and close elements if they
  // were taken for markup.
  for (const char* place : {"\r\n<OFX>", "nt Co", "1<CHECKNUM>", "250.25<DTASOF>", "<BANKMSGSRSV1>", "&amp;"})
    if (const size_t found = text.find(place); found != std::string::npos)
      text.insert(found, "<!-- not <OFX> nor </STMTTRN> -->");
  // Inside CDATA the same characters are plain text, so here the comment marks belong to the name
  // and must survive.
  text.replace(text.find("Smith"), 5, "<![CDATA[<!-- Smith -->]]>");
  ASSERT_EQ(BankStatement_ReadOFXDataFile(Write(text)), 0) << BankStatement_GetLastError2();
  EXPECT_STREQ(BankStatement_LedgerBalance(), "1250.25");
  ASSERT_EQ(BankStatement_TxCount(), 2);
  EXPECT_STREQ(BankStatement_TxPayeeName(0), "Müller & Co");
  EXPECT_STREQ(BankStatement_TxPayeeName(1), "<!-- Smith -->");
}

TEST_F(StatementFile, InTheCodePageThatItsHeadNames) {
  // The same bytes read differently by head: AF and 8C are Ż and Ś in 1250, but ¯ and Œ in 1252.
  // D3 A3 also forms a valid UTF-8 sequence, so validity alone cannot decide, yet a name that
  // really is UTF-8 is read as such in spite of the head. A page that nobody knows, 9999, is no
  // reason to refuse the file.
  const struct {
    const char *Charset, *Name, *Read;
  } cases[] = {{"1250",
                "\xAF"
                "ABKA \x8CWIT",
                "ŻABKA ŚWIT"},
               {"1250", "SP\xD3\xA3KA", "SPÓŁKA"},  // could be UTF-8
               {"1250", "ŻABKA", "ŻABKA"},          // and this is
               {"1251", "\xC0\xE7\xE1\xF3\xEA\xE0", "Азбука"},
               {"1252",
                "\xAF"
                "ABKA \x8CWIT",
                "¯ABKA ŒWIT"},
               {"8859-2",
                "\xA3\xF3"
                "d\xBC",
                "Łódź"},
               {"9999", "M\xFCller", "Müller"}};
  for (const auto& [charset, name, read] : cases) {
    std::string text = Statements::Bank;
    text.replace(text.find("CHARSET:1252"), 12, std::string("CHARSET:") + charset);
    const size_t start = text.find("<NAME>") + 6;
    // The value may have no end tag, so it ends at the line break or at the next tag, whichever
    // comes first.
    text.replace(start, text.find_first_of("\r<", start) - start, name);
    ASSERT_EQ(BankStatement_ReadOFXDataFile(Write(text)), 0) << BankStatement_GetLastError2();
    EXPECT_STREQ(BankStatement_TxPayeeName(0), read) << charset;
  }
}

TEST_F(StatementFile, OfACard) {
  ASSERT_EQ(CCStatement_ReadOFXDataFile(Write(Statements::Card)), 0) << CCStatement_GetLastError2();
  EXPECT_STREQ(CCStatement_CardNumber(), "4111-2222");
  EXPECT_STREQ(CCStatement_LedgerBalance(), "");
  ASSERT_EQ(CCStatement_TxCount(), 1);
  EXPECT_STREQ(CCStatement_TxDatePosted(0), "02/29/2016 12:00:00 PM");
  EXPECT_STREQ(CCStatement_TxPayeeName(0), "Café \"Zoë\"");
  // Amounts keep the digits that the file gives them: 17.5 is not padded to 17.50.
  EXPECT_STREQ(CCStatement_TxAmount(0), "17.5");
  EXPECT_STREQ(CCStatement_TxMemo(0), "");

  // The same valid file has to fail in the bank component, which must not pass card rows off as
  // its own.
  EXPECT_NE(BankStatement_ReadOFXDataFile(mPath.c_str()), 0);
  EXPECT_STREQ(BankStatement_GetLastError2(), "There is no statement of this kind.");
}

TEST_F(StatementFile, OfInvestments) {
  ASSERT_EQ(InvStatement_ReadOFXDataFile(Write(Statements::Investment)), 0) << InvStatement_GetLastError2();
  EXPECT_STREQ(InvStatement_AccountId(), "Z9");
  EXPECT_STREQ(InvStatement_AvailableCash(), "941");
  ASSERT_EQ(InvStatement_TxCount(), 2);
  EXPECT_EQ(InvStatement_TxType(0), 4);
  EXPECT_STREQ(InvStatement_TxDate(0), "02/01/2016 12:00:00 AM");
  EXPECT_STREQ(InvStatement_TxUnits(0), "10");
  EXPECT_STREQ(InvStatement_TxUnitPrice(0), "5.00");
  // The total is not worked out from the row: 10 units at 5.00 make 50, not 52.
  EXPECT_STREQ(InvStatement_TxTotal(0), "-52.00");
  EXPECT_STREQ(InvStatement_TxMemo(0), "Bought");
  EXPECT_STREQ(InvStatement_TxSecurityId(0), "0378");
  EXPECT_STREQ(InvStatement_TxSubAccountSec(0), "CASH");
  EXPECT_STREQ(InvStatement_TxSubAccountFund(0), "MARGIN");
  EXPECT_EQ(InvStatement_TxType(1), 20);
  EXPECT_STREQ(InvStatement_TxTotal(1), "-7");
  EXPECT_STREQ(InvStatement_TxName(1), "Landlord");
  EXPECT_NE(std::string(InvStatement_TxAggregate(1)).find("<CHECKNUM>88</CHECKNUM>"), std::string::npos);
  ASSERT_EQ(InvStatement_SecCount(), 1);
  EXPECT_STREQ(InvStatement_SecSecurityId(0), "0378");
  EXPECT_STREQ(InvStatement_SecTicker(0), "APL");
}

TEST_F(StatementFile, RowsOfTwoAccountsNeverMix) {
  std::string text = Statements::Bank;
  const size_t start = text.find("<STMTTRNRS>"), end = text.find("</BANKMSGSRSV1>");
  std::string empty = text.substr(start, end - start), second = empty;
  // Cutting from the first row to the end of the list leaves a statement with an account but no
  // rows.
  empty.replace(empty.find("<STMTTRN>"), empty.find("</BANKTRANLIST>") - empty.find("<STMTTRN>"), "");
  empty.replace(empty.find("0012345678"), 10, "1");
  second.replace(second.find("0012345678"), 10, "2");
  // The later place is filled first, because an insertion at start would shift end. The file then
  // holds account 1 without rows, 0012345678 with two and 2 with two.
  text.insert(end, second).insert(start, empty);
  ASSERT_EQ(BankStatement_ReadOFXDataFile(Write(text)), 0) << BankStatement_GetLastError2();
  // The account without rows is passed over although it comes first, and the count stays at 2
  // instead of 4.
  EXPECT_STREQ(BankStatement_AccountId(), "0012345678");
  EXPECT_EQ(BankStatement_TxCount(), 2);
}

TEST_F(StatementFile, AllPartsOfOneAccountAreOneStatement) {
  // The end date also serves as the balance, so the balance that is read tells which part it came
  // from.
  const auto part = [](const std::string& owner, const std::string& id, const std::string& end) {
    return "<STMTTRNRS><STMTRS><CURDEF>USD<BANKACCTFROM>" + owner + "</BANKACCTFROM><BANKTRANLIST><DTSTART>20160101" +
           "<DTEND>" + end + "<STMTTRN><DTPOSTED>20160201<TRNAMT>-1<FITID>" + id +
           "</STMTTRN></BANKTRANLIST><LEDGERBAL><BALAMT>" + end + "<DTASOF>" + end +
           "</LEDGERBAL></STMTRS></STMTTRNRS>";
  };
  // Bank and number are equal; only the type tells these two accounts apart.
  const std::string checking = "<BANKID>1<ACCTID>7<ACCTTYPE>CHECKING", savings = "<BANKID>1<ACCTID>7<ACCTTYPE>SAVINGS";
  std::string text = "<OFX>" + part(checking, "A", "20160229") + part(savings, "B", "20160430") +
                     part(checking, "C", "20160331") + part(checking, "D", "20160131");
  const size_t dollars = text.size();
  text += part(checking, "E", "20160531");
  // The search starts where the fifth part begins, so only that one changes its currency.
  text.replace(text.find("USD", dollars), 3, "EUR");
  ASSERT_EQ(BankStatement_ReadOFXDataFile(Write(text + "</OFX>")), 0) << BankStatement_GetLastError2();
  std::string ids;
  for (int row = 0; row < BankStatement_TxCount(); ++row) ids += BankStatement_TxFITID(row);
  // B belongs to the savings account and E is in euros, so neither joins the three dollar parts of
  // the checking account.
  EXPECT_EQ(ids, "ACD");
  // The balance comes from the part that ends last, C on 31 March, and not from D, which is last
  // in the file.
  EXPECT_STREQ(BankStatement_LedgerBalance(), "20160331");
  // Checking in dollars, savings, and checking in euros make three.
  EXPECT_EQ(BankStatement_StatementCount(), 3);
}

TEST_F(StatementFile, AnElementWithoutValueAndEndTagIsNamedUntilItIsAllowed) {
  EXPECT_EQ(ErrorOf(Statements::Bank, "<FITID>A1", "<Sic><FITID>A1"), "Unbalanced element tag: SIC");
  EXPECT_EQ(BankStatement_TxCount(), 0);
  BankStatement_Config("ExtraTags=SIC");
  // A second list adds to the first: SIC is still allowed in the read that follows.
  BankStatement_Config("ExtraTags=FOO=OFXLog=/nowhere");
  // The file is the one that ErrorOf has just written, so only the settings differ between failure
  // and success.
  ASSERT_EQ(BankStatement_ReadOFXDataFile(mPath.c_str()), 0) << BankStatement_GetLastError2();
  EXPECT_STREQ(BankStatement_TxFITID(0), "A1");
  EXPECT_EQ(BankStatement_TxCount(), 2);

  Initialize();
  EXPECT_EQ(BankStatement_TxCount(), 0);
  EXPECT_NE(BankStatement_ReadOFXDataFile(mPath.c_str()), 0) << "Settings hold until the components are reset";
}

TEST_F(StatementFile, WhatIsWrongEndsInAnError) {
  const std::string& bank = Statements::Bank;
  EXPECT_EQ(ErrorOf(bank, "-50.00", "fifty"), "\"fifty\" is not an amount.");
  EXPECT_EQ(ErrorOf(bank, "<TRNAMT>-50.00", ""), "An amount is missing.");
  // It has the shape of a date, but February 2016 ends on the 29th.
  EXPECT_EQ(ErrorOf(bank, "20160301\r\n<TRNAMT>", "20160230\r\n<TRNAMT>"), "\"20160230\" is not a date.");
  EXPECT_EQ(ErrorOf(bank, "<CODE>0<SEVERITY>INFO", "<CODE>15500<SEVERITY>ERROR<MESSAGE>Signon invalid"),
            "Signon invalid");
  // Ten thousand open elements must meet a limit, as a reader that went down without one could
  // exhaust the stack.
  EXPECT_EQ(ErrorOf(
                bank, "<STMTRS>",
                "<STMTRS>" + std::string(1000, ' ') +
                    [] {
                      std::string deep;
                      for (int i = 0; i < 10000; ++i) deep += "<A>";
                      return deep;
                    }()),
            "The OFX data is nested too deeply.");
  // Replacing the mark by itself changes nothing; it lets ErrorOf take a text that is not OFX at
  // all.
  EXPECT_EQ(ErrorOf("!Type:Bank\nD1/1/2016\n", "!", "!"), "This is not OFX data.");
  EXPECT_NE(BankStatement_ReadOFXDataFile(mFolder.path().toUtf8().constData()), 0);
  EXPECT_NE(BankStatement_ReadOFXDataFile("/nowhere"), 0);
}

TEST_F(StatementFile, ATruncatedOneIsNeverReadInPart) {
  // The longest piece stops right before the last end tag, so even a file that lacks nothing else
  // is refused. Each piece goes to all three components, since the two of another kind must fail
  // as well.
  for (const std::string& text : {Statements::Bank, Statements::Card, Statements::Investment})
    for (size_t length = 0; length <= text.rfind("</OFX"); ++length) {
      Write(text.substr(0, length));
      ASSERT_NE(BankStatement_ReadOFXDataFile(mPath.c_str()), 0) << length;
      ASSERT_NE(CCStatement_ReadOFXDataFile(mPath.c_str()), 0) << length;
      ASSERT_NE(InvStatement_ReadOFXDataFile(mPath.c_str()), 0) << length;
    }
}

TEST_F(StatementFile, DamageEndsInAnErrorOrInAStatement) {
  // The seed is fixed and the standard lays down what this generator yields, so a failing variant
  // comes back in each run. The library's distributions may differ between platforms, hence the
  // plain remainders.
  std::mt19937 random(2016);
  const std::string texts[] = {Statements::Bank, Statements::Card, Statements::Investment};
  for (int variant = 0; variant < 3000; ++variant) {
    std::string text = texts[variant % 3];
    for (size_t changes = 1 + random() % 4; changes > 0; --changes) {
      // Between 1 and 40 characters, but no more than are left behind the place.
      const size_t place = random() % text.size(), length = std::min(random() % 40 + 1, text.size() - place);
      switch (random() % 4) {
        case 0:
          text[place] = static_cast<char>(random());
          break;
        case 1:
          text.erase(place, length);
          break;
        case 2:
          text.insert(random() % text.size(), text.substr(place, length));
          break;
        default:
          // The remainder is 0 to 6, one of the seven marks and not the zero that ends the
          // literal.
          text.insert(place, 1, "<>/&!?-"[random() % 7]);
      }
    }
    Write(text);
    // The results are ignored because damage may leave a readable statement; what counts is that
    // each call returns.
    BankStatement_ReadOFXDataFile(mPath.c_str());
    CCStatement_ReadOFXDataFile(mPath.c_str());
    InvStatement_ReadOFXDataFile(mPath.c_str());
    for (int row = 0; row < InvStatement_TxCount(); ++row) EXPECT_NE(InvStatement_TxAggregate(row), nullptr);
  }
}
