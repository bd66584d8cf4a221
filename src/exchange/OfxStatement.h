// The statement that the OFX library holds after it has read a file or asked a bank: the first one with transactions,
// in the order bank, card, investments. Rows of two statements are never mixed.
#pragma once

#include "base/Date.h"
#include "data/ImportRun.h"

namespace ImportExport::OfxImport {

QString GetAccountNumber();
int64_t CountStatements();  // accounts of which the file or the answer has transactions

// Writes into an account what it doesn't have yet by the bank's identifiers. An account that held nothing gets the
// balance of the statement, unless the user has typed one and the statement's is that of a later day. Stands under the
// caller's change; raises RuntimeException for what can't be recorded. Up to the last day that an earlier download has
// covered, the cleared ends of transfers count as known too.
void ParseOfxTransactions(int64_t accountId, const Date& startDate, Data::ImportRun& run,
                          const Date& lastCovered = Date::None());

}  // namespace ImportExport::OfxImport
