#include "framework/TextRules.h"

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
  // Full stop and comma are both let in: which of them is the decimal mark shows when the text is read as a number. To
  // drop one would make 1250 of "12.50" where the system has a comma.
  const auto isMark = [](QChar c) { return c == u'.' || c == u','; };
  const qsizetype mark = std::max(text.lastIndexOf(u'.'), text.lastIndexOf(u','));
  if (mark < 0) return IsNumberOf(text, whole) ? Acceptable : Invalid;
  QString before = text.left(mark);
  before.removeIf(isMark);
  return IsNumberOf(before, whole) && IsNumberOf(text.mid(mark + 1), Mask.size() - whole - 1) ? Acceptable : Invalid;
}
