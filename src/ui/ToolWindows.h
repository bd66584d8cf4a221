// Opens data files and the larger tool windows, and brings the main window up to date afterwards.
#pragma once

#include "base/FolderItem.h"

class CustomListBox;

namespace UI {

// Asks for a data file and opens it. On Cancel nothing changes, or the welcome window comes up again.
void OpenOpenFileWindow(bool openAsWorkingCopy, bool welcomeOnCancel);
// Restores a backup; none: asks for it.
void OpenRestoreFileWindow(const FolderItem& backupFile, bool welcomeOnCancel);
void OpenWizardWindow();

// The dates change only when the user confirms, and the result is true then.
bool OpenDateRangeWindow(Date& startDate, Date& endDate);
// Asks for one new value and gives it to all selected transactions of the register.
enum class BulkField { Memo, Payee, Category, Number };
void OpenSetBulkWindow(CustomListBox& list, BulkField field);

// Puts a list on the clipboard as lines with tabs, for a spreadsheet.
void CopyToSpreadsheet(const class ListBox& list, bool selectedOnly);

}  // namespace UI
