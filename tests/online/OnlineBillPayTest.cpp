// Bills that the bank pays, from the windows that the user sees to what the bank has in the end.
#include <gtest/gtest.h>

#include "data/OnlineSettings.h"
#include "online/OnlineBillPayPayeeWindow.h"
#include "online/OnlineBillPayPaymentWindow.h"
#include "online/OnlineBillPayWindow.h"
#include "reminders/ReminderWindow.h"
#include "support/Errors.h"
#include "support/Institution.h"
#include "support/Program.h"
#include "transactions/Entry.h"
#include "ui/OpenItemWindow.h"

namespace {

class OnlineBillPay : public testing::Test {
 protected:
  // The bank's address is known only at run time, so it is bound as a parameter. Only Checking is
  // set up for bill pay here; a test that needs a second such account updates Savings itself.
  OnlineBillPay() {
    User.File->SQLExecuteSafe(
        "UPDATE Accounts SET OfxUser = 'anna', OfxPassword = 'secret', OfxFiOrg = 'TEST', OfxFiId = '1', "
        "OfxAccountNumber = '100200300', OfxRoutingNumber = '021000021', OfxBankAccountType = 'CHECKING', "
        "OfxBillPayUrl = ? WHERE ID = ?",
        {QString::fromStdString(Bank.Url()), User.File.Checking});
  }
  // A test that never called OpenWindow has no window to close. The body runs before the members
  // are destroyed, so the bank and the program are still there while the window closes.
  ~OnlineBillPay() override {
    if (Window) Window->Close();
  }

  // The account is selected some time after Show returns, so this waits for it. Whatever a test
  // changes about which accounts the popup offers has to be in the file before this call.
  void OpenWindow() {
    Window = Make<OnlineBillPayWindow>();
    Window->Show();
    EXPECT_TRUE(Drive::WaitFor([this] { return Window->AccountPopup->ListIndex() == 0; }));
  }

  // Fills just the empty fields with "1", so an existing payee that is opened for a change keeps
  // its own address. The push on OK comes last, because it submits whatever the fields hold by
  // then.
  static void Enter(OnlineBillPayPayeeWindow& entry, const QString& name) {
    entry.NameField->SetText(name);
    for (TextField* field :
         {entry.Address1Field, entry.CityField, entry.StateField, entry.PostalcodeField, entry.PhoneField})
      if (field->Text().isEmpty()) field->SetText("1");
    entry.OKCancelButtonsContainer1->OKButton->Push();
  }
  // The handler has to be registered before the push: the modal window opens inside Push, and
  // nothing after that line runs until it closes. That is also why the handler can hold its
  // captures by reference.
  void AddPayee(const QString& name) {
    Drive::WhenModal<OnlineBillPayPayeeWindow>([&](auto& entry) { Enter(entry, name); });
    Window->PayeesRecordButtons->RecordButton->Push();
  }
  // The payees arrive from the bank after the window has opened, hence the long wait. A single &
  // in a menu text marks a shortcut key, so "Power & Light" is looked up as "Power && Light". The
  // payee is taken by value because replace changes it in place.
  static void ChoosePayee(OnlineBillPayPaymentWindow& entry, QString payee) {
    EXPECT_TRUE(Drive::WaitFor([&] { return entry.PayeePopup->ListCount() > 0; }, 30000));
    Entry::Choose(entry.PayeePopup, payee.replace("&", "&&"));
    entry.AccountNumberField->SetText("12-345");
  }
  // Leave the answer empty where no question is expected. Otherwise it names the button that is
  // pressed when the program asks about a payment already made, and it must be registered before
  // the push.
  void Pay(const QString& payee, const QString& amount, const QString& answer = {}) {
    Drive::WhenModal<OnlineBillPayPaymentWindow>([&](auto& entry) {
      ChoosePayee(entry, payee);
      // The handler reads Due when the window opens, so a test moves the payment by setting Due
      // before it calls Pay.
      entry.DateField->SetSafeDateValue(Due);
      entry.AmountField->SetText(amount);
      entry.OKCancelButtonsContainer1->OKButton->Push();
    });
    if (!answer.isEmpty()) Drive::WhenMessage(answer);
    Window->PaymentsRecordButtons->RecordButton->Push();
  }
  // Counts the requests that contain the text, not how often it occurs in them. A request whose
  // answer was lost counts as well, since the bank did receive it.
  int64_t Count(const char* request) const {
    return std::count_if(Bank.Requests.begin(), Bank.Requests.end(),
                         [&](const std::string& one) { return one.find(request) != std::string::npos; });
  }
  // The bank does what it is told, but the answer never comes.
  void LoseAnswersTo(const char* request) {
    // The hook sees each answer after its request was stored, so the last request is the one being
    // answered. There is one hook, and a second call replaces the first: answers lost before then
    // arrive again. The lambda keeps the bare pointer, so pass a string literal.
    Bank.OnItsWay = [this, request](const std::string& answer) {
      return Bank.Requests.back().find(request) == std::string::npos ? answer : std::string();
    };
  }

  // Declared first and therefore destroyed last, so the bank outlives the program and the window
  // that talk to it.
  Institution Bank;
  Program User;
  Ref<OnlineBillPayWindow> Window;
  Date Due{2016, 3, 31};
};

}  // namespace

// With a German default locale the entry fields read and show a decimal comma, while the list
// keeps the decimal point and the month first: "1234,5" is typed, the list says 1234.50 and the
// field later says "1234,50".
TEST_F(OnlineBillPay, PaysChangesAndCancelsInTheUsersOwnWriting) {
  QLocale::setDefault(QLocale("de_DE"));
  // The guard also runs when the test is left early; otherwise the German locale would leak into
  // the tests that follow.
  const auto restore = qScopeGuard([] { QLocale::setDefault(QLocale::system()); });
  OpenWindow();
  AddPayee("Water");
  AddPayee("Power & Light");
  Pay("Power & Light", "1234,5");
  EXPECT_EQ(Drive::Rows(*Window->PaymentList), QStringList{"Power & Light 1234.50 03/31/2016 In Process"});

  for (const char* amount : {"125,50", "99"}) {  // the second change begins with what the first one left
    Window->PaymentList->SetListIndex(0);
    Drive::WhenModal<OnlineBillPayPaymentWindow>([&](auto& entry) {
      // The wrapper makes this a comparison of text. Two plain char pointers would be compared by
      // address.
      EXPECT_EQ(entry.AmountField->Text(), QLatin1String(amount) == "99" ? "125,50" : "1234,50");
      EXPECT_EQ(entry.DateField->SafeDateValue().SqlText(), "2016-03-31");
      entry.AmountField->SetText(amount);
      entry.OKCancelButtonsContainer1->OKButton->Push();
    });
    Window->PaymentsRecordButtons->AddMoreButton->Push();
  }
  EXPECT_EQ(Drive::Rows(*Window->PaymentList), QStringList{"Power & Light 99.00 03/31/2016 In Process"});

  // The same row is tried twice: "No" must send nothing, and "Yes" must send exactly one request.
  // The cancelled payment then stays in the list with a new status instead of disappearing.
  Window->PaymentList->SetListIndex(0);
  Drive::WhenMessage("No");
  Window->PaymentsRecordButtons->CancelButton->Push();
  EXPECT_EQ(Count("<PMTCANCRQ>"), 0);
  Drive::WhenMessage("Yes");
  Window->PaymentsRecordButtons->CancelButton->Push();
  EXPECT_EQ(Count("<PMTCANCRQ>"), 1);
  EXPECT_EQ(Drive::Rows(*Window->PaymentList), QStringList{"Power & Light 99.00 03/31/2016 Canceled"});
}

TEST_F(OnlineBillPay, KeepsPayeesAtTheBank) {
  OpenWindow();
  AddPayee("Water");
  AddPayee("Power");
  Window->PayeeList->SetListIndex(1);
  Drive::WhenModal<OnlineBillPayPayeeWindow>([&](auto& entry) {
    // The three texts are joined to check them at once: the name, the "1" that Enter put into the
    // empty city, and the country that a new payee starts with.
    EXPECT_EQ(entry.NameField->Text() + entry.CityField->Text() + entry.CountryPopup->Text(), "Power1United States");
    Entry::Choose(entry.CountryPopup, "Germany");
    Enter(entry, "Power & Light");
  });
  Window->PayeesRecordButtons->AddMoreButton->Push();
  // Two more requests have followed the change by the time Push returns, so the change is the
  // third from the end. If the window came to load more or less afterwards, this index would have
  // to move with it. The country goes out as a three-letter code, not as the name in the popup.
  EXPECT_NE(Bank.Requests[Bank.Requests.size() - 3].find("<COUNTRY>DEU"), std::string::npos);
  EXPECT_EQ(Drive::Rows(*Window->PayeeList), QStringList({"Water", "Power & Light"}));

  Window->PayeeList->SetListIndex(0);
  Drive::WhenMessage("Yes");
  Window->PayeesRecordButtons->CancelButton->Push();
  EXPECT_EQ(Drive::Rows(*Window->PayeeList), QStringList{"Power & Light"});

  // One modal window opens from another, so the inner handler is registered while the outer one
  // runs. The new payee must be chosen in the popup right away. The payment window is then closed
  // without OK, and nothing is paid.
  Drive::WhenModal<OnlineBillPayPaymentWindow>([](auto& payment) {
    EXPECT_TRUE(Drive::WaitFor([&] { return payment.PayeePopup->ListCount() == 1; }));
    Drive::WhenModal<OnlineBillPayPayeeWindow>([](auto& entry) { Enter(entry, "Gas"); });
    Drive::Click(payment.AddPayeeButton);
    EXPECT_EQ(payment.PayeePopup->Text(), "Gas");
    payment.Close();
  });
  Window->PaymentsRecordButtons->RecordButton->Push();
}

TEST_F(OnlineBillPay, APaymentIsMadeTwiceOnlyWhenTheUserSaysSo) {
  OpenWindow();
  AddPayee("Power");
  // The bank makes this payment, but the program sees a failure: one error, no row in the list,
  // and a button that works again for the next try.
  LoseAnswersTo("<PMTRQ>");
  Errors errors;
  Pay("Power", "59.90");
  EXPECT_EQ(errors.Messages.size(), 1);
  EXPECT_EQ(Drive::Rows(*Window->PaymentList), QStringList());
  EXPECT_TRUE(Window->PaymentsRecordButtons->Enabled());

  // Before paying, the program asks the bank for the payments it has. With that answer lost it
  // can't tell whether this one is among them, so it must stop without sending a second order.
  LoseAnswersTo("<PMTSYNCRQ>");
  Pay("Power", "59.90");
  EXPECT_EQ(Count("<PMTRQ>"), 1) << "Nobody knows whether it is paid";
  // This replaces the hook above, so the list of payments comes through again and the earlier
  // payment can be found.
  LoseAnswersTo("<PMTRQ>");

  // One day later with the same payee and amount still counts as the same bill. The question names
  // the payment of 31 March, not the new date, and after "No" the list shows what the bank had all
  // along.
  Due = Date(2016, 4, 1);
  Pay("Power", "59.90", "No");
  EXPECT_TRUE(Drive::LastMessage().contains("59.90 to Power, due " + Date(2016, 3, 31).ShortText()))
      << Drive::LastMessage().toStdString();
  EXPECT_EQ(Count("<PMTRQ>"), 1);
  EXPECT_EQ(Drive::Rows(*Window->PaymentList), QStringList{"Power 59.90 03/31/2016 In Process"});

  // Nobody asks about another payment, nor in place of one that was cancelled.
  Bank.OnItsWay = {};
  // A week after 31 March is far enough to be another bill, so Pay is called without an answer.
  Due = Date(2016, 4, 7);
  Pay("Power", "59.90");
  Window->PaymentList->SetListIndex(0);
  Drive::WhenMessage("Yes");
  Window->PaymentsRecordButtons->CancelButton->Push();
  Pay("Power", "59.90");
  // One order of 31 March, one of 7 April and the one that replaces it after the cancellation make
  // three. The next has a living twin on 7 April, so it is asked about, and "Yes" sends the
  // fourth.
  EXPECT_EQ(Count("<PMTRQ>"), 3);
  Pay("Power", "59.90", "Yes");
  EXPECT_EQ(Count("<PMTRQ>"), 4);
}

TEST_F(OnlineBillPay, WhatTheBankRefusesIsSaidAndCanBeMended) {
  OpenWindow();
  // An answer reports success more than once, for the sign-on first. Searching from the end hits
  // the status of the payee; changing the first one would look like a refused sign-on instead.
  Bank.OnItsWay = [this](std::string answer) {
    const std::string success = "<CODE>0<SEVERITY>INFO";
    if (Bank.Requests.back().find("<PAYEERQ>") != std::string::npos)
      answer.replace(answer.rfind(success), success.size(), "<CODE>10510<SEVERITY>ERROR<MESSAGE>Unknown address");
    return answer;
  };
  Drive::WhenModal<OnlineBillPayPayeeWindow>([&](auto& entry) {
    // Collects the errors shown while it lives. The first push, with empty fields, has to be
    // stopped before anything reaches the bank.
    Errors errors;
    entry.OKCancelButtonsContainer1->OKButton->Push();
    EXPECT_EQ(Count("<PAYEERQ>"), 0) << "Nothing is entered yet";
    Enter(entry, "Power");
    // The bank's own words are the last line of the message, so the test looks at that line alone.
    EXPECT_EQ(errors.Take().section('\n', -1), "Unknown address");
    // The window must stay open after a refusal, with what was typed still in it. The second Enter
    // works on that same window once the hook is gone.
    EXPECT_FALSE(entry.IsClosed());
    Bank.OnItsWay = {};
    Enter(entry, "Power & Light");
  });
  Window->PayeesRecordButtons->RecordButton->Push();
  EXPECT_EQ(Drive::Rows(*Window->PayeeList).last(), "Power & Light");
}

TEST_F(OnlineBillPay, NothingOfAnotherAccountIsDeleted) {
  // This has to come before OpenWindow, so that the popup has a second account at index 1. Both
  // accounts use the same bank but sign on as different users.
  User.File->SQLExecuteSafe("UPDATE Accounts SET OfxUser = 'bert', OfxPassword = 'x', OfxBillPayUrl = ? WHERE ID = ?",
                            {QString::fromStdString(Bank.Url()), User.File.Savings});
  OpenWindow();
  AddPayee("Power");
  Pay("Power", "59.90");
  Errors errors;
  // The sign-on fails, so nothing is loaded for Savings and the rows of Checking stay in view.
  // From here on the chosen account and the rows shown don't belong together.
  Window->AccountPopup->SetListIndex(1);  // the bank doesn't know Bert
  EXPECT_EQ(errors.Take().section('\n', -1), "Signon invalid");
  EXPECT_EQ(Drive::Rows(*Window->PayeeList), QStringList{"Power"});
  // Cancel on such a row must not send the identifier of one user's payment under the name of
  // another. It tries to load again instead, which brings the same error and no question.
  Window->PaymentList->SetListIndex(0);
  Window->PaymentsRecordButtons->CancelButton->Push();
  EXPECT_EQ(errors.Take().section('\n', -1), "Signon invalid") << "It only loads";

  // Now Bert can sign on, so a wrong deletion would get through to the bank. Clearing the requests
  // lets the counts below begin at zero.
  Bank.User = "bert";
  Bank.Password = "x";
  Bank.Requests.clear();
  Window->PayeeList->SetListIndex(0);
  Window->PayeesRecordButtons->CancelButton->Push();
  EXPECT_EQ(Count("<PAYEEDELRQ>"), 0);
  EXPECT_EQ(Count("<PAYEESYNCRQ>"), 1) << "It only loads";
}

// The address and the user stay the same here; only the identity of the bank in the account
// changes. That alone must make the rows shown too old to act upon.
TEST_F(OnlineBillPay, NothingIsDeletedAtTheNextBankOfAnAccount) {
  OpenWindow();
  AddPayee("Power");
  Pay("Power", "59.90");
  // Each round changes one column after the list was loaded, so each column is shown to matter by
  // itself. The first Cancel loads again under the new identity, and the second round makes that
  // stale in turn.
  for (const char* column : {"OfxFiId", "OfxFiOrg"}) {
    Bank.Requests.clear();
    // Without a WHERE this changes every account, the one in the window among them.
    User.File->SQLExecuteSafe(QString("UPDATE Accounts SET %1 = 'other'").arg(column));
    Window->PayeeList->SetListIndex(0);
    Window->PayeesRecordButtons->CancelButton->Push();
    EXPECT_EQ(Bank.Requests.size(), 2U) << "It only loads";
  }
  // Nothing has changed since the last load, so this time the row is current: the question comes
  // and the payee is deleted.
  Window->PayeeList->SetListIndex(0);
  Drive::WhenMessage("Yes");
  Window->PayeesRecordButtons->CancelButton->Push();
  EXPECT_EQ(Drive::Rows(*Window->PayeeList), QStringList());
}

TEST_F(OnlineBillPay, PaysTheBillOfAReminderAndRecordsItOnce) {
  OpenWindow();
  AddPayee("Power");
  // The reminder's payee in the file, Müller, and the payee at the bank, Power, are separate
  // records. Configuring bill pay ties the two together.
  const int64_t reminder = User.File.Add("Reminders", {{"Description", "Power"},
                                                       {"ReminderDate", Date(2016, 3, 31)},
                                                       {"TransactionReminder", true},
                                                       {"AccountID", User.File.Checking},
                                                       {"PayeeID", User.File.Mueller},
                                                       {"CategoryID", User.File.Food},
                                                       {"Withdrawal", 59.9},
                                                       {"Number", "Print Check"},
                                                       {"Repeat", "1,2"}});
  Drive::WhenModal<ReminderWindow>([&](auto& window) {
    // Savings has no bill pay at this point, so the button must be off. It gets its settings
    // further down, after this check.
    Entry::Choose(window.SourceAccountPopup, "Savings");
    EXPECT_FALSE(window.ConfigureBillPayButton->Enabled());
    Entry::Choose(window.SourceAccountPopup, "Checking 1234");
    // Here the payment window just stores the payee and the account number with the reminder. No
    // order goes out, as the counts of 0 below confirm.
    Drive::WhenModal<OnlineBillPayPaymentWindow>([&](auto& entry) {
      ChoosePayee(entry, "Power");
      entry.OKCancelButtonsContainer1->OKButton->Push();
    });
    window.ConfigureBillPayButton->Push();
    window.RecordButtonsContainer1->RecordButton->Push();
  });
  UI::OpenItemWindow(UI::Item::Reminder, {.ItemId = QString::number(reminder)});
  const Date today, tomorrow(today.Year(), today.Month(), today.Day() + 1);

  User.File->SQLExecuteSafe(
      "UPDATE Accounts SET OfxUser = 'bert', OfxFiOrg = 'TEST', OfxFiId = '1', OfxBillPayUrl = ? WHERE ID = ?",
      {QString::fromStdString(Bank.Url()), User.File.Savings});
  const auto recorded = [&] { return Entry::Rows(*User.File, "Transactions", "Withdrawal = 59.9").size(); };
  LoseAnswersTo("<PMTRQ>");
  Drive::WhenModal<TransactionWindow>([&](auto& window) {
    TransactionContainer& entry = *window.Panel;
    Errors errors;
    Entry::Choose(entry.AccountPopup, "Savings");
    Drive::WhenMessage("OK");  // whose bank knows another payee by this number
    entry.PayOnlineButton->Push();
    EXPECT_TRUE(Drive::LastMessage().contains("doesn't know the payee"));
    EXPECT_EQ(Count("<PMTRQ>"), 0);
    Entry::Choose(entry.AccountPopup, "Checking 1234");
    // The online payee was chosen for Müller. With another payee in the entry the money would go
    // to someone the entry doesn't name, so it is refused until Müller is chosen again.
    Entry::Choose(entry.PayeeCombo, "Green Grocer");
    Drive::WhenMessage("OK");
    entry.PayOnlineButton->Push();
    EXPECT_TRUE(Drive::LastMessage().contains("another payee"));
    EXPECT_EQ(Count("<PMTRQ>"), 0);
    Entry::Choose(entry.PayeeCombo, "Müller");

    // The answer to this order is lost: the bank will pay tomorrow, but the entry shows an error
    // and stays open.
    entry.TransactionDate->SetSafeDateValue(tomorrow);
    entry.PayOnlineButton->Push();
    EXPECT_EQ(errors.Messages.size(), 1);
    // The entry now says today, yet the bank's payment is for tomorrow. After "No" the entry must
    // take over the bank's date, which the recorded transaction proves further down.
    entry.TransactionDate->SetSafeDateValue(today);
    Drive::WhenMessage("No");  // the bank has the payment, one is enough
    entry.PayOnlineButton->Push();
    EXPECT_EQ(recorded(), 0) << "the user decides";
    entry.RecordButtonsContainer1->RecordButton->Push();
  });
  UI::OpenItemWindow(UI::Item::Transaction, {.ReminderId = reminder});
  EXPECT_EQ(recorded(), 1);
  EXPECT_EQ(Count("<PMTRQ>"), 1);
  // Read joins the columns with a space, so an empty Number leaves the date with one space behind
  // it. "Print Check" must be gone, or the bill would be paid by check as well.
  EXPECT_EQ(Entry::Read(*User.File, "Transactions", App().LastAddedTransactionID, "DATE(TransactionDate), Number"),
            tomorrow.SqlText() + ' ')
      << "the day when the bank pays, and no check";

  Bank.OnItsWay = {};
  User.File->SQLExecuteSafe("UPDATE Reminders SET Number = 'Next Check Number' WHERE ID = ?", {reminder});
  Drive::WhenModal<TransactionWindow>([&](auto& window) {
    // The next check number depends on the account, so it is worked out again at each choice.
    // Checking has to come last, because the online payee belongs to it.
    for (const auto& [account, number] : {std::pair("Savings", "1"), std::pair("Checking 1234", "106")}) {
      Entry::Choose(window.Panel->AccountPopup, account);
      EXPECT_EQ(window.Panel->NumberField->Text(), number);
    }
    // Two messages follow each other: the question about the payment already made, then the report
    // of success. Unlike after "No", the transaction is recorded without a push on Record.
    Drive::WhenMessage("Yes");
    Drive::WhenMessage("OK");
    window.Panel->PayOnlineButton->Push();
    EXPECT_TRUE(Drive::LastMessage().contains("successfully scheduled"));
  });
  UI::OpenItemWindow(UI::Item::Transaction, {.ReminderId = reminder});
  EXPECT_EQ(recorded(), 2);
  EXPECT_EQ(Entry::Read(*User.File, "Transactions", App().LastAddedTransactionID, "Number"), "") << "no check either";

  // The online payee is forgotten while the entry is already open. Paying must notice this and
  // send nothing, so the count stays at the two orders from before.
  Drive::WhenModal<TransactionWindow>([&](auto& window) {
    Data::ForgetOnlinePayees(*User.File, User.File.Checking);  // the user moves the account by the entry's own menu
    Drive::WhenMessage("OK");
    window.Panel->PayOnlineButton->Push();
    window.Close();
  });
  UI::OpenItemWindow(UI::Item::Transaction, {.ReminderId = reminder});
  EXPECT_EQ(Count("<PMTRQ>"), 2);
}

TEST_F(OnlineBillPay, AnOnlinePayeeThatWasOnlyLookedAtStaysThatOfTheStoredPayee) {
  OpenWindow();
  AddPayee("Old Landlord");
  AddPayee("New Landlord");
  // Waits until both payees are there, lets the caller act on the payment window and confirms it
  // with OK. OK is pushed even when the caller ended on the payee that was stored before, and that
  // case must not count as a new choice.
  const auto configure = [](ReminderWindow& window, const std::function<void(OnlineBillPayPaymentWindow&)>& act) {
    Drive::WhenModal<OnlineBillPayPaymentWindow>([&](auto& entry) {
      EXPECT_TRUE(Drive::WaitFor([&] { return entry.PayeePopup->ListCount() == 2; }, 30000));
      act(entry);
      entry.OKCancelButtonsContainer1->OKButton->Push();
    });
    window.ConfigureBillPayButton->Push();
  };
  const QString id = QString::number(User.File.Add("Reminders", {{"Description", "Rent"},
                                                                 {"ReminderDate", Date(2016, 3, 31)},
                                                                 {"TransactionReminder", true},
                                                                 {"AccountID", User.File.Checking},
                                                                 {"PayeeID", User.File.Mueller},
                                                                 {"CategoryID", User.File.Food},
                                                                 {"Withdrawal", 850}}));
  Drive::WhenModal<ReminderWindow>([&](auto& window) {
    configure(window, [](auto& entry) { ChoosePayee(entry, "Old Landlord"); });
    window.RecordButtonsContainer1->RecordButton->Push();
  });
  UI::OpenItemWindow(UI::Item::Reminder, {.ItemId = id});

  Drive::WhenModal<ReminderWindow>([&](auto& window) {
    // Looking at another payee and coming back must restore the stored account number. As the
    // choice is the same in the end, it still belongs to Müller, and a new payee name in the
    // reminder ends the online payment.
    configure(window, [](auto& entry) {
      EXPECT_EQ(entry.AccountNumberField->Text(), "12-345");
      Entry::Choose(entry.PayeePopup, "New Landlord");
      EXPECT_EQ(entry.AccountNumberField->Text(), "") << "the number is the old one's";
      Entry::Choose(entry.PayeePopup, "Old Landlord");
      EXPECT_EQ(entry.AccountNumberField->Text(), "12-345");
    });
    window.PayeeCombo->SetText("Green Grocer");
    Drive::WhenMessage("OK");
    window.RecordButtonsContainer1->RecordButton->Push();
    EXPECT_TRUE(Drive::LastMessage().contains("no longer pays online"));
  });
  UI::OpenItemWindow(UI::Item::Reminder, {.ItemId = id});
  // Two empty columns joined by a space: neither the payee nor the account number may stay behind.
  EXPECT_EQ(Entry::Read(*User.File, "Reminders", id.toLongLong(), "OfxPayeeListId, OfxPayeeAccountNumber"), " ");

  // Whom the user chooses here is meant, also when he types the name afterwards.
  Drive::WhenModal<ReminderWindow>([&](auto& window) {
    // This time the online payee really changes, so it stays with the reminder when the name is
    // typed afterwards, and no message is expected.
    configure(window, [](auto& entry) { ChoosePayee(entry, "New Landlord"); });
    window.PayeeCombo->SetText("Acme Works");
    window.RecordButtonsContainer1->RecordButton->Push();
  });
  UI::OpenItemWindow(UI::Item::Reminder, {.ItemId = id});
  EXPECT_EQ(Entry::Read(*User.File, "Reminders", id.toLongLong(), "OfxPayeeAccountNumber"), "12-345");
}
