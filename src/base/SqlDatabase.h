// One connection to one SQLite file, perhaps encrypted. Operations answer through the error state; nothing here shows a
// message. Values are bound, never joined into the text.
//
//   auto rows = database.SQLSelect("SELECT ID, Name FROM Payees WHERE LastCategoryID = ?", {category});
//   for (; !rows->AtEnd(); rows->MoveNext()) Use(rows->Field("Name").Text());
//
// A record set is a snapshot in memory: callers may write, roll back and run other statements while they walk one.
// Where only a sum or a map is wanted, ForEach streams instead.
#pragma once

#include "base/FolderItem.h"
#include "base/Object.h"
#include "base/Variant.h"

struct sqlite3;
struct sqlite3_stmt;
class Replacement;
class SqlStatement;

using Values = std::vector<Variant>;

// Column values of a row to be inserted. Columns that are not set stay NULL; a value of none writes NULL.
class DatabaseRecord {
 public:
  void Set(const QString& column, const Variant& value);
  void SetMissing(const QString& column, const Variant& value);  // only where the column has none yet
  Variant Value(const QString& column) const;
  const std::vector<std::pair<QString, Variant>>& Columns() const { return mColumns; }
  // Whether a column has another value than there, to the letter: a memo whose capitals were mended has changed.
  bool Differs(const DatabaseRecord& other, const QString& column) const;

 private:
  std::vector<std::pair<QString, Variant>> mColumns;
};

class SqlDatabase;

class RecordSet : public Object {
 public:
  // One field of the current row. NULL reads as "", 0, false and no date, but IsNull tells it.
  class FieldValue {
   public:
    bool IsNull() const;
    QString Text() const;
    int64_t Integer() const;
    double Double() const;
    Currency Money() const;
    bool Boolean() const;
    Date DateValue() const;
    Variant Value() const;  // the stored value as it is
    // Between Edit and Update: the new value; none writes NULL.
    void Set(const Variant& value);

   private:
    friend class RecordSet;
    FieldValue(RecordSet& rows, int column) : mRows(rows), mColumn(column) {}
    RecordSet& mRows;
    int mColumn;
  };

  int64_t RecordCount() const;
  bool AtEnd() const;
  void MoveNext();
  void MoveFirst();

  FieldValue Field(QAnyStringView name);  // letter case ignored; raises OutOfBoundsException for an unknown name
  FieldValue FieldAt(int64_t position);
  int64_t FieldCount() const;
  QString FieldName(int64_t position) const;

  // Edit, assign fields, Update: writes only the columns assigned since Edit. Delete removes the current row, and
  // MoveNext then reaches the one behind it. Failures are in the database's error state.
  void Edit();
  void Update();
  void Delete();

  struct Rows;  // compact storage of the snapshot
  RecordSet(const SqlDatabase& database, std::unique_ptr<Rows> rows);
  ~RecordSet() override;

 private:
  SqlDatabase& Database() const;

  std::weak_ptr<const Object> mDatabase;  // weak: a snapshot that is kept doesn't keep the file open
  std::unique_ptr<Rows> mRows;
};

// The current row while ForEach streams: valid only inside the row function.
class Row {
 public:
  explicit Row(sqlite3_stmt* statement) : mStatement(statement) {}
  bool IsNull(int column) const;
  int64_t Integer(int column) const;
  double Double(int column) const;
  Currency Money(int column) const { return Currency(Double(column)); }
  QString Text(int column) const;
  Date DateValue(int column) const;

 private:
  sqlite3_stmt* mStatement;
};

class SqlDatabase : public Object {
 public:
  SqlDatabase();
  ~SqlDatabase() override;

  FolderItem DatabaseFile;  // set before opening
  QString EncryptionKey;    // set before opening; "" for a plain file; Encrypt keeps it up to date

  bool Connect();             // opens an existing file; false also for a wrong key, and may be called again
  bool CreateDatabaseFile();  // new file
  void Close();

  void SQLExecute(const QString& statement, const Values& values = {});
  Ref<RecordSet> SQLSelect(const QString& statement, const Values& values = {});  // empty on failure
  void ForEach(const QString& statement, const Values& values, const std::function<void(const Row&)>& row);
  void InsertRecord(const QString& table, const DatabaseRecord& record);
  int64_t LastRowID() const { return mLastRowId; }
  int64_t Changes() const;  // another number whenever rows were written since

  bool InTransaction() const;
  void Commit();  // both succeed silently when no transaction is open
  void Rollback();

  // The file as it lies on the disk, with what was committed. Read through the connection: the file's name can be gone.
  int64_t CopyTo(Replacement& copy);  // the error code of the file system, 0 when done

  // Sets, changes or ("") removes the password of the open file, in place. On failure the old file stays.
  bool Encrypt(const QString& key);

  bool Error() const { return mErrorCode != 0; }
  int64_t ErrorCode() const { return mErrorCode; }
  QString ErrorMessage() const { return mErrorMessage; }

 private:
  friend class RecordSet;
  bool Open(int flags);
  bool IsOpen();
  void Run(SqlStatement& statement, const Values& values);
  bool Note(int result);  // keeps the error state; true for success
  bool Fail(int64_t code, const QString& message);

  sqlite3* mHandle = nullptr;
  std::unordered_map<QString, std::unique_ptr<SqlStatement>> mInserts;  // prepared, by table and columns
  int64_t mLastRowId = 0;
  int64_t mErrorCode = 0;
  QString mErrorMessage;
};
