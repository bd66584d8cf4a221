/*
 * Builds the column of popups and tick lists that says what a report covers, and turns it into a
 * Reporting::Selection. PopulateLists fills the lists from the data file; ticks then come from the
 * user, from a saved report through Apply, or from the rows that stood there before a refill. Read
 * checks the input and hands over the selection. Popup rows are known by tag and records by ID, as
 * in saved reports.
 */
#include "reports/ReportOptions.h"

#include "base/Text.h"
#include "dialogs/DateRangeWindow.h"
#include "framework/Dialogs.h"
#include "framework/Label.h"
#include "mainwindow/MainWindow.h"
#include "ui/Format.h"
#include "ui/Popups.h"

namespace {

using Reporting::Choice;

constexpr Lock TopLeft = Lock::Left | Lock::Top;

// The tag of a row is its position, taken before the row is added: 0, 1, 2. The rows must
// therefore keep the order of the enums and of CustomRange, or saved reports would select
// something else.
void FillPopup(PopupMenu& popup, const QStringList& rows) {
  for (const QString& row : rows) popup.AddRow(row, popup.ListCount());
  popup.SetListIndex(0);
}

// Row 0 stands for all records. While it is ticked the other rows are ticked too, so their IDs
// come along with All, and a reader must look at All first.
Choice Ticked(const CustomListBox& list) {
  Choice choice;
  for (int64_t row = 0; row < list.ListCount(); ++row) {
    if (!list.CellCheck(row, 0)) continue;
    if (row == 0) {
      choice.All = true;
    } else {
      choice.IDs.push_back(list.RowTag(row).Integer());
    }
  }
  return choice;
}

// Identifiers of records that are gone have no row.
void Tick(CustomListBox& list, const Choice& choice) {
  // Sets or clears the box of every row, so an empty choice clears the list. Row 0 has no ID and
  // follows All alone.
  const std::set<int64_t> ids(choice.IDs.begin(), choice.IDs.end());
  for (int64_t row = 0; row < list.ListCount(); ++row)
    list.SetCellCheck(row, 0, choice.All || (row > 0 && ids.contains(list.RowTag(row).Integer())));
}

// "all", or identifiers as in "3,7".
Choice SavedChoice(const QString& text) {
  // Empty parts are skipped, so an empty text ticks nothing instead of giving the ID 0.
  Choice choice{.All = Equal(text, "all"), .IDs = {}};
  if (!choice.All)
    for (const QString& id : text.split(',', Qt::SkipEmptyParts)) choice.IDs.push_back(id.toLongLong());
  return choice;
}

void PopulateList(CustomListBox& list, const UI::Choices& names, ReportOptions::Ticks ticks) {
  // Must be read before the rows go. Ticks are found again by ID, so a renamed record keeps its
  // own, and with All a new record is ticked too.
  const Choice ticked = ticks == ReportOptions::Ticks::Kept ? Ticked(list) : Choice();
  UI::ApplyListColors(list);
  list.DeleteAllRows();
  list.AddRow("<All>");
  for (const auto& [name, id] : names) list.AddRow(name, id);
  Tick(list, ticked);
}

// Row 0 sets or clears the whole list; a click on another row unticks row 0. Ticking the records
// one by one doesn't bring All back.
void TickedByUser(CustomListBox& list, int64_t row) {
  if (row == 0) {
    Tick(list, {.All = list.CellCheck(0, 0), .IDs = {}});
  } else {
    list.SetCellCheck(0, 0, false);
  }
}

// Relies on Date to roll over: in February, 3 months ago is month -1, which is November of the
// year before. Day 0 of the month after it is the last day of November.
Reporting::Period Month(const Date& today, int64_t monthsAgo) {
  const int64_t month = today.Month() - monthsAgo;
  return {Date(today.Year(), month, 1), Date(today.Year(), month + 1, 0)};
}

}  // namespace

ReportOptions::ReportOptions(MainWindow& window, On page) {
  const auto label = [&](const QString& text, const Place& place) {
    auto* added = window.Add<Label>(text, place, TopLeft, page);
    added->SetTextFont("SmallSystem");
    return added;
  };
  const auto popup = [&](const Place& place, const QStringList& rows) {
    auto* added = window.Add<PopupMenu>(place, TopLeft, page);
    added->SetTextFont("SmallSystem");
    FillPopup(*added, rows);
    return added;
  };
  label("Report type:", {317, 21, 100, 20});
  ReportTypePopup = popup({317, 43, 234, 20},
                          {"Cash Flow (Where money is going/coming from)", "Cash Flow with transaction details",
                           "Tax-Related Cash Flow (for tax returns)", "Tax-Related Cash Flow with transaction details",
                           "Expenses Pie Chart (Spending by category)", "Net Worth Line Chart (Last 12 Months)"});
  label("Time period:", {317, 73, 142, 20});
  ReportPeriodPopup = popup({317, 94, 234, 20}, {"This Month", "Last Month", "Last 3 Months", "Last 6 Months",
                                                 "Last 9 Months", "Last 12 Months", "Custom Range"});
  label("Include these accounts in the report:", {317, 125, 234, 20});
  ReportAcctList = AddList(window, 146, page);
  Label* categories = label("Include these categories in the report:", {317, 252, 232, 20});
  ReportCatList = AddList(window, 274, page);
  Label* payees = label("Include these payees in the report:", {317, 380, 234, 20});
  ReportPayeeList = AddList(window, 402, page);
  Label* subtotal = label("Subtotal by:", {321, 514, 100, 20});
  subtotal->SetTextAlign(Label::AlignRight);
  ReportSubtotalPopup = popup({433, 514, 118, 20}, {"Category", "Parent Category", "Payee"});
  Buttons = window.Add<OKCancelButtonsContainer>({333, 553, 221, 32}, TopLeft, page);
  Buttons->OKButton->SetCaption("&Generate");
  Buttons->CancelButton->SetCaption("&Clear");
  // The number tells how often FitToHeight must move the control by the cut. The account list
  // keeps its top, so it isn't here.
  mBelowLists = {{categories, 1}, {ReportCatList, 1},       {payees, 2}, {ReportPayeeList, 2},
                 {subtotal, 3},   {ReportSubtotalPopup, 3}, {Buttons, 3}};

  ReportPeriodPopup->Change = [this] { ReportPeriodPopup_Change(); };
}

CustomListBox* ReportOptions::AddList(MainWindow& window, int64_t top, On page) {
  auto* list = window.Add<CustomListBox>({317, top, 234, 100}, Lock::None, page);
  list->SetTextFont("SmallSystem");
  list->SetHorizontalScrollBar(false);
  list->SetColumnType(0, ListBox::CheckBoxCell);
  list->HasCustomHorizontalGridLines = true;
  list->CellAction = [list](int64_t row, int64_t) { TickedByUser(*list, row); };
  return list;
}

void ReportOptions::PopulateLists(Ticks ticks) {
  UI::Choices accounts, categories, payees;
  UI::PopulateAccountPopup(nullptr, &accounts);
  UI::PopulateCategoryPopup(nullptr, true, &categories);
  categories.insert(categories.begin(), {Reporting::WithoutCategory, Data::NoCategory});
  UI::PopulatePayeePopup(nullptr, &payees);
  PopulateList(*ReportAcctList, accounts, ticks);
  PopulateList(*ReportCatList, categories, ticks);
  PopulateList(*ReportPayeeList, payees, ticks);
}

bool ReportOptions::Apply(RecordSet& saved) {
  const auto select = [&](PopupMenu& popup, const char* field) { UI::SelectTag(popup, saved.Field(field).Integer()); };
  select(*ReportTypePopup, "Type");
  select(*ReportSubtotalPopup, "Subtotal");
  // Without this, selecting a saved custom range could ask the user for dates that the report
  // already has.
  mNoCustomDateRangePopup = true;
  select(*ReportPeriodPopup, "Period");
  mNoCustomDateRangePopup = false;
  Tick(*ReportAcctList, SavedChoice(saved.Field("Accounts").Text()));
  Tick(*ReportCatList, SavedChoice(saved.Field("Categories").Text()));
  Tick(*ReportPayeeList, SavedChoice(saved.Field("Payees").Text()));
  if (Period() != CustomRange) return true;

  const QString range = saved.Field("CustomDateRange").Text();
  // Start and end are joined by a colon. Both are checked before either is kept, so a range that
  // can't be read leaves the members alone and the popup at This Month.
  const Date start = Date::FromSql(range.section(':', 0, 0)), end = Date::FromSql(range.section(':', 1));
  if (!start || !end) {
    ReportPeriodPopup->SetListIndex(0);
    return false;
  }
  mReportStartDate = start;
  mReportEndDate = end;
  return true;
}

void ReportOptions::Clear() {
  for (CustomListBox* list : {ReportAcctList, ReportCatList, ReportPayeeList}) {
    Tick(*list, {});
    list->SetListIndex(-1);
  }
  for (PopupMenu* popup : {ReportSubtotalPopup, ReportPeriodPopup, ReportTypePopup}) popup->SetListIndex(0);
}

void ReportOptions::ReportPeriodPopup_Change() {
  if (mNoCustomDateRangePopup || Period() != CustomRange) return;
  if (!UI::OpenDateRangeWindow(mReportStartDate, mReportEndDate)) ReportPeriodPopup->SetListIndex(0);
}

// --- The choice

int64_t ReportOptions::ReportType() const {
  return UI::SelectedTag(*ReportTypePopup).Integer();
}

int64_t ReportOptions::Period() const {
  return UI::SelectedTag(*ReportPeriodPopup).Integer();
}

// Newest first, as Selection's Start and End need it. The popup's tag is the index into the table:
// tag 2 gives 3 months, in May those are April, March and February. Tags 0 and 6 return earlier,
// which keeps the index inside the table.
std::vector<Reporting::Period> ReportOptions::Periods() const {
  const Date today;
  if (Period() == 0) return {Month(today, 0)};
  if (Period() == CustomRange) return {{mReportStartDate.AtMidnight(), mReportEndDate.AtMidnight()}};
  constexpr int64_t months[] = {0, 1, 3, 6, 9, 12};
  std::vector<Reporting::Period> periods;
  for (int64_t ago = 1; ago <= months[Period()]; ++ago) periods.push_back(Month(today, ago));
  return periods;
}

std::optional<Reporting::Selection> ReportOptions::Read() const {
  for (const PopupMenu* popup : {ReportTypePopup, ReportPeriodPopup, ReportSubtotalPopup})
    if (popup->ListIndex() < 0) return {};
  const int64_t type = ReportType();
  Reporting::Selection selection{
      .Periods = Periods(),
      .By = static_cast<Reporting::Subtotal>(UI::SelectedTag(*ReportSubtotalPopup).Integer()),
      .Accounts = Ticked(*ReportAcctList),
      .Payees = Ticked(*ReportPayeeList),
      .Categories = Ticked(*ReportCatList),
      .TaxRelatedOnly = type == TaxRelated || type == TaxRelatedDetails};
  // Must come before the checks below, since this chart needs no ticks.
  if (type == NetWorthChart) return selection;  // of all accounts
  const auto isMissing = [](const Choice& choice, CustomListBox& list, const char* what) {
    const QString message = QString("Please select the %1 you want to include in the report.").arg(what);
    return !choice.All && choice.IDs.empty() && !Refuse(list, message);
  };
  // Stops at the first list found missing, so the user is told of one at a time.
  if (isMissing(selection.Accounts, *ReportAcctList, "accounts") ||
      isMissing(selection.Payees, *ReportPayeeList, "payees") ||
      isMissing(selection.Categories, *ReportCatList, "categories"))
    return {};
  return selection;
}

void ReportOptions::FitToHeight(int64_t height) {
  // Adds back what earlier calls moved the buttons up, so the result depends on the height alone.
  // As designed they end at 585: for a height of 525 each list gives (60 + 2) / 3 = 20 pixels,
  // where the + 2 rounds up. A list of 100 keeps at least 40.
  const int64_t designedEnd = Buttons->Top() + Buttons->Height() + 3 * mListsCut;
  const int64_t cut = std::clamp<int64_t>((designedEnd - height + 2) / 3, 0, 60);
  // Just the difference to the last cut is applied; it is below 0 when the window grows again.
  const int64_t change = cut - std::exchange(mListsCut, cut);
  if (change == 0) return;
  for (CustomListBox* list : {ReportAcctList, ReportCatList, ReportPayeeList}) list->SetHeight(list->Height() - change);
  for (const auto& [control, lists] : mBelowLists) control->SetTop(control->Top() - lists * change);
}
