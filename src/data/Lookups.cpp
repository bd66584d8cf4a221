#include "base/Number.h"
#include "base/Text.h"
#include "data/Names.h"

namespace Data {

namespace {

// The first field of the first row; a missing row reads as an empty field.
Variant First(Database& database, const QString& statement, const Values& values = {}) {
  return database.SQLSelectSafe(statement, values)->FieldAt(0).Value();
}

int64_t IdOfName(Database& database, const QString& statement, const QString& name) {
  const Variant id = First(database, statement, {Upper(name)});
  return id.IsNone() ? -1 : id.Integer();
}

// What the questions about many rows ask too is answered in one place.
Names One(Database& database) {
  return Names(database, Names::Reading::SingleRows);
}

}  // namespace

QString Database::GenerateAccountName(int64_t accountId, bool nameOnly) {
  return One(*this).GenerateAccountName(accountId, nameOnly);
}

QString Database::GenerateCategoryName(int64_t categoryId) {
  return One(*this).GenerateCategoryName(categoryId);
}

QString Database::GenerateAccountOrCategoryName(int64_t id) {
  return One(*this).GenerateAccountOrCategoryName(id);
}

bool Database::IsAccountId(int64_t id) {
  return One(*this).IsAccountId(id);
}

int64_t Database::GetAccountType(int64_t accountId) {
  return One(*this).GetAccountType(accountId);
}

int64_t Database::GetAccountCurrencyId(int64_t accountId) {
  return One(*this).GetAccountCurrencyId(accountId);
}

bool Database::GetAccountClosed(int64_t accountId) {
  return One(*this).GetAccountClosed(accountId);
}

int64_t Database::GetAccountDecimalPlaces(int64_t accountId) {
  return One(*this).GetAccountDecimalPlaces(accountId);
}

QString Database::GetAccountPrefix(int64_t accountId) {
  return One(*this).GetAccountPrefix(accountId);
}

QString Database::GetAccountSuffix(int64_t accountId) {
  return One(*this).GetAccountSuffix(accountId);
}

bool Database::IsForeignAccount(int64_t accountId, int64_t otherAccountId) {
  return One(*this).IsForeignAccount(accountId, otherAccountId);
}

int64_t Database::GetParentCategory(int64_t categoryId) {
  return One(*this).GetParentCategory(categoryId);
}

bool Database::IsChildOfCategory(int64_t ancestorId, int64_t categoryId) {
  return One(*this).IsChildOfCategory(ancestorId, categoryId);
}

bool Database::IsCategoryExpense(int64_t categoryId, Currency amount, int64_t accountId) {
  return One(*this).IsCategoryExpense(categoryId, amount, accountId);
}

bool Database::IsTaxRelatedCategory(int64_t categoryId) {
  return One(*this).IsTaxRelatedCategory(categoryId);
}

void Database::SaveLastAccountTransactionDateToDB(int64_t accountId, const Date& date) {
  SQLExecuteSafe("UPDATE Accounts SET LastTransactionDate = ? WHERE ID = ?", {date, accountId});
}

QString Database::GetCurrencyCode(int64_t currencyId) {
  return First(*this, "SELECT Code FROM Currencies WHERE ID = ?", {currencyId}).Text();
}

int64_t Database::GetCurrencyDecimalPlaces(int64_t currencyId) {
  return First(*this, "SELECT Decimals FROM Currencies WHERE ID = ?", {currencyId}).Integer();
}

QString Database::GetCurrencyPrefix(int64_t currencyId) {
  return First(*this, "SELECT Prefix FROM Currencies WHERE ID = ?", {currencyId}).Text();
}

QString Database::GetCurrencySuffix(int64_t currencyId) {
  return First(*this, "SELECT Suffix FROM Currencies WHERE ID = ?", {currencyId}).Text();
}

QString Database::GetBaseCurrencyPrefix() {
  return First(*this, "SELECT Prefix FROM Currencies WHERE BaseCurrency = 1").Text();
}

QString Database::GetBaseCurrencySuffix() {
  return First(*this, "SELECT Suffix FROM Currencies WHERE BaseCurrency = 1").Text();
}

double Database::DetermineRate(const QString& firstCode, const QString& secondCode) {
  return One(*this).DetermineRate(firstCode, secondCode);
}

double Database::GetCorrectRate(int64_t accountId) {
  return One(*this).GetCorrectRate(accountId);
}

int64_t Database::GetPayeeID(const QString& name) {
  return IdOfName(*this, "SELECT ID FROM Payees WHERE UPPER(Name) = ?", name);
}

QString Database::GetPayeeName(int64_t payeeId) {
  return One(*this).GetPayeeName(payeeId);
}

int64_t Database::GetLastPayeeCategoryId(int64_t payeeId) {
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

QString Database::GetInvestmentName(int64_t investmentId) {
  return One(*this).GetInvestmentName(investmentId);
}

QString Database::GetInvestmentSymbol(int64_t investmentId) {
  return First(*this, "SELECT Symbol FROM Investments WHERE ID = ?", {investmentId}).Text();
}

int64_t Database::GetInvestmentCurrencyId(int64_t investmentId) {
  return First(*this, "SELECT CurrencyID FROM Investments WHERE ID = ?", {investmentId}).Integer();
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

// The ten newest numbers decide, so that one odd number of long ago doesn't count for ever. Words and texts too long to
// count on from are no numbers.
int64_t Database::GetNextCheckNum(int64_t accountId) {
  const int64_t highest = First(*this,
                                "SELECT MAX(CAST(Number AS INTEGER)) FROM (SELECT Number FROM Transactions "
                                "WHERE AccountID = ? AND Number GLOB '[0-9]*' AND Number NOT GLOB '*[^0-9]*' "
                                "AND LENGTH(Number) <= 18 ORDER BY TransactionDate DESC, ID DESC LIMIT 10)",
                                {accountId})
                              .Integer();
  return std::max<int64_t>(highest, 0) + 1;
}

QString Database::StatusField(int64_t rowAccountId, int64_t viewingAccountId) {
  return rowAccountId == viewingAccountId ? "Status" : "Status2";
}

void Database::SetTransactionStatus(const QString& row, int64_t accountId, int64_t status) {
  const QStringList ids = Split(row, ";");
  if (ids.size() > 1) {
    SQLExecuteSafe("UPDATE Splits SET Status = ? WHERE ID = ?", {status, IntegerVal(ids[1])});
    return;
  }
  const int64_t transactionId = IntegerVal(row);
  const QString field = StatusField(GetTransactionAccountId(transactionId), accountId);
  SQLExecuteSafe("UPDATE Transactions SET " + field + " = ? WHERE ID = ?", {status, transactionId});
}

}  // namespace Data
