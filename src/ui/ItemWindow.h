// The base of the editors that UI::OpenItemWindow opens: a form for one record of the data file, stored or new, with
// Save and Cancel. A subclass says which fields there are, what they must hold and what is stored of them.
//
//   PayeeWindow::PayeeWindow(int64_t itemId) : ItemWindow("Payees", itemId) {}
#pragma once

#include "base/SqlDatabase.h"
#include "controls/ButtonBars.h"
#include "controls/ButtonResultWindow.h"
#include "controls/Captions.h"

class ItemWindow : public ButtonResultWindow {
 public:
  RecordButtonsContainer* RecordButtonsContainer1 = nullptr;

 protected:
  ItemWindow(const QString& table, int64_t itemId) : mTable(table), mItemId(itemId) {}  // -1: a new record

  // The caption on the left of a field.
  ColonLabel* AddLabel(const QString& text, const Place& place, Lock locks = Lock::Left | Lock::Top);
  // The row at the bottom of the form.
  void AddButtons(const QString& helpPage, const Place& help, const Place& buttons);

  virtual void PopulateFields() = 0;
  virtual bool ValidateInput() = 0;           // false after the user was told why
  virtual DatabaseRecord Record() const = 0;  // the columns that Save writes; a stored record keeps its others
  virtual void Recorded() {}

  int64_t ItemId() const { return mItemId; }
  bool IsNew() const { return mItemId == -1; }
  Ref<RecordSet> StoredRecord() const;
  // Whether another record of the table meets the condition.
  bool IsTaken(const QString& condition, Values values) const;

  void Event_Open() override;

 private:
  void RecordAction();
  void Store();

  const QString mTable;
  const int64_t mItemId;
};
