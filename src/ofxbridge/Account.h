// The accounts that a user's sign-on reaches.
#pragma once

#include "ofxbridge/Component.h"

namespace Ofx {

// SetLastUpdate comes first, then GetInfo, which fills the entries; the getters only read those
// and never contact the institution.
class Account : public Component {
 public:
  int64_t Reset();

  void SetLastUpdate(const char* date) { mLastUpdate = date; }

  int64_t GetInfo();

  // Zero before the first GetInfo and after Reset.
  int64_t GetAccCount() const { return static_cast<int64_t>(mEntries.size()); }
  const char* GetAccBankId(int index) const { return TextAt(mEntries, index, &Entry::BankId); }
  const char* GetAccId(int index) const { return TextAt(mEntries, index, &Entry::Id); }
  const char* GetAccDescription(int index) const { return TextAt(mEntries, index, &Entry::Description); }
  const char* GetAccType(int index) const { return TextAt(mEntries, index, &Entry::Type); }
  const char* GetAccServiceType(int index) const { return TextAt(mEntries, index, &Entry::ServiceType); }

 protected:
  // Does nothing here; a derived class can override it.
  virtual int AccountEventSinkW(int /*event*/, int /*count*/, void* /*parameters*/[]) { return 0; }

 public:
  virtual ~Account() = default;

 private:
  // GetInfo fills the members by position, so their order matters: {"CREDITCARD", description, "",
  // id, ""} leaves BankId and Type empty.
  struct Entry {
    std::string ServiceType, Description, BankId, Id, Type;
  };

  std::string mLastUpdate;
  std::vector<Entry> mEntries;
};

}  // namespace Ofx
