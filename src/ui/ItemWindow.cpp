/*
 * Carries one record between its table and the bound fields. Each binding pairs a column with one
 * function that shows a stored value and one that reads the field. On opening, the fields are
 * filled and, for a stored record, read back into mOpened; on saving they are read again and
 * compared with it, so that only changed columns are written. Record checks, stores and closes, in
 * that order.
 */
#include "ui/ItemWindow.h"

#include "app/App.h"
#include "base/Text.h"
#include "controls/CustomAmountField.h"
#include "controls/CustomDateControl.h"
#include "controls/CustomHelpButton.h"
#include "controls/PopupRows.h"
#include "data/Database.h"
#include "framework/CheckBox.h"
#include "framework/Dialogs.h"
#include "framework/PopupMenu.h"
#include "ui/Format.h"

void ItemWindow::AddButtons(const QString& helpPage, const Place& help, const Place& buttons) {
  Add<CustomHelpButton>(helpPage, help, Lock::Left | Lock::Bottom);
  RecordButtonsContainer1 = Add<RecordButtonsContainer>(buttons, Lock::Right | Lock::Bottom);
  RecordButtonsContainer1->HideAddMore();
  RecordButtonsContainer1->RecordAction = [this] { Record(Saved); };
  RecordButtonsContainer1->AddMoreAction = [this] { Record(SavedAddMore); };
}

// --- Fields and their columns

void ItemWindow::Bind(const QString& column, std::function<void(const RecordSet::FieldValue& stored)> show,
                      std::function<Variant()> value) {
  mBindings.push_back({column, std::move(show), std::move(value)});
}

void ItemWindow::ShowValue(TextEdit& field, const RecordSet::FieldValue& stored) {
  field.SetText(ToLineEnds(stored.Text()));
}
void ItemWindow::ShowValue(CustomAmountField& field, const RecordSet::FieldValue& stored) {
  field.SetText(stored.IsNull() ? "" : UI::FormatAmount(stored.Money(), true, AmountDecimals()));
}
void ItemWindow::ShowValue(CustomDateControl& field, const RecordSet::FieldValue& stored) {
  // Without a date the field keeps what it showed before.
  if (const Date date = stored.DateValue()) field.SetSafeDateValue(date);
}
void ItemWindow::ShowValue(CheckBox& box, const RecordSet::FieldValue& stored) {
  box.SetValue(stored.Boolean());
}
// Without a row for the value the popup stays as it was.
void ItemWindow::ShowValue(PopupMenu& popup, const RecordSet::FieldValue& stored) {
  if (const int64_t row = UI::GetPopupRowFromTag(popup, stored.Value()); row != -1) popup.SetListIndex(row);
}

Variant ItemWindow::ValueOf(const TextEdit& field) {
  return Trim(field.Text());
}
Variant ItemWindow::ValueOf(const CustomAmountField& field) {
  return field.Value() ? Variant(field.Amount()) : Variant();
}
Variant ItemWindow::ValueOf(CustomDateControl& field) {
  return field.SafeDateValue();
}
Variant ItemWindow::ValueOf(const CheckBox& box) {
  return box.Value();
}
Variant ItemWindow::ValueOf(const PopupMenu& popup) {
  return UI::SelectedTag(popup);
}

int64_t ItemWindow::AmountDecimals() const {
  return UI::BaseDecimals;
}

void ItemWindow::ShowFields(RecordSet& row) {
  QStringList columns;
  for (int64_t i = 0; i < row.FieldCount(); ++i) columns += row.FieldName(i);
  for (const Binding& field : mBindings)
    if (columns.contains(field.Column)) field.Show(row.Field(field.Column));
}

DatabaseRecord ItemWindow::Fields() const {
  DatabaseRecord fields;
  for (const Binding& field : mBindings) fields.Set(field.Column, field.Value());
  return fields;
}

// --- From opening to saving

void ItemWindow::Event_Open() {
  SetTitle((IsNew() ? "Add " : "Edit ") + Title());
  // Before the stored values are shown, since a popup can only select a row that it already has.
  PopulateFields();
  if (IsNew()) return;
  const auto stored = StoredRecord();
  if (stored->AtEnd()) return Close();
  ShowFields(*stored);
  RecordShown(*stored);
  // Read from the fields and not from the record, and only after RecordShown: a text trimmed on
  // reading, or a field set by RecordShown, then doesn't count as a change by the user.
  mOpened = Fields();
}

Ref<RecordSet> ItemWindow::StoredRecord() const {
  const auto stored = App().MainDatabase->SQLSelectSafe("SELECT * FROM " + mTable + " WHERE ID = ?", {mItemId});
  if (stored->AtEnd()) MessageBox("The item has been deleted.");
  return stored;
}

bool ItemWindow::IsTaken(const QString& condition, Values values) const {
  // The identifier goes last because its placeholder comes last. AND binds more tightly than OR,
  // so a condition with OR needs its own brackets.
  values.push_back(mItemId);
  const QString statement = "SELECT ID FROM " + mTable + " WHERE " + condition + " AND ID <> ? LIMIT 1";
  return App().MainDatabase->HasRowSafe(statement, values);
}

void ItemWindow::Record(int64_t result) {
  // A stored record may have been deleted while the form was open, so it is looked up again; then
  // neither validation nor storing takes place.
  if ((!IsNew() && StoredRecord()->AtEnd()) || !ValidateInput()) return;
  Store();
  if (!mNotice.isEmpty()) MessageBox(mNotice);
  ButtonResult = result;
  Close();
}

void ItemWindow::Store() {
  const DatabaseRecord fields = Fields();
  DatabaseRecord record;
  for (const auto& [column, value] : fields.Columns())
    if (IsNew() || fields.Differs(mOpened, column)) record.Set(column, value);
  Complete(record);

  Data::Database& database = *App().MainDatabase;
  Data::Change change(database);
  const int64_t id = database.StoreRecordSafe(mTable, mItemId, record);
  Recorded(id);
  change.Commit();
  // Set only after the commit: Recorded can still ask IsNew, and if storing throws, a new record
  // remains new.
  mItemId = id;
}
