/*
 * Sends orders for payments and payees to a bill payment service and fetches the lists it keeps.
 * Orders go through Change, which makes one exchange and returns one element of the answer; Order
 * adds a look at the payment's status, KeepPayee a check of the characters. Synchronize fetches
 * what has changed since a token and hands it to ReadPayments or ReadPayees, which replace the
 * list once the whole answer is read.
 */
#include "ofxbridge/BillPayment.h"

#include <unordered_map>

#include "ofxbridge/Request.h"
#include "ofxbridge/Response.h"
#include "ofxbridge/Text.h"

namespace Ofx {

int64_t BillPayment::Reset() {
  *this = BillPayment();
  return 0;
}

int64_t BillPayment::PayBill() {
  // The payment is put together from the members, so amount, payee, account and date have to be
  // set beforehand.
  return Run([&] { Order("PMTRQ", PaymentInfo()); });
}

int64_t BillPayment::ModifyPayment(const char* paymentId) {
  return Run([&] { Order("PMTMODRQ", Value("SRVRTID", paymentId) + PaymentInfo()); });
}

int64_t BillPayment::CancelPayment(const char* paymentId) {
  // Goes past Order, where a status that starts with CANCEL would count as a refusal.
  return Run([&] { Change("PMTTRN", "PMTCANCRQ", Value("SRVRTID", paymentId)); });
}

int64_t BillPayment::AddPayee() {
  // Cleared first, so after a failure no identifier of an earlier payee remains.
  mAddedPayee.clear();
  return Run([&] { mAddedPayee = KeepPayee("PAYEERQ", ""); });
}

int64_t BillPayment::ModifyPayee(const char* payeeListId) {
  return Run([&] { KeepPayee("PAYEEMODRQ", Value("PAYEELSTID", payeeListId)); });
}

int64_t BillPayment::DeletePayee(const char* payeeListId) {
  return Run([&] { Change("PAYEETRN", "PAYEEDELRQ", Value("PAYEELSTID", payeeListId)); });
}

const char* BillPayment::SynchronizePayments(const char* token) {
  // Cleared before the exchange: after a failure the list is empty, not outdated.
  mPayments.clear();
  return Synchronize("PMTSYNC", token, FromAccount(), &BillPayment::ReadPayments);
}

const char* BillPayment::SynchronizePayees(const char* token) {
  mPayees.clear();
  return Synchronize("PAYEESYNC", token, "", &BillPayment::ReadPayees);
}

std::string BillPayment::FromAccount() const {
  return BankAccount(mFromBankId, mFromAccountId, mFromAccountType);
}

std::string BillPayment::PaymentInfo() const {
  // OFX prescribes the order of the elements, so a new one can't go just anywhere.
  return Aggregate("PMTINFO", FromAccount() + Value("TRNAMT", mAmount) + Describe(mPayee) +
                                  Value("PAYEELSTID", mPayee.ListId) + Value("PAYACCT", mPayeeAccount) +
                                  Value("DTDUE", WriteDate(mDateDue)) + Value("MEMO", mMemo));
}

std::string BillPayment::Describe(const Payee& payee) {
  // A line may only follow one that has text, so the lines move up.
  std::string address;
  // Counts only the lines sent. With Addr1 empty, Addr2 goes out as ADDR1 and Addr3 as ADDR2.
  int lines = 0;
  for (const std::string& line : {payee.Addr1, payee.Addr2, payee.Addr3})
    if (const std::string value = Value("ADDR" + std::to_string(lines + 1), line); !value.empty()) {
      address += value;
      ++lines;
    }
  return Aggregate("PAYEE", Value("NAME", payee.Name) + address + Value("CITY", payee.City) +
                                Value("STATE", payee.State) + Value("POSTALCODE", payee.PostalCode) +
                                Value("COUNTRY", payee.Country) + Value("PHONE", payee.Phone));
}

// An institution can accept an order and say in the same answer that nobody gets anything.
void BillPayment::Order(const std::string& request, const std::string& content) {
  constexpr std::pair<std::string_view, const char*> refusals[] = {
      {"FAILED", "The payment has failed."},
      {"NOFUNDS", "The account doesn't have enough money for the payment."},
      {"CANCEL", "The payment has been canceled."}};
  // Only the start is compared, since the code may be longer: CANCELEDON matches CANCEL. An empty
  // code passes as accepted.
  const std::string code = ToUpper(Change("PMTTRN", request, content, "PMTPRCCODE"));
  for (const auto& [start, message] : refusals)
    if (code.starts_with(start)) throw Failure(Refused, message);
}

std::string BillPayment::KeepPayee(const std::string& request, const std::string& id) {
  const Payee& payee = mPayee;
  // Checked before anything is sent.
  CheckCharacters(payee.Name + payee.Addr1 + payee.Addr2 + payee.Addr3 + payee.City + payee.State + payee.PostalCode,
                  "The payee's name or address");
  // For a new payee id is empty, and the answer tells the identifier it was given.
  return Change("PAYEETRN", request, id + Describe(payee), "PAYEELSTID");
}

std::string BillPayment::Change(const std::string& transaction, const std::string& request, const std::string& content,
                                std::string_view element) {
  std::string told;
  // The name is completed on both sides: PMTTRN is sent as PMTTRNRQ and looked for as PMTTRNRS.
  Exchange({"BILLPAYMSGSRQV1", transaction + "RQ", Aggregate(request, content)},
           [&](const Document& answer) { told = FindResponse(answer, transaction + "RS").Text(element); });
  return told;
}

const char* BillPayment::Synchronize(const std::string& transaction, const char* token, const std::string& account,
                                     void (BillPayment::*read)(const Document&)) {
  // Cleared before the exchange, so the caller gets an empty text when it fails.
  mToken.clear();
  Run([&] {
    // The word REFRESH in place of a token asks for the complete list, not just the changes since
    // the last time.
    const std::string since = token == std::string_view("REFRESH") ? Value("REFRESH", "Y") : Value("TOKEN", token);
    Exchange({"BILLPAYMSGSRQV1", transaction + "RQ", since + Value("REJECTIFMISSING", "N") + account, false},
             [&](const Document& answer) {
               (this->*read)(answer);
               // Set only after the list has been read. If reading fails, the caller gets no new
               // token and so can't skip changes it never received.
               mToken = answer.Root().Text("TOKEN");
             });
  });
  // Points into mToken, so it holds only until the next synchronization or Reset.
  return mToken.c_str();
}

void BillPayment::ReadPayments(const Document& answer) {
  std::vector<Payment> payments;
  for (const Element* record : Expect(answer, "PMTSYNCRS").All("PMTTRNRS")) {
    if (IsRefused(*record)) continue;
    const std::string due = record->Text("DTDUE");
    // A missing due date stays empty and isn't parsed. A cancellation counts as CANCELEDON,
    // whatever status the record gives.
    payments.push_back({record->Text("SRVRTID"), record->Text("PAYEELSTID"), record->Text("PAYACCT"),
                        ReadAmount(record->Text("TRNAMT")), due.empty() ? due : ReadDate(due), record->Text("MEMO"),
                        record->Find("PMTCANCRS") ? "CANCELEDON" : record->Text("PMTPRCCODE")});
    // The identifier is lent for the length of the event only, as the next record may move the
    // vector's contents. mPayments is still empty at that time.
    SyncPaymentsEventParams event{payments.back().Id.c_str()};
    FireSyncPayments(&event);
  }
  mPayments = std::move(payments);
}

void BillPayment::ReadPayees(const Document& answer) {
  std::vector<Payee> payees;
  // Holds positions, not pointers, because payees moves its contents as it grows.
  std::unordered_map<std::string, size_t> places;
  for (const Element* record : Expect(answer, "PAYEESYNCRS").All("PAYEETRNRS")) {
    if (IsRefused(*record)) continue;
    const std::string id = record->Text("PAYEELSTID");
    // A later record of the same payee updates the first entry. Records for 7, 9 and 7 again use
    // the places 0, 1 and 0.
    const auto [place, isNew] = places.try_emplace(id, payees.size());
    if (isNew) payees.emplace_back();
    Payee& payee = payees[place->second];
    // A record of a change may lack what stays.
    if (const Element& described = record->Find("PAYEE"))
      payee = {id,
               described.Text("NAME"),
               described.Text("ADDR1"),
               described.Text("ADDR2"),
               described.Text("ADDR3"),
               described.Text("CITY"),
               described.Text("STATE"),
               described.Text("POSTALCODE"),
               described.Text("COUNTRY"),
               described.Text("PHONE")};
    // Emptied but not erased, as erasing would shift the positions kept in places. The event below
    // still tells the identifier of the deleted payee.
    if (record->Find("PAYEEDELRS")) payee = {};
    SyncPayeesEventParams event{id.c_str()};
    FireSyncPayees(&event);
  }
  // Drops the deleted payees, and also those of which no description came.
  std::erase_if(payees, [](const Payee& payee) { return payee.ListId.empty(); });
  mPayees = std::move(payees);
}

}  // namespace Ofx
