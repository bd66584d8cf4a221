// Recording one occurrence of a reminder.
#pragma once

namespace UI {

// Offers the reminder's transaction for recording, or shows the text of one that has no transaction; then moves the
// reminder on to its next date. False when the user gave up: then nothing has changed.
bool OpenViewReminderWindow(int64_t reminderId);

}  // namespace UI
