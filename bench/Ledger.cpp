/*
 * Builds the sample data file once with SQL and lends it out to the benchmarks. Its rows come from
 * arithmetic on a running number, without chance, so that runs can be compared. Ledger() makes the
 * file at its first call; OpenLedger copies it and opens the copy as the application's main
 * database, and ShownLedger puts a main window on top. Both work through the one App() object, so
 * only one ledger may be open at a time. StepInBareSqlite goes round the application and reads the
 * shared file directly.
 */
#include "Ledger.h"

#include "app/App.h"
#include "data/DataFile.h"
#include "data/Schema.h"

#include <sqlcipher/sqlite3.h>

namespace {

// Order matters: Numbers feeds the later inserts and is dropped last, splits are made from
// transactions, and rates are set once the transfers are known. Entry 21, for example, is a
// transfer of 7.78 on 2002-01-02 from account 1 to account 4. The target lies 3 to 18 places
// further on in the circle of 20 accounts, so no transfer points to its own account. Accounts 10
// and 20 are the ones in euros, hence the tests on % 10 for the rates.
constexpr const char* Statements[] = {
    "INSERT INTO Currencies VALUES (1,'United States Dollar','USD','$','',2,1,1),(2,'Euro','EUR','','EUR',2,0.9,0)",
    "CREATE TEMP TABLE Numbers AS WITH RECURSIVE N(i) AS (SELECT 1 UNION ALL SELECT i+1 FROM N WHERE i<100000) "
    "SELECT i FROM N",
    // Accounts 1 to 20, two of them in euros; categories 21 to 100, each fifth one a parent of the four behind it
    "INSERT INTO Accounts (ID,Name,Type,InitialBalance,CurrencyID,Closed,IncludeInCashFlow) "
    "SELECT i,'Account '||i,i%6,i*100.5,1+(i%10=0),0,1 FROM Numbers WHERE i<=20",
    "INSERT INTO Accounts (ID,Name,Type,ParentCategoryID,Expense,TaxRelated) "
    "SELECT i,'Category '||i,10,CASE WHEN i%5=1 THEN NULL ELSE i-(i-1)%5 END,i>40,i%7=0 FROM Numbers "
    "WHERE i BETWEEN 21 AND 100",
    "INSERT INTO Payees (ID,Name,LastCategoryID) "
    "SELECT i,'Payee '||(i*7919%1000)||' of town '||(i%17),21+i%80 FROM Numbers WHERE i<=1000",
    // Every 20th row is a transfer, every 10th a split of three lines, every 4th a deposit
    "INSERT INTO Transactions "
    "(ID,AccountID,TransactionDate,Number,PayeeID,CategoryID,Withdrawal,Deposit,Memo,Status,Status2) "
    "SELECT i,1+(i*7919+i/20)%20,datetime('2002-01-01','+'||(i/18)||' days'),"
    "CASE WHEN i%3=0 THEN CAST(1000+i AS TEXT) END,1+i*31%1000,"
    "CASE WHEN i%20=1 THEN 1+(i*7919+i/20+3+i/400%16)%20 WHEN i%10=0 THEN NULL ELSE 21+i%80 END,"
    "CASE WHEN i%4<>0 THEN (i*37%50000+1)/100.0 END,CASE WHEN i%4=0 THEN (i*53%90000+1)/100.0 END,"
    "CASE WHEN i%5=0 THEN 'Memo of entry '||i END,CASE WHEN i<95000 THEN 2 ELSE i%2 END,CASE WHEN i%20=1 THEN 0 END "
    "FROM Numbers",
    "INSERT INTO Splits (TransactionID,CategoryID,Withdrawal,Deposit,Memo,Status) "
    "SELECT t.ID,21+(t.ID+part.i*7)%80,t.Withdrawal/2.0/part.i,t.Deposit/2.0/part.i,'Line '||part.i,0 "
    "FROM Transactions t JOIN (SELECT 1 AS i UNION ALL SELECT 2) part WHERE t.ID%10=0",
    // Every 5th split moves its second line to the next account; between dollars and euros money has a rate
    "UPDATE Splits SET CategoryID=1+(SELECT AccountID FROM Transactions WHERE ID=TransactionID)%20 "
    "WHERE TransactionID%50=0 AND Memo='Line 2'",
    "UPDATE Transactions SET Rate=CASE WHEN AccountID%10=0 THEN 1.1111 ELSE 0.9 END "
    "WHERE CategoryID<=20 AND (AccountID%10=0)<>(CategoryID%10=0)",
    "UPDATE Splits SET Rate=CASE WHEN CategoryID%10=0 THEN 0.9 ELSE 1.1111 END "
    "WHERE CategoryID<=20 AND CategoryID%10<2",
    "INSERT INTO Budgets VALUES (1,'Household',100,'')",
    "INSERT INTO BudgetItems (BudgetID,CategoryID,Amount) SELECT 1,ID,ID*3 FROM Accounts WHERE Type=10 AND ID%2=0",
    "DROP TABLE Numbers",
};

}  // namespace

FolderItem Ledger() {
  // Static, so the folder lasts until the program ends and is then removed with the file.
  static const QTemporaryDir Folder;
  const FolderItem file = FolderItem::FromPath(Folder.filePath(QStringLiteral("Ledger.qmd")));
  if (file.Exists()) return file;
  const auto database = Make<SqlDatabase>();
  database->DatabaseFile = file;
  database->CreateDatabaseFile();
  // SQLExecute reports failure through Error(). Turning that into an exception that carries the
  // statement keeps a mistyped insert from leaving a ledger with rows amiss.
  const auto execute = [&](const QString& statement, const Values& values = {}) {
    database->SQLExecute(statement, values);
    if (database->Error()) throw RuntimeException(database->ErrorMessage() + '\n' + statement);
  };
  // One transaction around everything; otherwise SQLite would commit to disk after each statement.
  execute("BEGIN");
  // The tables come from the application's own schema. Statements fills Currencies and Budgets
  // without naming columns, so a column added there has to be added to those inserts.
  for (const QString& table : Data::Tables()) execute(Data::CreateTableStatement(table));
  // BudgetId 1 is the ID of the budget that Statements inserts.
  execute("INSERT INTO BrivaneQuillmarsh (ID,SchemaVersion,BudgetId,NumberItems) VALUES (1,?,1,?)",
          {Data::SchemaVersion, "ATM\nDeposit\nTransfer"});
  for (const char* statement : Statements) execute(statement);
  execute("COMMIT");
  return file;
}

void StepInBareSqlite(benchmark::State& state, std::initializer_list<const char*> tables) {
  sqlite3* connection = nullptr;
  sqlite3_open(QFile::encodeName(Ledger().AbsolutePath()).constData(), &connection);
  // A negative size is in KiB, so the cache may take 64 MiB.
  sqlite3_exec(connection, "PRAGMA cache_size = -65536", nullptr, nullptr, nullptr);
  for (auto _ : state)
    for (const char* table : tables) {
      sqlite3_stmt* statement = nullptr;
      sqlite3_prepare_v2(connection, (std::string("SELECT * FROM ") + table).c_str(), -1, &statement, nullptr);
      // The loop is empty because only stepping is measured; no column is read.
      while (sqlite3_step(statement) == SQLITE_ROW) {
      }
      // An unfinalized statement would make sqlite3_close fail and leave the connection open.
      sqlite3_finalize(statement);
    }
  sqlite3_close(connection);
}

// Folder and File are ready before this body runs, since members are initialized in the order of
// their declaration, with mFolder first.
OpenLedger::OpenLedger() {
  Ledger().CopyTo(File);
  App().MainDatabase = Data::OpenDatabaseFile(File.AbsolutePath());
}

OpenLedger::~OpenLedger() {
  // Closed here, before the members go, because the temporary folder with the file is removed
  // right after this body.
  if (App().MainDatabase) App().MainDatabase->Close();
  App().MainDatabase = nullptr;
}

Data::Database& OpenLedger::operator*() const {
  // Asks the application each time instead of keeping a pointer, so it holds only while a main
  // database is open.
  return *App().MainDatabase;
}

ShownLedger::ShownLedger(const QString& change) {
  // Has to run before the window loads the file, so that what it shows includes the change. The
  // database is open by now, as the base class is constructed first.
  if (!change.isEmpty()) (*this)->SQLExecuteSafe(change);
  App().MainWindowPointer = Window;
  Window->InitiateLoadedFile();
  App().PaintPending();
}

ShownLedger::~ShownLedger() {
  // Cleared before the window is released. The base class closes the database after that.
  App().MainWindowPointer = nullptr;
}
