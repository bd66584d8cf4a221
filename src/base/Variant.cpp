/*
 * Converts a value between the kinds a Variant can hold. Text and Double each decide what becomes
 * of every kind; Integer, Boolean, Money and Bytes take their own kind directly where they can and
 * build on these two for the rest, so a list raises from there. Comparison looks for one common
 * kind for both sides.
 */
#include "base/Variant.h"

#include "base/Exceptions.h"
#include "base/Number.h"
#include "base/Text.h"

namespace {

// std::visit calls the case whose parameter fits exactly, so a bool isn't taken for an int64_t.
template <class... Cases>
struct Switch : Cases... {
  using Cases::operator()...;
};

[[noreturn]] void Mismatch(const char* wanted) {
  throw TypeMismatchException(QStringLiteral("The value can't be read as %1").arg(QLatin1String(wanted)));
}

}  // namespace

Variant::Variant(const Date& value) {
  // No date leaves mValue empty, so IsNone() is true and IsDate() false.
  if (value) mValue = value;
}

QString Variant::Text() const {
  return std::visit(
      Switch{[](std::monostate) { return QString(); }, [](bool value) { return QString(value ? '1' : '0'); },
             [](int64_t value) { return QString::number(value); }, [](double value) { return ToPlainText(value); },
             [](Currency value) { return ToPlainText(value); }, [](const QString& value) { return value; },
             [](const QByteArray& value) { return DecodeField(value); },
             [](const Date& value) { return value.SqlTimeText(); },
             [](const std::shared_ptr<const List>&) -> QString { Mismatch("text"); }},
      mValue);
}

int64_t Variant::Integer() const {
  // Not by way of Double, which can't hold each whole number above 2^53: 9007199254740993 would
  // become 9007199254740992.
  if (IsInteger()) return std::get<int64_t>(mValue);
  // Units are ten-thousandths, and the division cuts off: 12.9999 has 129999 units and gives 12.
  if (IsCurrency()) return std::get<Currency>(mValue).Units() / 10000;
  if (IsText() || IsBytes()) return IntegerVal(Text());
  return ToInteger(Double());
}

double Variant::Double() const {
  return std::visit(
      Switch{[](std::monostate) { return 0.0; }, [](bool value) { return value ? 1.0 : 0.0; },
             [](int64_t value) { return static_cast<double>(value); }, [](double value) { return value; },
             [](Currency value) { return value.ToDouble(); }, [](const QString& value) { return Val(value); },
             [](const QByteArray& value) { return Val(DecodeField(value)); },
             [](const Date&) -> double { Mismatch("a number"); },
             [](const std::shared_ptr<const List>&) -> double { Mismatch("a number"); }},
      mValue);
}

bool Variant::Boolean() const {
  return (IsText() && Equal(Text(), QStringLiteral("true"))) || Double() != 0;
}

Currency Variant::Money() const {
  return IsCurrency() ? std::get<Currency>(mValue) : IsInteger() ? Currency(Integer()) : Currency(Double());
}

QByteArray Variant::Bytes() const {
  return IsBytes() ? std::get<QByteArray>(mValue) : Text().toUtf8();
}

Date Variant::DateValue() const {
  if (IsDate()) return std::get<Date>(mValue);
  if (IsNone()) return Date::None();
  if (IsText() || IsBytes()) return Date::FromSql(Text());
  Mismatch("a date");
}

const Variant::List& Variant::Items() const {
  // The caller gets a reference, so the empty list has to outlive the call. A stored list lives as
  // long as a Variant that shares it.
  static const List Empty;
  if (IsNone()) return Empty;
  if (!IsList()) Mismatch("a list");
  return *std::get<std::shared_ptr<const List>>(mValue);
}

bool operator==(const Variant& a, const Variant& b) {
  if (a.IsNone() || b.IsNone()) return a.IsNone() && b.IsNone();
  if (a.IsList() || b.IsList()) return a.IsList() && b.IsList() && a.Items() == b.Items();
  if (a.IsDate() || b.IsDate()) return a.IsDate() && b.IsDate() && a.DateValue() == b.DateValue();
  const auto isText = [](const Variant& value) { return value.IsText() || value.IsBytes(); };
  // The kinds above are settled first, because Text() of a list raises and none would equal an
  // empty text. The number 5 equals "5" but not "5.0".
  if (isText(a) || isText(b)) return Equal(a.Text(), b.Text());
  if (a.IsInteger() && b.IsInteger()) return a.Integer() == b.Integer();
  return a.Double() == b.Double();
}
