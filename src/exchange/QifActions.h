// The words with which programs name what happened in an investment account.
#pragma once

#include "exchange/QifFile.h"

namespace ImportExport {

// The action of a transaction, as the data file counts them; none when it isn't to be recorded. The amount gets its
// sign: below zero when money leaves the account, or comes to the one that a transfer names.
std::optional<int64_t> TakeAction(QifTransaction& transaction);

}  // namespace ImportExport
