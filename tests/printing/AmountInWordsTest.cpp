/*
 * Checks the words for amounts from zero to trillions under two locales, since the text must not
 * follow the user's number format.
 */
#include "printing/AmountInWords.h"

#include <gtest/gtest.h>

#include <QLocale>

TEST(AmountInWords, ReadsAsOnACheck) {
  struct Case {
    Currency Amount;
    const char* Words;
    int64_t Decimals = 2;
  };
  // The double spaces after round tens and hundreds are part of the expected text. Digits past the
  // cents are cut, not rounded: 1.239 gives 23/100. Ten thousand units make one, so the long
  // number reads 123,456,789,012,345.67.
  const Case cases[] = {
      {0, "Zero and 00/100"},
      {0.01, "Zero and 01/100"},
      {1, "One and 00/100"},
      {19.99, "Nineteen and 99/100"},
      {20, "Twenty  and 00/100"},
      {100.05, "One Hundred  and 05/100"},
      {1245.23, "One Thousand Two Hundred Forty Five and 23/100"},
      {1000000, "One Million  and 00/100"},
      {1020000, "One Million Twenty  Thousand  and 00/100"},
      {Currency::FromUnits(1'234'567'890'123'456'700),
       "One Hundred Twenty Three Trillion Four Hundred Fifty Six Billion Seven Hundred Eighty Nine Million Twelve "
       "Thousand Three Hundred Forty Five and 67/100"},
      {1.239, "One and 23/100", 3},
      {1245, "One Thousand Two Hundred Forty Five and 00/100", 0},
  };
  // A default QLocale holds the default of this moment, which is put back at the end.
  const QLocale before;
  for (const char* locale : {"en_US", "de_DE"}) {
    QLocale::setDefault(QLocale(locale));
    for (const Case& each : cases) EXPECT_EQ(Checks::GenerateText(each.Amount, each.Decimals), each.Words);
  }
  QLocale::setDefault(before);
}
