/*
 * Checks how amounts and dates are written under several locales, and that an amount written
 * without its currency can be read back as the same number.
 */
#include <gtest/gtest.h>

#include "app/App.h"
#include "base/Number.h"
#include "support/DataFile.h"
#include "ui/Format.h"

namespace {

// Switches the locale of the whole process for one scope. The destructor goes back to the system's
// and not to the previous one, so these objects must not be nested.
class In {
 public:
  explicit In(const char* locale) { QLocale::setDefault(QLocale(locale)); }
  ~In() { QLocale::setDefault(QLocale::system()); }
};

TEST(Format, AmountsInTheUsersFormat) {
  In locale("en_US");
  DataFile file;
  EXPECT_EQ(UI::FormatAmount(1234.56, false, -1, "$", ""), "$ 1,234.56");
  EXPECT_EQ(UI::FormatAmount(-1234.5, false, -1, "$", ""), "$ -1,234.50");
  EXPECT_EQ(UI::FormatAmount(1234.56, true, -1, "", "EUR"), "1234.56 EUR");
  EXPECT_EQ(UI::FormatAmount(0.5, false, 2, "", ""), "0.50");
  // Rounds to zero and must lose its minus sign as well.
  EXPECT_EQ(UI::FormatAmount(-0.001, false, 2, "", ""), "0.00");
  EXPECT_EQ(UI::FormatAmount(0.5, true, 4, "", ""), ".5000");
  // The absurd number of places is cut to ten.
  EXPECT_EQ(UI::FormatAmount(0.5, true, 9'000'000'000, "", ""), "0.5000000000");
  file->BaseDecimalPlaces = 0;
  // With -1 the places come from the open file, here 0, so 1234.5 is rounded up.
  EXPECT_EQ(UI::FormatAmount(1234.5, false, -1, "", ""), "1,235");
}

TEST(Format, WhatIsShownCanBeTypedBack) {
  for (const char* name : {"en_US", "de_DE", "fr_CH"}) {
    In locale(name);
    SCOPED_TRACE(name);
    for (const double amount : {0.0, 0.5, -1234567.89, 1000.0, 999999.01}) {
      const QString text = UI::FormatAmount(amount, false, 2, "", "");
      EXPECT_TRUE(IsNumber(text)) << text.toStdString();
      EXPECT_EQ(ToNumber(text), amount) << text.toStdString();
    }
  }
}

TEST(Format, DatesAlwaysHaveTheirYear) {
  const Date date(2016, 2, 9);
  {
    In locale("en_US");  // writes two digits
    EXPECT_EQ(UI::SafeShortDate(date), "2/9/2016");
    EXPECT_FALSE(UI::EuroDateFormat());
    EXPECT_FALSE(UI::SQLDateFormat());
  }
  {
    In locale("de_DE");
    EXPECT_EQ(UI::SafeShortDate(date), "09.02.2016");
    EXPECT_TRUE(UI::EuroDateFormat());
  }
  {
    In locale("sv_SE");
    EXPECT_TRUE(UI::SQLDateFormat());
  }
}

}  // namespace
