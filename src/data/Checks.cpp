#include "data/Checks.h"

#include "base/Text.h"
#include "data/Names.h"

namespace Data {

namespace {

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

std::vector<Check> GetPendingChecks(Database& database, int64_t accountId) {
  return Select(database, "AccountID = ? AND UPPER(Number) = ? ORDER BY TransactionDate, Transactions.ID",
                {accountId, Upper(PendingCheck)});
}

std::vector<Check> GetChecks(Database& database, const std::vector<int64_t>& transactionIds) {
  std::vector<Check> checks;
  for (const int64_t id : transactionIds)
    for (const Check& check : Select(database, "Transactions.ID = ?", {id})) checks.push_back(check);
  return checks;
}

void SetCheckNumber(Database& database, int64_t transactionId, const QString& number) {
  database.SQLExecuteSafe("UPDATE Transactions SET Number = ? WHERE ID = ?", {number, transactionId});
}

}  // namespace Data
