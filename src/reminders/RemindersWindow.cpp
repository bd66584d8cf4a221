/*
 * Adapts the general item list window to reminders: it supplies their identifiers and
 * descriptions, deletes one by identifier, and afterwards has the main window refresh its
 * reminders page, which would otherwise still show the deleted one.
 */
#include "reminders/RemindersWindow.h"

#include "app/App.h"
#include "data/Deletes.h"
#include "mainwindow/MainWindow.h"
#include "reminders/ReminderWindow.h"

RemindersWindow::RemindersWindow()
    : ItemListWindow("Reminders", Editor<ReminderWindow>, Preferences::RemindersWindow) {}

void RemindersWindow::CreateControls() {
  ItemListWindow::CreateControls();
  SetSize(390, 292);
}

std::vector<ItemListWindow::Item> RemindersWindow::ReadItems() {
  return SelectItems("SELECT ID, Description FROM Reminders");
}

QString RemindersWindow::DeleteItem(int64_t id, const QString&) {
  Data::DeleteReminderFromDB(*App().MainDatabase, id);
  return {};
}

// The calendar and the list of what is due stand behind this window.
void RemindersWindow::ItemsDeleted(int64_t) {
  MainWindow::RefreshPage(MainWindow::Reminders);
}
