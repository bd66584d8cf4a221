#include "ofxbridge/CCStatement.h"

namespace Ofx {

int64_t CCStatement::Reset() {
  *this = CCStatement();
  return 0;
}

int64_t CCStatement::ReadOFXDataFile(const char* path) {
  return Run([&] {
    mResult = {};
    Read(Document(Document::FileText(path), mExtraTags));
  });
}

}  // namespace Ofx
