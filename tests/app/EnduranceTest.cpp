/*
 * Repeats a whole working session in one running program and checks that heap use and open files
 * stop growing. Two rounds run first so that caches and state built on first use are in place
 * before the baseline is taken; five more are then measured against it. A round works in the main
 * window, prints, opens and closes the window of each listed command and shows three windows built
 * directly, all on the fixture's one Program.
 */
#include <gtest/gtest.h>

#include <malloc.h>

#include <QPixmapCache>

#include "forecast/BalanceForecastWindow2.h"
#include "investments/InvestmentManagerWindow.h"
#include "printing/Paper.h"
#include "printing/PrintCustomListBox.h"
#include "reconcile/ReconcileWindow2.h"
#include "register/RegisterPage.h"
#include "support/Program.h"

namespace {

constexpr const char* Commands[] = {
    "FilePrintChecks",    "FileImportOfxQfx",    "FileImportQIF",  "FileImportCSV",   "FileDirectConnect",
    "FileExportQIF",      "FileArchiveAccounts", "FileNewAccount", "FilePassword",    "EditFind",
    "ToolsOptions",       "ViewColumnOrder",     "ToolsNotes",     "ToolsCategories", "ToolsPayees",
    "ToolsNumberItems",   "ToolsReminders",      "ToolsAccounts",  "ToolsBudgets",    "ToolsCurrencies",
    "ToolsImportFilters", "ToolsOnlineBillPay",  "HelpAbout"};

class Endurance : public testing::Test {
 protected:
  // The windows that a command opens, some of which it waits for.
  void OpenAndClose(const char* command) {
    // Queued before the dispatch, because a command that waits for its window returns only after
    // that window has closed. The CloseAll after the dispatch takes the windows of commands that
    // returned at once.
    App().Later([this] { CloseAll(); });
    EXPECT_TRUE(App().Dispatch(command)) << command;
    CloseAll();
  }
  void CloseAll() {
    App().PaintPending();
    for (const Ref<Window>& window : App().Windows())
      if (window != mProgram.Window) window->Close();
    Drive::Settle();
  }
  template <class T, class... Arguments>
  void Show(Arguments... arguments) {
    Make<T>(arguments...)->Show();
    CloseAll();
  }

  void EnterAndDelete() {
    RegisterPage& page = *mProgram.Window->RegisterView;
    const int64_t rows = page.RegisterList->ListCount();
    // The typing is queued first so that it also runs if the command waits. Tab follows each text,
    // so an empty one just moves on to the next field.
    App().Later([] {
      for (const char* text : {"", "", "Green Grocer", "12.50", "", "Food:Groceries"}) {
        Drive::Type(text);
        Drive::Press(Qt::Key_Tab);
      }
      Drive::Press(Qt::Key_Return);
    });
    App().Dispatch("FileNewTransaction");
    EXPECT_EQ(page.RegisterList->ListCount(), rows + 1);
    // The answer has to be arranged before the deletion asks its question.
    Drive::WhenMessage("Yes");
    page.RegisterList->DeleteSelected();
    EXPECT_EQ(page.RegisterList->ListCount(), rows);
  }

  void Work() {
    for (const char* row : {"Reminders", "Budget", "Reports", "Checking"}) mProgram.Choose(row);
    RegisterPage& page = *mProgram.Window->RegisterView;
    page.SearchField->Search("grocer");
    page.SearchField->Search("");
    EnterAndDelete();
    mPaper.WhenPrinter();
    PrintCustomListBox::Print(*page.RegisterList, "Register");
    for (const char* command : Commands) OpenAndClose(command);
    Show<ReconcileWindow2>(mProgram.File.Checking, Date(1800, 1, 1), Date(3000, 1, 1), 0, false);
    Show<BalanceForecastWindow2>(mProgram.File.Checking, Date(2017, 12, 31));
    Show<InvestmentManagerWindow>();
  }

  // Without the drawn buttons and arrows that Qt keeps for a while, ten megabytes at most.
  static int64_t Memory() {
    QPixmapCache::clear();
    // Large blocks are mapped outside the heap arenas and counted separately, so both figures are
    // needed.
    return static_cast<int64_t>(mallinfo2().uordblks + mallinfo2().hblkhd);
  }
  // Without those of Qt's idle threads.
  static int64_t OpenFiles() {
    const QFileInfoList open = QDir("/proc/self/fd").entryInfoList(QDir::Files);
    return std::ranges::count_if(
        open, [](const QFileInfo& file) { return file.exists() && !file.symLinkTarget().contains("anon_inode"); });
  }

  Program mProgram;
  Paper mPaper;
};

TEST_F(Endurance, ALongDayLeavesNothingBehind) {
  for (int i = 0; i < 2; ++i) Work();
  const int64_t memory = Memory(), files = OpenFiles();
  constexpr int Rounds = 5;
  for (int i = 0; i < Rounds; ++i) Work();
  // The growth is averaged in whole bytes: 249,999 more bytes after five rounds give 49,999 and
  // pass, 250,000 give 50,000 and fail.
  EXPECT_LT((Memory() - memory) / Rounds, 50000) << "bytes a round";
  EXPECT_EQ(OpenFiles(), files);
}

}  // namespace
