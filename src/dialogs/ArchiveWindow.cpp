/*
 * Asks for a last day and for what becomes of the archived transactions, then for the file to
 * write. OKAction gets the file from ChooseFile and stops without one; otherwise the archive is
 * made within that same call, with the window still open. Only then does the window close and the
 * main window refresh.
 */
#include "dialogs/ArchiveWindow.h"

#include "app/App.h"
#include "app/MainFileTypes.h"
#include "base/Text.h"
#include "data/Database.h"
#include "framework/Dialogs.h"
#include "mainwindow/MainWindow.h"
#include "ui/DataFileOpeners.h"

void ArchiveWindow::Layout() {
  SetUpDialog("Archive Accounts", 444, 195);
}

void ArchiveWindow::CreateControls() {
  AddLabel("Archive transactions up to", {20, 13, 186, 20});
  DateField = Add<CustomDateControl>({210, 14, 214, 23});
  DeleteRadio = Add<RadioButton>("Delete archived transactions from current accounts", {42, 56, 361, 20});
  DeleteRadio->SetInitialValue(true);
  KeepRadio = Add<RadioButton>("Keep archived transactions in current accounts", {42, 82, 361, 20});
  PleaseWaitLabel = Add<Label>("Please wait, this process may take several minutes...", {20, 149, 404, 20});
  PleaseWaitLabel->SetTextAlign(Label::AlignCentre);
  PleaseWaitLabel->SetBold(true);
  PleaseWaitLabel->SetVisible(false);
  OKCancelButtonsContainer1 = Add<OKCancelButtonsContainer>({184, 143, 240, 32});

  DateField->Open = [this] {
    Date date;
    // Opened on 10 May, the window offers 30 April.
    date.SetDay(0);  // the last one of the month before
    DateField->SetDateValue(date);
  };
  OKCancelButtonsContainer1->OKAction = [this] { OKAction(); };
}

void ArchiveWindow::OKAction() {
  const FolderItem file = ChooseFile();
  if (!file) return;

  // The label lies where the buttons are, so they make room for it.
  PleaseWaitLabel->SetVisible(true);
  OKCancelButtonsContainer1->SetVisible(false);
  OKCancelButtonsContainer1->SetEnabled(false);
  {
    const WaitCursor wait;
    // The archiving holds up this call until it is done, so the label has to be painted before it
    // starts.
    App().PaintPending();
    // KeepRadio is never read: DeleteRadio being off means keep.
    App().MainDatabase->ArchiveAccounts(file, DateField->SafeDateValue(), DeleteRadio->Value());
  }
  Close();
  App().MainWindowPointer->RefreshWindowContents(false, true);
}

// None when the window has closed, or waits for another choice.
FolderItem ArchiveWindow::ChooseFile() {
  const FolderItem open = App().MainDatabase->DatabaseFile, original = FolderItem::FromPath(App().LastFile());
  const QString extension = '.' + MainFileTypes::TallywickeData.Extensions;
  SaveAsDialog dialog;
  dialog.InitialDirectory = UI::DataFileFolder();
  dialog.PromptText = "Select file";
  dialog.Title = "Archive Accounts";
  dialog.Filter = {MainFileTypes::TallywickeData};
  // From "Home" and the extension comes "Home Archive ", the chosen day and the extension again.
  dialog.SuggestedFileName = ReplaceFirst((original ? original : open).Name(), extension, "") + " Archive " +
                             DateField->SafeDateValue().SqlText() + extension;
  const FolderItem file = dialog.ShowModal();
  if (!file) {
    Close();
    return {};
  }

  // The window stays open after this refusal, with the day and the choice as they were.
  if (file.SameFile(open) || file.SameFile(original)) {
    MessageBox("The archive can't take the place of the open data file. Please choose another name.");
    return {};
  }
  return file;
}
