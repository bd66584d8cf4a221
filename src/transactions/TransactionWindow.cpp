/*
 * Sets up the window around a TransactionContainer: Layout gives the frame, and Prepare builds the
 * panel, embeds it over the whole window and chooses the first focus.
 */
#include "transactions/TransactionWindow.h"

#include "transactions/TransactionContainer.h"

TransactionWindow::TransactionWindow(const UI::ItemOptions& options) : mOptions(options) {}

void TransactionWindow::Layout() {
  SetTitle("Transaction");
  SetSize(651, 397);
  SetResizeable(false);
  SetPlacement(CentredOnParent);
  SetMenuBarVisible(true);
}

void TransactionWindow::Prepare() {
  const auto panel = Make<TransactionContainer>(*this, mOptions, false);
  Panel = panel.Get();
  Panel->Embed(*this, {0, 0, Width(), Height()}, Lock::Left | Lock::Top | Lock::Right | Lock::Bottom);
  if (mOptions.NoAddMore) Panel->RecordButtonsContainer1->HideAddMore();
  Panel->ChooseFirstFocus();
  MakeHighContrastFriendly(*Panel);
}

// Pushes the panel's own button, so recording takes the same way as a click there.
void TransactionWindow::RecordButtonPush() {
  Panel->RecordButtonsContainer1->RecordButton->Push();
}
