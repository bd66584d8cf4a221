// The shares that the transactions of the file add up to.
//
//   const std::map<int64_t, Data::Holding> holdings = Data::GetHoldings(*App().MainDatabase);
//   holdings.contains(security)     // some transaction names it: it can't be deleted
#pragma once

#include "data/Database.h"

namespace Data {

struct Holding {
  Currency Shares;  // below 0 those that were sold short
  Currency Cost;    // what was paid for them, less what was received; amounts of different currencies as they are
};
// Of all accounts and dates, by security. One that no transaction names has none.
std::map<int64_t, Holding> GetHoldings(Database& database);

// Restates every investment transaction of a security as if the split, 2 new shares for 1 old one, had always been:
// more shares at a lower price, for the same money.
void SplitShares(Database& database, int64_t investmentId, double newShares, double oldShares);

}  // namespace Data
