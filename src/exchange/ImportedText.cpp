#include "exchange/ImportedText.h"

#include <charconv>

#include "base/Encoding.h"
#include "base/Exceptions.h"

namespace ImportExport {

namespace {

bool IsMark(char c) {
  return c == '.' || c == ',';
}

// The digits and marks of an amount, and whether it is below zero.
struct Figures {
  QByteArray Text;
  bool Negative = false;

  explicit Figures(const QString& amount) {
    bool inWord = false;  // a full stop behind "kr" or "Fr" is no mark
    for (const QChar c : amount) {
      if (c == u'-' || c == u'\u2212') Negative = true;
      if ((c >= u'0' && c <= u'9') || (!inWord && (c == u'.' || c == u','))) Text += static_cast<char>(c.unicode());
      inWord = c.isLetter();
    }
  }

  // The place of the last mark; -1 without one.
  qsizetype LastMark() const { return std::max(Text.lastIndexOf('.'), Text.lastIndexOf(',')); }

  // The decimal mark that the amount shows beyond doubt; 0 when it shows none.
  char DecimalMark() const {
    const qsizetype last = LastMark();
    if (last < 0) return 0;
    const char mark = Text[last], other = mark == '.' ? ',' : '.';
    if (Text.count(mark) > 1) return other;  // it groups thousands
    const bool canGroup = Text.size() - last == 4 && last >= 1 && last <= 3 && Text[0] != '0';
    return Text.contains(other) || !canGroup ? mark : 0;
  }
};

// Years that were written short belong to the hundred up to the next one.
int64_t FullYear(int64_t year) {
  if (year > 999) return year;
  return year + (Date().Year() - 1999 < year ? 1900 : 2000);
}

// The first three numbers. Blanks belong to them: "1/ 5'98".
std::array<int64_t, 3> NumbersOf(const QString& date) {
  constexpr int64_t Highest = 9999;
  std::array<int64_t, 3> numbers{};
  size_t at = 0;
  bool ended = false;
  for (const QChar c : date) {
    if (c.isDigit()) {
      if (!ended) numbers[at] = std::min(numbers[at] * 10 + c.digitValue(), Highest);
    } else if (c == u' ') {
      ended = numbers[at] != 0;
    } else {
      if (++at == numbers.size()) break;
      ended = false;
    }
  }
  return numbers;
}

struct DateNumbers {
  int64_t Year, Month, Day;
};

DateNumbers Arrange(const QString& date, DateOrder order) {
  const auto [first, second, third] = NumbersOf(date);
  if (order == DateOrder::MonthDayYear) return {third, first, second};
  if (order == DateOrder::DayMonthYear) return {third, second, first};
  return {first, second, third};
}

bool IsPossible(const QString& date, DateOrder order) {
  const auto [year, month, day] = Arrange(date, order);
  return month >= 1 && month <= 12 && day >= 1 && day <= 31;
}

}  // namespace

QString DecodeLine(const QByteArray& line) {
  return Decode(line, GuessEncoding(line));
}

bool HasDigit(const QString& text) {
  return std::any_of(text.begin(), text.end(), [](QChar c) { return c >= u'0' && c <= u'9'; });
}

void AmountReader::Learn(const QString& amount) {
  const char mark = Figures(amount).DecimalMark();
  if (mark != 0) mStops += mark == '.' ? 1 : -1;
}

Currency AmountReader::Read(const QString& amount) const {
  const Figures figures(amount);
  char mark = figures.DecimalMark();
  if (mark == 0) mark = mStops > 0 ? '.' : mStops < 0 ? ',' : 0;
  const qsizetype last = figures.LastMark();
  const bool hasDecimals = last >= 0 && (mark == 0 || figures.Text[last] == mark);

  QByteArray plain;
  for (qsizetype i = 0; i < figures.Text.size(); ++i)
    if (!IsMark(figures.Text[i])) {
      plain += figures.Text[i];
    } else if (hasDecimals && i == last) {
      plain += '.';
    }
  double value = 0;
  const auto result = std::from_chars(plain.cbegin(), plain.cend(), value);
  if (result.ec == std::errc::result_out_of_range || !Currency::Holds(value))
    throw RuntimeException("The file has an amount that is too large: " + amount);
  return figures.Negative ? -Currency(value) : Currency(value);
}

Date ReadDate(const QString& date, DateOrder order) {
  const auto [year, month, day] = Arrange(date, order);
  const bool hasDate = year != 0 || month != 0 || day != 0;
  if (hasDate && order != DateOrder::Today) return Date(FullYear(year), month, day);
  Date today;
  today.SetMidnight();
  return today;
}

DateOrder LikelyOrder(const QString& date, DateOrder usual) {
  for (const DateOrder order : {usual, DateOrder::MonthDayYear, DateOrder::DayMonthYear, DateOrder::YearMonthDay})
    if (IsPossible(date, order)) return order;
  return usual;
}

OrderClue ClueIn(const QString& date) {
  const bool monthFirst = IsPossible(date, DateOrder::MonthDayYear),
             dayFirst = IsPossible(date, DateOrder::DayMonthYear);
  if (monthFirst && dayFirst) {
    const bool isSame = ReadDate(date, DateOrder::MonthDayYear) == ReadDate(date, DateOrder::DayMonthYear);
    return isSame ? OrderClue::None : OrderClue::ForUser;
  }
  return monthFirst || dayFirst || IsPossible(date, DateOrder::YearMonthDay) ? OrderClue::Certain : OrderClue::None;
}

}  // namespace ImportExport
