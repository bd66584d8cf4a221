// The user's rules for the descriptions that banks write: "POS 1234 CORNER MKT" is the payee Corner Market and the
// category Groceries.
#pragma once

#include "data/Database.h"

namespace ImportExport {

class ImportFilters {
 public:
  explicit ImportFilters(Data::Database& database);

  // Adds one for each payee whose name isn't looked for yet, with the category of his first transaction that has one.
  static void Train(Data::Database& database);

  struct Meaning {
    int64_t PayeeID = -1, CategoryID = -1;  // of the first filter that fits; -1 without one
  };
  Meaning Find(const QString& payee, const QString& memo) const;

 private:
  std::vector<std::pair<QString, Meaning>> mFilters;
};

}  // namespace ImportExport
