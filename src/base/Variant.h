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
  Variant(bool value) : value_(value) {}
  template <std::integral Whole>
  requires(!std::same_as<Whole, bool>) Variant(Whole value) : value_(static_cast<int64_t>(value)) {}
  Variant(double value) : value_(value) {}
  Variant(Currency value) : value_(value) {}
  Variant(const QString& value) : value_(value) {}
  Variant(const char* value) : value_(QString::fromUtf8(value)) {}
  Variant(const QByteArray& value) : value_(value) {}
  Variant(const Date& value);  // none for no date
  Variant(List values) : value_(std::make_shared<const List>(std::move(values))) {}

  bool IsNone() const { return value_.index() == 0; }
  bool IsText() const { return std::holds_alternative<QString>(value_); }
  bool IsInteger() const { return std::holds_alternative<int64_t>(value_); }
  bool IsDouble() const { return std::holds_alternative<double>(value_); }
  bool IsBoolean() const { return std::holds_alternative<bool>(value_); }
  bool IsCurrency() const { return std::holds_alternative<Currency>(value_); }
  bool IsBytes() const { return std::holds_alternative<QByteArray>(value_); }
  bool IsDate() const { return std::holds_alternative<Date>(value_); }
  bool IsList() const { return std::holds_alternative<std::shared_ptr<const List>>(value_); }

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
      value_;
};
