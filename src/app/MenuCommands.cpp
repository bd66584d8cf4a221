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

enum Modal { Modeless, IsModal };
enum Count { Several, OneOnly };

template <class T>
int64_t Open(Modal modal, Count count) {
  return UI::OpenWindow(Make<T>(), modal == IsModal, count == OneOnly);
}

MainWindow& Main() {
  return *App().MainWindowPointer;
}

void RefreshPage(int64_t page) {
  if (App().CurrentPage == page) Main().RefreshWindowContents(false, true);
}

// The lists of the Tools menu: the register names what is changed in them.
template <class T>
void OpenList() {
  Open<T>(IsModal, OneOnly);
  RefreshPage(MainWindow::Register);
}

// --- File

void NewAccount() {
  bool saved = false;
  int64_t result;
  do {
    result = UI::OpenItemWindow(UI::Item::Account);
    saved = saved || result != ButtonResultWindow::Cancelled;
  } while (result == ButtonResultWindow::SavedAddMore);
  if (saved) Main().RefreshWindowContents(true, true);
}

void NewDataFile() {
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
  const WaitCursor wait;
  Data::CopyRemoteFileBack(*App().MainDatabase);
}

void PageSetup() {
  const auto setup = Make<PrinterSetup>();
  setup->SetSetupText(Preferences::PrinterSettings);
  if (setup->PageSetupDialog()) Preferences::PrinterSettings = setup->SetupText();
}

void Backup() {
  SaveAsDialog dialog;
  dialog.PromptText = "Select the Backup Location";
  dialog.Title = "Backup File";
  dialog.Filter = {MainFileTypes::TallywickeBackup};
  dialog.SuggestedFileName = Data::BackupName(*App().MainDatabase);
  if (const FolderItem file = dialog.ShowModal()) Data::MakeBackup(*App().MainDatabase, file);
}

// --- View

void SortRegister() {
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

void ShowRange(int64_t range) {
  Preferences::RegisterTxRange = range;
  RefreshPage(MainWindow::Register);
}

void CustomDateRange() {
  Date& start = Preferences::RegisterTxRangeStartDate;
  Date& end = Preferences::RegisterTxRangeEndDate;
  if (!start) start = Date();
  if (!end) end = Date();
  if (UI::OpenDateRangeWindow(start, end)) ShowRange(3);
}

void ColumnOrder() {
  if (Open<ColumnOrderWindow>(IsModal, OneOnly) == ButtonResultWindow::Saved) RefreshPage(MainWindow::Register);
}

// --- Tools

void Options() {
  if (Open<PreferencesWindow>(IsModal, OneOnly) == ButtonResultWindow::Saved) Main().RefreshWindowContents(true, true);
}

// --- Help

void ShowFolder(const FolderItem& folder) {
  if (folder.Exists()) folder.OpenOnDesktop();
}

}  // namespace

// An item whose command isn't here, nor with the front window, can't be chosen.
void AddMenuCommands(TallywickeApp& app) {
  const auto add = [&app](const char* name, std::function<void()> command) {
    app.AddMenuHandler(name, [command = std::move(command)] {
      command();
      return true;
    });
  };

  add("FileNewTransaction", [] { Main().RegisterView->NewTxButton->Push(); });
  add("FileNewAccount", NewAccount);
  add("FileNewDataFile", NewDataFile);
  add("FileOpen", [] { UI::OpenOpenFileWindow(true, false); });
  add("FileSave", Save);
  add("FilePageSetup", PageSetup);
  add("FileArchiveAccounts", [] { Open<ArchiveWindow>(Modeless, OneOnly); });
  add("FileBackup", Backup);
  add("FileRestore", [] { UI::OpenRestoreFileWindow({}, false); });
  add("FilePassword", [] { Open<ChangePasswordWindow>(IsModal, Several); });

  add("ViewSortAscending", [] { SortDirection(false); });
  add("ViewSortDescending", [] { SortDirection(true); });
  add("SortColumnDate", [] { SortColumn(Preferences::DateColumnIndex()); });
  add("SortColumnNumber", [] { SortColumn(Preferences::NumberColumnIndex()); });
  add("SortColumnPayee", [] { SortColumn(Preferences::PayeeColumnIndex()); });
  add("SortColumnDebit", [] { SortColumn(Preferences::AmountColumnIndex()); });
  add("SortColumnCredit", [] { SortColumn(Preferences::AmountColumnIndex() + 1); });
  add("SortColumnCategory", [] { SortColumn(Preferences::CategoryColumnIndex()); });
  add("SortColumnMemo", [] { SortColumn(Preferences::MemoColumnIndex()); });
  add("SortColumnCleared", [] { SortColumn(Preferences::ClearedColumnIndex()); });
  add("ViewColumnOrder", ColumnOrder);
  add("ViewAllTransactions", [] { ShowRange(0); });
  add("ViewThisMonthsTransactions", [] { ShowRange(1); });
  add("ViewThisYearsTransactions", [] { ShowRange(2); });
  add("ViewThisWeeksTransactions", [] { ShowRange(4); });
  add("ViewCustomDateRange", CustomDateRange);
  add("ViewHideReconciledTransactions", [] {
    Preferences::RegisterHideReconciled = !Preferences::RegisterHideReconciled;
    RefreshPage(MainWindow::Register);
  });

  add("ToolsCalculator", [] { App().CalcShell->Execute("gnome-calculator"); });
  add("ToolsNotes", [] { Open<NotesWindow>(Modeless, OneOnly); });
  add("ToolsOptions", Options);
  add("ToolsCategories", OpenList<CategoriesWindow>);
  add("ToolsPayees", OpenList<PayeesWindow>);
  add("ToolsNumberItems", OpenList<NumberItemsManagerWindow>);
  add("ToolsAccounts", [] {
    Open<AccountsWindow>(IsModal, OneOnly);
    Main().RefreshWindowContents(true, true);
  });

  add("HelpAppHelp", [] { App().ShowHelp("Tallywicke.html"); });
  add("HelpSupport", [] { ShowAddress(Addresses::WebSite); });
  add("HelpEmailUpdates", [] { ShowAddress(Addresses::EmailUpdates); });
  add("HelpShowDataFolder", [] { ShowFolder(FolderItem::FromPath(App().LastFile).Parent()); });
  add("HelpShowLocalDataFolder", [] { ShowFolder(Data::GetDataFolder()); });
  add("HelpShowBackupFolder", [] { ShowFolder(Data::GetBackupFolder()); });
  add("HelpShowLogFolder", [] { ShowFolder(Data::GetLogFolder()); });
  add("HelpUpdate", [] { App().CheckUpdate(false, true); });
  add("HelpAbout", [] { Open<AboutWindow>(Modeless, OneOnly); });
}
