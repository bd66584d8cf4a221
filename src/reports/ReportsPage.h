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
  void FitSaveDelete();  // to the report that is selected in the side list

 private:
  // What the transactions behind a sum stand in front of.
  struct Covered {
    int64_t Page;
    QString Heading;
    Reporting::Selection Details;
  };

  CustomListBox* AddReport(int64_t page);
  void Generate();
  void ShowNoReport();
  void ShowPage(int64_t page);
  void ShowReport(int64_t page, const QString& heading);
  void Clear();
  void ShowBehind(int64_t key);
  void ShowDetails(const Reporting::Selection& selection);
  void Uncover();
  void ReportBackButton_Action();
  void DrawChart();
  void FocusReport();
  void Save();
  void Delete();

  MainWindow& mWindow;
  // What the report on show was generated from, whatever is chosen by now.
  Reporting::Selection mReport;
  int64_t mReportType = 0, mReportPeriod = 0;
  Reporting::Chart mReportChart;
  Reporting::DrawnChart mDrawnChart;  // as large as the canvas
  Reporting::Selection mDetails;      // what the list of transactions shows
  std::vector<Covered> mCovered;      // the last one by what is shown
  bool mBackToBudget = false;
};
