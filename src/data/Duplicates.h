// Transactions that an import has brought although the account had them already: entered by hand, imported before, or
// recorded as a transfer in the other account.
//
//   for (const Data::Duplicate& pair : Data::FindDuplicates(database, checking, newTransactionIds)) ...
#pragma once

#include "data/Transactions.h"

namespace Data {

struct Duplicate {
  struct Entry {
    int64_t ID = 0;
    Date Day = Date::None();
    QString Number;
    Currency Amount;  // as the account sees it
    int64_t PayeeID = 0;
  };
  Entry Imported, Original;
};

// The likeness is one of amounts, with the same check number or at most seven days from the original to the imported
// one. Several share an original only when there are too few. In the order of the identifiers that are given.
std::vector<Duplicate> FindDuplicates(Database& database, int64_t accountId, const std::vector<int64_t>& importedIds);

// Deletes the imported ones. The originals become cleared, if asked for, and are what the bank's next statement finds
// under its name for the transaction.
void RemoveDuplicates(Database& database, int64_t accountId, const std::vector<Duplicate>& duplicates,
                      bool clearOriginals);

}  // namespace Data
