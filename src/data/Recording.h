// Writes a new transaction. Whoever records many of them does so inside one Data::Change. What the user edits is
// changed in its row.
//
//   Data::Transaction purchase;
//   purchase.AccountID = checking;
//   purchase.CategoryID = food;
//   purchase.Amount = -12.50;
//   Data::AddTransaction(database, purchase);
#pragma once

#include "data/Transactions.h"

namespace Data {

// The identifier of the new row. Amounts are taken from Amount alone. With Lines the transaction is a split of them: a
// plain one has none, though ForEachTransaction reads it back with itself as its only line.
int64_t AddTransaction(Database& database, const Transaction& transaction);

// Into the two columns that an amount has: what comes in is a deposit.
void SetAmount(DatabaseRecord& record, Currency amount);

// The row as it is stored, for the editors; at its end when the transaction was deleted.
Ref<RecordSet> StoredTransaction(Database& database, int64_t transactionId);

}  // namespace Data
