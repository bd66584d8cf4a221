#include "ofxbridge/Bridge.h"

#include "ofxbridge/Account.h"
#include "ofxbridge/BankStatement.h"
#include "ofxbridge/BillPayment.h"
#include "ofxbridge/CCStatement.h"
#include "ofxbridge/FIProfile.h"
#include "ofxbridge/InvStatement.h"

// Sends nothing to a server whose certificate isn't trusted by the system, or is made out for another host.
template <class Component>
class Careful : public Component {
  int FireSSLServerAuthentication(Ofx::SSLServerAuthenticationEventParams* event) override {
    event->Accept = event->Accept != 0;
    return 0;
  }
};

using MyFiProfile = Careful<Ofx::FIProfile>;
using MyAccount = Careful<Ofx::Account>;
using MyBankStatement = Careful<Ofx::BankStatement>;
using MyCCStatement = Careful<Ofx::CCStatement>;
using MyInvStatement = Careful<Ofx::InvStatement>;
using MyBillPayment = Careful<Ofx::BillPayment>;

// They live as long as the library is loaded.
MyFiProfile fiProfile1;
MyAccount account1;
MyBankStatement bankStatement1;
MyCCStatement ccStatement1;
MyInvStatement invStatement1;
MyBillPayment billPayment1;

namespace {

// Who asks, and which institution.
void SetSignOn(Ofx::Component& component, const char* user, const char* password, const char* url, const char* fiId,
               const char* fiOrg, const char* appId, const char* appVersion) {
  component.SetOFXUser(user);
  component.SetOFXPassword(password);
  component.SetFIUrl(url);
  component.SetFIId(fiId);
  component.SetFIOrganization(fiOrg);
  component.SetOFXAppId(appId);
  component.SetOFXAppVersion(appVersion);
}

void SetSource(const char* accountId, const char* bankId, int accountType) {
  billPayment1.SetPaymentFromAccountId(accountId);
  billPayment1.SetPaymentFromBankId(bankId);
  billPayment1.SetPaymentFromAccountType(accountType);
}

void SetPayee(const char* name, const char* address1, const char* address2, const char* address3, const char* city,
              const char* state, const char* postalCode, const char* country, const char* phone) {
  billPayment1.SetPayeeName(name);
  billPayment1.SetPayeeAddr1(address1);
  billPayment1.SetPayeeAddr2(address2);
  billPayment1.SetPayeeAddr3(address3);
  billPayment1.SetPayeeCity(city);
  billPayment1.SetPayeeState(state);
  billPayment1.SetPayeePostalCode(postalCode);
  billPayment1.SetPayeeCountry(country);
  billPayment1.SetPayeePhone(phone);
}

void SetPayment(const char* payeeAccount, const char* amount, const char* dateDue, const char* memo,
                const char* payeeListId) {
  billPayment1.SetPayeeAccount(payeeAccount);
  billPayment1.SetPaymentAmount(amount);
  billPayment1.SetPaymentDateDue(dateDue);
  billPayment1.SetPaymentMemo(memo);
  billPayment1.SetPayeeListId(payeeListId);
}

}  // namespace

int64_t Initialize() {
  fiProfile1.Reset();
  account1.Reset();
  bankStatement1.Reset();
  ccStatement1.Reset();
  invStatement1.Reset();
  invStatement1.SetIncludeTransactions(1);
  invStatement1.SetIncludeBalances(1);
  return billPayment1.Reset();
}

const char* FiProfile_GetLastError2() {
  return fiProfile1.GetLastError();
}

const char* FiProfile_Config(const char* setting) {
  return fiProfile1.Config(setting);
}

int64_t FiProfile_GetProfile(const char* user, const char* password, const char* url, const char* fiId,
                             const char* fiOrg, const char* lastUpdate, const char* appId, const char* appVersion) {
  SetSignOn(fiProfile1, user, password, url, fiId, fiOrg, appId, appVersion);
  fiProfile1.SetLastUpdate(lastUpdate);
  return fiProfile1.GetProfile();
}

int64_t FiProfile_MessageSetCount() {
  return fiProfile1.GetMessageSetCount();
}

const char* FiProfile_MessageSetName(int index) {
  return fiProfile1.GetMessageSetName(index);
}

const char* FiProfile_MessageSetAggregate(int index) {
  return fiProfile1.GetMessageSetAggregate(index);
}

const char* FiProfile_MessageSetUrl(int index) {
  return fiProfile1.GetMessageSetURL(index);
}

bool FiProfile_SignonPinChangeFirst(int realm) {
  return fiProfile1.GetSignOnPINChangeFirst(realm) != 0;
}

const char* Account_GetLastError2() {
  return account1.GetLastError();
}

const char* Account_Config(const char* setting) {
  return account1.Config(setting);
}

int64_t Account_GetInfo(const char* user, const char* password, const char* url, const char* fiId, const char* fiOrg,
                        const char* lastUpdate, const char* appId, const char* appVersion) {
  SetSignOn(account1, user, password, url, fiId, fiOrg, appId, appVersion);
  account1.SetLastUpdate(lastUpdate);
  return account1.GetInfo();
}

int64_t Account_GetAccCount() {
  return account1.GetAccCount();
}

const char* Account_GetAccBankId(int index) {
  return account1.GetAccBankId(index);
}

const char* Account_GetAccId(int index) {
  return account1.GetAccId(index);
}

const char* Account_GetAccDescription(int index) {
  return account1.GetAccDescription(index);
}

const char* Account_GetAccType(int index) {
  return account1.GetAccType(index);
}

const char* Account_GetAccServiceType(int index) {
  return account1.GetAccServiceType(index);
}

const char* BankStatement_GetLastError2() {
  return bankStatement1.GetLastError();
}

const char* BankStatement_Config(const char* setting) {
  return bankStatement1.Config(setting);
}

int64_t BankStatement_GetStatement(const char* user, const char* password, const char* accountId, const char* bankId,
                                   const char* url, const char* fiId, const char* fiOrg, const char* startDate,
                                   const char* endDate, int accountType, const char* appId, const char* appVersion) {
  SetSignOn(bankStatement1, user, password, url, fiId, fiOrg, appId, appVersion);
  bankStatement1.SetAccountId(accountId);
  bankStatement1.SetBankId(bankId);
  bankStatement1.SetStartDate(startDate);
  bankStatement1.SetEndDate(endDate);
  bankStatement1.SetAccountType(accountType);
  return bankStatement1.GetStatement();
}

int64_t BankStatement_ReadOFXDataFile(const char* path) {
  return bankStatement1.ReadOFXDataFile(path);
}

const char* BankStatement_AccountId() {
  return bankStatement1.GetAccountId();
}

int64_t BankStatement_StatementCount() {
  return bankStatement1.GetStatementCount();
}

int64_t BankStatement_TxCount() {
  return bankStatement1.GetTxCount();
}

const char* BankStatement_LedgerBalance() {
  return bankStatement1.GetLedgerBalance();
}

int64_t BankStatement_BalanceIsLater() {
  return bankStatement1.BalanceIsLater();
}

const char* BankStatement_TxCheckNumber(int index) {
  return bankStatement1.GetTxCheckNumber(index);
}

const char* BankStatement_TxTypeDescription(int index) {
  return bankStatement1.GetTxTypeDescription(index);
}

const char* BankStatement_TxDatePosted(int index) {
  return bankStatement1.GetTxDatePosted(index);
}

const char* BankStatement_TxPayeeName(int index) {
  return bankStatement1.GetTxPayeeName(index);
}

const char* BankStatement_TxAmount(int index) {
  return bankStatement1.GetTxAmount(index);
}

const char* BankStatement_TxMemo(int index) {
  return bankStatement1.GetTxMemo(index);
}

const char* BankStatement_TxFITID(int index) {
  return bankStatement1.GetTxFITID(index);
}

const char* BankStatement_TxRate(int index) {
  return bankStatement1.GetTxRate(index);
}

const char* CCStatement_GetLastError2() {
  return ccStatement1.GetLastError();
}

const char* CCStatement_Config(const char* setting) {
  return ccStatement1.Config(setting);
}

int64_t CCStatement_GetStatement(const char* user, const char* password, const char* cardNumber, const char* url,
                                 const char* fiId, const char* fiOrg, const char* startDate, const char* endDate,
                                 const char* appId, const char* appVersion) {
  SetSignOn(ccStatement1, user, password, url, fiId, fiOrg, appId, appVersion);
  ccStatement1.SetCardNumber(cardNumber);
  ccStatement1.SetStartDate(startDate);
  ccStatement1.SetEndDate(endDate);
  return ccStatement1.GetStatement();
}

int64_t CCStatement_ReadOFXDataFile(const char* path) {
  return ccStatement1.ReadOFXDataFile(path);
}

const char* CCStatement_CardNumber() {
  return ccStatement1.GetCardNumber();
}

int64_t CCStatement_StatementCount() {
  return ccStatement1.GetStatementCount();
}

int64_t CCStatement_TxCount() {
  return ccStatement1.GetTxCount();
}

const char* CCStatement_LedgerBalance() {
  return ccStatement1.GetLedgerBalance();
}

int64_t CCStatement_BalanceIsLater() {
  return ccStatement1.BalanceIsLater();
}

const char* CCStatement_TxTypeDescription(int index) {
  return ccStatement1.GetTxTypeDescription(index);
}

const char* CCStatement_TxDatePosted(int index) {
  return ccStatement1.GetTxDatePosted(index);
}

const char* CCStatement_TxPayeeName(int index) {
  return ccStatement1.GetTxPayeeName(index);
}

const char* CCStatement_TxAmount(int index) {
  return ccStatement1.GetTxAmount(index);
}

const char* CCStatement_TxMemo(int index) {
  return ccStatement1.GetTxMemo(index);
}

const char* CCStatement_TxFITID(int index) {
  return ccStatement1.GetTxFITID(index);
}

const char* CCStatement_TxRate(int index) {
  return ccStatement1.GetTxRate(index);
}

const char* InvStatement_GetLastError2() {
  return invStatement1.GetLastError();
}

const char* InvStatement_Config(const char* setting) {
  return invStatement1.Config(setting);
}

int64_t InvStatement_GetStatement(const char* user, const char* password, const char* accountId, const char* url,
                                  const char* fiId, const char* fiOrg, const char* brokerId, const char* startDate,
                                  const char* endDate, const char* appId, const char* appVersion) {
  SetSignOn(invStatement1, user, password, url, fiId, fiOrg, appId, appVersion);
  invStatement1.SetAccountId(accountId);
  invStatement1.SetBrokerId(brokerId);
  invStatement1.SetStartDate(startDate);
  invStatement1.SetEndDate(endDate);
  return invStatement1.GetStatement();
}

int64_t InvStatement_ReadOFXDataFile(const char* path) {
  return invStatement1.ReadOFXDataFile(path);
}

const char* InvStatement_AccountId() {
  return invStatement1.GetAccountId();
}

int64_t InvStatement_StatementCount() {
  return invStatement1.GetStatementCount();
}

int64_t InvStatement_TxCount() {
  return invStatement1.GetTxCount();
}

const char* InvStatement_AvailableCash() {
  return invStatement1.GetAvailableCash();
}

int64_t InvStatement_BalanceIsLater() {
  return invStatement1.BalanceIsLater();
}

int64_t InvStatement_TxType(int index) {
  return invStatement1.GetTxType(index);
}

const char* InvStatement_TxDate(int index) {
  return invStatement1.GetTxDate(index);
}

const char* InvStatement_TxTotal(int index) {
  return invStatement1.GetTxTotal(index);
}

const char* InvStatement_TxUnits(int index) {
  return invStatement1.GetTxUnits(index);
}

const char* InvStatement_TxUnitPrice(int index) {
  return invStatement1.GetTxUnitPrice(index);
}

const char* InvStatement_TxMemo(int index) {
  return invStatement1.GetTxMemo(index);
}

const char* InvStatement_TxSecurityId(int index) {
  return invStatement1.GetTxSecurityId(index);
}

const char* InvStatement_TxFITID(int index) {
  return invStatement1.GetTxFITID(index);
}

const char* InvStatement_TxSubAccountFund(int index) {
  return invStatement1.GetTxSubAccountFund(index);
}

const char* InvStatement_TxSubAccountSec(int index) {
  return invStatement1.GetTxSubAccountSec(index);
}

const char* InvStatement_TxAggregate(int index) {
  return invStatement1.GetTxAggregate(index);
}

const char* InvStatement_TxName(int index) {
  return invStatement1.GetTxName(index);
}

const char* InvStatement_TxRate(int index) {
  return invStatement1.GetTxRate(index);
}

int64_t InvStatement_SecCount() {
  return invStatement1.GetSecCount();
}

const char* InvStatement_SecSecurityId(int index) {
  return invStatement1.GetSecSecurityId(index);
}

const char* InvStatement_SecTicker(int index) {
  return invStatement1.GetSecTicker(index);
}

const char* BillPayment_GetLastError2() {
  return billPayment1.GetLastError();
}

const char* BillPayment_Config(const char* setting) {
  return billPayment1.Config(setting);
}

int64_t BillPayment_PayBill(const char* user, const char* password, const char* fromAccountId, const char* fromBankId,
                            const char* url, const char* fiId, const char* fiOrg, int fromAccountType,
                            const char* appId, const char* appVersion, const char* payeeName, const char* address1,
                            const char* address2, const char* address3, const char* city, const char* state,
                            const char* postalCode, const char* country, const char* phone, const char* payeeAccount,
                            const char* amount, const char* dateDue, const char* memo, const char* payeeListId) {
  SetSignOn(billPayment1, user, password, url, fiId, fiOrg, appId, appVersion);
  SetSource(fromAccountId, fromBankId, fromAccountType);
  SetPayee(payeeName, address1, address2, address3, city, state, postalCode, country, phone);
  SetPayment(payeeAccount, amount, dateDue, memo, payeeListId);
  return billPayment1.PayBill();
}

int64_t BillPayment_ModifyBill(const char* user, const char* password, const char* fromAccountId,
                               const char* fromBankId, const char* url, const char* fiId, const char* fiOrg,
                               int fromAccountType, const char* appId, const char* appVersion, const char* payeeName,
                               const char* address1, const char* address2, const char* address3, const char* city,
                               const char* state, const char* postalCode, const char* country, const char* phone,
                               const char* payeeAccount, const char* amount, const char* dateDue, const char* memo,
                               const char* paymentId, const char* payeeListId) {
  SetSignOn(billPayment1, user, password, url, fiId, fiOrg, appId, appVersion);
  SetSource(fromAccountId, fromBankId, fromAccountType);
  SetPayee(payeeName, address1, address2, address3, city, state, postalCode, country, phone);
  SetPayment(payeeAccount, amount, dateDue, memo, payeeListId);
  return billPayment1.ModifyPayment(paymentId);
}

int64_t BillPayment_CancelPayment(const char* user, const char* password, const char* url, const char* fiId,
                                  const char* fiOrg, const char* appId, const char* appVersion, const char* paymentId) {
  SetSignOn(billPayment1, user, password, url, fiId, fiOrg, appId, appVersion);
  return billPayment1.CancelPayment(paymentId);
}

const char* BillPayment_SyncPayments(const char* user, const char* password, const char* fromAccountId,
                                     const char* fromBankId, const char* url, const char* fiId, const char* fiOrg,
                                     int fromAccountType, const char* appId, const char* appVersion,
                                     const char* token) {
  SetSignOn(billPayment1, user, password, url, fiId, fiOrg, appId, appVersion);
  SetSource(fromAccountId, fromBankId, fromAccountType);
  return billPayment1.SynchronizePayments(token);
}

int64_t BillPayment_GetSyncPaymentCount() {
  return billPayment1.GetSyncPaymentCount();
}

const char* BillPayment_GetSyncPaymentPayeeListId(int index) {
  return billPayment1.GetSyncPaymentPayeeListId(index);
}

const char* BillPayment_GetSyncPaymentAmount(int index) {
  return billPayment1.GetSyncPaymentAmount(index);
}

const char* BillPayment_GetSyncPaymentDateDue(int index) {
  return billPayment1.GetSyncPaymentDateDue(index);
}

const char* BillPayment_GetSyncPaymentStatus(int index) {
  return billPayment1.GetSyncPaymentStatus(index);
}

const char* BillPayment_GetSyncPaymentId(int index) {
  return billPayment1.GetSyncPaymentId(index);
}

const char* BillPayment_GetSyncPaymentMemo(int index) {
  return billPayment1.GetSyncPaymentMemo(index);
}

const char* BillPayment_GetSyncPaymentPayeeAccount(int index) {
  return billPayment1.GetSyncPaymentPayeeAccount(index);
}

const char* BillPayment_SyncPayees(const char* user, const char* password, const char* url, const char* fiId,
                                   const char* fiOrg, const char* appId, const char* appVersion, const char* token) {
  SetSignOn(billPayment1, user, password, url, fiId, fiOrg, appId, appVersion);
  return billPayment1.SynchronizePayees(token);
}

int64_t BillPayment_GetSyncPayeeCount() {
  return billPayment1.GetSyncPayeeCount();
}

const char* BillPayment_GetSyncPayeeListId(int index) {
  return billPayment1.GetSyncPayeeListId(index);
}

const char* BillPayment_GetSyncPayeeName(int index) {
  return billPayment1.GetSyncPayeeName(index);
}

const char* BillPayment_GetSyncPayeeAddress1(int index) {
  return billPayment1.GetSyncPayeeAddr1(index);
}

const char* BillPayment_GetSyncPayeeAddress2(int index) {
  return billPayment1.GetSyncPayeeAddr2(index);
}

const char* BillPayment_GetSyncPayeeAddress3(int index) {
  return billPayment1.GetSyncPayeeAddr3(index);
}

const char* BillPayment_GetSyncPayeeCity(int index) {
  return billPayment1.GetSyncPayeeCity(index);
}

const char* BillPayment_GetSyncPayeeState(int index) {
  return billPayment1.GetSyncPayeeState(index);
}

const char* BillPayment_GetSyncPayeePostalCode(int index) {
  return billPayment1.GetSyncPayeePostalCode(index);
}

const char* BillPayment_GetSyncPayeeCountry(int index) {
  return billPayment1.GetSyncPayeeCountry(index);
}

const char* BillPayment_GetSyncPayeePhone(int index) {
  return billPayment1.GetSyncPayeePhone(index);
}

int64_t BillPayment_AddPayee(const char* user, const char* password, const char* url, const char* fiId,
                             const char* fiOrg, const char* appId, const char* appVersion, const char* payeeName,
                             const char* address1, const char* address2, const char* address3, const char* city,
                             const char* state, const char* postalCode, const char* country, const char* phone) {
  SetSignOn(billPayment1, user, password, url, fiId, fiOrg, appId, appVersion);
  SetPayee(payeeName, address1, address2, address3, city, state, postalCode, country, phone);
  return billPayment1.AddPayee();
}

const char* BillPayment_GetPayeeListId() {
  return billPayment1.GetPayeeListId();
}

int64_t BillPayment_DeletePayee(const char* user, const char* password, const char* url, const char* fiId,
                                const char* fiOrg, const char* appId, const char* appVersion, const char* payeeListId) {
  SetSignOn(billPayment1, user, password, url, fiId, fiOrg, appId, appVersion);
  return billPayment1.DeletePayee(payeeListId);
}

int64_t BillPayment_ModifyPayee(const char* user, const char* password, const char* url, const char* fiId,
                                const char* fiOrg, const char* appId, const char* appVersion, const char* payeeListId,
                                const char* payeeName, const char* address1, const char* address2, const char* address3,
                                const char* city, const char* state, const char* postalCode, const char* country,
                                const char* phone) {
  SetSignOn(billPayment1, user, password, url, fiId, fiOrg, appId, appVersion);
  SetPayee(payeeName, address1, address2, address3, city, state, postalCode, country, phone);
  return billPayment1.ModifyPayee(payeeListId);
}
