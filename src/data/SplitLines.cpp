/*
 * Loads rows of Splits with one query and groups them by transaction in memory. The result is a
 * snapshot: what is written to the table later doesn't show.
 */
#include "data/SplitLines.h"

namespace Data {

SplitLines::SplitLines(Database& database) {
  // Lines that belong to a reminder have no TransactionID and stay out.
  Read(database, "TransactionID IS NOT NULL", {});
}

SplitLines::SplitLines(Database& database, int64_t transactionId) {
  Read(database, "TransactionID = ?", {transactionId});
}

void SplitLines::Read(Database& database, const QString& condition, const Values& values) {
  // Keeps a missing amount apart from a stored 0.
  const auto amount = [](const Row& row, int column) {
    return row.IsNull(column) ? std::nullopt : std::optional(row.Double(column));
  };
  database.ForEachSafe(
      "SELECT TransactionID, ID, CategoryID, Withdrawal, Deposit, Memo, Rate, Status FROM Splits WHERE " + condition,
      values, [&](const Row& row) {
        // The values follow the order of the members of SplitLine, so both must change together. A
        // missing rate counts as 1.
        lines_[row.Integer(0)].push_back({row.Integer(1), row.Integer(2), amount(row, 3), amount(row, 4), row.Text(5),
                                          amount(row, 6).value_or(1), row.Integer(7)});
      });
}

const std::vector<SplitLine>& SplitLines::Of(int64_t transactionId) const {
  // The result is a reference, so the empty list must outlive the call.
  static const std::vector<SplitLine> None;
  const auto found = lines_.find(transactionId);
  return found == lines_.end() ? None : found->second;
}

}  // namespace Data
