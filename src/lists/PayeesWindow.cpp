/*
 * Lists the payees and deletes the selected ones, after a warning if transactions name them. No
 * payee is refused: DeleteItem always returns an empty string.
 */
#include "lists/PayeesWindow.h"

#include "app/App.h"
#include "data/Deletes.h"
#include "framework/Dialogs.h"
#include "lists/PayeeWindow.h"

PayeesWindow::PayeesWindow() : ItemListWindow("Payees", Editor<PayeeWindow>, Preferences::PayeesWindow) {}

void PayeesWindow::CreateControls() {
  ItemListWindow::CreateControls();
  ItemList->SetSelectionType(ListBox::SelectSeveral);
}

std::vector<ItemListWindow::Item> PayeesWindow::ReadItems() {
  return SelectItems("SELECT ID, Name FROM Payees");
}

bool PayeesWindow::ConfirmDelete() {
  std::vector<int64_t> payees;
  // Each row carries its payee's id as the tag.
  for (const int64_t row : ItemList->SelectedRows()) payees.push_back(ItemList->RowTag(row).Integer());
  const int64_t transactions = Data::CountTransactionsOfPayees(*App().MainDatabase, payees);
  // With no transaction affected, the base's usual question is enough.
  if (transactions == 0) return ItemListWindow::ConfirmDelete();
  return AskYesNo(QString::number(transactions) +
                      " transaction(s) would lose their payee, and only reports on all payees would count them. Are "
                      "you sure you want to delete the selected item(s)?",
                  "Delete Item(s)?", MessageIcon::Warning);
}

QString PayeesWindow::DeleteItem(int64_t id, const QString&) {
  Data::DeletePayeeFromDB(*App().MainDatabase, id);
  return {};
}

void PayeesWindow::ItemsDeleted(int64_t row) {
  // With row 4 and four rows left, row 3 is selected; an emptied list gives -1, no selection.
  ItemList->SetListIndex(std::min(row, ItemList->ListCount() - 1));
}
