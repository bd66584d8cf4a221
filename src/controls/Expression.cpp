#include "controls/Expression.h"

namespace {

struct Failure {};

// Reads from left to right; a bracket is read by a reader of its own kind on the same text.
class Reader {
 public:
  Reader(const QString& text, int64_t decimals) : mText(text), mDecimals(decimals) {}

  double All() {
    const double result = Sum();
    if (mAt < mText.size()) throw Failure();  // a closing bracket too many
    return result;
  }

 private:
  static bool IsOperator(QChar c) { return QStringView(u"+-*/^").contains(c); }

  QChar Next() {
    while (mAt < mText.size() && mText[mAt].isSpace()) ++mAt;
    return mAt < mText.size() ? mText[mAt] : QChar();
  }
  bool AtEnd() { return Next().isNull() || Next() == ')'; }

  // Powers bind tighter than products, those tighter than sums; each level works from left to right. An expression that
  // is empty or ends with an operator is worth 0.
  double Sum() {
    if (AtEnd()) return 0;
    std::vector<double> values{Operand({})};
    std::vector<QChar> operators;
    while (!AtEnd()) {
      const QChar sign = Next();
      if (!IsOperator(sign)) throw Failure();  // a bracket beside a number or another bracket
      ++mAt;
      if (AtEnd()) return 0;
      operators.push_back(sign);
      values.push_back(Operand(sign));
    }
    Work(values, operators, u"^");
    Work(values, operators, u"*/");
    Work(values, operators, u"+-");
    return values.front();
  }

  static void Work(std::vector<double>& values, std::vector<QChar>& operators, QStringView level) {
    for (size_t i = 0; i < operators.size();) {
      if (!level.contains(operators[i])) {
        ++i;
        continue;
      }
      values[i] = Result(values[i], operators[i], values[i + 1]);
      values.erase(values.begin() + static_cast<std::ptrdiff_t>(i) + 1);
      operators.erase(operators.begin() + static_cast<std::ptrdiff_t>(i));
    }
  }

  static double Result(double a, QChar sign, double b) {
    switch (sign.unicode()) {
      case '^':
        return std::pow(a, b);
      case '*':
        return a * b;
      case '/':
        return a / b;
      case '+':
        return a + b;
      default:
        return a - b;
    }
  }

  // A number or a bracket, with a sign that belongs to it: -3^2 is 9.
  double Operand(QChar before) {
    const bool negative = Next() == '-';
    if (negative) ++mAt;
    const double value = Next() == '(' ? Bracket() : Number(before);
    return negative ? -value : value;
  }

  double Bracket() {
    ++mAt;
    const double value = Sum();
    if (Next() != ')') throw Failure();
    ++mAt;
    return value;
  }

  double Number(QChar before) {
    const qsizetype start = mAt;
    while (mAt < mText.size() && !IsOperator(mText[mAt]) && mText[mAt] != '(' && mText[mAt] != ')') ++mAt;
    const QString number = mText.mid(start, mAt - start).trimmed();
    const bool isFactor = QStringView(u"*/^").contains(before) || QStringView(u"*^").contains(Next());
    const int64_t decimals = isFactor ? AnyDecimals : mDecimals;
    if (!IsNumber(number, decimals)) throw Failure();
    return ToNumber(number, decimals);
  }

  const QString& mText;
  const int64_t mDecimals;
  qsizetype mAt = 0;
};

}  // namespace

std::optional<double> Evaluate(const QString& expression, int64_t decimals) {
  QString text = expression.trimmed();
  for (QChar& c : text) {
    if (c == '[' || c == '{') c = '(';
    if (c == ']' || c == '}') c = ')';
  }
  while (!text.isEmpty() && QStringView(u"+-*/^").contains(text.back())) text = text.chopped(1).trimmed();
  // Each bracket costs room on the stack.
  if (text.isEmpty() || text.size() > 1000) return std::nullopt;
  try {
    const double result = Reader(text, decimals).All() + 0.0;  // no negative zero
    if (!std::isfinite(result)) return std::nullopt;
    // The digits that a double surely holds: 0.1+0.2 is 0.3.
    return QString::number(result, 'g', 15).toDouble();
  } catch (const Failure&) {
    return std::nullopt;
  }
}
