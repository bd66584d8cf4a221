// Bill payments and their payees, as an account's institution keeps them: nothing here touches the data file. Each call
// asks the institution and returns with its answer. When one fails, the user has been told, unless the account has no
// bill pay: then nothing is sent and nothing is said.
//
//   const auto payees = GetPayees(checking);
//   if (payees) PayBillOnline(checking, {payees->front().ListId, "12-345", "March", Currency(59.90), Date(2016, 3,
//   31)});
#pragma once

#include "base/Currency.h"
#include "base/Date.h"

namespace ImportExport::OfxImport {

struct OnlinePayee {
  QString ListId;  // the institution's identifier
  QString Name, Address1, Address2, Address3, City, State, PostalCode, Country, Phone;
};

std::optional<std::vector<OnlinePayee>> GetPayees(int64_t accountId);
// Identifiers that differ only in case are two payees'. Null: none
const OnlinePayee* FindPayee(const std::vector<OnlinePayee>& payees, const QString& listId);
std::optional<QString> AddOfxPayee(int64_t accountId,
                                   const OnlinePayee& payee);  // gives the ListId, which can be empty
bool ModifyOfxPayee(int64_t accountId, const OnlinePayee& payee);
bool DeleteOfxPayee(int64_t accountId, const QString& payeeListId);

// As the institution tells it. Several records can be about one payment, a later one with fewer fields.
struct OnlinePayment {
  QString PayeeListId, Memo;
  QString PayeeAccount;  // the user's number with the payee
  QString Amount;        // "59.90"
  QString DateDue;       // "03/31/2016 12:00:00 PM", for Date::FromInstitution
  QString Status;        // "WILLPROCESSON", "PROCESSEDON", "NOFUNDSON", "FAILEDON", "CANCELEDON"
  QString Id;
};
std::optional<std::vector<OnlinePayment>> GetOnlinePayments(int64_t accountId);
// One record for each payment, the latest first: each as it was told last, with what only earlier records say.
std::vector<OnlinePayment> JoinRecords(const std::vector<OnlinePayment>& records);

struct PaymentOrder {
  QString PayeeListId, PayeeAccount, Memo;
  Currency Amount;
  Date DateDue;
  Date BillDue = Date::None();  // of a reminder's bill, whenever it is paid
};
// Of a payment that the institution may have already, as when the answer to an earlier try was lost, it gets a second
// only if the user says so; else that one's day is told.
enum PaymentResult { NotPaid, Paid, PaidBefore };
PaymentResult PayBillOnline(int64_t accountId, const PaymentOrder& order, Date* paidBefore = nullptr);
bool ModifyOnlineBill(int64_t accountId, const QString& paymentId, const PaymentOrder& order);
bool CancelOnlinePayment(int64_t accountId, const QString& paymentId);

}  // namespace ImportExport::OfxImport
