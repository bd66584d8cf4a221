// Numbers as text. ToNumber, IsNumber, ToText and Format speak the user's number format; Val and ToPlainText speak the
// one with a full stop, for SQL, files and the network. Whatever is written reads back as the very same number.
#pragma once

#include "base/Currency.h"

// The number at the start of a text, 0 without one: "12;34" gives 12, "-1" gives -1.
double Val(const QString& text);
int64_t IntegerVal(const QString& text);
int64_t ToInteger(double value);  // cut toward zero; the nearest end of the range for a value beyond it

// With less than three decimals, as most money has, the other mark before three digits groups them: "1.234" is 1234
// also where the system writes 1 234,00.
constexpr int64_t AnyDecimals = std::numeric_limits<int64_t>::max();
double ToNumber(const QString& text, int64_t decimals = AnyDecimals);
bool IsNumber(const QString& text, int64_t decimals = AnyDecimals);
inline int Compare(double a, double b) {
  return a < b ? -1 : b < a ? 1 : 0;
}
// Of the two readings of "1.125" the one that is nearer to what is expected; with 0, when nothing is, the usual one.
double ToNumberNear(const QString& text, double expected);
QString PlainDigits(const QString& text);  // with 0 to 9 for the digits of any writing
QString ToText(double value);
QString ToPlainText(double value);
QString ToPlainText(Currency value);

// A pattern such as "-#,.00": "-" a minus below zero, "#" integer digits, "," groups of three, "." the decimal mark,
// "0" behind it one decimal each. Before the mark of a value below 1 stands no digit (".50", though "0.00"), unless the
// pattern has a "0" there too: "-#,0.00".
QString Format(double value, const QString& pattern);

// Those that go with the digits 0 to 9, also where the system has digits and marks of its own.
QString SystemDecimalPoint();
QString SystemGroupSeparator();  // empty when the system groups no digits
