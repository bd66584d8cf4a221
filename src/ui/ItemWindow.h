// The base of the editors of one record of the data file, stored or new: a form with Save and Cancel. A subclass binds
// each field to its column, which is then shown and stored, and says what the fields must hold.
//
//   PayeeWindow::PayeeWindow(int64_t itemId) : ItemWindow("Payees", itemId) {}
//
//   void PayeeWindow::CreateControls() {
//     AddLabel("Payee Name", {20, 16, 160, 20});
//     NameField = Bind("Name", Add<TextField>({192, 14, 422, 22}));
#pragma once

#include "base/SqlDatabase.h"
#include "controls/ButtonBars.h"
#include "controls/ButtonResultWindow.h"
#include "controls/Captions.h"

class CheckBox;
class CustomAmountField;
class CustomDateControl;
class PopupMenu;
class TextEdit;

class ItemWindow : public ButtonResultWindow {
 public:
  RecordButtonsContainer* RecordButtonsContainer1 = nullptr;

  int64_t ItemId() const { return mItemId; }  // -1: a new record that isn't stored yet

 protected:
  ItemWindow(const QString& table, int64_t itemId) : mTable(table), mItemId(itemId) {}

  // The row at the bottom of the form.
  void AddButtons(const QString& helpPage, const Place& help, const Place& buttons);

  // A text is stored without the blanks around it, a popup's row by its tag, an empty amount as NULL.
  template <class Field>
  Field* Bind(const QString& column, Field* field) {
    Bind(
        column, [this, field](const RecordSet::FieldValue& stored) { ShowValue(*field, stored); },
        [field] { return ValueOf(*field); });
    return field;
  }
  void Bind(const QString& column, std::function<void(const RecordSet::FieldValue& stored)> show,
            std::function<Variant()> value);

  void ShowFields(RecordSet& row);  // in the bound fields, as far as the row has their columns

  virtual int64_t AmountDecimals() const;  // of the amounts that fields show
  virtual void PopulateFields() {}         // fills lists, and sets what a new record starts with
  virtual void RecordShown(RecordSet&) {}  // the bound fields show the stored record; here what depends on them
  virtual bool ValidateInput() = 0;        // false after the user was told why
  // Columns that are written in any case. Of the others, a stored record only gets those that the user has changed.
  virtual void Complete(DatabaseRecord&) const {}
  // In the same transaction: what belongs to the record. IsNew still tells whether it was one.
  virtual void Recorded(int64_t) {}

  QString mNotice;  // what the user is told once the record is stored

  bool IsNew() const { return mItemId == -1; }
  bool HasChanged(const QString& column) const { return Fields().Differs(mOpened, column); }  // by the user
  // Whether another record of the table meets the condition.
  bool IsTaken(const QString& condition, Values values) const;
  void Record(int64_t result);  // stores, and closes with the result

  void Event_Open() override;

 private:
  struct Binding {
    QString Column;
    std::function<void(const RecordSet::FieldValue& stored)> Show;
    std::function<Variant()> Value;
  };

  static void ShowValue(TextEdit& field, const RecordSet::FieldValue& stored);
  void ShowValue(CustomAmountField& field, const RecordSet::FieldValue& stored);
  static void ShowValue(CustomDateControl& field, const RecordSet::FieldValue& stored);
  static void ShowValue(CheckBox& box, const RecordSet::FieldValue& stored);
  static void ShowValue(PopupMenu& popup, const RecordSet::FieldValue& stored);
  static Variant ValueOf(const TextEdit& field);
  static Variant ValueOf(const CustomAmountField& field);
  static Variant ValueOf(CustomDateControl& field);
  static Variant ValueOf(const CheckBox& box);
  static Variant ValueOf(const PopupMenu& popup);

  Ref<RecordSet> StoredRecord() const;  // at its end, after telling the user, when it has been deleted
  DatabaseRecord Fields() const;        // what the bound fields say
  void Store();

  const QString mTable;
  int64_t mItemId;
  std::vector<Binding> mBindings;
  DatabaseRecord mOpened;  // what the fields of a stored record said at first
};
