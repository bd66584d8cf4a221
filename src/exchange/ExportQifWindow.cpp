/*
 * Asks for a file name and has the QIF export written there. BrowseButton_Action passes the chosen
 * file to Export, which shows the signs of waiting, locks both buttons, runs the export and closes
 * the window. When the file dialog gives no file, nothing changes, and the user can browse again
 * or press Close.
 */
#include "exchange/ExportQifWindow.h"

#include "app/MainFileTypes.h"
#include "exchange/QifExport.h"
#include "framework/Application.h"
#include "framework/Dialogs.h"
#include "framework/Shapes.h"

void ExportQifWindow::Layout() {
  SetUpDialog("QIF Export Assistant", 444, 225);
  SetCloseButton(false);
}

void ExportQifWindow::CreateControls() {
  Add<Label>(
      "Welcome to the QIF Export Assistant, which will aid you in exporting your Tallywicke data to a QIF file, so "
      "that you can share your data with other financial software.",
      {20, 14, 404, 60})
      ->SetMultiline(true);
  BrowseButton = Add<PushButton>("Select file to export to", {122, 100, 200, 22});
  Add<Separator>({20, 160, 404, 4});
  ProgressWheel1 = Add<ProgressWheel>({196, 184, 16, 16});
  WaitText = Add<Label>("Please Wait...", {220, 182, 110, 20});
  CancelButton = Add<PushButton>("Close", {344, 181, 80, 22});
  ProgressWheel1->SetVisible(false);
  WaitText->SetVisible(false);

  BrowseButton->Action = [this] { BrowseButton_Action(); };
  CancelButton->Action = [this] { Close(); };
}

void ExportQifWindow::BrowseButton_Action() {
  SaveAsDialog dialog;
  dialog.PromptText = "Select file";
  dialog.Title = "Export File";
  dialog.Filter = {MainFileTypes::QIF};
  dialog.SuggestedFileName = "Export." + MainFileTypes::QIF.Extensions;
  if (const FolderItem file = dialog.ShowModal()) Export(file);
}

void ExportQifWindow::Export(const FolderItem& file) {
  const WaitCursor wait;
  // Guards end in reverse order, so the window closes while the wait cursor is still shown.
  const auto close = qScopeGuard([this] { Close(); });  // also after a failure: nothing is left to do here
  ProgressWheel1->SetVisible(true);
  WaitText->SetVisible(true);
  // Locked before the pause below, so that a click during it can't start a second export or close
  // the window.
  BrowseButton->SetEnabled(false);
  CancelButton->SetEnabled(false);
  Application::Pause(100);  // the file dialog has to be gone from the screen, and this window painted
  ImportExport::QIFExport::Export(file);
}
