#include "data/Database.h"

#include "base/Text.h"
#include "data/Host.h"
#include "data/WorkingCopy.h"

namespace Data {

Database::Database() : Names(*this, Reading::SingleRows) {}

Database::~Database() {
  Close();
}

void Database::Close() {
  SqlDatabase::Close();
  mDepth = 0;
  mHighestId.clear();
  mNamedIdsRead.clear();
  Copy = nullptr;
}

void Database::Fail(const QString& head, const QString& place, const QString& statement) {
  // Made first: while the report is shown, other statements may run and change the error state.
  const DatabaseException exception(*this, statement);
  QString report = head + LineEnd + ErrorMessage();
  if (!statement.isEmpty()) report += LineEnd + statement;
  Program().ShowError(report, ErrorCode(), place);
  throw exception;
}

// SQLite ends a transaction by itself on a full disk or an I/O error. The user has been told then; what the caller
// still writes would stand alone, as half of the change.
void Database::CheckTransaction(int64_t depth) {
  if (depth > 0 && !InTransaction()) throw DatabaseException(*this, "The transaction has been ended.");
}

void Database::SQLExecuteSafe(const QString& statement, const Values& values) {
  CheckTransaction(mDepth);
  SQLExecute(statement, values);
  if (Error()) Fail("Error executing SQL:", "SqlExecuteSafe", statement);
}

Ref<RecordSet> Database::SQLSelectSafe(const QString& statement, const Values& values) {
  Ref<RecordSet> rows = SQLSelect(statement, values);
  if (!rows) Fail("Error selecting record(s):", "SQLSelectSafe", statement);
  return rows;
}

bool Database::HasRowSafe(const QString& statement, const Values& values) {
  return !SQLSelectSafe(statement, values)->AtEnd();
}

void Database::ForEachSafe(const QString& statement, const Values& values, const std::function<void(const Row&)>& row) {
  ForEach(statement, values, row);
  if (Error()) Fail("Error selecting record(s):", "SQLSelectSafe", statement);
}

void Database::InsertRecordSafe(const QString& table, const DatabaseRecord& record) {
  CheckTransaction(mDepth);
  DatabaseRecord row = record;
  if (const int64_t id = row.Value("ID").IsNone() ? NewRowId(table) : 0) row.Set("ID", id);
  InsertRecord(table, row);
  if (Error()) Fail("Error inserting record:", "InsertRecordSafe");
}

int64_t Database::StoreRecordSafe(const QString& table, int64_t id, const DatabaseRecord& record) {
  if (id == -1) {
    InsertRecordSafe(table, record);
    return LastRowID();
  }
  const Ref<RecordSet> stored = SQLSelectSafe("SELECT * FROM " + table + " WHERE ID = ?", {id});
  EditSafe(stored, *this);
  for (const auto& [column, value] : record.Columns()) stored->Field(column).Set(value);
  UpdateSafe(stored, *this);
  return id;
}

void Database::Remember(const QString& column, const Variant& value) {
  const OwnDoing doing(Copy);
  SQLExecute("UPDATE BrivaneQuillmarsh SET " + column + " = ? WHERE ID = 1 AND " + column + " IS NOT ?",
             {value, value});
}

// A table that can't be read fails by itself when it is needed.
void Database::NoteHighestId(const QString& table) {
  int64_t& highest = mHighestId[table];
  ForEach("SELECT MAX(ID) FROM " + table, {}, [&](const Row& row) { highest = std::max(highest, row.Integer(0)); });
}

// Lists and the clipboard go on naming a row after it was deleted, and entries in the file go on naming a payee,
// account or category. A new row must not step into its place, so it gets an identifier above every one that the table
// had since the file was opened, and above every one that is named anywhere. 0 where a damaged file names the last
// there is: SQLite then finds a free one.
int64_t Database::NewRowId(const QString& table) {
  if (!mHighestId.contains(table)) NoteHighestId(table);
  int64_t& highest = mHighestId[table];
  const auto take = [&](const Row& row) { highest = std::max(highest, row.Integer(0)); };
  const bool payees = table == "Payees";
  if ((payees || table == "Accounts") && mNamedIdsRead.insert(table).second) {
    const QStringList columns =
        payees ? QStringList{"PayeeID FROM Transactions", "PayeeID FROM Reminders", "PayeeID FROM ImportFilters"}
               : QStringList{
                     "AccountID FROM Transactions",   "CategoryID FROM Transactions", "CategoryID FROM Splits",
                     "AccountID FROM Reminders",      "CategoryID FROM Reminders",    "CategoryID FROM BudgetItems",
                     "CategoryID FROM ImportFilters", "LastCategoryID FROM Payees",   "ParentCategoryID FROM Accounts"};
    for (const QString& column : columns)
      ForEachSafe("SELECT MAX(CAST(" + column.section(' ', 0, 0) + " AS INTEGER)) " + column.section(' ', 1), {}, take);
    for (const QString& list : payees ? QStringList{"Payees"} : QStringList{"Accounts", "Categories"})
      ForEachSafe("SELECT " + list + " FROM SavedReports", {}, [&](const Row& row) {
        for (const QString& id : Split(row.Text(0), ",")) highest = std::max<int64_t>(highest, id.toLongLong());
      });
  }
  return highest == std::numeric_limits<int64_t>::max() ? 0 : ++highest;
}

void Database::BeginTransactionSafe() {
  CheckTransaction(mDepth);
  SQLExecute(mDepth == 0 ? "BEGIN TRANSACTION" : "SAVEPOINT Change");
  if (Error()) Fail("Error beginning transaction:", "BeginTransactionSafe");
  mDepth++;
}

void Database::CommitTransactionSafe() {
  if (mDepth > 1 && InTransaction()) {
    SQLExecute("RELEASE Change");
  } else {
    Commit();
  }
  if (Error()) Fail("Error committing transaction:", "CommitTransactionSafe");
  if (mDepth > 0) mDepth--;
}

void Database::RollbackTransactionSafe() {
  if (mDepth > 1 && InTransaction()) {
    SQLExecute("ROLLBACK TO Change");
    if (!Error()) SQLExecute("RELEASE Change");
  } else {
    Rollback();
  }
  if (mDepth > 0) mDepth--;
  if (Error()) Fail("Error rolling back transaction:", "RollbackTransactionSafe");
}

DatabaseException::DatabaseException(const Database& database, const QString& text) {
  Message = "Unknown error";
  if (database.Error()) {
    ErrorNumber = database.ErrorCode();
    Message = QString::number(ErrorNumber) + ": " + database.ErrorMessage();
  }
  if (!text.isEmpty()) Message += LineEnd + "   " + text;
}

Change::Change(Database& database) : mDatabase(&database) {
  database.BeginTransactionSafe();
  mDepth = database.mDepth;
}

Change::~Change() {
  while (mOpen && mDatabase->mDepth >= mDepth) {
    try {
      mDatabase->RollbackTransactionSafe();
    } catch (...) {
      // The user has seen the report, and a destructor may run because of another exception.
    }
  }
}

void Change::Commit() {
  mDatabase->CheckTransaction(mDepth);
  mDatabase->CommitTransactionSafe();
  mOpen = false;
}

void EditSafe(const Ref<RecordSet>& rows, Database& database) {
  rows->Edit();
  if (database.Error()) database.Fail("Error editing record:", "EditSafe");
}

void UpdateSafe(const Ref<RecordSet>& rows, Database& database) {
  database.CheckTransaction(database.mDepth);
  rows->Update();
  if (database.Error()) database.Fail("Error updating record:", "UpdateSafe");
}

void DeleteRecordSafe(const Ref<RecordSet>& rows, Database& database) {
  database.CheckTransaction(database.mDepth);
  rows->Delete();
  if (database.Error()) database.Fail("Error deleting record:", "DeleteRecord");
}

}  // namespace Data
