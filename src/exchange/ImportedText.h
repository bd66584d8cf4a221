// Lines and amounts as other programs write them, in whatever country and encoding.
#pragma once

#include "base/Currency.h"

namespace ImportExport {

// Files can change their encoding from line to line: each is judged by its own bytes.
QString DecodeLine(const QByteArray& line);
// Without one a text is neither a date nor an amount.
bool HasDigit(const QString& text);
// The account that stands in the place of a category, "[Checking]", as the other end of a transfer; none in other
// texts.
std::optional<QString> AccountIn(const QString& category);
// Raises RuntimeException: the program can't hold this amount.
[[noreturn]] void RefuseAmount(const QString& amount);

// Amounts with either decimal mark, whatever stands around the digits: "$ 1,234.56", "1.234,56", "25.00-". Only
// "1,234" leaves a doubt, which the file's other amounts settle. Where none does, it depends on what is counted:
//
//   AmountReader amounts;
//   amounts.Learn("25.00");
//   amounts.Read("1,234");     // 1234, and without the line above 1.234
//   amounts.Read("1,234", 2);  // 1234 dollars in any case
class AmountReader {
 public:
  void Learn(const QString& amount);
  // 0 without a digit. Raises RuntimeException for an amount that the program can't hold. Money has the decimals of its
  // currency, other quantities any.
  Currency Read(const QString& amount, int64_t decimals = 4) const;
  Currency ReadPrice(const QString& price) const;  // also "10 1/2"

 private:
  int64_t mStops = 0;  // amounts with a full stop as their decimal mark, less those with a comma
};

}  // namespace ImportExport
