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
    AmountReader amounts;
    amounts.Learn(other);
    EXPECT_EQ(amounts.Read(text), Currency(value)) << text << " beside " << other;
  }
  const AmountReader amounts;
  EXPECT_EQ(amounts.Read("¥300,000", 0), Currency(300000));
  EXPECT_EQ(amounts.Read("-1.500", 2), Currency(-1500));
  EXPECT_EQ(amounts.Read("1,500", 3), Currency(1.5));  // dinars
  for (const auto& [text, price] : {std::pair("10 1/2", 10.5), {"3/4", 0.75}, {"10.25", 10.25}})
    EXPECT_EQ(amounts.ReadPrice(text), Currency(price)) << text;
  EXPECT_THROW(AmountReader().Read("99999999999999999.00"), RuntimeException);
}

TEST(ImportedText, DatesReadInTheOrderOfTheFile) {
  const QLocale before;
  const auto restore = qScopeGuard([&] { QLocale::setDefault(before); });
  QLocale::setDefault(QLocale(QLocale::German));
  const Date day(2016, 1, 31);
  for (const char* text : {"1/31'16", "1/31/16", " 1/31/2016", "01-31-2016", "1/31/116"})
    EXPECT_EQ(ReadDate(text, DateOrder::MonthDayYear), day) << text;
  for (const char* text :
       {"31.01.2016", "31.1.16", "31/ 1'16", "31/01 2016", "So 31.01.2016", "dom. 31/01/2016", "'31/01/2016",
        "=31/01/2016", "31-01-2016 10:30", "31.01.2016 10:30:15,123", "31/01/2016:10:30:15", "10:30 31.01.2016"})
    EXPECT_EQ(ReadDate(text, DateOrder::DayMonthYear), day) << text;
  for (const char* text : {"2016-01-31 10:30:00", "20160131", "20160131120000", "2016 Jan 31", "2016年1月31日"})
    EXPECT_EQ(ReadDate(text, DateOrder::YearMonthDay), day) << text;
  for (const char* text :
       {"31012016", "31 Jan 2016", "31-JAN-16", "Jan 31, 2016", "31. Januar 2016", "January 31st 2016",
        "Sonntag, den 31. Jan. 2016", "31-JAN-16 10.30.15 AM", "Jan-31-2016 10:30 AM", "Sun Jan 31 10:30:15 EST 2016"})
    EXPECT_EQ(ReadDate(text, DateOrder::DayMonthYear), day) << text;
  for (const char* text : {"1 Feb 2016", "mar. 1 feb. 2016"})  // a Tuesday in some languages
    EXPECT_EQ(ReadDate(text, DateOrder::MonthDayYear), Date(2016, 2, 1)) << text;
  for (const char* text : {"5. Mrz 16", "5 MAR 2016", "05-Mär-2016"})
    EXPECT_EQ(ReadDate(text, DateOrder::DayMonthYear), Date(2016, 3, 5)) << text;
  EXPECT_EQ(ReadDate("12/31/98", DateOrder::MonthDayYear), Date(1998, 12, 31));
  const Date today;
  for (const QString& text : {QString("%1/%2").arg(today.Month()).arg(today.Day()), today.SqlText().mid(5)})
    EXPECT_EQ(ReadDate(text, DateOrder::MonthDayYear).SqlText(), today.SqlText()) << "The year can be missing";
  EXPECT_EQ(ReadDate("31/12/2016", DateOrder::MonthDayYear), Date(2018, 7, 12));  // carried over
  EXPECT_EQ(LikelyOrder("3/4/16", DateOrder::DayMonthYear), DateOrder::DayMonthYear);
  EXPECT_EQ(LikelyOrder("12/31/98", DateOrder::DayMonthYear), DateOrder::MonthDayYear);
  for (const char* text : {"2016-12-31", "20161231"})
    EXPECT_EQ(LikelyOrder(text, DateOrder::MonthDayYear), DateOrder::YearMonthDay) << text;
  EXPECT_EQ(LikelyOrder("Total", DateOrder::MonthDayYear), DateOrder::Today);
  const std::pair<const char*, OrderClue> clues[] = {{"1/1/16", OrderClue::None},
                                                     {"2/1/16", OrderClue::ForUser},
                                                     {"1/31/16", OrderClue::Certain},
                                                     {"31.1.98", OrderClue::Certain},
                                                     {"20160201", OrderClue::Certain},
                                                     {"2016-02-01", OrderClue::Certain},
                                                     {"31-Jan-16", OrderClue::None},
                                                     {"Page 1 of 1", OrderClue::NoDate},
                                                     {"Mar. 2/2/16", OrderClue::None},
                                                     {"", OrderClue::NoDate},
                                                     {"1,23,501.78", OrderClue::NoDate},
                                                     {"12.1", OrderClue::NoDate},
                                                     {"1.011,12", OrderClue::NoDate},
                                                     {"1,23,116", OrderClue::NoDate},
                                                     {"00.00.0000", OrderClue::NoDate},
                                                     {"Total as on 30 Apr 2026", OrderClue::NoDate},
                                                     {"Saldo 30.04.2016", OrderClue::NoDate}};
  for (const auto& [date, clue] : clues) EXPECT_EQ(ClueIn(date), clue) << date;
  for (const auto& [date, isUnknown] : {std::pair("05 FEV 2016", true),
                                        {"Fev 5, 2016", true},
                                        {"5 de fevereiro de 2016", true},
                                        {"05 Feb 2016", false},
                                        {"Page 1 of 1", false},
                                        {"Summe 12 2016", false},
                                        {"", false}})
    EXPECT_EQ(HasUnknownMonth(date), isUnknown) << date;
  for (const auto& [country, date] : {std::pair("ru_RU", "5 мая 2016 г."),
                                      {"ru_RU", "5 май 16"},
                                      {"tr_TR", "5 MAYIS 2016"},
                                      {"fr_FR", "5 MAI 2016"}}) {
    QLocale::setDefault(QLocale(QLatin1String(country)));
    EXPECT_EQ(ReadDate(date, DateOrder::DayMonthYear), Date(2016, 5, 5)) << date;
  }
  EXPECT_EQ(ReadDate("nonsense", DateOrder::Today).SqlTimeText(), Date().SqlText() + " 00:00:00");
}

TEST(ImportedText, EachLineIsReadInItsOwnEncoding) {
  EXPECT_EQ(DecodeLine("PM\xFCller"), QString("PMüller"));
  EXPECT_EQ(DecodeLine("PM\xC3\xBCller"), QString("PMüller"));
}
