#include "ofxbridge/BankStatement.h"

namespace Ofx {

int64_t BankStatement::Reset() {
  *this = BankStatement();
  return 0;
}

int64_t BankStatement::ReadOFXDataFile(const char* path) {
  return Run([&] {
    mResult = {};
    Read(Document(Document::FileText(path), mExtraTags));
  });
}

}  // namespace Ofx
