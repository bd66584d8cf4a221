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
               {"none", 0},
               {"", 0}};
  for (const auto& [text, value, other] : cases) {
    AmountReader amounts;
    amounts.Learn(other);
    EXPECT_EQ(amounts.Read(text), Currency(value)) << text << " beside " << other;
  }
  EXPECT_THROW(AmountReader().Read("99999999999999999.00"), RuntimeException);
}

TEST(ImportedText, DatesReadInTheOrderOfTheFile) {
  const Date day(2016, 1, 31);
  for (const char* text : {"1/31'16", "1/31/16", " 1/31/2016", "01-31-2016"})
    EXPECT_EQ(ReadDate(text, DateOrder::MonthDayYear), day) << text;
  for (const char* text : {"31.01.2016", "31.1.16", "31/ 1'16"})
    EXPECT_EQ(ReadDate(text, DateOrder::DayMonthYear), day) << text;
  EXPECT_EQ(ReadDate("2016-01-31 10:30:00", DateOrder::YearMonthDay), day);
  EXPECT_EQ(ReadDate("12/31/98", DateOrder::MonthDayYear), Date(1998, 12, 31));
  EXPECT_EQ(ReadDate("31/12/2016", DateOrder::MonthDayYear), Date(2018, 7, 12));  // carried over
  EXPECT_EQ(LikelyOrder("3/4/16", DateOrder::DayMonthYear), DateOrder::DayMonthYear);
  EXPECT_EQ(LikelyOrder("12/31/98", DateOrder::DayMonthYear), DateOrder::MonthDayYear);
  EXPECT_EQ(LikelyOrder("2016-12-31", DateOrder::MonthDayYear), DateOrder::YearMonthDay);
  const std::pair<const char*, OrderClue> clues[] = {
      {"1/1/16", OrderClue::None},     {"2/1/16", OrderClue::ForUser},     {"1/31/16", OrderClue::Certain},
      {"31.1.98", OrderClue::Certain}, {"2016-02-01", OrderClue::Certain}, {"31-Jan-16", OrderClue::None},
      {"nonsense", OrderClue::None}};
  for (const auto& [date, clue] : clues) EXPECT_EQ(ClueIn(date), clue) << date;
  EXPECT_EQ(ReadDate("nonsense", DateOrder::Today).SqlTimeText(), Date().SqlText() + " 00:00:00");
}

TEST(ImportedText, EachLineIsReadInItsOwnEncoding) {
  EXPECT_EQ(DecodeLine("PM\xFCller"), QString("PMüller"));
  EXPECT_EQ(DecodeLine("PM\xC3\xBCller"), QString("PMüller"));
}
