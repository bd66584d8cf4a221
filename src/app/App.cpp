/*
 * Takes the program from its start to its end around one open data file, and answers what the data
 * layer tells or asks through its host. Saving, saving under another name and backing up first let
 * every FileUser write what it holds, and then hand the database to the data layer. ResetApp is
 * the way back to having no file, and stops at the first step that fails. When the session or the
 * process ends, mAloneSince is set to the current input count: from then on nothing is asked, and
 * messages are kept in the preferences for the next start, until somebody presses a key again.
 */
#include "app/App.h"

#include <QProcess>

#include "app/AutoUpdate.h"
#include "app/FileUser.h"
#include "app/MainMenuBar.h"
#include "base/Text.h"
#include "data/Backup.h"
#include "data/DataFile.h"
#include "data/DemoFile.h"
#include "data/Folders.h"
#include "data/WorkingCopy.h"
#include "dialogs/EnterPasswordWindow.h"
#include "dialogs/ErrorWindow.h"
#include "framework/Dialogs.h"
#include "framework/Picture.h"
#include "mainwindow/MainWindow.h"
#include "mainwindow/SideList.h"
#include "prefs/Preferences.h"
#include "ui/OpenWindow.h"

namespace {

struct {
  int Major = VERSION_MAJOR, Minor = VERSION_MINOR, Bug = VERSION_BUG, NonRelease = 0;
  enum { Development, Alpha, Beta, Final } Stage = Final;
} const version;

// Set while the application object lives. The function that runs at exit can't be given the
// object, and finds by this whether there still is one.
TallywickeApp* running = nullptr;

}  // namespace

TallywickeApp& App() {
  auto* app = dynamic_cast<TallywickeApp*>(&Application::Instance());
  if (!app) throw TypeMismatchException();
  return *app;
}

TallywickeApp::TallywickeApp(int& argumentCount, char** arguments) : Application(argumentCount, arguments) {
  SetIcon(Picture::Resource("icon_48.png"));
  QCoreApplication::setApplicationName("Tallywicke 2016");  // the title of messages
  MainMenu = Make<MainMenuBar>();
  running = this;
}

TallywickeApp::~TallywickeApp() {
  running = nullptr;
}

std::array<int, 3> TallywickeApp::VersionNumbers() const {
  return {version.Major, version.Minor, version.Bug};
}

QString TallywickeApp::GetVersion() const {
  QString text = QString("%1.%2").arg(version.Major).arg(version.Minor);
  // 16, 0 and 45 give "16.0.45", while 16, 1 and 0 give "16.1".
  if (version.Bug > 0) text += '.' + QString::number(version.Bug);
  if (version.Stage == version.Final) return text;
  // The stage is the index into "dab": a Beta with NonRelease 3 ends in "b3 Pre-Release". Final
  // has no letter there and must have returned before.
  return text + QString("dab")[version.Stage] + QString::number(version.NonRelease) + " Pre-Release";
}

QString TallywickeApp::GetOSVersion() const {
  QFile greeting("/etc/issue");
  return greeting.open(QIODevice::ReadOnly) ? QString::fromUtf8(greeting.readAll()) : QString();
}

void TallywickeApp::Event_Open() {
  // Before the options are loaded: afterwards it would overwrite a folder that came from them.
  Preferences::BackupFolder = Data::GetDefaultBackupFolder().AbsolutePath();
  Preferences::LoadOptions();
}

void TallywickeApp::Event_NewDocument() {
  Start();
}

// Only the document that the program starts with is opened.
void TallywickeApp::Event_OpenDocument(const FolderItem& file) {
  if (!mInitialized) InitialFilename = file.AbsolutePath();
  Start();
}

namespace {

// Again at the next start, should this run end before somebody has read it.
void TellAtStart(const QString& message) {
  QString& untold = Preferences::Untold;
  // A message whose text is already waiting isn't added twice. The others are joined by a space,
  // to be told in one go.
  if (!untold.contains(message)) untold += (untold.isEmpty() ? "" : " ") + message;
  try {
    Preferences::SaveOptions();
  } catch (const FileException&) {  // a full disk is no reason for one more message
  }
}

}  // namespace

void TallywickeApp::Start() {
  // Both document events end here; whichever comes second finds the flag set and does nothing.
  if (std::exchange(mInitialized, true)) return;
  // These messages are saved before they are told. The next step empties Untold in memory alone,
  // so the saved copy lasts until the options are written again.
  for (const QString& message : Data::WorkingCopy::ClearLeftOvers()) TellAtStart(message);
  // Before a file is opened: a start that ends at its password would swallow it.
  if (const QString untold = std::exchange(Preferences::Untold, {}); !untold.isEmpty()) Tell(untold, {});
  MainWindowPointer = Make<MainWindow>();
  MainWindowPointer->InitiateWindow();
  // Without its display server the program is ended by exit, wherever it stands.
  static const int saves = std::atexit([] {
    // std::atexit takes a plain function, so the lambda can't capture this.
    if (running) running->SaveAtExit();
  });
  static_cast<void>(saves);
}

void TallywickeApp::SaveAtExit() {
  // Before the save, so that a failure in it opens no window that nobody could close.
  mAloneSince = InputCount();
  if (!SaveFile() || !MainDatabase) return;
  SavePreferences();
  MainDatabase->Close();
}

void TallywickeApp::Event_Activate() {
  if (MainWindowPointer) MainWindowPointer->Contents->ContentsList->SetIsActive(true);
}

void TallywickeApp::Event_Deactivate() {
  if (MainWindowPointer) MainWindowPointer->Contents->ContentsList->SetIsActive(false);
}

void TallywickeApp::Event_SessionEnd() {
  mAloneSince = InputCount();
  SaveFile();
}

namespace {

// What is being typed belongs into the file. False when the user has none open: the one that the set-up assistant makes
// isn't his yet.
bool StoreTyped(const Ref<Data::Database>& database) {
  if (!database || database->UserFile.isEmpty()) return false;
  for (FileUser* user : FileUser::All()) user->StoreInFile();
  return true;
}

}  // namespace

bool TallywickeApp::SaveFile(bool leaving) {
  // No open file counts as success, since there is nothing to lose: ResetApp can then go on.
  // SaveFileAs returns false in the same case.
  return !StoreTyped(MainDatabase) || Data::CopyRemoteFileBack(*MainDatabase, leaving);
}

bool TallywickeApp::SaveFileAs(const FolderItem& file) {
  if (!StoreTyped(MainDatabase) || !Data::SaveAs(*MainDatabase, file)) return false;
  NoteFile();
  return true;
}

void TallywickeApp::BackUpFile(const FolderItem& target) {
  if (StoreTyped(MainDatabase)) Data::MakeBackup(*MainDatabase, target);
}

void TallywickeApp::SavePreferences() {
  try {
    Preferences::SaveOptions();
  } catch (const FileException& error) {
    ShowError(error.Message, error.ErrorNumber, "SaveOptions");
  }
}

QString& TallywickeApp::LastFile() {
  // Callers also assign through this reference. It changes its target when a database is opened or
  // closed, so it shouldn't be kept across either.
  return MainDatabase ? MainDatabase->UserFile : mNextFile;
}

void TallywickeApp::NoteFile() {
  // The name alone is compared, whatever the folder. While no file is open, LastFile() is
  // mNextFile itself, and the assignment changes nothing.
  if (!Equal(FolderItem::FromPath(LastFile()).Name(), Data::DemoFileName)) mNextFile = LastFile();
  SavePreferences();
}

int64_t TallywickeApp::CurrentBudgetId() const {
  return MainDatabase ? MainDatabase->CurrentBudgetId : -1;
}

int64_t TallywickeApp::BaseDecimalPlaces() const {
  return MainDatabase ? MainDatabase->BaseDecimalPlaces : 2;
}

bool TallywickeApp::ResetApp() {
  if (MainWindowPointer && !UI::CloseInlineWindows(*MainWindowPointer)) return false;
  // Before any window is closed: if the file can't be saved, the user still has everything in
  // front of him.
  if (!SaveFile(true)) return false;
  for (FileUser* user : FileUser::All()) user->FileCloses();
  // The vector holds a reference to each window, so IsClosed can still be asked after Close. A
  // window that went along with an earlier one is skipped.
  const std::vector<Ref<Window>> windows = Windows();
  for (auto window = windows.rbegin(); window != windows.rend(); ++window) {
    if ((*window)->IsClosed() || window->As<MainWindow>()) continue;
    (*window)->Close();
    if (!(*window)->IsClosed()) return false;
  }
  if (!SaveFile(true)) return false;  // with what the windows wrote while they closed
  if (MainDatabase) {
    MainDatabase->Close();
    MainDatabase = nullptr;
  }
  // These ids name rows of the closed file, and could meet quite different ones in the next.
  // LastTransactionDate means the same in any file and stays.
  CurrentAccountID = LastAddedCategoryID = LastParentCategoryID = LastReminderAccountID = -1;
  LastAddedTransactionID = 0;
  if (MainWindowPointer) MainWindowPointer->SwitchPage(MainWindow::NoPage);
  return true;
}

void TallywickeApp::ShowError(const QString& message, int64_t code, const QString& place) {
  // A handler comes before everything else, even when nobody is there. Without one, a lone program
  // writes to the log, and otherwise the window opens.
  if (ErrorHandler) return ErrorHandler(message, code, place);
  if (IsAlone())
    return qWarning("%s (%lld) %s", qUtf8Printable(message), static_cast<long long>(code), qPrintable(place));
  const QString error = message + " (" + QString::number(code) + ')';
  const auto window =
      Make<ErrorWindow>(error, "Tallywicke Error Report\nVersion:  " + GetVersion() + "\nOS:  " + GetOSVersion() +
                                   "\nError:  " + error + "\nStack:  " + place);
  // The failure may have come in the middle of a long task that shows the wait cursor.
  ShowWaitCursor(false);
  Beep();
  UI::OpenWindow(window);
}

// A failed statement was reported where it failed.
bool TallywickeApp::Event_UnhandledException(const RuntimeException& exception) {
  if (IsA<Data::DatabaseException>(&exception)) return true;
  // Just the last part of the class name is shown: "A::B" becomes "B".
  ShowError("Unhandled Exception: " + exception.ClassName().section("::", -1) + " - " + exception.Message,
            exception.ErrorNumber, exception.Stack.join(' '));
  return true;
}

std::optional<QString> TallywickeApp::AskPassword(const QString& fileName) {
  return PasswordHandler ? PasswordHandler(fileName) : EnterPasswordWindow::Ask(fileName);
}

void TallywickeApp::Tell(const QString& message, const QString& title) {
  // Asked again after the dialog, because the session can end while it is open.
  if (!IsAlone()) {
    MessageDialog dialog;
    dialog.Message = message;
    dialog.Title = title;
    dialog.ShowModalWithin(nullptr);
  }
  if (IsAlone()) TellAtStart(message);  // the end of the session also closes what nobody has read
}

bool TallywickeApp::Ask(const QString& question, const QString& title) {
  // With nobody there the answer is no, so a question has to be put such that no is the choice
  // that changes nothing.
  return !IsAlone() && AskYesNo(question, title);
}

QString TallywickeApp::ChosenBackupFolder() const {
  return Preferences::BackupFolder;
}

void TallywickeApp::ShowHelp(const QString& page) {
  QProcess::startDetached("yelp", {Data::GetResourcesFolder().Child("TallywickeHelp").Child(page).AbsolutePath()});
}

void TallywickeApp::CheckUpdate(bool quitting, bool force) {
  const QString today = Date().SqlText();
  // The dates are compared as text, which works because year, month and day stand in this order:
  // "2016-03-09" is less than "2016-03-10".
  if (IsAlone() || (!force && Preferences::LastUpdateCheck >= today)) return;
  Preferences::LastUpdateCheck = today;  // a check that fails still counts as the day's
  Make<AutoUpdate>()->CheckVersion(quitting);
}
