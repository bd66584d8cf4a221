/*
 * Builds the report page, with the options on the left and the report on the right, and fills the
 * options from the open file. PrepareReportsPage lists accounts, categories and payees; for a
 * saved report it also restores the stored choices and then pushes the Generate button. What is
 * seen on the right depends on the chosen page of ReportPanel. FitOptions makes the three lists
 * shorter in a low window, from the table that the constructor lays down in mBelowLists.
 */
#include "mainwindow/ReportsPage.h"

#include "app/App.h"
#include "base/Text.h"
#include "data/Database.h"
#include "framework/Shapes.h"
#include "mainwindow/MainWindow.h"
#include "ui/Format.h"

namespace {

constexpr Lock topLeft = Lock::Left | Lock::Top, topRight = Lock::Top | Lock::Right,
               allEdges = Lock::Left | Lock::Top | Lock::Right | Lock::Bottom;

constexpr int64_t customRange = 6;  // of the periods

}  // namespace

ReportsPage::ReportsPage(MainWindow& window) {
  const On page(window.MainPanel, MainWindow::Reports);

  const auto label = [&](const QString& text, const Place& place) {
    auto* added = window.Add<Label>(text, place, topLeft, page);
    added->SetTextFont("SmallSystem");
    return added;
  };
  const auto popup = [&](const Place& place) {
    auto* added = window.Add<PopupMenu>(place, topLeft, page);
    added->SetTextFont("SmallSystem");
    return added;
  };
  label("Report type:", {317, 21, 100, 20});
  ReportTypePopup = popup({317, 43, 234, 20});
  label("Time period:", {317, 73, 142, 20});
  ReportPeriodPopup = popup({317, 94, 234, 20});
  label("Include these accounts in the report:", {317, 125, 234, 20});
  ReportAcctList = AddChoices(window, 146, page);
  Label* categories = label("Include these categories in the report:", {317, 252, 232, 20});
  ReportCatList = AddChoices(window, 274, page);
  Label* payees = label("Include these payees in the report:", {317, 380, 234, 20});
  ReportPayeeList = AddChoices(window, 402, page);
  Label* subtotal = label("Subtotal by:", {321, 514, 100, 20});
  subtotal->SetTextAlign(Label::AlignRight);
  ReportSubtotalPopup = popup({433, 514, 118, 20});
  Options = window.Add<OKCancelButtonsContainer>({333, 553, 221, 32}, topLeft, page);
  Options->OKButton->SetCaption("&Generate");
  Options->CancelButton->SetCaption("&Clear");
  Options->SetEnabled(false);
  // The number says how many of the three lists stand above the control, and so how many times it
  // moves when each list loses a piece: the payee list twice, the buttons three times. A control
  // added below a list needs an entry here.
  mBelowLists = {{categories, 1}, {ReportCatList, 1},       {payees, 2}, {ReportPayeeList, 2},
                 {subtotal, 3},   {ReportSubtotalPopup, 3}, {Options, 3}};

  auto* separator = window.Add<Rectangle>({557, 0, 1, 586}, topLeft | Lock::Bottom, page);
  separator->SetBorder(1, OSTheme::LineColor, OSTheme::LineColor);

  ReportHeadingLabel = window.Add<Label>("report heading", {561, 9, 347, 25}, topLeft | Lock::Right, page);
  ReportHeadingLabel->SetBold(true);
  ReportBackButton = window.Add<PushButton>("< &Back", {1054, 9, 80, 22}, topRight, page);
  SaveDeleteContainer = window.Add<OKCancelButtonsContainer>({916, 5, 221, 32}, topRight, page);
  SaveDeleteContainer->OKButton->SetCaption("Save");
  SaveDeleteContainer->OKButton->SetDefault(false);
  SaveDeleteContainer->CancelButton->SetCaption("&Delete");
  // Hidden at first, as there is no report yet. The Back button, from 1054 to 1134, lies within
  // the room of Save and Delete, from 916 to 1137, so showing both would put one over the other.
  for (Control* hidden : std::initializer_list<Control*>{ReportHeadingLabel, ReportBackButton, SaveDeleteContainer})
    hidden->SetVisible(false);

  ReportPanel = window.Add<PagePanel>({558, 40, 583, 546}, allEdges, page);
  // One each for NoReport, Summary, Chart and Details; a further kind of report needs a higher
  // count.
  ReportPanel->SetPanelCount(4);
  auto* overview = window.Add<Label>("No report specified - Please generate your report on the left...",
                                     {569, 228, 567, 54}, topLeft | Lock::Right, On(ReportPanel, NoReport));
  overview->SetTextSize(14);
  overview->SetTextAlign(Label::AlignCentre);
  overview->SetMultiline(true);
  ReportList = AddReport(window, Summary);
  ReportChartCanvas = window.Add<Canvas>({558, 40, 583, 546}, allEdges, On(ReportPanel, Chart));
  ReportListDetails = AddReport(window, Details);
}

CustomListBox* ReportsPage::AddChoices(MainWindow& window, int64_t top, On page) {
  auto* list = window.Add<CustomListBox>({317, top, 234, 100}, Lock::None, page);
  list->SetTextFont("SmallSystem");
  list->SetHorizontalScrollBar(false);
  list->SetColumnType(0, ListBox::CheckBoxCell);
  list->HasCustomHorizontalGridLines = true;
  return list;
}

// Places the list on ReportPanel, so the constructor can call this only after the panel was made.
CustomListBox* ReportsPage::AddReport(MainWindow& window, int64_t page) {
  auto* list = window.Add<CustomListBox>({558, 40, 583, 546}, allEdges, On(ReportPanel, page));
  list->SetHasHeading(true);
  list->SetBorder(false);
  list->HasCustomHorizontalGridLines = true;
  return list;
}

void ReportsPage::FillChoices(CustomListBox& list, const UI::Choices& names) {
  UI::ApplyListColors(list);
  list.DeleteAllRows();
  // This row gets no tag. The names follow from row 1 on, each with its identifier as the tag that
  // CheckChoices compares.
  list.AddRow("<All>");
  for (const auto& [name, id] : names) {
    list.AddRow(name);
    list.SetRowTag(list.LastIndex(), id);
  }
}

// "all", or identifiers as in "3,7". Those of records that are gone have no row.
void ReportsPage::CheckChoices(CustomListBox& list, const QString& identifiers) {
  // With "all" the loop starts at row 0 and checks "<All>" and everything below it. Else it starts
  // at row 1, and "3,7" checks the rows tagged 3 and 7; whole items are compared, so 3 doesn't
  // match 37. Checks are only set, never taken away, so the list must be freshly filled.
  const bool all = Equal(identifiers, "all");
  const QStringList checked = identifiers.split(',');
  for (int64_t row = all ? 0 : 1; row < list.ListCount(); ++row)
    if (all || checked.contains(list.RowTag(row).Text())) list.SetCellCheck(row, 0, true);
}

bool ReportsPage::ReadCustomRange(const QString& text) {
  // The text is the start, a colon and the end. Both must be readable before either is stored, so
  // a failure leaves the former range whole.
  const Date start = Date::FromSql(text.section(':', 0, 0)), end = Date::FromSql(text.section(':', 1));
  if (!start || !end) return false;
  mReportStartDate = start;
  mReportEndDate = end;
  return true;
}

void ReportsPage::PrepareReportsPage(int64_t savedReport) {
  UI::Choices accounts, categories, payees;
  // No popup is given here: only the names and identifiers are wanted, for the lists with check
  // boxes.
  UI::PopulateAccountPopup(nullptr, &accounts);
  UI::PopulateCategoryPopup(nullptr, true, &categories);
  UI::PopulatePayeePopup(nullptr, &payees);
  FillChoices(*ReportAcctList, accounts);
  FillChoices(*ReportCatList, categories);
  FillChoices(*ReportPayeeList, payees);

  // Delete stays off until a saved report was really found, so neither a new report nor one whose
  // record is gone can be deleted.
  SaveDeleteContainer->CancelButton->SetEnabled(false);
  if (savedReport == -1) return;
  const auto saved = App().MainDatabase->SQLSelectSafe("SELECT * FROM SavedReports WHERE ID = ?", {savedReport});
  if (saved->AtEnd()) return;

  const auto select = [&](PopupMenu& popup, const char* field) {
    popup.SetListIndex(UI::GetPopupRowFromTag(popup, saved->Field(field).Integer()));
  };
  select(*ReportTypePopup, "Type");
  select(*ReportSubtotalPopup, "Subtotal");
  // Raised only while the period is set from the record. A custom range has its dates stored there
  // too, so the user needn't be asked for them.
  mNoCustomDateRangePopup = true;
  select(*ReportPeriodPopup, "Period");
  mNoCustomDateRangePopup = false;
  CheckChoices(*ReportAcctList, saved->Field("Accounts").Text());
  CheckChoices(*ReportCatList, saved->Field("Categories").Text());
  CheckChoices(*ReportPayeeList, saved->Field("Payees").Text());
  SaveDeleteContainer->CancelButton->SetEnabled(true);
  // Without two readable dates a custom period can't be reported on: the choices stay on show, but
  // nothing is generated.
  if (saved->Field("Period").Integer() == customRange && !ReadCustomRange(saved->Field("CustomDateRange").Text()))
    return;
  Options->OKButton->Push();
}

// The chart and the empty page have no list, so the focus stays where it is for them.
void ReportsPage::FocusReport() {
  if (ReportPanel->Value() == Summary) ReportList->SetFocus();
  if (ReportPanel->Value() == Details) ReportListDetails->SetFocus();
}

void ReportsPage::FitOptions(int64_t pageHeight) {
  // Adding back what the lists have lost gives the end as designed, 553 + 32 = 585, whatever the
  // present cut is.
  const int64_t designedEnd = Options->Top() + Options->Height() + 3 * mListsCut;
  // The overhang is shared by three lists and rounded up. At a page height of 539 it is 46, and
  // (46 + 2) / 3 = 16 for each list. At most 60 go, so a list 100 high keeps 40.
  const int64_t cut = std::clamp<int64_t>((designedEnd - pageHeight + 2) / 3, 0, 60);
  // Only the difference to the former cut is applied. Going from 16 to 9 gives -7, and each list
  // grows by 7 again.
  const int64_t change = cut - std::exchange(mListsCut, cut);
  if (change == 0) return;
  for (CustomListBox* list : {ReportAcctList, ReportCatList, ReportPayeeList}) list->SetHeight(list->Height() - change);
  for (const auto& [control, lists] : mBelowLists) control->SetTop(control->Top() - lists * change);
}
