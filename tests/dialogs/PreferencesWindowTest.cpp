/*
 * Works the preferences window by click and key, and compares what it shows with the global values
 * in Preferences and with what LoadOptions reads back. A choice reaches those values with OK,
 * while Cancel drops it. They outlive a test, so the tests that change them put them back at the
 * end.
 */
#include <gtest/gtest.h>

#include <QColorDialog>
#include <QDir>

#include "data/Folders.h"
#include "dialogs/PreferencesWindow.h"
#include "prefs/Preferences.h"
#include "support/Drive.h"
#include "support/Errors.h"

namespace {

Ref<PreferencesWindow> Opened() {
  auto window = Make<PreferencesWindow>();
  window->Show();
  return window;
}

void ChooseRed(Control* swatch) {
  Drive::WhenDialog([](QDialog& dialog) {
    dynamic_cast<QColorDialog&>(dialog).setCurrentColor(Qt::red);
    dialog.accept();
  });
  Drive::Click(swatch);
}

TEST(Options, ChangeOnlyWithOK) {
  const QColor before = Preferences::DebitColor;
  auto window = Opened();
  ChooseRed(window->DebitColorRect);
  EXPECT_EQ(window->DebitColorRect->FillColor(), QColor(Qt::red));
  Drive::Click(window->OKCancelButtonsContainer1->CancelButton);
  EXPECT_EQ(window->ButtonResult, ButtonResultWindow::Cancelled);
  EXPECT_EQ(Preferences::DebitColor, before);

  window = Opened();
  ChooseRed(window->DebitColorRect);
  Drive::Click(window->LargeRadio);
  Drive::Click(window->ClearNewTransactionCheck);
  Drive::Click(window->OKCancelButtonsContainer1->OKButton);
  EXPECT_EQ(window->ButtonResult, ButtonResultWindow::Saved);

  // The next start has them too.
  Preferences::DebitColor = before;
  // 5 is not the saved 1, so the 1 expected below has to come from LoadOptions.
  Preferences::TextSize = 5;
  Preferences::ClearNewTransaction = false;
  Preferences::LoadOptions();
  EXPECT_EQ(Preferences::DebitColor, QColor(Qt::red));
  EXPECT_EQ(Preferences::TextSize, 1);
  EXPECT_TRUE(Preferences::ClearNewTransaction);
  EXPECT_FALSE(Preferences::UseTransactionForm);

  Preferences::DebitColor = before;
  Preferences::TextSize = 0;
  Preferences::ClearNewTransaction = false;
}

TEST(Options, HoldNobodyWhenTheyCannotBeWritten) {
  const QString file = Data::GetAppDataFolder().Child("Tallywicke Prefs").AbsolutePath();
  QFile::remove(file);
  // A folder can't be written to as a file, so the save fails. The error is reported, but the
  // window still closes as Saved.
  QDir().mkdir(file);  // a folder in its place
  Errors errors;
  const auto window = Opened();
  Drive::Click(window->OKCancelButtonsContainer1->OKButton);
  EXPECT_EQ(errors.Take(), "Error writing preferences file");
  EXPECT_TRUE(window->IsClosed());
  EXPECT_EQ(window->ButtonResult, ButtonResultWindow::Saved);
  QDir().rmdir(file);
}

TEST(Options, TakeAnyPrintFontSizeThatFitsOnPaper) {
  // Text that is no number and numbers below 1 give 1, a fraction is cut (12.9 gives 12), and 1010
  // stops at 72.
  const std::pair<const char*, int64_t> sizes[] = {{"abc", 1},   {"0", 1},   {"-3", 1},
                                                   {"12.9", 12}, {"15", 15}, {"1010", 72}};
  for (const auto& [text, size] : sizes) {
    const auto window = Opened();
    window->PrintFontSizeCombo->SetText(text);
    Drive::Press(Qt::Key_Return);
    EXPECT_EQ(Preferences::PrintFontSize, size) << text;
    // A second window has to show the corrected number, not the text that was typed.
    const auto again = Opened();
    EXPECT_EQ(again->PrintFontSizeCombo->Text(), QString::number(size));
    again->Close();
  }
  Preferences::PrintFontSize = 9;
}

}  // namespace
