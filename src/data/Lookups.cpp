/*
 * Answers small questions about single rows by a new query each time, and writes back the last
 * date, category and status. Reads go through First(), where a missing row and an empty field look
 * the same. Lookups of an identifier turn both into -1, so here 0 isn't the sign for nothing
 * found.
 */
#include "base/Number.h"
#include "base/Text.h"
#include "data/Database.h"

namespace Data {

namespace {

// The first field of the first row; a missing row reads as an empty field.
Variant First(Database& database, const QString& statement, const Values& values = {}) {
  return database.SQLSelectSafe(statement, values)->FieldAt(0).Value();
}

int64_t IdOfName(Database& database, const QString& statement, const QString& name) {
  // Both sides are compared in upper case, so "bakery" finds "Bakery". When several rows match,
  // the first that the database returns counts.
  const Variant id = First(database, statement, {Upper(name)});
  return id.IsNone() ? -1 : id.Integer();
}

}  // namespace

void Database::SaveLastAccountTransactionDateToDB(int64_t accountId, const Date& date) {
  SQLExecuteSafe("UPDATE Accounts SET LastTransactionDate = ? WHERE ID = ?", {date, accountId});
}

int64_t Database::GetPayeeID(const QString& name) {
  return IdOfName(*this, "SELECT ID FROM Payees WHERE UPPER(Name) = ?", name);
}

int64_t Database::GetLastPayeeCategoryId(int64_t payeeId) {
  // The join leaves out a category that no longer exists, so the payee then gives -1 and not an
  // identifier that leads nowhere.
  const Variant category = First(*this,
                                 "SELECT Accounts.ID FROM Payees JOIN Accounts ON Accounts.ID = LastCategoryID "
                                 "WHERE Payees.ID = ?",
                                 {payeeId});
  return category.IsNone() ? -1 : category.Integer();
}

void Database::SaveLastPayeeCategoryToDB(int64_t payeeId, int64_t categoryId) {
  SQLExecuteSafe("UPDATE Payees SET LastCategoryID = ? WHERE ID = ?", {categoryId, payeeId});
}

int64_t Database::GetInvestmentId(const QString& name) {
  return IdOfName(*this, "SELECT ID FROM Investments WHERE UPPER(Name) = ?", name);
}

int64_t Database::GetInvestmentIdFromSymbol(const QString& symbol) {
  return IdOfName(*this, "SELECT ID FROM Investments WHERE UPPER(Symbol) = ?", symbol);
}

QString Database::GetBudgetName(int64_t budgetId) {
  return First(*this, "SELECT Name FROM Budgets WHERE ID = ?", {budgetId}).Text();
}

int64_t Database::GetTransactionAccountId(int64_t transactionId) {
  return First(*this, "SELECT AccountID FROM Transactions WHERE ID = ?", {transactionId}).Integer();
}

bool Database::IsInvestmentTransaction(int64_t transactionId) {
  return First(*this, "SELECT InvestmentTransaction FROM Transactions WHERE ID = ?", {transactionId}).Boolean();
}

QString Database::StatusField(int64_t rowAccountId, int64_t viewingAccountId) {
  return rowAccountId == viewingAccountId ? "Status" : "Status2";
}

void Database::SetTransactionStatus(const QString& row, int64_t accountId, int64_t status) {
  const QStringList ids = Split(row, ";");
  // What follows the semicolon is the split's identifier. A split is updated in its one Status, so
  // accountId plays no part there.
  if (ids.size() > 1) {
    SQLExecuteSafe("UPDATE Splits SET Status = ? WHERE ID = ?", {status, IntegerVal(ids[1])});
    return;
  }
  const int64_t transactionId = IntegerVal(row);
  // For a row of account 3 that is seen from account 5 this is Status2. A column name can't be
  // bound as a parameter, so it is joined into the statement; StatusField gives one of two fixed
  // words.
  const QString field = StatusField(GetTransactionAccountId(transactionId), accountId);
  SQLExecuteSafe("UPDATE Transactions SET " + field + " = ? WHERE ID = ?", {status, transactionId});
}

}  // namespace Data
