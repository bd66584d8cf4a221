#include "online/OnlinePayments.h"

#include "app/App.h"
#include "base/Number.h"
#include "base/Text.h"
#include "data/Database.h"
#include "data/OnlineSettings.h"
#include "framework/Dialogs.h"
#include "online/Requests.h"

namespace ImportExport::OfxImport {

namespace {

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

std::optional<QString> AddOfxPayee(int64_t accountId, const OnlinePayee& payee) {
  const auto account = BillPayAccount(accountId);
  if (!account || !Request("AddPayee", "Ofx.AddPayee", *account, payee.Name, payee.Address1, payee.Address2,
                           payee.Address3, payee.City, payee.State, payee.PostalCode, payee.Country, payee.Phone))
    return std::nullopt;
  return billPayment.Text("GetPayeeListId");
}

bool ModifyOfxPayee(int64_t accountId, const OnlinePayee& payee) {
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
  for (auto record = records.rbegin(); record != records.rend(); ++record) {
    const auto [place, isNew] = places.try_emplace(Upper(record->Id), payments.size());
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
  return QString::number(amount.ToDouble(), 'f', 2);
}

bool IsSame(const OnlinePayment& payment, const PaymentOrder& order) {
  static const QRegularExpression ended("^(FAILED|NOFUNDS|CANCEL)", QRegularExpression::CaseInsensitiveOption);
  const Date due = Date::FromInstitution(payment.DateDue);
  return Equal(payment.PayeeListId, order.PayeeListId) && AmountText(Val(payment.Amount)) == AmountText(order.Amount) &&
         due && due.SqlText() == order.DateDue.SqlText() &&
         (payment.PayeeAccount.isEmpty() || Equal(payment.PayeeAccount, order.PayeeAccount)) &&
         !payment.Status.contains(ended);
}

// A new payment, or a change when there is an identifier of one. The payee's address is what the institution has now.
bool SendOrder(int64_t accountId, const PaymentOrder& order, const std::optional<QString>& paymentId) {
  const QString place = QStringLiteral("Ofx.PayBill");
  const auto payees = GetPayees(accountId);
  if (!payees) return false;
  const auto payee = std::find_if(payees->begin(), payees->end(),
                                  [&](const OnlinePayee& one) { return one.ListId == order.PayeeListId; });
  if (payee == payees->end()) {
    App().ShowError("The payee of this payment is not in your financial institution's list of payees.", 0, place);
    return false;
  }

  if (!paymentId) {
    const auto records = GetOnlinePayments(accountId);
    if (!records) return false;
    const auto payments = JoinRecords(*records);
    if (std::any_of(payments.begin(), payments.end(), [&](const auto& payment) { return IsSame(payment, order); })) {
      MessageBox("Your financial institution already has this payment to " + payee->Name +
                 ". It was not sent a second time.");
      return true;
    }
  }

  const auto account = BillPayAccount(accountId);
  const QString amount = AmountText(order.Amount);
  const QString dateDue = RequestDate(order.DateDue) + " 12:00:00 PM";
  const auto send = [&](const char* function, const auto&... identifiers) {
    return billPayment.Integer(
        function, account->User, account->Password, account->AccountNumber, account->RoutingNumber, account->BillPayUrl,
        account->FiId, account->FiOrg, account->BankAccountTypeCode(), ApplicationId, ApplicationVersion, payee->Name,
        payee->Address1, payee->Address2, payee->Address3, payee->City, payee->State, payee->PostalCode, payee->Country,
        payee->Phone, order.PayeeAccount, amount, dateDue, order.Memo, identifiers...);
  };
  return SendRequest(billPayment, place, [&] {
    return paymentId ? send("ModifyBill", *paymentId, order.PayeeListId) : send("PayBill", order.PayeeListId);
  });
}

}  // namespace

bool PayBillOnline(int64_t accountId, const PaymentOrder& order) {
  return SendOrder(accountId, order, std::nullopt);
}

bool ModifyOnlineBill(int64_t accountId, const QString& paymentId, const PaymentOrder& order) {
  return SendOrder(accountId, order, paymentId);
}

bool CancelOnlinePayment(int64_t accountId, const QString& paymentId) {
  const auto account = BillPayAccount(accountId);
  return account && Request("CancelPayment", "Ofx.CancelPayment", *account, paymentId);
}

}  // namespace ImportExport::OfxImport
