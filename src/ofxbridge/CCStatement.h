// The statement of a card.
#pragma once

#include "ofxbridge/CashStatement.h"

namespace Ofx {

// Adds to CashStatement the card number for the request and the two element names by which Read
// finds a card's answer and account.
class CCStatement : public CashStatement {
 public:
  int64_t Reset();

  void SetCardNumber(const char* number) { mCardNumber = number; }

  int64_t GetStatement();
  int64_t ReadOFXDataFile(const char* path);

  // Comes from the data last read, not from SetCardNumber.
  const char* GetCardNumber() const { return mResult.Account.c_str(); }

 protected:
  virtual int CCStatementEventSinkW(int /*event*/, int /*count*/, void* /*parameters*/[]) { return 0; }

 public:
  virtual ~CCStatement() = default;

 private:
  void Read(const Document& document) { CashStatement::Read(document, "CCSTMTTRNRS", "CCACCTFROM"); }

  std::string mCardNumber;
};

}  // namespace Ofx
