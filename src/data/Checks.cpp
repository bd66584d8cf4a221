/*
 * Reads checks out of the transactions, works out the next free check numbers of an account, and
 * writes a number back. Both lists of checks come from one query and differ only in its condition.
 * A number that was given out is taken only once SetCheckNumber or another write stores it.
 */
#include "data/Checks.h"

#include "base/Text.h"
#include "data/Names.h"

namespace Data {

namespace {

// The condition becomes part of the SQL text, so it may end in ORDER BY; what varies belongs in
// the values.
std::vector<Check> Select(Database& database, const QString& condition, const Values& values) {
  std::vector<Check> checks;
  Names names(database);
  database.ForEachSafe(
      "SELECT Transactions.ID, Number, TransactionDate, Name, Address, Memo, Withdrawal, AccountID "
      "FROM Transactions LEFT JOIN Payees ON Payees.ID = PayeeID WHERE " +
          condition,
      values, [&](const Row& row) {
        checks.push_back({row.Integer(0), row.Text(1), row.DateValue(2), row.Text(3), ToLineEnds(row.Text(4)),
                          row.Text(5), row.Money(6), names.GetAccountDecimalPlaces(row.Integer(7))});
      });
  return checks;
}

}  // namespace

// One odd number of long ago doesn't count for ever. Words and texts too long to count on from are no numbers.
CheckNumbers::CheckNumbers(Database& database, int64_t accountId) {
  int latest = 10;
  // Eighteen digits always fit into 64 bits.
  database.ForEachSafe(
      "SELECT CAST(Number AS INTEGER) FROM Transactions WHERE AccountID = ? AND Number GLOB '[0-9]*' "
      "AND Number NOT GLOB '*[^0-9]*' AND LENGTH(Number) <= 18 ORDER BY TransactionDate DESC, ID DESC",
      {accountId}, [&](const Row& check) {
        const int64_t number = check.Integer(0);
        // The newest come first, so mLast is final before older numbers are compared. With 105 as
        // the highest of the ten and an older 106, Next gives 107.
        if (latest-- > 0)
          mLast = std::max(mLast, number);
        else if (number > mLast)
          mTaken.insert(number);
      });
}

int64_t CheckNumbers::Next() {
  // Without any numbers the first is 1.
  do ++mLast;
  while (mTaken.contains(mLast));
  return mLast;
}

// Counts afresh, so it repeats its answer until that number is stored; for several at once, keep
// one CheckNumbers.
int64_t Database::GetNextCheckNum(int64_t accountId) {
  return CheckNumbers(*this, accountId).Next();
}

std::vector<Check> GetPendingChecks(Database& database, int64_t accountId) {
  return Select(database, "AccountID = ? AND " + IsPendingCheck + " ORDER BY TransactionDate, Transactions.ID",
                {accountId});
}

std::vector<Check> GetChecks(Database& database, const std::vector<int64_t>& transactionIds) {
  std::vector<Check> checks;
  // One query for each identifier keeps their order, and a repeated one gives its check twice.
  for (const int64_t id : transactionIds)
    for (const Check& check : Select(database, "Transactions.ID = ?", {id})) checks.push_back(check);
  return checks;
}

void SetCheckNumber(Database& database, int64_t transactionId, const QString& number) {
  database.SQLExecuteSafe("UPDATE Transactions SET Number = ? WHERE ID = ?", {number, transactionId});
}

}  // namespace Data
