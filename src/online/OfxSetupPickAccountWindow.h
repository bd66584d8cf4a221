// Lets the user say which of the accounts that an institution has listed is the one that he sets up.
#pragma once

#include "controls/ButtonBars.h"
#include "controls/ButtonResultWindow.h"
#include "controls/SafePopupMenu.h"
#include "online/Institution.h"

class OfxSetupPickAccountWindow : public ButtonResultWindow {
 public:
  explicit OfxSetupPickAccountWindow(const std::vector<ImportExport::OfxImport::OfxAccount>& accounts)
      : mAccounts(accounts) {}

  int64_t AccountIndex = 0;  // after OK

  SafePopupMenu* AccountPopup = nullptr;
  OKCancelButtonsContainer* OKCancelButtonsContainer1 = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;

 private:
  const std::vector<ImportExport::OfxImport::OfxAccount> mAccounts;
};
