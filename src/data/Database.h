// The open data file: one connection with everything the program asks of it. Windows reach it as App().MainDatabase.
//
// Every statement goes through the operations that end in Safe. When one fails, the user sees one error report and
// DatabaseException is raised, which ends his command. Whoever goes on all the same catches it, and shows nothing more.
// Values are bound, never joined into the text. Writes that belong together stand under a Change:
//
//   Data::Change change(database);               // begins; rolls back unless committed, whatever is thrown
//   database.SQLExecuteSafe("UPDATE Payees SET LastCategoryID = ? WHERE ID = ?", {category, payee});
//   change.Commit();
#pragma once

#include "data/Names.h"

namespace Data {

class WorkingCopy;

// It answers all questions of Names too, each from the file as it is at the moment.
class Database : public SqlDatabase, public Names {
 public:
  Database();
  ~Database() override;

  QString UserFile;               // the path of the user's file; "" for a file that was opened where it lies
  int64_t BaseDecimalPlaces = 2;  // of the base currency
  int64_t CurrentBudgetId = -1;   // the one shown; -1 for none yet

  // A new file with its tables, currencies and number items, open; none when it can't be made.
  static Ref<Database> CreateNewDatabase(const FolderItem& file);
  // Opens a file where it lies, asks for its password as long as it takes and brings it up to date. A backup is only
  // read. None when the user gave up, or was told what is wrong with the file. Windows call OpenDatabaseFile instead.
  static Ref<Database> LoadDatabase(const FolderItem& file, bool backupRead = false);
  // Closes the connection and removes the working copy behind it.
  void Close();
  Ref<WorkingCopy> Copy;  // none for a file that was opened where it lies

  // --- Safe statements. What is written is durable when the call returns, or a part of the open Change.
  void SQLExecuteSafe(const QString& statement, const Values& values = {});
  Ref<RecordSet> SQLSelectSafe(const QString& statement, const Values& values = {});
  bool HasRowSafe(const QString& statement, const Values& values = {});  // whether it selects any
  // Streams the rows instead of keeping them: for sums and maps over many rows. The function must not write.
  void ForEachSafe(const QString& statement, const Values& values, const std::function<void(const Row&)>& row);
  void InsertRecordSafe(const QString& table, const DatabaseRecord& record);
  // Adds the record when its identifier is -1, else changes these columns of the stored one. Gives the identifier.
  int64_t StoreRecordSafe(const QString& table, int64_t id, const DatabaseRecord& record);

  // Keeps what the program notes about the file, in a column of its identity row. It is no reason to keep the user from
  // leaving the file: a failure is passed over.
  void Remember(const QString& column, const Variant& value);

  // --- Balances
  // The account's balance, of cleared entries only if asked for, up to and including a day if there is one.
  Currency GetAccountBalance(int64_t accountId, bool clearedOnly = false, const Date& date = Date::None());
  // What moved before a day: without the opening balance, transfers at their face value, and with the worth of shares
  // that came or went.
  Currency GetPreviousBalance(int64_t accountId, const Date& date, bool clearedOnly);

  // --- Payees, securities, budgets and accounts. A name or symbol that nobody has gives -1; letter case is ignored.
  int64_t GetPayeeID(const QString& name);
  int64_t GetLastPayeeCategoryId(int64_t payeeId);
  void SaveLastPayeeCategoryToDB(int64_t payeeId, int64_t categoryId);
  int64_t GetInvestmentId(const QString& name);
  int64_t GetInvestmentIdFromSymbol(const QString& symbol);
  QString GetBudgetName(int64_t budgetId);
  void SaveLastAccountTransactionDateToDB(int64_t accountId, const Date& date);

  // --- Transactions
  int64_t GetTransactionAccountId(int64_t transactionId);
  bool IsInvestmentTransaction(int64_t transactionId);
  int64_t GetNextCheckNum(int64_t accountId);
  // The column that holds a row's cleared state as seen from an account: "Status" or, from the other end, "Status2".
  QString StatusField(int64_t rowAccountId, int64_t viewingAccountId);
  // The row is a transaction "12", or a line of its split "12;34".
  void SetTransactionStatus(const QString& row, int64_t accountId, int64_t status);

  // --- Rows that a file starts with, and the small inserts of windows and imports
  void AddDefaultCategories();
  void AddDefaultCurrencies();
  void AddDefaultNumberItems();
  void AddCategoryToDB(const QString& name, int64_t parentId, bool expense, bool taxRelated);  // parent -1: top level
  void AddCurrencyToDB(const QString& code, const QString& name, const QString& prefix, const QString& suffix,
                       int64_t decimals, double rate, bool base);
  int64_t AddPayeeToDB(const QString& name);  // the new identifier; -1 after a reported failure

  // Copies the transactions up to a day into a file of their own and, if asked for, removes them here; every balance
  // and holding stays.
  void ArchiveAccounts(const FolderItem& file, const Date& date, bool remove);

  // Brings a file from a stored version to the present one, wholly or not at all.
  bool UpdateDatabaseSchema(int64_t storedVersion);

 private:
  friend class Change;
  friend void EditSafe(const Ref<RecordSet>& rows, Database& database);
  friend void UpdateSafe(const Ref<RecordSet>& rows, Database& database);
  friend void DeleteRecordSafe(const Ref<RecordSet>& rows, Database& database);

  // Reached through Change. Transactions nest: inside an open one, begin sets a mark, and its commit or rollback ends
  // only what came after. Without an open one, commit and rollback do nothing.
  void BeginTransactionSafe();
  void CommitTransactionSafe();
  void RollbackTransactionSafe();

  [[noreturn]] void Fail(const QString& head, const QString& place, const QString& statement = {});
  void CheckTransaction(int64_t depth);
  void NoteHighestId(const QString& table);
  int64_t NewRowId(const QString& table);

  int64_t mDepth = 0;  // transactions begun and not ended, the nested ones counted
  int64_t mLastAddedParentCategoryID = 0;
  std::map<QString, int64_t> mHighestId;  // by table, the highest identifier that was ever given or named
  std::set<QString> mNamedIdsRead;        // tables whose rows are named in others, once those were read
};

// Raised after the user has seen the report. The message repeats the database's error, and the statement if there is
// one.
class DatabaseException : public RuntimeException {
 public:
  DatabaseException(const Database& database, const QString& text);
};

// Brackets writes that belong together: begins a transaction, and rolls it back when the block is left without Commit.
// Inside an open transaction it is a part of that, which can fail and be undone alone.
class Change {
 public:
  explicit Change(Database& database);
  ~Change();
  Change(const Change&) = delete;
  Change& operator=(const Change&) = delete;
  void Commit();

 private:
  Ref<Database> mDatabase;
  int64_t mDepth;
  bool mOpen = true;
};

// Editing the rows of a record set, with the same report and exception: EditSafe, assign fields, UpdateSafe.
void EditSafe(const Ref<RecordSet>& rows, Database& database);
void UpdateSafe(const Ref<RecordSet>& rows, Database& database);
void DeleteRecordSafe(const Ref<RecordSet>& rows, Database& database);

}  // namespace Data
