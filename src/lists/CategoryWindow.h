// Adds a category or changes one. A new one takes the kind of the parent that is chosen for it, and starts below the
// parent of the category added last. The suggested name can contain a parent's: "Food:Snacks".
#pragma once

#include "controls/SafePopupMenu.h"
#include "framework/CheckBox.h"
#include "framework/RadioButton.h"
#include "framework/TextField.h"
#include "ui/ItemWindow.h"

class CategoryWindow : public ItemWindow {
 public:
  explicit CategoryWindow(int64_t itemId, const QString& initialName = {});

  TextField* NameField = nullptr;
  SafePopupMenu* ParentPopup = nullptr;
  RadioButton* ExpenseRadio = nullptr;
  RadioButton* IncomeRadio = nullptr;
  CheckBox* TaxCheck = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void PopulateFields() override;
  void RecordShown(RecordSet& category) override;
  bool ValidateInput() override;
  void Complete(DatabaseRecord& category) const override;
  void Recorded(int64_t id) override;

 private:
  void ParentPopup_Change();
  void SuggestName();
  void SetExpense(bool expense) { (expense ? ExpenseRadio : IncomeRadio)->SetValue(true); }
  Variant Parent() const;  // none for a top-level category

  const QString mInitialName;
  bool mOldExpense = false;
};
