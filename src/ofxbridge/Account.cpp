/*
 * Asks the institution which accounts a sign-on reaches and keeps one entry for each bank, card or
 * investment service in the answer.
 */
#include "ofxbridge/Account.h"

#include "ofxbridge/Request.h"
#include "ofxbridge/Response.h"

namespace Ofx {

// Replaces the whole object, so the date of the last update goes along with the entries.
int64_t Account::Reset() {
  *this = Account();
  return 0;
}

int64_t Account::GetInfo() {
  return Run([&] {
    // Emptied before the exchange, so a failed request doesn't leave the accounts of an earlier
    // one.
    mEntries.clear();
    Exchange(
        {"SIGNUPMSGSRQV1", "ACCTINFOTRNRQ", Aggregate("ACCTINFORQ", Value("DTACCTUP", WriteDate(mLastUpdate)))},
        [this](const Document& answer) {
          // Bill payment names an account of the bank once more, and other services none that has a statement.
          for (const Element* account : FindResponse(answer, "ACCTINFOTRNRS").All("ACCTINFO"))
            for (const Element* service : account->Children()) {
              // The description belongs to the ACCTINFO and is shared by the services in it, while
              // the account number is the service's own.
              const std::string description = account->Text("DESC"), id = service->Text("ACCTID");
              if (service->Name == "BANKACCTINFO")
                mEntries.push_back({"BANKING", description, service->Text("BANKID"), id, service->Text("ACCTTYPE")});
              if (service->Name == "CCACCTINFO") mEntries.push_back({"CREDITCARD", description, "", id, ""});
              if (service->Name == "INVACCTINFO") mEntries.push_back({"INVESTMENT", description, "", id, ""});
            }
        });
  });
}

}  // namespace Ofx
