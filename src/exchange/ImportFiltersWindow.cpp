/*
 * Lists the import filters and leads to adding, editing, deleting and training them. The row tags
 * hold the identifiers that tie the list to the table, and a selection is turned into identifiers
 * before an editor opens or rows are deleted. After these actions the list is read afresh from the
 * database, so no row is updated in place.
 */
#include "exchange/ImportFiltersWindow.h"

#include "app/App.h"
#include "controls/CustomHelpButton.h"
#include "data/RowList.h"
#include "exchange/ImportFilterTrainerWindow.h"
#include "exchange/ImportFilterWindow.h"
#include "ui/OpenWindow.h"
#include "ui/Popups.h"

void ImportFiltersWindow::Layout() {
  SetUpDialog("Import Filters", 575, 413);
}

void ImportFiltersWindow::CreateControls() {
  ImportFilterList = Add<CustomListBox>({20, 14, 535, 345});
  Add<CustomHelpButton>("Import Filters.html", {20, 371, 34, 21});
  TrainButton = Add<PushButton>("Train...", {57, 371, 80, 22});
  RecordButtonsContainer1 = Add<RecordButtonsContainer>({205, 366, 350, 32});

  ImportFilterList->SetColumnCount(3);
  ImportFilterList->SetHasHeading(true);
  ImportFilterList->SetHeaderType(-1, ListBox::PlainHeader);
  ImportFilterList->SetHeading(0, "Search Text");
  ImportFilterList->SetHeading(1, "Category");
  ImportFilterList->SetHeading(2, "Payee");
  ImportFilterList->SetSelectionType(ListBox::SelectSeveral);
  RecordButtonsContainer1->RecordButton->SetCaption("&Add");
  RecordButtonsContainer1->AddMoreButton->SetCaption("&Edit");
  RecordButtonsContainer1->CancelButton->SetCaption("&Delete");

  // Goes through the button, so that a double-click and Edit take the same path.
  ImportFilterList->DoubleClick = [this] { RecordButtonsContainer1->AddMoreButton->Push(); };
  TrainButton->Action = [this] { TrainButton_Action(); };
  RecordButtonsContainer1->RecordAction = [this] { OpenImportFilter(-1); };
  RecordButtonsContainer1->AddMoreAction = [this] { EditSelected(); };
  RecordButtonsContainer1->CancelAction = [this] { DeleteSelected(); };
}

void ImportFiltersWindow::Event_Open() {
  PopulateImportFilterList();
}

void ImportFiltersWindow::PopulateImportFilterList() {
  Data::Database& database = *App().MainDatabase;
  Data::Names names(database);
  // Emptying the list would lose the place the user had scrolled to, so it is kept and set back
  // once the rows are in.
  const int64_t position = ImportFilterList->ScrollPosition();
  ImportFilterList->DeleteAllRows();
  database.ForEachSafe(
      "SELECT ID, SearchText, CategoryID, PayeeID FROM ImportFilters ORDER BY ID", {}, [&](const Row& row) {
        ImportFilterList->AddRow(
            {row.Text(1), names.GenerateCategoryName(row.Integer(2)), names.GetPayeeName(row.Integer(3))},
            row.Integer(0));
      });
  ImportFilterList->SetScrollPosition(position);
}

// Another file may have been opened meanwhile, which closes both windows.
void ImportFiltersWindow::OpenImportFilter(int64_t id) {
  const auto editor = Make<ImportFilterWindow>(id);
  UI::OpenWindow(editor, UI::IsModal, UI::OneOnly);
  if (IsClosed()) return;
  PopulateImportFilterList();
  // The editor is asked for the identifier because id is -1 for a new filter and would match no
  // row.
  for (int64_t row = 0; row < ImportFilterList->ListCount(); ++row)
    if (ImportFilterList->RowTag(row).Integer() == editor->ItemId()) ImportFilterList->SetListIndex(row);
  ImportFilterList->SetFocus();
}

void ImportFiltersWindow::EditSelected() {
  // ListIndex is used only after CheckSelected has agreed, since a list without a selection has no
  // row to take a tag from.
  if (UI::CheckSelected(*ImportFilterList))
    OpenImportFilter(ImportFilterList->RowTag(ImportFilterList->ListIndex()).Integer());
}

void ImportFiltersWindow::DeleteSelected() {
  if (!UI::ConfirmDelete(*ImportFilterList, "You must select an item from the list to delete.")) return;
  // The tags must be read before the list is refilled, as the old row numbers mean nothing
  // afterwards.
  std::vector<int64_t> filters;
  for (const int64_t row : ImportFilterList->SelectedRows()) filters.push_back(ImportFilterList->RowTag(row).Integer());
  Data::Database& database = *App().MainDatabase;
  Data::Change change(database);
  Data::ExecuteForRows(database, "DELETE FROM ImportFilters WHERE ID IN ", {}, filters);
  // Committed before the list is read again, so that it shows the table as it now stands.
  change.Commit();
  PopulateImportFilterList();
  ImportFilterList->SetFocus();
}

void ImportFiltersWindow::TrainButton_Action() {
  UI::OpenWindow(Make<ImportFilterTrainerWindow>());
  if (IsClosed()) return;
  // Reloaded without asking whether filters were added; a cancelled training costs no more than
  // this.
  PopulateImportFilterList();
  ImportFilterList->SetFocus();
}
