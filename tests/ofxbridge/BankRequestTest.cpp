// What the library asks an institution, and what it makes of the answers.
#include <gtest/gtest.h>
#include <sys/stat.h>

#include <QFile>
#include <QTemporaryDir>

#include "ofxbridge/Bridge.h"
#include "support/Institution.h"

namespace {

constexpr const char* User = "anna";

// Gives each test an institution of its own and wraps the long calls of the library, so that a
// test names only what it varies. The library keeps its settings and last results between calls,
// which is why Initialize runs before and after each test.
class BankRequest : public testing::Test {
 protected:
  BankRequest() {
    Initialize();
    mBank.Add("100200300", "20160315", "-50.00", "A1", "Grocer");
    // Lies before the period that GetStatement asks for, so a statement must leave it out.
    mBank.Add("100200300", "20160201", "9.00", "A0", "Too early");
    mBank.Balances["100200300"] = "1250.25";
  }
  ~BankRequest() override { Initialize(); }

  // The period is passed as month, day and year, whatever date format is configured for the
  // answers. The 1 after it is the account type, which arrives as SAVINGS.
  int64_t GetStatement(const std::string& url, const char* password = "secret") {
    BankStatement_Config("OFXDateFormat=YYYYMMdd");
    return BankStatement_GetStatement(User, password, "100200300", "021000021", url.c_str(), "77", "Test", "03/01/2016",
                                      "03/16/2016", 1, "QWIN", "2500");
  }
  int64_t GetStatement() { return GetStatement(mBank.Url()); }

  // Paying and changing a bill take the same long list and differ in the ids at its end. Without
  // changes a new bill goes to payee 101; otherwise changes is the id of the payment to alter. The
  // name, the empty address lines and the line break in the memo are there to test how text is
  // written.
  int64_t Pay(const char* amount, const char* changes = nullptr) {
    const auto pay = [&](auto operation, auto... ids) {
      return operation(User, "secret", "100200300", "021000021", mBank.Url().c_str(), "77", "Test", 0, "QWIN", "2500",
                       "Müller & <Co>", "", "2 Side St", "", "Here", "NY", "10001", "", "555", "C-1", amount,
                       "03/25/2016 12:00:00 PM", "March\nrent", ids...);
    };
    return changes ? pay(BillPayment_ModifyBill, changes, "101") : pay(BillPayment_PayBill, "101");
  }
  // Success is read from the last error, which must be empty after a call that worked and filled
  // after one that didn't.
  void SyncPayments(bool succeeds = true) {
    BillPayment_SyncPayments(User, "secret", "100200300", "021000021", mBank.Url().c_str(), "77", "Test", 0, "QWIN",
                             "2500", "0");
    EXPECT_EQ(*BillPayment_GetLastError2() == '\0', succeeds) << BillPayment_GetLastError2();
  }
  void SyncPayees(bool succeeds = true) {
    BillPayment_SyncPayees(User, "secret", mBank.Url().c_str(), "77", "Test", "QWIN", "2500", "REFRESH");
    EXPECT_EQ(*BillPayment_GetLastError2() == '\0', succeeds) << BillPayment_GetLastError2();
  }

  Institution mBank;
};

}  // namespace

TEST_F(BankRequest, ForWhatAnInstitutionOffers) {
  ASSERT_EQ(FiProfile_GetProfile(User, "secret", mBank.Url().c_str(), "77", "Test", "01/01/1990", "QWIN", "2500"), 0)
      << FiProfile_GetLastError2();
  ASSERT_EQ(FiProfile_MessageSetCount(), 7);
  EXPECT_STREQ(FiProfile_MessageSetName(1), "SIGNUPMSGSET");
  EXPECT_NE(std::string(FiProfile_MessageSetAggregate(1)).find("<AVAILACCTS>Y"), std::string::npos);
  EXPECT_EQ(FiProfile_MessageSetUrl(2), mBank.Url());
  EXPECT_FALSE(FiProfile_SignonPinChangeFirst(0));

  // The institution now demands a new password, and the profile has to pass this on.
  mBank.MustChangePassword = true;
  FiProfile_GetProfile(User, "secret", mBank.Url().c_str(), "77", "Test", "01/01/1990", "QWIN", "2500");
  EXPECT_TRUE(FiProfile_SignonPinChangeFirst(0));
  // The value contains an equals sign itself, so the setting must be split at the first one.
  FiProfile_Config("NewPassword=a=b");
  // With a new password configured, the same call also changes it at the institution.
  EXPECT_EQ(FiProfile_GetProfile(User, "secret", mBank.Url().c_str(), "77", "Test", "01/01/1990", "QWIN", "2500"), 0);
  EXPECT_EQ(mBank.Password, "a=b");
}

TEST_F(BankRequest, ForTheAccountsOfAUser) {
  ASSERT_EQ(Account_GetInfo(User, "secret", mBank.Url().c_str(), "77", "Test", "01/01/1990", "QWIN", "2500"), 0)
      << Account_GetLastError2();
  std::string accounts;
  // Reads five fields of each account through their functions. The type comes last and ends the
  // line, so the comparison with it picks the line break over the comma. Cards and investments
  // have no type, and their bank id is empty, which leaves two commas together.
  for (int i = 0; i < Account_GetAccCount(); ++i)
    for (const auto field : {Account_GetAccServiceType, Account_GetAccDescription, Account_GetAccBankId,
                             Account_GetAccId, Account_GetAccType})
      accounts += std::string(field(i)) + (field == Account_GetAccType ? "\n" : ",");
  EXPECT_EQ(accounts,
            "BANKING,Everyday,021000021,100200300,CHECKING\n"
            "BANKING,Rainy days,021000021,100200301,SAVINGS\n"
            "CREDITCARD,Card,,4111222233334444,\n"
            "INVESTMENT,Shares,,INV-77,\n");
}

TEST_F(BankRequest, ForStatements) {
  ASSERT_EQ(GetStatement(), 0) << BankStatement_GetLastError2();
  // Two transactions were added for this account, but only Grocer lies within the period.
  ASSERT_EQ(BankStatement_TxCount(), 1);
  EXPECT_STREQ(BankStatement_TxPayeeName(0), "Grocer");
  EXPECT_STREQ(BankStatement_LedgerBalance(), "1250.25");
  EXPECT_NE(mBank.Requests[0].find("<ACCTTYPE>SAVINGS"), std::string::npos);

  mBank.Add("4111222233334444", "20160310", "-7", "C1", "Cinema");
  ASSERT_EQ(CCStatement_GetStatement(User, "secret", "4111222233334444", mBank.Url().c_str(), "77", "Test",
                                     "03/01/2016", "03/16/2016", "QWIN", "2500"),
            0)
      << CCStatement_GetLastError2();
  EXPECT_STREQ(CCStatement_TxPayeeName(0), "Cinema");

  mBank.Add(
      "INV-77", "20160310",
      "<SELLSTOCK><INVSELL><INVTRAN><FITID>I1<DTTRADE>20160310</INVTRAN><SECID><UNIQUEID>037833100<UNIQUEIDTYPE>CUSIP"
      "</SECID><UNITS>-4<UNITPRICE>6<TOTAL>23<SUBACCTSEC>CASH<SUBACCTFUND>CASH</INVSELL><SELLTYPE>SELL</SELLSTOCK>");
  ASSERT_EQ(InvStatement_GetStatement(User, "secret", "INV-77", mBank.Url().c_str(), "77", "Test", "broker.example",
                                      "03/01/2016", "03/16/2016", "QWIN", "2500"),
            0)
      << InvStatement_GetLastError2();
  EXPECT_EQ(InvStatement_TxType(0), 17);
  EXPECT_STREQ(InvStatement_TxUnits(0), "-4");
  // The transaction names its security only by UNIQUEID, so the ticker has to be looked up
  // elsewhere in the answer.
  EXPECT_STREQ(InvStatement_SecTicker(0), "APL");
}

TEST_F(BankRequest, ToPayChangeAndCancelABill) {
  ASSERT_EQ(Pay("100.00"), 0) << BillPayment_GetLastError2();
  const std::string& request = mBank.Requests[0];
  // The umlaut is sent as one byte, and the signs that would read as markup are escaped. The empty
  // second address line is left out, so CITY follows ADDR1, and the line break in the memo becomes
  // a space.
  for (const char* part : {"<NAME>M\xFCller &amp; &lt;Co&gt;\r\n<ADDR1>2 Side St\r\n<CITY>", "<MEMO>March rent\r\n",
                           "<DTDUE>20160325120000.000\r\n", "<PAYEELSTID>101\r\n"})
    EXPECT_NE(request.find(part), std::string::npos) << request;

  SyncPayments();
  // The id is given by the institution, and the first sync is how the test learns it.
  const std::string id = BillPayment_GetSyncPaymentId(0);
  ASSERT_EQ(Pay("150,00", id.c_str()), 0) << BillPayment_GetLastError2();  // some institutions write it like that
  ASSERT_EQ(BillPayment_CancelPayment(User, "secret", mBank.Url().c_str(), "77", "Test", "QWIN", "2500", id.c_str()),
            0);
  SyncPayments();
  // The bill, its change and its cancellation are three entries, in that order. Entry 1 therefore
  // has the new amount and entry 2 the same id as the payment it cancels.
  ASSERT_EQ(BillPayment_GetSyncPaymentCount(), 3);
  EXPECT_STREQ(BillPayment_GetSyncPaymentAmount(1), "150.00");
  EXPECT_STREQ(BillPayment_GetSyncPaymentDateDue(1), "03/25/2016 12:00:00 PM");
  EXPECT_STREQ(BillPayment_GetSyncPaymentPayeeListId(1), "101");
  EXPECT_STREQ(BillPayment_GetSyncPaymentPayeeAccount(1), "C-1");
  EXPECT_STREQ(BillPayment_GetSyncPaymentStatus(1), "WILLPROCESSON");
  EXPECT_STREQ(BillPayment_GetSyncPaymentStatus(2), "CANCELEDON");
  EXPECT_EQ(BillPayment_GetSyncPaymentId(2), id);
}

TEST_F(BankRequest, ToKeepPayees) {
  // The id of the new payee is kept by the library until it is asked for, so it is read straight
  // after the call and copied.
  const auto add = [&](const char* name) {
    EXPECT_EQ(BillPayment_AddPayee(User, "secret", mBank.Url().c_str(), "77", "Test", "QWIN", "2500", name, "1 Main St",
                                   "", "", "Here", "NY", "10001", "", "555"),
              0)
        << BillPayment_GetLastError2();
    return std::string(BillPayment_GetPayeeListId());
  };
  const std::string landlord = add("Landlord"), gas = add("Gas"), water = add("Water & Sons");
  EXPECT_EQ(BillPayment_DeletePayee(User, "secret", mBank.Url().c_str(), "77", "Test", "QWIN", "2500", gas.c_str()), 0);
  EXPECT_EQ(BillPayment_ModifyPayee(User, "secret", mBank.Url().c_str(), "77", "Test", "QWIN", "2500", landlord.c_str(),
                                    "Landlady", "3 Hill Rd", "", "", "There", "NJ", "07001", "", "556"),
            0);
  SyncPayees();
  // Three were added and one deleted. The changed payee keeps its id and its place.
  ASSERT_EQ(BillPayment_GetSyncPayeeCount(), 2);
  EXPECT_EQ(BillPayment_GetSyncPayeeListId(0), landlord);
  EXPECT_STREQ(BillPayment_GetSyncPayeeName(0), "Landlady");
  EXPECT_STREQ(BillPayment_GetSyncPayeeCity(0), "There");
  EXPECT_EQ(BillPayment_GetSyncPayeeListId(1), water);
  EXPECT_STREQ(BillPayment_GetSyncPayeeName(1), "Water & Sons");
}

TEST_F(BankRequest, IsNotRepeatedWhenItsAnswerIsReadAgain) {
  // Puts an unknown tag into each answer on its way back. The institution has carried out the
  // payment by then, though the library can't read the confirmation.
  mBank.OnItsWay = [](std::string answer) { return answer.insert(answer.find("<PMTPRCSTS>"), "<FOO>"); };
  EXPECT_NE(Pay("100.00"), 0);
  EXPECT_STREQ(BillPayment_GetLastError2(), "Unbalanced element tag: FOO");
  BillPayment_Config("ExtraTags=FOO");
  // Now that the tag is allowed, the same call reads the answer it already has. Sending it again
  // would pay the bill twice, so the count of requests must stay at 1.
  EXPECT_EQ(Pay("100.00"), 0) << BillPayment_GetLastError2();
  EXPECT_EQ(mBank.Requests.size(), 1U);
  // The earlier answer has been used up by a success, so an equal payment is a new one and has to
  // be sent.
  EXPECT_EQ(Pay("100.00"), 0) << BillPayment_GetLastError2();
  EXPECT_EQ(mBank.Requests.size(), 2U) << "Another payment of the same kind is one of its own";
}

TEST_F(BankRequest, FailsInWords) {
  EXPECT_EQ(GetStatement(mBank.Url(), "wrong"), 15500);
  EXPECT_STREQ(BankStatement_GetLastError2(), "Signon invalid");
  ASSERT_EQ(GetStatement(), 0);
  // A success must wipe the error of the call before it.
  EXPECT_STREQ(BankStatement_GetLastError2(), "");

  const std::pair<const char*, std::function<std::string(const std::string&)>> answers[] = {
      {"broken off", [](const std::string& answer) { return answer.substr(0, answer.size() - 80); }},
      {"shorter than its head says",
       [](const std::string& answer) { return std::string(answer).insert(17, "Content-Length: 1000000\r\n"); }},
      {"none", [](const std::string&) { return std::string(); }},
      {"nonsense", [](const std::string&) { return "HTTP/1.1 200 OK\r\n\r\n<html><p>Down for maintenance</html>"; }},
      {"refused", [](const std::string&) { return "HTTP/1.1 500 Error\r\nContent-Length: 0\r\n\r\n"; }},
      {"elsewhere", [&](const std::string&) { return "HTTP/1.1 302 Found\r\nLocation: " + mBank.Url() + "\r\n\r\n"; }},
  };
  // Each answer must give a failure with words and no transactions left from the statement read
  // before. One request is the limit, which also means that the redirect is not followed and
  // nothing is tried again.
  for (const auto& [name, answer] : answers) {
    mBank.Requests.clear();
    mBank.OnItsWay = answer;
    EXPECT_NE(GetStatement(), 0) << name;
    EXPECT_STRNE(BankStatement_GetLastError2(), "") << name;
    EXPECT_EQ(BankStatement_TxCount(), 0) << name;
    EXPECT_EQ(mBank.Requests.size(), 1U) << name;
  }

  // Sends the same body in two chunks, the first of 5 bytes and the second with its size in
  // hexadecimal: a body of 1005 bytes leaves 1000, written 3e8. The library has to join them
  // again.
  mBank.OnItsWay = [](const std::string& answer) {
    const std::string body = answer.substr(answer.find("\r\n\r\n") + 4);
    return "HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n5\r\n" + body.substr(0, 5) + "\r\n" +
           QByteArray::number(static_cast<int>(body.size()) - 5, 16).toStdString() + "\r\n" + body.substr(5) +
           "\r\n0\r\n\r\n";
  };
  EXPECT_EQ(GetStatement(), 0) << BankStatement_GetLastError2();
}

TEST_F(BankRequest, IsNotDoneWhenTheAnswerDoesNotSaySo) {
  // Cuts the answer from the first mark up to the second, which stays. The inner function copies
  // both marks, as it runs after drop has returned.
  const auto drop = [this](const char* from, const char* to) {
    mBank.OnItsWay = [=](std::string answer) {
      const size_t start = answer.find(from);
      return answer.erase(start, answer.find(to) - start);
    };
  };
  drop("<BILLPAYMSGSRSV1>", "</OFX>");
  // The payment part is missing altogether, so there is no word of success to report even though
  // the sign-on went well.
  EXPECT_NE(Pay("100.00"), 0);
  SyncPayments(false);  // a list that didn't come isn't empty
  SyncPayees(false);

  // Only the reply about the new password is removed. Reporting success here would leave the user
  // unsure which password holds.
  drop("<PINCHTRNRS>", "</SIGNONMSGSRSV1>");
  FiProfile_Config("NewPassword=fresh");
  EXPECT_NE(FiProfile_GetProfile(User, "secret", mBank.Url().c_str(), "77", "Test", "01/01/1990", "QWIN", "2500"), 0);
}

// What an answer says, and what the user learns of it.
TEST_F(BankRequest, IsRefusedInManyWays) {
  // Changes the last place where the text occurs. The sign-on status comes first in an answer and
  // may read the same, so searching from the end hits the status of the payment. An answer without
  // the text passes unchanged.
  const auto replace = [this](const std::string& before, const std::string& after) {
    mBank.OnItsWay = [=](std::string answer) {
      const size_t place = answer.rfind(before);
      return place == std::string::npos ? answer : answer.replace(place, before.size(), after);
    };
  };
  const std::string success = "<CODE>0<SEVERITY>INFO", planned = "WILLPROCESSON";
  // Makes a payment first, so that there is one to change below.
  ASSERT_EQ(Pay("100.00"), 0);
  // An error with a message is reported in the institution's words, and a payment that won't be
  // made in the library's own. Code 15000 only asks for a new password, so the payment counts as
  // done and the error stays empty.
  const struct {
    std::string Before, After;
    const char* Error;
  } answers[] = {{success, "<CODE>10510<MESSAGE>Unknown payee", "Unknown payee"},
                 {success, "<CODE>15000<MESSAGE>Change your password", ""},
                 {planned, "FAILEDON", "The payment has failed."},
                 {planned, "nofunds", "The account doesn't have enough money for the payment."},
                 {planned, "CANCELEDON", "The payment has been canceled."}};
  // Each answer is tried on a new bill and on a change of P101, as both have to judge it alike.
  for (const auto& [before, after, error] : answers)
    for (const char* change : {static_cast<const char*>(nullptr), "P101"}) {
      replace(before, after);
      EXPECT_EQ(Pay("100.00", change) == 0, *error == '\0') << after;
      EXPECT_STREQ(BillPayment_GetLastError2(), error);
    }
  replace(planned, "FAILEDON");
  // In a list a failed payment is a piece of news and not an error, so the sync succeeds and hands
  // on the status.
  SyncPayments();
  EXPECT_STREQ(BillPayment_GetSyncPaymentStatus(static_cast<int>(BillPayment_GetSyncPaymentCount()) - 1), "FAILEDON");

  mBank.OnItsWay = [](std::string answer) {
    // The first status belongs to the sign-on. As the statement is cut out too, nothing was
    // delivered, and 15000 is now the result of the call.
    answer.replace(answer.find("<CODE>0<"), 8, "<CODE>15000<");
    const size_t start = answer.find("<BANKMSGSRSV1>");
    return answer.erase(start, answer.find("</OFX>") - start);
  };
  EXPECT_EQ(GetStatement(), 15000);
  EXPECT_STREQ(BankStatement_GetLastError2(), "The institution wants you to change your password.");
  // Adds 33 times 2^20 spaces, 34,603,008 bytes, which is beyond what the library accepts.
  mBank.OnItsWay = [](const std::string& answer) { return answer + std::string(33 << 20, ' '); };
  EXPECT_NE(GetStatement(), 0);
  EXPECT_STREQ(BankStatement_GetLastError2(), "The answer of the institution is too long.");
  // An empty address means that the service isn't offered, which has to be told apart from an
  // address that is wrong.
  EXPECT_NE(GetStatement(""), 0);
  EXPECT_STREQ(BankStatement_GetLastError2(), "The institution doesn't offer this service, so nothing was sent.");
}

TEST_F(BankRequest, IsSentOnlyToAServerThatCanBeTrusted) {
  const HttpsServer::Certificate certificates[] = {
      {"other.example", false, false}, {"localhost", true, false}, {"localhost", false, true}};
  for (const HttpsServer::Certificate& certificate : certificates) {
    // Atomic because the handler may run on another thread than the test.
    std::atomic<int> requests = 0;
    const HttpsServer server(
        [&](const std::string&) {
          ++requests;
          return "";
        },
        certificate);
    EXPECT_NE(GetStatement(server.Url()), 0);
    EXPECT_NE(std::string(BankStatement_GetLastError2()).find("certificate of localhost can't be trusted"),
              std::string::npos)
        << BankStatement_GetLastError2();
    // The certificate is judged while connecting. One connection and no request show that the
    // password was not sent before the refusal.
    EXPECT_EQ(server.Connections(), 1);
    EXPECT_EQ(requests, 0);
  }
  // Cutting 5 characters removes "https", so the first address is that of the institution with
  // plain http.
  for (std::string address :
       {"http" + mBank.Url().substr(5), std::string("file:///etc/passwd"), std::string("localhost")}) {
    EXPECT_NE(GetStatement(address), 0) << address;
    EXPECT_NE(std::string(BankStatement_GetLastError2()).find("is not an https address"), std::string::npos);
  }
  EXPECT_TRUE(mBank.Requests.empty());
}

TEST_F(BankRequest, SendsNothingThatWouldArriveAsSomethingElse) {
  const auto change = [&](const char* password) {
    // Clears the setting of the call before, so each change stands alone.
    Initialize();
    FiProfile_Config((std::string("NewPassword=") + password).c_str());
    return FiProfile_GetProfile(User, "secret", mBank.Url().c_str(), "77", "Test", "01/01/1990", "QWIN", "2500");
  };
  // These letters have no place in the encoding of a request. The call must fail before anything
  // is sent, or the institution would store a password the user never typed.
  EXPECT_NE(change("пароль"), 0);
  EXPECT_TRUE(mBank.Requests.empty());
  // The umlaut can be written, and a real question mark must not be taken for a sign that a letter
  // was lost.
  EXPECT_EQ(change("Grün?"), 0) << FiProfile_GetLastError2();
  // The change above succeeded, so the institution is set back to the password that the next call
  // signs on with.
  mBank.Password = "secret";
  // Spaces are a password like any other and must not be trimmed, neither when it is set nor when
  // it is used.
  EXPECT_EQ(change("  "), 0) << FiProfile_GetLastError2();
  EXPECT_EQ(mBank.Password, "  ");
  EXPECT_EQ(GetStatement(mBank.Url(), "  "), 0) << BankStatement_GetLastError2();

  mBank.Password = "secret";
  mBank.Requests.clear();
  const auto add = [&](const char* name, const char* city) {
    return BillPayment_AddPayee(User, "secret", mBank.Url().c_str(), "77", "Test", "QWIN", "2500", name, "1 Main St",
                                "", "", city, "NY", "10001", "", "555");
  };
  // The check has to cover each field of the payee, so the name and the city are tried one at a
  // time.
  EXPECT_NE(add("Łódź", "Here"), 0);
  EXPECT_NE(add("Power", "Łódź"), 0);
  EXPECT_TRUE(mBank.Requests.empty());
  EXPECT_EQ(add("Müller?", "Here"), 0) << BillPayment_GetLastError2();
}

TEST_F(BankRequest, LeavesNoPasswordInTheLog) {
  const QTemporaryDir folder;
  const QString path = folder.filePath("ofxlog.txt");
  FiProfile_Config(("OFXLog=" + path.toStdString()).c_str());
  // The ampersand is escaped in the request, so hiding the password in the log must not depend on
  // finding it as typed.
  FiProfile_Config("NewPassword=fresh&new");
  EXPECT_EQ(FiProfile_GetProfile(User, "secret", mBank.Url().c_str(), "77", "Test", "01/01/1990", "QWIN", "2500"), 0);
  QFile file(path);
  ASSERT_TRUE(file.open(QIODevice::ReadOnly));
  const QByteArray log = file.readAll();
  EXPECT_TRUE(log.contains("<USERID>anna\r\n<USERPASS>***\r\n<LANGUAGE>ENG"));
  // The rest of the exchange must still be in the log.
  EXPECT_TRUE(log.contains("<PROFTRNRS>"));
  // The word fresh would show up in both the plain and the escaped form.
  EXPECT_FALSE(log.contains("secret") || log.contains("fresh"));
  // The log names the user and his accounts, so other users of the machine must not be able to
  // read it.
  EXPECT_EQ(file.permissions() & (QFile::ReadGroup | QFile::ReadOther), 0);

  // The log can't be written at this path, and that must not stop the request. The sign-on uses
  // the password which the first call set.
  FiProfile_Config("OFXLog=/nowhere/ofxlog.txt");
  EXPECT_EQ(FiProfile_GetProfile(User, "fresh&new", mBank.Url().c_str(), "77", "Test", "01/01/1990", "QWIN", "2500"), 0)
      << FiProfile_GetLastError2();
}
