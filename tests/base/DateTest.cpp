/*
 * Pins how Date turns parts, stored texts and institutions' texts into a calendar day and back
 * into text. Carrying is checked with chosen parts and then over 3000 consecutive days, with QDate
 * as the independent calendar. A text that can't be read gives the none date, which is false as a
 * condition and throws when asked for its parts.
 */
#include "base/Date.h"

#include "base/Exceptions.h"

#include <gtest/gtest.h>

TEST(Date, PartsOutOfRangeCarryOver) {
  // Month 0 is December of the year before, so month -11 of 2016 is January 2015. Day 31 of
  // February 2015 lies three days past the 28th and becomes 3 March.
  const struct {
    int64_t Year, Month, Day;
    const char* Text;
  } cases[] = {
      {2016, 3, 0, "2016-02-29"},  {2016, 1, 35, "2016-02-04"},  {2016, 14, 1, "2017-02-01"},
      {2016, 0, 31, "2015-12-31"}, {2016, -11, 1, "2015-01-01"}, {2015, 2, 31, "2015-03-03"},
      {16, 3, 9, "0016-03-09"},    {123456, 1, 1, "9999-12-31"},
  };
  for (const auto& one : cases) {
    EXPECT_EQ(Date(one.Year, one.Month, one.Day).SqlText(), one.Text);
    Date date = Date::FromSql("2016-01-31 14:30:05");
    date.SetDay(one.Year, one.Month, one.Day);
    EXPECT_EQ(date.SqlText(), one.Text);
    // SetDay keeps the time of day, so the 5 seconds stay. Only a year past 9999 is cut to the
    // last moment of 9999, which ends in 59.
    EXPECT_EQ(date.Second(), one.Year > 9999 ? 59 : 5);
  }
  Date date(2015, 1, 31);
  date.SetMonth(2);
  EXPECT_EQ(date.SqlText(), "2015-03-03");
}

TEST(Date, EveryDayFollowsTheOneBefore) {
  const Date first(1999, 12, 25);
  for (int day = 0; day < 3000; ++day) {
    const Date date(1999, 12, 25 + day);
    EXPECT_EQ(date.Seconds() - first.Seconds(), day * 86400.0);
    // Weekdays count from Sunday as 1: day 0 gives 6 % 7 + 1 = 7, and the next day 7 % 7 + 1 = 1.
    EXPECT_EQ(date.Weekday(), (day + 6) % 7 + 1);  // a Saturday
    const QDate same = QDate(1999, 12, 25).addDays(day);
    ASSERT_EQ(date.SqlText(), same.toString(Qt::ISODate));
    ASSERT_EQ(Date::FromSql(date.SqlText()), date);
  }
}

TEST(Date, TextsOfTheFileAndOfInstitutions) {
  EXPECT_EQ(Date::FromSql("1990-01-01 00:00:00"), Date(1990, 1, 1));
  for (const char* text : {"", "2016", "2016-13-01", "0000-00-00", "03/09/2016"})
    EXPECT_TRUE(Date::FromSql(text).IsNone()) << text;
  EXPECT_EQ(Date::FromInstitution("03/09/2016").SqlTimeText(), "2016-03-09 00:00:00");
  EXPECT_EQ(Date::FromInstitution("03/09/2016 02:30:00 PM").SqlTimeText(), "2016-03-09 14:30:00");
  EXPECT_EQ(Date::FromInstitution("03/09/2016 12:05:00 AM").SqlTimeText(), "2016-03-09 00:05:00");
  EXPECT_TRUE(Date::FromInstitution("2016-03-09").IsNone());
}

TEST(Date, NoneIsToldFromDates) {
  const Date none = Date::None();
  EXPECT_FALSE(none);
  EXPECT_NE(none, Date(1, 1, 1));
  EXPECT_THROW(none.Year(), NilObjectException);
  EXPECT_THROW(none.ShortText(), NilObjectException);
}

TEST(Date, SystemFormats) {
  const QLocale before;
  // The default locale holds for the whole process, so it is put back at the end for the tests
  // that follow.
  QLocale::setDefault(QLocale("de_DE"));
  const Date date = Date::FromSql("2016-03-09 14:30:00");
  EXPECT_EQ(date.ShortText(), "09.03.2016");
  EXPECT_EQ(date.LongText(), "Mi., 9. März 2016");
  EXPECT_EQ(date.TimeText(), "14:30");
  QLocale::setDefault(before);
}
