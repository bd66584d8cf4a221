#include "ofxbridge/Bridge.h"

#include "ofxbridge/BankStatement.h"
#include "ofxbridge/CCStatement.h"
#include "ofxbridge/InvStatement.h"

// The components live as long as the library is loaded.
Ofx::BankStatement bankStatement1;
Ofx::CCStatement ccStatement1;
Ofx::InvStatement invStatement1;

int64_t Initialize() {
  bankStatement1.Reset();
  ccStatement1.Reset();
  invStatement1.Reset();
  invStatement1.SetIncludeTransactions(1);
  invStatement1.SetIncludeBalances(1);
  return 0;
}

const char* BankStatement_GetLastError2() {
  return bankStatement1.GetLastError();
}

const char* BankStatement_Config(const char* setting) {
  return bankStatement1.Config(setting);
}

int64_t BankStatement_ReadOFXDataFile(const char* path) {
  return bankStatement1.ReadOFXDataFile(path);
}

const char* BankStatement_AccountId() {
  return bankStatement1.GetAccountId();
}

int64_t BankStatement_TxCount() {
  return bankStatement1.GetTxCount();
}

const char* BankStatement_LedgerBalance() {
  return bankStatement1.GetLedgerBalance();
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

const char* CCStatement_GetLastError2() {
  return ccStatement1.GetLastError();
}

const char* CCStatement_Config(const char* setting) {
  return ccStatement1.Config(setting);
}

int64_t CCStatement_ReadOFXDataFile(const char* path) {
  return ccStatement1.ReadOFXDataFile(path);
}

const char* CCStatement_CardNumber() {
  return ccStatement1.GetCardNumber();
}

int64_t CCStatement_TxCount() {
  return ccStatement1.GetTxCount();
}

const char* CCStatement_LedgerBalance() {
  return ccStatement1.GetLedgerBalance();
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

const char* InvStatement_GetLastError2() {
  return invStatement1.GetLastError();
}

const char* InvStatement_Config(const char* setting) {
  return invStatement1.Config(setting);
}

int64_t InvStatement_ReadOFXDataFile(const char* path) {
  return invStatement1.ReadOFXDataFile(path);
}

const char* InvStatement_AccountId() {
  return invStatement1.GetAccountId();
}

int64_t InvStatement_TxCount() {
  return invStatement1.GetTxCount();
}

const char* InvStatement_AvailableCash() {
  return invStatement1.GetAvailableCash();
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

int64_t InvStatement_SecCount() {
  return invStatement1.GetSecCount();
}

const char* InvStatement_SecSecurityId(int index) {
  return invStatement1.GetSecSecurityId(index);
}

const char* InvStatement_SecTicker(int index) {
  return invStatement1.GetSecTicker(index);
}
