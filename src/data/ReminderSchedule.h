// When reminders come due, and what happens to one when it was recorded, skipped or shown.
#pragma once

#include "data/Database.h"

namespace Data {

// How a reminder repeats, as its Repeat field tells: "3,1" is every three weeks.
//
//   const Data::Repetition repetition(rows->Field("Repeat").Text());
//   for (Date day = first; day && day <= last; day = repetition.After(day)) ...
class Repetition {
 public:
  explicit Repetition(const QString& text);  // "", and what is no such rule: happens once

  bool Repeats() const { return mCount > 0; }
  // The occurrence that follows; none when there is no other. A day that a short month lacks becomes its last, and
  // stays there: 31 January, 28 February, 28 March.
  Date After(const Date& occurrence) const;

 private:
  enum Unit { Days, Weeks, Months, Years };
  int64_t mCount = 0;
  int mUnit = Days;
};

// Moves a reminder on to its next date, or deletes it when it has none until its end date.
void UpdateReminder(Database& database, int64_t reminderId);

// Records the reminders that do so without the user: every date until today, the oldest first, and all or nothing. What
// needs him stays due: one that pays online, has an account that is gone or closed, or lacks an exchange rate.
void ProcessAutoRecordReminders(Database& database);

}  // namespace Data
