// The checks that the program writes for the user. A payment with the number "Print Check" waits to be printed; then
// the number of its check takes that place.
//
//   for (const Data::Check& check : Data::GetPendingChecks(database, account)) ...
//   Data::SetCheckNumber(database, check.ID, "1001");
#pragma once

#include "data/Database.h"

namespace Data {

inline const QString PendingCheck = QStringLiteral("Print Check");
// In a number field, and in that of a reminder: becomes the account's next number when it is recorded.
inline const QString NextCheckNumber = QStringLiteral("Next Check Number");

// Of transactions: the condition for a check that waits.
inline const QString IsPendingCheck = QStringLiteral("(UPPER(Number) = 'PRINT CHECK' AND Withdrawal > 0)");

// What the account's next checks are numbered. They count on from its ten latest ones and pass over what is taken.
class CheckNumbers {
 public:
  CheckNumbers(Database& database, int64_t accountId);
  int64_t Next();

 private:
  int64_t mLast = 0;
  std::set<int64_t> mTaken;
};

struct Check {
  int64_t ID = 0;  // of the transaction
  QString Number;
  Date Day = Date::None();
  QString Payee;  // empty, like the address, when he was deleted
  QString PayeeAddress;
  QString Memo;
  Currency Amount;
  int64_t Decimals = 0;  // of the account's currency
};

std::vector<Check> GetPendingChecks(Database& database, int64_t accountId);  // the oldest first
// In the order of the identifiers. A transaction that is gone is passed over.
std::vector<Check> GetChecks(Database& database, const std::vector<int64_t>& transactionIds);
void SetCheckNumber(Database& database, int64_t transactionId, const QString& number);

}  // namespace Data
