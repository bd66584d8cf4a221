#include <gtest/gtest.h>

#include <QTemporaryDir>

#include "app/App.h"
#include "base/SqlStatement.h"
#include "data/Database.h"
#include "data/Folders.h"
#include "prefs/Preferences.h"
#include "support/Drive.h"
#include "support/SecondProcess.h"

namespace {
// Dates and numbers look alike wherever the tests run.
void UseEnglish() {
  QLocale::setDefault(QLocale(QLocale::English, QLocale::UnitedStates));
}

// The program's own application object, which writes down the errors that end in it; a failed statement was reported
// where it failed.
class TestApp : public TallywickeApp {
 public:
  using TallywickeApp::TallywickeApp;
  bool Event_UnhandledException(const RuntimeException& exception) override {
    if (!IsA<Data::DatabaseException>(&exception)) Drive::NoteError(exception.ClassName() + ": " + exception.Message);
    return true;
  }
};

// Each test finds the program as the first one did.
class AroundEachTest : public testing::EmptyTestEventListener {
 public:
  explicit AroundEachTest(const QString& options) : mOptions(options) {
    Preferences::SaveOptions();
    QFile::rename(PreferencesFile(), mOptions);
  }

 private:
  static QString PreferencesFile() { return Data::GetAppDataFolder().Child("Tallywicke Prefs").AbsolutePath(); }

  void OnTestStart(const testing::TestInfo&) override { Drive::BeginTest(); }
  void OnTestEnd(const testing::TestInfo&) override {
    Drive::EndTest();
    App().MainMenu = mMenu;
    UseEnglish();
    QDir(Data::GetAppDataFolder().AbsolutePath()).removeRecursively();
    QFile::copy(mOptions, PreferencesFile());
    Preferences::LoadOptions();
    QFile::remove(PreferencesFile());
  }

  const Ref<MenuBar> mMenu = App().MainMenu;
  const QString mOptions;  // a file with those of a new user
};
}  // namespace

int main(int argc, char** argv) {
  // What can't be done without a display is no news.
  static QtMessageHandler print =
      qInstallMessageHandler([](QtMsgType type, const QMessageLogContext& context, const QString& message) {
        if (!message.startsWith("This plugin does not support")) print(type, context, message);
      });
  // No display is needed; QT_QPA_PLATFORM=xcb shows a test's windows. Qt's own screen is too narrow for the main one.
  if (const QByteArray platform = qgetenv("QT_QPA_PLATFORM"); platform.isEmpty() || platform == "offscreen")
    qputenv("QT_QPA_PLATFORM", "offscreen:configfile=" TEST_SUPPORT_FOLDER "/Screen.json");
  // Programs of the desktop that the tests start are the ones in Stand-ins, which write down their arguments.
  QTemporaryDir folder;
  qputenv("TALLYWICKE_STARTED", folder.filePath("started").toUtf8());
  // The preferences and files of whoever runs the tests stay out of them, and what a killed process leaves goes too.
  if (argc < 2 || QByteArrayView(argv[1]) != "--second-process") {
    QDir().mkpath(folder.filePath("temporary"));
    qputenv("TMPDIR", folder.filePath("temporary").toUtf8());
    qputenv("XDG_DATA_HOME", folder.filePath("data").toUtf8());
  }
  qputenv("XDG_CONFIG_HOME", folder.filePath("config").toUtf8());
  qputenv("PATH", QByteArray(TEST_SUPPORT_FOLDER "/Stand-ins:") + qgetenv("PATH"));

  // Nobody answers at these addresses; tests that need a server start their own.
  qputenv("TALLYWICKE_UPDATE_SERVER", "http://127.0.0.1:9/");
  qputenv("TALLYWICKE_QUOTES_HOST", "127.0.0.1:9");

  UseEnglish();
  RunsTriggers = true;

  testing::InitGoogleTest(&argc, argv);
  TestApp application(argc, argv);
  QApplication::setDoubleClickInterval(1);  // windows that wait for the second click to pass don't wait for it here
  if (SecondProcess::Run(QCoreApplication::arguments())) return 0;
  testing::UnitTest::GetInstance()->listeners().Append(new AroundEachTest(folder.filePath("options")));
  return RUN_ALL_TESTS();
}
