// The first page that a file shows: what is due, as a list.
#pragma once

#include "controls/CustomListBox.h"
#include "framework/PushButton.h"
#include "framework/Shapes.h"
#include "framework/WindowSplitter.h"

class MainWindow;

class RemindersPage {
 public:
  explicit RemindersPage(MainWindow& window);

  Rectangle* RemindersRect = nullptr;
  CustomListBox* ReminderList = nullptr;
  WindowSplitter* RemindersSplitter = nullptr;
  PushButton* NewReminderButton = nullptr;
  PushButton* EditReminderButton = nullptr;
  PushButton* DeleteReminderButton = nullptr;
};
