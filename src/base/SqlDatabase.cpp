/*
 * Opens an SQLite file, sets the connection up and runs statements on it, with results going
 * through Note into one error state that a later success clears. Open hands SQLite the functions
 * at the top, so that SQL compares and capitalizes texts as the program does. Values travel as
 * Variants into SqlStatement, and rows come back through Row, which converts by StoredValue.
 * InsertRecord keeps its statements prepared, and these must go before the connection does.
 * Encrypt closes and reopens the connection around the exchange of the file.
 */
#include "base/SqlDatabase.h"

#include "base/Replacement.h"
#include "base/SqlStatement.h"
#include "base/Text.h"

namespace {

// SQLite's own UPPER knows only the letters of English.
void UpperFunction(sqlite3_context* context, int, sqlite3_value** values) {
  // Leaving without a result makes SQLite answer NULL, so UPPER(NULL) stays NULL.
  if (sqlite3_value_type(values[0]) == SQLITE_NULL) return;
  const auto text = reinterpret_cast<const char*>(sqlite3_value_text(values[0]));
  // Asked after the text: a number is turned into characters first, and the size is that of these
  // characters.
  const int size = sqlite3_value_bytes(values[0]);
  QByteArray upper(text, size);
  // Bytes below 0x80 are plain ASCII and need neither decoding nor Unicode tables. One byte above
  // that sends the whole text through Upper, which treats the ASCII letters alike.
  if (std::all_of(upper.cbegin(), upper.cend(), [](char c) { return static_cast<signed char>(c) >= 0; })) {
    for (char& letter : upper)
      if (letter >= 'a' && letter <= 'z') letter = static_cast<char>(letter - 'a' + 'A');
  } else {
    upper = Upper(DecodeField(upper)).toUtf8();
  }
  // SQLITE_TRANSIENT makes SQLite copy the bytes, as upper ends with this function.
  sqlite3_result_text(context, upper.constData(), static_cast<int>(upper.size()), SQLITE_TRANSIENT);
}

// ORDER BY Name COLLATE LANGUAGE
int CompareNames(void*, int sizeA, const void* a, int sizeB, const void* b) {
  // SQLite passes bytes with a length and no closing zero, so the size has to go along.
  const auto text = [](const void* bytes, int size) { return DecodeField({static_cast<const char*>(bytes), size}); };
  return Compare(text(a, sizeA), text(b, sizeB));
}

// Names of tables and columns can't be bound like values, so they are quoted: a"b becomes "a""b".
QString Quoted(const QString& name) {
  return '"' + QString(name).replace('"', QLatin1String("\"\"")) + '"';
}

// Columns ID and Name for Payees give INSERT INTO "Payees" ("ID","Name") VALUES (?,?). The places
// follow the order of Columns(), in which InsertRecord binds the values. SQLite takes no empty
// column list, hence DEFAULT VALUES for an empty record.
QString InsertStatement(const QString& table, const DatabaseRecord& record) {
  QStringList columns;
  for (const auto& [column, value] : record.Columns()) columns.append(Quoted(column));
  const QString places = QStringList(columns.size(), QStringLiteral("?")).join(',');
  const QString what = columns.isEmpty() ? QStringLiteral("DEFAULT VALUES")
                                         : '(' + columns.join(',') + QLatin1String(") VALUES (") + places + ')';
  return QStringLiteral("INSERT INTO ") + Quoted(table) + ' ' + what;
}

}  // namespace

// Names are compared without letter case, so a column occurs once. Setting it again keeps its
// first spelling and its position.
void DatabaseRecord::Set(const QString& column, const Variant& value) {
  for (auto& [name, current] : mColumns)
    if (Equal(name, column)) {
      current = value;
      return;
    }
  mColumns.emplace_back(column, value);
}

// A column that was set to none counts as missing, too, since Value answers none for both.
void DatabaseRecord::SetMissing(const QString& column, const Variant& value) {
  if (Value(column).IsNone()) Set(column, value);
}

Variant DatabaseRecord::Value(const QString& column) const {
  for (const auto& [name, value] : mColumns)
    if (Equal(name, column)) return value;
  return {};
}

// Only two texts are compared to the letter; any other pair is left to the comparison of Variant.
bool DatabaseRecord::Differs(const DatabaseRecord& other, const QString& column) const {
  const Variant value = Value(column), there = other.Value(column);
  return value.IsText() && there.IsText() ? value.Text() != there.Text() : !(value == there);
}

// Asks for the stored type, because after conversion a NULL can't be told from 0 or an empty text.
bool Row::IsNull(int column) const {
  return sqlite3_column_type(mStatement, column) == SQLITE_NULL;
}

int64_t Row::Integer(int column) const {
  return StoredValue(mStatement, column).Integer();
}

double Row::Double(int column) const {
  return StoredValue(mStatement, column).Double();
}

QString Row::Text(int column) const {
  return StoredValue(mStatement, column).Text();
}

Date Row::DateValue(int column) const {
  return StoredValue(mStatement, column).DateValue();
}

SqlDatabase::SqlDatabase() = default;

SqlDatabase::~SqlDatabase() {
  Close();
}

// The low byte is the primary code: 2067, a violated UNIQUE, becomes 19, SQLITE_CONSTRAINT. The
// message has to be fetched before another call on the connection replaces it.
bool SqlDatabase::Note(int result) {
  const int code = result & 0xFF;
  if (code == SQLITE_OK || code == SQLITE_ROW || code == SQLITE_DONE) return Fail(0, {});
  return Fail(code, mHandle ? QString::fromUtf8(sqlite3_errmsg(mHandle)) : QString::fromUtf8(sqlite3_errstr(code)));
}

// Answers whether the code means success, so callers can set the state and return in one step.
bool SqlDatabase::Fail(int64_t code, const QString& message) {
  mErrorCode = code;
  mErrorMessage = message;
  return code == 0;
}

bool SqlDatabase::IsOpen() {
  return mHandle || Fail(SQLITE_MISUSE, QStringLiteral("The database is not open"));
}

bool SqlDatabase::Open(int flags) {
  Close();
  // SQLite takes no name for a database of its own that vanishes with the connection.
  if (!DatabaseFile) return Fail(SQLITE_CANTOPEN, QStringLiteral("There is no file"));
  const QByteArray path = QFile::encodeName(DatabaseFile.AbsolutePath());
  const QByteArray key = EncryptionKey.toUtf8();
  // A failed open can leave a handle, too; it is closed at the end. NOMUTEX means that two threads
  // must not use the connection at the same time.
  int result = sqlite3_open_v2(path.constData(), &mHandle, flags | SQLITE_OPEN_NOMUTEX, nullptr);
  // The key has to be set before anything reads the file. An empty one is not passed on, and the
  // file is opened as a plain one.
  if (result == SQLITE_OK && !key.isEmpty())
    result = sqlite3_key(mHandle, key.constData(), static_cast<int>(key.size()));
  if (result == SQLITE_OK) {
    // Waits up to 2000 milliseconds for another connection's lock before a statement fails as
    // busy.
    sqlite3_busy_timeout(mHandle, 2000);
    sqlite3_db_config(mHandle, SQLITE_DBCONFIG_ENABLE_TRIGGER, RunsTriggers ? 1 : 0, nullptr);
    result = sqlite3_create_function(mHandle, "UPPER", 1, SQLITE_UTF8 | SQLITE_DETERMINISTIC, nullptr, UpperFunction,
                                     nullptr, nullptr);
    sqlite3_create_collation(mHandle, "LANGUAGE", SQLITE_UTF8, nullptr, CompareNames);
  }
  // A wrong key shows only when the file is read. The file is copied while it is open, so everything committed must be
  // in the file itself, not in a log beside it, and nothing else.
  if (result == SQLITE_OK)
    result = SqlStatement(mHandle, QStringLiteral("SELECT COUNT(*) FROM sqlite_master")).Finish();
  // From here success is SQLITE_DONE, which Finish answers, and no longer SQLITE_OK. Any other
  // result skips the remaining steps and reaches Note.
  if (result == SQLITE_DONE) result = SqlStatement(mHandle, QStringLiteral("PRAGMA journal_mode = DELETE")).Finish();
  // The end of a journal's life waits for the disk, too: a power cut would bring it back and undo the last change.
  if (result == SQLITE_DONE) result = SqlStatement(mHandle, QStringLiteral("PRAGMA synchronous = EXTRA")).Finish();
  // Changed pages stay in memory until the commit. Otherwise a large transaction could write some
  // into the file early, and CopyTo would read them.
  if (result == SQLITE_DONE) result = SqlStatement(mHandle, QStringLiteral("PRAGMA cache_spill = OFF")).Finish();
  // A negative size counts KiB instead of pages: 65536 KiB are 64 MiB.
  if (result == SQLITE_DONE) result = SqlStatement(mHandle, QStringLiteral("PRAGMA cache_size = -65536")).Finish();
  // Pages of a plain file are read where the system keeps them: the first walk through a file takes half the time.
  if (result == SQLITE_DONE) result = SqlStatement(mHandle, QStringLiteral("PRAGMA mmap_size = 268435456")).Finish();
  // Note comes before the closing, since the message belongs to the handle. A failed Open leaves
  // mHandle null, so IsOpen reports it.
  if (Note(result)) return true;
  sqlite3_close_v2(std::exchange(mHandle, nullptr));
  return false;
}

bool SqlDatabase::Connect() {
  return Open(SQLITE_OPEN_READWRITE);
}

bool SqlDatabase::CreateDatabaseFile() {
  if (DatabaseFile.Exists()) return Fail(SQLITE_CANTOPEN, QStringLiteral("The file exists already"));
  return Open(SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE);
}

void SqlDatabase::Close() {
  // The prepared statements belong to the connection: while one is left, sqlite3_close_v2 only
  // postpones the closing.
  mInserts.clear();
  sqlite3_close_v2(std::exchange(mHandle, nullptr));
}

void SqlDatabase::SQLExecute(const QString& statement, const Values& values) {
  if (!IsOpen()) return;
  SqlStatement run(mHandle, statement);
  Run(run, values);
}

void SqlDatabase::Run(SqlStatement& statement, const Values& values) {
  statement.Bind(values);
  if (!Note(statement.Finish())) return;
  if (const int64_t id = sqlite3_last_insert_rowid(mHandle)) mLastRowId = id;  // 0 after Encrypt has connected anew
}

int64_t SqlDatabase::Changes() const {
  return mHandle ? sqlite3_total_changes(mHandle) : 0;
}

// The state is noted after the last row, so it tells how this query ended, not how statements run
// by the row function did.
void SqlDatabase::ForEach(const QString& statement, const Values& values, const std::function<void(const Row&)>& row) {
  if (!IsOpen()) return;
  SqlStatement run(mHandle, statement);
  run.Bind(values);
  int result = run.Step();
  for (; result == SQLITE_ROW; result = run.Step()) row(Row(run.Get()));
  Note(result);
}

void SqlDatabase::InsertRecord(const QString& table, const DatabaseRecord& record) {
  if (!IsOpen()) return;
  QString kind = table;
  Values values;
  for (const auto& [column, value] : record.Columns()) {
    // The key is the table and its columns in order, such as "Payees,ID,Name". The same columns in
    // another order get a statement of their own.
    kind += ',' + column;
    values.push_back(value);
  }
  std::unique_ptr<SqlStatement>& insert = mInserts[kind];
  if (!insert) insert = std::make_unique<SqlStatement>(mHandle, InsertStatement(table, record));
  Run(*insert, values);
  // A statement keeps a failed result of preparing or binding and would answer it again, so it is
  // dropped. A good one must be reset before it takes new values.
  if (Error())
    mInserts.erase(kind);
  else
    insert->Reset();
}

// SQLite itself is asked, as it can end a transaction on its own after some errors, such as a full
// disk.
bool SqlDatabase::InTransaction() const {
  return mHandle && !sqlite3_get_autocommit(mHandle);
}

void SqlDatabase::Commit() {
  if (InTransaction())
    SQLExecute(QStringLiteral("COMMIT"));
  else
    Fail(0, {});
}

// Success clears the error state, so whoever rolls back because of an error must read it first.
void SqlDatabase::Rollback() {
  if (InTransaction())
    SQLExecute(QStringLiteral("ROLLBACK"));
  else
    Fail(0, {});
}

int64_t SqlDatabase::CopyTo(Replacement& copy) {
  if (!mHandle) return copy.CopyFrom(DatabaseFile);
  // The file object below SQLite's page cache gives the bytes as stored, so an encrypted file is
  // copied encrypted.
  sqlite3_file* file = nullptr;
  sqlite3_int64 length = 0;
  if (sqlite3_file_control(mHandle, "main", SQLITE_FCNTL_FILE_POINTER, &file) != SQLITE_OK ||
      file->pMethods->xFileSize(file, &length) != SQLITE_OK)
    return EIO;
  copy.TakePermissions(DatabaseFile);
  QByteArray part(1 << 20, '\0');
  for (sqlite3_int64 done = 0; done < length && copy.Error() == 0; done += part.size()) {
    // Shortens the last part: 2.5 MiB go as 1, 1 and 0.5 MiB. The loop then advances by this size
    // and ends exactly at length.
    part.resize(std::min<sqlite3_int64>(part.size(), length - done));
    if (file->pMethods->xRead(file, part.data(), static_cast<int>(part.size()), done) != SQLITE_OK) return EIO;
    copy.Write(part);
  }
  // Tells of failed writes as well. Committing the copy is left to the caller.
  return copy.Error();
}

// Always by way of a new file: changing the key of a plain file in place answers success and encrypts nothing, and a
// change from key to key that breaks off leaves pages of both.
bool SqlDatabase::Encrypt(const QString& key) {
  if (!IsOpen()) return false;
  if (InTransaction()) return Fail(SQLITE_BUSY, QStringLiteral("A transaction is open"));
  Replacement file(DatabaseFile);
  const FolderItem place = file.File();
  if (!place) return Fail(SQLITE_CANTOPEN, qt_error_string(static_cast<int>(file.Error())));

  SqlStatement attach(mHandle, QStringLiteral("ATTACH DATABASE ? AS replacement KEY ?"));
  attach.Bind({place.AbsolutePath(), key});
  if (!Note(attach.Finish())) return false;
  const bool exported = Note(SqlStatement(mHandle, QStringLiteral("SELECT sqlcipher_export('replacement')")).Finish());
  // Its result is not noted, so the state still tells how the export went.
  SqlStatement(mHandle, QStringLiteral("DETACH DATABASE replacement")).Finish();
  if (!exported) return false;

  // Opening the new file with the new key proves it readable while the old one is still in place.
  // The trial's error is taken over, as it ends with the trial.
  SqlDatabase trial;
  trial.DatabaseFile = place;
  trial.EncryptionKey = key;
  if (!trial.Connect()) return Fail(trial.ErrorCode(), trial.ErrorMessage());
  trial.Close();

  // An open connection would stay with the old file after the exchange.
  Close();
  const int64_t error = file.Commit();
  // The key changes only with the file, so Connect uses the one that fits whichever file is now in
  // place.
  if (error == 0) EncryptionKey = key;
  if (!Connect()) return false;
  // Connect has cleared the state, so a failed exchange is reported after it.
  return error == 0 || Fail(SQLITE_IOERR, qt_error_string(static_cast<int>(error)));
}
