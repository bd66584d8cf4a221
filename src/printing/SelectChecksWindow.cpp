/*
 * Shows the waiting checks of an account with boxes and hands the ticked ones back in
 * TransactionIds once OK is pressed; closed otherwise, that list stays empty.
 */
#include "printing/SelectChecksWindow.h"

#include "app/App.h"

void SelectChecksWindow::Layout() {
  SetUpDialog("Select Checks", 505, 411);
}

void SelectChecksWindow::CreateControls() {
  OKCancelButtonsContainer1 = Add<OKCancelButtonsContainer>({264, 369, 221, 32});
  // The upper pair of buttons does not end the window: it ticks or clears all boxes.
  OKCancelButtonsContainer2 = Add<OKCancelButtonsContainer>({264, 6, 221, 32});
  CheckList = Add<CheckListBox>({20, 50, 465, 307});

  OKCancelButtonsContainer1->OKAction = [this] { OKAction(); };
  OKCancelButtonsContainer2->OKAction = [this] { CheckList->Tick([](int64_t) { return true; }); };
  OKCancelButtonsContainer2->CancelAction = [this] { CheckList->Tick([](int64_t) { return false; }); };
}

void SelectChecksWindow::Prepare() {
  CheckList->Fill(Data::GetPendingChecks(*App().MainDatabase, mAccountID), false);
  // A check chosen before that no longer waits has no row here and so drops out of the choice.
  CheckList->Tick([this](int64_t id) { return std::find(mChosen.begin(), mChosen.end(), id) != mChosen.end(); });
}

void SelectChecksWindow::Event_Open() {
  OKCancelButtonsContainer2->OKButton->SetCaption("&All");
  OKCancelButtonsContainer2->OKButton->SetDefault(false);
  OKCancelButtonsContainer2->CancelButton->SetCaption("&Clear");
}

void SelectChecksWindow::OKAction() {
  TransactionIds = CheckList->Transactions(true);
  ButtonResult = Saved;
  Close();
}
