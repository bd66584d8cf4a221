/*
 * Checks how the program starts, ends, resets, offers its menus and reports errors. Most tests
 * work on the one App() of this process, so several of them put its window, its database or the
 * preferences back at their end. Where a whole process has to end, the test starts the built
 * program, or one of the two SecondProcess programs that are registered here by name, and then
 * looks at how it ended or what it left in the file.
 */
#include "app/App.h"

#include <gtest/gtest.h>

#include "data/DataFile.h"
#include "data/Folders.h"
#include "dialogs/NotesWindow.h"
#include "dialogs/WelcomeWindow.h"
#include "dialogs/WizardWindow.h"
#include "prefs/Preferences.h"
#include "register/RegisterPage.h"
#include "support/Errors.h"
#include "support/Form.h"
#include "support/Program.h"
#include "support/SecondProcess.h"

namespace {

// Brings the menu states up to date, then joins the enabled names in the order they were asked
// for. One comparison of strings thus shows both what is offered and what is not.
QString Choosable(std::initializer_list<const char*> names) {
  App().EnableMenuItems();
  QStringList can;
  for (const char* name : names)
    if (App().MainMenu->Lookup(name)->Enabled) can += name;
  return can.join(' ');
}

// Gives the first open window of the type, or an empty reference, which a caller must not follow.
template <class T>
Ref<T> Opened() {
  for (const Ref<Window>& window : App().Windows())
    if (const auto found = window.As<T>()) return found;
  return {};
}

// Starts with a file, changes it and ends as Qt ends a program whose display server has gone.
const SecondProcess::Program Orphan("orphan", [](const QStringList& arguments) {
  // Set before Event_NewDocument, which gets no argument that could tell it the file.
  App().LastFile() = arguments[0];
  App().Event_NewDocument();
  App().MainDatabase->AddPayeeToDB("New Payee");
  App().Dispatch("ToolsNotes");
  // The text is only put into the field. Nothing here saves it, yet TheEndOfTheDisplaySaves
  // expects it in the file.
  Opened<NotesWindow>()->NotesField->SetText("half a sen");
  // exit runs the handlers and static destructors but never returns to the caller, so the saving
  // has to happen on that path. The status 1 is why the test expects WaitForEnd to be false.
  exit(1);
});

// The user closes the main window a second time while the program is ending.
const SecondProcess::Program Impatient("impatient", [](const QStringList& arguments) {
  App().Event_OpenDocument(FolderItem::FromPath(arguments[0]));
  // The timer fires once the event loop runs. Quit and close then follow each other in one
  // callback, so the close arrives before the loop has ended.
  QTimer::singleShot(0, [] {
    App().Quit();
    App().MainWindowPointer->Widget()->close();
  });
  App().Run();
});

}  // namespace

TEST(App, StartsWithAFileAndEndsWhenTheSystemAsksForIt) {
  QTemporaryDir folder;
  const FolderItem file = FolderItem::FromPath(folder.filePath("Household.qmd"));
  ASSERT_TRUE(Data::GetResourcesFolder().Child("Demo Database.qmd").CopyTo(file));
  QProcess program;
  // The program's own messages appear in the output of the test, which helps when it fails.
  program.setProcessChannelMode(QProcess::ForwardedChannels);
  program.start(FolderItem::ProgramFolder().Child("tallywicke").AbsolutePath(), {file.AbsolutePath()});
  // An entry in the working folder is the sign, visible from outside, that the program has opened
  // its file. Ending it earlier would not test the closing of a file.
  EXPECT_TRUE(Drive::WaitFor([] { return !Data::GetWorkingFolder().Children().empty(); }, 20000));
  // On Unix this sends SIGTERM, which by default kills the process and would be reported as
  // CrashExit. NormalExit with code 0 shows that the program took the signal and ended by itself.
  program.terminate();
  ASSERT_TRUE(program.waitForFinished(20000));
  EXPECT_EQ(program.exitStatus(), QProcess::NormalExit);
  EXPECT_EQ(program.exitCode(), 0);
  // The preferences were written by the other process. They have to be loaded before LastFile and
  // the window's width can be compared.
  Preferences::LoadOptions();
  EXPECT_EQ(App().LastFile(), file.AbsolutePath());
  EXPECT_GT(Preferences::MainWindow.Width, 0) << "its window was never there";
  const auto database = Data::Database::LoadDatabase(file);
  ASSERT_TRUE(database);
  EXPECT_EQ(database->SQLSelectSafe("PRAGMA integrity_check")->FieldAt(0).Text(), "ok");
  // LastFile is shared with the tests that follow.
  App().LastFile().clear();
}

TEST(App, EndsThoughItsWindowIsClosedTwice) {
  DataFile file;
  // Closed here first, so that only the second process has the file open.
  App().MainDatabase->Close();
  SecondProcess impatient("impatient", {file.File.AbsolutePath()});
  EXPECT_TRUE(impatient.WaitForEnd());
}

TEST(App, OpensTheDocumentItWasStartedWithElseTheLastFile) {
  DataFile other("Other.qmd");
  // Both files are made and closed beforehand, so that InitiateWindow has to open one by itself
  // and its title tells which.
  App().MainDatabase->Close();
  App().MainDatabase = nullptr;
  DataFile last("Last.qmd");
  App().MainDatabase->Close();
  App().MainDatabase = nullptr;

  Preferences::BackupFolder = last.Folder.AbsolutePath();
  // Each call makes a new main window, with LastFile set again, so that no call depends on the one
  // before it.
  const auto opened = [&](const QString& document) {
    App().InitialFilename = document;
    App().LastFile() = last.File.AbsolutePath();
    const Ref<MainWindow> window = App().MainWindowPointer = Make<MainWindow>();
    window->InitiateWindow();
    const QString title = window->Visible() ? window->Title() : "hidden";
    window->Close();
    return title;
  };
  EXPECT_EQ(opened({}), "Reminders - Last - Tallywicke 2016");
  EXPECT_EQ(opened(other.File.AbsolutePath()), "Reminders - Other - Tallywicke 2016");
  // A document that is missing doesn't fall back on the last file: no window is shown, but
  // LastFile stays.
  EXPECT_EQ(opened("/nowhere/Gone.qmd"), "hidden");
  EXPECT_EQ(App().LastFile(), last.File.AbsolutePath()) << "for the next start";
  App().InitialFilename.clear();
  App().MainWindowPointer = nullptr;
  Preferences::BackupFolder.clear();
}

TEST(App, TheEndOfTheSessionSavesAndAsksNothing) {
  Program program;
  const auto form = Make<Form>();
  form->Show();
  program.File->AddPayeeToDB("New Payee");
  // The change is still open when the session ends. The payee added before it must be in the saved
  // file, the one added within it must not.
  Data::Change change(*program.File);  // an import that waits for an answer
  program.File->AddPayeeToDB("Half Done");
  App().Event_SessionEnd();
  // Loads the file from the disk, since the open database would show the unfinished change as
  // well.
  const auto saved = Data::Database::LoadDatabase(program.File.File);
  EXPECT_NE(saved->GetPayeeID("New Payee"), -1);
  EXPECT_EQ(saved->GetPayeeID("Half Done"), -1);
  EXPECT_TRUE(program.Window->Visible());
  EXPECT_TRUE(App().IsAlone());
  // Three messages are told, but the repeated one is kept once, which leaves two sentences.
  for (const char* message : {"Another file was here.", "A disk was full.", "A disk was full."})
    App().Tell(message, {});
  // Emptied and loaded again, which proves that the messages were stored and not just kept in
  // memory.
  Preferences::Untold.clear();
  Preferences::LoadOptions();
  EXPECT_EQ(Preferences::Untold, "Another file was here. A disk was full.") << "for the next start";
  Drive::CloseByUser(*form);  // somebody has called the log-out off
  EXPECT_FALSE(App().IsAlone());
}

TEST(App, TheEndOfTheDisplaySaves) {
  DataFile file;
  App().MainDatabase->Close();
  SecondProcess orphan("orphan", {file.File.AbsolutePath()});
  EXPECT_FALSE(orphan.WaitForEnd());  // its exit code tells of the failure
  App().MainDatabase = Data::OpenDatabaseFile(file.File.AbsolutePath());
  ASSERT_TRUE(App().MainDatabase);
  EXPECT_NE(file->GetPayeeID("New Payee"), -1);
  EXPECT_EQ(file->SQLSelectSafe("SELECT Notes FROM BrivaneQuillmarsh")->FieldAt(0).Text(), "half a sen");
  // The one entry belongs to the file that was opened just above, so the ended process has left
  // none beside it.
  EXPECT_EQ(Data::GetWorkingFolder().Children().size(), 1u);
}

TEST(App, TheEndOfTheSessionForgetsAHalfMadeFile) {
  App().MainWindowPointer = Make<MainWindow>();
  const Ref<WizardWindow> wizard = Make<WizardWindow>();
  wizard->Show();
  // The first step already makes a database, while the wizard is still unfinished. This is the
  // file that must vanish from the data folder and the backup folder.
  Drive::Click(wizard->NextButton);
  ASSERT_TRUE(App().MainDatabase);
  App().Event_SessionEnd();
  QEvent quit(QEvent::Quit);
  // sendEvent delivers the event before it returns; Settle then lets whatever was queued run.
  QCoreApplication::sendEvent(qApp, &quit);
  Drive::Settle();
  EXPECT_TRUE(wizard->IsClosed());
  EXPECT_FALSE(App().MainDatabase);
  EXPECT_TRUE(Data::GetDataFolder().Children().empty());
  EXPECT_TRUE(Data::GetDefaultBackupFolder().Children().empty());
  App().MainWindowPointer = nullptr;
}

TEST(App, ADamagedFileEndsInTheWelcomeWindow) {
  DataFile file;
  Errors errors;
  // Finds where the table begins in the file. SQLite counts pages from 1, so with pages of 4096
  // bytes, root page 5 starts at byte (5 - 1) * 4096 = 16384. Its first byte tells the kind of
  // page, and 'x' is none that SQLite knows, so reading the table fails as malformed.
  const int64_t page =
      file->SQLSelectSafe("SELECT rootpage FROM sqlite_master WHERE name = 'Transactions'")->FieldAt(0).Integer();
  const int64_t pageSize = file->SQLSelectSafe("PRAGMA page_size")->FieldAt(0).Integer();
  // The database is closed before its bytes are changed, so that it can't write the page back over
  // the damage.
  App().MainDatabase->Close();
  App().MainDatabase = nullptr;
  QFile bytes(file.File.AbsolutePath());
  ASSERT_TRUE(bytes.open(QIODevice::ReadWrite) && bytes.seek((page - 1) * pageSize) && bytes.putChar('x'));
  bytes.close();

  App().MainWindowPointer = Make<MainWindow>();
  App().LastFile() = file.File.AbsolutePath();
  App().MainWindowPointer->InitiateWindow();
  EXPECT_TRUE(errors.Take().contains("malformed"));
  EXPECT_TRUE(Opened<WelcomeWindow>());
  EXPECT_FALSE(App().MainWindowPointer->Visible());
  EXPECT_FALSE(App().MainDatabase);
  // Closes the welcome window, which would otherwise stay open for later tests.
  App().ResetApp();
  App().MainWindowPointer = nullptr;
}

TEST(App, AResetSavesAndClosesAllButTheMainWindow) {
  Program program;
  program.File->AddPayeeToDB("New Payee");
  const auto form = Make<Form>();
  form->Show();
  // A window that refuses to close stops the reset: the result is false and the file stays open.
  form->MayNotClose = [](bool) { return true; };
  EXPECT_FALSE(App().ResetApp());
  EXPECT_TRUE(App().MainDatabase);
  form->MayNotClose = [&](bool) {  // what a window writes while it closes is saved too
    program.File->AddPayeeToDB("Last Payee");
    return false;
  };
  // Any value but -1 will do. It shows below that the reset really clears it.
  App().LastReminderAccountID = program.File.Checking;
  EXPECT_TRUE(App().ResetApp());
  EXPECT_TRUE(form->IsClosed());
  EXPECT_FALSE(program.Window->IsClosed());
  EXPECT_FALSE(program.Window->Visible());
  EXPECT_FALSE(App().MainDatabase);
  EXPECT_EQ(App().CurrentPage, MainWindow::NoPage);
  EXPECT_EQ(App().LastReminderAccountID, -1);
  for (const char* payee : {"New Payee", "Last Payee"})
    EXPECT_NE(Data::Database::LoadDatabase(program.File.File)->GetPayeeID(payee), -1);
}

TEST(App, MenusOfferWhatCanBeDoneNow) {
  const std::initializer_list<const char*> names = {"FileNewTransaction", "FileNewAccount",     "FileSave",
                                                    "FileSaveAs",         "FileQuit",           "EditFind",
                                                    "ViewSortAscending",  "HelpShowDataFolder", "HelpAbout"};
  EXPECT_EQ(Choosable(names), "FileQuit ViewSortAscending HelpAbout") << "no file is open";
  Program program;
  const QString withFile =
      "FileNewAccount FileSave FileSaveAs FileQuit EditFind ViewSortAscending HelpShowDataFolder HelpAbout";
  EXPECT_EQ(Choosable(names), withFile);
  program.Choose("Checking");
  // Only the page of an account offers a new transaction. The name leads the list, so it comes
  // first in the expected text too.
  EXPECT_EQ(Choosable(names), "FileNewTransaction " + withFile);
  // Has to be set up before ShowModal below, which returns only when the window has closed; the
  // function closes it at its end.
  Drive::WhenModal([&](Window& window) {
    EXPECT_EQ(Choosable(names), "FileNewAccount EditFind HelpShowDataFolder HelpAbout") << "a transaction may be open";
    // Refreshing the main window must not bring it in front of the modal one.
    program.Window->RefreshWindowContents(true, true);  // as after a new account
    EXPECT_TRUE(App().FrontWindow() == &window);
    window.Close();
  });
  Make<Form>()->ShowModal();

  Preferences::RegisterSortColumn = Preferences::Columns.Credit;
  Preferences::RegisterTxRange = Preferences::CustomDates;
  App().EnableMenuItems();
  // Collects the checked items of both menus, so a mark that is wrongly left on shows up as well
  // as one that is missing.
  QStringList marked;
  for (const char* menu : {"ViewMenu", "ViewSortColumn"}) {
    const Ref<MenuItem> items = App().MainMenu->Lookup(menu);
    for (int64_t i = 0; i < items->Count(); ++i)
      if (items->Item(i)->Checked) marked += items->Item(i)->Name;
  }
  EXPECT_EQ(marked.join(' '), "ViewSortDescending ViewCustomDateRange SortColumnCredit");
  Preferences::RegisterSortColumn = Preferences::RegisterTxRange = Preferences::AllDates;
}

TEST(App, HelpAndFoldersOpenInTheDesktopsPrograms) {
  Program program;
  const QString pages = FolderItem::ProgramFolder().AbsolutePath() + "/Tallywicke 2016 Resources/TallywickeHelp/";
  // Started is the expected command line, the program and its argument parted by a tab.
  const struct {
    const char* Command;
    QString Started;
  } cases[] = {{"HelpAppHelp", "yelp\t" + pages + "Tallywicke.html"},
               {"ToolsCalculator", "gnome-calculator"},
               {"HelpShowDataFolder", "xdg-open\t" + program.File.Folder.AbsolutePath()}};
  for (const auto& [command, started] : cases) {
    App().Dispatch(command);
    QStringList lines;
    // The start is noted with a delay, so the test waits for it. The assignment in the condition
    // keeps the very lines that ended the wait.
    EXPECT_TRUE(Drive::WaitFor([&] { return !(lines = Drive::TakeStarted()).isEmpty(); })) << command;
    EXPECT_EQ(lines.join('|'), started);
  }
}

TEST(App, AnUnhandledErrorIsToldOnceWithItsClassAndPlace) {
  Errors errors;
  RuntimeException error("Out of paper", -3);
  error.Stack = {"Print", "Main"};
  // The qualified name calls this class's own handler, even where a derived class overrides it.
  EXPECT_TRUE(App().TallywickeApp::Event_UnhandledException(error));
  EXPECT_EQ(errors.Take(), "Unhandled Exception: RuntimeException - Out of paper");
  EXPECT_EQ(errors.LastCode, -3);
  EXPECT_EQ(errors.LastPlace, "Print Main");

  DataFile file;
  try {
    file->SQLExecuteSafe("nonsense");
  } catch (const Data::DatabaseException& exception) {
    // The error was already told when the statement failed: one message before the handler runs,
    // and still one after it.
    EXPECT_EQ(errors.Messages.size(), 1);
    EXPECT_TRUE(App().TallywickeApp::Event_UnhandledException(exception));
  }
  // Stands outside the catch block, so the test also fails when nothing was thrown.
  EXPECT_EQ(errors.Messages.size(), 1);
  EXPECT_EQ(App().GetVersion(), "16.0.45");
}
