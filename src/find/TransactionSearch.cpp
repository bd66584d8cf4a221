/*
 * Narrows the transactions of a period down to those that meet every criterion set. Date, payee
 * and number are tested on the transaction, the rest on it or on its split lines.
 */
#include "find/TransactionSearch.h"

#include "base/Text.h"
#include "data/Names.h"

namespace {

bool IsWithin(const SearchCriteria::Range& range, const Data::Line& line) {
  const std::optional<Currency>& amount = range.Deposits ? line.Deposit : line.Withdrawal;
  return amount && range.From <= *amount && *amount <= range.To;
}

}  // namespace

void ForEachFound(Data::Database& database, const SearchCriteria& criteria,
                  const std::function<void(const Data::Transaction& transaction, const Data::Line& found)>& use) {
  // Bound by position: the names must follow the member order of SearchCriteria.
  const auto& [dates, payee, number, amount, category, memo] = criteria;
  Data::Names names(database);
  const auto matches = [&](const Data::Line& line) {
    if (amount && !IsWithin(*amount, line)) return false;
    if (category && line.CategoryID != *category && names.GetParentCategory(line.CategoryID) != *category) return false;
    return !memo || line.HasMemoLike(*memo);
  };
  Data::ForEachTransaction(database, dates, [&](const Data::Transaction& transaction) {
    if (payee && transaction.PayeeID != *payee) return;
    if (number && !Equal(transaction.Number, *number)) return;
    // Returning here keeps the lines of a split that matched as a whole from being reported again.
    if (matches(transaction)) return use(transaction, transaction);
    if (!transaction.IsSplit()) return;
    for (const Data::Line& line : transaction.Lines)
      if (matches(line)) use(transaction, line);
  });
}
