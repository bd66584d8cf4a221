/*
 * Checks how amounts, prices and lines of text are read from files of any country. An AmountReader
 * can learn from another amount of the file which mark separates the decimals, and Read then uses
 * that where a mark could mean either. DecodeLine judges each line by its own bytes.
 */
#include "exchange/ImportedText.h"

#include <gtest/gtest.h>

#include "base/Exceptions.h"

using namespace ImportExport;

TEST(ImportedText, AmountsReadAsAnyCountryWritesThem) {
  const struct {
    const char* Text;
    double Value;
    const char* Other = "";  // another amount of the file
  } cases[] = {{"1234.56", 1234.56},
               {"$ 1,234.56", 1234.56},
               {"-1.234,56", -1234.56},
               {"1 234,5", 1234.5},
               {"1,234,567", 1234567},
               {"1.234.567,89", 1234567.89},
               {"(12.00)", 12},
               {"25.00-", -25},
               {"1,234", 1.234},
               {"1,234", 1234, "25.00"},
               {"1,234", 1.234, "25,00"},
               {"1.234", 1234, "25,00"},
               {"0.125", 0.125, "25,00"},
               {"10.", 10},
               {"1.012,50 kr.", 1012.5},
               {"Fr. 12.50", 12.5},
               {"5'000.-", 5000},
               {"-50,--", -50},
               {"–5,00", -5},
               {"50,–", 50},
               {"500/-", 500},
               {"S/. 25.00", 25},
               {"-B/.1,234.50", -1234.5},
               {"none", 0},
               {"", 0}};
  for (const auto& [text, value, other] : cases) {
    // Each case needs a new reader, or what one taught would decide the next. Alone, 1,234 is read
    // as 1.234; beside 25.00 the comma has to group thousands, which makes 1234.
    AmountReader amounts;
    amounts.Learn(other);
    EXPECT_EQ(amounts.Read(text), Currency(value)) << text << " beside " << other;
  }
  const AmountReader amounts;
  // The second argument is how many decimals the money has. Three digits behind a mark are
  // thousands with 0 or 2, and decimals with 3.
  EXPECT_EQ(amounts.Read("¥300,000", 0), Currency(300000));
  EXPECT_EQ(amounts.Read("-1.500", 2), Currency(-1500));
  EXPECT_EQ(amounts.Read("1,500", 3), Currency(1.5));  // dinars
  for (const auto& [text, price] : {std::pair("10 1/2", 10.5), {"3/4", 0.75}, {"10.25", 10.25}})
    EXPECT_EQ(amounts.ReadPrice(text), Currency(price)) << text;
  EXPECT_THROW(AmountReader().Read("99999999999999999.00"), RuntimeException);
}

TEST(ImportedText, EachLineIsReadInItsOwnEncoding) {
  // FC followed by a plain letter is not valid UTF-8, so this line is read in a single-byte
  // encoding, while C3 BC is the same ü in UTF-8.
  EXPECT_EQ(DecodeLine("PM\xFCller"), QString("PMüller"));
  EXPECT_EQ(DecodeLine("PM\xC3\xBCller"), QString("PMüller"));
}
