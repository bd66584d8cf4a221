/*
 * Runs a SELECT to its end, keeps all its rows in memory, and moves through them and edits them.
 * SQLSelect packs each row with Rows::Add and hands the finished Rows to a RecordSet; fields then
 * decode their value with Rows::Read when asked. Edit opens a set of assignments, Set fills it,
 * and Update writes it to the table by rowid. The packed bytes stay as they were read: updated
 * values lie over them in Written. Moving to another record drops an edit that wasn't updated.
 */
#include "framework/SqlStatement.h"
#include "framework/Text.h"

#include <QRegularExpression>

#include <array>
#include <cstring>

// The values of all rows, one behind the other in big blocks: a tag for each value, then its bytes. A row of the
// register takes about a hundred bytes.
struct RecordSet::Rows {
  struct Column {
    QString Name;
    QString Source;  // the table's column; empty for a computed one
  };
  std::vector<Column> Columns;
  QString Table;  // empty when the rows can't be edited
  // The rowid of each row, in step with Starts. Filled only when Table is set.
  std::vector<int64_t> Ids;
  // The first tag of each row. The blocks themselves don't move when blocks_ grows, so these
  // pointers stay valid.
  std::vector<const char*> Starts;
  size_t Position = 0;

  void Add(sqlite3_stmt* statement, int first);
  StoredValue Read(int column);
  int ColumnOf(QAnyStringView name);

  bool AtEnd() const { return Position >= Starts.size(); }
  bool CanEdit() const { return !Table.isEmpty() && !AtEnd(); }

  bool Editing = false;
  std::map<int, Variant> Assigned;                    // since Edit
  std::map<std::pair<size_t, int>, Variant> Written;  // by Update, in place of the first values

 private:
  // Read looks up sizes by these numbers, so a new tag needs its place in Sizes as well.
  enum Tag : char { Null, Byte, Whole, Real, ShortText, Text, Blob };
  char* Room(size_t size);

  std::vector<std::unique_ptr<char[]>> blocks_;
  char* free_ = nullptr;
  size_t left_ = 0;

  std::vector<const char*> values_;  // of the row read last
  size_t valuesRow_ = SIZE_MAX;
  std::array<int, 64> guesses_{};  // columns found last, by the place of their names in memory
};

char* RecordSet::Rows::Room(size_t size) {
  if (size > left_) {
    // Blocks grow from 1 KB over 4, 16 and 64 to 256 KB, so a small result takes little memory. A
    // row that is larger gets a block of its own size. What was left of the block before stays
    // unused.
    left_ = std::max(size, size_t(1) << std::min<size_t>(10 + 2 * blocks_.size(), 18));
    blocks_.push_back(std::make_unique_for_overwrite<char[]>(left_));
    free_ = blocks_.back().get();
  }
  left_ -= size;
  return std::exchange(free_, free_ + size);
}

void RecordSet::Rows::Add(sqlite3_stmt* statement, int first) {
  const int count = sqlite3_column_count(statement);
  size_t size = 0;
  for (int i = first; i < count; ++i) {
    const int kind = sqlite3_column_type(statement, i);
    // An upper bound, as the short forms are chosen only below. For 5, NULL and "Bank" it is 9 + 9
    // + 9 = 27 bytes; 2 + 1 + 6 = 9 get written, and the end of Add gives the other 18 back.
    size += 1 + (kind == SQLITE_TEXT || kind == SQLITE_BLOB ? 4 + sqlite3_column_bytes(statement, i) : 8);
  }
  char* to = Room(size);
  Starts.push_back(to);
  const auto put = [&to](Tag tag, const void* value, size_t length) {
    *to++ = tag;
    std::memcpy(to, value, length);
    to += length;
  };
  for (int i = first; i < count; ++i) {
    switch (sqlite3_column_type(statement, i)) {
      case SQLITE_INTEGER: {
        const int64_t value = sqlite3_column_int64(statement, i);
        // -128 to 127 fit into one byte. 200 would turn into -56, differs, and is stored in eight.
        const auto small = static_cast<signed char>(value);
        if (small == value)
          put(Byte, &small, 1);
        else
          put(Whole, &value, sizeof value);
        break;
      }
      case SQLITE_FLOAT: {
        const double value = sqlite3_column_double(statement, i);
        put(Real, &value, sizeof value);
        break;
      }
      case SQLITE_NULL:
        *to++ = Null;
        break;
      default: {
        const void* bytes = sqlite3_column_blob(statement, i);
        const auto length = static_cast<uint32_t>(sqlite3_column_bytes(statement, i));
        const auto small = static_cast<unsigned char>(length);
        if (sqlite3_column_type(statement, i) == SQLITE_BLOB)
          put(Blob, &length, sizeof length);
        else if (small == length)
          put(ShortText, &small, 1);
        else
          put(Text, &length, sizeof length);
        // SQLite gives a null pointer for an empty blob, which memcpy must not get even for no
        // bytes.
        if (length > 0) std::memcpy(to, bytes, length);
        to += length;
      }
    }
  }
  // Room has moved free_ to the end of the reserved bytes, so the difference is what this row
  // didn't need.
  left_ += static_cast<size_t>(free_ - to);
  free_ = to;
}

// The newest value wins: one assigned in the running edit, then one written by Update, then the
// one first read. Past the end the result is the same as for a stored NULL.
StoredValue RecordSet::Rows::Read(int column) {
  StoredValue value;
  if (AtEnd()) return value;
  if (Editing)
    if (const auto assigned = Assigned.find(column); assigned != Assigned.end()) return StoredValue(assigned->second);
  if (!Written.empty())
    if (const auto written = Written.find({Position, column}); written != Written.end())
      return StoredValue(written->second);

  // Values differ in length, so the place of one is known only after walking over those before it.
  // The walk is done once for each row, and further fields of the row go straight to theirs.
  if (valuesRow_ != Position) {
    values_.clear();
    const char* at = Starts[Position];
    for (size_t i = 0; i < Columns.size(); ++i) {
      values_.push_back(at);
      const Tag tag = static_cast<Tag>(*at++);
      uint32_t length = 0;
      if (tag == ShortText) length = static_cast<unsigned char>(*at);
      if (tag == Text || tag == Blob) std::memcpy(&length, at, sizeof length);
      // Bytes behind the tag, without the text itself. "Bank" as ShortText moves on by 1 + 4.
      constexpr size_t Sizes[] = {0, 1, 8, 8, 1, 4, 4};
      at += Sizes[tag] + length;
    }
    valuesRow_ = Position;
  }

  const char* at = values_[static_cast<size_t>(column)];
  const Tag tag = static_cast<Tag>(*at++);
  uint32_t length = 0;
  switch (tag) {
    case Null:
      return value;
    case Byte:
      value.Kind = SQLITE_INTEGER;
      value.Whole = static_cast<signed char>(*at);
      return value;
    case Whole:
      value.Kind = SQLITE_INTEGER;
      std::memcpy(&value.Whole, at, sizeof value.Whole);
      return value;
    case Real:
      value.Kind = SQLITE_FLOAT;
      std::memcpy(&value.Real, at, sizeof value.Real);
      return value;
    case ShortText:
      length = static_cast<unsigned char>(*at++);
      break;
    case Text:
    case Blob:
      std::memcpy(&length, at, sizeof length);
      at += sizeof length;
  }
  value.Kind = tag == Blob ? SQLITE_BLOB : SQLITE_TEXT;
  // The bytes aren't copied but stay in the block, so the value must not be used once Close or the
  // destructor has freed these Rows.
  value.Characters = QByteArray::fromRawData(at, length);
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
  // The guess is checked, so names that share a slot cost a search but never give a wrong column.
  // Of several columns with the same name the first is found.
  if (guess < count && matches(guess)) return guess;
  for (int column = 0; column < count; ++column)
    if (matches(column)) return guess = column;
  throw OutOfBoundsException(QStringLiteral("There is no field %1").arg(name.toString()));
}

RecordSet::RecordSet(const SqlDatabase& database, std::unique_ptr<Rows> rows)
    : database_(database.weak_from_this()), rows_(std::move(rows)) {}

RecordSet::~RecordSet() = default;

int64_t RecordSet::RecordCount() const {
  return static_cast<int64_t>(rows_->Starts.size());
}

bool RecordSet::AtEnd() const {
  return rows_->AtEnd();
}

void RecordSet::MoveNext() {
  rows_->Editing = false;
  if (!AtEnd()) ++rows_->Position;
}

void RecordSet::MoveFirst() {
  rows_->Editing = false;
  rows_->Position = 0;
}

// The columns are kept, so fields can still be named and counted; there are no rows, so they read
// as NULL. Without a Table nothing can be edited either.
void RecordSet::Close() {
  auto empty = std::make_unique<Rows>();
  empty->Columns = std::move(rows_->Columns);
  rows_ = std::move(empty);
}

// The value holds the record set and a column, not a row: taken before a loop, it follows
// MoveNext.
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

// Edit, Update and Delete come here first and raise the exception once the database is gone.
// Reading and moving don't need it.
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
  // The edit is over whatever happens next; after a failure the program has to call Edit again.
  rows_->Editing = false;
  QStringList columns;
  Values values;
  // Columns and values are gathered in one pass, so each "?" meets its own value, and the rowid
  // comes last. Two assignments may give UPDATE "Items" SET "Name" = ?,"Price" = ? WHERE rowid =
  // ?. The table's column name is used, as the field may have an alias.
  for (const auto& [column, value] : rows_->Assigned) {
    columns.append('"' + rows_->Columns[static_cast<size_t>(column)].Source + QLatin1String("\" = ?"));
    values.push_back(value);
  }
  if (columns.isEmpty()) {
    database.Fail(0, {});
    return;
  }
  values.push_back(rows_->Ids[rows_->Position]);
  database.SQLExecute(QStringLiteral("UPDATE \"%1\" SET %2 WHERE rowid = ?").arg(rows_->Table, columns.join(',')),
                      values);
  if (database.Error()) return;
  // An UPDATE that finds no row is no error for SQLite; the row was deleted after it had been
  // read.
  if (sqlite3_changes(database.handle_) == 0) {
    database.Fail(SQLITE_NOTFOUND, QStringLiteral("The record doesn't exist any more"));
    return;
  }
  // Only now, so that after a failure the record shows its former values again.
  for (auto& [column, value] : rows_->Assigned) rows_->Written[{rows_->Position, column}] = std::move(value);
}

// Deletes from the table only. The row stays in this set, still counted and readable.
void RecordSet::Delete() {
  SqlDatabase& database = Database();
  rows_->Editing = false;
  if (!rows_->CanEdit())
    database.Fail(SQLITE_MISUSE, QStringLiteral("There is no record to delete"));
  else
    database.SQLExecute(QStringLiteral("DELETE FROM \"%1\" WHERE rowid = ?").arg(rows_->Table),
                        {rows_->Ids[rows_->Position]});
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
  // Without Edit the assignment is dropped silently.
  if (rows_.rows_->Editing) rows_.rows_->Assigned[column_] = value;
}

Ref<RecordSet> SqlDatabase::SQLSelect(const QString& statement, const Values& values) {
  if (!IsOpen()) return {};
  auto rows = std::make_unique<RecordSet::Rows>();

  // With the row's own number in front, the rows of a single table can be edited whatever columns are asked for. Joins
  // and sets of several selects have no such number, and one that sorts by a column's place would sort by another.
  static const QRegularExpression Select(QStringLiteral(R"(^\s*SELECT\s)"), QRegularExpression::CaseInsensitiveOption);
  static const QRegularExpression Literals(QStringLiteral("'[^']*'"));
  // Finds "ORDER BY 2" and "ORDER BY Name, 2". It stops at LIMIT, as the 10 of "ORDER BY Name
  // LIMIT 5, 10" is no column. Literals are removed first, since their text could look the same.
  static const QRegularExpression ByPlace(QStringLiteral(R"(\bBY\s+(?:(?:(?!\bLIMIT\b)[^()])*,\s*)?\d)"),
                                          QRegularExpression::CaseInsensitiveOption);
  const auto start = Select.match(statement);
  std::optional<SqlStatement> run;
  if (start.hasMatch() && !ByPlace.match(QString(statement).remove(Literals)).hasMatch()) {
    // "SELECT Name FROM Items" becomes "SELECT rowid, Name FROM Items". "SELECT DISTINCT Name"
    // becomes invalid, leaves Table empty, and runs unchanged below.
    run.emplace(handle_, QString(statement).insert(start.capturedEnd(), QLatin1String("rowid, ")));
    if (run->Result() == SQLITE_OK) rows->Table = QString::fromUtf8(sqlite3_column_table_name(run->Get(), 0));
  }
  const int first = rows->Table.isEmpty() ? 0 : 1;
  if (first == 0) run.emplace(handle_, statement);
  run->Bind(values);

  int result = run->Step();
  // Asked after the first step, because SQLite may prepare the statement again in it when the
  // schema has changed. The columns are there even when no row is.
  const int count = sqlite3_column_count(run->Get());
  for (int i = first; i < count; ++i)
    rows->Columns.push_back({QString::fromUtf8(sqlite3_column_name(run->Get(), i)),
                             QString::fromUtf8(sqlite3_column_origin_name(run->Get(), i))});
  for (; result == SQLITE_ROW; result = run->Step()) {
    rows->Add(run->Get(), first);
    if (first == 1) rows->Ids.push_back(sqlite3_column_int64(run->Get(), 0));
  }
  return Note(result) ? Make<RecordSet>(*this, std::move(rows)) : Ref<RecordSet>();
}
