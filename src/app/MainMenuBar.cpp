/*
 * Describes the whole menu bar in tables of commands and makes it work from them. The constructor
 * turns each entry into a menu item and registers its action under its name. Event_EnableMenuItems
 * later walks through the same tables, enables the items whose needs are met and sets the check
 * marks. The functions before the tables are the actions that are too long to stand in them; most
 * open a window and then refresh what it may have changed. Items are found by name alone, so a
 * name must not occur twice, in whatever menu it stands.
 */
#include "app/MainMenuBar.h"

#include <QProcess>

#include <span>

#include "app/Addresses.h"
#include "app/App.h"
#include "app/MainFileTypes.h"
#include "budgets/BudgetsWindow.h"
#include "controls/ButtonResultWindow.h"
#include "data/Backup.h"
#include "data/Database.h"
#include "data/Folders.h"
#include "dialogs/AboutWindow.h"
#include "dialogs/ArchiveWindow.h"
#include "dialogs/ChangePasswordWindow.h"
#include "dialogs/DateRangeWindow.h"
#include "dialogs/NotesWindow.h"
#include "dialogs/PreferencesWindow.h"
#include "exchange/ExportQifWindow.h"
#include "exchange/ImportCsvWindow.h"
#include "exchange/ImportFiltersWindow.h"
#include "exchange/ImportOfxWindow.h"
#include "exchange/ImportQifWindow.h"
#include "find/FindWindow.h"
#include "forecast/BalanceForecastWindow2.h"
#include "framework/Dialogs.h"
#include "framework/Printing.h"
#include "investments/CurrencyWindow.h"
#include "lists/AccountsWindow.h"
#include "lists/CategoriesWindow.h"
#include "lists/NumberItemsManagerWindow.h"
#include "lists/PayeesWindow.h"
#include "mainwindow/MainWindow.h"
#include "online/DirectConnectWindow.h"
#include "online/OnlineBillPayWindow.h"
#include "prefs/Preferences.h"
#include "printing/PrintChecksWindow.h"
#include "reconcile/ReconcileWindow2.h"
#include "register/ColumnOrderWindow.h"
#include "register/RegisterPage.h"
#include "reminders/RemindersWindow.h"
#include "ui/DataFileOpeners.h"
#include "ui/OpenItemWindow.h"
#include "ui/OpenWindow.h"

namespace {

using enum UI::Modal;
using enum UI::Count;

// Gives back the result of the window, which callers compare with ButtonResultWindow::Saved to
// learn whether there is something to refresh.
template <class T>
int64_t Open(UI::Modal modal, UI::Count count) {
  return UI::OpenWindow(Make<T>(), modal, count);
}

MainWindow& Main() {
  // There is no main window until the application's Start has made it, and this doesn't test for
  // it. So it is for actions, not for building the menus.
  return *App().MainWindowPointer;
}

// The lists of the Tools menu, each with the pages that name what is changed in it.
template <class T, int64_t... pages>
void OpenList() {
  // Modal, so that the pages are refreshed after the user is done with the list. They are
  // refreshed whatever the result, in the order given: for the categories first the register, then
  // the budget.
  Open<T>(IsModal, OneOnly);
  (MainWindow::RefreshPage(pages), ...);
}

// --- File

void NewAccount() {
  if (UI::OpenItemWindows(UI::Item::Account)) Main().RefreshWindowContents(true, true);
}

void NewDataFile() {
  // The question is asked just when a file is open; without one there is nothing that the user
  // could have meant instead.
  const bool create =
      !App().MainDatabase ||
      AskYesNo(
          "You have selected to create a new data file. Are you sure?\n\n"
          "You should only create a new data file if you want to separate different sets of accounts. If you want to "
          "add a new account to your existing data file instead, choose File > New Account.\n\n"
          "Do you want to continue creating a new data file?",
          {});
  if (create) UI::OpenWizardWindow();
}

void Save() {
  const WaitCursor wait;
  App().SaveFile();
}

void PageSetup() {
  const auto setup = Make<PrinterSetup>();
  // The dialog starts from the stored setup, and its own replaces that only when the user
  // confirms.
  setup->SetSetupText(Preferences::PrinterSettings);
  if (setup->PageSetupDialog()) Preferences::PrinterSettings = setup->SetupText();
}

// An open entry of a check that waits would, once saved, have it printed again.
void PrintChecks() {
  if (!Main().RegisterView->RegisterList->IsEntering()) Open<PrintChecksWindow>(IsModal, OneOnly);
}

void Backup() {
  SaveAsDialog dialog;
  dialog.PromptText = "Select the Backup Location";
  dialog.Title = "Backup File";
  dialog.Filter = {MainFileTypes::TallywickeBackup};
  // The database isn't tested here: the command has AFile among its needs and can't be chosen
  // without one.
  dialog.SuggestedFileName = Data::BackupName(*App().MainDatabase);
  if (const FolderItem file = dialog.ShowModal()) App().BackUpFile(file);
}

// What came in can concern every account and every page. What is being entered couldn't be told from it.
template <class T>
void Import() {
  // A window that refuses to close stops the import before its own window opens. An import that is
  // given up refreshes nothing.
  if (!UI::CloseInlineWindows(Main())) return;
  if (Open<T>(IsModal, OneOnly) == ButtonResultWindow::Saved) Main().RefreshWindowContents(true, true);
}

// --- View

void SortRegister(int64_t column, bool descending) {
  // During an entry the preferences stay as they are too, so the check marks go on showing the
  // order that the register really has.
  if (Main().RegisterView->RegisterList->IsEntering()) return;
  Preferences::RegisterSortColumn = column;
  Preferences::RegisterSortDescending = descending;
  // On another page the choice is just noted in the preferences.
  if (App().CurrentPage == MainWindow::Register) Main().RegisterView->SortByPreferences();
}

void ShowRange(int64_t range) {
  Preferences::RegisterTxRange = range;
  MainWindow::RefreshPage(MainWindow::Register);
}

void ChooseRange(int64_t range) {
  // The range changes once the dates are confirmed. After a cancel the former range stays in
  // force, and so does its mark.
  if (UI::OpenDateRangeWindow(Preferences::RegisterTxRangeStartDate, Preferences::RegisterTxRangeEndDate))
    ShowRange(range);
}

void HideReconciled() {
  Preferences::RegisterHideReconciled = !Preferences::RegisterHideReconciled;
  MainWindow::RefreshPage(MainWindow::Register);
}

void ColumnOrder() {
  // The column order concerns the main register, the reconcile window and the forecasts alike. An
  // entry in either of the two registers holds the command back, since both are rebuilt here.
  // There may be no reconcile window, so the pointer is tested at each use.
  const Ref<ReconcileWindow2> reconciling = ReconcileWindow2::Shown();
  if (Main().RegisterView->RegisterList->IsEntering()) return;
  if (reconciling && reconciling->RegisterList->IsEntering()) return;
  if (Open<ColumnOrderWindow>(IsModal, OneOnly) != ButtonResultWindow::Saved) return;
  MainWindow::RefreshPage(MainWindow::Register);
  if (reconciling) reconciling->Init();
  // Forecasts are searched among all windows, because more than one may be open; As gives null for
  // a window of another kind.
  for (const Ref<Window>& window : App().Windows())
    if (const auto forecast = window.As<BalanceForecastWindow2>()) forecast->PopulateTransactionGrid();
}

// --- Tools

void Options() {
  if (Open<PreferencesWindow>(IsModal, OneOnly) == ButtonResultWindow::Saved) Main().RefreshWindowContents(true, true);
}

void Accounts() {
  Open<AccountsWindow>(IsModal, OneOnly);
  Main().RefreshWindowContents(true, true);
}

// Every total is shown in the base currency, with the rates.
void Currencies() {
  if (Open<CurrencyWindow>(IsModal, OneOnly) == ButtonResultWindow::Saved) Main().RefreshWindowContents(true, true);
}

// --- Help

void ShowFolder(const FolderItem& folder) {
  // A folder that isn't there is passed over without a message.
  if (folder.Exists()) folder.OpenOnDesktop();
}

// --- The menus

// What must be there for a command to be chosen.
enum Needs {
  // Each need is a bit of its own, so they can be joined: AFile | NoModal is 5. A new one has to
  // take the next free power of two.
  Nothing = 0,
  AFile = 1,
  ARegister = 2,  // on the main window's page
  NoModal = 4,    // behind a modal window a transaction of the data file may be open: what saves or replaces it waits,
                  // and so does what sorts or filters the register there
  TheWindow = 8,  // the front window says when
};

// The tables fill the members by position, and the functions below by name in the same order, so
// members can't change places. An entry with just a name and a text is a separator, whose text is
// "-", or the head of a menu.
struct Command {
  const char* Name;
  const char* Text;
  const char* Key = "";
  int Needs = Nothing;
  std::function<void()> Action = {};  // without one, only the front window can answer
  // Tells whether the option holds now. It is called at every update of the menus, so it should be
  // quick and change nothing. Without it the check mark is left alone.
  std::function<bool()> Marked = {};
};

// The lambdas keep a reference and not the number, so what counts is the value at the time of the
// click. The column must therefore live as long as the tables.
Command SortColumn(const char* name, const char* text, const int64_t& column) {
  return {.Name = name,
          .Text = text,
          .Needs = NoModal,
          .Action = [&column] { SortRegister(column, Preferences::RegisterSortDescending); },
          .Marked = [&column] { return Preferences::RegisterSortColumn == column; }};
}

// Changes the direction and keeps the column, as SortColumn does the other way round. Two entries
// with opposite directions thus have exactly one mark between them.
Command SortDirection(const char* name, const char* text, bool descending) {
  return {.Name = name,
          .Text = text,
          .Needs = NoModal,
          .Action = [descending] { SortRegister(Preferences::RegisterSortColumn, descending); },
          .Marked = [descending] { return Preferences::RegisterSortDescending == descending; }};
}

// The plain ranges go straight to ShowRange. The custom one passes ChooseRange, which asks for the
// dates first; as its action doesn't look at the mark, choosing it again lets the user change
// them.
Command Range(const char* name, const char* text, int64_t range, void (*choose)(int64_t range) = ShowRange) {
  return {.Name = name,
          .Text = text,
          .Needs = NoModal,
          .Action = [range, choose] { choose(range); },
          .Marked = [range] { return Preferences::RegisterTxRange == range; }};
}

// These names are the ones by which the Menus table attaches the commands below each head.
const Command MenuBar[] = {
    {"FileMenu", "&File"}, {"EditMenu", "&Edit"}, {"ViewMenu", "&View"}, {"ToolsMenu", "&Tools"}, {"HelpMenu", "&Help"},
};

const Command FileMenu[] = {
    {"FileNewTransaction", "New &Transaction", "Ctrl+N", ARegister | NoModal,
     [] {
       // The main window is shown before the button in it is pushed. The command needs ARegister
       // because the button belongs to the register page.
       Main().Show();
       Main().RegisterView->NewTxButton->Push();
     }},
    {"FileNewAccount", "New &Account...", "", AFile, NewAccount},
    {"FileNewDataFile", "New &Data File...", "", NoModal, NewDataFile},
    {"FileSeparator1", "-"},
    {"FileOpen", "&Open...", "Ctrl+O", NoModal, [] { UI::OpenOpenFileWindow(true, false); }},
    {"FileSeparator3", "-"},
    {"FileSave", "&Save", "Ctrl+S", AFile | NoModal, Save},
    {"FileSaveAs", "Save &As...", "", AFile | NoModal},
    {"FileSeparator4", "-"},
    {"FilePageSetup", "Page Set&up...", "", Nothing, PageSetup},
    {"FilePrint", "&Print...", "Ctrl+P", TheWindow},
    {"FilePrintChecks", "Print Checks...", "", AFile | NoModal, PrintChecks},
    {"FileSeparator5", "-"},
    {"FileImportOfxQfx", "Import OFX/QFX...", "Ctrl+Shift+O", AFile | NoModal, Import<ImportOfxWindow>},
    {"FileImportQIF", "Import QIF...", "Ctrl+Shift+Q", AFile | NoModal, Import<ImportQifWindow>},
    {"FileImportCSV", "Import CSV...", "Ctrl+Shift+C", AFile | NoModal, Import<ImportCsvWindow>},
    {"FileDirectConnect", "&Direct Connect...", "Ctrl+Shift+D", AFile | NoModal, Import<DirectConnectWindow>},
    {"FileSeparator6", "-"},
    {"FileExportQIF", "Export QIF...", "", AFile | NoModal, [] { Open<ExportQifWindow>(Modeless, OneOnly); }},
    {"FileSeparator7", "-"},
    {"FileArchiveAccounts", "Archive Accounts", "", AFile | NoModal, [] { Open<ArchiveWindow>(Modeless, OneOnly); }},
    {"FileSeparator8", "-"},
    {"FileBackup", "&Backup...", "", AFile | NoModal, Backup},
    {"FileRestore", "Res&tore...", "", NoModal, [] { UI::OpenRestoreFileWindow({}, false); }},
    {"FileSeparator9", "-"},
    {"FilePassword", "Password...", "", AFile | NoModal, [] { Open<ChangePasswordWindow>(IsModal, Several); }},
    {"FileSeparator10", "-"},
    {"FileQuit", "&Quit", "", NoModal, [] { App().Quit(); }},
};

// The entries with TheWindow have no action: what they do depends on the window in front. The
// preferences stand here in spite of their name, since the table decides on the place.
const Command EditMenu[] = {
    {"EditCut", "Cu&t", "Ctrl+X", TheWindow},
    {"EditCopy", "&Copy", "Ctrl+C", TheWindow},
    {"EditPaste", "&Paste", "Ctrl+V", TheWindow},
    {"EditClear", "&Delete", "Del", TheWindow},
    {"EditSeparator1", "-"},
    {"EditFind", "Find...", "Ctrl+F", AFile, [] { Open<FindWindow>(Modeless, Several); }},
    {"EditSeparator2", "-"},
    {"EditSelectAll", "Select &All", "Ctrl+A", TheWindow},
    {"EditSeparator3", "-"},
    {"ToolsOptions", "&Preferences...", "", Nothing, Options},
};

const Command SortColumnMenu[] = {
    SortColumn("SortColumnDate", "&Date", Preferences::Columns.Date),
    SortColumn("SortColumnNumber", "&#", Preferences::Columns.Number),
    SortColumn("SortColumnPayee", "&Payee", Preferences::Columns.Payee),
    SortColumn("SortColumnDebit", "Debit", Preferences::Columns.Debit),
    SortColumn("SortColumnCredit", "Credit", Preferences::Columns.Credit),
    SortColumn("SortColumnCategory", "Ca&tegory", Preferences::Columns.Category),
    SortColumn("SortColumnMemo", "&Memo", Preferences::Columns.Memo),
    SortColumn("SortColumnCleared", "C", Preferences::Columns.Cleared),
};

// The sort column entry has no action, as it is the head of a menu of its own. Column Order has no
// needs, because ColumnOrder looks for an open entry itself.
const Command ViewMenu[] = {
    {"ViewSortColumn", "Sort &Column"},
    SortDirection("ViewSortAscending", "Sort &Ascending", false),
    SortDirection("ViewSortDescending", "Sort &Descending", true),
    {"ViewSeparator2", "-"},
    {"ViewColumnOrder", "Column &Order...", "", Nothing, ColumnOrder},
    {"ViewSeparator3", "-"},
    Range("ViewAllTransactions", "&All Transactions", Preferences::AllDates),
    Range("ViewThisWeeksTransactions", "This &Week's Transactions", Preferences::ThisWeek),
    Range("ViewThisMonthsTransactions", "This &Month's Transactions", Preferences::ThisMonth),
    Range("ViewThisYearsTransactions", "This &Year's Transactions", Preferences::ThisYear),
    Range("ViewCustomDateRange", "&Custom Date Range", Preferences::CustomDates, ChooseRange),
    {"ViewSeparator4", "-"},
    {"ViewHideReconciledTransactions", "Hide Reconciled &Transactions", "", NoModal, HideReconciled,
     [] { return Preferences::RegisterHideReconciled; }},
};

// What opens modally here is followed by a refresh in its action. The modeless windows stay open
// beside the register, and their result isn't used.
const Command ToolsMenu[] = {
    {"ToolsCalculator", "&Calculator", "Ctrl+K", Nothing, [] { QProcess::startDetached("gnome-calculator", {}); }},
    {"ToolsSeparator1", "-"},
    {"ToolsNotes", "&Notes", "Ctrl+J", AFile, [] { Open<NotesWindow>(Modeless, OneOnly); }},
    {"ToolsSeparator2", "-"},
    {"ToolsCategories", "C&ategories", "", AFile, OpenList<CategoriesWindow, MainWindow::Register, MainWindow::Budget>},
    {"ToolsPayees", "&Payees", "", AFile, OpenList<PayeesWindow, MainWindow::Register>},
    {"ToolsNumberItems", "Nu&mber Items", "", AFile, OpenList<NumberItemsManagerWindow, MainWindow::Register>},
    {"ToolsReminders", "&Reminders", "", AFile, OpenList<RemindersWindow, MainWindow::Reminders>},
    {"ToolsAccounts", "&Accounts", "", AFile, Accounts},
    {"ToolsBudgets", "&Budgets", "", AFile, OpenList<BudgetsWindow, MainWindow::Budget>},
    {"ToolsSeparator3", "-"},
    {"ToolsCurrencies", "Cu&rrencies", "", AFile, Currencies},
    {"ToolsSeparator4", "-"},
    {"ToolsImportFilters", "&Import Filters", "", AFile, [] { Open<ImportFiltersWindow>(Modeless, OneOnly); }},
    {"ToolsSeparator5", "-"},
    {"ToolsOnlineBillPay", "Online &Bill Pay", "", AFile, [] { Open<OnlineBillPayWindow>(Modeless, OneOnly); }},
};

// Asking for an update by hand passes false and true: not quitting, so that the user also hears
// when there is none, and forced, so that a check made earlier the same day doesn't count. The
// data folder needs an open file, as LastFile() would otherwise lead to the folder of the next
// one.
const Command HelpMenu[] = {
    {"HelpAppHelp", "Tallywicke Help", "", Nothing, [] { App().ShowHelp("Tallywicke.html"); }},
    {"UntitledSeparator", "-"},
    {"HelpSupport", "&Get Support", "", Nothing, [] { ShowAddress(Addresses::WebSite); }},
    {"HelpEmailUpdates", "Get Email Updates && Tips", "", Nothing, [] { ShowAddress(Addresses::EmailUpdates); }},
    {"UntitledSeparator0", "-"},
    {"HelpShowDataFolder", "Show Data Folder", "", AFile,
     [] { ShowFolder(FolderItem::FromPath(App().LastFile()).Parent()); }},
    {"HelpShowLocalDataFolder", "Show Local Data Folder", "", Nothing, [] { ShowFolder(Data::GetDataFolder()); }},
    {"HelpShowBackupFolder", "Show Backup Folder", "", Nothing, [] { ShowFolder(Data::GetBackupFolder()); }},
    {"HelpShowLogFolder", "Show Log Folder", "", Nothing, [] { ShowFolder(Data::GetLogFolder()); }},
    {"HelpSeparator1", "-"},
    {"HelpUpdate", "&Check for Update...", "", Nothing, [] { App().CheckUpdate(false, true); }},
    {"HelpSeparator2", "-"},
    {"HelpAbout", "&About Tallywicke", "", Nothing, [] { Open<AboutWindow>(Modeless, OneOnly); }},
};

// With the menu that each stands in.
const std::pair<const char*, std::span<const Command>> Menus[] = {
    {"", MenuBar},
    {"FileMenu", FileMenu},
    {"EditMenu", EditMenu},
    {"ViewMenu", ViewMenu},
    {"ViewSortColumn", SortColumnMenu},
    {"ToolsMenu", ToolsMenu},
    {"HelpMenu", HelpMenu},
};

Ref<MenuItem> MakeItem(const Command& command) {
  const auto item = Make<MenuItem>(command.Text);
  item->Name = command.Name;
  item->KeyboardShortcut = command.Key;
  // Items with needs are left to Event_EnableMenuItems or to the front window.
  item->AutoEnable = command.Needs == Nothing;
  return item;
}

}  // namespace

MainMenuBar::MainMenuBar() {
  for (const auto& [name, commands] : Menus) {
    // An empty name means the bar itself. The result of Lookup is used untested, so a menu has to
    // come in Menus after the one that holds its head: ViewSortColumn after ViewMenu.
    MenuItem& menu = *name ? *Lookup(name) : *this;
    for (const Command& command : commands) {
      menu.Append(MakeItem(command));
      // Heads, separators and what the front window answers get no handler here.
      if (command.Action) Application::Instance().AddMenuHandler(command.Name, command.Action);
    }
  }
}

// Enables what can be chosen now, and marks the options that hold.
void TallywickeApp::Event_EnableMenuItems() {
  int met = Nothing;
  // An open file is judged by the page and not by MainDatabase. This relies on MainWindow
  // numbering the pages of a file above Start.
  if (CurrentPage > MainWindow::Start) met |= AFile;
  if (CurrentPage == MainWindow::Register) met |= ARegister;
  if (!ModalOpen()) met |= NoModal;
  for (const auto& [menu, commands] : Menus) {
    for (const Command& command : commands) {
      const Ref<MenuItem> item = MainMenu->Lookup(command.Name);
      if (!item) continue;
      // What remains are the needs that aren't met. Save needs 5: with a modal window over the
      // register met is 3, 4 remains, and the item isn't enabled; without that window met is 7 and
      // nothing remains. TheWindow is never in met, so those items stay with the front window.
      // Nothing is disabled here.
      if (!(command.Needs & ~met)) item->Enabled = true;
      if (command.Marked) item->Checked = command.Marked();
    }
  }
}
