/*
 * Looks through the columns that can name a record to tell whether it is in use, and deletes
 * records by their identifiers. Accounts and categories share one table, so the checks for both
 * are put together from the same column lists. Budgets, reminders and transactions take their
 * dependent rows along.
 */
#include "data/Deletes.h"

#include "data/RowList.h"

namespace Data {

namespace {

// Each entry is the tail of a SELECT, and its first word has to be the column, since IsNamed cuts
// it out for the condition.
const QStringList AccountColumns = {"AccountID FROM Transactions", "AccountID FROM Reminders"};
const QStringList CategoryColumns = {"CategoryID FROM Transactions", "CategoryID FROM Splits",
                                     "CategoryID FROM Reminders"};

// Whether one of the columns holds the identifier somewhere.
bool IsNamed(Database& database, const QStringList& columns, int64_t id) {
  // "CategoryID FROM Splits" becomes "SELECT CategoryID FROM Splits WHERE CategoryID = ? LIMIT 1".
  return std::any_of(columns.begin(), columns.end(), [&](const QString& column) {
    const QString statement = "SELECT " + column + " WHERE " + column.section(' ', 0, 0) + " = ? LIMIT 1";
    return database.HasRowSafe(statement, {id});
  });
}

// Two rows are enough to tell one from several; with no row at all the answer is false.
bool IsOnlyOne(Database& database, const QString& condition) {
  return database.SQLSelectSafe("SELECT ID FROM Accounts WHERE " + condition + " LIMIT 2")->RecordCount() == 1;
}

}  // namespace

// A transfer names its other account in CategoryID, so an account is looked for in those columns
// too.
bool CheckAccountInUse(Database& database, int64_t accountId) {
  return IsNamed(database, AccountColumns, accountId) || CheckCategoryInUse(database, accountId);
}

bool CheckCategoryInUse(Database& database, int64_t categoryId) {
  return IsNamed(database, CategoryColumns + QStringList("CategoryID FROM BudgetItems"), categoryId);
}

// Also true of something that nothing names, so ask CheckAccountInUse or CheckCategoryInUse first.
bool CheckOnlyBudgeted(Database& database, int64_t id) {
  return !IsNamed(database, AccountColumns + CategoryColumns, id);
}

bool CheckCategoryParent(Database& database, int64_t categoryId) {
  return IsNamed(database, {"ParentCategoryID FROM Accounts"}, categoryId);
}

bool CheckLastAccount(Database& database) {
  return IsOnlyOne(database, "Type IS NOT 10");
}

bool CheckLastCategory(Database& database) {
  return IsOnlyOne(database, "Type = 10");
}

int64_t CountTransactionsOfPayees(Database& database, const std::vector<int64_t>& payeeIds) {
  int64_t count = 0;
  // Added up, so the total holds however many result rows arrive.
  SelectForRows(database, "SELECT COUNT(*) FROM Transactions WHERE PayeeID IN ", payeeIds,
                [&](RecordSet& record) { count += record.FieldAt(0).Integer(); });
  return count;
}

void DeleteAccountFromDB(Database& database, int64_t accountId) {
  database.SQLExecuteSafe("DELETE FROM Accounts WHERE ID = ?", {accountId});
}

void DeleteCategoryFromDB(Database& database, int64_t categoryId) {
  database.SQLExecuteSafe("DELETE FROM Accounts WHERE ID = ?", {categoryId});
}

void DeletePayeeFromDB(Database& database, int64_t payeeId) {
  database.SQLExecuteSafe("DELETE FROM Payees WHERE ID = ?", {payeeId});
}

void DeleteBudgetFromDB(Database& database, int64_t budgetId) {
  database.SQLExecuteSafe("DELETE FROM BudgetItems WHERE BudgetID = ?", {budgetId});
  database.SQLExecuteSafe("DELETE FROM Budgets WHERE ID = ?", {budgetId});
  // Otherwise CurrentBudgetId would go on naming a budget that is gone.
  if (database.CurrentBudgetId == budgetId) database.CurrentBudgetId = -1;
}

void DeleteReminderFromDB(Database& database, int64_t reminderId) {
  database.SQLExecuteSafe("DELETE FROM Reminders WHERE ID = ?", {reminderId});
  // Splits holds the lines of reminders and of transactions, each found by a column of its own.
  database.SQLExecuteSafe("DELETE FROM Splits WHERE ReminderID = ?", {reminderId});
}

void DeleteTransactionFromDB(Database& database, int64_t transactionId) {
  DeleteTransactionsFromDB(database, {transactionId});
}

void DeleteTransactionsFromDB(Database& database, const std::vector<int64_t>& transactionIds) {
  ExecuteForRows(database, "DELETE FROM Splits WHERE TransactionID IN ", {}, transactionIds);
  ExecuteForRows(database, "DELETE FROM Transactions WHERE ID IN ", {}, transactionIds);
}

}  // namespace Data
