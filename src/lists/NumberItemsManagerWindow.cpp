/*
 * Shows the stored number items and reads them again after an addition or deletion, so that the
 * list follows the database. The two buttons of an OK/Cancel bar serve as Add and Delete, with
 * their actions replaced.
 */
#include "lists/NumberItemsManagerWindow.h"

#include "app/App.h"
#include "data/NumberItems.h"
#include "lists/NumberItemWindow.h"
#include "ui/OpenWindow.h"
#include "ui/Popups.h"

void NumberItemsManagerWindow::Layout() {
  SetUpDialog("Number Items", 432, 209);
}

void NumberItemsManagerWindow::CreateControls() {
  ItemList = Add<CustomListBox>({20, 14, 386, 141});
  OKCancelButtonsContainer1 = Add<OKCancelButtonsContainer>({185, 167, 221, 32}, Lock::Right | Lock::Bottom);
  OKCancelButtonsContainer1->OKButton->SetCaption("&Add");
  OKCancelButtonsContainer1->CancelButton->SetCaption("&Delete");

  OKCancelButtonsContainer1->OKAction = [this] {
    AddItem();
    ItemList->SetFocus();
  };
  OKCancelButtonsContainer1->CancelAction = [this] {
    DeleteItem();
    ItemList->SetFocus();
  };
}

void NumberItemsManagerWindow::Event_Open() {
  PopulateItems();
}

void NumberItemsManagerWindow::PopulateItems() {
  // Read before the rows go, so that a read that throws leaves the old list on screen.
  const QStringList items = Data::GetNumberItems(*App().MainDatabase);
  ItemList->DeleteAllRows();
  for (const QString& item : items) ItemList->AddRow(item);
}

void NumberItemsManagerWindow::AddItem() {
  if (UI::OpenWindow(Make<NumberItemWindow>()) == ButtonResultWindow::Saved) PopulateItems();
}

void NumberItemsManagerWindow::DeleteItem() {
  if (!UI::ConfirmDelete(*ItemList, "You must select an item from the list to delete.")) return;
  // Items have no id here: the text of the selected row names the one to delete.
  Data::DeleteNumberItem(*App().MainDatabase, ItemList->Cell(ItemList->ListIndex(), 0));
  PopulateItems();
}
