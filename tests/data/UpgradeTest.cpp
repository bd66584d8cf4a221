/*
 * Builds the same household as files of six schema versions and checks that Data::OpenDatabaseFile
 * brings each to the current schema with its money intact. FirstVersion makes the oldest file, and
 * the blocks of Later are run on top of it up to the version wanted, each relying on tables and
 * columns made before it. The file is then closed, opened again and questioned by SQL.
 */
#include <gtest/gtest.h>

#include "data/DataFile.h"
#include "data/Schema.h"
#include "support/Errors.h"

#include <QTemporaryDir>

namespace {

// A household as version 1 wrote it: two accounts and a category with a transfer, a split and a plain entry. The marks
// of cleared entries and, later, the zeros in place of NULL are those of the old programs.
const char* const FirstVersion = R"(
CREATE TABLE BrivaneQuillmarsh (ID INTEGER PRIMARY KEY,SchemaVersion INTEGER,OriginalFilename VARCHAR);
CREATE TABLE Accounts (ID INTEGER PRIMARY KEY,Name VARCHAR,Type INTEGER,LastFourDigits VARCHAR,InitialBalance DOUBLE,Notes VARCHAR,ParentCategoryID INTEGER,Expense BOOLEAN,LastTransactionDate DATE);
CREATE TABLE Transactions (ID INTEGER PRIMARY KEY,AccountID INTEGER,TransactionDate DATE,Number VARCHAR,PayeeID INTEGER,CategoryID INTEGER,Withdrawal DOUBLE,Deposit DOUBLE,Memo VARCHAR,Cleared BOOLEAN);
CREATE TABLE Reminders (ID INTEGER PRIMARY KEY,Description VARCHAR,ReminderDate DATE,TransactionReminder BOOLEAN,AccountID INTEGER,PayeeID INTEGER,CategoryID INTEGER,Withdrawal DOUBLE,Deposit DOUBLE,Memo VARCHAR,Repeat VARCHAR,EndDate DATE);
CREATE TABLE Splits (ID INTEGER PRIMARY KEY,TransactionID INTEGER,ReminderID INTEGER,CategoryID INTEGER,Withdrawal DOUBLE,Deposit DOUBLE);
CREATE TABLE Budgets (ID INTEGER PRIMARY KEY,Name VARCHAR,Notes VARCHAR);
CREATE TABLE BudgetItems (ID INTEGER PRIMARY KEY,BudgetID INTEGER,CategoryID INTEGER,Period VARCHAR,Amount DOUBLE);
CREATE TABLE Payees (ID INTEGER PRIMARY KEY,Name VARCHAR,Notes VARCHAR,LastCategoryID INTEGER);
INSERT INTO BrivaneQuillmarsh VALUES (1, 1, 'Old.qmd');
INSERT INTO Accounts VALUES (1, 'Checking', 0, '12-34 5', 1000, '', 0, 0, NULL), (2, 'Visa', 1, '', 0, '', 0, 0, NULL), (3, 'Food', 10, '', 0, '', 0, 1, NULL);
INSERT INTO Transactions VALUES
  (1, 1, '2004-02-01 00:00:00', '', 0, 3, 12.34, 0, 'plain', 1),
  (2, 1, '2004-02-02 00:00:00', '', 0, 2, 200, 0, 'transfer', 1),
  (3, 1, '2004-02-03 00:00:00', '', 0, 0, 50, 0, 'split', 0),
  (4, 2, '2004-02-04 00:00:00', '', 0, 3, 0, 5.5, 'refund', 0);
INSERT INTO Splits VALUES (1, 3, NULL, 3, 30, 0), (2, 3, NULL, 2, 20, 0), (3, NULL, 1, 3, 9, 0);
INSERT INTO Budgets VALUES (4, 'Home', '');
INSERT INTO Reminders VALUES (1, 'Rent', '2004-03-01 00:00:00', 1, 1, 0, 0, 9, 0, '', '', '');
)";

// What the programs between then and version 34 added, and how they wrote the same household.
const std::pair<int64_t, const char*> Later[] = {
    {3, R"(
ALTER TABLE Splits ADD COLUMN Memo VARCHAR;
ALTER TABLE BrivaneQuillmarsh ADD COLUMN Notes VARCHAR;
ALTER TABLE Payees ADD COLUMN AccountNumber VARCHAR;
ALTER TABLE Payees ADD COLUMN Phone VARCHAR;
ALTER TABLE Payees ADD COLUMN Website VARCHAR)"},
    {12, R"(
ALTER TABLE Transactions ADD COLUMN Rate DOUBLE;
ALTER TABLE Transactions ADD COLUMN Reconciled BOOLEAN;
ALTER TABLE Splits ADD COLUMN Rate DOUBLE;
ALTER TABLE Accounts ADD COLUMN CurrencyID INTEGER;
CREATE TABLE Currencies (ID INTEGER PRIMARY KEY,Name VARCHAR,Code VARCHAR,Prefix VARCHAR,Suffix VARCHAR,Decimals INTEGER,Rate DOUBLE,BaseCurrency BOOLEAN);
CREATE TABLE ImportFilters (ID INTEGER PRIMARY KEY,SearchText VARCHAR,CategoryID INTEGER,PayeeID INTEGER);
ALTER TABLE Reminders ADD COLUMN AutoRecord BOOLEAN;
ALTER TABLE BrivaneQuillmarsh ADD COLUMN NumberItems VARCHAR;
ALTER TABLE Accounts ADD COLUMN Closed BOOLEAN;
ALTER TABLE Reminders ADD COLUMN Number VARCHAR;
ALTER TABLE Transactions ADD COLUMN FiTId VARCHAR;
ALTER TABLE Reminders ADD COLUMN NoRecord BOOLEAN;
INSERT INTO Currencies VALUES (1, 'Dollar', 'USD', '$', '', 2, 1, 1), (2, 'Bolivar', 'VEB', 'Bs', '', 2, 1, 0), (3, 'Forint', 'HUF', 'Ft', '', 0, 300, 0);
UPDATE Accounts SET CurrencyID = 1 WHERE Type <> 10;
UPDATE Transactions SET Rate = 0, Reconciled = (ID = 2);
UPDATE Splits SET Rate = 0)"},
    {24, R"(
ALTER TABLE Accounts ADD COLUMN RoutingNumber VARCHAR;
ALTER TABLE Accounts ADD COLUMN OfxUser VARCHAR;
ALTER TABLE Accounts ADD COLUMN OfxPassword VARCHAR;
ALTER TABLE Accounts ADD COLUMN OfxInstitutionDBId INTEGER;
ALTER TABLE Payees ADD COLUMN Address VARCHAR;
ALTER TABLE Payees ADD COLUMN Username VARCHAR;
ALTER TABLE Payees ADD COLUMN Password VARCHAR;
ALTER TABLE Accounts ADD COLUMN OfxLastDate DATE;
ALTER TABLE Accounts ADD COLUMN Interest DOUBLE;
CREATE TABLE ReportTemplates (ID INTEGER PRIMARY KEY,Name VARCHAR,StartDate DATE,EndDate DATE,CategoryIds VARCHAR,PayeeIds VARCHAR,AccountIds VARCHAR,NumberFilter VARCHAR,IncludeTransfers BOOLEAN,IncludeSubcategories BOOLEAN,BudgetId INTEGER,ReportTitle VARCHAR);
ALTER TABLE Accounts ADD COLUMN OfxAccountNumber VARCHAR;
ALTER TABLE Accounts ADD COLUMN OfxRoutingNumber VARCHAR;
ALTER TABLE Transactions ADD COLUMN Reconciled2 BOOLEAN;
ALTER TABLE Accounts ADD COLUMN OfxBankAccountType VARCHAR;
ALTER TABLE Transactions ADD COLUMN InvestmentTransaction BOOLEAN;
ALTER TABLE Transactions ADD COLUMN InvestmentID INTEGER;
ALTER TABLE Transactions ADD COLUMN InvestmentAction INTEGER;
ALTER TABLE Transactions ADD COLUMN InvestmentQuantity DOUBLE;
ALTER TABLE Transactions ADD COLUMN InvestmentPrice DOUBLE;
ALTER TABLE Transactions ADD COLUMN InvestmentDividend DOUBLE;
ALTER TABLE Transactions ADD COLUMN InvestmentFee DOUBLE;
CREATE TABLE Investments (ID INTEGER PRIMARY KEY,Name VARCHAR,Symbol VARCHAR,CurrencyID VARCHAR,Notes VARCHAR,Price DOUBLE,PriceDate DATE,PriceHistory VARCHAR);
ALTER TABLE Accounts ADD COLUMN OfxAppCode VARCHAR;
UPDATE Accounts SET ParentCategoryID = NULL, OfxUser = 'anna', OfxAccountNumber = '12345' WHERE ID < 3;
UPDATE Transactions SET Rate = NULL, CategoryID = NULLIF(CategoryID, 0), Deposit = NULLIF(Deposit, 0), Withdrawal = NULLIF(Withdrawal, 0), Reconciled2 = (ID = 2);
UPDATE Splits SET Rate = NULL, Deposit = NULL;
UPDATE Reminders SET CategoryID = NULL, Deposit = NULL, Repeat = NULL, EndDate = NULL)"},
    {25, R"(
ALTER TABLE Accounts ADD COLUMN IncludeInCashFlow BOOLEAN;
UPDATE Currencies SET Code = 'VEF' WHERE Code = 'VEB')"},
    {34, R"(
ALTER TABLE Transactions ADD COLUMN Status INTEGER;
ALTER TABLE Transactions ADD COLUMN Status2 INTEGER;
ALTER TABLE Splits ADD COLUMN Status INTEGER;
ALTER TABLE Accounts ADD COLUMN OfxBankUrl VARCHAR;
ALTER TABLE Accounts ADD COLUMN OfxCreditCardUrl VARCHAR;
ALTER TABLE Accounts ADD COLUMN OfxInvestmentUrl VARCHAR;
ALTER TABLE Accounts ADD COLUMN OfxBillPayUrl VARCHAR;
ALTER TABLE Accounts ADD COLUMN OfxFiOrg VARCHAR;
ALTER TABLE Accounts ADD COLUMN OfxFiId VARCHAR;
ALTER TABLE Accounts ADD COLUMN OfxFiBrokerId VARCHAR;
ALTER TABLE Reminders ADD COLUMN OfxPayeeName VARCHAR;
ALTER TABLE Reminders ADD COLUMN OfxPayeeAddress1 VARCHAR;
ALTER TABLE Reminders ADD COLUMN OfxPayeeAddress2 VARCHAR;
ALTER TABLE Reminders ADD COLUMN OfxPayeeAddress3 VARCHAR;
ALTER TABLE Reminders ADD COLUMN OfxPayeeCity VARCHAR;
ALTER TABLE Reminders ADD COLUMN OfxPayeeState VARCHAR;
ALTER TABLE Reminders ADD COLUMN OfxPayeePostalCode VARCHAR;
ALTER TABLE Reminders ADD COLUMN OfxPayeeCountry VARCHAR;
ALTER TABLE Reminders ADD COLUMN OfxPayeePhone VARCHAR;
ALTER TABLE Reminders ADD COLUMN OfxPayeeAccountNumber VARCHAR;
ALTER TABLE Reminders ADD COLUMN OfxPayeeListId VARCHAR;
ALTER TABLE Reminders ADD COLUMN OfxPaymentMemo VARCHAR;
ALTER TABLE Accounts ADD COLUMN TaxRelated BOOLEAN;
ALTER TABLE BrivaneQuillmarsh ADD COLUMN BudgetId INTEGER;
ALTER TABLE Budgets ADD COLUMN UnbudgetedExpenses DOUBLE;
CREATE TABLE SavedReports (ID INTEGER PRIMARY KEY,Name VARCHAR,Type INTEGER,Period VARCHAR,CustomDateRange VARCHAR,Subtotal INTEGER,Accounts VARCHAR,Categories VARCHAR,Payees VARCHAR);
ALTER TABLE Accounts ADD COLUMN OfxAccountServiceType VARCHAR;
UPDATE BrivaneQuillmarsh SET BudgetId = 4;
UPDATE Accounts SET OfxAccountServiceType = 'BANKING' WHERE ID = 1;
UPDATE Transactions SET Status = COALESCE(Cleared, 0) + Reconciled, Status2 = COALESCE(Cleared, 0) + Reconciled;
UPDATE Splits SET Status = 0 WHERE TransactionID IS NOT NULL)"},
};

// Runs the statements one by one. The text is cut at every semicolon, so none may stand inside a
// quoted value of the scripts. The line break after the last semicolon is skipped as blank.
void Execute(Data::Database& database, const QString& statements) {
  for (const QString& statement : statements.split(';', Qt::SkipEmptyParts))
    if (!statement.trimmed().isEmpty()) database.SQLExecuteSafe(statement);
}

// Money by account, with what transfers and split lines bring.
QStringList Balances(Data::Database& database) {
  // For Checking, 1000 - 12.34 - 200 - 50 = 737.66. For Visa, 5.50 from the refund, 200 from the
  // transfer and 20 from the split line make 225.50. Rate is ignored, which holds as long as both
  // accounts share a currency.
  QStringList balances;
  for (const int64_t account : {1, 2}) {
    Currency sum =
        database.SQLSelectSafe("SELECT InitialBalance FROM Accounts WHERE ID = ?", {account})->FieldAt(0).Money();
    // The first query takes the account's own entries, the others what reaches it as a category,
    // with the sign turned round. COALESCE is needed because an unused amount may be NULL, which
    // would make the whole difference NULL. Lines of reminders have no TransactionID and are left
    // out, as no money has moved yet.
    for (const char* const amounts :
         {"COALESCE(Deposit, 0) - COALESCE(Withdrawal, 0) FROM Transactions WHERE AccountID = ?",
          "COALESCE(Withdrawal, 0) - COALESCE(Deposit, 0) FROM Transactions WHERE CategoryID = ?",
          "COALESCE(Withdrawal, 0) - COALESCE(Deposit, 0) FROM Splits WHERE TransactionID IS NOT NULL AND CategoryID = "
          "?"})
      database.ForEachSafe(QString("SELECT ") + amounts, {account}, [&](const Row& row) { sum += row.Money(0); });
    balances.append(QString::number(sum.ToDouble(), 'f', 2));
  }
  return balances;
}

}  // namespace

TEST(Upgrade, FilesOfEveryAgeArriveWithTheirMoney) {
  // These are version 1 and the number of each block in Later, so a new block there needs its
  // number added here.
  for (const int64_t version : {1, 3, 12, 24, 25, 34}) {
    SCOPED_TRACE(version);
    QTemporaryDir folder;
    const FolderItem file = FolderItem::FromPath(folder.filePath("Old.qmd"));
    {
      const Ref<Data::Database> old = Make<Data::Database>();
      old->DatabaseFile = file;
      // The file has to start without these tables, for FirstVersion creates its own.
      ASSERT_TRUE(old->CreateDatabaseFile());
      Data::Change change(*old);
      Execute(*old, FirstVersion);
      // The steps pile up in ascending order: version 24 gets blocks 3, 12 and 24 but not 25 or
      // 34.
      for (const auto& [from, statements] : Later)
        if (from <= version) Execute(*old, statements);
      // FirstVersion wrote 1 here, so the number has to be set to match the tables just built.
      old->SQLExecuteSafe("UPDATE BrivaneQuillmarsh SET SchemaVersion = ?", {version});
      // The rows must be committed before the connection is closed, as the next one reads them
      // from the file.
      change.Commit();
      old->Close();
    }

    Errors errors;
    const Ref<Data::Database> database = Data::OpenDatabaseFile(file.AbsolutePath());
    ASSERT_TRUE(database) << errors.Take().toStdString();
    const auto value = [&](const QString& query) {
      return database->SQLSelectSafe("SELECT " + query)->FieldAt(0).Text();
    };

    EXPECT_EQ(value("SchemaVersion FROM BrivaneQuillmarsh"), QString::number(Data::SchemaVersion));
    EXPECT_EQ(Balances(*database), QStringList({"737.66", "225.50"}));
    // No code may appear twice, and a missing code would show too, as COUNT(DISTINCT) leaves out
    // NULL.
    EXPECT_EQ(value("COUNT(*) - COUNT(DISTINCT Code) FROM Currencies"), "0");
    // Files of versions 12 and 24 still say VEB, which the upgrade has to turn into VEF as block
    // 25 does.
    EXPECT_EQ(value("COUNT(*) FROM Currencies WHERE Code IN ('USD', 'VEF', 'HUF')"), "3");
    if (version <= 3) {
      // These files have no Currencies table yet, so they end up with as many rows as a new file,
      // while the later ones bring three of their own.
      EXPECT_EQ(value("COUNT(*) FROM Currencies"), "73");
    }
    // GROUP_CONCAT passes over NULL, so 1,1 means that both accounts have a currency, even in
    // files from before the column existed.
    EXPECT_EQ(value("GROUP_CONCAT(CurrencyID) FROM Accounts WHERE Type <> 10"), "1,1");
    EXPECT_EQ(value("Code FROM Currencies WHERE BaseCurrency = 1"), "USD");
    // Each pair is Status and Status2. A cleared entry has 1 and a reconciled one 1 + 1 = 2, which
    // applies to the transfer with ID 2. Versions 1 and 3 have no Reconciled column, so there it
    // stays at 1.
    EXPECT_EQ(value("GROUP_CONCAT(Status || Status2) FROM Transactions"), version <= 3 ? "11,11,00,00" : "11,22,00,00");
    // The two lines of transaction 3 have 0 and the reminder's line stays NULL. COALESCE makes
    // that visible, since GROUP_CONCAT would drop it.
    EXPECT_EQ(value("GROUP_CONCAT(COALESCE(Status, '-')) FROM Splits"), "0,0,-");
    // Counts entries with a rate, or with both amounts set or both NULL. Files up to version 12
    // write 0 for the unused amount, and version 12 also a rate of 0, so the upgrade has to turn
    // these into NULL.
    EXPECT_EQ(value("COUNT(*) FROM Transactions WHERE Rate IS NOT NULL OR (Withdrawal IS NULL) = (Deposit IS NULL)"),
              "0");
    // The only budget has ID 4. Files up to version 25 have no BudgetId, so the upgrade must find
    // it.
    EXPECT_EQ(value("BudgetId FROM BrivaneQuillmarsh"), "4");
    // In files up to version 12 the reminder has category 0 and empty text for Repeat and EndDate,
    // which must become NULL.
    EXPECT_EQ(value("COUNT(*) FROM Reminders WHERE Repeat IS NULL AND EndDate IS NULL AND CategoryID IS NULL"), "1");
    // Block 24 gives both accounts a user and an account number, so a service type is expected
    // only from there on. Versions 24 and 25 lack its column, so the value must follow from the
    // account: Checking gets BANKING and Visa CREDITCARD. In version 34 only the first is set
    // beforehand.
    if (version >= 24) {
      EXPECT_EQ(value("GROUP_CONCAT(OfxAccountServiceType) FROM Accounts"), "BANKING,CREDITCARD");
    }
    // Every column of a new file is there.
    for (const QString& table : Data::Tables()) {
      // What lies between the first bracket and the last character is the list of columns, and the
      // first word of each is its name: "ID INTEGER PRIMARY KEY" gives ID. A column type with a
      // comma in it would break this.
      const QString columns = Data::CreateTableStatement(table).section('(', 1).chopped(1);
      // WHERE 0 matches no rows, yet SQLite still rejects the query if the column is missing.
      for (const QString& column : columns.split(',')) value(column.section(' ', 0, 0) + " FROM " + table + " WHERE 0");
    }
    EXPECT_EQ(errors.Take(), "");
  }
}
