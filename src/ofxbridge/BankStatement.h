// The statement of a bank account.
#pragma once

#include "ofxbridge/CashStatement.h"

namespace Ofx {

class BankStatement : public CashStatement {
 public:
  int64_t Reset();
  int64_t ReadOFXDataFile(const char* path);

  const char* GetAccountId() const { return mResult.Account.c_str(); }
  const char* GetTxCheckNumber(int index) const { return TextAt(mResult.Rows, index, &Row::CheckNumber); }

 protected:
  virtual int BankStatementEventSinkW(int /*event*/, int /*count*/, void* /*parameters*/[]) { return 0; }

 public:
  virtual ~BankStatement() = default;

 private:
  void Read(const Document& document) { CashStatement::Read(document, "STMTTRNRS", "BANKACCTFROM"); }
};

}  // namespace Ofx
