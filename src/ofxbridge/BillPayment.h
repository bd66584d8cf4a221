// Payments that an institution makes for the user, and the payees that it keeps for them.
#pragma once

#include "ofxbridge/Component.h"

namespace Ofx {

struct SyncPaymentsEventParams {
  const char* PaymentId;
};
struct SyncPayeesEventParams {
  const char* PayeeListId;
};

class BillPayment : public Component {
 public:
  int64_t Reset();

  void SetPaymentFromAccountId(const char* id) { mFromAccountId = id; }
  void SetPaymentFromBankId(const char* id) { mFromBankId = id; }
  void SetPaymentFromAccountType(int type) { mFromAccountType = type; }
  void SetPayeeName(const char* name) { mPayee.Name = name; }
  void SetPayeeAddr1(const char* line) { mPayee.Addr1 = line; }
  void SetPayeeAddr2(const char* line) { mPayee.Addr2 = line; }
  void SetPayeeAddr3(const char* line) { mPayee.Addr3 = line; }
  void SetPayeeCity(const char* city) { mPayee.City = city; }
  void SetPayeeState(const char* state) { mPayee.State = state; }
  void SetPayeePostalCode(const char* code) { mPayee.PostalCode = code; }
  void SetPayeeCountry(const char* country) { mPayee.Country = country; }
  void SetPayeePhone(const char* phone) { mPayee.Phone = phone; }
  void SetPayeeAccount(const char* account) { mPayeeAccount = account; }
  void SetPayeeListId(const char* id) { mPayee.ListId = id; }
  void SetPaymentAmount(const char* amount) { mAmount = amount; }
  void SetPaymentDateDue(const char* date) { mDateDue = date; }
  void SetPaymentMemo(const char* memo) { mMemo = memo; }

  int64_t PayBill();
  int64_t ModifyPayment(const char* paymentId);
  int64_t CancelPayment(const char* paymentId);
  int64_t AddPayee();
  int64_t ModifyPayee(const char* payeeListId);
  int64_t DeletePayee(const char* payeeListId);
  const char* GetPayeeListId() const { return mAddedPayee.c_str(); }

  // Both return the token of the answer. Whether they succeeded, only the text of the last failure tells.
  const char* SynchronizePayments(const char* token);
  const char* SynchronizePayees(const char* token);

  // The record of each payment, change and cancellation, in the order of the answer.
  int64_t GetSyncPaymentCount() const { return static_cast<int64_t>(mPayments.size()); }
  const char* GetSyncPaymentPayeeListId(int index) const { return TextAt(mPayments, index, &Payment::PayeeListId); }
  const char* GetSyncPaymentAmount(int index) const { return TextAt(mPayments, index, &Payment::Amount); }
  const char* GetSyncPaymentDateDue(int index) const { return TextAt(mPayments, index, &Payment::DateDue); }
  const char* GetSyncPaymentStatus(int index) const { return TextAt(mPayments, index, &Payment::Status); }
  const char* GetSyncPaymentId(int index) const { return TextAt(mPayments, index, &Payment::Id); }
  const char* GetSyncPaymentMemo(int index) const { return TextAt(mPayments, index, &Payment::Memo); }
  const char* GetSyncPaymentPayeeAccount(int index) const { return TextAt(mPayments, index, &Payment::PayeeAccount); }

  // The payees as they stand after all changes.
  int64_t GetSyncPayeeCount() const { return static_cast<int64_t>(mPayees.size()); }
  const char* GetSyncPayeeListId(int index) const { return TextAt(mPayees, index, &Payee::ListId); }
  const char* GetSyncPayeeName(int index) const { return TextAt(mPayees, index, &Payee::Name); }
  const char* GetSyncPayeeAddr1(int index) const { return TextAt(mPayees, index, &Payee::Addr1); }
  const char* GetSyncPayeeAddr2(int index) const { return TextAt(mPayees, index, &Payee::Addr2); }
  const char* GetSyncPayeeAddr3(int index) const { return TextAt(mPayees, index, &Payee::Addr3); }
  const char* GetSyncPayeeCity(int index) const { return TextAt(mPayees, index, &Payee::City); }
  const char* GetSyncPayeeState(int index) const { return TextAt(mPayees, index, &Payee::State); }
  const char* GetSyncPayeePostalCode(int index) const { return TextAt(mPayees, index, &Payee::PostalCode); }
  const char* GetSyncPayeeCountry(int index) const { return TextAt(mPayees, index, &Payee::Country); }
  const char* GetSyncPayeePhone(int index) const { return TextAt(mPayees, index, &Payee::Phone); }

 protected:
  virtual int FireSyncPayees(SyncPayeesEventParams*) { return 0; }
  virtual int FireSyncPayments(SyncPaymentsEventParams*) { return 0; }
  virtual int BillPaymentEventSinkW(int /*event*/, int /*count*/, void* /*parameters*/[]) { return 0; }

 public:
  virtual ~BillPayment() = default;

 private:
  struct Payment {
    std::string Id, PayeeListId, PayeeAccount, Amount, DateDue, Memo, Status;
  };
  struct Payee {
    std::string ListId, Name, Addr1, Addr2, Addr3, City, State, PostalCode, Country, Phone;
  };

  std::string FromAccount() const;
  std::string PaymentInfo() const;
  static std::string Describe(const Payee& payee);
  void Order(const std::string& request, const std::string& content);
  std::string KeepPayee(const std::string& request, const std::string& id);
  // Gives what one element of the answer says.
  std::string Change(const std::string& transaction, const std::string& request, const std::string& content,
                     std::string_view element = {});
  const char* Synchronize(const std::string& transaction, const char* token, const std::string& account,
                          void (BillPayment::*read)(const Document&));
  void ReadPayments(const Document& answer);
  void ReadPayees(const Document& answer);

  std::string mFromAccountId, mFromBankId, mPayeeAccount, mAmount, mDateDue, mMemo, mAddedPayee, mToken;
  int mFromAccountType = 0;
  Payee mPayee;
  std::vector<Payment> mPayments;
  std::vector<Payee> mPayees;
};

}  // namespace Ofx
