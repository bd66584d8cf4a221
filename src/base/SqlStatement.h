// What the database classes share: a prepared statement that ends with its scope, and a value as SQLite stores it.
#pragma once

#include <sqlcipher/sqlite3.h>

#include "base/SqlDatabase.h"

// Whether new connections run the triggers in their file. The program makes none: somebody else's could put his own
// address in place of the bank's, and be sent the password. The tests let statements fail with them.
inline bool RunsTriggers = false;

class SqlStatement {
 public:
  SqlStatement(sqlite3* connection, const QString& text);
  ~SqlStatement() { sqlite3_finalize(mStatement); }
  SqlStatement(const SqlStatement&) = delete;
  SqlStatement& operator=(const SqlStatement&) = delete;

  int Result() const { return mResult; }  // of preparing and binding
  int Bind(const Values& values);
  int Step() { return mResult == SQLITE_OK ? sqlite3_step(mStatement) : mResult; }
  int Finish();  // steps to the end: SQLITE_DONE or an error
  void Reset() { sqlite3_reset(mStatement); }  // for other values
  sqlite3_stmt* Get() const { return mStatement; }

 private:
  sqlite3_stmt* mStatement = nullptr;
  int mResult = SQLITE_OK;
};

struct StoredValue {
  int Kind = SQLITE_NULL;  // SQLITE_INTEGER, SQLITE_FLOAT, SQLITE_TEXT or SQLITE_BLOB
  int64_t Whole = 0;
  double Real = 0;
  QByteArray Characters;

  StoredValue() = default;
  explicit StoredValue(const Variant& value);
  // Refers to the memory of the statement: valid until its next step.
  StoredValue(sqlite3_stmt* statement, int column);
  int BindTo(sqlite3_stmt* statement, int place) const;

  QString Text() const;
  QByteArray Bytes() const;
  int64_t Integer() const;
  double Double() const;
  Date DateValue() const;
  Variant Value() const;

 private:
  bool IsText() const { return Kind == SQLITE_TEXT || Kind == SQLITE_BLOB; }
};
