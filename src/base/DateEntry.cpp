#include "base/DateEntry.h"

#include <QRegularExpression>

#include "base/Number.h"

namespace {
std::vector<QRegularExpressionMatch> NumbersIn(const QString& text) {
  static const QRegularExpression digits(QStringLiteral("\\d+"));
  std::vector<QRegularExpressionMatch> numbers;
  for (auto finds = digits.globalMatch(text); finds.hasNext();) numbers.push_back(finds.next());
  return numbers;
}

Date InMonth(const Date& date, int64_t year, int64_t month, int64_t day) {
  Date result = date;
  result.SetDay(year, month, std::min(day, Date(year, month + 1, 0).Day()));
  return result;
}
}  // namespace

DateEntry::DateEntry() {
  // How the system writes dates is read off one whose numbers can't be mistaken for each other.
  const QString sample = Date(2006, 12, 31).ShortText(), small = Date(2006, 4, 5).ShortText();
  const auto numbers = NumbersIn(sample);
  qsizetype end = 0;
  for (size_t part = 0; part < 3; ++part) {
    const QString number = numbers[part].captured();
    const Unit unit = number == QLatin1String("12") ? Month : number == QLatin1String("31") ? Day : Year;
    const bool padded = unit != Year && small.contains(unit == Month ? QLatin1String("04") : QLatin1String("05"));
    mParts[part] = {unit, sample.mid(end, numbers[part].capturedStart() - end), padded};
    end = numbers[part].capturedEnd();
  }
  mBehind = sample.mid(end);
  Set(Date());
}

void DateEntry::Set(const Date& date) {
  mValues = {date.Year(), date.Month(), date.Day()};
  mTyped.clear();
  mKeys.clear();
  mYearFirst = false;
}

Date DateEntry::Value(const Date& time) const {
  return InMonth(time, mValues[Year], mValues[Month], mValues[Day]);
}

QString DateEntry::TextOf(int part) const {
  if (part == mPart && !mTyped.isEmpty()) return mTyped;
  return QStringLiteral("%1").arg(mValues[mParts[part].Is], mParts[part].Padded ? 2 : 0, 10, QLatin1Char('0'));
}

QString DateEntry::Text() const {
  QString text;
  for (int part = 0; part < 3; ++part) text += mParts[part].Before + TextOf(part);
  return text + mBehind;
}

int DateEntry::PartStart() const {
  qsizetype start = mParts[mPart].Before.size();
  for (int part = 0; part < mPart; ++part) start += mParts[part].Before.size() + TextOf(part).size();
  return static_cast<int>(start);
}

void DateEntry::GoToPart(int part) {
  mPart = std::clamp(part, 0, 2);
  mTyped.clear();
  mBetween = false;
  mKeys.clear();
}

void DateEntry::GoOn() {
  const auto isNext = [next = mParts[mPart].Is + 1](const Part& part) { return part.Is == next; };
  const bool last = mYearFirst ? mParts[mPart].Is == Day : mPart == 2;
  if (last) {
    if (mFromFirst || mYearFirst) mKeys.clear();
    mYearFirst = false;
  } else {
    mPart = mYearFirst ? static_cast<int>(std::ranges::find_if(mParts, isNext) - mParts.begin()) : mPart + 1;
  }
  mTyped.clear();
  mBetween = true;
}

void DateEntry::GoTo(int position) {
  GoFirst();
  while (mPart < 2 && position > PartStart() + PartLength()) GoNext();
}

int64_t DateEntry::NumberOf(Unit unit, const QString& digits) {
  return unit == Year && digits == u"00" ? 2000 : digits.toLongLong();
}

void DateEntry::TypeDigit(int digit) {
  const Unit unit = mParts[mPart].Is;
  const int limit = unit == Year ? 9999 : unit == Month ? 12 : 31;
  if (!mFromFirst && mKeys.size() >= 4 && !mKeys.contains(u' ')) mKeys.clear();
  if (!IsTyping()) {
    mBefore = mValues;
    mFromFirst = mPart == 0;
  }
  mKeys += QString::number(digit);
  mBetween = false;
  mTyped += QString::number(digit);
  if (mTyped.toInt() > limit || mTyped.size() > LengthOf(unit)) mTyped = QString::number(digit);
  if (const int64_t number = NumberOf(unit, mTyped); number > 0) mValues[unit] = number;
  if (mTyped.size() == LengthOf(unit) || mTyped.toInt() * 10 > limit) GoOn();

  // Who clicks somewhere into the field and types "31.1.2016" doesn't mean the year 31.
  if (mFromFirst || mYearFirst || !Read(mKeys)) return;
  mPart = 2;
  if (mKeys.size() - mKeys.lastIndexOf(u' ') > LengthOf(mParts[2].Is)) mKeys.clear();
}

void DateEntry::TypeMark() {
  // 2016 was taken for day and month so far. Nobody means the year 1503 by "1503.2016".
  if (mKeys.size() == 4 && !mKeys.contains(u' ') && mKeys.toInt() >= 1900) {
    mValues = mBefore;
    mValues[Year] = mKeys.toInt();
    mYearFirst = true;
    mPart = static_cast<int>(std::ranges::find(mParts, Year, &Part::Is) - mParts.begin());
    mBetween = false;
  }
  if (!mBetween) GoOn();
  if (IsTyping()) mKeys += u' ';
}

void DateEntry::EraseDigit() {
  const QString keys = mKeys.chopped(std::min<qsizetype>(mKeys.size(), 1));
  if (mTyped.isEmpty()) {
    GoPrevious();
  } else {
    mTyped.chop(1);
    if (mTyped.toInt() > 0) mValues[mParts[mPart].Is] = mTyped.toInt();
  }
  mKeys = keys;
}

void DateEntry::Step(int by) {
  Date date = Value(Date());
  const Unit unit = mParts[mPart].Is;
  if (unit == Day) date.SetDay(date.Day() + by);
  if (unit == Month) date = InMonth(date, date.Year(), date.Month() + by, date.Day());
  if (unit == Year) date = InMonth(date, date.Year() + by, date.Month(), date.Day());
  if (date.Year() >= 1 && date.Year() <= 9999) Set(date);
}

bool DateEntry::Read(const QString& text) {
  const auto numbers = NumbersIn(PlainDigits(text));
  if (numbers.size() != 3) return false;

  std::array<int64_t, 3> read;
  const bool yearFirst = numbers[0].capturedLength() == 4;  // 2016-03-09 is understood everywhere
  for (size_t part = 0; part < 3; ++part) {
    const Unit unit = yearFirst ? static_cast<Unit>(part) : mParts[part].Is;
    read[unit] = NumberOf(unit, numbers[part].captured());
  }
  if (read[Year] < 1 || read[Year] > 9999 || read[Month] < 1 || read[Month] > 12 || read[Day] < 1 || read[Day] > 31)
    return false;
  mValues = read;
  mTyped.clear();
  return true;
}
