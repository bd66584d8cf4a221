// Lines, amounts and dates as other programs write them, in whatever country and encoding.
#pragma once

#include "base/Currency.h"
#include "base/Date.h"

namespace ImportExport {

// Files can change their encoding from line to line: each is judged by its own bytes.
QString DecodeLine(const QByteArray& line);
// Without one a text is neither a date nor an amount.
bool HasDigit(const QString& text);
// Raises RuntimeException: the program can't hold this amount.
[[noreturn]] void RefuseAmount(const QString& amount);

// Amounts with either decimal mark, whatever stands around the digits: "$ 1,234.56", "1.234,56", "25.00-". Only
// "1,234" leaves a doubt, which the file's other amounts settle. Where none does, it depends on what is counted:
//
//   AmountReader amounts;
//   amounts.Learn("25.00");
//   amounts.Read("1,234");     // 1234, and without the line above 1.234
//   amounts.Read("1,234", 2);  // 1234 dollars in any case
class AmountReader {
 public:
  void Learn(const QString& amount);
  // 0 without a digit. Raises RuntimeException for an amount that the program can't hold. Money has the decimals of its
  // currency, other quantities any.
  Currency Read(const QString& amount, int64_t decimals = 4) const;
  Currency ReadPrice(const QString& price) const;  // also "10 1/2"

 private:
  int64_t mStops = 0;  // amounts with a full stop as their decimal mark, less those with a comma
};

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
