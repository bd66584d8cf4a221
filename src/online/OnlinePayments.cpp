/*
 * Turns calls about payees and payments into requests to the institution through one shared
 * component, and copies the answers out of it. Requests start from the settings that
 * BillPayAccount gives; without bill pay none goes out. The lists come by a synchronisation, whose
 * records are then read row by row. PayBillOnline puts the parts together: it fetches the payee
 * and the payments, joins the records of each payment, looks for one that may be the same, asks
 * the user about it and only then sends the order.
 */
#include "online/OnlinePayments.h"

#include "app/App.h"
#include "base/Number.h"
#include "base/Text.h"
#include "data/Database.h"
#include "data/OnlineSettings.h"
#include "framework/Dialogs.h"
#include "online/Requests.h"
#include "ui/Format.h"

namespace ImportExport::OfxImport {

namespace {

// Shared by all requests here. An answer stays in it to be read by further calls, so it has to be
// taken out before the next request.
const OfxComponent billPayment("BillPayment");

// None without bill pay.
std::optional<Data::OnlineSettings> BillPayAccount(int64_t accountId) {
  auto account = Data::GetOnlineSettings(*App().MainDatabase, accountId);
  OfxComponent::Initialize();
  if (!account || account->BillPayUrl.isEmpty()) return std::nullopt;
  return account;
}

// Requests that begin with the login and the institution.
template <class... Arguments>
bool Request(const char* function, const QString& place, const Data::OnlineSettings& account,
             const Arguments&... arguments) {
  return SendRequest(billPayment, place, [&] {
    // The arguments go by position: those of the function itself come after the seven that open
    // each of these requests.
    return billPayment.Integer(function, account.User, account.Password, account.BillPayUrl, account.FiId,
                               account.FiOrg, ApplicationId, ApplicationVersion, arguments...);
  });
}

// A synchronisation answers with a text that says nothing; only the error tells whether it went well.
int64_t SynchronisationStatus() {
  return billPayment.Text("GetLastError2").isEmpty() ? 0 : 1;
}

}  // namespace

// --- Payees

std::optional<std::vector<OnlinePayee>> GetPayees(int64_t accountId) {
  const auto account = BillPayAccount(accountId);
  const auto synchronise = [&] {
    billPayment.Text("SyncPayees", account->User, account->Password, account->BillPayUrl, account->FiId, account->FiOrg,
                     ApplicationId, ApplicationVersion, QStringLiteral("REFRESH"));
    return SynchronisationStatus();
  };
  if (!account || !SendRequest(billPayment, "Ofx.SynchronizePayees", synchronise)) return std::nullopt;

  std::vector<OnlinePayee> payees(static_cast<size_t>(billPayment.Integer("GetSyncPayeeCount")));
  for (int row = 0; row < static_cast<int>(payees.size()); ++row) {
    const auto text = [row](const char* field) { return billPayment.Text(field, row); };
    payees[static_cast<size_t>(row)] = {.ListId = text("GetSyncPayeeListId"),
                                        .Name = text("GetSyncPayeeName"),
                                        .Address1 = text("GetSyncPayeeAddress1"),
                                        .Address2 = text("GetSyncPayeeAddress2"),
                                        .Address3 = text("GetSyncPayeeAddress3"),
                                        .City = text("GetSyncPayeeCity"),
                                        .State = text("GetSyncPayeeState"),
                                        .PostalCode = text("GetSyncPayeePostalCode"),
                                        .Country = text("GetSyncPayeeCountry"),
                                        .Phone = text("GetSyncPayeePhone")};
  }
  return payees;
}

const OnlinePayee* FindPayee(const std::vector<OnlinePayee>& payees, const QString& listId) {
  // The comparison is exact, and the first match wins. The pointer leads into the caller's vector
  // and holds only as long as that is neither changed nor destroyed.
  const auto payee = std::ranges::find(payees, listId, &OnlinePayee::ListId);
  return payee == payees.end() ? nullptr : &*payee;
}

std::optional<QString> AddOfxPayee(int64_t accountId, const OnlinePayee& payee) {
  const auto account = BillPayAccount(accountId);
  if (!account || !Request("AddPayee", "Ofx.AddPayee", *account, payee.Name, payee.Address1, payee.Address2,
                           payee.Address3, payee.City, payee.State, payee.PostalCode, payee.Country, payee.Phone))
    return std::nullopt;
  // No value means that the request failed; an empty text means that it went well but no
  // identifier came back.
  return billPayment.Text("GetPayeeListId");
}

bool ModifyOfxPayee(int64_t accountId, const OnlinePayee& payee) {
  // All fields go out, not only the changed ones, so payee has to be complete.
  const auto account = BillPayAccount(accountId);
  return account &&
         Request("ModifyPayee", "Ofx.ModifyPayee", *account, payee.ListId, payee.Name, payee.Address1, payee.Address2,
                 payee.Address3, payee.City, payee.State, payee.PostalCode, payee.Country, payee.Phone);
}

bool DeleteOfxPayee(int64_t accountId, const QString& payeeListId) {
  const auto account = BillPayAccount(accountId);
  return account && Request("DeletePayee", "Ofx.DeletePayee", *account, payeeListId);
}

// --- Payments

std::optional<std::vector<OnlinePayment>> GetOnlinePayments(int64_t accountId) {
  const auto account = BillPayAccount(accountId);
  const auto synchronise = [&] {
    billPayment.Text("SyncPayments", account->User, account->Password, account->AccountNumber, account->RoutingNumber,
                     account->BillPayUrl, account->FiId, account->FiOrg, account->BankAccountTypeCode(), ApplicationId,
                     ApplicationVersion, QStringLiteral("0"));  // all of them, whatever was told before
    return SynchronisationStatus();
  };
  if (!account || !SendRequest(billPayment, "Ofx.SynchronizePayments", synchronise)) return std::nullopt;

  std::vector<OnlinePayment> payments(static_cast<size_t>(billPayment.Integer("GetSyncPaymentCount")));
  for (int row = 0; row < static_cast<int>(payments.size()); ++row) {
    const auto text = [row](const char* field) { return billPayment.Text(field, row); };
    // The fields are kept as text, empty where the record lacks them; JoinRecords goes by that.
    payments[static_cast<size_t>(row)] = {.PayeeListId = text("GetSyncPaymentPayeeListId"),
                                          .Memo = text("GetSyncPaymentMemo"),
                                          .PayeeAccount = text("GetSyncPaymentPayeeAccount"),
                                          .Amount = text("GetSyncPaymentAmount"),
                                          .DateDue = text("GetSyncPaymentDateDue"),
                                          .Status = text("GetSyncPaymentStatus"),
                                          .Id = text("GetSyncPaymentId")};
  }
  return payments;
}

std::vector<OnlinePayment> JoinRecords(const std::vector<OnlinePayment>& records) {
  std::vector<OnlinePayment> payments;
  std::unordered_map<QString, size_t> places;
  // Going backwards, the last record of a payment comes first and makes its place; older ones only
  // fill what is still empty. If payment 5 is told with "59.90" and "WILLPROCESSON", and later
  // with only "PROCESSEDON", the result has the amount of the first and the status of the second.
  // Status isn't among the fields filled in, so an outdated one can't come back.
  for (auto record = records.rbegin(); record != records.rend(); ++record) {
    // An index is kept rather than a pointer, since push_back can move the payments.
    const auto [place, isNew] = places.try_emplace(record->Id, payments.size());
    if (isNew) payments.push_back(*record);
    OnlinePayment& payment = payments[place->second];
    for (const auto field : {&OnlinePayment::PayeeListId, &OnlinePayment::Memo, &OnlinePayment::PayeeAccount,
                             &OnlinePayment::Amount, &OnlinePayment::DateDue})
      if ((payment.*field).isEmpty()) payment.*field = (*record).*field;
  }
  return payments;
}

namespace {

QString AmountText(Currency amount) {
  // One form for both requests and comparisons: 59.9 gives "59.90", with a point in every locale.
  return QString::number(amount.ToDouble(), 'f', 2);
}

// The answer to an earlier try may have been lost. The date can differ: users try again the next day, pay an overdue
// bill today and again in a week, or a coming one at once after all; and institutions move payments off a weekend.
bool MayBe(const OnlinePayment& payment, const PaymentOrder& order) {
  // A payment that has ended in one of these ways doesn't stand for the order, so the user isn't
  // asked about it. CANCEL covers both CANCELEDON and CANCELLED; an empty status matches none of
  // them, and the payment still counts.
  static const QRegularExpression ended("^(FAILED|NOFUNDS|CANCEL)", QRegularExpression::CaseInsensitiveOption);
  const Date due = Date::FromInstitution(payment.DateDue);
  // The days run from the earlier of the order's and the bill's date to the later, with 3 more at
  // each end. A bill due on March 31 and paid on April 28 takes in March 28 to May 1. Without
  // BillDue both ends are DateDue. minmax gives references, so neither argument may become a
  // temporary.
  const auto [first, last] = std::minmax(order.DateDue, order.BillDue ? order.BillDue : order.DateDue);
  // A missing account number doesn't rule a payment out, but a date that can't be read does.
  return payment.PayeeListId == order.PayeeListId && AmountText(Val(payment.Amount)) == AmountText(order.Amount) &&
         due && due.DayNumber() >= first.DayNumber() - 3 && due.DayNumber() <= last.DayNumber() + 3 &&
         (payment.PayeeAccount.isEmpty() || Equal(payment.PayeeAccount, order.PayeeAccount)) &&
         !payment.Status.contains(ended);
}

// As the institution has him now. Without one the user has been told.
std::optional<OnlinePayee> FindPayee(int64_t accountId, const QString& listId) {
  const auto payees = GetPayees(accountId);
  if (!payees) return std::nullopt;
  if (const OnlinePayee* payee = FindPayee(*payees, listId)) return *payee;
  App().ShowError("The payee of this payment is not in your financial institution's list of payees.", 0, "Ofx.PayBill");
  return std::nullopt;
}

bool AskToPayAgain(int64_t accountId, const OnlinePayment& payment, const QString& payee) {
  const QString amount = UI::FormatAmount(Val(payment.Amount), false, UI::FieldDecimals(accountId));
  return AskYesNo("Your financial institution already has a payment of " + amount + " to " + payee + ", due " +
                      Date::FromInstitution(payment.DateDue).ShortText() + ".\n\nDo you want to send another one?",
                  "Pay Again?", MessageIcon::Warning);
}

template <class... Identifiers>
bool SendOrder(const char* function, int64_t accountId, const PaymentOrder& order, const OnlinePayee& payee,
               const Identifiers&... identifiers) {
  // There is no test for an account: callers bring a payee from GetPayees, which gives none
  // without bill pay.
  const auto account = BillPayAccount(accountId);
  return SendRequest(billPayment, "Ofx.PayBill", [&] {
    // The identifiers come last, in the order that the function takes: the payee's for PayBill,
    // the payment's and then the payee's for ModifyBill.
    return billPayment.Integer(
        function, account->User, account->Password, account->AccountNumber, account->RoutingNumber, account->BillPayUrl,
        account->FiId, account->FiOrg, account->BankAccountTypeCode(), ApplicationId, ApplicationVersion, payee.Name,
        payee.Address1, payee.Address2, payee.Address3, payee.City, payee.State, payee.PostalCode, payee.Country,
        payee.Phone, order.PayeeAccount, AmountText(order.Amount), RequestDate(order.DateDue) + " 12:00:00 PM",
        order.Memo, identifiers...);
  });
}

}  // namespace

PaymentResult PayBillOnline(int64_t accountId, const PaymentOrder& order, Date* paidBefore) {
  const auto payee = FindPayee(accountId, order.PayeeListId);
  if (!payee) return NotPaid;
  const auto records = GetOnlinePayments(accountId);
  // Without the payments a double one can't be ruled out, so nothing is sent.
  if (!records) return NotPaid;
  // Joined first, because an early record may still say "WILLPROCESSON" of a payment that a later
  // one calls failed, and a later one can lack the amount that MayBe compares.
  const auto payments = JoinRecords(*records);
  const auto same =
      std::find_if(payments.begin(), payments.end(), [&](const auto& payment) { return MayBe(payment, order); });
  if (same != payments.end() && !AskToPayAgain(accountId, *same, payee->Name)) {
    if (paidBefore) *paidBefore = Date::FromInstitution(same->DateDue);
    return PaidBefore;
  }
  return SendOrder("PayBill", accountId, order, *payee, order.PayeeListId) ? Paid : NotPaid;
}

bool ModifyOnlineBill(int64_t accountId, const QString& paymentId, const PaymentOrder& order) {
  // There is no search for a similar payment as in PayBillOnline: it could find the very one that
  // is to be changed.
  const auto payee = FindPayee(accountId, order.PayeeListId);
  return payee && SendOrder("ModifyBill", accountId, order, *payee, paymentId, order.PayeeListId);
}

bool CancelOnlinePayment(int64_t accountId, const QString& paymentId) {
  // False can mean a failed request or an account without bill pay.
  const auto account = BillPayAccount(accountId);
  return account && Request("CancelPayment", "Ofx.CancelPayment", *account, paymentId);
}

}  // namespace ImportExport::OfxImport
