// The editor of a budget: an amount a month for each category and account, and one for all other expenses. A click on a
// row edits its amount, and so does a digit that is typed there.
#pragma once

#include "controls/CustomListBox.h"
#include "framework/TextArea.h"
#include "ui/ItemWindow.h"

class BudgetWindow : public ItemWindow {
 public:
  explicit BudgetWindow(int64_t itemId);

  TextField* NameField = nullptr;
  PushButton* AddCategoryButton = nullptr;
  CustomListBox* BudgetList = nullptr;
  CustomAmountField* UnbudgetedExpensesField = nullptr;
  TextArea* NotesField = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void PopulateFields() override;
  bool ValidateInput() override;
  void Recorded(int64_t id) override;
  void Event_Open() override;
  void Event_Close() override;

 private:
  void AddCategory(int64_t row, int64_t category, const QString& name, int64_t item = -1, Currency amount = 0);
  void AddCategoryButton_Action();
  void EditAmount(int64_t row);

  const bool mIsAdded;
};
