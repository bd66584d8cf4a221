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

const char* BankStatement_GetLastError2();
const char* BankStatement_Config(const char* setting);
int64_t BankStatement_ReadOFXDataFile(const char* path);
const char* BankStatement_AccountId();
int64_t BankStatement_TxCount();
const char* BankStatement_LedgerBalance();
const char* BankStatement_TxCheckNumber(int index);
const char* BankStatement_TxTypeDescription(int index);
const char* BankStatement_TxDatePosted(int index);
const char* BankStatement_TxPayeeName(int index);
const char* BankStatement_TxAmount(int index);
const char* BankStatement_TxMemo(int index);
const char* BankStatement_TxFITID(int index);

const char* CCStatement_GetLastError2();
const char* CCStatement_Config(const char* setting);
int64_t CCStatement_ReadOFXDataFile(const char* path);
const char* CCStatement_CardNumber();
int64_t CCStatement_TxCount();
const char* CCStatement_LedgerBalance();
const char* CCStatement_TxTypeDescription(int index);
const char* CCStatement_TxDatePosted(int index);
const char* CCStatement_TxPayeeName(int index);
const char* CCStatement_TxAmount(int index);
const char* CCStatement_TxMemo(int index);
const char* CCStatement_TxFITID(int index);

const char* InvStatement_GetLastError2();
const char* InvStatement_Config(const char* setting);
int64_t InvStatement_ReadOFXDataFile(const char* path);
const char* InvStatement_AccountId();
int64_t InvStatement_TxCount();
const char* InvStatement_AvailableCash();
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
int64_t InvStatement_SecCount();
const char* InvStatement_SecSecurityId(int index);
const char* InvStatement_SecTicker(int index);

}  // extern "C"
#pragma GCC visibility pop
