// The reports: on the left what is asked for, on the right the answer, as a list or a chart.
#pragma once

#include "app/FileUser.h"
#include "controls/ButtonBars.h"
#include "controls/CustomListBox.h"
#include "framework/Canvas.h"
#include "framework/Label.h"
#include "framework/PagePanel.h"
#include "framework/PopupMenu.h"
#include "ui/Popups.h"

class MainWindow;

class ReportsPage : public FileUser {
 public:
  explicit ReportsPage(MainWindow& window);

  // What the report shall tell. The lists hold a check box for each record, with its identifier as tag, below "<All>".
  PopupMenu* ReportTypePopup = nullptr;
  PopupMenu* ReportPeriodPopup = nullptr;
  PopupMenu* ReportSubtotalPopup = nullptr;
  CustomListBox* ReportAcctList = nullptr;
  CustomListBox* ReportCatList = nullptr;
  CustomListBox* ReportPayeeList = nullptr;
  OKCancelButtonsContainer* Options = nullptr;  // Generate and Clear

  Label* ReportHeadingLabel = nullptr;
  PushButton* ReportBackButton = nullptr;
  OKCancelButtonsContainer* SaveDeleteContainer = nullptr;

  static constexpr int64_t NoReport = 0, Summary = 1, Chart = 2, Details = 3;
  PagePanel* ReportPanel = nullptr;  // its pages are numbered as above
  CustomListBox* ReportList = nullptr;
  Canvas* ReportChartCanvas = nullptr;
  CustomListBox* ReportListDetails = nullptr;

  // Reads the choices anew, nothing checked. A saved report is applied to them and generated at once.
  void PrepareReportsPage(int64_t savedReport);
  void FocusReport();
  void FileCloses() override { Options->CancelButton->Push(); }
  void FitOptions(int64_t pageHeight);  // in a low window the three lists give way to what stands below them

  Date mReportStartDate = Date::None();  // of a custom range
  Date mReportEndDate = Date::None();
  bool mNoCustomDateRangePopup = false;  // while true, choosing the custom range asks for no dates

 private:
  static CustomListBox* AddChoices(MainWindow& window, int64_t top, On page);
  CustomListBox* AddReport(MainWindow& window, int64_t page);
  static void FillChoices(CustomListBox& list, const UI::Choices& names);
  static void CheckChoices(CustomListBox& list, const QString& identifiers);
  bool ReadCustomRange(const QString& text);

  std::vector<std::pair<Control*, int64_t>> mBelowLists;  // with the number of lists above them
  int64_t mListsCut = 0;                                  // by so many pixels each list is lower than designed
};
