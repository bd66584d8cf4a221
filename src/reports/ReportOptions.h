// What a report shall tell: the left column of the reports page.
#pragma once

#include "controls/ButtonBars.h"
#include "controls/CustomListBox.h"
#include "framework/PopupMenu.h"
#include "reports/Reporting.h"

class MainWindow;

class ReportOptions {
 public:
  ReportOptions(MainWindow& window, On page);

  // The numbers stand in saved reports.
  enum Type : int64_t { CashFlow, CashFlowDetails, TaxRelated, TaxRelatedDetails, ExpensesChart, NetWorthChart };
  static constexpr int64_t CustomRange = 6;  // of the periods

  PopupMenu* ReportTypePopup = nullptr;
  PopupMenu* ReportPeriodPopup = nullptr;
  PopupMenu* ReportSubtotalPopup = nullptr;
  // A check box for each record, with its identifier as tag, below "<All>".
  CustomListBox* ReportAcctList = nullptr;
  CustomListBox* ReportCatList = nullptr;
  CustomListBox* ReportPayeeList = nullptr;
  OKCancelButtonsContainer* Buttons = nullptr;  // Generate and Clear

  enum class Ticks { None, Kept };
  void PopulateLists(Ticks ticks);  // from the data file
  // A row of SavedReports. False when it can't be generated.
  bool Apply(RecordSet& saved);
  void Clear();

  int64_t ReportType() const;
  int64_t Period() const;
  // None while a popup has no row, and after the user was told what is missing.
  std::optional<Reporting::Selection> Read() const;

  void FitToHeight(int64_t height);  // in a low window the three lists give way to what stands below them

  Date mReportStartDate = Date::None();  // of a custom range
  Date mReportEndDate = Date::None();

 private:
  CustomListBox* AddList(MainWindow& window, int64_t top, On page);
  void ReportPeriodPopup_Change();
  std::vector<Reporting::Period> Periods() const;

  bool mNoCustomDateRangePopup = false;                   // while true, choosing the custom range asks for no dates
  std::vector<std::pair<Control*, int64_t>> mBelowLists;  // with the number of lists above them
  int64_t mListsCut = 0;                                  // by so many pixels each list is lower than designed
};
