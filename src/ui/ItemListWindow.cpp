/*
 * Shows named records in a list and runs adding, editing and deleting from three buttons. The
 * subclass supplies the records through ReadItems and removes them through DeleteItem. After a
 * saved edit or a deletion the whole list is read again, so rows are found by their tags and not
 * by earlier indexes. The window's bounds are applied on opening and kept on closing.
 */
#include "ui/ItemListWindow.h"

#include "app/App.h"
#include "base/Text.h"
#include "data/Database.h"
#include "framework/Dialogs.h"
#include "ui/OpenWindow.h"
#include "ui/Popups.h"

void ItemListWindow::Layout() {
  SetTitle(mTitle);
  SetSize(400, 400);
  SetPlacement(CentredOnParent);
}

void ItemListWindow::CreateControls() {
  ItemList = Add<CustomListBox>({20, 14, 360, 315}, Lock::Left | Lock::Top | Lock::Right | Lock::Bottom);
  ButtonsContainer = Add<RecordButtonsContainer>({30, 348, 350, 32}, Lock::Right | Lock::Bottom);
  ButtonsContainer->RecordButton->SetCaption("&Add");
  ButtonsContainer->AddMoreButton->SetCaption("&Edit");
  ButtonsContainer->CancelButton->SetCaption("&Delete");

  ItemList->DoubleClick = [this] { ButtonsContainer->AddMoreButton->Push(); };
  // Afterwards the list has the keyboard again: the commands of the Edit menu go to who has it.
  const auto inList = [this](const std::function<void()>& act) {
    return [this, act] {
      act();
      ItemList->SetFocus();
    };
  };
  ButtonsContainer->RecordAction = inList([this] { OpenItem(-1); });
  ButtonsContainer->AddMoreAction = inList([this] { EditSelected(); });
  ButtonsContainer->CancelAction = inList([this] { DeleteSelected(); });
}

void ItemListWindow::Event_Open() {
  PopulateItemList();
  mBounds.ApplyTo(*this);
}

void ItemListWindow::Event_Close() {
  mBounds.KeepFrom(*this);
}

std::vector<ItemListWindow::Item> ItemListWindow::SelectItems(const QString& statement) {
  std::vector<Item> items;
  App().MainDatabase->ForEachSafe(statement, {}, [&items](const Row& row) {
    items.push_back({row.Integer(0), row.Text(1)});
  });
  return items;
}

void ItemListWindow::PopulateItemList() {
  std::vector<Item> items = ReadItems();
  // Stable, so records whose names compare equal stay in the order in which ReadItems gave them.
  std::stable_sort(items.begin(), items.end(),
                   [](const Item& a, const Item& b) { return Compare(a.Name, b.Name) < 0; });
  // Taken before the rows are deleted, so that a refill leaves the user at the same place in the
  // list.
  const int64_t position = ItemList->ScrollPosition();
  ItemList->DeleteAllRows();
  for (const Item& item : items) ItemList->AddRow(item.Name, item.ID);
  ItemList->SetScrollPosition(position);
}

void ItemListWindow::OpenItem(int64_t id) {
  // The reference keeps the editor alive after it has closed; its ItemId is read below and by then
  // is the identifier of a newly stored record, no longer -1.
  const Ref<ItemWindow> editor = mEditor(id);
  const int64_t result = UI::OpenWindow(editor, UI::IsModal, UI::OneOnly);
  if (result == ButtonResultWindow::Cancelled) return;
  PopulateItemList();
  for (int64_t row = 0; row < ItemList->ListCount(); ++row)
    if (ItemList->RowTag(row).Integer() == editor->ItemId()) ItemList->SetListIndex(row);
  // Pushing Add runs OpenItem(-1) again, so the next empty editor opens from within this call.
  if (result == ButtonResultWindow::SavedAddMore) ButtonsContainer->RecordButton->Push();
}

void ItemListWindow::EditSelected() {
  if (UI::CheckSelected(*ItemList)) OpenItem(ItemList->RowTag(ItemList->ListIndex()).Integer());
}

bool ItemListWindow::ConfirmDelete() {
  return UI::ConfirmDelete(*ItemList);
}

void ItemListWindow::DeleteSelected() {
  if (!ConfirmDelete()) return;
  const int64_t first = ItemList->ListIndex();
  QString refusal;
  try {
    Data::Change change(*App().MainDatabase);
    // After a refusal the remaining rows are skipped, but the commit still runs: if the second of
    // three records is refused, the first is deleted and the third stays.
    for (const int64_t row : ItemList->SelectedRows())
      if (refusal.isEmpty()) refusal = DeleteItem(ItemList->RowTag(row).Integer(), ItemList->Cell(row, 0));
    change.Commit();
  } catch (const Data::DatabaseException&) {
    return;  // the user has seen the report, and every record is still there
  }
  PopulateItemList();
  ItemsDeleted(first);
  if (!refusal.isEmpty()) MessageBox(refusal);
}
