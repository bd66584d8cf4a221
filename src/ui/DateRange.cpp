/*
 * Turns a choice of range into its first and last day, counted from the given day. The cases do
 * plain arithmetic on day and month and rely on Date to carry numbers outside the calendar over
 * into the neighbouring month or year.
 */
#include "ui/DateRange.h"

#include "prefs/Preferences.h"

namespace UI {

DateRange ProcessTxRangeSettings(int64_t range, RangeOf page, const Date& now) {
  const int64_t year = now.Year(), month = now.Month(), day = now.Day();
  switch (range) {
    case Preferences::AllDates:
      return {Date(1800, 1, 1), Date(3000, 12, 31)};
    case Preferences::ThisMonth:
      // Day 0 of the next month is the last day of this one; in December that is day 0 of month
      // 13.
      return {Date(year, month, 1), Date(year, month + 1, 0)};
    case Preferences::ThisYear:
      return {Date(year, 1, 1), Date(year, 12, 31)};
    case Preferences::CustomDates: {
      const bool isRegister = page == RangeOf::Register;
      const Date start = isRegister ? Preferences::RegisterTxRangeStartDate : Preferences::BudgetTxRangeStartDate;
      const Date end = isRegister ? Preferences::RegisterTxRangeEndDate : Preferences::BudgetTxRangeEndDate;
      // A custom bound that isn't set falls back to the given day.
      return {start ? start : now, end ? end : now};
    }
    case Preferences::ThisWeek: {
      // Takes Weekday as 1 for Sunday, so a week runs from Monday to Sunday. On Wednesday the
      // 15th, (4 + 5) % 7 = 2 leads back to the 13th; on a Sunday it goes back 6 days.
      const int64_t monday = day - (now.Weekday() + 5) % 7;
      return {Date(year, month, monday), Date(year, month, monday + 6)};
    }
    case Preferences::LastMonth:
      return {Date(year, month - 1, 1), Date(year, month, 0)};
    case Preferences::LastSixMonths:
      // Six whole months without the current one: in March, month -3 is September of the year
      // before, and the range ends with February.
      return {Date(year, month - 6, 1), Date(year, month, 0)};
    default:
      return {now, now};
  }
}

}  // namespace UI
