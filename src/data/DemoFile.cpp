/*
 * Moves the demo rows of May 2012 into today's month and those of April into the month before,
 * with one UPDATE per table and month, all under one Change.
 */
#include "data/DemoFile.h"

#include "data/WorkingCopy.h"

namespace Data {

namespace {

void MoveMonth(Database& database, const QString& table, const QString& column, const Date& from, const Date& to) {
  // Day 0 of the next month is the last day of this one. Moved to June, "2012-05-31" gets the day
  // min(30, 31) = 30.
  const Date lastDay(to.Year(), to.Month() + 1, 0);
  // The text of a date is "YYYY-MM-DD" with a time perhaps behind it; the time stays.
  const QString statement = "UPDATE " + table + " SET " + column + " = ? || printf('%02d', min(?, CAST(substr(" +
                            column + ", 9, 2) AS INTEGER))) || substr(" + column + ", 11) WHERE substr(" + column +
                            ", 1, 8) = ?";
  database.SQLExecuteSafe(statement, {to.SqlText().left(8), lastDay.Day(), from.SqlText().left(8)});
}

}  // namespace

void MoveDemoDates(Database& database, const Date& today) {
  const Date april(2012, 4, 1), may(2012, 5, 1);
  const Date thisMonth(today.Year(), today.Month(), 1), lastMonth(today.Year(), today.Month() - 1, 1);
  const OwnDoing doing(database.Copy);
  Change change(database);
  // May goes first: with today in June 2012, April moved first would land in May and then be moved
  // again.
  MoveMonth(database, "Transactions", "TransactionDate", may, thisMonth);
  MoveMonth(database, "Transactions", "TransactionDate", april, lastMonth);
  MoveMonth(database, "Reminders", "ReminderDate", may, thisMonth);
  change.Commit();
}

}  // namespace Data
