/*
 * Shows the listed accounts in a popup and returns the position of the chosen one in AccountIndex.
 */
#include "online/OfxSetupPickAccountWindow.h"

#include "controls/Captions.h"

void OfxSetupPickAccountWindow::Layout() {
  SetUpDialog("Direct Connect Setup", 396, 135);
  SetFrame(SheetFrame);
  SetCloseButton(false);
}

void OfxSetupPickAccountWindow::CreateControls() {
  Add<ColonLabel>("Please select the account you wish to direct connect to", {20, 14, 356, 20});
  AccountPopup = Add<SafePopupMenu>({20, 46, 356, 20});
  OKCancelButtonsContainer1 = Add<OKCancelButtonsContainer>({155, 83, 221, 32}, Lock::Right | Lock::Bottom);

  OKCancelButtonsContainer1->OKAction = [this] {
    AccountIndex = AccountPopup->ListIndex();
    ButtonResult = Saved;
    Close();
  };
}

void OfxSetupPickAccountWindow::Event_Open() {
  // Rows are added in the order of mAccounts and not sorted, because the row number is used by the
  // opener as an index into its own list.
  for (const auto& account : mAccounts) AccountPopup->AddRow(account.Name + ' ' + account.AccountNumber);
  if (!mAccounts.empty()) AccountPopup->SetListIndex(0);
  // Without accounts there is no valid index, so OK is disabled and only leaving remains.
  OKCancelButtonsContainer1->OKButton->SetEnabled(!mAccounts.empty());
}
