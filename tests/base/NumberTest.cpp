/*
 * Pins how numbers are read and written in different countries. ToText, Format, ToNumber,
 * ToNumberNear and IsNumber follow the default QLocale, while Val, IntegerVal and ToPlainText use
 * the plain form with a point wherever they run. ToNumber gives the value of the part it could
 * read from the start, and IsNumber tells whether the whole text was a number, so "12 apples" is
 * 12 and yet no number. Currency holds amounts as whole ten-thousandths.
 */
#include "base/Number.h"

#include <gtest/gtest.h>

namespace {

struct NumberTest : testing::Test {
  // Takes the default locale as it is before the test body changes it. TearDown puts it back,
  // since the default belongs to the whole process.
  const QLocale before;
  void TearDown() override { QLocale::setDefault(before); }
};

}  // namespace

TEST_F(NumberTest, WhateverIsWrittenReadsBackInEveryCountry) {
  for (const char* country : {"en_US", "de_DE", "de_CH", "fr_CH", "fr_FR", "sv_SE", "es_ES", "en_IN", "ar_EG"}) {
    QLocale::setDefault(QLocale(country));
    // The comparison is exact, so ToText may drop no digit that matters: 0.1 + 0.2 differs from
    // 0.3 only in its last bits, and 5e-324 is the smallest Double above zero.
    for (double value : {0.0, 0.9, -0.5, 1.0 / 3, 0.1 + 0.2, 1000.0, -1234567.891, 1e15 + 0.25, 5e-324, 1.7e308}) {
      EXPECT_EQ(ToNumber(ToText(value)), value) << country;
      EXPECT_TRUE(IsNumber(ToText(value))) << country;
      EXPECT_EQ(Val(ToPlainText(value)), value);
    }
    for (const char* pattern : {"-#,.00", "-#.00", "-#,", "-#.0000"})
      for (double value : {0.0, 0.5, -0.25, 1000.0, -1234.5, 9876543.0}) {
        const QString text = Format(value, pattern);
        // This pattern has no decimals, so a value such as 0.5 is rounded and can't come back.
        if (QLatin1String(pattern) == "-#," && value != std::round(value)) continue;
        EXPECT_EQ(ToNumber(text), value) << country << ' ' << text.toStdString();
        EXPECT_TRUE(IsNumber(text)) << country << ' ' << text.toStdString();
      }
  }
}

TEST_F(NumberTest, TypedTextsAreReadAsTheirCountryWritesThem) {
  // With both signs present and the groups well formed, the later sign is the decimal one, so
  // "1.234,56" is 1234.56 even in en_US. With a single sign the country decides where groups are
  // possible: "1.500" is 1500 in de_DE and 1.5 in fr_CH. "0.125" and "1234.567" can't be grouped
  // numbers, so their point is decimal in de_DE too. In "1,23.50" the group is too short, and
  // reading stops after the 1.
  const struct {
    const char* Country;
    const char* Text;
    double Value;
    bool IsNumber;
  } cases[] = {
      {"en_US", " 1,000 ", 1000, true},
      {"en_US", "1,234,567.5", 1234567.5, true},
      {"en_US", ".50", 0.5, true},
      {"en_US", "-.5", -0.5, true},
      {"en_US", "000123", 123, true},
      {"en_US", "200,00", 200, true},  // a comma from another country's habit
      {"en_US", "1.234,56", 1234.56, true},
      {"en_US", "12.50,", 12.5, false},
      {"en_US", "12 apples", 12, false},
      {"en_US", "1.2.3", 1.2, false},
      {"en_US", "1e5", 1, false},
      {"en_US", "$40", 0, false},
      {"en_US", "", 0, false},
      {"en_US", "-", 0, false},
      {"en_US", ".", 0, false},
      {"en_US", "(", 0, false},
      {"en_US", "inf", 0, false},
      {"en_US", "nan", 0, false},
      {"de_DE", "1.234,56", 1234.56, true},
      {"de_DE", "1.500", 1500, true},
      {"de_DE", "12.50", 12.5, true},  // typed on the numeric keypad
      {"de_DE", "0.125", 0.125, true},
      {"de_DE", "12,50.", 12.5, false},
      {"de_DE", "1,234.56", 1234.56, true},
      {"de_DE", "1234.567", 1234.567, true},  // four digits in front: no group
      {"en_US", "1234,567", 1234.567, true},
      {"en_US", "1,23.50", 1, false},
      {"en_IN", "12,34,567.50", 1234567.5, true},
      {"ar_EG", "١٬٢٣٤٫٥٠", 1234.5, true},
      {"ar_EG", "1,234.50", 1234.5, true},
      {"fr_CH", "1 234,50", 1234.5, true},
      {"fr_CH", "1'234.50", 1234.5, true},
      {"fr_CH", "1.500", 1.5, true},
      {"de_CH", "1'234.50", 1234.5, true},
  };
  for (const auto& one : cases) {
    QLocale::setDefault(QLocale(one.Country));
    EXPECT_EQ(ToNumber(one.Text), one.Value) << one.Country << ' ' << one.Text;
    EXPECT_EQ(IsNumber(one.Text), one.IsNumber) << one.Country << ' ' << one.Text;
  }
}

TEST_F(NumberTest, MoneyWithoutAThirdDecimalHasThousands) {
  // The number of decimals settles a sign that isn't the country's own decimal sign. In pl_PL
  // three digits after the point can't be decimals of an amount with two, so "1.234" is 1234, but
  // with three or any decimals allowed it is 1.234. The country's own decimal sign keeps its
  // meaning regardless: "1,234" in pl_PL stays 1.234.
  const struct {
    const char* Country;
    const char* Text;
    double Value;
    int64_t Decimals = 2;
  } cases[] = {
      {"pl_PL", "1.234", 1234},
      {"pl_PL", "-1.234", -1234},
      {"pl_PL", "1.234,50", 1234.5},
      {"pl_PL", "1.234.567", 1234567},
      {"pl_PL", "1,234.50", 1234.5},
      {"pl_PL", "1,234", 1.234},
      {"pl_PL", "0.125", 0.125},
      {"pl_PL", "12.50", 12.5},
      {"pl_PL", "1234.567", 1234.567},
      {"pl_PL", "1.234", 1.234, 3},
      {"pl_PL", "1.234", 1.234, AnyDecimals},
      {"de_CH", "1,234", 1234},
      {"en_US", "1.234", 1.234},
      {"C", "1,234", 1234},
  };
  for (const auto& one : cases) {
    QLocale::setDefault(QLocale(one.Country));
    EXPECT_EQ(ToNumber(one.Text, one.Decimals), one.Value) << one.Country << ' ' << one.Text;
    EXPECT_TRUE(IsNumber(one.Text, one.Decimals)) << one.Country << ' ' << one.Text;
  }
}

TEST_F(NumberTest, AnAmbiguousRateIsTheReadingNearerToTheExpectedOne) {
  // In de_DE "1.125" can be 1125 or 1.125. Near 0.8 the small reading wins, and near 950 the large
  // one, which is only 175 away. An expected value of 0 gives no hint, so the country's reading
  // stands. "1,125" has only one reading there, whatever is expected.
  QLocale::setDefault(QLocale("de_DE"));
  EXPECT_EQ(ToNumberNear("1.125", 0.8), 1.125);
  EXPECT_EQ(ToNumberNear("1.125", 950), 1125);
  EXPECT_EQ(ToNumberNear("1,125", 950), 1.125);
  EXPECT_EQ(ToNumberNear("1.125", 0), 1125);
  QLocale::setDefault(QLocale("en_US"));
  EXPECT_EQ(ToNumberNear("1,125", 0.8), 1.125);
}

TEST_F(NumberTest, FormattedAsThePatternTells) {
  // A # before the point leaves out a leading zero, so 0.5 becomes ".5000", yet zero itself is
  // written "0.00". Halves round away from zero, -2.5 to "-3", and a value that rounds to zero
  // loses its minus sign.
  const struct {
    double Value;
    const char* Pattern;
    const char* Text;
  } cases[] = {
      {1234.56, "-#,.00", "1,234.56"},
      {-1234.5, "-#,.00", "-1,234.50"},
      {-1234.5, "-#.00", "-1234.50"},
      {1234567, "-#,", "1,234,567"},
      {0.5, "-#.0000", ".5000"},
      {0, "-#.00", "0.00"},
      {0.5, "-#,0.00", "0.50"},
      {-0.004, "-#.00", "0.00"},
      {1.005, "-#.00", "1.01"},  // 1.00499999999999989 as a Double, 1.0050 as an amount
      {-2.5, "-#", "-3"},
      {1234, "#,###", "1,234"},
      {0.1, ".#", ".1"},
      {0.123456, "-#.000000", ".123456"},
      {123456789012345.0, "-#,.00", "123,456,789,012,345.00"},
  };
  QLocale::setDefault(QLocale("en_US"));
  for (const auto& one : cases) EXPECT_EQ(Format(one.Value, one.Pattern), one.Text);
  QLocale::setDefault(QLocale("de_DE"));
  EXPECT_EQ(Format(-1234.5, "-#,.00"), "-1.234,50");
}

TEST_F(NumberTest, LeadingNumberOfPlainTexts) {
  // Exponents count here, unlike in ToNumber, but "2e" has no digits after the e and ends at the
  // 2. 9007199254740993 is 2^53 + 1, which no Double can hold: Val gives the neighbour below,
  // while IntegerVal keeps every digit and stops at the largest int64_t.
  const struct {
    const char* Text;
    double Value;
    int64_t Whole;
  } cases[] = {
      {"12;34", 12, 12},
      {"-1", -1, -1},
      {"12&label=x", 12, 12},
      {" 7.9", 7.9, 7},
      {"-7.9", -7.9, -7},
      {"1.5e-05", 0.000015, 0},
      {"2e", 2, 2},
      {"folder", 0, 0},
      {"9007199254740993", 9007199254740992, 9007199254740993},
      {"99999999999999999999", 1e20, std::numeric_limits<int64_t>::max()},
  };
  // A country with a decimal comma shows that these functions don't follow the default locale.
  QLocale::setDefault(QLocale("de_DE"));
  for (const auto& one : cases) {
    EXPECT_EQ(Val(one.Text), one.Value) << one.Text;
    EXPECT_EQ(IntegerVal(one.Text), one.Whole) << one.Text;
  }
  EXPECT_EQ(ToPlainText(Currency(1245.5)), "1245.5");
}

TEST(Currency, KeepsFourDecimals) {
  EXPECT_EQ(Currency(0.29).Units(), 2900);
  EXPECT_EQ((Currency(57) / 100).Units(), 5700);
  // In units this is 1000 + 2000 = 3000, exact where the same sum of Doubles would miss 0.3.
  EXPECT_EQ((Currency(0.1) + Currency(0.2)), Currency(0.3));
  // What has no place in a 64-bit count of units, such as NaN or 1e300, becomes zero.
  EXPECT_EQ(Currency(std::nan("")).Units(), 0);
  EXPECT_EQ(Currency(1e300).Units(), 0);
  EXPECT_EQ(Currency(123456789012.3456).ToDouble(), 123456789012.3456);
}
