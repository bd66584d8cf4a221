/*
 * Keeps a date as one count of seconds since the start of year 1, and works out year, month, day
 * and time from it when asked. Parts go in through Set, which uses DaysTo to carry over values out
 * of range and then limits the moment to the years 1 to 9999. They come out through Calendar or by
 * division, after Check has refused a date that is none. The texts are built from those parts: SQL
 * text by hand, the others with the patterns of QLocale.
 */
#include "base/Date.h"

#include <QDateTime>
#include <QRegularExpression>

#include <chrono>

#include "base/Exceptions.h"

namespace {

constexpr int64_t SecondsOfDay = 86400;

// Days since 1 January of year 1, which was a Monday.
int64_t DaysTo(int64_t year, int64_t month, int64_t day) {
  using namespace std::chrono;
  // Counts months from zero, with 10,000 years added that the next line takes off again. Year
  // 2016, month 14 gives 24192 + 14 + 119999 = 144205, which is 12017 years and 1 month: February
  // 2017. The limits keep the year within what std::chrono can hold.
  const int64_t months =
      std::clamp<int64_t>(year, 0, 10000) * 12 + std::clamp<int64_t>(month, -120000, 120000) + 119999;
  const auto first = std::chrono::year(static_cast<int>(months / 12 - 10000)) / static_cast<int>(months % 12 + 1) / 1;
  // The day is added as a count to the first of the month, so it may be any number: day 0 of March
  // 2016 is 29 February.
  return (sys_days(first) - sys_days(std::chrono::year(1) / 1 / 1)).count() +
         std::clamp<int64_t>(day, -4000000, 4000000) - 1;
}

// The calendar of the data file has four-digit years.
const int64_t End = DaysTo(9999, 12, 32) * SecondsOfDay - 1;

// Division rounds toward zero, so this needs a moment of 0 or more, which Set ensures.
std::chrono::year_month_day Calendar(int64_t moment) {
  return std::chrono::sys_days(std::chrono::year(1) / 1 / 1) + std::chrono::days(moment / SecondsOfDay);
}

// The number that the digits of a place and length write; -1 when there are others than digits.
int64_t Digits(const QString& text, qsizetype place, qsizetype length) {
  int64_t value = 0;
  for (qsizetype i = place; i < place + length; ++i) {
    // The length is tested before the character is read, so a text that is too short gives -1 too.
    if (i >= text.size() || text[i] < u'0' || text[i] > u'9') return -1;
    value = value * 10 + (text[i].unicode() - u'0');
  }
  return value;
}

}  // namespace

Date::Date() {
  const QDateTime now = QDateTime::currentDateTime();
  Set(now.date().year(), now.date().month(), now.date().day(), now.time().msecsSinceStartOfDay() / 1000);
}

Date::Date(int64_t year, int64_t month, int64_t day) {
  Set(year, month, day, 0);
}

// The moment stays 0, the lowest Set can give, so none sorts before later dates; mNone tells it
// from a real 1 January of year 1.
Date Date::None() {
  Date date(1, 1, 1);
  date.mNone = true;
  return date;
}

Date Date::FromSql(const QString& text) {
  const int64_t year = Digits(text, 0, 4), month = Digits(text, 5, 2), day = Digits(text, 8, 2);
  // The number tests come first: once the day's digits are found, the text has at least ten
  // characters, and places 4 and 7 can be read.
  if (year < 1 || month < 1 || month > 12 || day < 1 || day > 31 || text[4] != u'-' || text[7] != u'-') return None();
  Date date(year, month, day);
  if (text.size() == 10) return date;
  const int64_t hour = Digits(text, 11, 2), minute = Digits(text, 14, 2), second = Digits(text, 17, 2);
  // Missing seconds count as 0, so "2016-03-09 14:30" is second 52200 of its day. Without a
  // readable hour and minute the date stays at midnight.
  if (hour >= 0 && minute >= 0) date.Set(year, month, day, (hour * 60 + minute) * 60 + std::max<int64_t>(second, 0));
  return date;
}

Date Date::FromInstitution(const QString& text) {
  static const QRegularExpression form(
      R"(^\s*(\d{1,2})/(\d{1,2})/(\d{4})(?:\s+(\d{1,2}):(\d{2})(?::(\d{2}))?\s*([AP]M)?)?\s*$)",
      QRegularExpression::CaseInsensitiveOption);
  const auto match = form.match(text);
  // A group that took no part in the match is empty and converts to 0, so a date without a time is
  // at midnight.
  const auto part = [&](int number) { return match.captured(number).toLongLong(); };
  if (!match.hasMatch() || part(1) < 1 || part(1) > 12 || part(2) < 1 || part(2) > 31 || part(3) < 1) return None();
  int64_t hour = part(4);
  const QString half = match.captured(7).toUpper();
  // 12 AM becomes 0, 12 PM stays 12 and 2 PM becomes 14. Without AM or PM the hour is taken as
  // written.
  if (!half.isEmpty()) hour = hour % 12 + (half == u"PM" ? 12 : 0);
  Date date(1, 1, 1);
  date.Set(part(3), part(1), part(2), (hour * 60 + part(5)) * 60 + part(6));
  return date;
}

void Date::Check() const {
  if (mNone) throw NilObjectException(QStringLiteral("There is no date"));
}

void Date::Set(int64_t year, int64_t month, int64_t day, int64_t secondOfDay) {
  // The upper limit also keeps the year to the four digits that SqlTimeText has room for.
  mMoment = std::clamp<int64_t>(DaysTo(year, month, day) * SecondsOfDay + secondOfDay, 0, End);
}

int64_t Date::Year() const {
  Check();
  return static_cast<int>(Calendar(mMoment).year());
}

int64_t Date::Month() const {
  Check();
  return static_cast<unsigned>(Calendar(mMoment).month());
}

int64_t Date::Day() const {
  Check();
  return static_cast<unsigned>(Calendar(mMoment).day());
}

int64_t Date::Hour() const {
  Check();
  return mMoment % SecondsOfDay / 3600;
}

int64_t Date::Minute() const {
  Check();
  return mMoment % 3600 / 60;
}

int64_t Date::Second() const {
  Check();
  return mMoment % 60;
}

void Date::SetYear(int64_t year) {
  // The other parts are kept and may carry over: 29 February 2016 set to 2017 becomes 1 March
  // 2017.
  SetDay(year, Month(), Day());
}

void Date::SetMonth(int64_t month) {
  // 31 January 2016 set to month 2 becomes 2 March, as February has 29 days then.
  SetDay(Year(), month, Day());
}

void Date::SetDay(int64_t day) {
  SetDay(Year(), Month(), day);
}

void Date::SetDay(int64_t year, int64_t month, int64_t day) {
  Check();
  Set(year, month, day, mMoment % SecondsOfDay);
}

Date Date::AtMidnight() const {
  Date day = *this;
  // No Check here: the moment of none is 0 and stays 0.
  day.mMoment -= mMoment % SecondsOfDay;
  return day;
}

int64_t Date::Weekday() const {
  // Day 0 is a Monday and gives 2; day 6, the first Sunday, gives 7 % 7 + 1 = 1.
  return (DayNumber() + 1) % 7 + 1;
}

int64_t Date::DayNumber() const {
  Check();
  return mMoment / SecondsOfDay;
}

double Date::Seconds() const {
  Check();
  return static_cast<double>(mMoment);
}

QString Date::SqlText() const {
  return SqlTimeText().left(10);
}

QString Date::SqlTimeText() const {
  Check();
  const auto day = Calendar(mMoment);
  const int64_t parts[] = {static_cast<int>(day.year()),
                           static_cast<unsigned>(day.month()),
                           static_cast<unsigned>(day.day()),
                           Hour(),
                           Minute(),
                           Second()};
  QString text = QStringLiteral("0000-00-00 00:00:00");
  for (int i = 0; i < 6; ++i) {
    int64_t rest = parts[i];
    // Writes digits from right to left over the zeros. The parts end at places 3, 6, 9, 12, 15 and
    // 18, so month 3 changes place 6 only and reads "03".
    for (qsizetype place = 3 + 3 * i; rest > 0; rest /= 10) text[place--] = QChar(u'0' + static_cast<int>(rest % 10));
  }
  return text;
}

// The system's pattern with "y" for the year, whatever its length there. A long list asks for it in each row.
static const QString& ShortPattern() {
  static QString system, pattern;
  // Asked for on each call, so a change of the default locale rebuilds the pattern; otherwise the
  // stored one serves.
  const QString present = QLocale().dateFormat(QLocale::ShortFormat);
  if (present == system) return pattern;
  system = present;
  // A pattern that writes the month as a name is replaced whole, since the short text is to be in
  // numbers.
  pattern = present.contains(u"MMM") ? QStringLiteral("y-MM-dd") : present;
  // Numbers are written with the digits 0 to 9 everywhere, so no mark may turn the direction of writing.
  static const QRegularExpression directions(QStringLiteral("[\\x{200E}\\x{200F}\\x{061C}]"));
  static const QRegularExpression yearMark(QStringLiteral("y+"));
  pattern.remove(directions).replace(yearMark, QStringLiteral("y"));
  return pattern;
}

QString Date::ShortText() const {
  QString pattern = ShortPattern();
  // The year goes in as plain digits before formatting: "dd/MM/y" becomes "dd/MM/2016", then
  // "09/03/2016". The work is on a copy, so the stored pattern keeps its "y".
  pattern.replace(u'y', QString::number(Year()));
  return QLocale::c().toString(QDate(Year(), Month(), Day()), pattern);
}

QString Date::LongText() const {
  const QLocale locale;
  QString format = locale.dateFormat(QLocale::LongFormat);
  // Shortens full names of weekday and month to their abbreviations, and keeps the locale's order
  // and punctuation.
  format.replace(QLatin1String("dddd"), QLatin1String("ddd")).replace(QLatin1String("MMMM"), QLatin1String("MMM"));
  return locale.toString(QDate(Year(), Month(), Day()), format);
}

QString Date::TimeText() const {
  return QLocale().toString(QTime(Hour(), Minute(), Second()), QLocale::ShortFormat);
}
