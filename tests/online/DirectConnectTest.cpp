// The way from a bank's own server into an account, through the windows that the user sees.
#include <gtest/gtest.h>

#include <QFile>

#include "base/Number.h"
#include "data/Folders.h"
#include "exchange/DuplicateTransactionsWindow.h"
#include "lists/AccountWindow.h"
#include "online/DirectConnectWindow.h"
#include "online/OfxSetupAccountWindow.h"
#include "online/OfxSetupChangePasswordWindow.h"
#include "online/OfxSetupPickAccountWindow.h"
#include "online/OfxSetupWindow.h"
#include "support/Errors.h"
#include "support/Institution.h"
#include "support/Program.h"
#include "transactions/Entry.h"

using namespace ImportExport::OfxImport;

namespace {

// These tests work the program's own windows against a bank server, Bank, which answers over HTTP
// and records the requests. The usual path is Link, which sets an account up through the account
// window, then Bank.Add for bookings and Download to fetch them, after which Rows and Column read
// the result from the database. OfxLastDate in the account carries the start of the next download
// from one run to the next, and many tests set it directly. A modal window holds up the call that
// opens it, so its handler has to be registered before the button is pushed.
class DirectConnect : public testing::Test {
 protected:
  // The list of institutions is shared by the whole process, so the one that was there is kept and
  // put back at the end. Bank is a member and already exists here, so its address can go into the
  // list.
  DirectConnect() {
    mOthers = std::exchange(FinancialInstitutions(), {{.Name = "Test & Trust Bank",
                                                       .Org = "TEST",
                                                       .Id = "1001",
                                                       .BrokerId = "broker.example",
                                                       .Url = QString::fromStdString(Bank.Url())}});
  }
  ~DirectConnect() override { FinancialInstitutions() = mOthers; }

  // Fills the set-up window as it stands and presses OK.
  static void LogIn(OfxSetupWindow& window, const QString& password = "secret") {
    // The spaces around the name, like the small letters of the institution below, are what a user
    // might type; the account must still end up with anna and TEST.
    window.UserField->SetText(" anna ");
    window.PasswordField->SetText(password);
    window.FinancialInstitutionCombo->SetText("test & trust bank");
    window.OKCancelButtonsContainer1->OKButton->Push();
  }
  void FailToDownload() { Download({}, "Not everything was imported"); }
  // Links an account to the one that the bank lists under this name.
  void Link(int64_t account, const QString& name, bool isTold = false) {
    const auto editor = Make<AccountWindow>(account);
    // The handlers nest as the windows do: the account window opens the set-up, and its OK opens
    // the choice of account. Each is registered before the push that leads to it.
    Drive::WhenModal<OfxSetupWindow>([&](OfxSetupWindow& setup) {
      Drive::WhenModal<OfxSetupPickAccountWindow>([&](OfxSetupPickAccountWindow& choice) {
        for (int64_t row = 0; row < choice.AccountPopup->ListCount(); ++row)
          if (choice.AccountPopup->List(row) == name) choice.AccountPopup->SetListIndex(row);
        choice.OKCancelButtonsContainer1->OKButton->Push();
      });
      // LogIn comes back only when the choice and the closing message are done, so the answer to
      // the message must be ready beforehand.
      Drive::WhenMessage("OK");
      LogIn(setup);
      EXPECT_EQ(Drive::LastMessage(), "Direct Connect setup has been successfully completed.");
    });
    editor->ConfigureOfxButton->Push();
    // Recording brings a message of its own only when the account moves to another bank and
    // reminders lose their payee.
    if (isTold) Drive::WhenMessage("OK");
    editor->RecordButtonsContainer1->RecordButton->Push();
    ASSERT_TRUE(editor->IsClosed());
  }
  // File > Direct Connect with all accounts.
  void Download(const std::function<void(DuplicateTransactionsWindow&)>& answer = {},
                const char* outcome = "Finished") {
    Drive::WhenModal<DirectConnectWindow>([&](DirectConnectWindow& window) {
      // Without an answer no handler waits for the question about duplicates, so such a test
      // expects none.
      if (answer) Drive::WhenModal<DuplicateTransactionsWindow>(answer);
      window.OKCancelButtonsContainer1->OKButton->Push();
      // The push returns when the run is over, so the status already shows its outcome.
      EXPECT_EQ(window.StatusText->Text(), outcome);
      window.OKCancelButtonsContainer1->CancelButton->Push();
    });
    App().Dispatch("FileDirectConnect");
  }
  QStringList Rows(int64_t account) {
    QStringList rows;
    // Only rows with a bank's id count, which leaves out what a test has typed in by hand. Deposit
    // less withdrawal gives one signed amount: a withdrawal of 12.50 reads as -12.5.
    const auto found = User.File->SQLSelectSafe(
        "SELECT TransactionDate, Payees.Name, Deposit, Withdrawal FROM Transactions LEFT JOIN Payees ON "
        "Payees.ID = PayeeID WHERE AccountID = ? AND FiTId <> '' ORDER BY TransactionDate, Transactions.ID",
        {account});
    for (; !found->AtEnd(); found->MoveNext())
      rows += QString("%1 %2 %3")
                  .arg(found->FieldAt(0).Text().left(10), found->FieldAt(1).Text(),
                       ToPlainText(found->FieldAt(2).Money() - found->FieldAt(3).Money()));
    return rows;
  }
  // The text becomes part of the SQL, so it can be an expression as well as a column; the tests
  // join several columns with || to compare them at once.
  QString Column(int64_t account, const QString& column) {
    return User.File->SQLSelectSafe("SELECT " + column + " FROM Accounts WHERE ID = ?", {account})->FieldAt(0).Text();
  }

  // Bank is declared before User and therefore goes after it, so the server is there as long as
  // the program.
  Institution Bank;
  Program User;
  const std::string Yesterday = DaysAgo(1), LastWeek = DaysAgo(7);

 private:
  static std::string DaysAgo(int64_t days) {
    const Date today;
    // The day may fall below 1, as 3 - 7 = -4 on the third of a month, and Date has to carry that
    // into the month before. Without its dashes the date has the form that OFX uses, such as
    // 20160301.
    return Date(today.Year(), today.Month(), today.Day() - days).SqlText().remove('-').toStdString();
  }
  std::vector<FinancialInstitution> mOthers;
};

}  // namespace

TEST_F(DirectConnect, BringsEachStatementIntoItsAccountOnce) {
  const int64_t checking = User.File.Checking, visa = User.File.Visa, broker = User.File.Broker;
  Link(checking, "Everyday 100200300");
  Link(visa, "Card 4111222233334444");
  Link(broker, "Shares INV-77");
  EXPECT_EQ(Column(checking, "OfxAccountServiceType || OfxBankAccountType || OfxRoutingNumber || OfxUser || OfxFiOrg"),
            "BANKINGCHECKING021000021annaTEST");
  EXPECT_EQ(Column(visa, "OfxAccountServiceType"), "CREDITCARD");
  EXPECT_EQ(Column(broker, "OfxAccountServiceType || OfxFiBrokerId"), "INVESTMENTbroker.example");

  // The later dash goes in first, so that it does not shift the place of the other: 20160301,
  // 201603-01, 2016-03-01.
  const QString lastWeek = Date::FromSql(QString::fromStdString(LastWeek).insert(6, '-').insert(4, '-')).SqlText();
  // All three accounts get a booking with the id A1, because an id is unique only within its
  // account.
  Bank.Add("100200300", LastWeek, "-12.50", "A1", "Bakery");
  Bank.Add("4111222233334444", LastWeek, "-80.00", "A1", "Petrol");
  Bank.Add("INV-77", LastWeek,
           "<BUYSTOCK><INVBUY><INVTRAN><FITID>A1<DTTRADE>" + LastWeek +
               "</INVTRAN><SECID><UNIQUEID>037833100<UNIQUEIDTYPE>CUSIP</SECID><UNITS>4<UNITPRICE>5<TOTAL>-21"
               "<SUBACCTSEC>CASH<SUBACCTFUND>CASH</INVBUY><BUYTYPE>BUY</BUYSTOCK>");
  Download();
  EXPECT_EQ(Rows(checking), QStringList{lastWeek + " Bakery -12.5"});
  EXPECT_EQ(Rows(visa), QStringList{lastWeek + " Petrol -80"});
  EXPECT_EQ(Rows(broker).size(), 1);

  Bank.Add("4111222233334444", Yesterday, "-7.00", "A2", "Kiosk");  // it reaches the statement late
  // The early start makes the bank send the Bakery booking again, and its id must keep it from
  // being entered twice.
  User.File->SQLExecuteSafe("UPDATE Accounts SET OfxLastDate = '2016-01-01 00:00:00' WHERE ID = ?", {checking});
  // It has the amount of the Kiosk booking but no id and an earlier day, so the program has to ask
  // whether both are the same.
  User.File.Add(
      "Transactions",
      {{"AccountID", visa}, {"TransactionDate", Date::FromSql(lastWeek)}, {"Withdrawal", 7}});  // typed before
  Download([](DuplicateTransactionsWindow& window) {
    Drive::Click(window.OKCancelButtonsContainer1->OKButton);
    Drive::Click(window.OKButton);
  });
  EXPECT_EQ(Rows(checking).size(), 1);
  EXPECT_EQ(Rows(visa).size(), 2);
  EXPECT_EQ(Rows(broker).size(), 1);
}

TEST_F(DirectConnect, BringsWhatTheBankHasBookedLate) {
  const int64_t checking = User.File.Checking;
  Link(checking, "Everyday 100200300");
  Download();
  const QString next = Column(checking, "DATE(OfxLastDate)");
  // The next download starts five days before today, so that bookings the bank adds late with an
  // earlier day are still covered.
  EXPECT_EQ(Date().DayNumber() - Date::FromSql(next).DayNumber(), 5);
  Bank.Add("100200300", Yesterday, "-7.00", "A1", "Kiosk");
  // A transfer has no room for the bank's name, and would be asked about each time.
  for (const char* name : {"A2", "A3"}) Bank.Add("100200300", Yesterday, "40.00", name, "From Savings");
  // The transfer was entered from the savings side, so it does not belong to the rows of the
  // checking account. It accounts for one of the bank's two deposits of 40.
  User.File.Add("Transactions", {{"AccountID", User.File.Savings},
                                 {"CategoryID", checking},
                                 {"TransactionDate", Date()},
                                 {"Withdrawal", 40},
                                 {"Status2", 1}});
  Download();
  // Kiosk and one of the deposits are new, while the other is the transfer that is already there.
  ASSERT_EQ(Rows(checking).size(), 2);
  EXPECT_TRUE(Rows(checking)[0].endsWith("Kiosk -7"));
  EXPECT_TRUE(Rows(checking)[1].endsWith("From Savings 40")) << "One of the two is new";

  // The opening balance holds what lies before the first download.
  User.File->SQLExecuteSafe("UPDATE Accounts SET OfxLastDate = ? WHERE ID = ?", {Date().SqlTimeText(), checking});
  Download();
  // Five days back would lie before the start set here, so the start stays at today.
  EXPECT_EQ(Column(checking, "DATE(OfxLastDate)"), Date().SqlText());
}

TEST_F(DirectConnect, TakesNoTransferForOneBeforeTheFirstDay) {
  const int64_t checking = User.File.Checking;
  Link(checking, "Everyday 100200300");
  const Date today;
  const Date start(today.Year(), today.Month(), today.Day() - 2);
  User.File->SQLExecuteSafe("UPDATE Accounts SET OfxLastDate = ? WHERE ID = ?", {start.SqlTimeText(), checking});
  // The transfer lies three days back, one day before the start.
  User.File.Add("Transactions", {{"AccountID", User.File.Savings},  // a statement file has brought it
                                 {"CategoryID", checking},
                                 {"TransactionDate", Date(today.Year(), today.Month(), today.Day() - 3)},
                                 {"Withdrawal", 40},
                                 {"Status2", 1}});
  Download();
  Bank.Add("100200300", Yesterday, "40.00", "A1", "From Savings");
  // The amounts agree, but a transfer from before the start must not swallow the deposit silently;
  // the window asks, and the deposit is entered.
  Download([](DuplicateTransactionsWindow& window) { Drive::Click(window.OKButton); });
  EXPECT_EQ(Rows(checking).size(), 1);
}

TEST_F(DirectConnect, AClockThatRanAheadKeepsNothingOut) {
  const int64_t checking = User.File.Checking;
  Link(checking, "Everyday 100200300");
  // Each round adds one booking. The first two starts lie ahead with a time of day and hold
  // nothing back, which gives 1 and 2 rows. Ten days ahead at midnight is respected, so the count
  // stays at 2. At 400 days even midnight is not, and the booking held back arrives with the new
  // one, which makes 4.
  const struct {
    int64_t Days;
    bool IsChosen;
    size_t Rows;  // that the account has afterwards
  } starts[] = {{36500, false, 1}, {10, false, 2}, {10, true, 2}, {400, true, 4}};
  for (const auto& [days, isChosen, rows] : starts) {
    SCOPED_TRACE(days);
    Date start;
    start.SetDay(start.Day() + days);
    // Midnight stands for a day that was chosen, while a start left by a download carries the time
    // of day.
    if (isChosen) start = start.AtMidnight();
    User.File->SQLExecuteSafe("UPDATE Accounts SET OfxLastDate = ? WHERE ID = ?", {start.SqlTimeText(), checking});
    // The number of requests so far goes into the id, so that a round does not repeat the id of an
    // earlier one.
    Bank.Add("100200300", Yesterday, "-7.00", "A" + std::to_string(Bank.Requests.size()), "Kiosk");
    Download();
    EXPECT_EQ(Rows(checking).size(), rows);
  }
}

TEST_F(DirectConnect, AFailedDownloadLeavesTheAccountForTheNextOne) {
  const int64_t checking = User.File.Checking;
  Link(checking, "Everyday 100200300");
  // The three differ only in their id and must all arrive in the end, although day, amount and
  // name are equal.
  for (int i = 0; i < 3; ++i) Bank.Add("100200300", LastWeek, "-12.50", "A" + std::to_string(i), "Bakery");
  const QString before = Column(checking, "OfxLastDate");

  // The second answer stops before the third booking, so two complete ones have arrived; not even
  // those may be entered.
  const std::function<std::string(const std::string&)> answers[] = {
      [](const std::string&) { return std::string(); },                                                // hangs up
      [](const std::string& answer) { return answer.substr(0, answer.find("<FITID>A2")); },            // breaks off
      [](const std::string&) { return std::string("HTTP/1.1 200 OK\r\n\r\n<html>Be right back"); },    // nonsense
      [](const std::string&) { return std::string("HTTP/1.1 302 Found\r\nLocation: /ofx\r\n\r\n"); },  // sends away
  };
  for (const auto& answer : answers) {
    Errors errors;
    Bank.OnItsWay = answer;
    FailToDownload();
    EXPECT_EQ(errors.Messages.size(), 1);
    EXPECT_EQ(errors.LastPlace, "OFX.GetStatement");
    EXPECT_EQ(Rows(checking), QStringList());
    // The start must not move on, or the next download would miss the days that this one failed to
    // bring.
    EXPECT_EQ(Column(checking, "OfxLastDate"), before);
  }
  Bank.OnItsWay = {};
  {
    Errors errors;
    // Here the answer is complete and the database refuses the rows. The run has to fail in the
    // same way and leave the start alone.
    User.File->SQLExecuteSafe(
        "CREATE TRIGGER Full BEFORE INSERT ON Transactions BEGIN SELECT RAISE(ABORT, 'disk full'); END");
    FailToDownload();
    EXPECT_EQ(errors.Messages.size(), 1);
    EXPECT_EQ(Column(checking, "OfxLastDate"), before);
    // The trigger has to go before the last download, which must enter all three bookings.
    User.File->SQLExecuteSafe("DROP TRIGGER Full");
  }
  Download();
  EXPECT_EQ(Rows(checking).size(), 3);
}

TEST_F(DirectConnect, AsksOneInstitutionForEarlierDays) {
  Link(User.File.Checking, "Everyday 100200300");
  User.File->SQLExecuteSafe("UPDATE Accounts SET OfxLastDate = '2016-03-01 14:30:00' WHERE ID = ?",
                            {User.File.Checking});
  // The variable names a host in other letter case than usual, and the shift must apply all the
  // same.
  qputenv("TALLYWICKE_DATE_SHIFT_HOST", "LocalHost");
  Download();
  // It is unset before the checks, because the environment belongs to the process and would reach
  // later tests.
  qunsetenv("TALLYWICKE_DATE_SHIFT_HOST");
  // From 1 March two days back is 28 February, as 2016 has a 29th.
  EXPECT_NE(Bank.Requests.back().find("<DTSTART>20160228"), std::string::npos) << Bank.Requests.back();
  EXPECT_NE(Bank.Requests.back().find("<DTEND>" + Yesterday), std::string::npos);
}

TEST_F(DirectConnect, TheFirstFailureEndsTheRun) {
  Link(User.File.Checking, "Everyday 100200300");
  Link(User.File.Visa, "Card 4111222233334444");
  Bank.Password = "another";
  // Linking has sent requests too; only those of the download are to be counted.
  Bank.Requests.clear();
  Errors errors;
  FailToDownload();
  // The second account has the same sign-on and would fail as well, so it is not tried.
  EXPECT_EQ(Bank.Requests.size(), 1U);
  EXPECT_EQ(errors.Take(),
            "The following error occurred while connecting to your financial institution (Checking 1234):\n\n"
            "Signon invalid (15500)");
}

TEST_F(DirectConnect, ANewPasswordIsUsedFromThenOnAndWrittenNowhere) {
  Bank.MustChangePassword = true;
  const auto setup = Make<OfxSetupWindow>(0);
  {
    Errors errors;
    LogIn(*setup, "wrong#1");
    EXPECT_FALSE(errors.Take().contains("wrong#1"));
    // After a refusal the button must work again, or the user could not correct the password.
    EXPECT_TRUE(setup->OKCancelButtonsContainer1->Enabled());
  }
  Drive::WhenModal<OfxSetupChangePasswordWindow>([](OfxSetupChangePasswordWindow& change) {
    const auto enter = [&](const char* password, const char* again) {
      change.NewPasswordField->SetText(password);
      change.VerifyPasswordField->SetText(again);
      change.OKCancelButtonsContainer1->OKButton->Push();
    };
    // Each of these must be refused with a message and leave the window open: nothing entered, the
    // password already in use, and two entries that differ only in a capital letter.
    for (const auto& [password, again] :
         {std::pair("", ""), std::pair("secret", "secret"), std::pair("sesame#2", "Sesame#2")}) {
      Drive::WhenMessage("OK");
      enter(password, again);
    }
    // With the new password the set-up goes on to its next window. Closing that without a choice
    // leaves the set-up window open, so its password field can be read.
    Drive::WhenModal([](Window& choice) { choice.Close(); });
    enter("sesame#2", "sesame#2");
  });
  LogIn(*setup);
  EXPECT_EQ(Bank.Password, "sesame#2");
  EXPECT_EQ(setup->PasswordField->Text(), "sesame#2");
  EXPECT_FALSE(setup->IsClosed());

  QFile log(Data::GetLogFolder().Child("ofxlog.txt").AbsolutePath());
  ASSERT_TRUE(log.open(QIODevice::ReadOnly));
  const QByteArray text = log.readAll();
  // The user's name shows that the sign-on was logged at all; without it, the absence of the
  // passwords would prove nothing.
  EXPECT_TRUE(text.contains("<USERID>anna"));
  for (const char* password : {"wrong#1", "secret", "sesame#2"}) EXPECT_FALSE(text.contains(password)) << password;
}

TEST_F(DirectConnect, NobodySignsOnWithADeadPassword) {
  Bank.MustChangePassword = true;
  // Only the answer to the change of password is lost. The bank has dealt with the request by
  // then, so the program cannot know which password holds.
  Bank.OnItsWay = [](const std::string& answer) {
    return answer.find("<PINCHTRNRS>") == std::string::npos ? answer : std::string();
  };
  const auto setup = Make<OfxSetupWindow>(0);
  Drive::WhenModal<OfxSetupChangePasswordWindow>([](OfxSetupChangePasswordWindow& change) {
    change.NewPasswordField->SetText("sesame#2");
    change.VerifyPasswordField->SetText("sesame#2");
    change.OKCancelButtonsContainer1->OKButton->Push();
  });
  Errors errors;
  LogIn(*setup);
  EXPECT_EQ(errors.Messages.size(), 1);
  // Neither password can be relied on, so the field is emptied and the user has to type one.
  EXPECT_EQ(setup->PasswordField->Text(), "");
  Bank.Requests.clear();
  Drive::WhenMessage("OK");
  setup->OKCancelButtonsContainer1->OKButton->Push();
  EXPECT_EQ(Drive::LastMessage(), "Please enter your password.");
  // The empty field stops the sign-on before anything is sent.
  EXPECT_TRUE(Bank.Requests.empty());
}

TEST_F(DirectConnect, AnAccountWithoutMovementGetsItsBalance) {
  const int64_t account = User.File.Add("Accounts", {{"Name", "New"}, {"Type", 0}, {"CurrencyID", User.File.Dollar}});
  Link(account, "Rainy days 100200301");
  // The bank gives a balance but no bookings, so the account has to reach 5000 without a row from
  // the bank.
  Bank.Balances["100200301"] = "5000.00";
  Download();
  EXPECT_EQ(User.File->GetAccountBalance(account), Currency(5000));
  Bank.Add("100200301", Yesterday, "-12.50", "A1", "Bakery");
  Bank.Balances["100200301"] = "4987.50";
  Download();
  // The booking accounts for the whole change, 5000 - 12.50 = 4987.50; a balance taken over a
  // second time on top of it would show here.
  EXPECT_EQ(User.File->GetAccountBalance(account), Currency(4987.5));
}

TEST_F(DirectConnect, AnInstitutionWithoutAListAsksForTheAccount) {
  Bank.OnItsWay = [](std::string answer) {
    const size_t lists = answer.find("<AVAILACCTS>\r\nY");
    // The tag has 12 characters and the line break 2, so the letter stands at 14. One letter for
    // another leaves the length of the answer as it was.
    if (lists != std::string::npos) answer[lists + 14] = 'N';
    return answer;
  };
  const auto setup = Make<OfxSetupWindow>(1);
  Drive::WhenModal<OfxSetupAccountWindow>([](OfxSetupAccountWindow& entry) {
    EXPECT_FALSE(entry.RoutingNumberField->Enabled());
    entry.AccountNumberField->SetText(" 4111 ");
    entry.OKCancelButtonsContainer1->OKButton->Push();
  });
  Drive::WhenMessage("OK");
  LogIn(*setup);
  // A card has no bank account type, so nothing follows the number, which has also lost its
  // spaces.
  EXPECT_EQ(setup->Settings.AccountServiceType + setup->Settings.AccountNumber + setup->Settings.BankAccountType,
            "CREDITCARD4111");
}

// Payee 1 is somebody else there.
TEST_F(DirectConnect, AnAccountThatMovesPaysNobodyAtItsNewBank) {
  Link(User.File.Checking, "Everyday 100200300");
  const auto remind = [&](const char* name, int64_t account) {
    return User.File.Add("Reminders", {{"Description", name}, {"AccountID", account}, {"OfxPayeeListId", "1"}});
  };
  // Both reminders hold payee 1, but only the first pays from the account that will move.
  const int64_t rent = remind("Rent", User.File.Checking), other = remind("Other", User.File.Savings);
  const auto payee = [&](int64_t id) { return Entry::Read(*User.File, "Reminders", id, "OfxPayeeListId"); };
  Link(User.File.Checking, "Everyday 100200300");
  EXPECT_EQ(payee(rent), "1") << "the same bank";
  // Address and name stay the same; another id alone makes it a different institution.
  FinancialInstitutions().front().Id = "1002";
  Link(User.File.Checking, "Everyday 100200300", true);
  EXPECT_TRUE(Drive::LastMessage().contains("no longer pay online:\n\nRent\n\n"));
  // The two are joined: the reminder on the moved account has lost its payee, and the other still
  // has 1.
  EXPECT_EQ(payee(rent) + payee(other), "1");
}

TEST_F(DirectConnect, CanBeSwitchedOff) {
  Link(User.File.Checking, "Everyday 100200300");
  User.File->SQLExecuteSafe("UPDATE Accounts SET OfxLastDate = '2016-03-01 14:30:00' WHERE ID = ?",
                            {User.File.Checking});
  const auto editor = Make<AccountWindow>(User.File.Checking);
  Drive::WhenModal<OfxSetupWindow>([&](OfxSetupWindow& setup) {
    EXPECT_EQ(setup.PasswordField->Text(), "secret");
    EXPECT_EQ(setup.DownloadStartDate->SafeDateValue().SqlText(), "2016-03-01")
        << "A new password asks for no old days";
    // Switching off takes effect in the account only when the editor records it, which is why
    // RecordButton is pushed below.
    setup.EnableCheck->SetValue(false);
    setup.OKCancelButtonsContainer1->OKButton->Push();
  });
  editor->ConfigureOfxButton->Push();
  editor->RecordButtonsContainer1->RecordButton->Push();
  // Joining NULL with || gives NULL, which would hide what the other columns hold, so the date is
  // turned into an empty text first.
  EXPECT_EQ(Column(User.File.Checking, "OfxUser || OfxPassword || OfxBankUrl || COALESCE(OfxLastDate, '')"), "");
}

TEST(FinancialInstitutions, AreTheLinesBelowTheHeading) {
  // The heading is skipped, and fields are parted by asterisks. A line that ends early still
  // counts: Short has a name and an Org and nothing else.
  const auto read = ReadInstitutions("Name*...\r\nHarbour*H*12**https://a.example/*Y\r\nShort*S");
  ASSERT_EQ(read.size(), 2U);
  EXPECT_EQ(read[0].Url, "https://a.example/");
  // The Y in the last field switches the profile off; a line without that field has one.
  EXPECT_FALSE(read[0].HasProfile);
  EXPECT_EQ(read[1].Org, "S");
  EXPECT_TRUE(read[1].HasProfile);
  // This test does without the fixture, so it sees the program's own list.
  EXPECT_FALSE(FinancialInstitutions().empty());
}
