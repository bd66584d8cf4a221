#include "exchange/ImportedDate.h"

#include <QRegularExpression>
#include <QSet>

#include "base/Text.h"
#include "exchange/ImportedText.h"

namespace ImportExport {

namespace {

constexpr int64_t NoYear = -1;

// Years that were written short belong to the hundred up to the next one.
int64_t FullYear(int64_t year) {
  if (year > 999) return year;
  return year + (Date().Year() - 1999 < year ? 1900 : 2000);
}

// Banks also list what they book in the next days.
Date LatestDay(int64_t month, int64_t day) {
  constexpr int64_t DaysAhead = 7;
  Date last;
  last.SetDay(last.Day() + DaysAhead);
  const Date latest(last.Year(), month, day);
  return latest > last ? Date(last.Year() - 1, month, day) : latest;
}

bool IsInYear(int64_t month, int64_t day) {
  return month >= 1 && month <= 12 && day >= 1 && day <= 31;
}

// Nor with the Turkish i that has no dot: "KASIM" is Kasım.
QString WithoutAccents(const QString& text) {
  QString plain = text.normalized(QString::NormalizationForm_D);
  return plain.removeIf([](QChar c) { return c.isMark(); }).replace(u'ı', u'i');
}

// The number of the name that begins with a word, in English or the user's language: 2 for "FEV" where one writes
// février. 0 for any other word.
int64_t FindName(const QString& word, int count, QString (QLocale::*nameOf)(int, QLocale::FormatType) const) {
  constexpr qsizetype Shortest = 3;
  if (word.size() < Shortest) return 0;
  const QString plain = WithoutAccents(word);
  for (const QLocale& locale : {QLocale::c(), QLocale()})
    for (const auto length : {QLocale::LongFormat, QLocale::ShortFormat})
      for (int number = 1; number <= count; ++number)
        if (WithoutAccents((locale.*nameOf)(number, length)).startsWith(plain, Qt::CaseInsensitive)) return number;
  return 0;
}

int64_t MonthNamed(const QString& word) {
  constexpr int64_t March = 3;
  if (Equal(word, "Mrz")) return March;  // German tables write it so
  const int64_t month = FindName(word, 12, &QLocale::monthName);
  return month != 0 ? month : FindName(word, 12, &QLocale::standaloneMonthName);  // "5 мая", but also "5 май"
}

// Many have an English desktop and a bank that writes weekdays in its own language: "Fr 29.01.2016".
bool IsWeekday(const QString& word) {
  static const QSet<QString> names = [] {
    QString all = "le el den";  // "Le 5 janvier"
    for (const QLocale& locale :
         QLocale::matchingLocales(QLocale::AnyLanguage, QLocale::AnyScript, QLocale::AnyTerritory))
      for (const auto length : {QLocale::LongFormat, QLocale::ShortFormat})
        for (int day = 1; day <= 7; ++day) all += ' ' + locale.dayName(day, length);
    const QStringList words = WithoutAccents(all).toLower().split(QRegularExpression("\\P{L}+"));
    return QSet(words.begin(), words.end()) - QSet<QString>{"al", "per"};  // "per 31.12." stands before a balance
  }();
  return FindName(word, 7, &QLocale::dayName) != 0 || names.contains(WithoutAccents(word).toLower());
}

// Before the numbers of a date only its month and weekday can stand. Other words belong to a total: "Balance as of 31
// Jan 2016".
bool IsInSentence(const QString& date) {
  static const QRegularExpression start("^\\D*"), word("\\p{L}+");
  for (const QRegularExpressionMatch& match : word.globalMatch(start.match(date).captured()))
    if (MonthNamed(match.captured()) == 0 && !IsWeekday(match.captured())) return true;
  return false;
}

using Numbers = std::array<int64_t, 3>;

// The month between the two other numbers, wherever it stands. None when no month is named: "mar. 02/02/2016" is a
// Tuesday, and so is "mar. 2 févr. 2016", where the month comes later.
std::optional<Numbers> NumbersAroundMonth(const QString& date) {
  static const QRegularExpression numbersAlone("^\\D*\\d+[./-]\\d\\d?[./ -]\\d");
  if (date.contains(numbersAlone)) return {};
  static const QRegularExpression part("(?<!\\d)(\\d{1,4})(?!\\d)|\\p{L}+");
  Numbers numbers{0, 0, NoYear};
  size_t at = 0;
  for (const QRegularExpressionMatch& match : part.globalMatch(date)) {
    if (!match.hasCaptured(1)) {
      if (const int64_t month = MonthNamed(match.captured())) numbers[1] = month;
    } else if (at < numbers.size()) {
      numbers[at] = match.captured().toLongLong();
      at += 2;
    }
  }
  return numbers[1] == 0 ? std::nullopt : std::optional(numbers);
}

// Eight digits in a row, also before a time: 20160131, 31012016, 20160131120000
std::optional<Numbers> NumbersInRow(const QString& date) {
  static const QRegularExpression row("^\\D*(\\d{8})(\\d{4}|\\d{6})?(?!\\d)");
  const int64_t all = row.match(date).captured(1).toLongLong();
  if (all == 0) return {};
  const int64_t month = all / 100 % 100, day = all % 100;
  return IsInYear(month, day) ? Numbers{all / 10000, month, day}
                              : Numbers{all / 1000000, all / 10000 % 100, all % 10000};
}

// Three numbers between any marks, blanks and letters without a case, such as "1/ 5'98", 2016年1月31日, or "1/31/116"
// of a program that counts from 1900; the year can be missing. The balance of a total is no date: "25.10", or
// 1,23,456.78 in rupees.
std::optional<Numbers> NumbersAlone(const QString& date) {
  static const QRegularExpression thousands(",\\d{3}(?!\\d)");
  static const QRegularExpression whole("^\\D*(\\d\\d?|\\d{4})[^\\d\\p{L&}]+(\\d\\d?)[^\\d\\p{L&}]+(\\d{1,4})(?!\\d)");
  static const QRegularExpression withoutYear("^\\D*(\\d\\d?)(?:[/月-]|\\. ?(?=\\d+ ?[.:]))(\\d\\d?)\\D*$");
  if (date.contains(thousands)) return {};
  QRegularExpressionMatch match = whole.match(date);
  if (!match.hasMatch()) match = withoutYear.match(date);
  if (!match.hasMatch()) return {};
  return Numbers{match.captured(1).toLongLong(), match.captured(2).toLongLong(),
                 match.hasCaptured(3) ? match.captured(3).toLongLong() : NoYear};
}

// Hours could pass for a day or a year: "31.01. 10:30". The colon stays, since "31.01" alone could be an amount.
QString WithoutTime(QString date) {
  static const QRegularExpression time("(?<!\\d)\\d\\d?:\\d\\d(:\\d\\d([.,]\\d+)?)?(?![\\d:])");
  return date.contains(u':') ? date.replace(time, ":") : date;
}

// What a file has for a date, read once and then in any order.
class WrittenDate {
 public:
  explicit WrittenDate(const QString& text) {
    const QString date = WithoutTime(text);
    if (!HasDigit(date) || IsInSentence(date)) return;
    mNumbers = NumbersAroundMonth(date);
    mHasMonthName = mNumbers.has_value();
    if (!mNumbers) mNumbers = NumbersInRow(date);
    if (!mNumbers) mNumbers = NumbersAlone(date);
    if (mNumbers == Numbers{}) mNumbers.reset();  // 00.00.0000
  }

  bool IsPossible(DateOrder order) const {
    const auto [year, month, day] = Arrange(order);
    return IsInYear(month, day);
  }
  // None without any numbers.
  Date Read(DateOrder order) const {
    const auto [year, month, day] = Arrange(order);
    if (!mNumbers) return Date::None();
    return year == NoYear ? LatestDay(month, day) : Date(FullYear(year), month, day);
  }

 private:
  struct Day {
    int64_t Year, Month, Day;
  };
  Day Arrange(DateOrder order) const {
    const auto [first, second, third] = mNumbers.value_or(Numbers{});
    if (order == DateOrder::YearMonthDay && third != NoYear) return {first, second, third};
    const bool isMonthFirst = order != DateOrder::DayMonthYear && !mHasMonthName;
    return isMonthFirst ? Day{third, first, second} : Day{third, second, first};
  }

  std::optional<Numbers> mNumbers;
  bool mHasMonthName = false;
};

}  // namespace

Date ReadDate(const QString& date, DateOrder order) {
  const Date day = order == DateOrder::Today ? Date::None() : WrittenDate(date).Read(order);
  return day ? day : Date().AtMidnight();
}

bool HasUnknownMonth(const QString& date) {
  static const QRegularExpression first("^\\p{L}{3}\\.? \\d+, ?\\d{4}"), between("\\d\\D{0,4}\\p{L}{3}\\D*\\d");
  if (ClueIn(date) != OrderClue::NoDate) return false;
  return date.contains(first) || (date.contains(between) && !IsInSentence(date));
}

DateOrder LikelyOrder(const QString& date, DateOrder usual) {
  const WrittenDate written(date);
  for (const DateOrder order : {usual, DateOrder::MonthDayYear, DateOrder::DayMonthYear, DateOrder::YearMonthDay})
    if (written.IsPossible(order)) return order;
  return DateOrder::Today;
}

OrderClue ClueIn(const QString& date) {
  const WrittenDate written(date);
  const bool monthFirst = written.IsPossible(DateOrder::MonthDayYear),
             dayFirst = written.IsPossible(DateOrder::DayMonthYear);
  if (monthFirst && dayFirst) {
    const bool isSame = written.Read(DateOrder::MonthDayYear) == written.Read(DateOrder::DayMonthYear);
    return isSame ? OrderClue::None : OrderClue::ForUser;
  }
  return monthFirst || dayFirst || written.IsPossible(DateOrder::YearMonthDay) ? OrderClue::Certain : OrderClue::NoDate;
}

}  // namespace ImportExport
