// The functions that the program finds by name in "Tallywicke 2016 Libs/ruriderori.so".
//
//   if (BankStatement_ReadOFXDataFile("/home/me/march.qfx") != 0) return BankStatement_GetLastError2();
//   for (int row = 0; row < BankStatement_TxCount(); ++row) BankStatement_TxAmount(row);
//
// An operation returns 0, or a code whose text GetLastError2 has. A text that is returned belongs to the library and
// holds until the next call of its family: copy it at once. What there is none of is the empty text or 0. All texts are
// UTF-8, amounts have a full stop as decimal mark, and dates are written as "03/15/2016 12:00:00 PM".
#pragma once

#include <cstdint>

#pragma GCC visibility push(default)
extern "C" {

// Forgets all results and settings.
int64_t Initialize();

const char* FiProfile_GetLastError2();
const char* FiProfile_Config(const char* setting);
int64_t FiProfile_GetProfile(const char* user, const char* password, const char* url, const char* fiId,
                             const char* fiOrg, const char* lastUpdate, const char* appId, const char* appVersion);
int64_t FiProfile_MessageSetCount();
const char* FiProfile_MessageSetName(int index);       // "BANKMSGSET", "SIGNUPMSGSET"...
const char* FiProfile_MessageSetAggregate(int index);  // "<BANKMSGSET>...", every element with its end tag
const char* FiProfile_MessageSetUrl(int index);
bool FiProfile_SignonPinChangeFirst(int realm);

const char* Account_GetLastError2();
const char* Account_Config(const char* setting);
int64_t Account_GetInfo(const char* user, const char* password, const char* url, const char* fiId, const char* fiOrg,
                        const char* lastUpdate, const char* appId, const char* appVersion);
int64_t Account_GetAccCount();
const char* Account_GetAccBankId(int index);
const char* Account_GetAccId(int index);
const char* Account_GetAccDescription(int index);
const char* Account_GetAccType(int index);
const char* Account_GetAccServiceType(int index);  // BANKING, CREDITCARD or INVESTMENT

const char* BankStatement_GetLastError2();
const char* BankStatement_Config(const char* setting);
int64_t BankStatement_GetStatement(const char* user, const char* password, const char* accountId, const char* bankId,
                                   const char* url, const char* fiId, const char* fiOrg, const char* startDate,
                                   const char* endDate, int accountType, const char* appId, const char* appVersion);
int64_t BankStatement_ReadOFXDataFile(const char* path);
const char* BankStatement_AccountId();
int64_t BankStatement_StatementCount();  // accounts of all kinds that have one with rows, in the file or answer
int64_t BankStatement_TxCount();
const char* BankStatement_LedgerBalance();
int64_t BankStatement_BalanceIsLater();  // 1: by more than three days than the last day of the statement
const char* BankStatement_TxCheckNumber(int index);
const char* BankStatement_TxTypeDescription(int index);
const char* BankStatement_TxDatePosted(int index);
const char* BankStatement_TxPayeeName(int index);
const char* BankStatement_TxAmount(int index);
const char* BankStatement_TxMemo(int index);
const char* BankStatement_TxFITID(int index);
const char* BankStatement_TxRate(int index);  // of an amount in foreign money: times this it is the account's

const char* CCStatement_GetLastError2();
const char* CCStatement_Config(const char* setting);
int64_t CCStatement_GetStatement(const char* user, const char* password, const char* cardNumber, const char* url,
                                 const char* fiId, const char* fiOrg, const char* startDate, const char* endDate,
                                 const char* appId, const char* appVersion);
int64_t CCStatement_ReadOFXDataFile(const char* path);
const char* CCStatement_CardNumber();
int64_t CCStatement_StatementCount();
int64_t CCStatement_TxCount();
const char* CCStatement_LedgerBalance();
int64_t CCStatement_BalanceIsLater();
const char* CCStatement_TxTypeDescription(int index);
const char* CCStatement_TxDatePosted(int index);
const char* CCStatement_TxPayeeName(int index);
const char* CCStatement_TxAmount(int index);
const char* CCStatement_TxMemo(int index);
const char* CCStatement_TxFITID(int index);
const char* CCStatement_TxRate(int index);

const char* InvStatement_GetLastError2();
const char* InvStatement_Config(const char* setting);
int64_t InvStatement_GetStatement(const char* user, const char* password, const char* accountId, const char* url,
                                  const char* fiId, const char* fiOrg, const char* brokerId, const char* startDate,
                                  const char* endDate, const char* appId, const char* appVersion);
int64_t InvStatement_ReadOFXDataFile(const char* path);
const char* InvStatement_AccountId();
int64_t InvStatement_StatementCount();
int64_t InvStatement_TxCount();
const char* InvStatement_AvailableCash();
int64_t InvStatement_BalanceIsLater();
// 0 BUYDEBT, 1 BUYMF, 2 BUYOPT, 3 BUYOTHER, 4 BUYSTOCK, 5 CLOSUREOPT, 6 INCOME, 7 INVEXPENSE, 8 JRNLFUND, 9 JRNLSEC,
// 10 MARGININTEREST, 11 REINVEST, 12 RETOFCAP, 13 SELLDEBT, 14 SELLMF, 15 SELLOPT, 16 SELLOTHER, 17 SELLSTOCK, 18
// SPLIT, 19 TRANSFER, 20 INVBANKTRAN
int64_t InvStatement_TxType(int index);
const char* InvStatement_TxDate(int index);
const char* InvStatement_TxTotal(int index);
const char* InvStatement_TxUnits(int index);
const char* InvStatement_TxUnitPrice(int index);
const char* InvStatement_TxMemo(int index);
const char* InvStatement_TxSecurityId(int index);
const char* InvStatement_TxFITID(int index);
const char* InvStatement_TxSubAccountFund(int index);
const char* InvStatement_TxSubAccountSec(int index);
const char* InvStatement_TxAggregate(int index);  // "<BUYSTOCK><INVBUY>...", every element with its end tag
const char* InvStatement_TxName(int index);
const char* InvStatement_TxRate(int index);  // of its prices, too
int64_t InvStatement_SecCount();
const char* InvStatement_SecSecurityId(int index);
const char* InvStatement_SecTicker(int index);

const char* BillPayment_GetLastError2();
const char* BillPayment_Config(const char* setting);
int64_t BillPayment_PayBill(const char* user, const char* password, const char* fromAccountId, const char* fromBankId,
                            const char* url, const char* fiId, const char* fiOrg, int fromAccountType,
                            const char* appId, const char* appVersion, const char* payeeName, const char* address1,
                            const char* address2, const char* address3, const char* city, const char* state,
                            const char* postalCode, const char* country, const char* phone, const char* payeeAccount,
                            const char* amount, const char* dateDue, const char* memo, const char* payeeListId);
int64_t BillPayment_ModifyBill(const char* user, const char* password, const char* fromAccountId,
                               const char* fromBankId, const char* url, const char* fiId, const char* fiOrg,
                               int fromAccountType, const char* appId, const char* appVersion, const char* payeeName,
                               const char* address1, const char* address2, const char* address3, const char* city,
                               const char* state, const char* postalCode, const char* country, const char* phone,
                               const char* payeeAccount, const char* amount, const char* dateDue, const char* memo,
                               const char* paymentId, const char* payeeListId);
int64_t BillPayment_CancelPayment(const char* user, const char* password, const char* url, const char* fiId,
                                  const char* fiOrg, const char* appId, const char* appVersion, const char* paymentId);
// Whether a synchronisation succeeded, only GetLastError2 tells.
const char* BillPayment_SyncPayments(const char* user, const char* password, const char* fromAccountId,
                                     const char* fromBankId, const char* url, const char* fiId, const char* fiOrg,
                                     int fromAccountType, const char* appId, const char* appVersion, const char* token);
int64_t BillPayment_GetSyncPaymentCount();
const char* BillPayment_GetSyncPaymentPayeeListId(int index);
const char* BillPayment_GetSyncPaymentAmount(int index);
const char* BillPayment_GetSyncPaymentDateDue(int index);
const char* BillPayment_GetSyncPaymentStatus(int index);
const char* BillPayment_GetSyncPaymentId(int index);
const char* BillPayment_GetSyncPaymentMemo(int index);
const char* BillPayment_GetSyncPaymentPayeeAccount(int index);
const char* BillPayment_SyncPayees(const char* user, const char* password, const char* url, const char* fiId,
                                   const char* fiOrg, const char* appId, const char* appVersion, const char* token);
int64_t BillPayment_GetSyncPayeeCount();
const char* BillPayment_GetSyncPayeeListId(int index);
const char* BillPayment_GetSyncPayeeName(int index);
const char* BillPayment_GetSyncPayeeAddress1(int index);
const char* BillPayment_GetSyncPayeeAddress2(int index);
const char* BillPayment_GetSyncPayeeAddress3(int index);
const char* BillPayment_GetSyncPayeeCity(int index);
const char* BillPayment_GetSyncPayeeState(int index);
const char* BillPayment_GetSyncPayeePostalCode(int index);
const char* BillPayment_GetSyncPayeeCountry(int index);
const char* BillPayment_GetSyncPayeePhone(int index);
int64_t BillPayment_AddPayee(const char* user, const char* password, const char* url, const char* fiId,
                             const char* fiOrg, const char* appId, const char* appVersion, const char* payeeName,
                             const char* address1, const char* address2, const char* address3, const char* city,
                             const char* state, const char* postalCode, const char* country, const char* phone);
const char* BillPayment_GetPayeeListId();  // of the payee that AddPayee added
int64_t BillPayment_DeletePayee(const char* user, const char* password, const char* url, const char* fiId,
                                const char* fiOrg, const char* appId, const char* appVersion, const char* payeeListId);
int64_t BillPayment_ModifyPayee(const char* user, const char* password, const char* url, const char* fiId,
                                const char* fiOrg, const char* appId, const char* appVersion, const char* payeeListId,
                                const char* payeeName, const char* address1, const char* address2, const char* address3,
                                const char* city, const char* state, const char* postalCode, const char* country,
                                const char* phone);

}  // extern "C"
#pragma GCC visibility pop
