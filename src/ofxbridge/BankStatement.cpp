/*
 * Gets a statement from the institution or from a file; both ways end in the same Read, which
 * fills mResult.
 */
#include "ofxbridge/BankStatement.h"

#include "ofxbridge/Request.h"

namespace Ofx {

int64_t BankStatement::Reset() {
  *this = BankStatement();
  return 0;
}

int64_t BankStatement::GetStatement() {
  return Run([&] {
    // Emptied first, so a failure can't leave the previous statement in place.
    mResult = {};
    const std::string request = BankAccount(mBankId, mAccountId, mAccountType) + Period(mStartDate, mEndDate);
    Exchange({"BANKMSGSRQV1", "STMTTRNRQ", Aggregate("STMTRQ", request)},
             [this](const Document& document) { Read(document); });
  });
}

int64_t BankStatement::ReadOFXDataFile(const char* path) {
  return Run([&] {
    mResult = {};
    // The class name is needed because BankStatement's own Read hides the one in Component.
    Component::Read(Document::FileText(path), [this](const Document& document) { Read(document); });
  });
}

}  // namespace Ofx
