// Payees and payments at the bank, whose windows only show and ask.
#include "online/OnlinePayments.h"

#include <gtest/gtest.h>

#include "support/DataFile.h"
#include "support/Drive.h"
#include "support/Errors.h"
#include "support/Institution.h"

using namespace ImportExport::OfxImport;

namespace {

// Calls the functions directly, without a window, and reads the bank's side from its stored
// requests. The account starts with bill pay on Checking alone.
class OnlinePayments : public testing::Test {
 protected:
  // The account type is stored in small letters on purpose of the first test, which expects
  // SAVINGS in the request.
  OnlinePayments() {
    File->SQLExecuteSafe(
        "UPDATE Accounts SET OfxUser = 'anna', OfxPassword = 'secret', OfxFiOrg = 'TEST', OfxFiId = '1', "
        "OfxAccountNumber = '100200300', OfxRoutingNumber = '021000021', OfxBankAccountType = 'savings', "
        "OfxBillPayUrl = ? WHERE ID = ?",
        {QString::fromStdString(Bank.Url()), File.Checking});
  }
  // Looks at the last request alone, so call it right after the step it checks. At least one
  // request must have been sent, since back() on an empty list is undefined.
  bool Sent(const char* text) const { return Bank.Requests.back().find(text) != std::string::npos; }

  Institution Bank;
  DataFile File;
  // The identifier is empty because the bank assigns it: AddOfxPayee returns it. The & in the name
  // shows whether requests are escaped.
  const OnlinePayee Landlord{.ListId = {},
                             .Name = "Smith & Sons",
                             .Address1 = "1 Main St",
                             .Address2 = {},
                             .Address3 = {},
                             .City = "Here",
                             .State = "NY",
                             .PostalCode = "10001",
                             .Country = "USA",
                             .Phone = "555"};
};

}  // namespace

TEST_F(OnlinePayments, AreMadeChangedAndCancelled) {
  const auto id = AddOfxPayee(File.Checking, Landlord);
  ASSERT_TRUE(id);
  PaymentOrder rent{*id, "12-345", "March", Currency(1234.5), Date(2016, 3, 7)};
  EXPECT_TRUE(PayBillOnline(File.Checking, rent));
  EXPECT_TRUE(Sent("<TRNAMT>1234.50")) << Bank.Requests.back();
  EXPECT_TRUE(Sent("<DTDUE>20160307120000"));
  EXPECT_TRUE(Sent("<ACCTTYPE>SAVINGS"));
  EXPECT_TRUE(Sent("<NAME>Smith &amp; Sons"));

  // A bill is tried again two weeks after it was due, or long before.
  for (const auto& [due, paid] : {std::pair(10, 24), std::pair(10, 1)}) {
    PaymentOrder again = rent;
    again.BillDue = Date(2016, 3, due);
    again.DateDue = Date(2016, 3, paid);
    Drive::WhenMessage("No");
    EXPECT_EQ(PayBillOnline(File.Checking, again), PaidBefore);
  }

  auto payments = GetOnlinePayments(File.Checking);
  ASSERT_TRUE(payments && payments->size() == 1);
  const OnlinePayment payment = payments->front();
  EXPECT_EQ(payment.Amount + ' ' + payment.PayeeListId + ' ' + payment.PayeeAccount + ' ' + payment.Memo,
            "1234.50 " + *id + " 12-345 March");
  EXPECT_EQ(Date::FromInstitution(payment.DateDue).SqlText(), "2016-03-07");

  rent.Amount = 1300;
  EXPECT_TRUE(ModifyOnlineBill(File.Checking, payment.Id, rent));
  EXPECT_TRUE(CancelOnlinePayment(File.Checking, payment.Id));
  payments = GetOnlinePayments(File.Checking);
  // The bank keeps a history: the order of 1234.50, its change to 1300.00 and the cancellation are
  // three entries, in that order.
  ASSERT_TRUE(payments && payments->size() == 3);
  EXPECT_EQ((*payments)[1].Amount, "1300.00");
  EXPECT_EQ(payments->back().Status, "CANCELEDON");

  EXPECT_TRUE(DeleteOfxPayee(File.Checking, *id));
  Errors errors;
  // The payees are fetched before an order is sent. The deleted one is no longer among them, so
  // that fetch remains the last request.
  EXPECT_FALSE(PayBillOnline(File.Checking, rent)) << "Nobody would get the money";
  EXPECT_EQ(errors.Messages.size(), 1);
  EXPECT_TRUE(Sent("<PAYEESYNCRQ>")) << "No payment was sent";
}

TEST_F(OnlinePayments, GoToThePayeeWhoseIdentifierIsWrittenThatWay) {
  ASSERT_TRUE(AddOfxPayee(File.Checking, Landlord));
  OnlinePayee other = Landlord;
  other.Name = "Another";
  ASSERT_TRUE(AddOfxPayee(File.Checking, other));
  // Gives the two payees identifiers that differ only in case. The tag has 12 characters, so the
  // three digits after it are replaced by three letters and the length of the answer stays the
  // same.
  Bank.OnItsWay = [](std::string answer) {
    for (const auto& [number, letters] : {std::pair("<PAYEELSTID>101", "a7x"), std::pair("<PAYEELSTID>102", "A7X")})
      if (const size_t place = answer.find(number); place != std::string::npos) answer.replace(place + 12, 3, letters);
    return answer;
  };
  EXPECT_EQ(PayBillOnline(File.Checking, {"A7X", "1", "", Currency(5), Date(2016, 3, 7)}), Paid);
  EXPECT_TRUE(Sent("<NAME>Another")) << Bank.Requests.back();
  // Same amount and day as the payment before, but to the other payee. A comparison that ignored
  // case would take it for a repeat and ask.
  EXPECT_EQ(PayBillOnline(File.Checking, {"a7x", "1", "", Currency(5), Date(2016, 3, 7)}), Paid) << "Nobody asks";
  EXPECT_TRUE(Sent("<NAME>Smith"));
}

TEST_F(OnlinePayments, NeedAnAccountWithBillPay) {
  // Savings exists but has no bill pay, and -5 is no account at all. Both must fail before
  // anything is sent.
  for (const int64_t account : {File.Savings, int64_t{-5}}) {
    EXPECT_FALSE(GetPayees(account));
    EXPECT_FALSE(GetOnlinePayments(account));
    EXPECT_FALSE(AddOfxPayee(account, Landlord));
    EXPECT_FALSE(PayBillOnline(account, {}));
    EXPECT_FALSE(CancelOnlinePayment(account, "1"));
  }
  EXPECT_TRUE(Bank.Requests.empty());
}
