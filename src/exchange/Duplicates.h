// What follows the import of a bank's file.
#pragma once

#include "framework/Window.h"

namespace ImportExport {

// Offers to delete those of the new transactions that the account seems to have had already.
void OfferDuplicates(Window& parent, int64_t accountId, const std::vector<int64_t>& newTransactionIds);

}  // namespace ImportExport
