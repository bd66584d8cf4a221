/*
 * Brings the menu bar in line with the present state each time it is called: the current page,
 * whether a modal window is open, and the register's preferences. It first settles which items can
 * be chosen, then sets the check marks that answer to the commands in MenuCommands.cpp. Both go
 * through Lookup by name, so a renamed item must be renamed here too.
 */
#include "app/App.h"
#include "mainwindow/MainWindow.h"
#include "prefs/Preferences.h"

// Says what can be chosen now, and marks the register's options in the View menu. The front window enables its own
// commands beside it.
void TallywickeApp::Event_EnableMenuItems() {
  const auto allow = [this](std::initializer_list<const char*> names, bool allowed) {
    for (const char* name : names) MainMenu->Lookup(name)->Enabled = allowed;
  };
  // Behind a modal window a transaction of the data file may be open: what opens, saves or replaces the file waits.
  if (ModalOpen()) allow({"FileNewDataFile", "FileOpen", "FileRestore", "FileQuit"}, false);
  // Up to the Start page neither the items below nor the check marks are touched. The test relies
  // on the order of the page numbers: pages that work with an open file must come after Start.
  if (CurrentPage <= MainWindow::Start) return;

  if (!ModalOpen()) {
    allow({"FileNewAccount", "FilePassword", "FileSave", "FileDirectConnect", "FileImportQIF", "FileImportOfxQfx",
           "FileImportCSV", "FileExportQIF", "FilePrintChecks", "FileArchiveAccounts", "FileSaveAs", "FileBackup"},
          true);
    allow({"FileNewTransaction"}, CurrentPage == MainWindow::Register);
  }
  // These are allowed behind a modal window too, unlike the group above.
  allow({"EditFind", "ToolsNotes", "ToolsCategories", "ToolsPayees", "ToolsNumberItems", "ToolsReminders",
         "ToolsAccounts", "ToolsBudgets", "ToolsCurrencies", "ToolsImportFilters", "ToolsOnlineBillPay",
         "HelpShowDataFolder"},
        true);

  // Sets true or false each time, so the mark of the former choice goes away when another is made.
  const auto mark = [this](const char* name, bool marked) { MainMenu->Lookup(name)->Checked = marked; };
  const int64_t sorted = Preferences::RegisterSortColumn;
  mark("SortColumnDate", sorted == Preferences::DateColumnIndex());
  mark("SortColumnNumber", sorted == Preferences::NumberColumnIndex());
  mark("SortColumnPayee", sorted == Preferences::PayeeColumnIndex());
  mark("SortColumnDebit", sorted == Preferences::AmountColumnIndex());
  // The same sum as in the SortColumnCredit handler; the two must change together.
  mark("SortColumnCredit", sorted == Preferences::AmountColumnIndex() + 1);
  mark("SortColumnCategory", sorted == Preferences::CategoryColumnIndex());
  mark("SortColumnMemo", sorted == Preferences::MemoColumnIndex());
  mark("SortColumnCleared", sorted == Preferences::ClearedColumnIndex());
  mark("ViewSortDescending", Preferences::RegisterSortDescending);
  mark("ViewSortAscending", !Preferences::RegisterSortDescending);
  mark("ViewHideReconciledTransactions", Preferences::RegisterHideReconciled);
  const char* const ranges[] = {"ViewAllTransactions", "ViewThisMonthsTransactions", "ViewThisYearsTransactions",
                                "ViewCustomDateRange", "ViewThisWeeksTransactions"};
  // The place in the table is the number that ShowRange stores: 3 marks the custom range, 4 this
  // week. A number outside 0 to 4 leaves all five unmarked.
  for (int64_t range = 0; range < 5; ++range) mark(ranges[range], Preferences::RegisterTxRange == range);
}
