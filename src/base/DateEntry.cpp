#include "base/DateEntry.h"

#include <QRegularExpression>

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
  // How the system writes dates is read off one whose numbers can't be mistaken for each other. Where it names the
  // month, the order is that of an SQL date.
  QString sample = Date(2006, 12, 31).ShortText(), small = Date(2006, 4, 5).ShortText();
  auto numbers = NumbersIn(sample);
  if (numbers.size() != 3) {
    sample = QStringLiteral("2006-12-31");
    small = QStringLiteral("2006-04-05");
    numbers = NumbersIn(sample);
  }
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
  wentOn_ = false;
}

void DateEntry::GoTo(int position) {
  GoFirst();
  while (part_ < 2 && position > PartStart() + PartLength()) GoNext();
}

void DateEntry::TypeDigit(int digit) {
  const Unit unit = parts_[part_].Is;
  const int limit = unit == Year ? 9999 : unit == Month ? 12 : 31;
  wentOn_ = false;
  typed_ += QString::number(digit);
  if (typed_.toInt() > limit || typed_.size() > (unit == Year ? 4 : 2)) typed_ = QString::number(digit);
  const int number = typed_.toInt();
  if (number > 0) values_[unit] = number;
  const bool complete = typed_.size() == (unit == Year ? 4 : 2) || number * 10 > limit;
  if (!complete) return;
  GoNext();
  wentOn_ = true;
}

void DateEntry::TypeMark() {
  if (!wentOn_) GoNext();
  wentOn_ = false;
}

void DateEntry::EraseDigit() {
  if (typed_.isEmpty()) return GoPrevious();
  typed_.chop(1);
  if (typed_.toInt() > 0) values_[parts_[part_].Is] = typed_.toInt();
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
  const auto numbers = NumbersIn(text);
  if (numbers.size() != 3) return false;

  std::array<int64_t, 3> read;
  const bool yearFirst = numbers[0].capturedLength() == 4;  // 2016-03-09 is understood everywhere
  for (size_t part = 0; part < 3; ++part)
    read[yearFirst ? part : static_cast<size_t>(parts_[part].Is)] = numbers[part].captured().toLongLong();
  if (read[Year] < 1 || read[Year] > 9999 || read[Month] < 1 || read[Month] > 12 || read[Day] < 1 || read[Day] > 31)
    return false;
  values_ = read;
  typed_.clear();
  return true;
}
