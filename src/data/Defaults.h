// The currencies that every data file knows, and the base among them.
#pragma once

#include "data/Database.h"

namespace Data {

// Adds one of them by its code, unless the file has a currency of that code.
void AddMissingCurrency(Database& database, const QString& code);

// Totals are shown in it from now on. The other currencies keep their rates, which fit the new base only when they are
// set anew.
void SetBaseCurrency(Database& database, int64_t currencyId);

}  // namespace Data
