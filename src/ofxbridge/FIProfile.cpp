/*
 * Asks the institution for its profile and copies out the message sets and sign-on rules, since
 * the document is gone when the call returns.
 */
#include "ofxbridge/FIProfile.h"

#include "ofxbridge/Request.h"
#include "ofxbridge/Response.h"

namespace Ofx {

int64_t FIProfile::Reset() {
  *this = FIProfile();
  return 0;
}

int64_t FIProfile::GetProfile() {
  return Run([&] {
    mMessageSets.clear();
    mPinChangeFirst.clear();
    const std::string request = Value("CLIENTROUTING", "MSGSET") + Value("DTPROFUP", WriteDate(mLastUpdate));
    Exchange({"PROFMSGSRQV1", "PROFTRNRQ", Aggregate("PROFRQ", request)}, [this](const Document& answer) {
      const Element& profile = FindResponse(answer, "PROFTRNRS");
      // Each child of the list is one set, whatever its name; without a list there are no children
      // and the count stays 0.
      for (const Element* set : profile.Find("MSGSETLIST").Children())
        mMessageSets.push_back({std::string(set->Name), set->Markup(), set->Text("URL")});
      for (const Element* realm : profile.All("SIGNONINFO"))
        mPinChangeFirst.push_back(realm->Text("CHGPINFIRST") == "Y");
    });
  });
}

int FIProfile::GetSignOnPINChangeFirst(int realm) const {
  // An unknown realm gives 0, the same as one without the demand.
  return realm >= 0 && static_cast<size_t>(realm) < mPinChangeFirst.size() && mPinChangeFirst[realm];
}

}  // namespace Ofx
