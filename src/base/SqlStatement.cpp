/*
 * Carries values between Variant and SQLite and runs prepared statements. A statement keeps the
 * first error of preparing or binding, and Step answers it instead of running, so callers can
 * check the last result alone. StoredValue holds one value under its SQLite kind: made from a
 * Variant it is bound, made from a column it is converted on request.
 */
#include "base/SqlStatement.h"

#include "base/Number.h"
#include "base/Text.h"

// Only the first statement in the text is compiled; rest, which points behind it, is not used.
SqlStatement::SqlStatement(sqlite3* connection, const QString& text) {
  const QByteArray bytes = text.toUtf8();
  const char* rest = nullptr;
  mResult = sqlite3_prepare_v2(connection, bytes.constData(), static_cast<int>(bytes.size()), &mStatement, &rest);
}

// Places count from 1, so values[0] goes to the first "?". The first failure ends the loop, one
// value too many gives SQLITE_RANGE, and places without a value are NULL.
int SqlStatement::Bind(const Values& values) {
  for (size_t i = 0; mResult == SQLITE_OK && i < values.size(); ++i)
    mResult = StoredValue(values[i]).BindTo(mStatement, static_cast<int>(i) + 1);
  return mResult;
}

int SqlStatement::Finish() {
  int result = Step();
  while (result == SQLITE_ROW) result = Step();
  return result;
}

StoredValue::StoredValue(const Variant& value) {
  if (value.IsNone()) return;
  if (value.IsInteger() || value.IsBoolean()) {
    Kind = SQLITE_INTEGER;
    Whole = value.Integer();
  } else if (value.IsDouble() || value.IsCurrency()) {
    Kind = SQLITE_FLOAT;
    Real = value.Double();
  } else {
    Kind = SQLITE_TEXT;
    Characters = value.Bytes();
  }
}

StoredValue::StoredValue(sqlite3_stmt* statement, int column) : Kind(sqlite3_column_type(statement, column)) {
  if (Kind == SQLITE_INTEGER)
    Whole = sqlite3_column_int64(statement, column);
  else if (Kind == SQLITE_FLOAT)
    Real = sqlite3_column_double(statement, column);
  else if (Kind != SQLITE_NULL)
    Characters = QByteArray::fromRawData(static_cast<const char*>(sqlite3_column_blob(statement, column)),
                                         sqlite3_column_bytes(statement, column));
}

int StoredValue::BindTo(sqlite3_stmt* statement, int place) const {
  if (Kind == SQLITE_INTEGER) return sqlite3_bind_int64(statement, place, Whole);
  if (Kind == SQLITE_FLOAT) return sqlite3_bind_double(statement, place, Real);
  if (Kind == SQLITE_NULL) return sqlite3_bind_null(statement, place);
  // SQLite copies the characters, since Bind's StoredValue is gone before the statement runs.
  return sqlite3_bind_text(statement, place, Characters.constData(), static_cast<int>(Characters.size()),
                           SQLITE_TRANSIENT);
}

QString StoredValue::Text() const {
  if (Kind == SQLITE_INTEGER) return QString::number(Whole);
  if (Kind == SQLITE_FLOAT) return ToPlainText(Real);
  return Kind == SQLITE_NULL ? QString() : DecodeField(Characters);
}

QByteArray StoredValue::Bytes() const {
  // Copies the characters, which may lie in the statement's memory, so the result outlasts the
  // next step.
  return IsText() ? QByteArray(Characters.constData(), Characters.size()) : Text().toUtf8();
}

int64_t StoredValue::Integer() const {
  // Text is read as a number; NULL falls through to Whole, which is still 0.
  return IsText() ? IntegerVal(Text()) : Kind == SQLITE_FLOAT ? ToInteger(Real) : Whole;
}

double StoredValue::Double() const {
  return IsText() ? Val(Text()) : Kind == SQLITE_FLOAT ? Real : static_cast<double>(Whole);
}

Date StoredValue::DateValue() const {
  // Dates are stored as text, so numbers and NULL give no date.
  return IsText() ? Date::FromSql(QString::fromLatin1(Characters)) : Date::None();
}

Variant StoredValue::Value() const {
  if (Kind == SQLITE_INTEGER) return Whole;
  if (Kind == SQLITE_FLOAT) return Real;
  if (Kind == SQLITE_NULL) return {};
  // Blobs and text that is not valid UTF-8 stay bytes, so nothing is lost by decoding.
  return Kind == SQLITE_TEXT && QByteArrayView(Characters).isValidUtf8() ? Variant(QString::fromUtf8(Characters))
                                                                         : Variant(Bytes());
}
