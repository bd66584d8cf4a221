/*
 * Runs the whole main window against a small sample file and checks what the user would notice:
 * pages, titles, layout, copying, and above all which file is saved, backed up or opened next.
 * Program supplies the window and the file, while Drive plays the user. Messages and dialogs are
 * answered by handlers that must be set before the command that opens them. What was saved is
 * judged by loading the file from disk a second time. Preferences and App() are shared by the
 * tests, so several of them put a changed setting back at the end.
 */
#include "mainwindow/MainWindow.h"

#include <gtest/gtest.h>

#include <QDir>
#include <QFileDialog>
#include <QLineEdit>

#include "base/Number.h"
#include "budgets/BudgetPage.h"
#include "data/Folders.h"
#include "framework/Dialogs.h"
#include "prefs/Preferences.h"
#include "register/RegisterPage.h"
#include "reminders/RemindersPage.h"
#include "reports/ReportsPage.h"
#include "support/Errors.h"
#include "support/Form.h"
#include "support/FullDisk.h"
#include "support/Program.h"

namespace {

QByteArray PreferencesFile() {
  QFile file(Data::GetAppDataFolder().Child("Tallywicke Prefs").AbsolutePath());
  EXPECT_TRUE(file.open(QIODevice::ReadOnly));
  return file.readAll();
}

// Loads the file anew from its path, so it counts what was written there and not what the running
// program holds. A file that can't be loaded gives -1, which no expected count can match.
int64_t PayeesIn(const FolderItem& file) {
  const auto database = Data::Database::LoadDatabase(file);
  return database ? database->SQLSelect("SELECT ID FROM Payees")->RecordCount() : -1;
}

}  // namespace

TEST(MainWindow, ShowsThePageOfTheChosenRow) {
  Program program;
  const struct {
    const char* Row;
    int64_t Page;
    const char* Title;
  } cases[] = {{"Budget", MainWindow::Budget, "Budget"},
               {"Reports", MainWindow::Reports, "Reports"},
               {"Checking", MainWindow::Register, "Checking 1234"},
               {"Reminders", MainWindow::Reminders, "Reminders"}};
  for (const auto& [row, page, title] : cases) {
    program.Choose(row);
    EXPECT_EQ(App().CurrentPage, page);
    EXPECT_EQ(program.Window->MainPanel->Value(), page);
    // The title may say more than the row: the row Checking gives "Checking 1234 - Household -
    // Tallywicke 2016".
    EXPECT_EQ(program.Window->Title(), title + QString(" - Household - Tallywicke 2016"));
  }
  // The same register page serves both accounts, so the button has to go again when a plain
  // account follows the broker.
  program.Choose("Broker");
  EXPECT_TRUE(program.Window->RegisterView->PortfolioButton->Visible());
  program.Choose("Checking");
  EXPECT_FALSE(program.Window->RegisterView->PortfolioButton->Visible());
}

// However the user quits, his file is saved once, and the next start finds everything where it was.
// A month can end while the user is elsewhere; here the period changes behind the page.
TEST(MainWindow, PagesFollowTheirPeriodWhenTheUserComesBack) {
  Program program;
  const int64_t budget = program.File.Add("Budgets", {{"Name", "Usual"}});
  program.File.Add("BudgetItems", {{"BudgetID", budget}, {"CategoryID", program.File.Food}, {"Amount", 100}});
  // Showing and closing another form takes the focus from the main window and gives it back. Each
  // step is settled so that its events have arrived before the lists are read.
  const auto comeBack = [] {
    const auto other = Make<Form>();
    other->Show();
    Drive::Settle();
    other->Close();
    Drive::Settle();
  };
  Preferences::RegisterTxRange = Preferences::ThisMonth;
  program.Choose("Checking");
  EXPECT_EQ(program.Window->RegisterView->RegisterList->ListCount(), 0);
  // The preference is set directly and nothing tells the page, so the list can only change through
  // the return that follows.
  Preferences::RegisterTxRange = Preferences::AllDates;
  comeBack();
  EXPECT_EQ(program.Window->RegisterView->RegisterList->ListCount(), 5);

  program.Choose("Budget");
  EXPECT_EQ(program.Window->BudgetView->BudgetList->Cell(0, 1), "-100.00");
  Preferences::BudgetTxRange = Preferences::ThisYear;
  comeBack();
  // The budget item is 100 a month, so a year shows 12 times 100.
  EXPECT_EQ(program.Window->BudgetView->BudgetList->Cell(0, 1), "-1,200.00");
  // Preferences outlive the test, and the first budget check above counts on this period.
  Preferences::BudgetTxRange = Preferences::ThisMonth;
}

TEST(MainWindow, ClosingSavesTheFileTheOptionsAndABackup) {
  Program program;
  program.File->AddPayeeToDB("New Payee");
  // Cash is a folder, so choosing it shuts it. This is what CashExpanded=False and the missing
  // Travel row show further down.
  program.Choose("Cash");
  program.Window->SetBounds({40, 60, 750, 700});
  program.Window->MainWindowSplitter->SetPosition(250);
  Drive::Settle();
  Drive::CloseByUser(*program.Window);
  EXPECT_TRUE(program.Window->IsClosed());
  EXPECT_FALSE(App().MainDatabase);
  // Three payees come with the sample file and one was added. Nothing saved it explicitly, so
  // closing did.
  EXPECT_EQ(PayeesIn(program.File.File), 4);
  // The backup lies beside the file and carries the day in its name, so this looks for today's.
  EXPECT_EQ(PayeesIn(program.File.Folder.Child("Household " + Date().SqlText() + ".qmb")), 4);
  const QByteArray options = PreferencesFile();
  EXPECT_TRUE(options.contains("LastFile=" + program.File.File.AbsolutePath().toUtf8() + "\n"));
  EXPECT_TRUE(options.contains("CashExpanded=False\n"));

  // A second window takes the part of the next start. It has to get place, splitter and folders
  // from what the first one left behind.
  App().LastFile() = program.File.File.AbsolutePath();
  const Ref<MainWindow> next = App().MainWindowPointer = Make<MainWindow>();
  next->InitiateWindow();
  Drive::Settle();
  EXPECT_EQ(next->Bounds(), (Place{40, 60, 750, 700}));
  EXPECT_EQ(next->Contents->ContentsList->Width(), 250);
  EXPECT_FALSE(Program::Rows(*next).contains("Travel € 80.00"));
  next->Close();
  // The shut folder would otherwise carry over into the tests that expect the Travel row.
  Preferences::CashExpanded = true;
}

TEST(MainWindow, StaysOpenWhenTheFileCantBeSaved) {
  Program program;
  const QString folder = program.File.Folder.AbsolutePath();
  // With its folder renamed, the file's path leads nowhere and saving has to fail, although the
  // database is still open.
  ASSERT_TRUE(QDir().rename(folder, folder + "gone"));
  program.File->AddPayeeToDB("New Payee");
  program.Choose("Checking");
  Drive::WhenMessage("OK");
  Drive::CloseByUser(*program.Window);
  EXPECT_FALSE(program.Window->IsClosed());
  EXPECT_TRUE(program.Window->Visible());
  EXPECT_EQ(App().CurrentAccountID, program.File.Checking);
  // Leaving for the start page meets the same failure, so a second message must be answered. The
  // side list must still hold the file's rows afterwards.
  Drive::WhenMessage("OK");
  program.Window->SwitchPage(MainWindow::Start);
  EXPECT_GT(program.Rows().size(), 3);
  // The folder gets its name back before Program is torn down.
  ASSERT_TRUE(QDir().rename(folder + "gone", folder));
}

TEST(MainWindow, AnotherFileIsOpenedOnlyWhenThisOneIsSafe) {
  DataFile other("Other.qmd");
  // The database that is current after making the other file is closed before Program sets up its
  // own.
  App().MainDatabase->Close();
  Program program;
  // Returns a handler that runs later, when the dialog is open, so it keeps its own copy of the
  // file.
  const auto choose = [](const FolderItem& file) {
    return [file](QDialog& dialog) {
      dialog.findChild<QLineEdit*>("fileNameEdit")->setText(file.AbsolutePath());
      dialog.accept();
    };
  };
  program.File->AddPayeeToDB("New Payee");
  const FolderItem backup = program.File.Folder.Child("Trip.qmb");
  Drive::WhenDialog(choose(backup));
  App().Dispatch("FileBackup");
  // The new payee was not saved by a command, yet the backup must contain it: 3 and 1 make 4.
  EXPECT_EQ(PayeesIn(backup), 4);
  {
    Errors errors;
    // The disk is full until the end of this block. Opening must then fail with one error and
    // leave the window, and the file to be opened next time, as they were.
    const FullDisk disk(1000);
    Drive::WhenDialog(choose(other.File));
    App().Dispatch("FileOpen");
    EXPECT_EQ(errors.Take(), "Error copying new file.");
    EXPECT_EQ(App().LastFile(), program.File.File.AbsolutePath());
    EXPECT_TRUE(program.Window->Visible());
  }
  // The same command succeeds once there is room again.
  Drive::WhenDialog(choose(other.File));
  App().Dispatch("FileOpen");
  EXPECT_EQ(App().LastFile(), other.File.AbsolutePath());
  // The file that was left has the fourth payee, so it was saved before the other one took its
  // place.
  EXPECT_EQ(PayeesIn(program.File.File), 4);
}

TEST(MainWindow, TheNextStartOpensTheLastFileWhateverHappened) {
  Program program;
  QFile locked(program.File.Folder.Child("Locked.qmd").AbsolutePath());
  ASSERT_TRUE(locked.open(QIODevice::WriteOnly) && locked.write("what only a password opens") && locked.flush());
  const QByteArray line = "LastFile=" + program.File.File.AbsolutePath().toUtf8() + "\n";
  // The program is still running here, so the line was written when the file was opened and
  // doesn't depend on an orderly end.
  EXPECT_TRUE(PreferencesFile().contains(line)) << "after a crash";

  // Returning no password is what a user does who cancels the question.
  App().PasswordHandler = [](const QString&) { return std::nullopt; };
  Drive::WhenDialog([&](QDialog& dialog) {
    dialog.findChild<QLineEdit*>("fileNameEdit")->setText(locked.fileName());
    dialog.accept();
  });
  App().Dispatch("FileOpen");
  // App() outlives this test, so the handler is taken away again.
  App().PasswordHandler.Clear();
  // The cancelled opening leaves no file open at all. Even so, the preferences saved next must
  // name the file that was open before, not the locked one.
  EXPECT_FALSE(App().MainDatabase);
  App().SavePreferences();
  EXPECT_TRUE(PreferencesFile().contains(line)) << "after a cancelled password";
}

TEST(MainWindow, SaveAsMakesTheNewFileTheOneThatIsSaved) {
  Program program;
  const FolderItem copy = program.File.Folder.Child("Family.qmd");
  program.File->AddPayeeToDB("First");
  Drive::WhenDialog([&](QDialog& dialog) {
    auto* name = dialog.findChild<QLineEdit*>("fileNameEdit");
    EXPECT_EQ(name->text(), "Untitled.qmd");
    // The dialog starts in the folder of the current file, which is why the bare name typed below
    // ends up there.
    EXPECT_EQ(dynamic_cast<QFileDialog&>(dialog).directory().path(), program.File.Folder.AbsolutePath());
    name->setText("Family.qmd");
    dialog.accept();
  });
  App().Dispatch("FileSaveAs");
  EXPECT_EQ(program.Window->Title(), "Reminders - Family - Tallywicke 2016");
  EXPECT_TRUE(PreferencesFile().contains("/Family.qmd\n"));
  program.File->AddPayeeToDB("Second");
  App().Dispatch("FileSave");
  // First went along with the copy and Second was saved into it later: 3 and 2 make 5.
  EXPECT_EQ(PayeesIn(copy), 5);
  // The old file never receives First, since that payee was unsaved when the new name was chosen.
  EXPECT_EQ(PayeesIn(program.File.File), 3);
}

TEST(MainWindow, AnotherFileIsOpenedWhenThisOneIsSavedAndTakesNothingOver) {
  // The files to open and to back up to lie outside the program's folder, because that one is
  // renamed below.
  QTemporaryDir folder;
  const FolderItem other = FolderItem::FromPath(folder.filePath("Other.qmd"));
  const FolderItem backup = FolderItem::FromPath(folder.filePath("Before.qmb"));
  Program program;
  const FolderItem first = program.File.File;
  // Copied before the payee is added, so the other file is a plain twin of the first.
  ASSERT_TRUE(first.CopyTo(other));
  const auto choose = [](const char* command, const FolderItem& file, bool fails = false) {
    // The handler may refer to the parameters, because Dispatch opens the dialog and returns
    // before they go out of scope.
    Drive::WhenDialog([&](QDialog& dialog) {
      dialog.findChild<QLineEdit*>("fileNameEdit")->setText(file.AbsolutePath());
      dialog.accept();
    });
    // Set only where a failure is expected; the other calls should bring up no message.
    if (fails) Drive::WhenMessage("OK");
    App().Dispatch(command);
  };
  program.File->AddPayeeToDB("New Payee");
  choose("FileBackup", backup);
  EXPECT_EQ(PayeesIn(backup), 4);

  const QString place = program.File.Folder.AbsolutePath();
  ASSERT_TRUE(QDir().rename(place, place + "gone"));
  // The file to be opened is fine. The command must fail because the current one can't be saved,
  // and the current one must remain the last file.
  choose("FileOpen", other, true);
  EXPECT_EQ(App().LastFile(), first.AbsolutePath());
  ASSERT_TRUE(QDir().rename(place + "gone", place));

  program.Choose("Checking");
  RegisterListBox& list = *program.Window->RegisterView->RegisterList;
  list.EditSelectAll();
  // These transactions are on the clipboard when the file changes; the paste at the end of the
  // test comes back to them.
  Drive::Press(Qt::Key_C, Qt::ControlModifier);
  App().Dispatch("ToolsNotes");
  Drive::Type("Call the bank");
  const FolderItem withNotes = FolderItem::FromPath(folder.filePath("Notes.qmb"));
  // The notes window is still open with the typed text, so the backup has to fetch the text from
  // there.
  App().BackUpFile(withNotes);
  EXPECT_EQ(
      Data::Database::LoadDatabase(withNotes)->SQLSelect("SELECT Notes FROM BrivaneQuillmarsh")->FieldAt(0).Text(),
      "Call the bank");
  choose("FileOpen", other);
  EXPECT_EQ(App().LastFile(), other.AbsolutePath());
  // The notes belong to the file in which they were typed, so they are looked for in the first
  // file after the other one was opened.
  const auto notes = Data::Database::LoadDatabase(first)->SQLSelect("SELECT Notes FROM BrivaneQuillmarsh");
  EXPECT_EQ(notes->FieldAt(0).Text(), "Call the bank");
  program.Choose("Visa");
  const int64_t rows = list.ListCount();
  // The copied rows come from the first file, so pasting them into the other must add none.
  Drive::Press(Qt::Key_V, Qt::ControlModifier);
  EXPECT_EQ(list.ListCount(), rows);
}

TEST(MainWindow, ControlsKeepOutOfEachOthersWay) {
  Program program;
  const RegisterPage& page = *program.Window->RegisterView;
  program.Choose("Broker");
  // Each size must keep the list down to the lower edge, the search field 9 from the right and
  // clear of the button beside it.
  for (const auto& [width, height] : {std::pair(1142, 620), {1400, 880}, {900, 480}}) {
    program.Window->SetSize(width, height);
    Drive::Settle();
    EXPECT_EQ(page.RegisterList->Top() + page.RegisterList->Height(), height);
    EXPECT_EQ(page.SearchField->Left() + page.SearchField->Width(), width - 9);
    EXPECT_GT(page.SearchField->Left(), page.PortfolioButton->Left() + page.PortfolioButton->Width());
    const OKCancelButtonsContainer& options = *program.Window->ReportsView->Options.Buttons;
    EXPECT_LE(options.Top() + options.Height(), height);
    EXPECT_EQ(program.Window->RemindersView->NewReminderButton->Top(), program.Window->ImportBtn->Top());
  }
  const BudgetPage& budget = *program.Window->BudgetView;
  // Too narrow for the controls at the right, which must hide and not cover their neighbours.
  // Widening the window has to bring them back at full width.
  program.Window->SetSize(560, 480);
  Drive::Settle();
  EXPECT_FALSE(page.SearchField->Visible() || budget.EditBudgetButton->Visible()) << "there is no room";
  program.Window->SetSize(1142, 620);
  Drive::Settle();
  EXPECT_TRUE(page.SearchField->Visible() && budget.EditBudgetButton->Visible());
  EXPECT_EQ(page.SearchField->Width(), 200);
  EXPECT_EQ(program.Window->ReportsView->Options.Buttons->Top(), 553);

  WindowSplitter& splitter = *program.Window->MainWindowSplitter;
  program.Window->MainWindowSplitter->SetPosition(700);
  EXPECT_EQ(program.Window->RemindersView->RemindersSplitter->Position(), 810);
  // The panel begins 2 to the right of the splitter's position, so 700 gives 702.
  EXPECT_EQ(program.Window->MainPanel->Left(), 702);
  // Laying out the pages must not push the splitter back from where it was put.
  EXPECT_EQ(splitter.Position(), 700);
}

TEST(MainWindow, CopiesTheShownListWithAmountsThatASpreadsheetReads) {
  // French writes a decimal comma, which the copied amounts below must use.
  QLocale::setDefault(QLocale("fr_FR"));
  Program program;
  program.File.Add("Reminders", {{"Description", "Rent"}, {"ReminderDate", Date(2016, 4, 1)}, {"Memo", "101,102"}});
  program.Choose("Budget");
  program.Choose("Reminders");
  // The side list has the focus, yet copying takes the list of the shown page.
  EXPECT_TRUE(program.Window->Contents->ContentsList->HasFocus());
  Drive::Press(Qt::Key_C, Qt::ControlModifier);
  EXPECT_TRUE(ClipboardText().contains("Rent")) << ClipboardText().toStdString();

  // The memo is given the look of an amount with a group separator, to tell text columns from
  // number columns.
  program.File->SQLExecuteSafe("UPDATE Transactions SET Memo = ? WHERE ID = ?",
                               {"1" + SystemGroupSeparator() + "234,50", program.File.Pay});
  program.Choose("Checking");
  Drive::Press(Qt::Key_A, Qt::ControlModifier);
  Drive::Press(Qt::Key_C, Qt::ControlModifier);
  // Amounts lose the group separator and keep the decimal comma, so 2500 is copied as 2500,00. The
  // memo keeps its separator.
  EXPECT_TRUE(ClipboardText().contains("\t2500,00\t")) << ClipboardText().toStdString();
  EXPECT_TRUE(ClipboardText().contains("\t1" + SystemGroupSeparator() + "234,50\t")) << "a memo stays";
  // The default locale holds for the whole process.
  QLocale::setDefault(QLocale::system());
}

TEST(MainWindow, TheBudgetPageTakesUpTheLastBudget) {
  Program program;
  const int64_t first = program.File.Add("Budgets", {{"Name", "2015"}});
  const int64_t second = program.File.Add("Budgets", {{"Name", "2016"}});
  // The file remembers the budget, and the second is named so that merely taking the first can't
  // pass.
  program.File->SQLExecuteSafe("UPDATE BrivaneQuillmarsh SET BudgetId = ?", {second});
  program.Choose("Budget");
  EXPECT_EQ(App().CurrentBudgetId(), second);
  program.File->SQLExecuteSafe("DELETE FROM Budgets WHERE ID = ?", {second});
  // The remembered budget no longer exists, so the refresh has to fall back to one that does.
  program.Window->RefreshWindowContents(false, true);
  EXPECT_EQ(App().CurrentBudgetId(), first);
}
