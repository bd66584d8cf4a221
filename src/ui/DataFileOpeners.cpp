/*
 * Leads from the user's choice of a data file, a backup or the assistant to an open database. The
 * file is settled first, then ResetApp has to agree, and only then does Open replace
 * App().MainDatabase. The assistant is the exception: it runs after the reset and leaves its new
 * database in App(), which is closed and opened again through Open. Where no database results, the
 * start page is shown.
 */
#include "ui/DataFileOpeners.h"

#include "app/App.h"
#include "app/MainFileTypes.h"
#include "data/DataFile.h"
#include "data/Folders.h"
#include "dialogs/WizardWindow.h"
#include "framework/Dialogs.h"
#include "mainwindow/MainWindow.h"
#include "ui/OpenWindow.h"

namespace UI {

namespace {

void ShowWelcome() {
  App().MainWindowPointer->SwitchPage(MainWindow::Start);
}

// After the reset: the file becomes the open one, or the welcome window comes up.
void Open(const FolderItem& file, bool workingCopy) {
  App().MainDatabase = Data::OpenDatabaseFile(file.AbsolutePath(), workingCopy);
  if (!App().MainDatabase) return ShowWelcome();
  App().MainWindowPointer->InitiateLoadedFile();
}

}  // namespace

FolderItem DataFileFolder() {
  const FolderItem folder = FolderItem::FromPath(App().LastFile()).Parent();
  return folder ? folder : Data::GetDataFolder();
}

void OpenOpenFileWindow(bool openAsWorkingCopy, bool welcomeOnCancel) {
  OpenDialog dialog;
  dialog.InitialDirectory = DataFileFolder();
  dialog.PromptText = "Select the Data File to Open";
  dialog.Title = "Open File";
  dialog.Filter = {MainFileTypes::TallywickeData};
  const FolderItem file = dialog.ShowModal();
  // Asked before the open file is closed, which is no other's.
  const bool isFree = file && (file.SameFile(FolderItem::FromPath(App().LastFile())) || Data::IsFree(file));
  // Cancelling the dialog and choosing a file that isn't free end the same way, with the open file
  // untouched.
  if (!isFree) {
    if (welcomeOnCancel) ShowWelcome();
    return;
  }
  if (App().ResetApp()) Open(file, openAsWorkingCopy);
}

void OpenRestoreFileWindow(const FolderItem& backupFile, bool welcomeOnCancel) {
  FolderItem file = backupFile;
  // A file from the caller skips the dialog.
  if (!file) {
    OpenDialog dialog;
    dialog.InitialDirectory = Data::GetBackupFolder();
    dialog.PromptText = "Select the Backup File to Restore";
    dialog.Title = "Restore Backup";
    dialog.Filter = {MainFileTypes::TallywickeBackup};
    file = dialog.ShowModal();
  }
  if (!file) {
    if (welcomeOnCancel) ShowWelcome();
    return;
  }
  if (App().ResetApp()) Open(file, false);
}

void OpenWizardWindow() {
  if (!App().ResetApp()) return;
  App().MainWindowPointer->Hide();
  OpenWindow(Make<WizardWindow>());
  // The assistant can end without having made a file.
  if (!App().MainDatabase) return ShowWelcome();
  App().NoteFile();  // its password may be refused
  const FolderItem file = FolderItem::FromPath(App().LastFile());
  // Closed first, because Open opens this same file again, now as a working copy, and starts the
  // main window with it.
  App().MainDatabase->Close();
  Open(file, true);
}

}  // namespace UI
