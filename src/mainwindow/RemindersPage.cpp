/*
 * Builds the page for what is due: a white rectangle over the whole page, and on it a splitter,
 * the list to its right and three buttons below. All of it happens in the constructor, where the
 * rectangle must come first because the other controls are placed on it.
 */
#include "mainwindow/RemindersPage.h"

#include "mainwindow/MainWindow.h"

RemindersPage::RemindersPage(MainWindow& window) {
  RemindersRect = window.Add<Rectangle>({307, 0, 834, 586}, Lock::Left | Lock::Top | Lock::Right | Lock::Bottom,
                                        On(window.MainPanel, MainWindow::Reminders));
  RemindersRect->SetBorder(0, Qt::white, Qt::white);

  const On page(RemindersRect);
  const Lock column = Lock::Top | Lock::Right | Lock::Bottom, corner = Lock::Right | Lock::Bottom;
  RemindersSplitter = window.Add<WindowSplitter>({739, 0, 3, 533}, column, page);
  ReminderList = window.Add<CustomListBox>({741, 0, 400, 533}, column, page);
  NewReminderButton = window.Add<PushButton>("Add", {853, 548, 90, 22}, corner, page);
  EditReminderButton = window.Add<PushButton>("Edit", {948, 548, 90, 22}, corner, page);
  DeleteReminderButton = window.Add<PushButton>("Delete", {1043, 548, 90, 22}, corner, page);
  for (PushButton* button : {NewReminderButton, EditReminderButton, DeleteReminderButton}) {
    button->SetTabStop(false);
    button->SetEnabled(false);
  }

  ReminderList->SetBorder(false);
  ReminderList->HasCustomHorizontalGridLines = true;

  // The user can drag the splitter only so far: 110 stay free on its left, and the list keeps at
  // least 200.
  RemindersSplitter->SetMinBeforeArea(110);
  RemindersSplitter->SetMinAfterArea(200);
  RemindersSplitter->AddControl(ReminderList, false);
  RemindersSplitter->Paint = MainWindow::PaintSplitter;
}
