// The ways to another data file. Each saves and closes the open one first, and brings up the main window with the new
// one or the welcome window.
#pragma once

#include "base/FolderItem.h"

namespace UI {

FolderItem DataFileFolder();  // where dialogs for data files begin: beside the user's open or last one

// Asks for a data file and opens it. On Cancel nothing changes, or the welcome window comes up again.
void OpenOpenFileWindow(bool openAsWorkingCopy, bool welcomeOnCancel);
// Restores a backup; none: asks for it.
void OpenRestoreFileWindow(const FolderItem& backupFile, bool welcomeOnCancel);
// The set-up assistant, for a new file.
void OpenWizardWindow();

}  // namespace UI
