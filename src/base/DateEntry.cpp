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
    parts_[part] = {unit, sample.mid(end, numbers[part].capturedStart() - end), padded};
    end = numbers[part].capturedEnd();
  }
  behind_ = sample.mid(end);
  Set(Date());
}

void DateEntry::Set(const Date& date) {
  values_ = {date.Year(), date.Month(), date.Day()};
  typed_.clear();
  keys_.clear();
  yearFirst_ = false;
}

Date DateEntry::Value(const Date& time) const {
  return InMonth(time, values_[Year], values_[Month], values_[Day]);
}

QString DateEntry::TextOf(int part) const {
  if (part == part_ && !typed_.isEmpty()) return typed_;
  return QStringLiteral("%1").arg(values_[parts_[part].Is], parts_[part].Padded ? 2 : 0, 10, QLatin1Char('0'));
}

QString DateEntry::Text() const {
  QString text;
  for (int part = 0; part < 3; ++part) text += parts_[part].Before + TextOf(part);
  return text + behind_;
}

int DateEntry::PartStart() const {
  qsizetype start = parts_[part_].Before.size();
  for (int part = 0; part < part_; ++part) start += parts_[part].Before.size() + TextOf(part).size();
  return static_cast<int>(start);
}

void DateEntry::GoToPart(int part) {
  part_ = std::clamp(part, 0, 2);
  typed_.clear();
  between_ = false;
  if (IsTyping()) keys_ += u' ';
}

void DateEntry::GoOn() {
  const auto isNext = [next = parts_[part_].Is + 1](const Part& part) { return part.Is == next; };
  const bool last = yearFirst_ ? parts_[part_].Is == Day : part_ == 2;
  if (last) {
    keys_.clear();
  } else {
    part_ = yearFirst_ ? static_cast<int>(std::ranges::find_if(parts_, isNext) - parts_.begin()) : part_ + 1;
  }
  typed_.clear();
  between_ = true;
}

void DateEntry::GoTo(int position) {
  GoFirst();
  while (part_ < 2 && position > PartStart() + PartLength()) GoNext();
}

int64_t DateEntry::NumberOf(Unit unit, const QString& digits) {
  return unit == Year && digits == u"00" ? 2000 : digits.toLongLong();
}

void DateEntry::TypeDigit(int digit) {
  const Unit unit = parts_[part_].Is;
  const int limit = unit == Year ? 9999 : unit == Month ? 12 : 31;
  if (!IsTyping()) before_ = values_;
  keys_ += QString::number(digit);
  between_ = false;
  typed_ += QString::number(digit);
  if (typed_.toInt() > limit || typed_.size() > (unit == Year ? 4 : 2)) typed_ = QString::number(digit);
  if (const int64_t number = NumberOf(unit, typed_); number > 0) values_[unit] = number;
  if (typed_.size() == (unit == Year ? 4 : 2) || typed_.toInt() * 10 > limit) GoOn();
}

void DateEntry::TypeMark() {
  // 2016 was taken for day and month so far. Nobody means the year 1503 by "1503.2016".
  if (keys_.size() == 4 && !keys_.contains(u' ') && keys_.toInt() >= 1900) {
    values_ = before_;
    values_[Year] = keys_.toInt();
    yearFirst_ = true;
    part_ = static_cast<int>(std::ranges::find(parts_, Year, &Part::Is) - parts_.begin());
    between_ = false;
  }
  if (!between_) GoOn();
  if (IsTyping()) keys_ += u' ';
}

void DateEntry::EraseDigit() {
  const QString keys = keys_.chopped(std::min<qsizetype>(keys_.size(), 1));
  if (typed_.isEmpty()) {
    GoPrevious();
  } else {
    typed_.chop(1);
    if (typed_.toInt() > 0) values_[parts_[part_].Is] = typed_.toInt();
  }
  keys_ = keys;
}

void DateEntry::Step(int by) {
  Date date = Value(Date());
  const Unit unit = parts_[part_].Is;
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
    const Unit unit = yearFirst ? static_cast<Unit>(part) : parts_[part].Is;
    read[unit] = NumberOf(unit, numbers[part].captured());
  }
  if (read[Year] < 1 || read[Year] > 9999 || read[Month] < 1 || read[Month] > 12 || read[Day] < 1 || read[Day] > 31)
    return false;
  values_ = read;
  typed_.clear();
  return true;
}
