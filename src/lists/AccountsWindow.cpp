/*
 * Lists the rows of the Accounts table whose Type is not 10, the type that marks categories, and
 * guards their deletion. DeleteItem answers with the reason for a refusal, or with an empty string
 * once the account is deleted.
 */
#include "lists/AccountsWindow.h"

#include "app/App.h"
#include "data/Deletes.h"
#include "lists/AccountWindow.h"

AccountsWindow::AccountsWindow() : ItemListWindow("Accounts", Editor<AccountWindow>, Preferences::AccountsWindow) {}

std::vector<ItemListWindow::Item> AccountsWindow::ReadItems() {
  return SelectItems("SELECT ID, Name FROM Accounts WHERE Type <> 10");
}

QString AccountsWindow::DeleteItem(int64_t id, const QString& name) {
  Data::Database& database = *App().MainDatabase;
  if (Data::CheckAccountInUse(database, id))
    return "The account '" + name + "' is in use and cannot be deleted.\n\nTo delete the account, you must first " +
           (Data::CheckOnlyBudgeted(database, id) ? "remove it from your budgets."
                                                  : "delete the account's transactions, and remove any references to "
                                                    "the account in your reminders.");
  // Asked only of an account that is not in use, so the advice above comes first when both reasons
  // hold.
  if (Data::CheckLastAccount(database))
    return "The account '" + name + "' cannot be deleted because it is the only account left.";
  Data::DeleteAccountFromDB(database, id);
  return {};
}
