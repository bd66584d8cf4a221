#include "lists/PayeesWindow.h"

#include "app/App.h"
#include "data/Deletes.h"
#include "lists/PayeeWindow.h"

PayeesWindow::PayeesWindow() : ItemListWindow("Payees", Editor<PayeeWindow>, Preferences::PayeesWindow) {}

void PayeesWindow::CreateControls() {
  ItemListWindow::CreateControls();
  ItemList->SetSelectionType(ListBox::SelectSeveral);
}

std::vector<ItemListWindow::Item> PayeesWindow::ReadItems() {
  return SelectItems("SELECT ID, Name FROM Payees");
}

QString PayeesWindow::DeleteItem(int64_t id, const QString&) {
  Data::DeletePayeeFromDB(*App().MainDatabase, id);
  return {};
}

void PayeesWindow::ItemsDeleted(int64_t row) {
  ItemList->SetListIndex(std::min(row, ItemList->ListCount() - 1));
}
