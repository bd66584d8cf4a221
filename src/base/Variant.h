// A value whose kind is known only at run time: tags of rows and cells, keys of dictionaries, bound values of SQL.
// Reading it as another kind converts as a user would expect: a text by its leading number, none as "" or 0.
#pragma once

#include "base/Currency.h"
#include "base/Date.h"

class Variant {
 public:
  using List = std::vector<Variant>;

  Variant() = default;
  Variant(std::nullptr_t) {}
  Variant(bool value) : mValue(value) {}
  template <std::integral Whole>
  requires(!std::same_as<Whole, bool>) Variant(Whole value) : mValue(static_cast<int64_t>(value)) {}
  Variant(double value) : mValue(value) {}
  Variant(const std::optional<double>& value) {
    if (value) mValue = *value;
  }
  Variant(Currency value) : mValue(value) {}
  Variant(const QString& value) : mValue(value) {}
  Variant(const char* value) : mValue(QString::fromUtf8(value)) {}
  Variant(const QByteArray& value) : mValue(value) {}
  Variant(const Date& value);  // none for no date
  Variant(List values) : mValue(std::make_shared<const List>(std::move(values))) {}

  bool IsNone() const { return mValue.index() == 0; }
  bool IsText() const { return std::holds_alternative<QString>(mValue); }
  bool IsInteger() const { return std::holds_alternative<int64_t>(mValue); }
  bool IsDouble() const { return std::holds_alternative<double>(mValue); }
  bool IsBoolean() const { return std::holds_alternative<bool>(mValue); }
  bool IsCurrency() const { return std::holds_alternative<Currency>(mValue); }
  bool IsBytes() const { return std::holds_alternative<QByteArray>(mValue); }
  bool IsDate() const { return std::holds_alternative<Date>(mValue); }
  bool IsList() const { return std::holds_alternative<std::shared_ptr<const List>>(mValue); }

  // A kind that can't become the asked one (a list as a number) raises TypeMismatchException.
  QString Text() const;
  int64_t Integer() const;
  double Double() const;
  bool Boolean() const;
  Currency Money() const;
  QByteArray Bytes() const;
  Date DateValue() const;  // none for none and for a text that is no date
  const List& Items() const;

  // Numbers by value, texts without letter case, a text equals the number whose digits it is; none only equals none.
  friend bool operator==(const Variant& a, const Variant& b);

 private:
  std::variant<std::monostate, bool, int64_t, double, Currency, QString, QByteArray, Date, std::shared_ptr<const List>>
      mValue;
};
