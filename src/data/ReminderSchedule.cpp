#include "data/ReminderSchedule.h"

#include "base/Text.h"
#include "data/Deletes.h"

namespace Data {

namespace {

Date Today() {
  Date today;
  today.SetMidnight();
  return today;
}

Date Day(RecordSet& rows, const char* field) {
  Date day = rows.Field(field).DateValue();
  if (day) day.SetMidnight();
  return day;
}

}  // namespace

Repetition::Repetition(const QString& text) {
  const QStringList parts = Split(text, ",");
  if (parts.size() != 2) return;
  bool isUnit = false;
  unit_ = parts[1].toInt(&isUnit);
  if (isUnit && unit_ >= Days && unit_ <= Years) count_ = std::max(parts[0].toInt(), 0);
}

Date Repetition::After(const Date& occurrence) const {
  if (!Repeats() || occurrence.IsNone()) return Date::None();
  Date next = occurrence;
  next.SetMidnight();
  if (unit_ == Days || unit_ == Weeks) {
    next.SetDay(next.Day() + count_ * (unit_ == Weeks ? 7 : 1));
  } else {
    next.SetMonth(next.Month() + count_ * (unit_ == Years ? 12 : 1));
    if (next.Day() < occurrence.Day()) next.SetDay(0);  // it ran over into the following month
  }
  return next > Date(9999, 12, 31) ? Date::None() : next;
}

void UpdateReminder(Database& database, int64_t reminderId, bool unattended) {
  try {
    Change change(database);
    const auto reminder =
        database.SQLSelectSafe("SELECT ReminderDate, Repeat, EndDate FROM Reminders WHERE ID = ?", {reminderId});
    const Date end = Day(*reminder, "EndDate");
    const Date next = Repetition(reminder->Field("Repeat").Text()).After(Day(*reminder, "ReminderDate"));
    const bool over = end && Today() > end && !(unattended && next <= end);
    if (next && !over)
      database.SQLExecuteSafe("UPDATE Reminders SET ReminderDate = ? WHERE ID = ?", {next, reminderId});
    else
      DeleteReminderFromDB(database, reminderId);
    change.Commit();
  } catch (const DatabaseException&) {
    // The user has seen the report, and the reminder is as it was.
  }
}

void ProcessAutoRecordReminders(Database& database, const std::function<void(int64_t reminderId)>& record) {
  // Each pass takes one occurrence of each reminder. One that is still due at the same date was not moved on; offering
  // it again would book it again and again.
  std::set<std::pair<int64_t, QString>> offered;
  for (bool again = true; again;) {
    again = false;
    const Date today = Today();
    const auto due =
        database.SQLSelectSafe("SELECT ID, ReminderDate, Repeat, EndDate FROM Reminders WHERE AutoRecord = 1");
    for (; !due->AtEnd(); due->MoveNext()) {
      const int64_t id = due->Field("ID").Integer();
      const Date date = Day(*due, "ReminderDate"), end = Day(*due, "EndDate");
      if (!date || date > today || !offered.emplace(id, date.SqlText()).second) continue;
      again = true;
      if (end && date > end && Repetition(due->Field("Repeat").Text()).Repeats()) {
        Change change(database);
        DeleteReminderFromDB(database, id);
        change.Commit();
      } else {
        record(id);
      }
    }
  }
}

}  // namespace Data
