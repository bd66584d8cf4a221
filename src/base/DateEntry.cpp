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

// One that somebody can mean: not 315 or 2703
bool IsYear(int number) {
  return number >= 1900 && number < 2100;
}

// A year of two digits that somebody types today
bool IsNow(const QString& year) {
  return year.size() == 2 && std::abs(2000 + year.toLongLong() - Date().Year()) <= 1;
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
  mTyped.reset();
  mKeys.clear();
  mOrder = SystemsOrder;
}

Date DateEntry::Value(const Date& time) const {
  const std::array<int64_t, 3> meant = Meant();
  return InMonth(time, meant[Year], meant[Month], meant[Day]);
}

std::array<int64_t, 3> DateEntry::Meant() const {
  if (mParts[0].Is != Year || !mFromFirst || NumbersIn(mKeys).size() > 2) return mValues;
  QString keys = mKeys;
  if ((keys.size() == 4 || keys.size() == 6) && !keys.contains(u' ') && !IsYear(keys.first(4).toInt()))
    keys.insert(4, u' ').insert(2, u' ');  // 0315 and 270315
  const auto numbers = NumbersIn(keys);
  if (numbers.empty() || numbers[0].capturedLength() > 2) return mValues;
  const int64_t year = numbers.size() == 3 ? NumberOf(Year, numbers[0].captured()) : mBefore[Year];
  int64_t month = numbers.size() > 1 ? numbers[numbers.size() - 2].captured().toLongLong() : mBefore[Month];
  int64_t day = numbers.back().captured().toLongLong();
  if (month > 12) std::swap(month, day);
  const bool isDay = month >= 1 && month <= 12 && day >= 1 && day <= 31;
  return isDay ? std::array{year, month, day} : mValues;
}

QString DateEntry::TextOf(int part) const {
  if (part == mPart && mTyped) return *mTyped;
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

int DateEntry::PartOf(Unit unit) const {
  return static_cast<int>(std::ranges::find(mParts, unit, &Part::Is) - mParts.begin());
}

void DateEntry::GoToPart(int part) {
  if (NumbersIn(mKeys).size() == 2) mValues = Meant();
  mPart = std::clamp(part, 0, 2);
  mTyped.reset();
  mBetween = false;
  mKeys.clear();
  mOrder = SystemsOrder;
}

void DateEntry::GoOn() {
  if (mPart != mOrder[2]) {
    mPart = *(std::ranges::find(mOrder, mPart) + 1);
  } else {
    mOrder = SystemsOrder;
  }
  mTyped.reset();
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
  if (!mTyped) mErased = mValues[unit];
  QString typed = mTyped.value_or(QString()) + QString::number(digit);
  if (typed.toInt() > limit || typed.size() > LengthOf(unit)) typed = QString::number(digit);
  mTyped = typed;
  if (const int64_t number = NumberOf(unit, typed); number > 0) mValues[unit] = number;
  const bool reordered = IsReordered();
  if (typed.size() == LengthOf(unit) || typed.toInt() * 10 > limit) {
    const bool isLast = mPart == mOrder[2];
    GoOn();
    if (isLast && (reordered || (mFromFirst && !mKeys.contains(u' ')))) {
      mValues = Meant();
      mKeys.clear();
    }
  }

  // Three numbers between marks are a whole date, whatever they were taken for so far: who clicks somewhere into the
  // field and types "31.1.2016" doesn't mean the year 31.
  if (reordered || !Read(mKeys)) return;
  mPart = 2;
  const QString first = mKeys.section(u' ', 0, 0), last = mKeys.section(u' ', -1);
  mBetween = std::max(first.size(), last.size()) == 4 && last.size() >= LengthOf(mParts[2].Is);
  if (mBetween) {
    mKeys.clear();
  } else {
    mTyped = last;
  }
}

// What was typed so far was the first number of this order.
void DateEntry::TypeAs(const std::array<Unit, 3>& order) {
  mValues = mBefore;
  mValues[order[0]] = mKeys.toInt();
  std::ranges::transform(order, mOrder.begin(), [this](Unit unit) { return PartOf(unit); });
  mPart = mOrder[0];
  mBetween = false;
}

void DateEntry::TypeMark() {
  const int number = mKeys.contains(u' ') ? 0 : mKeys.toInt();
  if (mKeys.size() == 4 && number >= 1900) {
    TypeAs({Year, Month, Day});  // nobody means the year 1503 by "1503.2016"
  } else if (mKeys.size() == 2 && number > 12 && number <= 31 && mFromFirst && mParts[0].Is == Month) {
    TypeAs({Day, Month, Year});
  }
  if (!mBetween) GoOn();
  if (Read(mKeys)) {
    mKeys.clear();
  } else if (IsTyping()) {
    mKeys += u' ';
  }
}

void DateEntry::EraseDigit() {
  const QString keys = mKeys.chopped(std::min<qsizetype>(mKeys.size(), 1));
  const bool isWhole = mPart == 2 && mKeys.isEmpty();  // no other number waits to be typed
  if ((mBetween && !isWhole) || (mTyped && mTyped->isEmpty() && mPart > 0)) {
    GoPrevious();
  } else {
    QString rest = TextOf(mPart);
    rest.chop(1);
    SetTyped(rest);
  }
  mKeys = keys;
}

void DateEntry::EraseNumber() {
  if (!mBetween) mKeys.truncate(mKeys.lastIndexOf(u' ') + 1);
  SetTyped(QString());
}

// As long as nothing is typed in its place, the number that was erased counts.
void DateEntry::SetTyped(const QString& typed) {
  int64_t& value = mValues[mParts[mPart].Is];
  if (!mTyped) mErased = value;
  mTyped = typed;
  value = typed.toInt() > 0 ? typed.toInt() : mErased;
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

  std::array<Unit, 3> order = {mParts[0].Is, mParts[1].Is, mParts[2].Is};
  if (numbers[0].capturedLength() == 4) {
    order = {Year, Month, Day};
  } else if (order[2] != Year &&
             (numbers[2].capturedLength() == 4 || (!IsNow(numbers[0].captured()) && IsNow(numbers[2].captured())))) {
    order = {Day, Month, Year};  // nobody means the year 2005 by "05/01/27"
  }
  std::array<int64_t, 3> read;
  for (size_t i = 0; i < 3; ++i) read[order[i]] = NumberOf(order[i], numbers[i].captured());
  if (read[Month] > 12 && read[Day] <= 12) std::swap(read[Month], read[Day]);
  if (read[Year] < 1 || read[Year] > 9999 || read[Month] < 1 || read[Month] > 12 || read[Day] < 1 || read[Day] > 31)
    return false;
  mValues = read;
  mTyped.reset();
  return true;
}
