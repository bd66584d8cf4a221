/*
 * Turns foreign text into amounts in two steps. Figures strips a text to its digits, marks and
 * sign and says which mark is the decimal one if the text proves it. AmountReader counts these
 * proofs in Learn and falls back on the count in Read when a single amount leaves it open, so
 * Learn has to see the other amounts first.
 */
#include "exchange/ImportedText.h"

#include <QRegularExpression>
#include <charconv>

#include "base/Encoding.h"
#include "base/Exceptions.h"

namespace ImportExport {

namespace {

bool IsMark(char c) {
  return c == '.' || c == ',';
}

// The digits and marks of an amount, and whether it is below zero.
struct Figures {
  QByteArray Text;
  bool Negative = false;

  explicit Figures(const QString& amount) {
    QChar before;
    for (const QChar c : amount) {
      const bool isMinus = c == u'\u2212' || c.category() == QChar::Punctuation_Dash;
      // The dashes of "50,--" follow a mark and stand for cents, while that of "25.00-" follows a
      // digit and makes the amount negative.
      const bool standsForDecimals = !Text.isEmpty() && (IsMark(Text.back()) || before == u'/');  // "50,--" and "50/-"
      const bool endsWord = before.isLetter() || before == u'/';  // a full stop behind "kr" or "S/" is no mark
      if (isMinus && !standsForDecimals) Negative = true;
      if ((c >= u'0' && c <= u'9') || (!endsWord && (c == u'.' || c == u','))) Text += static_cast<char>(c.unicode());
      before = c;
    }
  }

  // The place of the last mark; -1 without one.
  qsizetype LastMark() const { return std::max(Text.lastIndexOf('.'), Text.lastIndexOf(',')); }

  // The decimal mark that the amount shows beyond doubt; 0 when it shows none.
  char DecimalMark() const {
    const qsizetype last = LastMark();
    if (last < 0) return 0;
    const char mark = Text[last], other = mark == '.' ? ',' : '.';
    // "1.234.567" repeats its full stop, so only a comma could be its decimal mark.
    if (Text.count(mark) > 1) return other;  // it groups thousands
    // "1,234" has three digits behind the mark and one to three before it, so it stays open.
    // "0,234" and "1234,567" can't be grouped thousands, and their comma is the decimal mark.
    const bool canGroup = Text.size() - last == 4 && last >= 1 && last <= 3 && Text[0] != '0';
    return Text.contains(other) || !canGroup ? mark : 0;
  }
};

}  // namespace

QString DecodeLine(const QByteArray& line) {
  return Decode(line, GuessEncoding(line));
}

bool HasDigit(const QString& text) {
  return std::any_of(text.begin(), text.end(), [](QChar c) { return c >= u'0' && c <= u'9'; });
}

std::optional<QString> AccountIn(const QString& category) {
  // The length test keeps a lone bracket from giving a negative length below. "[]" passes and
  // gives an empty name.
  if (category.size() < 2 || !category.startsWith(u'[') || !category.endsWith(u']')) return {};
  return Trim(category.sliced(1, category.size() - 2));
}

void RefuseAmount(const QString& amount) {
  constexpr qsizetype MostQuoted = 40;
  throw RuntimeException("The file has an amount that is too large: " + amount.left(MostQuoted));
}

void AmountReader::Learn(const QString& amount) {
  const char mark = Figures(amount).DecimalMark();
  if (mark != 0) mStops += mark == '.' ? 1 : -1;
}

Currency AmountReader::Read(const QString& amount, int64_t decimals) const {
  const Figures figures(amount);
  char mark = figures.DecimalMark();
  if (mark == 0) mark = mStops > 0 ? '.' : mStops < 0 ? ',' : 0;
  const qsizetype last = figures.LastMark();
  // With a known mark the last one counts only if it is that mark: where full stops lead, "1,234"
  // is 1234. With no lead either way, two decimals make it 1234 and four make it 1.234.
  const bool hasDecimals = last >= 0 && (mark == 0 ? decimals > 2 : figures.Text[last] == mark);

  QByteArray plain;
  for (qsizetype i = 0; i < figures.Text.size(); ++i)
    if (!IsMark(figures.Text[i])) {
      plain += figures.Text[i];
    } else if (hasDecimals && i == last) {
      plain += '.';
    }
  // Text without a digit fails to convert and leaves this 0 untouched.
  double value = 0;
  const auto result = std::from_chars(plain.cbegin(), plain.cend(), value);
  if (result.ec == std::errc::result_out_of_range || !Currency::Holds(value)) RefuseAmount(amount);
  return figures.Negative ? -Currency(value) : Currency(value);
}

Currency AmountReader::ReadPrice(const QString& price) const {
  static const QRegularExpression fraction("(\\d+)/(\\d+)$");
  const QRegularExpressionMatch match = fraction.match(price);
  // Without a match the capture is empty and gives 0, as "1/0" does, and the whole text is read as
  // a plain amount. "10 1/2" gives 10 plus 0.5.
  const double divisor = match.captured(2).toDouble();
  if (divisor == 0) return Read(price);
  return Read(price.first(match.capturedStart())) + Currency(match.captured(1).toDouble() / divisor);
}

}  // namespace ImportExport
