// The application object: what all windows share while the program runs, and the one way of telling the user about an
// error that is not a wrong entry of his.
#pragma once

#include "framework/Application.h"
#include "framework/Array.h"
#include "framework/Shell.h"

namespace Data {
class Database;
}
class MainWindow;

class TallywickeApp : public Application {
 public:
  using Application::Application;

  Ref<Data::Database> MainDatabase;  // none while no data file is open
  Ref<MainWindow> MainWindowPointer;
  // -1 and 0 no file is shown (0 offers the welcome window), 1 reminders, 2 reports, 3 budget, 4 an account's register
  int64_t CurrentPage = -1;
  int64_t CurrentAccountID = -1;
  int64_t CurrentBudgetId = -1;
  int64_t BaseDecimalPlaces = 0;  // of the base currency

  QString InitialFilename;  // the document that the program was started with
  QString LastFile;         // the user's file behind the working copy
  QString MASSSB;           // access bookmark of LastFile; systems that need none leave it empty

  // What was added or chosen last: offered again the next time
  int64_t LastAddedCategoryID = -1;
  int64_t LastAddedTransactionID = 0;
  int64_t LastParentCategoryID = -1;
  int64_t LastReminderAccountID = -1;
  Date LastTransactionDate = Date::None();
  Array<int64_t> ReportPayeeIDs;
  Array<int64_t> ReportCategoryIDs;
  Array<int64_t> ReportAccountIDs;

  bool ClosingForUpdate = false;

  // The error window, modal. The place names where the failure was met: "UpdateSafe", "FileBackup".
  void ShowError(const QString& message, int64_t code, const QString& place);
  // Asks for the password of a data file; none when the user gives up.
  std::optional<QString> AskPassword(const QString& fileName);

  // Answer in place of the two windows.
  Event<void(const QString& message, int64_t code, const QString& place)> ErrorHandler;
  Event<std::optional<QString>(const QString& fileName)> PasswordHandler;

 private:
  bool mInitialized = false;
  Ref<Shell> CalcShell;
  Ref<Shell> HelpShell;
};

// The running application. Raises TypeMismatchException when it is another one.
TallywickeApp& App();
