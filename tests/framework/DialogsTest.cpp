/*
 * Checks message boxes, file, folder and colour dialogs, and the clipboard functions. The dialogs
 * block until they are answered, so a test first leaves an answer with Drive and then makes the
 * call; the answer runs while the dialog is open. File tests work in a temporary folder of their
 * own, which goes away with the fixture.
 */
#include "framework/Dialogs.h"

#include <gtest/gtest.h>

#include <QAbstractButton>
#include <QAbstractItemView>
#include <QColorDialog>
#include <QFileDialog>
#include <QMessageBox>
#include <QTemporaryDir>
#include <QTest>

#include "support/Drive.h"

namespace {

// Enters a name as a user would and confirms it with Return. The edit is found by its object name
// inside Qt's own file dialog. Events are settled first, so that the focus has arrived before the
// key is sent.
void TypeName(QFileDialog& dialog, const QString& name) {
  auto* edit = dialog.findChild<QLineEdit*>("fileNameEdit");
  dialog.activateWindow();
  edit->setFocus();
  Drive::Settle();
  edit->setText(name);
  QTest::keyClick(edit, Qt::Key_Return);
}

// Creates an empty file, which is enough for tests that look at names. ASSERT_TRUE needs a
// function returning void and leaves just this one.
void WriteFile(const QString& path) {
  QFile file(path);
  ASSERT_TRUE(file.open(QIODevice::WriteOnly));
}

class FileDialogs : public testing::Test {
 protected:
  QTemporaryDir mFolder;
  FolderItem Folder() { return FolderItem::FromPath(mFolder.path()); }
};

}  // namespace

TEST(MessageBox, ShowsPlainText) {
  Drive::WhenMessage("OK");
  MessageBox("<b>5 & 6</b>\nsecond line");
  EXPECT_EQ(Drive::LastMessage(), "<b>5 & 6</b>\nsecond line");
}

TEST(MessageBox, ReturnSaysYesEscapeAndCloseSayNo) {
  Drive::WhenDialog([](QDialog& dialog) { QTest::keyClick(&dialog, Qt::Key_Return); });
  EXPECT_TRUE(AskYesNo("Go on?", "Question"));
  Drive::WhenDialog([](QDialog& dialog) { QTest::keyClick(&dialog, Qt::Key_Escape); });
  EXPECT_FALSE(AskYesNo("Go on?", "Question"));
  Drive::WhenDialog([](QDialog& dialog) { dialog.close(); });
  EXPECT_FALSE(AskYesNo("Go on?", "Question"));
  Drive::WhenDialog([](QDialog& dialog) { QTest::keyClick(&dialog, Qt::Key_Return); });
  // With the warning icon Return means no, so a hasty key press loses nothing.
  EXPECT_FALSE(AskYesNo("Lose it?", "Question", MessageIcon::Warning));

  MessageDialog dialog{"Nine digits are usual", "Routing Number", "Keep", "Change"};
  Drive::WhenMessage("Keep");
  EXPECT_TRUE(dialog.ShowModalWithin(nullptr));
  Drive::WhenMessage("Change");
  EXPECT_FALSE(dialog.ShowModalWithin(nullptr));
  // Escape gives the same result as the second button, "Change".
  Drive::WhenDialog([](QDialog& box) { QTest::keyClick(&box, Qt::Key_Escape); });
  EXPECT_FALSE(dialog.ShowModalWithin(nullptr));
}

TEST_F(FileDialogs, OpenOffersTheFilesOfTheFilter) {
  for (const char* name : {"a.ofx", "B.QFX", "c.txt"}) WriteFile(mFolder.filePath(name));
  OpenDialog open;
  open.InitialDirectory = Folder();
  open.Title = "Open File";
  open.Filter = {{"OFX/QFX", "ofx;qfx"}};
  Drive::WhenDialog([this](QDialog& dialog) {
    auto& files = dynamic_cast<QFileDialog&>(dialog);
    EXPECT_EQ(files.directory().path(), mFolder.path());
    auto* list = files.findChild<QAbstractItemView*>("listView");
    // The dialog reads the folder in the background, so the count is waited for. The filter lets
    // a.ofx and B.QFX through, whatever their case, and hides c.txt.
    EXPECT_TRUE(Drive::WaitFor([&] { return list->model()->rowCount(list->rootIndex()) == 2; }));
    TypeName(files, "B.QFX");
  });
  EXPECT_EQ(open.ShowModal().AbsolutePath(), mFolder.filePath("B.QFX"));

  Drive::WhenDialog([](QDialog& dialog) { dialog.reject(); });
  EXPECT_TRUE(open.ShowModal().IsNone());
}

TEST_F(FileDialogs, SaveAddsTheExtensionAndAsksBeforeItReplacesAFile) {
  WriteFile(mFolder.filePath("old.qif"));
  SaveAsDialog save;
  save.InitialDirectory = Folder();
  save.Filter = {{"QIF", "qif"}};
  Drive::WhenDialog([](QDialog& dialog) {
    auto& files = dynamic_cast<QFileDialog&>(dialog);
    // Arranged before the name is typed, because the question already appears during the Return
    // that TypeName sends.
    Drive::WhenMessage("No");
    TypeName(files, "old");
    EXPECT_EQ(Drive::LastMessage(), "A file named 'old.qif' already exists. Do you want to replace it?");
    EXPECT_TRUE(files.isVisible());
    // The dialog stayed open after "No" and takes a second name. Its ".2016" must not pass for an
    // extension, so ".qif" is still added.
    TypeName(files, "before 1.5.2016");
  });
  EXPECT_EQ(save.ShowModal().AbsolutePath(), mFolder.filePath("before 1.5.2016.qif"));
}

TEST_F(FileDialogs, ChoosesFoldersAndColours) {
  ASSERT_TRUE(QDir(mFolder.path()).mkdir("inner"));
  Drive::WhenDialog([](QDialog& dialog) { TypeName(dynamic_cast<QFileDialog&>(dialog), "inner"); });
  EXPECT_EQ(ChooseFolder("Select Folder", "Select", Folder()).AbsolutePath(), mFolder.filePath("inner"));

  Drive::WhenDialog([](QDialog& dialog) {
    dynamic_cast<QColorDialog&>(dialog).setCurrentColor(Qt::red);
    dialog.accept();
  });
  EXPECT_EQ(ChooseColor(Qt::blue, "Colour"), QColor(Qt::red));
  Drive::WhenDialog([](QDialog& dialog) { dialog.reject(); });
  // Cancelling gives no colour at all, not the blue it started with, so a caller can tell the two
  // apart.
  EXPECT_EQ(ChooseColor(Qt::blue, "Colour"), std::nullopt);
}

TEST(Clipboard, TakesEveryText) {
  SetClipboardText("a\nb");
  EXPECT_EQ(ClipboardText(), "a\nb");
  // An empty text must replace the earlier one and not leave "a\nb" behind.
  SetClipboardText("");
  EXPECT_EQ(ClipboardText(), "");
}
