/*
 * Lists the budgets by ID and name, with BudgetWindow as their editor, and after a deletion takes
 * the main window's budget page off a budget that is gone.
 */
#include "budgets/BudgetsWindow.h"

#include "app/App.h"
#include "budgets/BudgetWindow.h"
#include "data/Database.h"
#include "data/Deletes.h"
#include "mainwindow/MainWindow.h"

BudgetsWindow::BudgetsWindow() : ItemListWindow("Budgets", Editor<BudgetWindow>, Preferences::BudgetsWindow) {}

std::vector<ItemListWindow::Item> BudgetsWindow::ReadItems() {
  return SelectItems("SELECT ID, Name FROM Budgets");
}

// The budget page keeps its budget until the deletion is written.
QString BudgetsWindow::DeleteItem(int64_t id, const QString&) {
  Data::Database& database = *App().MainDatabase;
  const int64_t shown = database.CurrentBudgetId;
  Data::DeleteBudgetFromDB(database, id);
  // Whatever the delete does to the current ID, it names the shown budget again, even a deleted
  // one, until ItemsDeleted looks for its row.
  database.CurrentBudgetId = shown;
  return {};
}

void BudgetsWindow::ItemsDeleted(int64_t) {
  Data::Database& database = *App().MainDatabase;
  if (!database.HasRowSafe("SELECT ID FROM Budgets WHERE ID = ?", {database.CurrentBudgetId}))
    database.CurrentBudgetId = -1;
  MainWindow::RefreshPage(MainWindow::Budget);
}
