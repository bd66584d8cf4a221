#include "base/Number.h"

#include <charconv>

namespace {

bool IsDigit(QChar c) {
  return c >= u'0' && c <= u'9';
}

// Blanks and apostrophes that systems put between groups of digits; users type the plain ones of their keyboard.
bool IsSoftMark(QChar c) {
  return c.isSpace() || c == u'\'' || c == u'\u2019';
}

double Parse(const QByteArray& plain) {
  double value = 0;
  std::from_chars(plain.cbegin(), plain.cend(), value);
  return value;
}

struct Reading {
  double Value = 0;
  bool Whole = false;  // nothing stands behind the number
};

// What a full stop is where the system has a comma, and a comma where it has a full stop.
enum class OtherMark { AsUsual, IsPoint, Groups };

OtherMark OtherMarkWith(int64_t decimals) {
  return decimals < 3 ? OtherMark::Groups : OtherMark::AsUsual;
}

Reading Read(const QString& text, OtherMark otherMark = OtherMark::AsUsual) {
  const QString point = SystemDecimalPoint(), group = SystemGroupSeparator();
  const bool softGroups = !group.isEmpty() && IsSoftMark(group[0]);
  const QString typed = PlainDigits(text).replace(u'\u066B', point).replace(u'\u066C', group).trimmed();
  const auto digitsFrom = [&](qsizetype start) {
    qsizetype end = start;
    while (end < typed.size() && IsDigit(typed[end])) ++end;
    return end - start;
  };

  qsizetype at = 0;
  QByteArray plain;
  if (!typed.isEmpty() && (typed[0] == u'-' || typed[0] == u'\u2212')) plain = "-";
  if (!plain.isEmpty() || typed.startsWith(u'+')) ++at;

  // Keypads and habits of another country bring the other mark: a full stop where the system has a comma, a comma where
  // it has a full stop. A single one is a decimal mark too, unless it groups digits as the system does, or as money.
  const QChar other = point == u"." ? u',' : u'.', otherGroup = point == u"." ? u'.' : u',';
  qsizetype mark = typed.indexOf(point);
  const qsizetype stop = typed.indexOf(other);
  bool foreign = false;
  if (stop >= 0 && stop > mark && typed.indexOf(other, stop + 1) < 0) {
    const qsizetype decimals = digitsFrom(stop + 1), before = stop - at;
    const bool groups = otherMark == OtherMark::Groups || QStringView(group) == QStringView(&other, 1);
    // Behind the system's mark it is one only when that mark stands where groups end: not in "12,50.".
    foreign = mark >= 0 ? decimals > 0 && (stop - mark) % 4 == 0
                        : otherMark == OtherMark::IsPoint || !groups || decimals != 3 || before < 1 || before > 3 ||
                              typed[at] == u'0';
  }
  if (foreign) mark = stop;

  const auto isGroup = [&](QChar c) {
    return (softGroups && IsSoftMark(c)) || QStringView(group) == QStringView(&c, 1) ||
           (foreign ? c == otherGroup : otherMark == OtherMark::Groups && c == other);
  };
  // Three digits make a group; two where another one follows, as in India: 12,34,567.
  const auto endsGroup = [&](qsizetype i) {
    const qsizetype behind = digitsFrom(i + 1);
    return behind == 3 || (behind == 2 && i + 3 < typed.size() && isGroup(typed[i + 3]));
  };
  bool digits = false;
  qsizetype run = 0;
  for (; at < typed.size(); ++at) {
    if (IsDigit(typed[at])) {
      plain += static_cast<char>(typed[at].unicode());
      digits = true;
      ++run;
    } else if (at == mark && (digits || digitsFrom(at + 1) > 0)) {
      plain += '.';
    } else if ((mark < 0 || at < mark) && isGroup(typed[at]) && run >= 1 && run <= 3 && endsGroup(at)) {
      run = 0;
    } else {
      break;
    }
  }
  if (!digits) return {};
  return {Parse(plain), at == typed.size()};
}

// The leading number of a text in plain form: "-12.5e3".
QByteArray PlainNumber(const QString& text) {
  const QStringView typed = QStringView(text).trimmed();
  QByteArray plain;
  qsizetype at = 0;
  const auto digits = [&] {
    const qsizetype start = at;
    for (; at < typed.size() && IsDigit(typed[at]); ++at) plain += static_cast<char>(typed[at].unicode());
    return at > start;
  };
  if (typed.startsWith(u'-')) plain = "-";
  if (typed.startsWith(u'-') || typed.startsWith(u'+')) ++at;
  bool found = digits();
  if (at < typed.size() && typed[at] == u'.') {
    plain += '.';
    ++at;
    found = digits() || found;
  }
  if (!found) return {};
  if (at < typed.size() && typed[at].toLower() == u'e') {
    const QByteArray mantissa = plain;
    plain += 'e';
    if (++at < typed.size() && (typed[at] == u'-' || typed[at] == u'+')) plain += typed[at++].toLatin1();
    if (!digits()) return mantissa;
  }
  return plain;
}

// Digits of the value's amount with a number of decimals, halves rounded away from zero: "1234.50".
std::string Rounded(double value, int decimals) {
  if (!std::isfinite(value)) value = 0;
  if (decimals > 4 || std::abs(value) >= 9e14) return QByteArray::number(std::abs(value), 'f', decimals).toStdString();
  constexpr int64_t Steps[] = {10000, 1000, 100, 10, 1};
  std::string digits = std::to_string((Currency(value).Abs().Units() + Steps[decimals] / 2) / Steps[decimals]);
  const auto places = static_cast<size_t>(decimals);
  if (digits.size() <= places) digits.insert(0, places + 1 - digits.size(), '0');
  if (places > 0) digits.insert(digits.size() - places, 1, '.');
  return digits;
}

}  // namespace

double Val(const QString& text) {
  return Parse(PlainNumber(text));
}

int64_t IntegerVal(const QString& text) {
  const QByteArray plain = PlainNumber(text);
  if (plain.contains('e')) return ToInteger(Parse(plain));
  int64_t value = 0;
  const auto result = std::from_chars(plain.cbegin(), plain.cend(), value);
  return result.ec == std::errc::result_out_of_range ? ToInteger(Parse(plain)) : value;
}

int64_t ToInteger(double value) {
  if (std::isnan(value)) return 0;
  if (value >= 9223372036854775807.0) return std::numeric_limits<int64_t>::max();
  if (value <= -9223372036854775808.0) return std::numeric_limits<int64_t>::min();
  return static_cast<int64_t>(value);
}

double ToNumber(const QString& text, int64_t decimals) {
  return Read(text, OtherMarkWith(decimals)).Value;
}

bool IsNumber(const QString& text, int64_t decimals) {
  return Read(text, OtherMarkWith(decimals)).Whole;
}

double ToNumberNear(const QString& text, double expected) {
  const double grouped = Read(text).Value, decimal = Read(text, OtherMark::IsPoint).Value;
  return expected != 0 && grouped * decimal > expected * expected ? decimal : grouped;
}

QString PlainDigits(const QString& text) {
  QString plain = text;
  plain.removeIf([](QChar c) { return c.category() == QChar::Other_Format; });  // turns the direction of writing
  for (QChar& c : plain)
    if (c.isDigit()) c = QChar(u'0' + c.digitValue());
  return plain;
}

QString ToText(double value) {
  return ToPlainText(value).replace('.', SystemDecimalPoint());
}

QString ToPlainText(double value) {
  if (!std::isfinite(value) || value == 0) return QStringLiteral("0");
  char digits[400];
  const auto end = std::to_chars(digits, digits + sizeof digits, value, std::chars_format::fixed).ptr;
  return QString::fromLatin1(digits, end - digits);
}

QString ToPlainText(Currency value) {
  return ToPlainText(value.ToDouble());
}

QString Format(double value, const QString& pattern) {
  const qsizetype mark = pattern.indexOf('.');
  const QStringView whole = QStringView(pattern).left(mark < 0 ? pattern.size() : mark);
  const QStringView fraction = mark < 0 ? QStringView() : QStringView(pattern).mid(mark + 1);
  const auto always = fraction.count(u'0');

  const std::string number = Rounded(value, static_cast<int>(always + fraction.count(u'#')));
  const bool zero = number.find_first_not_of("0.") == std::string::npos;
  QLatin1StringView digits(number.data(), std::ssize(number)), decimals;
  const qsizetype point = digits.indexOf('.');
  if (point >= 0) {
    decimals = digits.sliced(point + 1);
    digits = digits.first(point);
  }
  while (decimals.size() > always && decimals.endsWith(u'0')) decimals.chop(1);
  if (digits == QLatin1StringView("0") && !zero) digits = {};

  QString result;
  result.reserve(32);
  if (value < 0 && !zero && whole.contains(u'-')) result += u'-';
  const QString separator = whole.contains(u',') ? SystemGroupSeparator() : QString();
  for (qsizetype left = std::max(digits.size(), whole.count(u'0')); left > 0; --left) {
    result += left > digits.size() ? QLatin1Char('0') : digits[digits.size() - left];
    if (left % 3 == 1 && left > 1) result += separator;
  }
  if (!decimals.isEmpty()) (result += SystemDecimalPoint()) += decimals;
  return result;
}

// Arabic and Persian systems have marks that belong to digits of their own.
QString SystemDecimalPoint() {
  const QString point = QLocale().decimalPoint();
  return point == u"\u066B" ? QStringLiteral(".") : point;
}

QString SystemGroupSeparator() {
  const QLocale locale;
  if (locale.numberOptions().testFlag(QLocale::OmitGroupSeparator)) return {};
  const QString separator = locale.groupSeparator();
  return separator == u"\u066C" ? QStringLiteral(",") : separator;
}
