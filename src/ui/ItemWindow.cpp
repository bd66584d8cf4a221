#include "ui/ItemWindow.h"

#include "app/App.h"
#include "controls/CustomHelpButton.h"
#include "data/Database.h"

ColonLabel* ItemWindow::AddLabel(const QString& text, const Place& place, Lock locks) {
  auto* label = Add<ColonLabel>(text, place, locks);
  label->SetTextAlign(Label::AlignRight);
  return label;
}

void ItemWindow::AddButtons(const QString& helpPage, const Place& help, const Place& buttons) {
  auto* helpButton = Add<CustomHelpButton>(help, Lock::Left | Lock::Bottom);
  helpButton->SetHelpTag("Help");
  helpButton->Action = [helpPage] { App().ShowHelp(helpPage); };

  RecordButtonsContainer1 = Add<RecordButtonsContainer>(buttons, Lock::Right | Lock::Bottom);
  RecordButtonsContainer1->HideAddMore();
  RecordButtonsContainer1->RecordAction = [this] { RecordAction(); };
  RecordButtonsContainer1->CancelAction = [this] { Close(); };
}

void ItemWindow::Event_Open() {
  SetTitle((IsNew() ? "Add " : "Edit ") + Title());
  PopulateFields();
}

Ref<RecordSet> ItemWindow::StoredRecord() const {
  return App().MainDatabase->SQLSelectSafe("SELECT * FROM " + mTable + " WHERE ID = ?", {mItemId});
}

bool ItemWindow::IsTaken(const QString& condition, Values values) const {
  values.push_back(mItemId);
  const QString statement = "SELECT ID FROM " + mTable + " WHERE " + condition + " AND ID <> ? LIMIT 1";
  return App().MainDatabase->SQLSelectSafe(statement, values)->RecordCount() > 0;
}

void ItemWindow::RecordAction() {
  if (!ValidateInput()) return;
  try {
    Store();
  } catch (const Data::DatabaseException&) {
    return;  // the user has seen the report, and can save again
  }
  Recorded();
  ButtonResult = Saved;
  Close();
}

void ItemWindow::Store() {
  Data::Database& database = *App().MainDatabase;
  const DatabaseRecord record = Record();
  if (IsNew()) return database.InsertRecordSafe(mTable, record, true);

  const auto stored = StoredRecord();
  Data::EditSafe(stored, database);
  for (const auto& [column, value] : record.Columns()) stored->Field(column).Set(value);
  Data::UpdateSafe(stored, database, true);
}
