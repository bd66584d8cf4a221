/*
 * Joins the side list and the pages of an open data file in one window, and leads the file from
 * opening to closing. SwitchPage selects a row of the side list; that selection brings about
 * ShowPage, which fills the page and then turns the panel to it. App().CurrentPage and
 * CurrentAccountID say what is shown, and the refreshing, printing, copying and menu code all go
 * by them. Geometry is restored before the first showing, the splitters at the first activation,
 * and both are kept when the program quits.
 */
#include "mainwindow/MainWindow.h"

#include "app/App.h"
#include "app/MainFileTypes.h"
#include "base/Text.h"
#include "budgets/BudgetPage.h"
#include "data/Backup.h"
#include "data/DataFile.h"
#include "data/ReminderSchedule.h"
#include "dialogs/WelcomeWindow.h"
#include "framework/Dialogs.h"
#include "mainwindow/SideList.h"
#include "prefs/Preferences.h"
#include "printing/PrintCustomListBox.h"
#include "register/RegisterPage.h"
#include "reminders/RemindersPage.h"
#include "reports/ReportsPage.h"
#include "ui/CopyToSpreadsheet.h"
#include "ui/DataFileOpeners.h"
#include "ui/Format.h"
#include "ui/OpenWindow.h"

MainWindow::MainWindow() = default;
// Defined here, where the page classes are complete, because std::unique_ptr needs the whole type
// to delete its object.
MainWindow::~MainWindow() = default;

void MainWindow::Layout() {
  SetMenuBarVisible(true);
  SetSize(1142, 620);
  SetPlacement(CentredOnScreen);
  SetBackColor(Qt::white);
}

void MainWindow::CreateControls() {
  MainWindowSplitter = Add<WindowSplitter>({305, 0, 3, 620}, Lock::Left | Lock::Top | Lock::Bottom);
  ImportBtn = Add<PushButton>(" Import ▾", {10, 582, 90, 22}, Lock::Left | Lock::Bottom);
  Contents = std::make_unique<SideList>(*this);
  MainPanel = Add<PagePanel>({307, 0, 834, 586}, Lock::Left | Lock::Top | Lock::Right | Lock::Bottom);
  MainPanel->SetPanelCount(5);
  MainPanel->SetVisible(false);
  // The pages come after MainPanel, as they place their controls on it.
  RemindersView = std::make_unique<RemindersPage>(*this);
  ReportsView = std::make_unique<ReportsPage>(*this);
  BudgetView = std::make_unique<BudgetPage>(*this);
  RegisterView = std::make_unique<RegisterPage>(*this);
  // One handler serves these lists, and CopyPage finds out which of them is showing.
  for (CustomListBox* list : {Contents->ContentsList, RemindersView->ReminderList, ReportsView->ReportList,
                              ReportsView->ReportListDetails, BudgetView->BudgetList})
    list->EditCopy = [this] { CopyPage(); };
  // The pages are designed for a lower panel; here they reach the window's edge, with their buttons beside Import.
  MainPanel->SetHeight(Height());

  MainWindowSplitter->SetMinBeforeArea(110);
  MainWindowSplitter->SetMinAfterArea(200);
  MainWindowSplitter->AddControl(MainPanel, false);
  MainWindowSplitter->AddControl(Contents->ContentsList, true);
  MainWindowSplitter->SplitterMoved = [this](int64_t, int64_t) { FitPages(); };
  MainWindowSplitter->Paint = PaintSplitter;

  // The menu opens while the mouse button is still down.
  ImportBtn->MouseDown = [this](int64_t, int64_t) {
    ImportBtn->Push();
    return false;
  };
  ImportBtn->Action = [this] { ChooseImport(); };
  AddMenuHandler("FileSaveAs", [this] { SaveAs(); });
  AddMenuHandler("FilePrint", [this] { PrintPage(); });
}

void MainWindow::PaintSplitter(Graphics& g, bool) {
  g.SetForeColor(OSTheme::LineColor);
  // The splitter is 3 wide, so this draws a line of one pixel down its middle.
  g.FillRect(1, 0, 1, g.Height());
}

// --- Files

void MainWindow::InitiateWindow() {
  TallywickeApp& app = App();
  // A file named for this start goes before the one used last.
  const QString file = app.InitialFilename.isEmpty() ? app.LastFile() : app.InitialFilename;
  if (!file.isEmpty()) app.MainDatabase = Data::OpenDatabaseFile(file);
  if (app.MainDatabase) {
    InitiateLoadedFile();
  } else {
    SwitchPage(Start);
  }
}

void MainWindow::InitiateLoadedFile() {
  // Two separate tries: a failure in recording the reminders is reported and the file still opens,
  // while a failure in showing the file closes it again.
  try {
    const WaitCursor wait;
    Data::ProcessAutoRecordReminders(*App().MainDatabase);
  } catch (...) {
    App().HandleException();  // the user gets to see his file all the same
  }
  try {
    Contents->PopulateContentsList();
    SwitchPage(Reminders);
    // Comes last, so a file whose side list or first page throws is not noted.
    App().NoteFile();
  } catch (...) {
    App().HandleException();
    // A damaged file. It stays as it is, for whoever can mend it.
    App().MainDatabase->Close();
    // Cleared before the switch, so that the start page finds no closed database behind the
    // pointer.
    App().MainDatabase = nullptr;
    SwitchPage(Start);
  }
}

void MainWindow::SaveAs() {
  TallywickeApp& app = App();
  SaveAsDialog dialog;
  dialog.InitialDirectory = UI::DataFileFolder();
  dialog.PromptText = "Enter the Filename to Save As";
  dialog.SuggestedFileName = "Untitled." + MainFileTypes::TallywickeData.Extensions;
  dialog.Title = "Save As";
  dialog.Filter = {MainFileTypes::TallywickeData};
  const FolderItem file = dialog.ShowModal();
  // Nothing to do if the dialog was cancelled or the open file itself was chosen.
  if (!file || file.SameFile(app.MainDatabase->DatabaseFile)) return;
  if (app.SaveFileAs(file)) UpdateWindowTitle();
}

// The rows are those of the File menu, by their names, and so are their commands.
void MainWindow::ChooseImport() {
  // Brings the File menu up to date first, because the rows below copy their Enabled state from
  // it.
  App().EnableMenuItems();
  const auto menu = Make<MenuItem>();
  for (const auto& [name, text] :
       {std::pair("FileImportOfxQfx", "OFX/QFX"), std::pair("FileImportQIF", "QIF"), std::pair("FileImportCSV", "CSV"),
        std::pair("FileDirectConnect", "Direct Connect")}) {
    const auto row = Make<MenuItem>(text);
    row->Name = name;
    row->Enabled = App().MainMenu->Lookup(name)->Enabled;
    menu->Append(row);
  }
  PopUpAbove(*ImportBtn, *menu);
}

Ref<MenuItem> MainWindow::PopUpAbove(const PushButton& button, MenuItem& menu) const {
  // Allows 25 for each row, so that the menu ends at the button's top. Four rows above a button at
  // 582 start at 482 within the window.
  return menu.PopUp(Left() + button.Left(), Top() + button.Top() - 25 * menu.Count());
}

// --- Pages

void MainWindow::RefreshWindowContents(bool rebuildSideList, bool refreshShownPage) {
  const TallywickeApp& app = App();
  // Pages are compared by number: those of a data file have to lie above Start, here and in
  // Event_EnableMenuItems.
  if (app.CurrentPage <= Start) return;
  // Read before the rebuilding, which replaces the rows and with them the selection.
  const int64_t savedReport = Contents->SelectedReport();
  if (rebuildSideList) {
    // The open folders are noted before the rows that show them are replaced.
    Contents->RememberContentsListExpanded();
    Contents->PopulateContentsList();
    FitSideList();
  } else {
    Contents->ReadBalances();
  }
  if (!refreshShownPage) return;
  if (app.CurrentPage == Reports) {
    if (rebuildSideList) Contents->SelectReport(savedReport);
    Contents->PopulateContentsListBalances();
    UpdateWindowTitle();
    // Returns without SwitchPage, because ShowPage would show the options with Ticks::None and so
    // lose the user's choice.
    return ReportsView->ShowOptions(ReportOptions::Ticks::Kept);
  }
  if (app.CurrentPage == Register) {
    // The account shown may have been deleted, and then the register gives way to the reminders.
    if (!app.MainDatabase->IsAccountId(app.CurrentAccountID)) {
      SwitchPage(Reminders);
      RegisterView->RegisterList->WaitsForEntry();  // which the user may rather finish first
      return;
    }
    // A closed account, and one whose folder is shut, has no row to select.
    if (Contents->RowOfAccount(app.CurrentAccountID) < 0) return ShowPage();
  }
  SwitchPage(app.CurrentPage, app.CurrentAccountID);
}

void MainWindow::RefreshPage(int64_t page) {
  if (App().CurrentPage == page) App().MainWindowPointer->RefreshWindowContents(false, true);
}

void MainWindow::SwitchPage(int64_t page, int64_t accountId) {
  if (page == NoPage) return ShowNoFile();
  if (page == Start) {
    // ResetApp can say no, and then the present page stays.
    if (!App().ResetApp()) return;
    App().CurrentPage = Start;
    UI::OpenWindow(Make<WelcomeWindow>(), UI::Modeless);
    return;
  }
  RestoreGeometry();
  // Both are worked out before anything changes: Show alters the visibility, and selecting the row
  // below the current page.
  const bool appears = !Visible(), isRefresh = page == App().CurrentPage;
  // A hidden window is always shown. A visible one is shown again only for a change of page while
  // no modal window is open, so a mere refresh doesn't bring it forward.
  if (appears || !(isRefresh || App().ModalOpen())) Show();  // not over the window that the user is in
  Contents->ContentsList->SetEnabled(true);
  MainWindowSplitter->SetVisible(true);
  MainPanel->SetVisible(true);
  ImportBtn->SetVisible(true);
  if (appears) Contents->ContentsList->SetFocus();  // else Return would begin an import
  // An account id of -1 asks for the row of the page itself, any other for the row of that
  // account.
  const int64_t row = accountId == -1 ? Contents->RowOfPage(page) : Contents->RowOfAccount(accountId);
  if (row >= 0) Contents->ContentsList->SetListIndex(row);  // shows the page
}

void MainWindow::ShowPage(int64_t savedReport) {
  const int64_t page = App().CurrentPage;
  if (page == Reminders) {
    using Month = RemindersPage::Month;
    // The panel still has its old value here, as it is set only further down. So the month is kept
    // when the reminders were already showing, and starts afresh when the user comes from another
    // page.
    RemindersView->PopulateReminders(MainPanel->Value() == page ? Month::Kept : Month::First);
  }
  if (page == Reports) ReportsView->ShowOptions(ReportOptions::Ticks::None);
  if (page == Budget) BudgetView->ShowBudget();
  if (page == Register) RegisterView->RefreshPage();
  UpdateWindowTitle();
  Contents->PopulateContentsListBalances();
  // Turned only now, when the page has been filled, so that its old contents don't flash up.
  MainPanel->SetValue(page);
  // Has to follow ShowOptions, which would otherwise put the options in place of the saved report.
  if (page == Reports && savedReport != -1) ReportsView->ShowSavedReport(savedReport);
  // The focus stays where it is while CheckInlineWindows reports an inline window.
  if (page == Register && !UI::CheckInlineWindows(*this)) RegisterView->RegisterList->SetFocus();
}

void MainWindow::PrintPage() {
  const int64_t page = App().CurrentPage;
  if (page == Reminders) RemindersView->Print();
  if (page == Reports) ReportsView->Print();
  if (page == Budget) PrintCustomListBox::Print(*BudgetView->BudgetList, "Budget");
  if (page == Register)
    PrintCustomListBox::Print(*RegisterView->RegisterList,
                              App().MainDatabase->GenerateAccountName(App().CurrentAccountID, false));
}

// The whole list, also while the side list has the keyboard. The register copies its selected transactions.
void MainWindow::CopyPage() {
  const int64_t page = App().CurrentPage, report = ReportsView->ReportPanel->Value();
  const CustomListBox* list = page == Reminders                                   ? RemindersView->ReminderList
                              : page == Budget                                    ? BudgetView->BudgetList
                              : page == Reports && report == ReportsPage::Summary ? ReportsView->ReportList
                              : page == Reports && report == ReportsPage::Details ? ReportsView->ReportListDetails
                                                                                  : nullptr;
  // There is no list on the register, or on reports while neither the summary nor the details
  // show.
  if (list) UI::CopyToSpreadsheet(*list, false);
}

void MainWindow::ShowNoFile() {
  // SwitchPage undoes this for the next file: a control that is hidden or disabled here has to be
  // shown or enabled there.
  Contents->ContentsList->DeleteAllRows();
  Contents->ContentsList->SetEnabled(false);
  MainWindowSplitter->SetVisible(false);
  ImportBtn->SetVisible(false);
  MainPanel->SetValue(Start);
  MainPanel->SetVisible(false);
  Hide();
  // Set before the title is made, which would otherwise still name the old page.
  App().CurrentPage = NoPage;
  UpdateWindowTitle();
}

void MainWindow::RefreshBalances() {
  // Has to be first, since the register below takes its figures from the dictionary in Contents.
  Contents->ReadBalances();
  Contents->PopulateContentsListBalances();
  if (App().CurrentPage == Register)
    RegisterView->RegisterList->RefreshBalances(Contents->mAccountBalanceDict[App().CurrentAccountID]);
}

void MainWindow::UpdateWindowTitle() {
  TallywickeApp& app = App();
  QString title;
  if (app.CurrentPage == Reminders) title = "Reminders";
  if (app.CurrentPage == Reports) title = "Reports";
  if (app.CurrentPage == Budget) title = "Budget";
  if (app.CurrentPage == Register) title = app.MainDatabase->GenerateAccountName(app.CurrentAccountID, false);
  // With Home.qmd open on the budget page, the title reads "Budget - Home" before the program's
  // name.
  if (app.MainDatabase) title += " - " + ReplaceFirst(FolderItem::FromPath(app.LastFile()).Name(), ".qmd", "");
  SetTitle(title + " - Tallywicke 2016");
}

// --- Geometry

// Before the window is first shown, so that it appears where it was.
void MainWindow::RestoreGeometry() {
  // The exchange lets only the first call through, so later page switches leave the window where
  // the user put it.
  if (!std::exchange(mRestored, true)) Preferences::MainWindow.ApplyTo(*this);
}

void MainWindow::KeepGeometry() const {
  // A window that was never restored has no geometry worth keeping, and would overwrite the stored
  // one.
  if (!mRestored) return;
  // Kept first, because the check at the end compares with Preferences::MainWindow.Width.
  Preferences::MainWindow.KeepFrom(*this);
  const int64_t sideList = MainWindowSplitter->WantedPosition();
  // A width still equal to the scaled default is stored as DesignedSideList, which Event_Activate
  // takes for unchanged. Stored as it is, it would count as the user's choice and no longer follow
  // the text size.
  Preferences::MainWindowSplitterPos = sideList == mSideListWidth ? DesignedSideList : sideList;
  // A position from a maximized window may lie outside the normal one.
  const int64_t position = RemindersView->RemindersSplitter->WantedPosition();
  Preferences::RemindersSplitterPos = position > Preferences::MainWindow.Width ? Preferences::Unset : position;
}

// A width that the user never changed grows with the text.
void MainWindow::FitSideList() {
  // A text size of 10 gives the designed width, 12 gives six fifths of it. The list is moved only
  // if it still has the old default: if that was 300 and the user dragged it to 350, it stays at
  // 350.
  const int64_t width = DesignedSideList * UI::GetTextSizePreference() / 10, old = std::exchange(mSideListWidth, width);
  if (MainWindowSplitter->WantedPosition() == old && width != old) MainWindowSplitter->SetPosition(width);
}

void MainWindow::FitPages() {
  // The outer splitter goes first, since the width of the side list enters the limit below.
  MainWindowSplitter->Fit();
  // The side list may grow at the expense of the calendar only down to a rest of it.
  WindowSplitter& splitter = *RemindersView->RemindersSplitter;
  // Counted from the window's left edge: with a side list of 305, the reminders' splitter can't go
  // below 415.
  splitter.SetMinBeforeArea(Contents->ContentsList->Width() + 110);
  splitter.Fit();
  ReportsView->FitToWindow();
  BudgetView->FitToWindow();
  RegisterView->FitSearchField();
}

void MainWindow::Event_Activate() {
  // A maximized window has its full width by now.
  if (!std::exchange(mSplittersRestored, true)) {
    // Sets the default width for the text size first; a stored position that differs from the
    // design then replaces it.
    FitSideList();
    if (Preferences::MainWindowSplitterPos != Preferences::Unset &&
        Preferences::MainWindowSplitterPos != DesignedSideList)
      MainWindowSplitter->SetPosition(Preferences::MainWindowSplitterPos);
    if (Preferences::RemindersSplitterPos != Preferences::Unset)
      RemindersView->RemindersSplitter->SetPosition(Preferences::RemindersSplitterPos);
    FitPages();
  }
  Contents->ContentsList->SetIsActive(true);
  // These run at every activation, not just the first.
  RemindersView->FollowDay();
  BudgetView->FollowDay();
  RegisterView->FollowDay();
}

void MainWindow::Event_Resized() {
  UI::ResizeInlineWindows(*this);
  FitPages();
}

void MainWindow::Event_Moved() {
  UI::ResizeInlineWindows(*this);
}

void MainWindow::Event_Minimize() {
  UI::CloseUntouchedInlineWindows(*this);
}

// --- Commands and closing

void MainWindow::Event_EnableMenuItems() {
  if (App().CurrentPage <= Start) return;
  const auto enable = [](const char* name, bool can) {
    // Only ever switches an item on, so a condition that fails leaves the item as it was.
    if (can) App().MainMenu->Lookup(name)->Enabled = true;
  };
  const int64_t page = App().CurrentPage, report = ReportsView->ReportPanel->Value();
  const bool hasRow = page == Register && RegisterView->RegisterList->ListIndex() >= 0;
  // The same two report panels from which CopyPage can take a list.
  const bool hasReportList = page == Reports && (report == ReportsPage::Summary || report == ReportsPage::Details);
  enable("FilePrint", page != Reports || report != ReportsPage::NoReport);
  enable("EditCopy", page == Reminders || page == Budget || hasReportList || hasRow);
  enable("EditSelectAll", page == Register);
  enable("EditCut", hasRow);
  enable("EditClear", hasRow);
  enable("EditPaste", page == Register && RegisterView->HasCopied());
}

// The order counts: the user's work is safe before anything else can fail or wait.
bool MainWindow::Event_CancelClose(bool quitting) {
  if (!quitting) return false;  // Event_Close quits, and asks again
  TallywickeApp& app = App();
  // True keeps the window open: the user held on to an inline window, or the file was not saved.
  if (!UI::CloseInlineWindows(*this) || !app.SaveFile(true)) return true;
  // The geometry and the open folders have to be noted before SavePreferences, or the old values
  // would be written.
  KeepGeometry();
  Contents->RememberContentsListExpanded();
  app.CheckUpdate(true, false);
  app.SavePreferences();
  // Taken after the file is saved and before ResetApp lets go of it, so that the backup has the
  // latest work.
  Data::MakeAutomatedBackup(app.MainDatabase);
  // If ResetApp refuses, closing is cancelled even at this point.
  return !app.ResetApp();
}

void MainWindow::Event_Close() {
  App().Quit();
}
