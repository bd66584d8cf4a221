#include "framework/TextRules.h"

#include "base/Number.h"

namespace {
bool IsNumberOf(const QString& text, qsizetype longest) {
  return text.size() <= longest &&
         std::all_of(text.begin(), text.end(), [](QChar c) { return c >= u'0' && c <= u'9'; });
}
}  // namespace

QValidator::State TextRules::validate(QString& text, int& position) const {
  if (ByCode) return Acceptable;
  if (text.contains(QLatin1Char('\n')) || text.contains(QLatin1Char('\r'))) {
    const QString behind = text.mid(position);
    text.truncate(position);
    text.remove(QLatin1Char('\r'));
    while (text.endsWith(QLatin1Char('\n'))) text.chop(1);
    text.replace(QLatin1Char('\n'), QLatin1Char(' '));
    position = static_cast<int>(text.size());
    text += behind;
  }
  if (Mask.isEmpty()) return Acceptable;
  if (Mask == QLatin1String(">")) {
    text = text.toUpper();
    return Acceptable;
  }
  const qsizetype whole = Mask.indexOf(QLatin1Char('.'));
  if (whole < 0) return IsNumberOf(text, Mask.size()) ? Acceptable : Invalid;
  const QString point = SystemDecimalPoint();
  const qsizetype mark = text.indexOf(point);
  if (mark < 0) return IsNumberOf(text, whole) ? Acceptable : Invalid;
  const bool fits =
      IsNumberOf(text.left(mark), whole) && IsNumberOf(text.mid(mark + point.size()), Mask.size() - whole - 1);
  return fits ? Acceptable : Invalid;
}
