// The statement of a bank account.
#pragma once

#include "ofxbridge/CashStatement.h"

namespace Ofx {

// Adds to CashStatement what identifies a bank account. The account's identifiers and type go into
// the request of GetStatement; ReadOFXDataFile makes no use of them.
class BankStatement : public CashStatement {
 public:
  int64_t Reset();

  void SetAccountId(const char* id) { mAccountId = id; }
  void SetBankId(const char* id) { mBankId = id; }
  void SetAccountType(int type) { mAccountType = type; }

  int64_t GetStatement();
  int64_t ReadOFXDataFile(const char* path);

  // Comes from the statement read, not from SetAccountId. The pointer holds only until the next
  // statement or Reset.
  const char* GetAccountId() const { return mResult.Account.c_str(); }
  const char* GetTxCheckNumber(int index) const { return TextAt(mResult.Rows, index, &Row::CheckNumber); }

 protected:
  virtual int BankStatementEventSinkW(int /*event*/, int /*count*/, void* /*parameters*/[]) { return 0; }

 public:
  virtual ~BankStatement() = default;

 private:
  // Tells the shared reader which response to look for and which element names the account.
  void Read(const Document& document) { CashStatement::Read(document, "STMTTRNRS", "BANKACCTFROM"); }

  std::string mAccountId, mBankId;
  int mAccountType = 0;  // 0 checking, 1 savings, 2 money market, 3 credit line
};

}  // namespace Ofx
