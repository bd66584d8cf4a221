/*
 * Checks how the demo file's dates are moved to a given day, and what the welcome window does with
 * the program around it. The welcome tests put a main window into App() first, since switching it
 * to the start page is what brings the welcome window up. They close that window and clear the
 * pointer at the end, because App() is shared between tests.
 */
#include <gtest/gtest.h>

#include "app/App.h"
#include "data/DemoFile.h"
#include "dialogs/WelcomeWindow.h"
#include "mainwindow/MainWindow.h"
#include "support/DataFile.h"
#include "support/Drive.h"

namespace {

TEST(DemoDates, MoveToThePresent) {
  struct Case {
    const char *Today, *Stored, *Transaction, *Reminder;
  };
  // May 2012 becomes the month of Today and April 2012 the one before, for transactions; of these
  // reminders just those of May move. The day is kept where the month has it: April 30 seen from
  // March 2026 gives February 28. A date in 2011 stays.
  const Case cases[] = {
      {"2026-12-25", "2012-05-15", "2026-12-15", "2026-12-15"},
      {"2026-12-25", "2012-04-03", "2026-11-03", "2012-04-03"},
      {"2026-12-25", "2011-05-15", "2011-05-15", "2011-05-15"},
      {"2027-01-09", "2012-04-30", "2026-12-30", "2012-04-30"},
      {"2026-03-31", "2012-04-30", "2026-02-28", "2012-04-30"},
      {"2026-04-10", "2012-05-31", "2026-04-30", "2026-04-30"},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(std::string(c.Today) + " " + c.Stored);
    DataFile file;
    const int64_t transaction = file.Add("Transactions", {{"TransactionDate", Date::FromSql(c.Stored)}});
    const int64_t reminder = file.Add("Reminders", {{"ReminderDate", Date::FromSql(c.Stored)}});
    Data::MoveDemoDates(*file, Date::FromSql(c.Today));
    const auto date = [&file](const char* select, int64_t id) {
      return file->SQLSelectSafe(select, {id})->FieldAt(0).DateValue().SqlText();
    };
    EXPECT_EQ(date("SELECT TransactionDate FROM Transactions WHERE ID = ?", transaction), c.Transaction);
    EXPECT_EQ(date("SELECT ReminderDate FROM Reminders WHERE ID = ?", reminder), c.Reminder);
  }
}

// Gives an empty Ref if no welcome window came up, so callers assert before they use it.
Ref<WelcomeWindow> ShowWelcome() {
  App().MainWindowPointer->SwitchPage(MainWindow::Start);
  for (const Ref<Window>& window : App().Windows())
    if (const auto welcome = window.As<WelcomeWindow>()) return welcome;
  return {};
}

TEST(Welcome, ClosedWithoutAChoiceItEndsTheProgram) {
  const auto main = Make<MainWindow>();
  App().MainWindowPointer = main;
  const auto welcome = ShowWelcome();
  ASSERT_TRUE(welcome);
  Drive::CloseByUser(*welcome);
  EXPECT_TRUE(welcome->IsClosed());
  EXPECT_TRUE(main->IsClosed());
  App().MainWindowPointer = nullptr;
}

TEST(Welcome, OpensTheDemoFileAndKeepsWhatTheUserDidInIt) {
  App().MainWindowPointer = Make<MainWindow>();
  const auto openDemo = [] {
    const auto welcome = ShowWelcome();
    // Leaves this lambda alone when it fails; the test itself goes on.
    ASSERT_TRUE(welcome);
    EXPECT_FALSE(App().MainWindowPointer->Visible());
    Drive::Click(welcome->DemoButton);
    EXPECT_TRUE(welcome->IsClosed());
  };
  openDemo();
  EXPECT_TRUE(App().MainWindowPointer->Visible());
  EXPECT_EQ(App().CurrentPage, MainWindow::Reminders);
  App().MainDatabase->AddPayeeToDB("My own");
  // The second opening must find the payee added after the first, so the demo file isn't made
  // afresh.
  openDemo();
  EXPECT_NE(App().MainDatabase->GetPayeeID("My own"), -1);
  App().ResetApp();
  App().MainWindowPointer->Close();
  App().MainWindowPointer = nullptr;
}

}  // namespace
