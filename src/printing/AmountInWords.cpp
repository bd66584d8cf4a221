#include "printing/AmountInWords.h"

#include "ui/Format.h"

namespace Checks {

namespace {

// The words bring the blanks around them along. Where two meet, two blanks stand on the check.
QString GetDigit(int64_t digit) {
  static const char* const words[] = {"", "One", "Two", "Three", "Four", "Five", "Six", "Seven", "Eight", "Nine"};
  return words[digit];
}

QString GetTens(int64_t number) {
  static const char* const teens[] = {"Ten",     "Eleven",  "Twelve",    "Thirteen", "Fourteen",
                                      "Fifteen", "Sixteen", "Seventeen", "Eighteen", "Nineteen"};
  static const char* const tens[] = {"",       "",       "Twenty ",  "Thirty ", "Forty ",
                                     "Fifty ", "Sixty ", "Seventy ", "Eighty ", "Ninety "};
  return number / 10 == 1 ? QString(teens[number % 10]) : tens[number / 10] + GetDigit(number % 10);
}

QString GetHundreds(int64_t number) {
  return (number >= 100 ? GetDigit(number / 100) + " Hundred " : QString()) + GetTens(number % 100);
}

}  // namespace

// The digits are those of the amount in figures, so that the two never differ.
QString GenerateText(Currency amount, int64_t decimals) {
  const QStringList figures = UI::FormatAmount(amount.Abs(), true, decimals).split(UI::GetDecimalPoint());
  const QString cents = (figures.value(1) + "00").left(2);

  QString words;
  int64_t whole = figures[0].toLongLong();
  for (const char* scale : {"", " Thousand ", " Million ", " Billion ", " Trillion "}) {
    if (whole % 1000 > 0) words.prepend(GetHundreds(whole % 1000) + scale);
    whole /= 1000;
  }
  return (words.isEmpty() ? "Zero" : words) + " and " + cents + "/100";
}

}  // namespace Checks
