#include "base/DateEntry.h"

#include <QRegularExpression>

#include "base/Number.h"

namespace {

int Highest(char unit) {
  return unit == 'Y' ? 9999 : unit == 'M' ? 12 : 31;
}

int LengthOf(char unit) {
  return unit == 'Y' ? 4 : 2;
}

QStringList NumbersIn(const QString& text) {
  static const QRegularExpression marks(QStringLiteral("\\D+"));
  return text.split(marks, Qt::SkipEmptyParts);
}

// Whether the numbers can be year, month and day in this order. More digits can follow the last one without a mark.
bool Fit(const QStringList& numbers, const std::string& order) {
  for (size_t i = 0, count = numbers.size(); i < count; ++i) {
    if (i == order.size()) return false;
    const int length = LengthOf(order[i]);
    const QString number = i + 1 == count && count < order.size() ? numbers[i].left(length) : numbers[i];
    if (number.size() > length || number.toInt() > Highest(order[i])) return false;
  }
  return true;
}

// 2017, and 201 on the way there, but not 315 or 2703
bool BeginsYear(const QString& digits) {
  return digits.size() > 2 && (digits.startsWith(u"19") || digits.startsWith(u"20"));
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
  for (const QString& number : NumbersIn(sample)) mOrder += number == u"12" ? 'M' : number == u"31" ? 'D' : 'Y';
  mMarks = sample.split(QRegularExpression(QStringLiteral("\\d+")));
  mWidths = {{'Y', 1}, {'M', small.contains(u"04") ? 2 : 1}, {'D', small.contains(u"05") ? 2 : 1}};
  Set(Date());
}

void DateEntry::Set(const Date& date) {
  GoToPart(Now().Part);
  mDate = {{'Y', date.Year()}, {'M', date.Month()}, {'D', date.Day()}};
}

void DateEntry::GoToPart(int part) {
  mDate = Now().Date;
  mPart = std::clamp(part, 0, 2);
  mLeft.reset();
  mTyped.reset();
}

DateEntry::Reading DateEntry::Now() const {
  Reading now{.Date = mDate, .Part = mPart};
  if (mTyped) ReadTyped(now);
  for (int part = 0; part < 3; ++part) {
    const char unit = mOrder[part];
    QString text = QStringLiteral("%1").arg(now.Date[unit], mWidths.at(unit), 10, QLatin1Char('0'));
    if (part == now.Part) {
      text = now.Number.value_or(text);
      now.Start = static_cast<int>(now.Text.size() + mMarks[part].size());
      now.Length = static_cast<int>(text.size());
    }
    now.Text += mMarks[part] + text;
  }
  now.Text += mMarks.back();
  return now;
}

// Each number goes to the part of the date whose turn it is.
void DateEntry::ReadTyped(Reading& now) const {
  const QString typed = WithMarks();
  const std::string order = Order(typed);
  size_t done = 0;
  const auto unit = [&] { return order[std::min(done, order.size() - 1)]; };
  std::optional<QString>& number = now.Number;
  number = QString();
  for (const QChar key : typed) {
    if (key != u' ') {
      number = number.value_or(QString()) + key;
      if (number->toInt() > Highest(unit())) number = key;
      const bool isPartOfYear = unit() == 'Y' && number->size() % 2 == 1;  // nobody means 5 or 202
      const int value = unit() == 'Y' && number == u"00" ? 2000 : number->toInt();
      if (isPartOfYear || value != 0) now.Date[unit()] = isPartOfYear ? mDate.at('Y') : value;
    }
    const bool isDone = key == u' ' || number->size() == LengthOf(unit()) || number->toInt() * 10 > Highest(unit());
    if (!number || !isDone) continue;
    number.reset();
    ++done;
  }
  static const QRegularExpression fourDigits(QStringLiteral("\\d{4}"));
  now.Part = static_cast<int>(mOrder.find(unit()));
  now.IsWhole = done >= 3 && order.size() == 3;
  now.IsFull = done >= order.size() && (typed.contains(fourDigits) || (now.IsWhole && typed.endsWith(u' ')));
}

// 0315 and 270315 are no years, nor is 0327 where 150327 is typed in the middle: these are dates without marks.
QString DateEntry::WithMarks() const {
  const QString& typed = *mTyped;
  const int before = mPart != 1 ? 0 : typed.left(1).toInt() * 10 > Highest(mOrder[1]) ? 1 : 2;
  const QString year = typed.trimmed().mid(before);
  const bool hasYear = mPart == 1 || mOrder[mPart] == 'Y';
  const bool isDate = hasYear && MayBeDate() && !IsMarked() && year.size() > 3 && !BeginsYear(year);
  return isDate ? typed.first(2) + u' ' + typed.mid(2, 2) + u' ' + typed.mid(4) : typed;
}

// What the typed numbers are: "DM" for 15/3, "MY" for 3.2017. The first order that they fit into is meant.
std::string DateEntry::Order(const QString& typed) const {
  const QStringList numbers = NumbersIn(typed);
  const QString first = numbers.value(0), last = numbers.value(numbers.size() - 1);
  const std::string onwards = mOrder.substr(mPart);
  const bool isYearFirst = mOrder[0] == 'Y', isLongYear = first.size() == 4 && BeginsYear(first);
  if (isYearFirst && mPart == 0 && MayBeDate() && numbers.size() < 2 && !BeginsYear(first))
    return first.size() < 3 ? "D" : "MD";
  if (!typed.contains(u' ') || (numbers.size() == 1 && first.size() > 2 && !isLongYear)) return onwards;

  const bool isNow = IsMarked() && IsNow(last) && !IsNow(first);  // nobody means the year 2005 by 05/01/27
  const bool isYear = isLongYear || (isYearFirst && numbers.size() == 3 && !isNow);
  const std::pair<bool, std::string> orders[] = {
      {isYear, "YMD"},
      {numbers.size() == 1 || BeginsYear(last), onwards},
      {isYearFirst, "MD"},
      {isYearFirst, "DM"},
      {mOrder[0] == 'M', "MDY"},
      {true, "DMY"},
      {BeginsYear(last) || onwards == "MY", "MY"},
      {true, "MDY"},
      {isYear, "YDM"},
  };
  for (const auto& [isPossible, order] : orders)
    if (isPossible && Fit(numbers, order)) return order;
  return onwards;
}

Date DateEntry::Value(const Date& time) const {
  const Numbers date = Now().Date;
  return InMonth(time, date.at('Y'), date.at('M'), date.at('D'));
}

void DateEntry::GoPrevious() {
  GoToPart(Now().Part - 1);
  mLeft = 0;
}

void DateEntry::GoTo(int position) {
  const Reading typed = Now();
  const bool isBack = mTyped.has_value();
  GoFirst();
  // 2/03 is 02/03 again: what stands behind the typed number has moved.
  if (position > typed.Start + typed.Length) position += static_cast<int>(Text().size() - typed.Text.size());
  while (mPart < 2 && position > PartStart() + PartLength()) GoNext();
  if (isBack) mLeft = 0;  // a first click may fall anywhere in the field, a later one is meant
}

void DateEntry::Type(QChar key) {
  if (key.isLetter()) return;
  if (!key.isDigit() && !IsTyping()) return GoNext();
  const QString typed = key.isDigit() ? QString::number(key.digitValue()) : QStringLiteral(" ");
  if (key.isDigit()) MakeRoomFor(typed);
  mTyped = mTyped.value_or(QString()) + typed;
}

// What was typed so far goes where the next digit can't belong to it.
void DateEntry::MakeRoomFor(const QString& digit) {
  // 20261228 starts with the year, wherever it is typed.
  const bool isYear = mTyped && mTyped->size() == 4 && !mTyped->contains(u' ') && BeginsYear(*mTyped);
  if (isYear && mOrder[0] == 'Y' && digit < u'2') mPart = 0;
  const char unit = mOrder[mPart];
  if (mLeft > 0) {
    // Who erases one digit and then types the whole number means the new one: 2026, Backspace, 2025. So does who types
    // a whole date: more numbers than there are from here on.
    const QString anew = mTyped->mid(*mLeft);
    const bool isPossible = unit == 'Y' ? mPart == 2 || anew.startsWith(u'2') : (anew + digit).toInt() <= Highest(unit);
    const bool isNumber = mTyped->size() == LengthOf(unit) && !mTyped->contains(u' ') && isPossible;
    const bool isDate = mPart > 0 && mTyped->endsWith(u' ') && NumbersIn(*mTyped).size() == 3 - mPart;
    if (isNumber || isDate) {
      mTyped = anew;
      mLeft = 0;
    }
  }
  // 05/01/20 may become 05/01/2017, but 24/12/26 no year like 2631: another number or date begins.
  const QStringList numbers = NumbersIn(mTyped.value_or(QString()));
  const Reading now = Now();
  const bool isUnmarked = numbers.size() == 1 && mPart == 0 && now.Part == 2;  // 240126
  const QString last = isUnmarked ? now.Number.value_or(QString()) : numbers.value(2);
  const bool isShort = last.size() == 2 && (IsNow(numbers[0]) || IsNow(last)) && !BeginsYear(last + digit);
  if (isShort || now.IsFull) {
    GoToPart(now.Part);
  } else if (last.size() == 3 && !BeginsYear(last) && BeginsYear(last.mid(1) + digit)) {
    mTyped->remove(mTyped->size() - 3, 1);  // 24/12/26, Backspace, 2025
  }
}

void DateEntry::EraseDigit() {
  const Reading now = Now();
  if (now.IsFull && mOrder[now.Part] == 'Y' && !mTyped->endsWith(u' ')) GoToPart(now.Part);  // the year, selected again
  if (mTyped && mTyped->isEmpty() && mPart > 0) return GoToPart(mPart - 1);
  if (!mTyped) {
    mLeft = PartLength();
    mTyped = Text().mid(PartStart(), PartLength());
  }
  mTyped->chop(1);
  if (mLeft) mLeft = std::min(*mLeft, static_cast<int>(mTyped->size()));
}

// As long as nothing is typed in its place, the number that stood there counts.
void DateEntry::EraseNumber() {
  const char unit = mOrder[Now().Part];
  const int64_t number = mDate[unit];
  GoToPart(Now().Part);
  mDate[unit] = number;
  mTyped = QString();
  mLeft = 0;
}

void DateEntry::Step(int by) {
  Date date = Value(Date());
  const char unit = mOrder[Now().Part];
  if (unit == 'D') date.SetDay(date.Day() + by);
  if (unit == 'M') date = InMonth(date, date.Year(), date.Month() + by, date.Day());
  if (unit == 'Y') date = InMonth(date, date.Year() + by, date.Month(), date.Day());
  if (date.Year() >= 1 && date.Year() <= 9999) Set(date);
}

bool DateEntry::Read(const QString& text) {
  const QStringList numbers = NumbersIn(PlainDigits(text));
  DateEntry pasted = *this;
  pasted.mDate = {{'Y', 0}, {'M', 0}, {'D', 0}};
  pasted.mTyped = numbers.join(u' ');
  const Numbers date = pasted.Now().Date;
  const bool isWhole = std::ranges::find(date, 0, &Numbers::value_type::second) == date.end();
  if (numbers.size() != 3 || !isWhole || !Fit(numbers, pasted.Order(*pasted.mTyped))) return false;
  GoToPart(Now().Part);
  mDate = date;
  return true;
}
