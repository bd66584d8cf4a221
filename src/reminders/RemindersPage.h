// The first page that a file shows: a calendar with every date of every reminder, and beside it the reminders in the
// order in which they come due. A double-click on either records the reminder's next date.
#pragma once

#include "app/FileUser.h"
#include "controls/CustomListBox.h"
#include "framework/CalendarView.h"
#include "framework/PushButton.h"
#include "framework/Shapes.h"
#include "framework/WindowSplitter.h"

class MainWindow;

class RemindersPage : public FileUser {
 public:
  explicit RemindersPage(MainWindow& window);

  Rectangle* RemindersRect = nullptr;
  CalendarView* ReminderCalendar = nullptr;
  CustomListBox* ReminderList = nullptr;  // each row has its reminder's identifier as tag
  WindowSplitter* RemindersSplitter = nullptr;
  PushButton* NewReminderButton = nullptr;
  PushButton* EditReminderButton = nullptr;
  PushButton* DeleteReminderButton = nullptr;

  // From the data file. The calendar begins with the month of the earliest reminder; filled anew after the user has
  // turned it, it stays on the month that he is looking at.
  enum class Month { First, Kept };
  void PopulateReminders(Month month = Month::Kept);
  void Print();      // as it looks
  void FollowDay();  // a page that stands there since yesterday is filled anew

  void FileCloses() override { ViewCalendarReminderTimer.SetMode(Timer::Off); }

 private:
  struct Reminder;
  static std::vector<Reminder> ReadReminders();
  void PopulateReminderCalendar(const std::vector<Reminder>& reminders, Month month);
  void PopulateReminderList(const std::vector<Reminder>& reminders);
  void FitColumns();
  Ref<Picture> Looks();
  void RefreshReminders(int64_t selectedRow);

  void EditReminderButton_Action();
  void DeleteReminderButton_Action();
  void OpenReminderWindows(int64_t id);  // -1: a new one
  void ReminderList_CellTextPaint(Graphics& g, int64_t row, int64_t column);
  void ReminderList_DoubleClick();
  void ViewReminder(int64_t id);
  void ViewCalendarReminderTimer_Action();

  MainWindow& mWindow;
  int64_t mToday = 0;  // when the page was filled
  Date mFirstMonth;
  int64_t mReminderId = -1;         // the one to open next
  Timer ViewCalendarReminderTimer;  // opens it when the double-click is over
};
