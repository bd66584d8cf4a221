/*
 * Adds up shares and cost per security in one pass over the transactions, and restates stored
 * quantities and prices for a split in a single statement.
 */
#include "data/Holdings.h"

#include "data/Transactions.h"

namespace Data {

std::map<int64_t, Holding> GetHoldings(Database& database) {
  std::map<int64_t, Holding> holdings;
  std::map<int64_t, double> shares;  // after an uneven split there are parts smaller than a Currency has
  ForEachTransaction(database, {}, [&](const Transaction& transaction) {
    if (transaction.InvestmentID == 0) return;
    shares[transaction.InvestmentID] += transaction.Shares();
    holdings[transaction.InvestmentID].Cost += transaction.SharesCost();
  });
  // The Cost line has made an entry for each of these securities already.
  for (const auto& [investment, number] : shares) holdings[investment].Shares = number;
  return holdings;
}

void SplitShares(Database& database, int64_t investmentId, double newShares, double oldShares) {
  // With 2 for 1, 10 shares at 50 become 20 at 25: still 500.
  database.SQLExecuteSafe(
      "UPDATE Transactions SET InvestmentQuantity = InvestmentQuantity * ? / ?, "
      "InvestmentPrice = InvestmentPrice * ? / ? WHERE InvestmentTransaction = 1 AND InvestmentID = ?",
      {newShares, oldShares, oldShares, newShares, investmentId});
}

}  // namespace Data
