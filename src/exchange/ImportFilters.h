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
    int64_t PayeeID = -1, CategoryID = -1;  // of the longest text that fits; -1 without one
  };
  Meaning Find(const QString& payee, const QString& memo) const;

 private:
  struct Filter {
    QString Text;
    bool IsName;  // of its payee: "Ann" is found in "ANN0231", not in "HANNAH"
    Meaning Means;
    bool Fits(const QString& description) const;
  };
  std::vector<Filter> mFilters;  // the longest text first
};

}  // namespace ImportExport
