// Searches the transactions of all accounts by what the user remembers: a range of days or amounts, the number, the
// payee, a piece of the memo, the category. He ticks what he knows, and all of it must be true of what is found. Each
// window has its own search, so several can stand beside each other.
#pragma once

#include "controls/ButtonBars.h"
#include "controls/Captions.h"
#include "controls/CustomAmountField.h"
#include "controls/CustomComboBox.h"
#include "controls/CustomDateControl.h"
#include "controls/HighContrastFriendlyWindow.h"
#include "controls/SafePopupMenu.h"
#include "find/FoundListBox.h"
#include "find/TransactionSearch.h"

class FindWindow : public HighContrastFriendlyWindow {
 public:
  ColonCheckBox* DateCheck = nullptr;
  CustomDateControl* StartDate = nullptr;
  Label* DateSeparatorText = nullptr;
  CustomDateControl* EndDate = nullptr;
  ColonCheckBox* AmountCheck = nullptr;
  SafePopupMenu* TypePopup = nullptr;
  CustomAmountField* AmountField1 = nullptr;
  Label* AmountSeparatorText = nullptr;
  CustomAmountField* AmountField2 = nullptr;
  ColonCheckBox* NumberCheck = nullptr;
  CustomComboBox* NumberCombo = nullptr;
  ColonCheckBox* PayeeCheck = nullptr;
  CustomComboBox* PayeeCombo = nullptr;
  ColonCheckBox* MemoCheck = nullptr;
  TextField* MemoField = nullptr;
  ColonCheckBox* CategoryCheck = nullptr;
  CategoryComboBox* CategoryCombo = nullptr;
  Label* TotalText = nullptr;
  OKCancelButtonsContainer* OKCancelButtonsContainer1 = nullptr;  // Find and Print
  FoundListBox* TxList = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;
  void Event_EnableMenuItems() override;

 private:
  void OKAction();
  std::optional<SearchCriteria> Criteria();  // none when the user was told what is wrong with them
};
