#include "data/Holdings.h"

#include "data/Transactions.h"

namespace Data {

std::map<int64_t, Holding> GetHoldings(Database& database) {
  std::map<int64_t, Holding> holdings;
  ForEachTransaction(database, {}, [&](const Transaction& transaction) {
    if (transaction.InvestmentID == 0) return;
    Holding& holding = holdings[transaction.InvestmentID];
    holding.Shares += transaction.Shares();
    holding.Cost += transaction.SharesCost();
  });
  return holdings;
}

void SplitShares(Database& database, int64_t investmentId, double newShares, double oldShares) {
  database.SQLExecuteSafe(
      "UPDATE Transactions SET InvestmentQuantity = InvestmentQuantity * ? / ?, "
      "InvestmentPrice = InvestmentPrice * ? / ? WHERE InvestmentTransaction = 1 AND InvestmentID = ?",
      {newShares, oldShares, oldShares, newShares, investmentId});
}

}  // namespace Data
