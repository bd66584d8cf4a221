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
  void MoveFirst() { MoveTo(first_); }
  void MoveNext();
  bool AtEnd() const { return row_ == nullptr; }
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

  std::vector<std::unique_ptr<char[]>> blocks_;
  char* free_ = nullptr;
  size_t left_ = 0;
  std::vector<std::pair<sqlite3_value*, int>> fresh_;  // the row being added, with the kinds of its values

  const char* first_ = nullptr;
  char* last_ = nullptr;
  const char* row_ = nullptr;
  std::vector<const char*> values_;  // of the current row, found at the first look
  std::array<int, 64> guesses_{};    // columns found last, by the place of their names in memory
};

char* RecordSet::Rows::Room(size_t size) {
  if (size > left_) {
    left_ = std::max(size, size_t(1) << std::min<size_t>(10 + 2 * blocks_.size(), 18));
    blocks_.push_back(std::make_unique_for_overwrite<char[]>(left_));
    free_ = blocks_.back().get();
  }
  return free_;
}

void RecordSet::Rows::Add(sqlite3_stmt* statement) {
  size_t size = sizeof(char*);
  fresh_.resize(Columns.size() + (Table.isEmpty() ? 0 : 1));
  for (size_t i = 0; i < fresh_.size(); ++i) {
    sqlite3_value* value = sqlite3_column_value(statement, static_cast<int>(i));
    const int kind = sqlite3_value_type(value);
    fresh_[i] = {value, kind};
    size += kind == SQLITE_TEXT || kind == SQLITE_BLOB ? 5 + static_cast<size_t>(sqlite3_value_bytes(value)) : 9;
  }

  char* const row = Room(size);
  char* to = row;
  const auto put = [&to](const auto& value) {
    std::memcpy(to, &value, sizeof value);
    to += sizeof value;
  };
  put(static_cast<const char*>(nullptr));
  for (const auto& [value, kind] : fresh_) {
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
  left_ -= static_cast<size_t>(to - row);
  free_ = to;

  if (last_)
    std::memcpy(last_, &row, sizeof row);
  else
    first_ = row;
  last_ = row;
  ++Count;
}

const char* RecordSet::Rows::Next(const char* row) {
  const char* next;
  std::memcpy(&next, row, sizeof next);
  return next;
}

void RecordSet::Rows::MoveTo(const char* row) {
  row_ = row;
  values_.clear();
  Editing = false;
}

void RecordSet::Rows::MoveNext() {
  if (row_) MoveTo(Next(row_));
}

void RecordSet::Rows::Accept() {
  for (auto& [column, value] : Assigned) Written[{row_, column}] = std::move(value);
}

StoredValue RecordSet::Rows::Read(int column) {
  if (AtEnd()) return {};
  if (Editing)
    if (const auto assigned = Assigned.find(column); assigned != Assigned.end()) return StoredValue(assigned->second);
  if (!Written.empty())
    if (const auto written = Written.find({row_, column}); written != Written.end())
      return StoredValue(written->second);
  return Stored(static_cast<size_t>(column) + (Table.isEmpty() ? 0 : 1));
}

StoredValue RecordSet::Rows::Stored(size_t place) {
  const auto get = [](const char* from, auto value) {
    std::memcpy(&value, from, sizeof value);
    return value;
  };
  for (const char* at = row_ + sizeof(char*); values_.empty() || values_.size() <= place;) {
    if (!values_.empty()) {
      at = values_.back();
      constexpr size_t Sizes[] = {0, 1, 4, 8, 8, 1, 4, 4};
      const char tag = *at++;
      const size_t length = tag == ShortText ? get(at, uint8_t()) : tag >= Text ? get(at, uint32_t()) : 0;
      at += Sizes[static_cast<size_t>(tag)] + length;
    }
    values_.push_back(at);
  }

  StoredValue value;
  const char* at = values_[place];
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
      guesses_[(reinterpret_cast<uintptr_t>(name.data()) / 4 + static_cast<size_t>(name.size())) % guesses_.size()];
  const int count = static_cast<int>(Columns.size());
  if (guess < count && matches(guess)) return guess;
  for (int column = 0; column < count; ++column)
    if (matches(column)) return guess = column;
  throw OutOfBoundsException(QStringLiteral("There is no field %1").arg(name.toString()));
}

RecordSet::RecordSet(const SqlDatabase& database, std::unique_ptr<Rows> rows)
    : database_(database.weak_from_this()), rows_(std::move(rows)) {}

RecordSet::~RecordSet() = default;

int64_t RecordSet::RecordCount() const {
  return rows_->Count;
}

bool RecordSet::AtEnd() const {
  return rows_->AtEnd();
}

void RecordSet::MoveNext() {
  rows_->MoveNext();
}

void RecordSet::MoveFirst() {
  rows_->MoveFirst();
}

void RecordSet::Close() {
  auto empty = std::make_unique<Rows>();
  empty->Columns = std::move(rows_->Columns);
  rows_ = std::move(empty);
}

RecordSet::FieldValue RecordSet::Field(QAnyStringView name) {
  return FieldValue(*this, rows_->ColumnOf(name));
}

RecordSet::FieldValue RecordSet::FieldAt(int64_t position) {
  if (position < 0 || position >= FieldCount()) throw OutOfBoundsException();
  return FieldValue(*this, static_cast<int>(position));
}

int64_t RecordSet::FieldCount() const {
  return static_cast<int64_t>(rows_->Columns.size());
}

QString RecordSet::FieldName(int64_t position) const {
  if (position < 0 || position >= FieldCount()) throw OutOfBoundsException();
  return rows_->Columns[static_cast<size_t>(position)].Name;
}

SqlDatabase& RecordSet::Database() const {
  const auto database = std::const_pointer_cast<Object>(database_.lock());
  if (!database) throw NilObjectException(QStringLiteral("The database of the records is closed"));
  return static_cast<SqlDatabase&>(*database);
}

void RecordSet::Edit() {
  SqlDatabase& database = Database();
  rows_->Assigned.clear();
  rows_->Editing = rows_->CanEdit();
  if (rows_->Editing)
    database.Fail(0, {});
  else
    database.Fail(SQLITE_MISUSE, AtEnd() ? QStringLiteral("There is no record to edit")
                                         : QStringLiteral("These records can't be edited"));
}

void RecordSet::Update() {
  SqlDatabase& database = Database();
  if (!rows_->Editing) {
    database.Fail(SQLITE_MISUSE, QStringLiteral("No record is being edited"));
    return;
  }
  rows_->Editing = false;
  QStringList columns;
  Values values;
  for (const auto& [column, value] : rows_->Assigned) {
    columns.append('"' + rows_->Columns[static_cast<size_t>(column)].Source + QLatin1String("\" = ?"));
    values.push_back(value);
  }
  if (columns.isEmpty()) {
    database.Fail(0, {});
    return;
  }
  values.push_back(rows_->RowId());
  database.SQLExecute(QStringLiteral("UPDATE \"%1\" SET %2 WHERE rowid = ?").arg(rows_->Table, columns.join(',')),
                      values);
  if (database.Error()) return;
  if (sqlite3_changes(database.handle_) == 0) {
    database.Fail(SQLITE_NOTFOUND, QStringLiteral("The record doesn't exist any more"));
    return;
  }
  rows_->Accept();
}

void RecordSet::Delete() {
  SqlDatabase& database = Database();
  rows_->Editing = false;
  if (!rows_->CanEdit())
    database.Fail(SQLITE_MISUSE, QStringLiteral("There is no record to delete"));
  else
    database.SQLExecute(QStringLiteral("DELETE FROM \"%1\" WHERE rowid = ?").arg(rows_->Table), {rows_->RowId()});
}

bool RecordSet::FieldValue::IsNull() const {
  return rows_.rows_->Read(column_).Kind == SQLITE_NULL;
}

QString RecordSet::FieldValue::Text() const {
  return rows_.rows_->Read(column_).Text();
}

QByteArray RecordSet::FieldValue::Bytes() const {
  return rows_.rows_->Read(column_).Bytes();
}

int64_t RecordSet::FieldValue::Integer() const {
  return rows_.rows_->Read(column_).Integer();
}

double RecordSet::FieldValue::Double() const {
  return rows_.rows_->Read(column_).Double();
}

Currency RecordSet::FieldValue::Money() const {
  return Currency(Double());
}

bool RecordSet::FieldValue::Boolean() const {
  return Value().Boolean();
}

Date RecordSet::FieldValue::DateValue() const {
  return rows_.rows_->Read(column_).DateValue();
}

Variant RecordSet::FieldValue::Value() const {
  return rows_.rows_->Read(column_).Value();
}

void RecordSet::FieldValue::Set(const Variant& value) {
  if (rows_.rows_->Editing) rows_.rows_->Assigned[column_] = value;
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
    run.emplace(handle_, QString(statement).insert(start.capturedEnd(), QLatin1String("rowid, ")));
    // Where all columns are computed nothing can be edited, and without the number SQLite counts much faster.
    for (int i = 1; run->Result() == SQLITE_OK && i < sqlite3_column_count(run->Get()); ++i)
      if (sqlite3_column_origin_name(run->Get(), i))
        rows->Table = QString::fromUtf8(sqlite3_column_table_name(run->Get(), 0));
  }
  const int first = rows->Table.isEmpty() ? 0 : 1;
  if (first == 0) run.emplace(handle_, statement);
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
