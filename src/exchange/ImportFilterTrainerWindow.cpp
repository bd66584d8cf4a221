/*
 * Locks the dialog, trains the filters on the open database inside the button's own action, then
 * reports and closes.
 */
#include "exchange/ImportFilterTrainerWindow.h"

#include "app/App.h"
#include "exchange/ImportFilters.h"
#include "framework/Dialogs.h"

void ImportFilterTrainerWindow::Layout() {
  SetUpDialog("Import Filter Trainer", 373, 143);
  SetCloseButton(false);
  SetFrame(SheetFrame);
}

void ImportFilterTrainerWindow::CreateControls() {
  Add<Label>(
      "The import filter trainer will go through your existing transactions and automatically setup import filters "
      "based on those transactions, so that you don't have to manually configure your import filters.",
      {20, 14, 333, 75})
      ->SetMultiline(true);
  Label2 = Add<Label>("Please wait...", {20, 102, 122, 20});
  StartButton = Add<PushButton>("Start", {186, 101, 80, 22});
  CancelButton = Add<PushButton>("Cancel", {273, 101, 80, 22});
  Label2->SetBold(true);
  Label2->SetVisible(false);
  StartButton->SetDefault(true);
  CancelButton->SetCancel(true);

  StartButton->Action = [this] { StartButton_Action(); };
  CancelButton->Action = [this] { Close(); };
}

void ImportFilterTrainerWindow::SetRunning(bool running) {
  StartButton->SetEnabled(!running);
  CancelButton->SetEnabled(!running);
  Label2->SetVisible(running);
}

void ImportFilterTrainerWindow::Train() {
  SetRunning(true);
  // Runs on each way out of Train, also on an exception, so the buttons don't stay disabled.
  const auto finish = qScopeGuard([this] { SetRunning(false); });
  // Training blocks this thread, so the wait text and the disabled buttons must be painted before
  // it begins.
  App().PaintPending();
  const WaitCursor wait;
  ImportExport::ImportFilters::Train(*App().MainDatabase);
}

void ImportFilterTrainerWindow::StartButton_Action() {
  // Train has enabled the buttons again when the message comes up; if it throws, neither the
  // message nor Close follows.
  Train();
  MessageBox("The import filter training process has completed.");
  Close();
}
