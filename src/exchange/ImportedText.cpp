#include "exchange/ImportedText.h"

#include <QRegularExpression>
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
    QChar before;
    for (const QChar c : amount) {
      const bool isMinus = c == u'\u2212' || c.category() == QChar::Punctuation_Dash;
      const bool standsForDecimals = !Text.isEmpty() && (IsMark(Text.back()) || before == u'/');  // "50,--" and "50/-"
      const bool endsWord = before.isLetter() || before == u'/';  // a full stop behind "kr" or "S/" is no mark
      if (isMinus && !standsForDecimals) Negative = true;
      if ((c >= u'0' && c <= u'9') || (!endsWord && (c == u'.' || c == u','))) Text += static_cast<char>(c.unicode());
      before = c;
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

bool IsInYear(int64_t month, int64_t day) {
  return month >= 1 && month <= 12 && day >= 1 && day <= 31;
}

// "Jan", "January", and as the user's language has it; 0 for any other word.
int64_t MonthNamed(const QString& word) {
  constexpr qsizetype Shortest = 3;
  for (const QLocale& locale : {QLocale::c(), QLocale()})
    for (const auto length : {QLocale::LongFormat, QLocale::ShortFormat})
      for (int month = 1; month <= 12; ++month)
        if (word.size() >= Shortest && locale.monthName(month, length).startsWith(word, Qt::CaseInsensitive))
          return month;
  return 0;
}

using Numbers = std::array<int64_t, 3>;
constexpr int64_t HighestNumber = 9999;

// The month between the two other numbers, wherever it stands. None when no month is named: "mar. 02/02/2016" is a
// Tuesday, and so is "mar. 2 févr. 2016", where the month comes later.
std::optional<Numbers> NumbersAroundMonth(const QString& date) {
  static const QRegularExpression numbersAlone("\\d[./-]\\d+[./-]\\d");
  if (date.contains(numbersAlone)) return {};
  static const QRegularExpression part("(\\d+)|\\p{L}+");
  Numbers numbers{};
  size_t at = 0;
  for (const QRegularExpressionMatch& match : part.globalMatch(date)) {
    if (!match.hasCaptured(1)) {
      if (const int64_t month = MonthNamed(match.captured())) numbers[1] = month;
    } else if (at < numbers.size()) {
      numbers[at] = std::min<int64_t>(match.captured().toLongLong(), HighestNumber);
      at += 2;
    }
  }
  return numbers[1] == 0 ? std::nullopt : std::optional(numbers);
}

// Eight digits in a row: 20160131 or 31012016
std::optional<Numbers> NumbersInRow(const QString& date) {
  static const QRegularExpression row("^\\D*(\\d{8})(?!\\d)");
  const int64_t all = row.match(date).captured(1).toLongLong();
  if (all == 0) return {};
  const int64_t month = all / 100 % 100, day = all % 100;
  return IsInYear(month, day) ? Numbers{all / 10000, month, day}
                              : Numbers{all / 1000000, all / 10000 % 100, all % 10000};
}

// The first three numbers. Blanks belong to them: "1/ 5'98".
Numbers NumbersOf(const QString& date) {
  if (const std::optional<Numbers> inRow = NumbersInRow(date)) return *inRow;
  Numbers numbers{};
  size_t at = 0;
  bool ended = false;
  for (const QChar c : date) {
    if (c.isDigit()) {
      if (!ended) numbers[at] = std::min(numbers[at] * 10 + c.digitValue(), HighestNumber);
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
  if (const std::optional<Numbers> named = NumbersAroundMonth(date)) {
    const auto [first, month, last] = *named;
    return order == DateOrder::YearMonthDay ? DateNumbers{first, month, last} : DateNumbers{last, month, first};
  }
  const auto [first, second, third] = NumbersOf(date);
  if (order == DateOrder::MonthDayYear) return {third, first, second};
  if (order == DateOrder::DayMonthYear) return {third, second, first};
  return {first, second, third};
}

bool IsPossible(const QString& date, DateOrder order) {
  const auto [year, month, day] = Arrange(date, order);
  return IsInYear(month, day);
}

}  // namespace

QString DecodeLine(const QByteArray& line) {
  return Decode(line, GuessEncoding(line));
}

bool HasDigit(const QString& text) {
  return std::any_of(text.begin(), text.end(), [](QChar c) { return c >= u'0' && c <= u'9'; });
}

void RefuseAmount(const QString& amount) {
  constexpr qsizetype MostQuoted = 40;
  throw RuntimeException("The file has an amount that is too large: " + amount.left(MostQuoted));
}

void AmountReader::Learn(const QString& amount) {
  const char mark = Figures(amount).DecimalMark();
  if (mark != 0) mStops += mark == '.' ? 1 : -1;
}

Currency AmountReader::Read(const QString& amount, int64_t decimals) const {
  const Figures figures(amount);
  char mark = figures.DecimalMark();
  if (mark == 0) mark = mStops > 0 ? '.' : mStops < 0 ? ',' : 0;
  const qsizetype last = figures.LastMark();
  const bool hasDecimals = last >= 0 && (mark == 0 ? decimals > 2 : figures.Text[last] == mark);

  QByteArray plain;
  for (qsizetype i = 0; i < figures.Text.size(); ++i)
    if (!IsMark(figures.Text[i])) {
      plain += figures.Text[i];
    } else if (hasDecimals && i == last) {
      plain += '.';
    }
  double value = 0;
  const auto result = std::from_chars(plain.cbegin(), plain.cend(), value);
  if (result.ec == std::errc::result_out_of_range || !Currency::Holds(value)) RefuseAmount(amount);
  return figures.Negative ? -Currency(value) : Currency(value);
}

Currency AmountReader::ReadPrice(const QString& price) const {
  static const QRegularExpression fraction("(\\d+)/(\\d+)$");
  const QRegularExpressionMatch match = fraction.match(price);
  const double divisor = match.captured(2).toDouble();
  if (divisor == 0) return Read(price);
  return Read(price.first(match.capturedStart())) + Currency(match.captured(1).toDouble() / divisor);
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
  return DateOrder::Today;
}

OrderClue ClueIn(const QString& date) {
  const bool monthFirst = IsPossible(date, DateOrder::MonthDayYear),
             dayFirst = IsPossible(date, DateOrder::DayMonthYear);
  if (monthFirst && dayFirst) {
    const bool isSame = ReadDate(date, DateOrder::MonthDayYear) == ReadDate(date, DateOrder::DayMonthYear);
    return isSame ? OrderClue::None : OrderClue::ForUser;
  }
  return monthFirst || dayFirst || IsPossible(date, DateOrder::YearMonthDay) ? OrderClue::Certain : OrderClue::NoDate;
}

}  // namespace ImportExport
