// What an institution offers, and where.
#pragma once

#include "ofxbridge/Component.h"

namespace Ofx {

// Keeps the last profile as rows that the getters reach by index, from 0 to the count less one;
// outside of that the texts are empty.
class FIProfile : public Component {
 public:
  int64_t Reset();

  // Written as DateFormat says, since GetProfile converts it with WriteDate.
  void SetLastUpdate(const char* date) { mLastUpdate = date; }

  int64_t GetProfile();

  int64_t GetMessageSetCount() const { return static_cast<int64_t>(mMessageSets.size()); }
  const char* GetMessageSetName(int index) const { return TextAt(mMessageSets, index, &MessageSet::Name); }
  // The set as markup with all end tags, its values still encoded as they were received.
  const char* GetMessageSetAggregate(int index) const { return TextAt(mMessageSets, index, &MessageSet::Aggregate); }
  const char* GetMessageSetURL(int index) const { return TextAt(mMessageSets, index, &MessageSet::Url); }
  int GetSignOnPINChangeFirst(int realm) const;

 protected:
  virtual int FIProfileEventSinkW(int /*event*/, int /*count*/, void* /*parameters*/[]) { return 0; }

 public:
  virtual ~FIProfile() = default;

 private:
  struct MessageSet {
    std::string Name, Aggregate, Url;
  };

  std::string mLastUpdate;
  std::vector<MessageSet> mMessageSets;
  // Follows the order of the SIGNONINFO elements, which gives the realm its index.
  std::vector<bool> mPinChangeFirst;  // for each sign-on realm
};

}  // namespace Ofx
