// Dates as other programs write them, in whatever country.
#pragma once

#include "base/Date.h"

namespace ImportExport {

// The order of the numbers in the dates of a file. Only the user knows it; when he doesn't, every date is today.
enum class DateOrder { MonthDayYear, DayMonthYear, YearMonthDay, Today };
// "1/31'16", "Fr 31.01.2016", "20160131", "31 Jan 2016", with months in English or the user's language; "31.01." is the
// last one. A number out of range carries over: 31 as a month is two and a half years. A text without a date is today.
Date ReadDate(const QString& date, DateOrder order);
// The usual order of the user's country, unless only another one makes this text a date; Today when none does.
DateOrder LikelyOrder(const QString& date, DateOrder usual);
// What a text tells of the order of dates in its file: it is none, it tells nothing (1/1/16), something to a user who
// knows the transaction (2/1/16), or all there is to know (1/31/16).
enum class OrderClue { NoDate, None, ForUser, Certain };
OrderClue ClueIn(const QString& date);
// "05 FEV 2016" where nobody writes février. It is no date, but means one.
bool HasUnknownMonth(const QString& date);

}  // namespace ImportExport
