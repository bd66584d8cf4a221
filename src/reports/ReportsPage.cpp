/*
 * Runs the reports page: it generates what the left column asks for, shows it as a list or chart,
 * and opens the transactions behind a sum. Generate reads the options, lets Reporting fill a list
 * or make a chart, and keeps the selection in mReport, from which Save and ShowBehind work even if
 * the options have changed since. ShowDetails puts what it covers on the stack mCovered, and
 * Uncover takes it off again for the Back button. ShowReport and ShowNoReport empty that stack, so
 * a new report starts without a way back.
 */
#include "reports/ReportsPage.h"

#include "app/App.h"
#include "budgets/BudgetPage.h"
#include "data/Database.h"
#include "framework/Dialogs.h"
#include "framework/Shapes.h"
#include "mainwindow/MainWindow.h"
#include "mainwindow/SideList.h"
#include "mainwindow/TransactionsChanged.h"
#include "printing/PrintCustomListBox.h"
#include "printing/PrintPicture.h"
#include "reports/ExpensesChart.h"
#include "reports/NetWorthChart.h"
#include "reports/ReportLists.h"
#include "reports/SaveReportWindow.h"
#include "ui/Format.h"
#include "ui/OpenWindow.h"

namespace {

constexpr Lock TopRight = Lock::Top | Lock::Right, AllEdges = Lock::Left | Lock::Top | Lock::Right | Lock::Bottom;

// A heading breaks between its amounts only.
QString Unbroken(QString heading) {
  // First no space may break, then the one after each bar may again: "Income: $ 5.00 | Expenses: $
  // -2.00" can wrap after the bar but not between "$" and its amount.
  return heading.replace(' ', QChar::Nbsp).replace("|" + QString(QChar::Nbsp), "| ");
}

void SelectFirstRow(CustomListBox& list) {
  if (list.ListCount() > 0) list.SetListIndex(0);
}

}  // namespace

ReportsPage::ReportsPage(MainWindow& window)
    : Options(window, On(window.MainPanel, MainWindow::Reports)), mWindow(window) {
  const On page(window.MainPanel, MainWindow::Reports);
  auto* separator = window.Add<Rectangle>({557, 0, 1, 586}, Lock::Left | Lock::Top | Lock::Bottom, page);
  separator->SetBorder(1, OSTheme::LineColor, OSTheme::LineColor);

  // The sums of a whole year take several lines beside the buttons of a small window.
  ReportHeadingLabel =
      window.Add<Label>("report heading", {563, 1, 349, 39}, Lock::Left | Lock::Top | Lock::Right, page);
  ReportHeadingLabel->SetTextFont("SmallSystem");
  ReportHeadingLabel->SetBold(true);
  ReportHeadingLabel->SetMultiline(true);
  ReportBackButton = window.Add<PushButton>("< &Back", {1054, 9, 80, 22}, TopRight, page);
  SaveDeleteContainer = window.Add<OKCancelButtonsContainer>({916, 5, 221, 32}, TopRight, page);
  SaveDeleteContainer->OKButton->SetCaption("Save");
  SaveDeleteContainer->OKButton->SetDefault(false);
  SaveDeleteContainer->CancelButton->SetCaption("&Delete");

  ReportPanel = window.Add<PagePanel>({558, 40, 583, 546}, AllEdges, page);
  ReportPanel->SetPanelCount(4);
  auto* overview =
      window.Add<Label>("No report specified - Please generate your report on the left...", {569, 228, 567, 54},
                        Lock::Left | Lock::Top | Lock::Right, On(ReportPanel, NoReport));
  overview->SetTextSize(14);
  overview->SetTextAlign(Label::AlignCentre);
  overview->SetMultiline(true);
  ReportList = AddReport(Summary);
  ReportChartCanvas = window.Add<Canvas>({558, 40, 583, 546}, AllEdges, On(ReportPanel, Chart));
  ReportListDetails = AddReport(Details);
  // Needs the controls created above, as it hides some and empties the lists.
  ShowNoReport();

  Options.Buttons->OKAction = [this] { Generate(); };
  Options.Buttons->CancelAction = [this] { Clear(); };
  ReportList->DoubleClick = [this] {
    // The tag of a summary row is the key of its sum. With no row selected there is nothing to
    // open.
    if (ReportList->ListIndex() >= 0) ShowBehind(ReportList->RowTag(ReportList->ListIndex()).Integer());
  };
  ReportListDetails->DoubleClick = [this] { OpenTransactionOfRow(*ReportListDetails); };
  ReportChartCanvas->Paint = [this](Graphics& g) {
    if (mDrawnChart.Image) g.DrawPicture(*mDrawnChart.Image, 0, 0);
  };
  ReportChartCanvas->MouseDown = [this](int64_t x, int64_t y) {
    // KeyAt may be unset, as it is when no chart is drawn, and calling an empty function would
    // throw. A spot without a key opens nothing.
    const auto key = mDrawnChart.KeyAt ? mDrawnChart.KeyAt(x, y) : std::nullopt;
    if (key) ShowBehind(*key);
    return false;
  };
  ReportBackButton->Action = [this] { ReportBackButton_Action(); };
  SaveDeleteContainer->OKAction = [this] { Save(); };
  SaveDeleteContainer->CancelAction = [this] { Delete(); };
}

CustomListBox* ReportsPage::AddReport(int64_t page) {
  auto* list = mWindow.Add<CustomListBox>({558, 40, 583, 546}, AllEdges, On(ReportPanel, page));
  list->SetHasHeading(true);
  list->SetBorder(false);
  list->HasCustomHorizontalGridLines = true;
  // Only sets the colour for the columns with amounts: those after the name in the summary, the
  // third one in the details. The lambda holds copies of the page and the list pointer, since both
  // are locals of this method.
  list->CellTextPaint = [=](Graphics& g, int64_t row, int64_t column, int64_t, int64_t) {
    if (page == Summary ? column > 0 : column == 2) g.SetForeColor(UI::AmountColor(list->Cell(row, column)));
    return false;
  };
  return list;
}

void ReportsPage::ShowOptions(ReportOptions::Ticks ticks) {
  Options.PopulateLists(ticks);
  for (CustomListBox* list : {ReportList, ReportListDetails}) {
    // Compared before the preferences are applied, because afterwards the old size can't be told.
    // Columns are fitted again only if the size of the text has changed.
    const bool hasOtherSize = list->CustomTextSize != UI::GetTextSizePreference();
    UI::ApplyListPreferences(*list);
    if (hasOtherSize && list->ListCount() > 0) list->FitColumns();
  }
  FitSaveDelete();
}

// A saved report can be deleted also when the file has nothing to show for it.
void ReportsPage::FitSaveDelete() {
  // While a report is shown, visibility is left to ShowReport, ShowDetails and Uncover: the
  // buttons share their place with Back and must stay hidden as long as it is there.
  const bool isSaved = mWindow.Contents->SelectedReport() != -1, hasReport = ReportPanel->Value() != NoReport;
  SaveDeleteContainer->OKButton->SetEnabled(hasReport);
  SaveDeleteContainer->CancelButton->SetEnabled(isSaved);
  if (!hasReport) SaveDeleteContainer->SetVisible(isSaved);
}

void ReportsPage::ShowSavedReport(int64_t id) {
  const auto saved = App().MainDatabase->SQLSelectSafe("SELECT * FROM SavedReports WHERE ID = ?", {id});
  ShowNoReport();  // else the last one would stand under the name of this, if this can't be generated
  if (!saved->AtEnd() && Options.Apply(*saved)) Generate();
  FitSaveDelete();
}

void ReportsPage::FitToWindow() {
  Options.FitToHeight(mWindow.MainPanel->Height());

  // The end is taken before the panel moves, so its lower edge stays where it is while the top
  // changes.
  const int64_t left = ReportPanel->Left() + 5, end = ReportPanel->Top() + ReportPanel->Height();
  // The width left for the heading beside the buttons: as designed 916 - 4 - 563 = 349. Below 190
  // the heading goes under the buttons, from 40 to 79, and the panel starts at 79 instead of 40.
  const int64_t beside = SaveDeleteContainer->Left() - 4 - left;
  const bool hasRoom = beside >= 190;  // for the longest amount with its name
  ReportHeadingLabel->SetBounds({left, hasRoom ? 1 : 40, hasRoom ? beside : ReportPanel->Width() - 10, 39});
  const int64_t top = hasRoom ? 40 : 79;
  ReportPanel->SetBounds({ReportPanel->Left(), top, ReportPanel->Width(), end - top});

  const Ref<Picture>& chart = mDrawnChart.Image;
  // A picture fits one size of the canvas, so it is drawn anew only when that size has changed.
  if (chart && (chart->Width() != ReportChartCanvas->Width() || chart->Height() != ReportChartCanvas->Height()))
    DrawChart();
}

// --- Reports

void ReportsPage::Generate() {
  const auto selection = Options.Read();
  if (!selection) return;
  Data::Database& database = *App().MainDatabase;
  const int64_t type = Options.ReportType();
  Reporting::Chart chart;
  bool isEmpty = false;
  {
    // The block ends the wait cursor before a message can appear below.
    const WaitCursor wait;
    if (type == ReportOptions::CashFlowDetails || type == ReportOptions::TaxRelatedDetails) {
      ShowReport(Details, Reporting::ShowDetails(database, *ReportListDetails, *selection));
    } else if (type == ReportOptions::ExpensesChart || type == ReportOptions::NetWorthChart) {
      chart = type == ReportOptions::ExpensesChart ? Reporting::ExpensesChart(database, *selection)
                                                   : Reporting::NetWorthChart(database);
      isEmpty = !chart.Draw;
      ShowReport(Chart, chart.Heading);
    } else {
      const bool isCustomRange = Options.Period() == ReportOptions::CustomRange;
      ShowReport(Summary, Reporting::ShowSummary(database, *ReportList, *selection, isCustomRange));
      isEmpty = ReportList->ListCount() == 0;
    }
    // Set after the file was read, so a failure there leaves these in step with the report that is
    // still shown. Save writes them, not the present state of the options.
    mReport = mDetails = *selection;
    mReportType = type;
    mReportPeriod = Options.Period();
    // Empty for a list, so that DrawChart drops the picture of an earlier chart.
    mReportChart = chart;
    DrawChart();
  }
  if (!isEmpty) return;
  ShowNoReport();
  MessageBox("There is no report data available for the options you specified.");
}

void ReportsPage::ShowReport(int64_t page, const QString& heading) {
  // The list that isn't shown gives up its rows; the one that is shown was filled before this
  // call.
  if (page != Summary) ReportList->DeleteAllRows();
  if (page != Details) ReportListDetails->DeleteAllRows();
  mCovered.clear();
  mBackToBudget = false;
  ReportHeadingLabel->SetText(Unbroken(heading));
  ReportHeadingLabel->SetVisible(true);
  ReportBackButton->SetVisible(false);
  SaveDeleteContainer->SetVisible(true);
  ShowPage(page);
  FitSaveDelete();
  if (page == Chart) return;
  // Focus is set after ShowPage, which would otherwise move it from the list to Generate.
  CustomListBox& list = page == Summary ? *ReportList : *ReportListDetails;
  SelectFirstRow(list);
  list.SetFocus();
}

void ReportsPage::ShowNoReport() {
  ReportList->DeleteAllRows();
  ReportListDetails->DeleteAllRows();
  mReportChart = {};
  mDrawnChart = {};
  mCovered.clear();
  mBackToBudget = false;
  // The type is spelled out because pointers to different classes of controls don't deduce to one
  // list type.
  for (Control* hidden : std::initializer_list<Control*>{ReportHeadingLabel, ReportBackButton, SaveDeleteContainer})
    hidden->SetVisible(false);
  ShowPage(NoReport);
}

// From a list that goes the keyboard would move on to Import.
void ReportsPage::ShowPage(int64_t page) {
  if (ReportList->HasFocus() || ReportListDetails->HasFocus()) Options.Buttons->OKButton->SetFocus();
  ReportPanel->SetValue(page);
}

void ReportsPage::DrawChart() {
  // mReportChart knows how to draw at any size, mDrawnChart is the result for one size together
  // with its KeyAt. It is emptied first, so without a chart neither an old picture nor its
  // clickable areas remain.
  mDrawnChart = {};
  if (mReportChart.Draw) mDrawnChart = mReportChart.Draw(ReportChartCanvas->Width(), ReportChartCanvas->Height());
  ReportChartCanvas->Refresh();
}

void ReportsPage::Clear() {
  ShowNoReport();
  Options.Clear();
}

void ReportsPage::FileCloses() {
  Clear();
}

void ReportsPage::Print() {
  if (ReportPanel->Value() == Summary) PrintCustomListBox::Print(*ReportList, "Report");
  if (ReportPanel->Value() == Details) PrintCustomListBox::Print(*ReportListDetails, "Report");
  // Prints the picture as drawn for the canvas, without drawing it again.
  if (ReportPanel->Value() == Chart && mDrawnChart.Image) PrintPicture(*mDrawnChart.Image, "Report");
  if (ReportPanel->Value() == NoReport) MessageBox("There is nothing to print. Please generate a report first.");
}

// --- The transactions behind a sum

void ReportsPage::ShowBehind(int64_t key) {
  // Starts from the generated report, not from mDetails, which ShowDetails replaces.
  ShowDetails(Reporting::Behind(mReport, key));
}

void ReportsPage::ShowBehindBudget(const Reporting::Period& period, const std::vector<int64_t>& categories) {
  Data::Database& database = *App().MainDatabase;
  Reporting::Selection selection{.Periods = {period},
                                 .Accounts = {},
                                 .Payees = {.All = true, .IDs = {}},
                                 .Categories = {.All = false, .IDs = categories},
                                 .AsBudget = true};
  database.ForEachSafe("SELECT ID FROM Accounts WHERE Type <> 10", {},
                       [&](const Row& row) { selection.Accounts.IDs.push_back(row.Integer(0)); });
  // Details opened from the budget before are taken off first, so they don't pile up. A report's
  // own details may still lie below: then mCovered has two entries, the report and its details,
  // and Back leads to the budget while one entry remains.
  if (std::exchange(mBackToBudget, false)) Uncover();
  ShowDetails(selection);
  // Set after ShowDetails, so a failure there doesn't make Back lead to the budget.
  mBackToBudget = true;
  mWindow.SwitchPage(MainWindow::Reports);
  // Asked for again, since the page may not have been in front when ShowDetails did it.
  ReportListDetails->SetFocus();
}

void ReportsPage::ShowDetails(const Reporting::Selection& selection) {
  const WaitCursor wait;
  // Filled before anything else changes: if reading fails, the stack, the heading and the page
  // stay as they were.
  const QString heading = Reporting::ShowDetails(*App().MainDatabase, *ReportListDetails, selection);
  // Must come before the heading and page are changed below, as it records the old ones. The
  // exchange stores the former selection in the entry and makes the new one current in a single
  // step.
  mCovered.push_back({ReportPanel->Value(), ReportHeadingLabel->Text(), std::exchange(mDetails, selection)});
  ReportHeadingLabel->SetText(Unbroken(heading));
  ReportHeadingLabel->SetVisible(true);
  ReportBackButton->SetVisible(true);
  SaveDeleteContainer->SetVisible(false);
  ReportPanel->SetValue(Details);
  SelectFirstRow(*ReportListDetails);
  ReportListDetails->SetFocus();
}

void ReportsPage::ReportBackButton_Action() {
  Uncover();
  // The flag is cleared as it is read, so the next Back stays on this page unless the budget opens
  // details again.
  if (std::exchange(mBackToBudget, false)) return mWindow.BudgetView->ReturnToBudget();
  FocusReport();
}

// Needs an entry in mCovered. That holds because Back is visible only with one, and mBackToBudget
// is reset wherever the stack is cleared.
void ReportsPage::Uncover() {
  // A copy, because pop_back destroys the entry.
  const Covered covered = mCovered.back();
  mCovered.pop_back();
  mDetails = covered.Details;
  if (covered.Page == Details) {
    // Both levels of details share one list, so the covered rows were overwritten and must be read
    // again. A summary or chart was left untouched and just needs its page.
    Reporting::ShowDetails(*App().MainDatabase, *ReportListDetails, mDetails);
    SelectFirstRow(*ReportListDetails);
  }
  ReportHeadingLabel->SetText(covered.Heading);
  ReportHeadingLabel->SetVisible(covered.Page != NoReport);
  ReportBackButton->SetVisible(!mCovered.empty());
  // Save belongs to the generated report itself, so it returns once nothing is covered any more.
  SaveDeleteContainer->SetVisible(mCovered.empty() && covered.Page != NoReport);
  ShowPage(covered.Page);
}

void ReportsPage::FocusReport() {
  if (ReportPanel->Value() == Summary) {
    ReportList->SetFocus();
  } else if (ReportPanel->Value() == Details) {
    ReportListDetails->SetFocus();
  } else {
    Options.Buttons->OKButton->SetFocus();  // a chart takes none
  }
}

// --- Saved reports

void ReportsPage::Save() {
  const auto window = Make<SaveReportWindow>();
  if (UI::OpenWindow(window, UI::IsModal, UI::OneOnly) != ButtonResultWindow::Saved) return;
  // The text that SavedChoice reads back: "all", or the IDs as in "3,7". All is tested first
  // because the IDs may be filled beside it.
  const auto ids = [](const Reporting::Choice& choice) {
    if (choice.All) return QString("all");
    QStringList texts;
    for (const int64_t id : choice.IDs) texts += QString::number(id);
    return texts.join(',');
  };
  DatabaseRecord record;
  record.Set("Name", window->Name);
  record.Set("Type", mReportType);
  record.Set("Subtotal", static_cast<int64_t>(mReport.By));
  record.Set("Categories", ids(mReport.Categories));
  record.Set("Accounts", ids(mReport.Accounts));
  record.Set("Payees", ids(mReport.Payees));
  record.Set("Period", mReportPeriod);
  if (mReportPeriod == ReportOptions::CustomRange) {
    // A custom range has exactly one period. ReportOptions::Apply splits the text at the first
    // colon.
    const Reporting::Period& range = mReport.Periods.front();
    record.Set("CustomDateRange", range.First.SqlText() + ':' + range.Last.SqlText());
  }

  const int64_t id = App().MainDatabase->StoreRecordSafe("SavedReports", window->Overwritten, record);
  // The side list is refreshed before the report is selected in it, so that a newly stored one can
  // be found. FitSaveDelete follows the selection, on which the Delete button depends.
  mWindow.RefreshWindowContents(true, false);
  mWindow.Contents->SelectReport(id);
  FitSaveDelete();
  FocusReport();
}

void ReportsPage::Delete() {
  const int64_t id = mWindow.Contents->SelectedReport();
  // -1 means that no saved report is selected; the question is then not asked.
  if (id == -1 || !AskYesNo("Are you sure you want to delete this saved report?", "Delete Saved Report")) return;
  App().MainDatabase->SQLExecuteSafe("DELETE FROM SavedReports WHERE ID = ?", {id});
  mWindow.RefreshWindowContents(true, false);
  mWindow.SwitchPage(MainWindow::Reports);
  FocusReport();
}
