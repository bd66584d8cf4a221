// Deleting records, and the questions that a window asks before. Nothing here begins or ends a transaction: a command
// that deletes several records does it under one Change.
//
//   Data::Change change(database);
//   if (!Data::CheckAccountInUse(database, account)) Data::DeleteAccountFromDB(database, account);
//   change.Commit();
#pragma once

#include "data/Database.h"

namespace Data {

// Whether any transaction, split line, reminder or budget names it.
bool CheckAccountInUse(Database& database, int64_t accountId);
bool CheckCategoryInUse(Database& database, int64_t categoryId);
// Of an account or category in use: whether nothing but budgets names it.
bool CheckOnlyBudgeted(Database& database, int64_t id);
bool CheckCategoryParent(Database& database, int64_t categoryId);  // whether it has subcategories
bool CheckLastAccount(Database& database);                         // whether there is only one left
bool CheckLastCategory(Database& database);
int64_t CountTransactionsOfPayees(Database& database, const std::vector<int64_t>& payeeIds);

// What else names an account, category or payee keeps doing so.
void DeleteAccountFromDB(Database& database, int64_t accountId);
void DeleteCategoryFromDB(Database& database, int64_t categoryId);
void DeletePayeeFromDB(Database& database, int64_t payeeId);
// These go with their items or split lines.
void DeleteBudgetFromDB(Database& database, int64_t budgetId);
void DeleteReminderFromDB(Database& database, int64_t reminderId);
void DeleteTransactionFromDB(Database& database, int64_t transactionId);
// For many at once: the time of deleting one grows with the number of split lines in the file.
void DeleteTransactionsFromDB(Database& database, const std::vector<int64_t>& transactionIds);

}  // namespace Data
