// The list on the left of the main window: reminders, budget, reports and, in a folder for each kind, the open accounts
// with their balances. Choosing a row shows its page.
#pragma once

#include "controls/CustomListBox.h"
#include "data/Balances.h"

class MainWindow;

class SideList {
 public:
  explicit SideList(MainWindow& window);

  CustomListBox* ContentsList = nullptr;

  // Of every account, in its own currency. MainWindow::RefreshBalances keeps it right.
  std::map<int64_t, Data::AccountTotals> mAccountBalanceDict;

  void ReadBalances();
  void PopulateContentsList();  // all rows anew; none is selected afterwards
  void PopulateContentsListBalances();
  void RememberContentsListExpanded();  // as options, for the next filling and the next run

  int64_t RowOfPage(int64_t page) const;          // -1: none
  int64_t RowOfAccount(int64_t accountId) const;  // -1 also while its folder is shut
  int64_t SelectedReport() const;                 // the saved report, by its identifier; -1: none
  void SelectReport(int64_t savedReport);         // without showing it; -1: the row of all reports

  bool mNoRefreshRight = false;  // while true, selecting a row shows no page

 private:
  void AddRow(const QString& text, const char* picture, const Variant& tag);
  void ContentsList_Change();
  void SelectShownAccount();
  void ContentsList_ExpandRow(int64_t row);
  bool ContentsList_MouseDown(int64_t x, int64_t y);
  void ContentsList_MouseMove(int64_t x, int64_t y);
  bool ContentsList_CellBackgroundPaint(Graphics& g, int64_t row, int64_t column);
  bool ContentsList_CellTextPaint(Graphics& g, int64_t row, int64_t column);

  MainWindow& mWindow;
};
