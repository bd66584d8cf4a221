// The application object: what all windows share while the program runs, its start and the way back to a state without
// a data file, and the one way of telling the user about an error that is not a wrong entry of his.
#pragma once

#include "base/Date.h"
#include "data/Host.h"
#include "framework/Application.h"

namespace Data {
class Database;
}
class MainWindow;

class TallywickeApp : public Application, public Data::Host {
 public:
  TallywickeApp(int& argumentCount, char** arguments);
  ~TallywickeApp() override;

  Ref<Data::Database> MainDatabase;  // none while no data file is open
  Ref<MainWindow> MainWindowPointer;
  int64_t CurrentPage = -1;       // as MainWindow numbers them
  int64_t CurrentAccountID = -1;  // whose register is shown
  QString InitialFilename;        // the document that the program was started with

  // They belong to the open data file.
  QString& LastFile();  // the user's file behind the working copy; while none is open, NextFile
  int64_t CurrentBudgetId() const;
  int64_t BaseDecimalPlaces() const;  // of the base currency

  // What the next start opens: the file that was open last, also after a crash, or when another one was to be opened.
  QString& NextFile() { return mNextFile; }
  void NoteFile();  // that it is the open one now; the demo file never is

  // What was added or chosen last: offered again the next time
  int64_t LastAddedCategoryID = -1;
  int64_t LastAddedTransactionID = 0;
  int64_t LastParentCategoryID = -1;
  int64_t LastReminderAccountID = -1;
  Date LastTransactionDate = Date::None();

  std::array<int, 3> VersionNumbers() const;  // major, minor, bug
  QString GetVersion() const;                 // "16.0.45"
  QString GetOSVersion() const;               // as the system greets at its login

  // They write first what is being typed. False after a reported failure.
  bool SaveFile(bool leaving = false);  // leaving: a disk that can't be written holds nobody whose work is saved
  bool SaveFileAs(const FolderItem& file);
  void BackUpFile(const FolderItem& target);
  void SavePreferences();  // a failure is told, and holds nobody
  // Saves and closes the open file and every window but the main one. False when the file couldn't be saved or a window
  // refuses to close: then the file stays open, and the caller gives up what it wanted to do.
  bool ResetApp();
  // The user logs out, or the display is gone: nobody can answer, so nothing is asked or told.
  bool IsAlone() const { return mAloneSince == InputCount(); }
  // The error window, modal. The place names where the failure was met: "UpdateSafe", "FileBackup".
  void ShowError(const QString& message, int64_t code, const QString& place) override;
  // Asks for the password of a data file; none when the user gives up.
  std::optional<QString> AskPassword(const QString& fileName) override;
  void Tell(const QString& message, const QString& title) override;
  bool Ask(const QString& question, const QString& title) override;
  QString ChosenBackupFolder() const override;
  // At most once a day, unless forced. When quitting, nothing is said if there is no newer version.
  void CheckUpdate(bool quitting, bool force);
  void ShowHelp(const QString& page);  // one page of the help, in the desktop's help browser

  void Event_Open() override;
  void Event_NewDocument() override;
  void Event_OpenDocument(const FolderItem& file) override;
  void Event_Activate() override;
  void Event_Deactivate() override;
  void Event_EnableMenuItems() override;
  void Event_SessionEnd() override;
  bool Event_UnhandledException(const RuntimeException& exception) override;

  // Answer in place of the two windows.
  Event<void(const QString& message, int64_t code, const QString& place)> ErrorHandler;
  Event<std::optional<QString>(const QString& fileName)> PasswordHandler;

 private:
  void Start();
  void SaveAtExit();

  bool mInitialized = false;
  QString mNextFile;
  std::optional<uint64_t> mAloneSince;  // the number of key and mouse presses until then: the next one ends it
};

// The running application. Raises TypeMismatchException when it is another one.
TallywickeApp& App();
