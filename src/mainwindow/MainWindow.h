// The program's main window: it shows the open data file. On the left stands the side list of accounts and reports, on
// the right the page that was chosen there. The window is made once, and hidden while no file is open.
//
// Each page is an object that owns its controls, its state and their handlers. Whoever has changed records calls
//
//   App().MainWindowPointer->RefreshWindowContents(true, true);  // accounts may have changed; show the page anew
//   App().MainWindowPointer->RefreshBalances();                  // the page is right already, the balances aren't
#pragma once

#include "controls/HighContrastFriendlyWindow.h"
#include "framework/PagePanel.h"
#include "framework/PushButton.h"
#include "framework/WindowSplitter.h"

class BudgetPage;
class RegisterPage;
class RemindersPage;
class ReportsPage;
class SideList;

class MainWindow : public HighContrastFriendlyWindow {
 public:
  MainWindow();
  ~MainWindow() override;

  // The first two stand for no open file; Start offers the welcome window.
  static constexpr int64_t NoPage = -1, Start = 0, Reminders = 1, Reports = 2, Budget = 3, Register = 4;

  static void PaintSplitter(Graphics& g, bool isHorizontal);

  // Once, after the window was made: opens the document that the program was started with, else the last file.
  void InitiateWindow();
  // A data file has become App().MainDatabase: fills the window and shows it.
  void InitiateLoadedFile();
  // Reads the balances of all accounts anew, the rows of the side list too if asked for, and shows the page again.
  void RefreshWindowContents(bool rebuildSideList, bool refreshShownPage);
  static void RefreshPage(int64_t page);  // if it is the one that is shown
  // By its row in the side list: an account where one is given, else a page. Start closes the open file.
  void SwitchPage(int64_t page, int64_t accountId = -1);
  // Transactions were recorded, changed or deleted: brings the side list and the shown register up to date, in one pass
  // over the file for all accounts that were touched.
  void RefreshBalances();
  // Pops a menu up above a button at the bottom of the window.
  Ref<MenuItem> PopUpAbove(const PushButton& button, MenuItem& menu) const;

  PagePanel* MainPanel = nullptr;  // its pages are numbered as above
  WindowSplitter* MainWindowSplitter = nullptr;
  PushButton* ImportBtn = nullptr;

  std::unique_ptr<SideList> Contents;
  std::unique_ptr<RegisterPage> RegisterView;
  std::unique_ptr<RemindersPage> RemindersView;
  std::unique_ptr<ReportsPage> ReportsView;
  std::unique_ptr<BudgetPage> BudgetView;

 protected:
  void Layout() override;
  void CreateControls() override;
  bool Event_CancelClose(bool quitting) override;
  void Event_Close() override;
  void Event_Activate() override;
  void Event_Resized() override;
  void Event_Moved() override;
  void Event_Minimize() override;
  void Event_EnableMenuItems() override;

 private:
  friend class SideList;

  void ShowPage(int64_t savedReport = -1);  // App().CurrentPage, filled anew
  void PrintPage();
  void CopyPage();
  void ShowNoFile();
  void UpdateWindowTitle();
  void FitSideList();
  void FitPages();  // to the room that the window and its splitter leave
  void RestoreGeometry();
  void KeepGeometry() const;
  void ChooseImport();
  void SaveAs();

  bool mRestored = false;  // the bounds of the last run
  bool mSplittersRestored = false;
  static constexpr int64_t DesignedSideList = 305;
  int64_t mSideListWidth = DesignedSideList;  // with the text as it is, as long as the user hasn't chosen another
};
