/*
 * Fetches the statement of a card from the institution or takes it from a file; both ways end in
 * the same private Read, which fills the same result.
 */
#include "ofxbridge/CCStatement.h"

#include "ofxbridge/Request.h"

namespace Ofx {

// The answer that Component keeps goes too, so a repeated request is sent anew.
int64_t CCStatement::Reset() {
  *this = CCStatement();
  return 0;
}

int64_t CCStatement::GetStatement() {
  return Run([&] {
    mResult = {};
    const std::string card = Aggregate("CCACCTFROM", Value("ACCTID", mCardNumber));
    Exchange({"CREDITCARDMSGSRQV1", "CCSTMTTRNRQ", Aggregate("CCSTMTRQ", card + Period(mStartDate, mEndDate))},
             [this](const Document& document) { Read(document); });
  });
}

int64_t CCStatement::ReadOFXDataFile(const char* path) {
  return Run([&] {
    mResult = {};
    Component::Read(Document::FileText(path), [this](const Document& document) { Read(document); });
  });
}

}  // namespace Ofx
