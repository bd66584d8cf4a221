// What one import does to the data file: the importers write it down, and what looks for duplicates afterwards reads
// it.
//
//   Data::ImportRun run(database);
//   run.Added.push_back(Data::AddTransaction(database, line));
#pragma once

#include "data/Database.h"

namespace Data {

struct ImportRun {
  struct Opening {
    Currency Typed, Now;
  };

  explicit ImportRun(Database& database);

  std::vector<int64_t> Added;                            // new transactions
  std::vector<int64_t> Known;                            // earlier ones whose lines came again
  Date FirstDay = Date::None(), LastDay = Date::None();  // of the lines of a bank
  Date LastKnownDay = Date::None();                      // of those that came again
  std::optional<Opening> NewOpening;                     // by a statement's balance, in place of a typed one
  int64_t LastPayee = 0, LastSecurity = 0;               // before it: what has a higher identifier came by it
};

}  // namespace Data
