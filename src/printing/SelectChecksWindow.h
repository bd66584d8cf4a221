// Lets the user tick those checks of an account that he wants to print now.
#pragma once

#include "controls/ButtonBars.h"
#include "controls/ButtonResultWindow.h"
#include "printing/CheckListBox.h"

class SelectChecksWindow : public ButtonResultWindow {
 public:
  // Those that were chosen before are ticked.
  SelectChecksWindow(int64_t accountId, const std::vector<int64_t>& chosen) : mAccountID(accountId), mChosen(chosen) {}

  std::vector<int64_t> TransactionIds;  // the choice, after OK

  OKCancelButtonsContainer* OKCancelButtonsContainer1 = nullptr;
  OKCancelButtonsContainer* OKCancelButtonsContainer2 = nullptr;  // All and Clear
  CheckListBox* CheckList = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Prepare() override;
  void Event_Open() override;

 private:
  void OKAction();

  const int64_t mAccountID;
  const std::vector<int64_t> mChosen;
};
