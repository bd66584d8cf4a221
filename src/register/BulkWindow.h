// Gives all selected transactions of a register one value: a memo, payee, category or number.
//
//   UI::OpenSetBulkWindow(*RegisterList, UI::BulkField::Payee);
#pragma once

#include "controls/ButtonBars.h"
#include "controls/ButtonResultWindow.h"
#include "controls/Captions.h"
#include "controls/CustomComboBox.h"
#include "framework/TextField.h"

class CustomListBox;

namespace UI {

enum class BulkField { Memo, Payee, Category, Number };
void OpenSetBulkWindow(CustomListBox& list, BulkField field);

}  // namespace UI

// Asks for the value. A payee that nobody has yet is created.
class BulkWindow : public ButtonResultWindow {
 public:
  explicit BulkWindow(UI::BulkField type) : mType(type) {}

  int64_t ID = 0;  // of the payee or category, or of the account to transfer to
  QString Text;    // the memo or number

  ColonLabel* FieldLabel = nullptr;
  TextField* Field = nullptr;
  CustomComboBox* Combo = nullptr;
  OKCancelButtonsContainer* OKCancelButtonsContainer1 = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Prepare() override;

 private:
  void OKAction();
  bool ChooseRow();  // false: the window stays open, and the user knows why

  const UI::BulkField mType;
  CategoryComboBox* mCategoryCombo = nullptr;  // the same field, when it asks for a category
};
