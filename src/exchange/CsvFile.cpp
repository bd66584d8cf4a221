#include "exchange/CsvFile.h"

#include "base/Text.h"
#include "exchange/ImportedDate.h"
#include "exchange/ImportedFile.h"

namespace ImportExport {

namespace {

enum class Quotes { Closed, Open, Stray };

// How a line leaves the quoted text that it begins in. Quotes inside of other texts open nothing: 5" pipe.
Quotes Follow(const QByteArray& line, char delimiter, Quotes quotes) {
  for (qsizetype i = line.indexOf('"'); i >= 0; i = line.indexOf('"', i + 1)) {
    const bool isLast = i + 1 == line.size();
    if (quotes == Quotes::Closed) {
      if (i == 0 || line[i - 1] == delimiter) quotes = Quotes::Open;
    } else if (isLast || line[i + 1] == delimiter) {
      quotes = Quotes::Closed;
    } else if (line[i + 1] == '"') {
      ++i;
    } else {
      return Quotes::Stray;
    }
  }
  return quotes;
}

// Delimiters between quotes belong to the text, the quotes themselves don't. A last one without a partner does nothing.
QStringList SplitFields(const QString& row, QChar delimiter) {
  QStringList fields{{}};
  qsizetype quotes = row.count(u'"') / 2 * 2;
  bool quoted = false;
  for (const QChar c : row) {
    if (c == u'"') {
      quoted = quotes-- > 0 && !quoted;
      if (quoted && fields.back() == "=") fields.back().clear();  // ="0012" keeps a spreadsheet from reading a number
    } else if (c == delimiter && !quoted) {
      fields.emplaceBack();
    } else {
      fields.back() += c;
    }
  }
  return fields;
}

}  // namespace

CsvFile::CsvFile(Ref<TextInputStream> stream, CsvFormat format)
    : mStream(std::move(stream)), mFormat(std::move(format)) {
  GoToStart();
  while (ReadFields()) {
    mAmounts.Learn(Field(mFormat.Columns.Credit));
    mAmounts.Learn(Field(mFormat.Columns.Debit));
  }
}

// Cards write purchases without a sign and payments with one, in the same column or in one of their own. A short table
// can have a few more payments than purchases. Totals don't count.
bool CsvFile::HasSignedCredits() {
  const auto& columns = mFormat.Columns;
  if (columns.Debit == 0 || columns.Debit == columns.Credit || !mFormat.CreditMarker.isEmpty()) return false;
  const bool hasOneColumn = columns.Credit == 0;
  int64_t plain = 0, withMinus = 0;
  GoToStart();
  while (ReadFields()) {
    if (ClueIn(Field(columns.Date)) == OrderClue::NoDate) continue;
    const Currency value = mAmounts.Read(Field(hasOneColumn ? columns.Debit : columns.Credit), Decimals);
    if (value > 0) ++plain;
    if (value < 0) ++withMinus;
  }
  if (!hasOneColumn) return plain == 0;
  return IsCard ? plain + 2 >= withMinus : plain > 0 && plain >= withMinus;
}

void CsvFile::GoToStart() {
  mStream->SetPosition(0);
  mLines.clear();
  for (int64_t row = 1; row < mFormat.StartingRow && !mStream->AtEnd(); ++row) mStream->ReadLine();
}

bool CsvFile::HasLine(size_t ahead) {
  while (mLines.size() <= ahead) {
    const std::optional<QByteArray> line = ReadTextLine(*mStream);
    if (!line) return false;
    mLines.push_back(*line);
  }
  return true;
}

// A quoted text can go on over several lines. One that is never closed ends with its line.
QByteArray CsvFile::ReadRow() {
  constexpr size_t MostLines = 50;
  QByteArray row = mLines.front();
  Quotes quotes = Follow(row, mFormat.Delimiter, Quotes::Closed);
  size_t lines = 1;
  for (; quotes == Quotes::Open && lines < MostLines && HasLine(lines); ++lines) {
    row += ' ' + mLines[lines];
    quotes = Follow(mLines[lines], mFormat.Delimiter, quotes);
  }
  if (quotes != Quotes::Closed) {
    row = mLines.front();
    lines = 1;
  }
  mLines.erase(mLines.begin(), mLines.begin() + static_cast<std::ptrdiff_t>(lines));
  return row;
}

bool CsvFile::ReadFields() {
  if (!HasLine()) return false;
  const QString row = DecodeLine(ReadRow());
  mFields = SplitFields(mFormat.Delimiter == ' ' ? Trim(row) : row, QLatin1Char(mFormat.Delimiter));
  return true;
}

QString CsvFile::Field(int64_t column) const {
  return column < 1 || column > mFields.size() ? QString() : Trim(mFields[column - 1]);
}

// Tables with two columns write "0.00" into the one that doesn't apply.
Currency CsvFile::ReadAmount() const {
  const auto& columns = mFormat.Columns;
  const bool hasMarker = !mFormat.CreditMarker.isEmpty();
  const bool isCredit = hasMarker && Equal(Field(columns.Number), mFormat.CreditMarker);
  Currency amount;
  for (const int64_t column : {columns.Credit, columns.Debit}) {
    const Currency value = mAmounts.Read(Field(column), Decimals);
    const bool isDebit = hasMarker ? !isCredit : column == columns.Debit && columns.Debit != columns.Credit;
    const bool isSignedCredit = value < 0 && mHasSignedCredits && (!isDebit || columns.Credit == 0);
    if (value != Currency()) amount = isSignedCredit || (isDebit && value > 0) ? -value : value;
  }
  return amount;
}

void CsvFile::ForEachRow(const std::function<bool(const Row&)>& use) {
  const auto& columns = mFormat.Columns;
  mHasSignedCredits = HasSignedCredits();
  GoToStart();
  while (ReadFields()) {
    const Row row{Field(columns.Date), Field(columns.Number),   Field(columns.Payee),
                  Field(columns.Memo), Field(columns.Category), ReadAmount()};
    const bool isCounted = HasDigit(Field(columns.Debit)) || HasDigit(Field(columns.Credit)) || HasDigit(row.Number);
    if (isCounted && (HasDigit(row.Date) || row.Amount != Currency()) && !use(row)) return;
  }
}

}  // namespace ImportExport
