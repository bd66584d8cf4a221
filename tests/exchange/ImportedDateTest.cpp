/*
 * Checks how dates are recognized and read in the many ways that banks write them. LikelyOrder and
 * ClueIn judge from a text in which order its day, month and year stand, and ReadDate takes such
 * an order together with the text. Numbers alone depend on that order, while a month written as a
 * word settles its own place. Month names follow the default locale, so the fixture sets it to
 * German for each test and puts the former one back afterwards.
 */
#include "exchange/ImportedDate.h"

#include <gtest/gtest.h>

using namespace ImportExport;

namespace {

class ImportedDate : public testing::Test {
 protected:
  void SetUp() override { QLocale::setDefault(QLocale(QLocale::German)); }
  void TearDown() override { QLocale::setDefault(mBefore); }

 private:
  // Taken when the fixture is built, before SetUp changes the default, so TearDown also restores
  // it after a test that sets further locales.
  const QLocale mBefore;
};

}  // namespace

TEST_F(ImportedDate, IsReadInTheOrderOfTheFile) {
  const Date day(2016, 1, 31);
  // A year of three digits counts from 1900: 1900 + 116 = 2016.
  for (const char* text : {"1/31'16", "1/31/16", " 1/31/2016", "01-31-2016", "1/31/116"})
    EXPECT_EQ(ReadDate(text, DateOrder::MonthDayYear), day) << text;
  for (const char* text :
       {"31.01.2016", "31.1.16", "31/ 1'16", "31/01 2016", "So 31.01.2016", "dom. 31/01/2016", "'31/01/2016",
        "=31/01/2016", "31-01-2016 10:30", "31.01.2016 10:30:15,123", "31/01/2016:10:30:15", "10:30 31.01.2016"})
    EXPECT_EQ(ReadDate(text, DateOrder::DayMonthYear), day) << text;
  for (const char* text : {"2016-01-31 10:30:00", "20160131", "20160131120000", "2016 Jan 31", "2016年1月31日"})
    EXPECT_EQ(ReadDate(text, DateOrder::YearMonthDay), day) << text;
  // The name settles the month, so Jan 31 is read although the order asks for the day first.
  // 31012016 has no name and is cut by the order into 31, 01 and 2016.
  for (const char* text :
       {"31012016", "31 Jan 2016", "31-JAN-16", "Jan 31, 2016", "31. Januar 2016", "January 31st 2016",
        "Sonntag, den 31. Jan. 2016", "31-JAN-16 10.30.15 AM", "Jan-31-2016 10:30 AM", "Sun Jan 31 10:30:15 EST 2016",
        "segunda-feira, 31 Jan 2016", "dimanche 31/01/2016"})
    EXPECT_EQ(ReadDate(text, DateOrder::DayMonthYear), day) << text;
  // Taking the first name for the month would turn the second text into March 1.
  for (const char* text : {"1 Feb 2016", "mar. 1 feb. 2016"})  // a Tuesday in some languages
    EXPECT_EQ(ReadDate(text, DateOrder::MonthDayYear), Date(2016, 2, 1)) << text;
  for (const char* text : {"5. Mrz 16", "5 MAR 2016", "05-Mär-2016"})
    EXPECT_EQ(ReadDate(text, DateOrder::DayMonthYear), Date(2016, 3, 5)) << text;
  // 98 belongs to the last century, unlike the 16 in the texts above.
  EXPECT_EQ(ReadDate("12/31/98", DateOrder::MonthDayYear), Date(1998, 12, 31));
  const Date today;
  // The second text is SqlText without its first five characters: 2016-01-31 would leave 01-31.
  for (const QString& text : {QString("%1/%2").arg(today.Month()).arg(today.Day()), today.SqlText().mid(5)})
    EXPECT_EQ(ReadDate(text, DateOrder::MonthDayYear).SqlText(), today.SqlText()) << "The year can be missing";
  // Month 31 of 2016 lies two years and seven months on, hence July 2018, and 12 stays the day.
  EXPECT_EQ(ReadDate("31/12/2016", DateOrder::MonthDayYear), Date(2018, 7, 12));  // carried over
  EXPECT_EQ(ReadDate("nonsense", DateOrder::Today).SqlTimeText(), Date().SqlText() + " 00:00:00");
}

TEST_F(ImportedDate, TellsItsOrder) {
  // 3 and 4 could both be the month, so the given order stands. In the next text 31 can't be one,
  // which overrules it.
  EXPECT_EQ(LikelyOrder("3/4/16", DateOrder::DayMonthYear), DateOrder::DayMonthYear);
  EXPECT_EQ(LikelyOrder("12/31/98", DateOrder::DayMonthYear), DateOrder::MonthDayYear);
  for (const char* text : {"2016-12-31", "20161231"})
    EXPECT_EQ(LikelyOrder(text, DateOrder::MonthDayYear), DateOrder::YearMonthDay) << text;
  EXPECT_EQ(LikelyOrder("Total", DateOrder::MonthDayYear), DateOrder::Today);
  // Both orders read 1/1/16 as the same day, so it tells nothing. 2/1/16 could lie in January or
  // February, which the user has to decide, and 31 can't be a month, which is certain. Amounts
  // with several marks are no dates, nor is a date behind words such as Saldo.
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
                                                     {"Saldo 30.04.2016", OrderClue::NoDate},
                                                     {"per 30.04.2016", OrderClue::NoDate},
                                                     {"au 30/04/2016", OrderClue::NoDate}};
  for (const auto& [date, clue] : clues) EXPECT_EQ(ClueIn(date), clue) << date;
}

TEST_F(ImportedDate, MonthsAreThoseOfTheUsersLanguage) {
  // Under the German locale FEV is no month but Feb is. Summe 12 2016 also has a word beside
  // numbers and must not pass for a foreign month.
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
}
