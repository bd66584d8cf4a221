/*
 * Fills the list with rows and answers its events. A row's tag says what it stands for, and
 * balances, selection and page changes go by that tag, not by position. PopulateContentsList reads
 * the balances, then adds the rows; opening a folder runs ContentsList_ExpandRow, which adds the
 * reports or accounts below it from the database. A choice arrives in ContentsList_Change, which
 * sets the application's current page and account before the main window shows them. Selections
 * made by code raise mNoRefreshRight meanwhile, so that they don't count as a choice.
 */
#include "mainwindow/SideList.h"

#include "app/App.h"
#include "base/Number.h"
#include "base/Text.h"
#include "data/Names.h"
#include "mainwindow/MainWindow.h"
#include "prefs/Preferences.h"
#include "reports/ReportsPage.h"
#include "ui/Format.h"
#include "ui/OpenWindow.h"

namespace {

// Expanded refers to the preference itself, so setting it through a const Folder still changes the
// option.
struct Folder {
  const char* Text;
  const char* Picture;
  bool& Expanded;
};

// In the order of the accounts' types.
const Folder AccountFolders[] = {
    {"Bank Accounts", "bank16.png", Preferences::BankExpanded},
    {"Credit Cards", "credit16.png", Preferences::CreditCardsExpanded},
    {"Cash", "cash16.png", Preferences::CashExpanded},
    {"Loans", "loan16.png", Preferences::LoansExpanded},
    {"Other Assets", "doc16.png", Preferences::OtherAssetsExpanded},
    {"Other Liabilities", "doc16.png", Preferences::OtherLiabilitiesExpanded},
    {"Investments", "investments16.png", Preferences::InvestmentsExpanded},
};
// An account's type is the index of its folder, from 0 for bank accounts to 6 for investments.
// Code that indexes by a type from the database has to check it against this count first.
constexpr int64_t FolderCount = std::size(AccountFolders);

// What a row stands for is told by its tag: a page's number, or the kind of the row and a number, as in "account;12".
const QString ReportsTag = "folder;2", AccountFolderTag = "account folder;", ReportTag = "report;",
              AccountTag = "account;";

// "account;12" gives 12 for the kind "account;". "account folder;3" gives nothing for that kind,
// since a space stands where the semicolon should be, so the two kinds can't be mixed up.
std::optional<int64_t> NumberAfter(const QString& kind, const QString& tag) {
  if (!tag.startsWith(kind)) return {};
  return IntegerVal(tag.mid(kind.length()));
}

}  // namespace

SideList::SideList(MainWindow& window) : mWindow(window) {
  ContentsList = window.Add<CustomListBox>({0, 0, 305, 564}, Lock::Left | Lock::Top | Lock::Bottom);
  ContentsList->SetHierarchical(true);
  ContentsList->SetBorder(false);
  ContentsList->SetHorizontalScrollBar(false);
  ContentsList->SetRequiresSelection(true);
  ContentsList->SetTabStop(false);
  ContentsList->CustomBgColor = ContentsList->CustomBgColor2 = Qt::white;
  ContentsList->HierarchicalFullRowHighlight = true;
  ContentsList->IgnoreLostFocus = true;
  ContentsList->SetColumnCount(2);
  // The name stands in the first column and the balance in the second.
  ContentsList->SetColumnWidths("65%,35%");
  ContentsList->SetColumnAlignment(1, ListBox::AlignRight);
  ContentsList->SetColumnAlignmentOffset(1, -4);

  // The handlers keep the address of this object, so it has to stay in place for as long as the
  // list can call them.
  ContentsList->Change = [this] { ContentsList_Change(); };
  ContentsList->ExpandRow = [this](int64_t row) { ContentsList_ExpandRow(row); };
  ContentsList->CollapseRow = [this](int64_t) { mWindow.ReportsView->FitSaveDelete(); };
  ContentsList->MouseDown = [this](int64_t x, int64_t y) { return ContentsList_MouseDown(x, y); };
  ContentsList->MouseMove = [this](int64_t x, int64_t y) { ContentsList_MouseMove(x, y); };
  ContentsList->CellBackgroundPaint = [this](Graphics& g, int64_t row, int64_t column) {
    return ContentsList_CellBackgroundPaint(g, row, column);
  };
  ContentsList->CellTextPaint = [this](Graphics& g, int64_t row, int64_t column, int64_t, int64_t) {
    return ContentsList_CellTextPaint(g, row, column);
  };
}

// --- Rows

void SideList::AddRow(const QString& text, const char* picture, const Variant& tag) {
  ContentsList->AddRow(text, tag);
  // The picture goes to the row added last, so no other row may be added between these two calls.
  ContentsList->SetRowPicture(ContentsList->LastIndex(), Picture::Resource(picture));
}

// Needs an open database. The open folders come from the preferences, so
// RememberContentsListExpanded has to run before this if the present state is to survive.
void SideList::PopulateContentsList() {
  Data::Database& database = *App().MainDatabase;
  ReadBalances();
  // Taken before the rows are deleted and put back once the list is full again, so that refilling
  // doesn't make the list jump.
  const int64_t position = ContentsList->ScrollPosition();
  ContentsList->DeleteAllRows();
  ContentsList->CustomTextSize = UI::GetTextSizePreference();
  ContentsList->SetDefaultRowHeight(UI::GetTextSizePreferenceRowHeight());

  // A plain page has its number as tag, and ContentsList_Change takes that number for the page.
  AddRow("Reminders", "reminders16.png", MainWindow::Reminders);
  AddRow("Budget", "budget16.png", MainWindow::Budget);

  // A folder opens as soon as it is told to, so that comes last.
  const auto addFolder = [this](const Folder& folder, const QString& tag) {
    ContentsList->AddFolder(folder.Text);
    // Kept in a variable because opening the folder adds rows, after which LastIndex no longer
    // means the folder.
    const int64_t row = ContentsList->LastIndex();
    ContentsList->SetRowPicture(row, Picture::Resource(folder.Picture));
    // The tag has to be set before the folder opens: ContentsList_ExpandRow reads it to find out
    // which rows belong below.
    ContentsList->SetRowTag(row, tag);
    ContentsList->SetCellUnderline(row, 1, true);
    ContentsList->SetExpanded(row, folder.Expanded);
  };
  // Without a saved report there is nothing to open, so the row is a plain one. Both forms have
  // the same tag, so the rest of the code needn't tell them apart.
  const auto reports = database.SQLSelect("SELECT ID FROM SavedReports LIMIT 1");
  if (reports && reports->RecordCount() > 0) {
    addFolder({"Reports", "reports16.png", Preferences::ReportsExpanded}, ReportsTag);
  } else {
    AddRow("Reports", "reports16.png", ReportsTag);
  }

  // A kind without an open account gets no folder. The upper bound, 6, keeps the type within
  // AccountFolders, which is indexed with it below.
  const auto types = database.SQLSelectSafe(
      "SELECT DISTINCT Type FROM Accounts WHERE IFNULL(Closed, 0) = 0 AND Type BETWEEN 0 AND ? ORDER BY Type",
      {FolderCount - 1});
  for (; !types->AtEnd(); types->MoveNext()) {
    const int64_t type = types->FieldAt(0).Integer();
    addFolder(AccountFolders[type], AccountFolderTag + QString::number(type));
  }
  ContentsList->SetScrollPosition(position);
  // A shut folder never runs ContentsList_ExpandRow, so its total comes from this call.
  PopulateContentsListBalances();
}

void SideList::ContentsList_ExpandRow(int64_t row) {
  if (!App().MainDatabase) return;
  Data::Database& database = *App().MainDatabase;
  const QString tag = ContentsList->RowTag(row).Text();
  if (tag == ReportsTag) {
    // Reports are sorted by the database, whereas the accounts below are sorted here after
    // reading.
    const auto reports = database.SQLSelect("SELECT ID, Name FROM SavedReports ORDER BY Name COLLATE LANGUAGE");
    for (; reports && !reports->AtEnd(); reports->MoveNext())
      AddRow(reports->FieldAt(1).Text(), "doc16.png", ReportTag + reports->FieldAt(0).Text());
    return;
  }

  struct Account {
    QString Name, ID;
  };
  std::vector<Account> accounts;
  // A tag of another kind turns into type -1, which has no folder.
  database.ForEachSafe("SELECT ID, Name FROM Accounts WHERE IFNULL(Closed, 0) = 0 AND Type = ? ORDER BY ID",
                       {NumberAfter(AccountFolderTag, tag).value_or(-1)}, [&](const Row& account) {
                         accounts.push_back({account.Text(1), account.Text(0)});
                       });
  // A stable sort keeps accounts of the same name in the order of their identifiers, which the
  // query gave them, so they don't change places between fillings.
  std::stable_sort(accounts.begin(), accounts.end(),
                   [](const Account& a, const Account& b) { return Compare(a.Name, b.Name) < 0; });
  for (const Account& account : accounts) AddRow(account.Name, "doc16.png", AccountTag + account.ID);
  // The new rows have no balance yet. The sums come from mAccountBalanceDict as last read, so
  // opening a folder doesn't add up the transactions again.
  PopulateContentsListBalances();
}

// Goes by the rows present, so the option of a kind that has no folder at the moment stays as it
// was.
void SideList::RememberContentsListExpanded() {
  if (!App().MainDatabase) return;
  for (int64_t row = 0; row < ContentsList->ListCount(); ++row) {
    const QString tag = ContentsList->RowTag(row).Text();
    if (tag == ReportsTag) Preferences::ReportsExpanded = ContentsList->Expanded(row);
    if (const auto type = NumberAfter(AccountFolderTag, tag))
      AccountFolders[*type].Expanded = ContentsList->Expanded(row);
  }
}

int64_t SideList::RowOfPage(int64_t page) const {
  for (int64_t row = 0; row < ContentsList->ListCount(); ++row) {
    const Variant tag = ContentsList->RowTag(row);
    // Plain pages match by number. The reports row has the text "folder;2" instead, so page 2 is
    // found by the second test, whether or not the row can be opened.
    if (tag == page || tag.Text() == "folder;" + QString::number(page)) return row;
  }
  return -1;
}

int64_t SideList::RowOfAccount(int64_t accountId) const {
  for (int64_t row = 0; row < ContentsList->ListCount(); ++row)
    if (ContentsList->RowTag(row).Text() == AccountTag + QString::number(accountId)) return row;
  return -1;
}

int64_t SideList::SelectedReport() const {
  const int64_t row = ContentsList->ListIndex();
  // The row of all reports has another kind of tag, so it gives -1 just as a page or an account
  // does.
  return row < 0 ? -1 : NumberAfter(ReportTag, ContentsList->RowTag(row).Text()).value_or(-1);
}

void SideList::SelectReport(int64_t savedReport) {
  const QString tag = savedReport == -1 ? ReportsTag : ReportTag + QString::number(savedReport);
  // Saved reports have rows only while their folder is open, so it has to be opened before the
  // search.
  if (savedReport != -1) ContentsList->SetExpanded(RowOfPage(MainWindow::Reports), true);
  // Without this the new selection would run through ContentsList_Change and show the report. If
  // no row has the tag, the selection stays as it was.
  mNoRefreshRight = true;
  for (int64_t row = 0; row < ContentsList->ListCount(); ++row)
    if (ContentsList->RowTag(row).Text() == tag) ContentsList->SetListIndex(row);
  mNoRefreshRight = false;
}

// --- Balances

void SideList::ReadBalances() {
  mAccountBalanceDict = Data::GetAllAccountTotals(*App().MainDatabase);
}

// Accounts show their own currency, folders the total in the base currency.
void SideList::PopulateContentsListBalances() {
  Data::Names names(*App().MainDatabase);
  std::array<Currency, FolderCount> totals;
  for (const auto& [account, sums] : mAccountBalanceDict) {
    const int64_t type = names.GetAccountType(account);
    // Leaves out what has no row in the list, so that a folder's total agrees with the accounts
    // below it.
    if (names.GetAccountClosed(account) || type < 0 || type >= FolderCount) continue;
    // The rate is the number of units of the account's currency for one of the base currency,
    // hence the division: a balance of 110 at a rate of 1.1 adds 100 to the total.
    totals[type] = Currency(sums.Balance.ToDouble() / names.GetCorrectRate(account) + totals[type].ToDouble());
  }

  for (int64_t row = 0; row < ContentsList->ListCount(); ++row) {
    const QString tag = ContentsList->RowTag(row).Text();
    if (const auto type = NumberAfter(AccountFolderTag, tag)) {
      // Setting the cell of a shut folder works as well, since its row is there even when its
      // accounts' rows are not.
      ContentsList->SetCell(row, 1, UI::FormatBaseAmount(totals[*type], names));
    } else if (const auto account = NumberAfter(AccountTag, tag)) {
      // The brackets add a default entry for an account that the dictionary lacks, so the
      // dictionary can grow here.
      ContentsList->SetCell(row, 1, UI::FormatAccountAmount(mAccountBalanceDict[*account].Balance, *account, names));
    }
  }
}

// --- Choosing

void SideList::ContentsList_Change() {
  // Having no selection shows no page, so clearing or refilling the list leaves the right side
  // alone.
  const int64_t row = ContentsList->ListIndex();
  if (mNoRefreshRight || row < 0) return;
  TallywickeApp& app = App();
  const Variant tag = ContentsList->RowTag(row);
  // At most one of the two has a value. "account;12" leads to the register with account 12,
  // "report;7" to the reports page with report 7 and no account.
  const auto account = NumberAfter(AccountTag, tag.Text()), report = NumberAfter(ReportTag, tag.Text());
  // An account folder, which only the keyboard can reach, keeps the page that is shown.
  if (!NumberAfter(AccountFolderTag, tag.Text())) {
    const int64_t page = account                              ? MainWindow::Register
                         : report || tag.Text() == ReportsTag ? MainWindow::Reports
                                                              : tag.Integer();
    // What is being entered in a register stays open while that register does.
    const bool stays = page == app.CurrentPage && account.value_or(-1) == app.CurrentAccountID;
    // The selection has already moved when this runs. If the open entries don't close, page and
    // account stay as they are and the selection goes back to them.
    if (!stays && !UI::CloseInlineWindows(mWindow)) return SelectShownAccount();
    // -1 stands for no account, as on the reminders, budget and reports pages.
    app.CurrentAccountID = account.value_or(-1);
    app.CurrentPage = page;
  }
  // The page itself was handed over in CurrentPage; only the saved report is passed along, or -1
  // for none.
  mWindow.ShowPage(report.value_or(-1));
}

void SideList::SelectShownAccount() {
  mNoRefreshRight = true;
  // RowOfAccount gives -1 when no account is shown or its folder is shut, and then nothing is
  // selected.
  ContentsList->SetListIndex(RowOfAccount(App().CurrentAccountID));
  mNoRefreshRight = false;
}

// A press anywhere on an account folder opens or shuts it, and never selects it.
bool SideList::ContentsList_MouseDown(int64_t x, int64_t y) {
  const int64_t row = ContentsList->RowAt(x, y);
  // Below the rows a press counts as handled, so it can't change the selection. Over the scroll
  // bar it is left to the list.
  if (row < 0) return x < ContentsList->Width() - ContentsList->VerticalScrollbarWidth();
  const QString tag = ContentsList->RowTag(row).Text();
  if (NumberAfter(AccountFolderTag, tag)) {
    ContentsList->SetExpanded(row, !ContentsList->Expanded(row));
    return true;
  }
  // Something else may stand in the place of the report by now.
  if (row != ContentsList->ListIndex() || !NumberAfter(ReportTag, tag)) return false;
  // Pressing the selected row changes no selection, so the list wouldn't report it. Calling the
  // handler directly shows the saved report again.
  ContentsList_Change();
  return true;
}

// A balance that is cut shows whole while the pointer rests on it.
void SideList::ContentsList_MouseMove(int64_t x, int64_t y) {
  const int64_t row = ContentsList->RowAt(x, y);
  const bool isCut = row != -1 && ContentsList->ColumnAt(x, y) == 1 && ContentsList->IsCut(row, 1);
  // The empty text removes the tag of the cell that the pointer has left.
  ContentsList->SetHelpTag(isCut ? ContentsList->Cell(row, 1) : QString());
}

// --- Painting

// A band over the whole row, with a round end.
bool SideList::ContentsList_CellBackgroundPaint(Graphics& g, int64_t row, int64_t column) {
  // False leaves the background of other rows to the list.
  if (!ContentsList->Selected(row)) return false;
  g.SetForeColor(ContentsList->IsActive() ? OSTheme::HighlightColor : OSTheme::HighlightInactiveColor);
  if (column == 0) {
    g.FillRect(0, 0, g.Width(), g.Height());
  } else {
    // Starting 4 pixels outside the cell hides the left rounding, so the band continues from the
    // first column. A cell 100 pixels wide is filled up to 96, where the round end shows.
    g.FillRoundRect(-4, 0, g.Width(), g.Height(), 10, 10);
  }
  return true;
}

bool SideList::ContentsList_CellTextPaint(Graphics& g, int64_t row, int64_t column) {
  // The colour is chosen from the text in the cell, so the balance has to be set before painting.
  // False then lets the list draw the text itself in that colour.
  if (column == 1) g.SetForeColor(UI::AmountColor(ContentsList->Cell(row, 1)));
  return false;
}
