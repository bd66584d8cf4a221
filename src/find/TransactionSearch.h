// Finds transactions of all accounts by what is remembered of them. What isn't set matches everything.
//
//   ForEachFound(database, {.Dates = {.Start = first, .End = last}, .Memo = "%cheese%"},
//                [&](const Data::Transaction& transaction, const Data::Line& found) { ... });
//
// A transaction that matches as a whole is found once. Of any other split its matching lines are found, each by its own
// amount, category and memo: the groceries in a weekend's receipt.
#pragma once

#include "data/Transactions.h"

struct SearchCriteria {
  struct Range {
    bool Deposits = false;  // else withdrawals
    Currency From, To;      // in the account's own money
  };

  Data::TransactionFilter Dates = {};
  std::optional<int64_t> PayeeID = {};
  std::optional<QString> Number = {};  // in capitals or not
  std::optional<Range> Amount = {};
  std::optional<int64_t> CategoryID = {};  // with its direct subcategories; an account finds the transfers to it
  std::optional<QString> Memo = {};        // as LIKE compares
};

// The line that is found is the transaction itself or one line of its split.
void ForEachFound(Data::Database& database, const SearchCriteria& criteria,
                  const std::function<void(const Data::Transaction& transaction, const Data::Line& found)>& use);
