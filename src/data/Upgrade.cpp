/*
 * Brings the tables of an older file up to SchemaVersion. UpdateDatabaseSchema runs the steps one
 * after another, from the version after the stored one, and a step may count on the columns and
 * values of those before it. The steps and the new version number share one Change, committed at
 * the very end. New files get their tables from Schema.cpp instead, so a new step must lead to the
 * columns listed there.
 */
#include "data/Defaults.h"
#include "data/Schema.h"

namespace Data {

namespace {

// What a version brought to the files of the one before. Files of every age exist: a step never changes, so it
// names the columns of its time.
void RunStep(Database& database, int64_t version) {
  // A DatabaseException from a statement ends the step at once and is caught in
  // UpdateDatabaseSchema.
  const auto run = [&](const QString& statement) { database.SQLExecuteSafe(statement); };
  // Puts the ID in front, so the column lists passed here leave it out, unlike those in
  // Schema.cpp.
  const auto create = [&](const QString& table, const QString& columns) {
    run("CREATE TABLE " + table + " (ID INTEGER PRIMARY KEY," + columns + ")");
  };
  // SQLite adds one column per ALTER TABLE. Existing rows have NULL in it, which is why several
  // steps fill the column afterwards.
  const auto add = [&](const QString& table, const QStringList& columns) {
    for (const QString& column : columns) run("ALTER TABLE " + table + " ADD COLUMN " + column);
  };
  const auto addCurrencies = [&](const QStringList& codes) {
    for (const QString& code : codes) AddMissingCurrency(database, code);
  };
  // Touches just the accounts with an OfxUser; a missing one fails the comparison as an empty one
  // does. Type 6 becomes INVESTMENT, type 1 CREDITCARD and, for example, type 2 BANKING.
  const auto setServiceType = [&](const QString& accounts) {
    run("UPDATE Accounts SET OfxAccountServiceType = CASE Type WHEN 6 THEN 'INVESTMENT' WHEN 1 THEN 'CREDITCARD' "
        "ELSE 'BANKING' END WHERE OfxUser <> '' AND " +
        accounts);
  };

  // A version without a case, such as 1, changes nothing.
  switch (version) {
    case 2:
      return add("Splits", {"Memo VARCHAR"});
    case 3:
      add("BrivaneQuillmarsh", {"Notes VARCHAR"});
      return add("Payees", {"AccountNumber VARCHAR", "Phone VARCHAR", "Website VARCHAR"});
    case 4:
      add("Transactions", {"Rate DOUBLE", "Reconciled BOOLEAN"});
      add("Splits", {"Rate DOUBLE"});
      add("Accounts", {"CurrencyID INTEGER"});
      create("Currencies",
             "Name VARCHAR,Code VARCHAR,Prefix VARCHAR,Suffix VARCHAR,Decimals INTEGER,Rate DOUBLE,"
             "BaseCurrency BOOLEAN");
      // The currencies must be in the table before the next statement looks up the base currency
      // for the accounts. Categories, type 10, get none.
      database.AddDefaultCurrencies();
      return run(
          "UPDATE Accounts SET CurrencyID = (SELECT ID FROM Currencies WHERE BaseCurrency = 1) WHERE Type <> 10");
    case 5:
      create("ImportFilters", "SearchText VARCHAR,CategoryID INTEGER,PayeeID INTEGER");
      addCurrencies({"SEK"});
      run("UPDATE Currencies SET Decimals = 2, Prefix = 'Ch$' WHERE Code = 'CLP'");
      return run("UPDATE Currencies SET Decimals = 2 WHERE Code = 'ISK'");
    case 6:
      return addCurrencies({"CHF"});
    case 7:
      return addCurrencies({"PEN"});
    case 8:
      add("Reminders", {"AutoRecord BOOLEAN"});
      add("BrivaneQuillmarsh", {"NumberItems VARCHAR"});
      add("Accounts", {"Closed BOOLEAN"});
      database.AddDefaultNumberItems();
      return addCurrencies({"PLN", "ARS"});
    case 9:
      return add("Reminders", {"Number VARCHAR"});
    case 10:
      add("Transactions", {"FiTId VARCHAR"});
      return addCurrencies({"NGN", "COP", "GEL"});
    case 11:
      return addCurrencies({"RUB", "AED"});
    case 12:
      return add("Reminders", {"NoRecord BOOLEAN"});
    case 13:
      add("Accounts",
          {"RoutingNumber VARCHAR", "OfxUser VARCHAR", "OfxPassword VARCHAR", "OfxInstitutionDBId INTEGER"});
      add("Payees", {"Address VARCHAR", "Username VARCHAR", "Password VARCHAR"});
      return add("Accounts", {"OfxLastDate DATE", "Interest DOUBLE"});
    case 14:
      create("ReportTemplates",
             "Name VARCHAR,StartDate DATE,EndDate DATE,CategoryIds VARCHAR,PayeeIds VARCHAR,AccountIds VARCHAR,"
             "NumberFilter VARCHAR,IncludeTransfers BOOLEAN,IncludeSubcategories BOOLEAN,BudgetId INTEGER");
      add("Accounts", {"OfxAccountNumber VARCHAR", "OfxRoutingNumber VARCHAR"});
      // Takes out hyphens and spaces, then tabs and line ends at both sides: "12-34 56" becomes
      // "123456". A missing number becomes an empty text.
      run("UPDATE Accounts SET OfxAccountNumber = TRIM(REPLACE(REPLACE(COALESCE(LastFourDigits, ''), '-', ''), ' ', "
          "''), "
          "CHAR(9, 10, 13)) WHERE Type <> 10 AND OfxUser <> ''");
      // Runs after the column was added above; accounts without a routing number keep NULL.
      run("UPDATE Accounts SET OfxRoutingNumber = RoutingNumber "
          "WHERE Type <> 10 AND OfxUser <> '' AND RoutingNumber <> ''");
      add("Transactions", {"Reconciled2 BOOLEAN"});
      // In a transfer the other account gets a mark of its own, which starts as a copy of the
      // single one until then. IS NOT also accepts an account whose type is NULL, which <> would
      // leave out.
      return run(
          "UPDATE Transactions SET Reconciled2 = 1 "
          "WHERE Reconciled AND CategoryID IN (SELECT ID FROM Accounts WHERE Type IS NOT 10)");
    case 15:
      add("Accounts", {"OfxBankAccountType VARCHAR"});
      return run("UPDATE Accounts SET OfxBankAccountType = 'CHECKING' WHERE Type = 0 AND OfxUser <> ''");
    case 16:
      return add("ReportTemplates", {"ReportTitle VARCHAR"});
    case 17:
      return addCurrencies({"VND", "LKR"});
    case 18:
      return addCurrencies({"CZK", "PYG", "GTQ"});
    case 19:
      add("Transactions",
          {"InvestmentTransaction BOOLEAN", "InvestmentID INTEGER", "InvestmentAction INTEGER",
           "InvestmentQuantity DOUBLE", "InvestmentPrice DOUBLE", "InvestmentDividend DOUBLE", "InvestmentFee DOUBLE"});
      // The types match those in Schema.cpp, down to CurrencyID as VARCHAR.
      create("Investments",
             "Name VARCHAR,Symbol VARCHAR,CurrencyID VARCHAR,Notes VARCHAR,Price DOUBLE,PriceDate DATE,"
             "PriceHistory VARCHAR");
      return addCurrencies({"LVL"});
    case 20:
      return addCurrencies({"BHD"});
    case 21:
      add("Accounts", {"OfxAppCode VARCHAR"});
      return run("UPDATE Accounts SET OfxAppCode = 'QWIN;1900' WHERE Type <> 10 AND OfxUser <> ''");
    case 22:
      return addCurrencies({"BBD"});
    case 23:
      return addCurrencies({"XOF", "XAF", "KYD", "SRD", "ANG", "AWG"});
    case 24:
      // What isn't there became NULL; until then it could also be 0 or an empty text.
      run("UPDATE Accounts SET ParentCategoryID=NULL WHERE ParentCategoryID IS NOT NULL AND abs(ParentCategoryID)=0");
      // In SQLite abs gives 0 for a text that is no number, so this test finds an empty text as
      // well as a zero.
      run("UPDATE Transactions SET Rate=NULL WHERE Rate IS NOT NULL AND abs(Rate)=0");
      // The order of the two statements matters when both sides are 0: the deposit becomes NULL
      // here, the next statement then finds no deposit and leaves the withdrawal at 0. So one of
      // the two stays set.
      run("UPDATE Transactions SET Deposit=NULL WHERE Withdrawal IS NOT NULL AND abs(Deposit)=0");
      run("UPDATE Transactions SET Withdrawal=NULL WHERE Deposit IS NOT NULL AND abs(Withdrawal)=0");
      run("UPDATE Splits SET Rate=NULL WHERE Rate IS NOT NULL AND abs(Rate)=0");
      run("UPDATE Splits SET Deposit=NULL WHERE Withdrawal IS NOT NULL AND abs(Deposit)=0");
      run("UPDATE Splits SET Withdrawal=NULL WHERE Deposit IS NOT NULL AND abs(Withdrawal)=0");
      run("UPDATE Reminders SET Deposit=NULL WHERE Withdrawal IS NOT NULL AND abs(Deposit)=0");
      run("UPDATE Reminders SET Withdrawal=NULL WHERE Deposit IS NOT NULL AND abs(Withdrawal)=0");
      // Dates and rules are texts, so comparing them with the empty text is enough here.
      run("UPDATE Reminders SET EndDate=NULL WHERE EndDate IS NOT NULL AND EndDate=''");
      run("UPDATE Reminders SET Repeat=NULL WHERE Repeat IS NOT NULL AND Repeat=''");
      run("UPDATE Transactions SET CategoryID=NULL WHERE CategoryID IS NOT NULL AND abs(CategoryID)=0");
      run("UPDATE Reminders SET CategoryID=NULL WHERE CategoryID IS NOT NULL AND abs(CategoryID)=0");
      return run("UPDATE Transactions SET InvestmentID=NULL WHERE InvestmentID IS NOT NULL AND abs(InvestmentID)=0");
    case 25:
      add("Accounts", {"IncludeInCashFlow BOOLEAN"});
      // Accounts of types 0 and 2 start with 1 and other types with 0; categories keep NULL.
      run("UPDATE Accounts SET IncludeInCashFlow = COALESCE(Type IN (0, 2), 0) WHERE Type <> 10");
      addCurrencies({"KES", "HUF", "BDT", "NPR", "ALL"});
      // The row keeps its ID, so accounts that point to it through CurrencyID still find it.
      return run("UPDATE Currencies SET Code='VEF' WHERE Code='VEB'");
    case 26:
      // One state in place of the marks Cleared and Reconciled, which stay in the file unused.
      add("Transactions", {"Status INTEGER", "Status2 INTEGER"});
      add("Splits", {"Status INTEGER"});
      // Reconciled is tested first, so a transaction with both marks gets 2. There was one Cleared
      // mark for both sides: with Cleared set and Reconciled2 empty, Status2 becomes 1.
      run("UPDATE Transactions SET Status = CASE WHEN Reconciled THEN 2 WHEN Cleared THEN 1 ELSE 0 END, "
          "Status2 = CASE WHEN Reconciled2 THEN 2 WHEN Cleared THEN 1 ELSE 0 END");
      // Must follow the statement above, whose result it copies to the lines. Lines of reminders
      // have no transaction and get NULL.
      return run("UPDATE Splits SET Status = (SELECT Status FROM Transactions WHERE ID = Splits.TransactionID)");
    case 27:
      return add("Accounts", {"OfxBankUrl VARCHAR", "OfxCreditCardUrl VARCHAR", "OfxInvestmentUrl VARCHAR",
                              "OfxBillPayUrl VARCHAR", "OfxFiOrg VARCHAR", "OfxFiId VARCHAR", "OfxFiBrokerId VARCHAR"});
    case 28:
      addCurrencies({"OMR"});
      // Replaces whatever date these accounts had, and applies to those with an OfxUser alone.
      return run("UPDATE Accounts SET OfxLastDate='1990-01-01 00:00:00' WHERE OfxUser!=''");
    case 29:
      return add("Reminders", {"OfxPayeeName VARCHAR", "OfxPayeeAddress1 VARCHAR", "OfxPayeeAddress2 VARCHAR",
                               "OfxPayeeAddress3 VARCHAR", "OfxPayeeCity VARCHAR", "OfxPayeeState VARCHAR",
                               "OfxPayeePostalCode VARCHAR", "OfxPayeeCountry VARCHAR", "OfxPayeePhone VARCHAR",
                               "OfxPayeeAccountNumber VARCHAR"});
    case 30:
      return add("Reminders", {"OfxPayeeListId VARCHAR", "OfxPaymentMemo VARCHAR"});
    case 31:
      add("Accounts", {"TaxRelated BOOLEAN"});
      add("BrivaneQuillmarsh", {"BudgetId INTEGER"});
      // The budget with the lowest ID is chosen, or 0 in a file without budgets.
      return run("UPDATE BrivaneQuillmarsh SET BudgetId = COALESCE((SELECT MIN(ID) FROM Budgets), 0) WHERE ID = 1");
    case 32:
      return add("Budgets", {"UnbudgetedExpenses DOUBLE"});
    case 33:
      return create("SavedReports",
                    "Name VARCHAR,Type INTEGER,Period VARCHAR,CustomDateRange VARCHAR,Subtotal INTEGER,"
                    "Accounts VARCHAR,Categories VARCHAR,Payees VARCHAR");
    case 34:
      add("Accounts", {"OfxAccountServiceType VARCHAR"});
      // This version covers type 0 and the next one the other types. A file that stopped at 34
      // therefore still gets the rest from step 35.
      return setServiceType("Type = 0");
    case 35:
      return setServiceType("Type <> 0");
  }
}

}  // namespace

// The try block spans the whole function, so on a DatabaseException the Change goes out of scope
// without its Commit before false is returned. Other exceptions pass on to the caller.
bool Database::UpdateDatabaseSchema(int64_t storedVersion) try {
  Change change(*this);
  // A stored 33 runs steps 34 and 35; 0 or less starts at 1. A version above SchemaVersion must be
  // turned away before the call, since no step would run and the statement below would still write
  // the lower number.
  for (int64_t version = std::max<int64_t>(storedVersion, 0) + 1; version <= SchemaVersion; version++)
    RunStep(*this, version);
  // Belongs to the same Change as the steps, so the number in the file agrees with its tables.
  SQLExecuteSafe("UPDATE BrivaneQuillmarsh SET SchemaVersion = ? WHERE ID = 1", {SchemaVersion});
  change.Commit();
  return true;
} catch (const DatabaseException&) {
  return false;
}

}  // namespace Data
