#include "app/MainMenuBar.h"

namespace {

enum Enabling { Always, WhenAllowed };  // by itself, or only by the application and the front window

struct Design {
  const char* Name;
  const char* Text;
  const char* Shortcut = "";
  Enabling Enabled = Always;
};

const Design fileMenu[] = {
    {"FileNewTransaction", "New &Transaction", "Ctrl+N", WhenAllowed},
    {"FileNewAccount", "New &Account...", "", WhenAllowed},
    {"FileNewDataFile", "New &Data File..."},
    {"FileSeparator1", "-"},
    {"FileOpen", "&Open...", "Ctrl+O"},
    {"FileSeparator3", "-"},
    {"FileSave", "&Save", "Ctrl+S", WhenAllowed},
    {"FileSaveAs", "Save &As...", "", WhenAllowed},
    {"FileSeparator4", "-"},
    {"FilePageSetup", "Page Set&up..."},
    {"FilePrint", "&Print...", "Ctrl+P", WhenAllowed},
    {"FilePrintChecks", "Print Checks...", "", WhenAllowed},
    {"FileSeparator5", "-"},
    {"FileImportOfxQfx", "Import OFX/QFX...", "Ctrl+Shift+O", WhenAllowed},
    {"FileImportQIF", "Import QIF...", "Ctrl+Shift+Q", WhenAllowed},
    {"FileImportCSV", "Import CSV...", "Ctrl+Shift+C", WhenAllowed},
    {"FileDirectConnect", "&Direct Connect...", "Ctrl+Shift+D", WhenAllowed},
    {"FileSeparator6", "-"},
    {"FileExportQIF", "Export QIF...", "", WhenAllowed},
    {"FileSeparator7", "-"},
    {"FileArchiveAccounts", "Archive Accounts", "", WhenAllowed},
    {"FileSeparator8", "-"},
    {"FileBackup", "&Backup...", "", WhenAllowed},
    {"FileRestore", "Res&tore..."},
    {"FileSeparator9", "-"},
    {"FilePassword", "Password...", "", WhenAllowed},
    {"FileSeparator10", "-"},
    {"FileQuit", "&Quit"},
};

const Design editMenu[] = {
    {"EditCut", "Cu&t", "Ctrl+X", WhenAllowed},
    {"EditCopy", "&Copy", "Ctrl+C", WhenAllowed},
    {"EditPaste", "&Paste", "Ctrl+V", WhenAllowed},
    {"EditClear", "&Delete", "Del", WhenAllowed},
    {"EditSeparator1", "-"},
    {"EditFind", "Find...", "Ctrl+F", WhenAllowed},
    {"EditSeparator2", "-"},
    {"EditSelectAll", "Select &All", "Ctrl+A", WhenAllowed},
    {"EditSeparator3", "-"},
    {"ToolsOptions", "&Preferences..."},
};

const Design sortColumnMenu[] = {
    {"SortColumnDate", "&Date"},  {"SortColumnNumber", "&#"},     {"SortColumnPayee", "&Payee"},
    {"SortColumnDebit", "Debit"}, {"SortColumnCredit", "Credit"}, {"SortColumnCategory", "Ca&tegory"},
    {"SortColumnMemo", "&Memo"},  {"SortColumnCleared", "C"},
};

const Design viewMenu[] = {
    {"ViewSortColumn", "Sort &Column"},
    {"ViewSortAscending", "Sort &Ascending"},
    {"ViewSortDescending", "Sort &Descending"},
    {"ViewSeparator2", "-"},
    {"ViewColumnOrder", "Column &Order..."},
    {"ViewSeparator3", "-"},
    {"ViewAllTransactions", "&All Transactions"},
    {"ViewThisWeeksTransactions", "This &Week's Transactions"},
    {"ViewThisMonthsTransactions", "This &Month's Transactions"},
    {"ViewThisYearsTransactions", "This &Year's Transactions"},
    {"ViewCustomDateRange", "&Custom Date Range"},
    {"ViewSeparator4", "-"},
    {"ViewHideReconciledTransactions", "Hide Reconciled &Transactions"},
};

const Design toolsMenu[] = {
    {"ToolsCalculator", "&Calculator", "Ctrl+K"},
    {"ToolsSeparator1", "-"},
    {"ToolsNotes", "&Notes", "Ctrl+J", WhenAllowed},
    {"ToolsSeparator2", "-"},
    {"ToolsCategories", "C&ategories", "", WhenAllowed},
    {"ToolsPayees", "&Payees", "", WhenAllowed},
    {"ToolsNumberItems", "Nu&mber Items", "", WhenAllowed},
    {"ToolsReminders", "&Reminders", "", WhenAllowed},
    {"ToolsAccounts", "&Accounts", "", WhenAllowed},
    {"ToolsBudgets", "&Budgets", "", WhenAllowed},
    {"ToolsSeparator3", "-"},
    {"ToolsCurrencies", "Cu&rrencies", "", WhenAllowed},
    {"ToolsSeparator4", "-"},
    {"ToolsImportFilters", "&Import Filters", "", WhenAllowed},
    {"ToolsSeparator5", "-"},
    {"ToolsOnlineBillPay", "Online &Bill Pay", "", WhenAllowed},
};

const Design helpMenu[] = {
    {"HelpAppHelp", "Tallywicke Help"},
    {"UntitledSeparator", "-"},
    {"HelpSupport", "&Get Support"},
    {"HelpEmailUpdates", "Get Email Updates && Tips"},
    {"UntitledSeparator0", "-"},
    {"HelpShowDataFolder", "Show Data Folder", "", WhenAllowed},
    {"HelpShowLocalDataFolder", "Show Local Data Folder"},
    {"HelpShowBackupFolder", "Show Backup Folder"},
    {"HelpShowLogFolder", "Show Log Folder"},
    {"HelpSeparator1", "-"},
    {"HelpUpdate", "&Check for Update..."},
    {"HelpSeparator2", "-"},
    {"HelpAbout", "&About Tallywicke"},
};

Ref<MenuItem> MakeItem(const Design& design) {
  const auto item = qstrcmp(design.Name, "FileQuit") == 0 ? Ref<MenuItem>(Make<QuitMenuItem>()) : Make<MenuItem>();
  item->Name = design.Name;
  item->Text = design.Text;
  item->KeyboardShortcut = design.Shortcut;
  item->AutoEnable = design.Enabled == Always;
  return item;
}

template <size_t Count>
void AppendItems(MenuItem& menu, const Design (&designs)[Count]) {
  for (const Design& design : designs) menu.Append(MakeItem(design));
}

}  // namespace

MainMenuBar::MainMenuBar() {
  AppendItems(*this, {{"FileMenu", "&File"},
                      {"EditMenu", "&Edit"},
                      {"ViewMenu", "&View"},
                      {"ToolsMenu", "&Tools"},
                      {"HelpMenu", "&Help"}});
  AppendItems(*Lookup("FileMenu"), fileMenu);
  AppendItems(*Lookup("EditMenu"), editMenu);
  AppendItems(*Lookup("ViewMenu"), viewMenu);
  AppendItems(*Lookup("ViewSortColumn"), sortColumnMenu);
  AppendItems(*Lookup("ToolsMenu"), toolsMenu);
  AppendItems(*Lookup("HelpMenu"), helpMenu);
}
