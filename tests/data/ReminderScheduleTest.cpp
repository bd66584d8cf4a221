/*
 * Checks how reminders move from one due date to the next and how those that are due become
 * transactions. In most tests Remind puts reminders with one split line into a fresh DataFile,
 * Data::UpdateReminder or Data::ProcessAutoRecordReminders works on them, and Due reads back where
 * they stand. These tests count dates in days from today, so their expectations hold on whichever
 * day they run.
 */
#include "data/ReminderSchedule.h"

#include "support/DataFile.h"
#include "support/Errors.h"

#include <gtest/gtest.h>

namespace {

// The sum may lie outside the month, such as 5 - 30 = -25, so the tests rely on SetDay to carry
// into neighbouring months.
Date Today(int64_t days = 0) {
  Date day = Date().AtMidnight();
  day.SetDay(day.Day() + days);
  return day;
}

// A reminder due so many days from now, with a line of its own.
int64_t Remind(DataFile& file, int64_t days, const Variant& repeat, const Variant& end = nullptr) {
  // A null repeat makes a one-off, a null end sets no limit. TransactionReminder stays unset here,
  // so tests that want a transaction recorded set it afterwards.
  const int64_t id = file.Add(
      "Reminders", {{"ReminderDate", Today(days)}, {"Repeat", repeat}, {"EndDate", end}, {"AutoRecord", true}});
  file.Add("Splits", {{"ReminderID", id}, {"Withdrawal", 5}});
  return id;
}

// "gone", or the days from now until the reminder is due.
QString Due(const DataFile& file, int64_t id) {
  const auto row = file->SQLSelectSafe("SELECT ReminderDate FROM Reminders WHERE ID = ?", {id});
  const int64_t lines = file->SQLSelectSafe("SELECT ID FROM Splits WHERE ReminderID = ?", {id})->RecordCount();
  // A reminder has one line and an erased one has none, so a line that outlives its reminder fails
  // here.
  EXPECT_EQ(lines, row->RecordCount());
  if (row->AtEnd()) return "gone";
  return QString::number(row->Field("ReminderDate").DateValue().DayNumber() - Today().DayNumber());
}

}  // namespace

TEST(ReminderSchedule, StepsFromOneOccurrenceToTheNext) {
  // A repeat is a count and a unit, where 0 means days, 1 weeks, 2 months and 3 years. A dash
  // expects no date: the step would pass the year 9999, or the text lacks a part, names unit 4 or
  // has a count below 1.
  const struct {
    const char* Repeat;
    const char* Dates;
  } cases[] = {
      {"1,2", "2015-01-31 2015-02-28 2015-03-28 2015-04-28"},
      {"1,2", "2016-01-31 2016-02-29 2016-03-29"},
      {"3,2", "2023-11-30 2024-02-29"},
      {"13,2", "2015-11-10 2016-12-10"},
      {"14,2", "2023-05-15 2024-07-15"},
      {"1,3", "2016-02-29 2017-02-28 2018-02-28"},
      {"4,3", "2024-02-29 2028-02-29"},
      {"2,1", "2015-12-25 2016-01-08"},
      {"10,0", "2023-12-25 2024-01-04"},
      {"1,0", "2015-12-31 2016-01-01"},
      {"99999,0", "9999-01-01 -"},
      {"1,3", "9999-12-31 -"},
      {"", "2016-03-01 -"},
      {"3", "2016-03-01 -"},
      {"3,", "2016-03-01 -"},
      {"3,4", "2016-03-01 -"},
      {"0,1", "2016-03-01 -"},
      {"-1,0", "2016-03-01 -"},
  };
  for (const auto& [repeat, dates] : cases) {
    const QStringList expected = QString(dates).split(' ');
    Date day = Date::FromSql(expected[0]);
    for (qsizetype i = 1; i < expected.size(); ++i) {
      // Each result is the start of the next step, so nothing remembers the 31st: 31 January gives
      // 28 February, and that gives 28 March.
      day = Data::Repetition(repeat).After(day);
      EXPECT_EQ(day ? day.SqlText() : "-", expected[i]) << repeat << " after " << expected[i - 1].toStdString();
    }
  }
}

TEST(ReminderSchedule, MovesOnOrGoes) {
  DataFile file;
  // A reminder moves one step only, even if that still lies in the past: -9 with a weekly repeat
  // gives -2. The end date itself counts, so -3 + 7 = 4 stays with an end of 4 and goes with an
  // end of 3.
  const struct {
    int64_t Days;
    Variant Repeat, End;
    const char* Due;
  } cases[] = {
      {0, nullptr, nullptr, "gone"}, {0, nullptr, Today(9), "gone"}, {-9, "1,1", nullptr, "-2"},
      {-3, "1,1", Today(4), "4"},    {-3, "1,1", Today(3), "gone"},  {-3, "1,7", nullptr, "gone"},
      {-9, "1,1", Today(-1), "-2"},  {5, "2,0", Today(6), "gone"},
  };
  for (const auto& [days, repeat, end, due] : cases) {
    const int64_t id = Remind(file, days, repeat, end);
    Data::UpdateReminder(*file, id);
    EXPECT_EQ(Due(file, id), due) << days << ' ' << repeat.Text().toStdString();
  }
  Data::UpdateReminder(*file, 9999);
  EXPECT_FALSE(file->InTransaction());
}

TEST(ReminderSchedule, AReminderThatCannotBeMovedStaysWhole) {
  DataFile file;
  Errors errors;
  const int64_t id = Remind(file, 0, nullptr);
  // The trigger makes the deletion of the line fail, so the reminder must be kept along with it,
  // and the error is reported rather than thrown.
  file->SQLExecuteSafe("CREATE TRIGGER Refuse BEFORE DELETE ON Splits BEGIN SELECT RAISE(ABORT, 'refused'); END");
  Data::UpdateReminder(*file, id);
  EXPECT_EQ(errors.Messages.size(), 1);
  EXPECT_EQ(Due(file, id), "0");
}

TEST(ReminderSchedule, RecordsWhatIsDueTheOldestFirst) {
  DataFile file;
  const int64_t weekly = Remind(file, -15, "1,1"), once = Remind(file, 0, nullptr), later = Remind(file, 1, "1,0");
  // The first one is recorded at -22 and -15 and then goes, as -8 lies past its end of -10. The
  // second is already past its end, so it goes without a record.
  const int64_t ended = Remind(file, -22, "1,1", Today(-10)), over = Remind(file, -3, "1,1", Today(-5));
  const int64_t lastDay = Remind(file, -7, "1,1", Today(0)), byHand = Remind(file, -30, "1,0");
  const int64_t memo = Remind(file, -9, "1,2");
  // Memo carries the reminder's ID into the transaction, which lets the query below tell whose it
  // is. Only the reminder called memo gets TransactionReminder 0, so it moves on without being
  // recorded.
  file->SQLExecuteSafe(
      "UPDATE Reminders SET TransactionReminder = ID <> ?, AccountID = ?, Memo = ID, Number = 'Next Check Number'",
      {memo, file.Checking});
  file->SQLExecuteSafe("UPDATE Reminders SET AutoRecord = 0 WHERE ID = ?", {byHand});

  Data::ProcessAutoRecordReminders(*file);
  QStringList recorded;
  // IDs above file.Shares are taken for the new transactions, so Shares must have the highest ID
  // in a fresh DataFile.
  file->ForEachSafe("SELECT TransactionDate, Memo FROM Transactions WHERE ID > ? ORDER BY ID", {file.Shares},
                    [&](const Row& row) {
                      const int64_t id = row.Text(1).toLongLong();
                      recorded.append((id == weekly    ? "weekly"
                                       : id == once    ? "once"
                                       : id == ended   ? "ended"
                                       : id == lastDay ? "lastDay"
                                                       : "?") +
                                      QString::number(row.DateValue(0).DayNumber() - Today().DayNumber()));
                    });
  EXPECT_EQ(file->SQLSelectSafe("SELECT GROUP_CONCAT(Number) FROM Transactions WHERE ID > ?", {file.Shares})
                ->FieldAt(0)
                .Text(),
            "106,107,108,109,110,111,112,113")
      << "no two checks share a number";
  // The reminders take turns by date instead of being worked off one after the other. On a shared
  // day the one added first leads: weekly before ended, once before lastDay.
  EXPECT_EQ(recorded.join(' '), "ended-22 weekly-15 ended-15 weekly-8 lastDay-7 weekly-1 once0 lastDay0");
  EXPECT_EQ(Due(file, weekly), "6");
  EXPECT_EQ(Due(file, later), "1");
  EXPECT_EQ(Due(file, byHand), "-30");
  EXPECT_GT(Due(file, memo).toInt(), 0);
  for (const int64_t id : {once, ended, over, lastDay}) EXPECT_EQ(Due(file, id), "gone");

  // An error leaves everything as it was.
  Errors errors;
  const int64_t again = Remind(file, -5, "1,0");
  file->SQLExecuteSafe("UPDATE Reminders SET TransactionReminder = 1, AccountID = ? WHERE ID = ?",
                       {file.Checking, again});
  // The trigger has to come after Remind, which inserts a line itself.
  file->SQLExecuteSafe("CREATE TRIGGER Refuse BEFORE INSERT ON Splits BEGIN SELECT RAISE(ABORT, 'refused'); END");
  EXPECT_THROW(Data::ProcessAutoRecordReminders(*file), Data::DatabaseException);
  EXPECT_EQ(errors.Messages.size(), 1);
  EXPECT_EQ(Due(file, again), "-5");
}

TEST(ReminderSchedule, RecordsWholeUnitsOfTheAccountsMoney) {
  DataFile file;
  const int64_t split = Remind(file, -1, nullptr), plain = Remind(file, 0, nullptr);
  file.Add("Splits", {{"ReminderID", split}, {"Withdrawal", 5}});
  file->SQLExecuteSafe("UPDATE Splits SET Withdrawal = 5.5 WHERE ReminderID = ?", {split});
  file->SQLExecuteSafe("DELETE FROM Splits WHERE ReminderID = ?", {plain});
  // With no decimals each line of 5.5 becomes 6 and the split transaction 6 + 6 = 12, whatever its
  // own 11.4 says. The plain one rounds 11.4 to 11 and, being recorded later, comes first in the
  // descending order.
  file->SQLExecuteSafe("UPDATE Reminders SET TransactionReminder = 1, AccountID = ?, Withdrawal = 11.4",
                       {file.Checking});
  file->SQLExecuteSafe("UPDATE Currencies SET Decimals = 0");
  Data::ProcessAutoRecordReminders(*file);
  QStringList amounts;
  for (const char* table : {"Transactions", "Splits"})
    file->ForEachSafe(QString("SELECT Withdrawal FROM %1 ORDER BY ID DESC LIMIT 2").arg(table), {},
                      [&](const Row& row) { amounts += row.Text(0); });
  EXPECT_EQ(amounts.join(' '), "11 12 6 6");
}

TEST(ReminderSchedule, WhatNeedsTheUserStaysDue) {
  DataFile file;
  file->SQLExecuteSafe("UPDATE Accounts SET Closed = 1 WHERE ID = ?", {file.Savings});
  file->SQLExecuteSafe("UPDATE Accounts SET OfxBillPayUrl = 'https://a' WHERE ID = ?", {file.Checking});
  file->SQLExecuteSafe("UPDATE Accounts SET CurrencyID = (SELECT ID FROM Currencies WHERE Code = 'JPY') WHERE ID = ?",
                       {file.Visa});
  const QString savings = QString::number(file.Savings), visa = QString::number(file.Visa);
  const struct {
    QString Change;
    bool IsSplit, IsDue;
  } cases[] = {
      {"Reminders SET AccountID = 999", true, true},
      {"Reminders SET AccountID = " + savings, true, true},
      {"Reminders SET CategoryID = " + savings, false, true},
      {"Splits SET CategoryID = " + savings, true, true},
      {"Reminders SET CategoryID = " + QString::number(file.Travel), false, false},
      {"Reminders SET CategoryID = " + visa, false, true},  // a dollar is no yen
      {"Splits SET CategoryID = " + visa, true, true},
      {"Reminders SET OfxPayeeListId = '7'", true, true},
      {"Reminders SET OfxPayeeListId = '7', AccountID = " + visa, true, false},  // whose bank pays no bills
  };
  for (const auto& [change, isSplit, isDue] : cases) {
    const int64_t id = Remind(file, -1, nullptr);
    file->SQLExecuteSafe("UPDATE Reminders SET TransactionReminder = 1, AccountID = ?", {file.Checking});
    if (!isSplit) file->SQLExecuteSafe("DELETE FROM Splits");
    file->SQLExecuteSafe("UPDATE " + change);
    Data::ProcessAutoRecordReminders(*file);
    // A one-off goes once it is recorded, so a row that is still there means that nothing was
    // recorded for it.
    EXPECT_EQ(file->HasRowSafe("SELECT ID FROM Reminders WHERE ID = ?", {id}), isDue) << change.toStdString();
    // The updates above have no WHERE, so rows left over would be changed and processed again in
    // the next case.
    for (const char* table : {"Reminders", "Splits"}) file->SQLExecuteSafe(QString("DELETE FROM ") + table);
  }
}
