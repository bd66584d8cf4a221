#include "reminders/ReminderRecording.h"

#include "app/App.h"
#include "base/Text.h"
#include "data/Database.h"
#include "data/ReminderSchedule.h"
#include "mainwindow/TransactionsChanged.h"
#include "reminders/ViewGeneralReminderWindow.h"
#include "ui/OpenItemWindow.h"
#include "ui/OpenWindow.h"
#include "ui/Popups.h"

namespace UI {

bool OpenViewReminderWindow(int64_t reminderId) {
  Data::Database& database = *App().MainDatabase;
  const auto reminder = database.SQLSelectSafe(
      "SELECT TransactionReminder, AccountID, ReminderDate, Description, Memo FROM Reminders WHERE ID = ?",
      {reminderId});
  if (reminder->AtEnd()) return false;

  int64_t result = ButtonResultWindow::Cancelled;
  const bool isTransaction = reminder->Field("TransactionReminder").Boolean();
  if (isTransaction) {
    if (!ConfirmClosed(reminder->Field("AccountID").Integer())) return false;
    result = OpenItemWindow(Item::Transaction, {.ReminderId = reminderId});
  } else {
    const Date date = reminder->Field("ReminderDate").DateValue();
    const QString text = (date ? date.LongText() : QString()) + LineEnd + reminder->Field("Description").Text() +
                         LineEnd + LineEnd + reminder->Field("Memo").Text();
    result = OpenWindow(Make<ViewGeneralReminderWindow>(text));
  }
  if (result == ButtonResultWindow::Cancelled) return false;

  // Before anything else that could fail: a reminder that stays due would be booked again. One that the user has given
  // another date meanwhile, in the list of reminders, keeps that.
  const auto now = database.SQLSelectSafe("SELECT ReminderDate FROM Reminders WHERE ID = ?", {reminderId});
  if (now->Field("ReminderDate").Text() == reminder->Field("ReminderDate").Text())
    Data::UpdateReminder(database, reminderId);
  if (isTransaction && result != ButtonResultWindow::Skipped) TransactionsChanged({App().LastAddedTransactionID});
  return true;
}

}  // namespace UI
