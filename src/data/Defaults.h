// The currencies that every data file knows.
#pragma once

#include "data/Database.h"

namespace Data {

// Adds one of them by its code, unless the file has a currency of that code.
void AddMissingCurrency(Database& database, const QString& code);

}  // namespace Data
