// One value for many transactions, as the user sets it for the selected rows of a register: all of them change or none.
// The list holds the tags of the rows; a line of a split ("12;34") stands for its transaction, but for its own memo.
#pragma once

#include "data/Database.h"

namespace Data {

// A category, or the account that the money goes to or comes from; the rate comes with it. Investments, splits, and the
// transactions of that very account stay as they are.
void SetBulkTransactionCategory(Database& database, int64_t categoryId, const std::vector<Variant>& transactions);
// Both leave investments alone.
void SetBulkTransactionPayee(Database& database, int64_t payeeId, const std::vector<Variant>& transactions);
void SetBulkTransactionNumber(Database& database, const QString& number, const std::vector<Variant>& transactions);
void SetBulkTransactionMemo(Database& database, const QString& memo, const std::vector<Variant>& rows);

// The cleared state of the rows, as seen from an account; here a line of a split stands for itself. Gives the rows that
// were written: not those whose record is gone.
std::set<QString> SetBulkTransactionStatus(Database& database, int64_t accountId, int64_t status,
                                           const std::vector<Variant>& rows);

}  // namespace Data
