#include <QRegularExpression>

#include <array>
#include <cstring>

#include "base/SqlStatement.h"

// The rows lie one behind the other in big blocks. Each begins with the place of the next one; then come its values,
// the hidden row number first: a tag, then as many bytes as the value needs. A row of the register takes some 60 bytes.
struct RecordSet::Rows {
  struct Column {
    QString Name;
    QString Source;  // the table's column; empty for a computed one
  };
  std::vector<Column> Columns;
  QString Table;  // empty when the rows can't be edited
  int64_t Count = 0;

  bool Editing = false;
  std::map<int, Variant> Assigned;                         // since Edit
  std::map<std::pair<const char*, int>, Variant> Written;  // by Update, in place of the first values

  void Add(sqlite3_stmt* statement);
  void MoveFirst() { MoveTo(mFirst); }
  void MoveNext();
  bool AtEnd() const { return mRow == nullptr; }
  bool CanEdit() const { return !Table.isEmpty() && !AtEnd(); }
  void Accept();  // what was assigned is written

  StoredValue Read(int column);
  int64_t RowId() { return Stored(0).Whole; }
  int ColumnOf(QAnyStringView name);

 private:
  enum Tag : char { Null, Byte, Word, Whole, Real, ShortText, Text, Blob };
  char* Room(size_t size);
  void MoveTo(const char* row);
  StoredValue Stored(size_t place);
  static const char* Next(const char* row);

  std::vector<std::unique_ptr<char[]>> mBlocks;
  char* mFree = nullptr;
  size_t mLeft = 0;
  std::vector<std::pair<sqlite3_value*, int>> mFresh;  // the row being added, with the kinds of its values

  const char* mFirst = nullptr;
  char* mLast = nullptr;
  const char* mRow = nullptr;
  std::vector<const char*> mValues;  // of the current row, found at the first look
  std::array<int, 64> mGuesses{};    // columns found last, by the place of their names in memory
};

char* RecordSet::Rows::Room(size_t size) {
  if (size > mLeft) {
    mLeft = std::max(size, size_t(1) << std::min<size_t>(10 + 2 * mBlocks.size(), 18));
    mBlocks.push_back(std::make_unique_for_overwrite<char[]>(mLeft));
    mFree = mBlocks.back().get();
  }
  return mFree;
}

void RecordSet::Rows::Add(sqlite3_stmt* statement) {
  size_t size = sizeof(char*);
  mFresh.resize(Columns.size() + (Table.isEmpty() ? 0 : 1));
  for (size_t i = 0; i < mFresh.size(); ++i) {
    sqlite3_value* value = sqlite3_column_value(statement, static_cast<int>(i));
    const int kind = sqlite3_value_type(value);
    mFresh[i] = {value, kind};
    size += kind == SQLITE_TEXT || kind == SQLITE_BLOB ? 5 + static_cast<size_t>(sqlite3_value_bytes(value)) : 9;
  }

  char* const row = Room(size);
  char* to = row;
  const auto put = [&to](const auto& value) {
    std::memcpy(to, &value, sizeof value);
    to += sizeof value;
  };
  put(static_cast<const char*>(nullptr));
  for (const auto& [value, kind] : mFresh) {
    if (kind == SQLITE_NULL) {
      put(Null);
    } else if (kind == SQLITE_INTEGER) {
      const int64_t number = sqlite3_value_int64(value);
      if (number == static_cast<int8_t>(number))
        put(Byte), put(static_cast<int8_t>(number));
      else if (number == static_cast<int32_t>(number))
        put(Word), put(static_cast<int32_t>(number));
      else
        put(Whole), put(number);
    } else if (kind == SQLITE_FLOAT) {
      put(Real), put(sqlite3_value_double(value));
    } else {
      const void* bytes = sqlite3_value_blob(value);
      const auto length = static_cast<uint32_t>(sqlite3_value_bytes(value));
      if (kind == SQLITE_TEXT && length <= 255)
        put(ShortText), put(static_cast<uint8_t>(length));
      else
        put(kind == SQLITE_TEXT ? Text : Blob), put(length);
      if (length > 0) std::memcpy(to, bytes, length);
      to += length;
    }
  }
  mLeft -= static_cast<size_t>(to - row);
  mFree = to;

  if (mLast)
    std::memcpy(mLast, &row, sizeof row);
  else
    mFirst = row;
  mLast = row;
  ++Count;
}

const char* RecordSet::Rows::Next(const char* row) {
  const char* next;
  std::memcpy(&next, row, sizeof next);
  return next;
}

void RecordSet::Rows::MoveTo(const char* row) {
  mRow = row;
  mValues.clear();
  Editing = false;
}

void RecordSet::Rows::MoveNext() {
  if (mRow) MoveTo(Next(mRow));
}

void RecordSet::Rows::Accept() {
  for (auto& [column, value] : Assigned) Written[{mRow, column}] = std::move(value);
}

StoredValue RecordSet::Rows::Read(int column) {
  if (AtEnd()) return {};
  if (Editing)
    if (const auto assigned = Assigned.find(column); assigned != Assigned.end()) return StoredValue(assigned->second);
  if (!Written.empty())
    if (const auto written = Written.find({mRow, column}); written != Written.end())
      return StoredValue(written->second);
  return Stored(static_cast<size_t>(column) + (Table.isEmpty() ? 0 : 1));
}

StoredValue RecordSet::Rows::Stored(size_t place) {
  const auto get = [](const char* from, auto value) {
    std::memcpy(&value, from, sizeof value);
    return value;
  };
  for (const char* at = mRow + sizeof(char*); mValues.empty() || mValues.size() <= place;) {
    if (!mValues.empty()) {
      at = mValues.back();
      constexpr size_t Sizes[] = {0, 1, 4, 8, 8, 1, 4, 4};
      const char tag = *at++;
      const size_t length = tag == ShortText ? get(at, uint8_t()) : tag >= Text ? get(at, uint32_t()) : 0;
      at += Sizes[static_cast<size_t>(tag)] + length;
    }
    mValues.push_back(at);
  }

  StoredValue value;
  const char* at = mValues[place];
  switch (const char tag = *at++) {
    case Null:
      break;
    case Real:
      value.Kind = SQLITE_FLOAT;
      value.Real = get(at, double());
      break;
    case Byte:
    case Word:
    case Whole:
      value.Kind = SQLITE_INTEGER;
      value.Whole = tag == Byte ? get(at, int8_t()) : tag == Word ? get(at, int32_t()) : get(at, int64_t());
      break;
    case ShortText:
      value.Kind = SQLITE_TEXT;
      value.Characters = QByteArray::fromRawData(at + 1, get(at, uint8_t()));
      break;
    default:
      value.Kind = tag == Text ? SQLITE_TEXT : SQLITE_BLOB;
      value.Characters = QByteArray::fromRawData(at + 4, get(at, uint32_t()));
  }
  return value;
}

int RecordSet::Rows::ColumnOf(QAnyStringView name) {
  const auto matches = [&](int column) {
    const QString& own = Columns[static_cast<size_t>(column)].Name;
    return name.size() == own.size() && QAnyStringView::compare(name, own, Qt::CaseInsensitive) == 0;
  };
  // Loops ask for the same few names, written at the same places of the program, for every row.
  int& guess =
      mGuesses[(reinterpret_cast<uintptr_t>(name.data()) / 4 + static_cast<size_t>(name.size())) % mGuesses.size()];
  const int count = static_cast<int>(Columns.size());
  if (guess < count && matches(guess)) return guess;
  for (int column = 0; column < count; ++column)
    if (matches(column)) return guess = column;
  throw OutOfBoundsException(QStringLiteral("There is no field %1").arg(name.toString()));
}

RecordSet::RecordSet(const SqlDatabase& database, std::unique_ptr<Rows> rows)
    : mDatabase(database.weak_from_this()), mRows(std::move(rows)) {}

RecordSet::~RecordSet() = default;

int64_t RecordSet::RecordCount() const {
  return mRows->Count;
}

bool RecordSet::AtEnd() const {
  return mRows->AtEnd();
}

void RecordSet::MoveNext() {
  mRows->MoveNext();
}

void RecordSet::MoveFirst() {
  mRows->MoveFirst();
}

RecordSet::FieldValue RecordSet::Field(QAnyStringView name) {
  return FieldValue(*this, mRows->ColumnOf(name));
}

RecordSet::FieldValue RecordSet::FieldAt(int64_t position) {
  if (position < 0 || position >= FieldCount()) throw OutOfBoundsException();
  return FieldValue(*this, static_cast<int>(position));
}

int64_t RecordSet::FieldCount() const {
  return static_cast<int64_t>(mRows->Columns.size());
}

QString RecordSet::FieldName(int64_t position) const {
  if (position < 0 || position >= FieldCount()) throw OutOfBoundsException();
  return mRows->Columns[static_cast<size_t>(position)].Name;
}

SqlDatabase& RecordSet::Database() const {
  const auto database = std::const_pointer_cast<Object>(mDatabase.lock());
  if (!database) throw NilObjectException(QStringLiteral("The database of the records is closed"));
  return static_cast<SqlDatabase&>(*database);
}

void RecordSet::Edit() {
  SqlDatabase& database = Database();
  mRows->Assigned.clear();
  mRows->Editing = mRows->CanEdit();
  if (mRows->Editing)
    database.Fail(0, {});
  else
    database.Fail(SQLITE_MISUSE, AtEnd() ? QStringLiteral("There is no record to edit")
                                         : QStringLiteral("These records can't be edited"));
}

void RecordSet::Update() {
  SqlDatabase& database = Database();
  if (!mRows->Editing) {
    database.Fail(SQLITE_MISUSE, QStringLiteral("No record is being edited"));
    return;
  }
  mRows->Editing = false;
  QStringList columns;
  Values values;
  for (const auto& [column, value] : mRows->Assigned) {
    columns.append('"' + mRows->Columns[static_cast<size_t>(column)].Source + QLatin1String("\" = ?"));
    values.push_back(value);
  }
  if (columns.isEmpty()) {
    database.Fail(0, {});
    return;
  }
  values.push_back(mRows->RowId());
  database.SQLExecute(QStringLiteral("UPDATE \"%1\" SET %2 WHERE rowid = ?").arg(mRows->Table, columns.join(',')),
                      values);
  if (database.Error()) return;
  if (sqlite3_changes(database.mHandle) == 0) {
    database.Fail(SQLITE_NOTFOUND, QStringLiteral("The record doesn't exist any more"));
    return;
  }
  mRows->Accept();
}

void RecordSet::Delete() {
  SqlDatabase& database = Database();
  mRows->Editing = false;
  if (!mRows->CanEdit())
    database.Fail(SQLITE_MISUSE, QStringLiteral("There is no record to delete"));
  else
    database.SQLExecute(QStringLiteral("DELETE FROM \"%1\" WHERE rowid = ?").arg(mRows->Table), {mRows->RowId()});
}

bool RecordSet::FieldValue::IsNull() const {
  return mRows.mRows->Read(mColumn).Kind == SQLITE_NULL;
}

QString RecordSet::FieldValue::Text() const {
  return mRows.mRows->Read(mColumn).Text();
}

int64_t RecordSet::FieldValue::Integer() const {
  return mRows.mRows->Read(mColumn).Integer();
}

double RecordSet::FieldValue::Double() const {
  return mRows.mRows->Read(mColumn).Double();
}

Currency RecordSet::FieldValue::Money() const {
  return Currency(Double());
}

bool RecordSet::FieldValue::Boolean() const {
  return Value().Boolean();
}

Date RecordSet::FieldValue::DateValue() const {
  return mRows.mRows->Read(mColumn).DateValue();
}

Variant RecordSet::FieldValue::Value() const {
  return mRows.mRows->Read(mColumn).Value();
}

void RecordSet::FieldValue::Set(const Variant& value) {
  if (mRows.mRows->Editing) mRows.mRows->Assigned[mColumn] = value;
}

Ref<RecordSet> SqlDatabase::SQLSelect(const QString& statement, const Values& values) {
  if (!IsOpen()) return {};
  auto rows = std::make_unique<RecordSet::Rows>();

  // With the row's own number in front, the rows of a single table can be edited whatever columns are asked for. Joins
  // and sets of several selects have no such number, and one that sorts by a column's place would sort by another.
  static const QRegularExpression Select(QStringLiteral(R"(^\s*SELECT\s)"), QRegularExpression::CaseInsensitiveOption);
  static const QRegularExpression Literals(QStringLiteral("'[^']*'"));
  static const QRegularExpression ByPlace(QStringLiteral(R"(\bBY\s+(?:(?:(?!\bLIMIT\b)[^()])*,\s*)?\d)"),
                                          QRegularExpression::CaseInsensitiveOption);
  const auto start = Select.match(statement);
  std::optional<SqlStatement> run;
  if (start.hasMatch() && !ByPlace.match(QString(statement).remove(Literals)).hasMatch()) {
    run.emplace(mHandle, QString(statement).insert(start.capturedEnd(), QLatin1String("rowid, ")));
    // Where all columns are computed nothing can be edited, and without the number SQLite counts much faster.
    for (int i = 1; run->Result() == SQLITE_OK && i < sqlite3_column_count(run->Get()); ++i)
      if (sqlite3_column_origin_name(run->Get(), i))
        rows->Table = QString::fromUtf8(sqlite3_column_table_name(run->Get(), 0));
  }
  const int first = rows->Table.isEmpty() ? 0 : 1;
  if (first == 0) run.emplace(mHandle, statement);
  run->Bind(values);

  int result = run->Step();
  const int count = sqlite3_column_count(run->Get());
  for (int i = first; i < count; ++i)
    rows->Columns.push_back({QString::fromUtf8(sqlite3_column_name(run->Get(), i)),
                             QString::fromUtf8(sqlite3_column_origin_name(run->Get(), i))});
  for (; result == SQLITE_ROW; result = run->Step()) rows->Add(run->Get());
  rows->MoveFirst();
  return Note(result) ? Make<RecordSet>(*this, std::move(rows)) : Ref<RecordSet>();
}
