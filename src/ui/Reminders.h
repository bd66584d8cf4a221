// Recording one occurrence of a reminder.
#pragma once

namespace UI {

// Offers the reminder's transaction for recording, or shows the text of one that has no transaction; then moves the
// reminder on to its next date. False when the user gave up: then nothing has changed.
//
// Recorded unshown, nothing is asked, and the caller brings the balances up to date, once for all reminders:
//
//   Data::ProcessAutoRecordReminders(database, [](int64_t reminder) { UI::OpenViewReminderWindow(reminder, true); });
bool OpenViewReminderWindow(int64_t reminderId, bool recordUnshown);

}  // namespace UI
