/*
 * Binds the names of menu items to the commands they run. AddMenuCommands gives the app a handler
 * for each name, either a function from above it or a short lambda. Commands that show a window
 * open it, look at its result where that matters, and then have the main window refresh. The
 * sorting and range commands write to Preferences first and touch the register only if it is the
 * current page, so a choice made elsewhere is still kept. Event_EnableMenuItems compares the same
 * preferences to set the check marks, so the numbers stored here and tested there must agree.
 */
#include "app/MenuCommands.h"

#include "app/Addresses.h"
#include "app/App.h"
#include "app/MainFileTypes.h"
#include "controls/ButtonResultWindow.h"
#include "data/Backup.h"
#include "data/DataFile.h"
#include "data/Folders.h"
#include "dialogs/AboutWindow.h"
#include "dialogs/ChangePasswordWindow.h"
#include "dialogs/ColumnOrderWindow.h"
#include "dialogs/NotesWindow.h"
#include "dialogs/PreferencesWindow.h"
#include "framework/Dialogs.h"
#include "framework/Printing.h"
#include "lists/AccountsWindow.h"
#include "lists/ArchiveWindow.h"
#include "lists/CategoriesWindow.h"
#include "lists/NumberItemsManagerWindow.h"
#include "lists/PayeesWindow.h"
#include "mainwindow/MainWindow.h"
#include "mainwindow/RegisterPage.h"
#include "prefs/Preferences.h"
#include "ui/OpenItemWindow.h"
#include "ui/OpenWindow.h"
#include "ui/ToolWindows.h"

namespace {

// Two enums instead of two bools, so that a call of Open reads clearly and its arguments can't be
// swapped unnoticed.
enum Modal { Modeless, IsModal };
enum Count { Several, OneOnly };

// Makes a window of class T and returns the result of UI::OpenWindow, which callers compare with
// the results of ButtonResultWindow.
template <class T>
int64_t Open(Modal modal, Count count) {
  return UI::OpenWindow(Make<T>(), modal == IsModal, count == OneOnly);
}

MainWindow& Main() {
  return *App().MainWindowPointer;
}

// Does nothing when another page is current, so callers can change a preference or close a list
// without checking the page themselves.
void RefreshPage(int64_t page) {
  if (App().CurrentPage == page) Main().RefreshWindowContents(false, true);
}

// The lists of the Tools menu: the register names what is changed in them.
template <class T>
void OpenList() {
  // The result is ignored: the register is refreshed however the list was closed.
  Open<T>(IsModal, OneOnly);
  RefreshPage(MainWindow::Register);
}

// --- File

void NewAccount() {
  // Remembers a save from any round. If the first account ends with SavedAddMore and the second
  // with Cancelled, the last result alone would say that nothing changed, and the new account
  // would not be shown.
  bool saved = false;
  int64_t result;
  do {
    result = UI::OpenItemWindow(UI::Item::Account);
    saved = saved || result != ButtonResultWindow::Cancelled;
  } while (result == ButtonResultWindow::SavedAddMore);
  // One refresh after the last round, not one for each account.
  if (saved) Main().RefreshWindowContents(true, true);
}

void NewDataFile() {
  // The question is asked only when a data file is open. Without one the || stops at its first
  // part and the wizard opens at once.
  const bool create =
      !App().MainDatabase ||
      AskYesNo(
          "You have selected to create a new data file. Are you sure?\n\n"
          "You should only create a new data file if you want to separate different sets of accounts. If you want to "
          "add a new account to your existing data file instead, you can do that from the 'Accounts' section.\n\n"
          "Do you want to continue creating a new data file?",
          {});
  if (create) UI::OpenWizardWindow();
}

void Save() {
  // Lives until the function returns, so it spans the whole copy.
  const WaitCursor wait;
  Data::CopyRemoteFileBack(*App().MainDatabase);
}

void PageSetup() {
  const auto setup = Make<PrinterSetup>();
  // The stored settings must go in before the dialog opens, so that it starts from them. They are
  // replaced only if the dialog returns true.
  setup->SetSetupText(Preferences::PrinterSettings);
  if (setup->PageSetupDialog()) Preferences::PrinterSettings = setup->SetupText();
}

void Backup() {
  SaveAsDialog dialog;
  dialog.PromptText = "Select the Backup Location";
  dialog.Title = "Backup File";
  dialog.Filter = {MainFileTypes::TallywickeBackup};
  dialog.SuggestedFileName = Data::BackupName(*App().MainDatabase);
  // Without a chosen file the FolderItem tests as false, and no backup is made.
  if (const FolderItem file = dialog.ShowModal()) Data::MakeBackup(*App().MainDatabase, file);
}

// --- View

void SortRegister() {
  // RegisterView is touched only while the register is the current page. On other pages the new
  // preference is stored and nothing is sorted.
  if (App().CurrentPage == MainWindow::Register) Main().RegisterView->SortByPreferences();
}

void SortDirection(bool descending) {
  Preferences::RegisterSortDescending = descending;
  SortRegister();
}

void SortColumn(int64_t column) {
  Preferences::RegisterSortColumn = column;
  SortRegister();
}

// The ranges are 0 for all, 1 for this month, 2 for this year, 3 for custom dates and 4 for this
// week. The ranges table in Event_EnableMenuItems lists its items in this order, so a new range
// needs a place in both.
void ShowRange(int64_t range) {
  Preferences::RegisterTxRange = range;
  RefreshPage(MainWindow::Register);
}

void CustomDateRange() {
  // References to the preferences themselves, not copies: a missing date becomes now before the
  // window opens, and stays so even if the window returns false.
  Date& start = Preferences::RegisterTxRangeStartDate;
  Date& end = Preferences::RegisterTxRangeEndDate;
  if (!start) start = Date();
  if (!end) end = Date();
  // Range 3 is set only after the window agrees, so cancelling leaves the former range in force.
  if (UI::OpenDateRangeWindow(start, end)) ShowRange(3);
}

void ColumnOrder() {
  if (Open<ColumnOrderWindow>(IsModal, OneOnly) == ButtonResultWindow::Saved) RefreshPage(MainWindow::Register);
}

// --- Tools

void Options() {
  // Options can affect more than the register, so this refresh doesn't depend on the current page,
  // unlike the one in ColumnOrder.
  if (Open<PreferencesWindow>(IsModal, OneOnly) == ButtonResultWindow::Saved) Main().RefreshWindowContents(true, true);
}

// --- Help

void ShowFolder(const FolderItem& folder) {
  // A folder that doesn't exist yet is passed over silently.
  if (folder.Exists()) folder.OpenOnDesktop();
}

}  // namespace

// An item whose command isn't here, nor with the front window, can't be chosen.
void AddMenuCommands(TallywickeApp& app) {
  // There is no check of the page here: Event_EnableMenuItems allows this item only when the
  // register is the current page.
  app.AddMenuHandler("FileNewTransaction", [] { Main().RegisterView->NewTxButton->Push(); });
  app.AddMenuHandler("FileNewAccount", NewAccount);
  app.AddMenuHandler("FileNewDataFile", NewDataFile);
  app.AddMenuHandler("FileOpen", [] { UI::OpenOpenFileWindow(true, false); });
  app.AddMenuHandler("FileSave", Save);
  app.AddMenuHandler("FilePageSetup", PageSetup);
  app.AddMenuHandler("FileArchiveAccounts", [] { Open<ArchiveWindow>(Modeless, OneOnly); });
  app.AddMenuHandler("FileBackup", Backup);
  app.AddMenuHandler("FileRestore", [] { UI::OpenRestoreFileWindow({}, false); });
  app.AddMenuHandler("FilePassword", [] { Open<ChangePasswordWindow>(IsModal, Several); });

  app.AddMenuHandler("ViewSortAscending", [] { SortDirection(false); });
  app.AddMenuHandler("ViewSortDescending", [] { SortDirection(true); });
  app.AddMenuHandler("SortColumnDate", [] { SortColumn(Preferences::DateColumnIndex()); });
  app.AddMenuHandler("SortColumnNumber", [] { SortColumn(Preferences::NumberColumnIndex()); });
  app.AddMenuHandler("SortColumnPayee", [] { SortColumn(Preferences::PayeeColumnIndex()); });
  app.AddMenuHandler("SortColumnDebit", [] { SortColumn(Preferences::AmountColumnIndex()); });
  // Credit has no index of its own: it is the column right after the amount column. If that is 4,
  // Debit sorts by 4 and Credit by 5.
  app.AddMenuHandler("SortColumnCredit", [] { SortColumn(Preferences::AmountColumnIndex() + 1); });
  app.AddMenuHandler("SortColumnCategory", [] { SortColumn(Preferences::CategoryColumnIndex()); });
  app.AddMenuHandler("SortColumnMemo", [] { SortColumn(Preferences::MemoColumnIndex()); });
  app.AddMenuHandler("SortColumnCleared", [] { SortColumn(Preferences::ClearedColumnIndex()); });
  app.AddMenuHandler("ViewColumnOrder", ColumnOrder);
  app.AddMenuHandler("ViewAllTransactions", [] { ShowRange(0); });
  app.AddMenuHandler("ViewThisMonthsTransactions", [] { ShowRange(1); });
  app.AddMenuHandler("ViewThisYearsTransactions", [] { ShowRange(2); });
  app.AddMenuHandler("ViewThisWeeksTransactions", [] { ShowRange(4); });
  app.AddMenuHandler("ViewCustomDateRange", CustomDateRange);
  app.AddMenuHandler("ViewHideReconciledTransactions", [] {
    // A switch: each choice turns the preference over, and its check mark follows in
    // Event_EnableMenuItems.
    Preferences::RegisterHideReconciled = !Preferences::RegisterHideReconciled;
    RefreshPage(MainWindow::Register);
  });

  app.AddMenuHandler("ToolsCalculator", [] { App().CalcShell->Execute("gnome-calculator"); });
  app.AddMenuHandler("ToolsNotes", [] { Open<NotesWindow>(Modeless, OneOnly); });
  app.AddMenuHandler("ToolsOptions", Options);
  app.AddMenuHandler("ToolsCategories", OpenList<CategoriesWindow>);
  app.AddMenuHandler("ToolsPayees", OpenList<PayeesWindow>);
  app.AddMenuHandler("ToolsNumberItems", OpenList<NumberItemsManagerWindow>);
  app.AddMenuHandler("ToolsAccounts", [] {
    Open<AccountsWindow>(IsModal, OneOnly);
    // Refreshes whatever page is current, where OpenList refreshes the register alone.
    Main().RefreshWindowContents(true, true);
  });

  app.AddMenuHandler("HelpAppHelp", [] { App().ShowHelp("Tallywicke.html"); });
  app.AddMenuHandler("HelpSupport", [] { ShowAddress(Addresses::WebSite); });
  app.AddMenuHandler("HelpEmailUpdates", [] { ShowAddress(Addresses::EmailUpdates); });
  app.AddMenuHandler("HelpShowDataFolder", [] { ShowFolder(FolderItem::FromPath(App().LastFile).Parent()); });
  app.AddMenuHandler("HelpShowLocalDataFolder", [] { ShowFolder(Data::GetDataFolder()); });
  app.AddMenuHandler("HelpShowBackupFolder", [] { ShowFolder(Data::GetBackupFolder()); });
  app.AddMenuHandler("HelpShowLogFolder", [] { ShowFolder(Data::GetLogFolder()); });
  app.AddMenuHandler("HelpUpdate", [] { App().CheckUpdate(false, true); });
  app.AddMenuHandler("HelpAbout", [] { Open<AboutWindow>(Modeless, OneOnly); });
}
