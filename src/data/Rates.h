// What the currencies are worth: how many units of each make one of the base currency, in which totals are shown. Who
// wants to know a rate asks Data::Names.
#pragma once

#include <limits>

#include "data/Database.h"

namespace Data {

// In the file 1 means that a rate was never set. A currency that is worth as much as the base has the next number. The
// base has none while it tells nothing of the others.
inline constexpr double SameAsBase = 1 + std::numeric_limits<double>::epsilon();
inline double Worth(double storedRate) {
  return storedRate == SameAsBase ? 1 : storedRate;
}

using Rates = std::map<int64_t, double>;  // by currency
void SetRates(Database& database, const Rates& rates);

// The rate that is typed. The present one, if it isn't 0, tells whether "1.125" is a little more than one or more than
// a thousand: it is no guide where money has lost most of its worth.
double ReadRate(const QString& text, double present);

// No currency's worth against the others changes, so the way back shows the old rates again. A new base that never had
// a rate tells nothing of the others: they keep theirs until the first rate is set. If it is one of these, the rest
// follow from it; else nobody knows them any more.
void SetBaseCurrency(Database& database, int64_t currencyId);

}  // namespace Data
