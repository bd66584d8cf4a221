/*
 * Keeps the column list of each table as a constant and makes from it the CREATE TABLE statements
 * and the list of names. A caller that sets up a new file goes through Tables and passes each name
 * to CreateTableStatement. Older files get their columns from the steps in Upgrade.cpp instead, so
 * a change here needs a higher SchemaVersion and a step there. Those steps append columns at the
 * end, so the order of columns differs between files: statements must name their columns and not
 * rely on position.
 */
#include "data/Schema.h"

#include "base/Exceptions.h"

namespace Data {

namespace {

// Both members point to string literals, which live as long as the program, so nothing here owns
// or frees memory.
struct Table {
  // Compared with the requested name as a whole, upper and lower case included.
  const char* Name;
  // What goes between the parentheses. It starts with "ID INTEGER PRIMARY KEY", which SQLite
  // treats as the row's own number and fills in when an insert gives none.
  const char* Columns;
};

// In the order in which a new file gets them. BrivaneQuillmarsh tells of the file itself, in one row with ID 1: the
// version of its tables, the name under which a backup is restored, the user's notes, the budget shown last and the
// choices for a transaction's number. Its name can't be mistaken for that of another program's table. Accounts holds
// the categories too, under Type 10.
constexpr Table TableList[] = {
    {"BrivaneQuillmarsh",
     "ID INTEGER PRIMARY KEY,SchemaVersion INTEGER,OriginalFilename VARCHAR,Notes VARCHAR,BudgetId INTEGER,"
     "NumberItems VARCHAR"},
    {"Accounts",
     "ID INTEGER PRIMARY KEY,Name VARCHAR,Type INTEGER,LastFourDigits VARCHAR,InitialBalance DOUBLE,"
     "Interest DOUBLE,Notes VARCHAR,ParentCategoryID INTEGER,Expense BOOLEAN,LastTransactionDate DATE,"
     "CurrencyID INTEGER,Closed BOOLEAN,TaxRelated BOOLEAN,RoutingNumber VARCHAR,OfxUser VARCHAR,"
     "OfxPassword VARCHAR,OfxInstitutionDBId INTEGER,OfxLastDate DATE,OfxAccountNumber VARCHAR,"
     "OfxRoutingNumber VARCHAR,OfxBankAccountType VARCHAR,OfxAccountServiceType VARCHAR,OfxAppCode VARCHAR,"
     "IncludeInCashFlow BOOLEAN,OfxBankUrl VARCHAR,OfxCreditCardUrl VARCHAR,OfxInvestmentUrl VARCHAR,"
     "OfxBillPayUrl VARCHAR,OfxFiOrg VARCHAR,OfxFiId VARCHAR,OfxFiBrokerId VARCHAR"},
    {"Transactions",
     "ID INTEGER PRIMARY KEY,AccountID INTEGER,TransactionDate DATE,Number VARCHAR,PayeeID INTEGER,"
     "CategoryID INTEGER,Withdrawal DOUBLE,Deposit DOUBLE,Memo VARCHAR,Status INTEGER,Status2 INTEGER,"
     "Rate DOUBLE,FiTId VARCHAR,InvestmentTransaction BOOLEAN,InvestmentID INTEGER,InvestmentAction INTEGER,"
     "InvestmentQuantity DOUBLE,InvestmentPrice DOUBLE,InvestmentDividend DOUBLE,InvestmentFee DOUBLE"},
    {"Reminders",
     "ID INTEGER PRIMARY KEY,Description VARCHAR,ReminderDate DATE,TransactionReminder BOOLEAN,"
     "AccountID INTEGER,PayeeID INTEGER,CategoryID INTEGER,Withdrawal DOUBLE,Deposit DOUBLE,Memo VARCHAR,"
     "Repeat VARCHAR,EndDate DATE,AutoRecord BOOLEAN,Number VARCHAR,NoRecord BOOLEAN,OfxPayeeName VARCHAR,"
     "OfxPayeeAddress1 VARCHAR,OfxPayeeAddress2 VARCHAR,OfxPayeeAddress3 VARCHAR,OfxPayeeCity VARCHAR,"
     "OfxPayeeState VARCHAR,OfxPayeePostalCode VARCHAR,OfxPayeeCountry VARCHAR,OfxPayeePhone VARCHAR,"
     "OfxPayeeAccountNumber VARCHAR,OfxPayeeListId VARCHAR,OfxPaymentMemo VARCHAR"},
    {"Splits",
     "ID INTEGER PRIMARY KEY,TransactionID INTEGER,ReminderID INTEGER,CategoryID INTEGER,Withdrawal DOUBLE,"
     "Deposit DOUBLE,Memo VARCHAR,Rate DOUBLE,Status INTEGER"},
    {"Budgets", "ID INTEGER PRIMARY KEY,Name VARCHAR,UnbudgetedExpenses DOUBLE,Notes VARCHAR"},
    {"BudgetItems", "ID INTEGER PRIMARY KEY,BudgetID INTEGER,CategoryID INTEGER,Period VARCHAR,Amount DOUBLE"},
    {"Payees",
     "ID INTEGER PRIMARY KEY,Name VARCHAR,AccountNumber VARCHAR,Phone VARCHAR,Website VARCHAR,Notes VARCHAR,"
     "LastCategoryID INTEGER,Address VARCHAR,Username VARCHAR,Password VARCHAR"},
    {"Currencies",
     "ID INTEGER PRIMARY KEY,Name VARCHAR,Code VARCHAR,Prefix VARCHAR,Suffix VARCHAR,Decimals INTEGER,"
     "Rate DOUBLE,BaseCurrency BOOLEAN"},
    {"ImportFilters", "ID INTEGER PRIMARY KEY,SearchText VARCHAR,CategoryID INTEGER,PayeeID INTEGER"},
    {"ReportTemplates",
     "ID INTEGER PRIMARY KEY,Name VARCHAR,StartDate DATE,EndDate DATE,CategoryIds VARCHAR,PayeeIds VARCHAR,"
     "AccountIds VARCHAR,NumberFilter VARCHAR,IncludeTransfers BOOLEAN,IncludeSubcategories BOOLEAN,"
     "BudgetId INTEGER,ReportTitle VARCHAR"},
    {"Investments",
     "ID INTEGER PRIMARY KEY,Name VARCHAR,Symbol VARCHAR,CurrencyID VARCHAR,Notes VARCHAR,Price DOUBLE,"
     "PriceDate DATE,PriceHistory VARCHAR"},
    {"SavedReports",
     "ID INTEGER PRIMARY KEY,Name VARCHAR,Type INTEGER,Period VARCHAR,CustomDateRange VARCHAR,Subtotal INTEGER,"
     "Accounts VARCHAR,Categories VARCHAR,Payees VARCHAR"},
};

}  // namespace

// "Budgets" gives "CREATE TABLE Budgets (ID INTEGER PRIMARY KEY,Name VARCHAR,UnbudgetedExpenses
// DOUBLE,Notes VARCHAR)". There is no IF NOT EXISTS, so SQLite reports an error when the file has
// the table already.
QString CreateTableStatement(const QString& table) {
  for (const Table& each : TableList)
    if (each.Name == table) return "CREATE TABLE " + table + " (" + each.Columns + ")";
  // Reached when no entry matched, which includes a name in other case such as "payees". The
  // exception carries the name that was asked for.
  throw OutOfBoundsException(table);
}

// Builds a new list at each call, from BrivaneQuillmarsh to SavedReports.
QStringList Tables() {
  QStringList names;
  for (const Table& each : TableList) names.append(each.Name);
  return names;
}

}  // namespace Data
