// The reports: on the left what is asked for, on the right the answer, as a list or a chart. A double-click on a sum,
// and a click in the pie, open the transactions behind it; Back leads to where the user came from.
#pragma once

#include "app/FileUser.h"
#include "framework/Canvas.h"
#include "framework/Label.h"
#include "framework/PagePanel.h"
#include "reports/Chart.h"
#include "reports/ReportOptions.h"

class ReportsPage : public FileUser {
 public:
  explicit ReportsPage(MainWindow& window);

  ReportOptions Options;

  Label* ReportHeadingLabel = nullptr;
  PushButton* ReportBackButton = nullptr;
  OKCancelButtonsContainer* SaveDeleteContainer = nullptr;

  static constexpr int64_t NoReport = 0, Summary = 1, Chart = 2, Details = 3;
  PagePanel* ReportPanel = nullptr;  // its pages are numbered as above
  CustomListBox* ReportList = nullptr;
  Canvas* ReportChartCanvas = nullptr;
  CustomListBox* ReportListDetails = nullptr;

  void ShowOptions(ReportOptions::Ticks ticks);  // reads the lists anew; a report on show stays
  void ShowSavedReport(int64_t id);
  // The transactions behind a row of the budget, with the way back there.
  void ShowBehindBudget(const Reporting::Period& period, const std::vector<int64_t>& categories);
  // Where the totals have no room beside the buttons they stand below them.
  void FitToWindow();
  void Print();
  void FileCloses() override;

 private:
  CustomListBox* AddReport(int64_t page);
  void Generate();
  void ShowNoReport();
  void ShowPage(int64_t page);
  void FitSaveDelete();
  void ShowReport(int64_t page, const QString& heading);
  void Clear();
  void ShowBehind(int64_t key);
  void ShowDetails(const Reporting::Selection& selection);
  void ReportBackButton_Action();
  void DrawChart();
  void FocusReport();
  void Save();
  void Delete();

  MainWindow& mWindow;
  Reporting::Selection mReport;  // what the report on show was generated from, whatever is ticked by now
  Reporting::Chart mReportChart;
  Reporting::DrawnChart mDrawnChart;  // as large as the canvas
  QString mOldReportHeadingText;      // while the transactions behind a sum are shown
  bool mBackToBudget = false;
};
