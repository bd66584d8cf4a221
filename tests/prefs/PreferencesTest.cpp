/*
 * Saves options to the preferences file and loads them back, feeds the loader lines that don't
 * fit, and puts stored bounds on real windows. The options are static and shared by the whole test
 * program, so a test that changes them sets them back at its end. The file tests also share one
 * path, which each of them writes, or blocks, before it depends on what is there. Window bounds
 * are tried without the file, by keeping them from one window and applying them to the next.
 */
#include "prefs/Preferences.h"

#include <gtest/gtest.h>

#include <QDir>
#include <QScreen>

#include "app/App.h"
#include "data/Database.h"
#include "data/Folders.h"
#include "support/Drive.h"
#include "support/Form.h"

namespace {

class PreferencesFile : public testing::Test {
 protected:
  // The application object outlives each test, so an open database or file name left in it would
  // reach the next one. This runs after a failed assertion too.
  void TearDown() override {
    App().MainDatabase = nullptr;
    App().LastFile().clear();
  }

  static QString Path() { return Data::GetAppDataFolder().Child("Tallywicke Prefs").AbsolutePath(); }
  // The file is closed when it goes out of scope, so the text is on disk before a test loads it. A
  // failed ASSERT leaves this function alone, not the test that called it.
  static void Write(const QByteArray& text) {
    QFile file(Path());
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    file.write(text);
  }
  // Compares whole lines byte by byte, so a stray space or another line ending counts as a
  // difference.
  static bool HasLine(const QByteArray& line) {
    QFile file(Path());
    EXPECT_TRUE(file.open(QIODevice::ReadOnly));
    return file.readAll().split('\n').contains(line);
  }
};

// Has a size of its own, which tells a window without stored bounds from one that got them.
class PlainWindow : public Window {
  void Layout() override { SetSize(300, 200); }
};

}  // namespace

TEST_F(PreferencesFile, SavedOptionsComeBack) {
  Preferences::DebitColor = QColor(0xAB, 0xCD, 0xEF);
  // The spaces at both ends and the second equals sign must survive: a line is divided at its
  // first equals sign, and the value isn't trimmed.
  Preferences::BackupFolder = " /home/me/a=b ";
  Preferences::RegisterTxRangeStartDate = Date(2016, 3, 9);
  Preferences::ClearNewTransaction = true;
  Preferences::PayeesWindow = {-20, 30, 640, 480, true};
  Preferences::StandardCheck.MemoTop = 12;
  Preferences::SaveOptions();
  // The last three lines belong to options that this test doesn't set: defaults are written as
  // well.
  for (const char* line : {"DebitColor=#ABCDEF", "BackupFolder= /home/me/a=b ", "RegisterTxRangeStartDate=2016-03-09",
                           "ClearNewTransaction=True", "PayeesWindowLeft=-20", "StandardCheckMemoTop=12",
                           "MainWindowWidth=-999999999", "WalletCheckDateLeft=342", "MemoColumnIndex2=5"}) {
    EXPECT_TRUE(HasLine(line)) << line;
  }

  // Every option that is checked below gets another value first, so the saved one can come only
  // from the file.
  Preferences::DebitColor = QColor(0x80, 0x00, 0x00);
  Preferences::BackupFolder.clear();
  Preferences::RegisterTxRangeStartDate = Date::None();
  Preferences::ClearNewTransaction = false;
  Preferences::PayeesWindow = {};
  Preferences::StandardCheck = Preferences::DefaultStandardCheck;
  Preferences::LoadOptions();
  EXPECT_EQ(Preferences::DebitColor, QColor(0xAB, 0xCD, 0xEF));
  EXPECT_EQ(Preferences::BackupFolder, " /home/me/a=b ");
  EXPECT_EQ(Preferences::RegisterTxRangeStartDate, Date(2016, 3, 9));
  EXPECT_TRUE(Preferences::ClearNewTransaction);
  EXPECT_EQ(Preferences::PayeesWindow.Height, 480);
  EXPECT_TRUE(Preferences::PayeesWindow.Maximized);
  EXPECT_EQ(Preferences::StandardCheck.MemoTop, 12);

  Preferences::DebitColor = QColor(0x80, 0x00, 0x00);
  Preferences::RegisterTxRangeStartDate = Date::None();
  Preferences::ClearNewTransaction = false;
  Preferences::PayeesWindow = {};
  Preferences::StandardCheck = Preferences::DefaultStandardCheck;
}

TEST_F(PreferencesFile, SkipsWhatDoesNotFit) {
  // A bad line is skipped and the rest still loads. Of two good lines for TextSize the later one
  // wins, and "textsize" in small letters doesn't count as that name. "fAlSe" is accepted in any
  // case, while a color name, a word for a date and positions out of range leave the defaults.
  Write(
      "no mark\nUnknown=1\nPrintFontSize=big\nTextSize=1\nTextSize=2\ntextsize=0\nCreditColor=green\n"
      "BankExpanded=fAlSe\nBudgetTxRangeEndDate=soon\nMainWindowLeft=99999999999\nMainWindowTop=-40000\n");
  Preferences::LoadOptions();
  EXPECT_EQ(Preferences::PrintFontSize, 9);
  EXPECT_EQ(Preferences::TextSize, 2);
  EXPECT_EQ(Preferences::CreditColor, QColor(0x00, 0x80, 0x00));
  EXPECT_FALSE(Preferences::BankExpanded);
  EXPECT_TRUE(Preferences::BudgetTxRangeEndDate.IsNone());
  EXPECT_EQ(Preferences::MainWindow.Left, Preferences::Unset);
  EXPECT_EQ(Preferences::MainWindow.Top, Preferences::Unset);
  Preferences::TextSize = 0;
  Preferences::BankExpanded = true;
}

TEST_F(PreferencesFile, RemembersTheOpenDataFileButNotTheDemoFile) {
  App().MainDatabase = Make<Data::Database>();
  App().LastFile() = "/home/me/Household.qmd";
  App().NoteFile();
  // The demo file is recognized whatever the case of its name and ending. Noting it must leave the
  // earlier entry in the file, which is what loading finds after LastFile was emptied.
  App().LastFile() = "/home/me/demo database.QMD";
  App().NoteFile();
  App().MainDatabase = nullptr;
  App().LastFile().clear();
  Preferences::LoadOptions();
  EXPECT_EQ(App().LastFile(), "/home/me/Household.qmd");
}

TEST_F(PreferencesFile, TellsWhenItCantBeWritten) {
  QFile::remove(Path());
  // Opening a folder for writing fails for any user, even one whom file permissions wouldn't stop.
  QDir().mkdir(Path());  // a folder in its place
  try {
    Preferences::SaveOptions();
    FAIL();
  } catch (const FileException& exception) {
    EXPECT_EQ(exception.Message, "Error writing preferences file");
    EXPECT_NE(exception.ErrorNumber, 0);
  }
  // The path must be free again for the other tests that write the file.
  QDir().rmdir(Path());
}

TEST(Preferences, WindowsComeBackWhereTheyStood) {
  Preferences::WindowBounds bounds;
  auto first = Make<PlainWindow>();
  bounds.ApplyTo(*first);
  EXPECT_EQ(first->Width(), 300);
  first->Show();
  first->SetBounds({40, 50, 500, 400});
  bounds.KeepFrom(*first);
  // While the window is maximized, only that state is taken over. The bounds from before must be
  // kept, or Restore would have nothing to go back to in the second window.
  first->Maximize();
  bounds.KeepFrom(*first);
  first->Close();

  auto second = Make<PlainWindow>();
  bounds.ApplyTo(*second);
  EXPECT_TRUE(second->IsMaximized());
  second->Show();
  second->Restore();
  EXPECT_EQ(second->Bounds(), (Place{40, 50, 500, 400}));
  second->Close();
}

TEST(Preferences, AWindowWhoseScreenIsGoneComesBackInItsSizeOnAnother) {
  // The window lies to the right of the screen, above it, and to the left. In the last case -480
  // and a width of 500 leave a strip of 20 pixels, which isn't enough to count as visible.
  for (const auto& [left, top] : {std::pair(5000, 300), std::pair(100, -400), std::pair(-480, 100)}) {
    auto window = Make<Form>([](Form& form) { form.SetPlacement(Window::CentredOnScreen); });
    Preferences::WindowBounds{left, top, 500, 350}.ApplyTo(*window);
    window->Show();
    EXPECT_EQ(window->Width(), 500);
    EXPECT_EQ(window->Height(), 350);
    const QRect screen = window->Widget()->screen()->geometry();
    EXPECT_TRUE(screen.contains(window->Widget()->geometry())) << left << ", " << top;
    window->Close();
  }
}

TEST(Preferences, AWindowFromALargerScreenFitsTheFreeArea) {
  const QRect room = QGuiApplication::primaryScreen()->availableGeometry();
  // The first window is larger than the free area and must shrink. The others fit but stick out,
  // the second past 1100 on both axes and the third by 100 on the left, so on a screen too small
  // for that place they move and keep their size.
  const struct {
    Preferences::WindowBounds Stored;
    int64_t Width, Height;
  } cases[] = {{{200, 100, 5000, 3000}, room.width(), room.height() - 32},
               {{600, 700, 500, 400}, 500, 400},
               {{-100, 100, 500, 400}, 500, 400}};
  for (const auto& [stored, width, height] : cases) {
    SCOPED_TRACE(stored.Left);
    auto window = Make<Form>();
    stored.ApplyTo(*window);
    window->Show();
    EXPECT_TRUE(room.contains(window->Widget()->geometry()));
    EXPECT_EQ(window->Width(), width);
    EXPECT_EQ(window->Height(), height);
    window->Close();
  }
}
