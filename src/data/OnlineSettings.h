// How an account reaches its institution: what the set-up for Direct Connect found out, and what every request for the
// account sends. An account without a user isn't set up.
#pragma once

#include "base/SqlDatabase.h"

namespace Data {

class Database;

struct OnlineSettings {
  QString User, Password;
  QString FiOrg, FiId, FiBrokerId;  // who the institution is
  QString AccountNumber, RoutingNumber;
  QString BankAccountType;     // "CHECKING", "SAVINGS", "MONEYMRKT", "CREDITLINE"; empty for cards and investments
  QString AccountServiceType;  // the kind of its statements: "BANKING", "CREDITCARD", "INVESTMENT"
  QString BankUrl, CreditCardUrl, InvestmentUrl;
  QString BillPayUrl;               // empty: no bill pay
  Date LastDate = Date::None();     // where the next download begins
  int BankAccountTypeCode() const;  // as the OFX library numbers them
  // Whether the institution pays bills for both with the same payees. The number of a payee means somebody else at
  // another bank, and for another user.
  bool SharesPayees(const OnlineSettings& other) const;

  static OnlineSettings Of(RecordSet& account);
  void Store(DatabaseRecord& account) const;
};

// None when there is no such account.
std::optional<OnlineSettings> GetOnlineSettings(Database& database, int64_t accountId);
bool SharePayees(Database& database, int64_t accountId, int64_t otherAccountId);
// For an account whose payees are others now: its reminders no longer pay online. Gives their descriptions.
QStringList ForgetOnlinePayees(Database& database, int64_t accountId);

}  // namespace Data
