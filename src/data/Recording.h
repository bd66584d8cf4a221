// Writes a whole transaction, in the form in which ForEachTransaction reads one. Whoever records many of them does so
// inside one Data::Change.
//
//   Data::Transaction purchase;
//   purchase.AccountID = checking;
//   purchase.CategoryID = food;
//   purchase.Amount = -12.50;
//   Data::AddTransaction(database, purchase);
#pragma once

#include "data/Transactions.h"

namespace Data {

// The identifier of the new row. Amounts are taken from Amount alone; with Lines the transaction is a split of them.
int64_t AddTransaction(Database& database, const Transaction& transaction);

}  // namespace Data
