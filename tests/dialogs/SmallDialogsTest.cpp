/*
 * Drives several small windows (password, notes, column order, date range, error report) by keys
 * and clicks, and checks what each leaves behind in the data file, the preferences or the caller's
 * variables. Where a step brings up a message or a modal window, its answer is queued before the
 * key or click that causes it. A refused entry has to leave the window open, so that the same
 * window can be tried again.
 */
#include <gtest/gtest.h>

#include "app/App.h"
#include "base/TextStream.h"
#include "data/Folders.h"
#include "dialogs/ChangePasswordWindow.h"
#include "dialogs/DateRangeWindow.h"
#include "dialogs/ErrorReportWindow.h"
#include "dialogs/ErrorWindow.h"
#include "dialogs/NotesWindow.h"
#include "framework/Dialogs.h"
#include "prefs/Preferences.h"
#include "register/ColumnOrderWindow.h"
#include "support/DataFile.h"
#include "support/Drive.h"
#include "support/Errors.h"

namespace {

TEST(ChangePassword, TakesEffectOnlyWhenTypedTwice) {
  DataFile file;
  const auto window = Make<ChangePasswordWindow>();
  window->Show();
  Drive::Type("two words");
  Drive::Press(Qt::Key_Tab);
  // It differs from the first entry in one capital, so the comparison has to mind case.
  Drive::Type("Two words");
  Drive::WhenMessage("OK");
  Drive::Press(Qt::Key_Return);
  EXPECT_EQ(Drive::LastMessage(), "Both passwords do not match, please retype them.");
  EXPECT_EQ(window->NewField->Text(), "");
  EXPECT_TRUE(window->NewField->HasFocus());
  EXPECT_EQ(file->EncryptionKey, "");

  // Counted before the change, to notice a copy left behind in the database's folder afterwards.
  const size_t files = file->DatabaseFile.Parent().Children().size();
  // Blanks at both ends and both kinds of quotes: the password must be neither trimmed nor broken
  // by quoting on its way into the database.
  const QString password = " it's \"mine\" ";
  Drive::Type(password);
  Drive::Press(Qt::Key_Tab);
  Drive::Type(password);
  Drive::WhenMessage("OK");
  Drive::Press(Qt::Key_Return);
  EXPECT_TRUE(Drive::LastMessage().startsWith("Your password has been successfully changed"));
  EXPECT_TRUE(window->IsClosed());
  EXPECT_EQ(file->GetAccountBalance(file.Checking), Currency(2895.65));  // the open file goes on

  // Opens a file through a new connection, so that the key already held by the open one can't
  // help.
  const auto opens = [](const FolderItem& place, const QString& key) {
    const auto other = Make<SqlDatabase>();
    other->DatabaseFile = place;
    other->EncryptionKey = key;
    return other->Connect();
  };
  // Both the database in use and the user's own file must refuse an empty key and take the new
  // one.
  for (const FolderItem& place : {file->DatabaseFile, file.File}) {
    EXPECT_FALSE(opens(place, ""));
    EXPECT_TRUE(opens(place, password));
  }
  EXPECT_EQ(file->DatabaseFile.Parent().Children().size(), files) << "The copy that got the password is gone";

  // A file that can't be saved keeps its password, and nobody is told of another one.
  const QString path = std::exchange(file->UserFile, "/nowhere/Household.qmd");
  const auto clearing = Make<ChangePasswordWindow>();
  clearing->Show();
  Drive::WhenMessage("OK");
  // Both fields are still empty, which asks for the password to be cleared.
  Drive::Press(Qt::Key_Return);
  EXPECT_TRUE(Drive::LastMessage().startsWith("The folder of 'Household.qmd' isn't there."));
  EXPECT_FALSE(clearing->IsClosed());
  EXPECT_EQ(file->EncryptionKey, password);
  // With the path back, the same window succeeds without anything being typed again.
  file->UserFile = path;
  Drive::WhenMessage("OK");
  Drive::Press(Qt::Key_Return);
  EXPECT_EQ(Drive::LastMessage(), "Your password has been successfully cleared.");
  EXPECT_TRUE(opens(file.File, ""));
}

TEST(Notes, AreKeptInTheFile) {
  DataFile file;
  {
    const auto window = Make<NotesWindow>();
    window->Show();
    Drive::Type("Call the bank");
    {
      Errors errors;
      // The trigger makes each update of that table fail, so the notes can't be stored and the
      // window has to stay open with the text. Once it is dropped, the same Close works.
      file->SQLExecuteSafe(
          "CREATE TEMP TRIGGER Full BEFORE UPDATE ON BrivaneQuillmarsh BEGIN SELECT RAISE(ABORT, 'disk full'); END");
      window->Close();
      EXPECT_FALSE(window->IsClosed());
      file->SQLExecuteSafe("DROP TRIGGER Full");
    }
    window->Close();
  }
  file.SaveAndReopen();
  const auto window = Make<NotesWindow>();
  EXPECT_EQ(window->NotesField->Text(), "Call the bank");
}

TEST(ColumnOrder, MovesTheAmountWithItsTwoColumns) {
  Preferences::Columns = Preferences::DefaultColumns;
  const auto window = Make<ColumnOrderWindow>();
  window->Show();
  window->ColumnList->SetListIndex(3);
  // Three clicks take row 3 to row 0; the fourth has nowhere to go and must change nothing.
  for (int i = 0; i < 4; ++i) Drive::Click(window->UpButton);  // once more than there is room
  EXPECT_EQ(window->ColumnList->Cell(0, 0), "Amount");
  Drive::Click(window->OKCancelButtonsContainer1->OKButton);
  EXPECT_EQ(window->ButtonResult, 0);
  // Back to the defaults in memory, so that the order checked below comes from what was saved.
  Preferences::Columns = Preferences::DefaultColumns;
  Preferences::LoadOptions();
  // One row in the list stands for two columns: Debit and Credit take 0 and 1, which pushes Date
  // to 2. The sort column is a position too, so it becomes 2 as well.
  EXPECT_EQ(Preferences::Columns.Debit, 0);
  EXPECT_EQ(Preferences::Columns.Credit, 1);
  EXPECT_EQ(Preferences::Columns.Date, 2);
  EXPECT_EQ(Preferences::RegisterSortColumn, 2);

  Preferences::Columns = Preferences::DefaultColumns;
  Preferences::RegisterSortColumn = 0;
}

TEST(DateRange, EndsOnOrAfterItsStart) {
  Date start(2016, 1, 31), end(2016, 1, 31);
  Drive::WhenModal<DateRangeWindow>([](DateRangeWindow& window) {
    // The start is now February 15 and the end still January 31, so OK is refused. With the end on
    // the same day as the start, it is taken.
    window.StartDate->SetDateValue(Date(2016, 2, 15));
    Drive::WhenMessage("OK");
    Drive::Click(window.OKCancelButtonsContainer1->OKButton);
    EXPECT_FALSE(window.IsClosed());
    window.EndDate->SetDateValue(Date(16, 2, 15));
    Drive::Click(window.OKCancelButtonsContainer1->OKButton);
  });
  EXPECT_TRUE(UI::OpenDateRangeWindow(start, end));
  EXPECT_EQ(start.SqlText(), "2016-02-15");
  EXPECT_EQ(end.SqlText(), "2016-02-15");
}

TEST(ErrorWindow, ShowsTheLogWithoutPasswords) {
  const auto log = TextOutputStream::Create(Data::GetLogFolder().Child("ofxlog.txt"));
  // The text after a password tag is dropped up to the line end or the closing tag, while the
  // user's name stays. The zero byte at the end must not reach the report either.
  log->Write("<USERID>anna<USERPASS>secret\n<newuserpass>other</newuserpass>" + QByteArray(1, '\0'));
  log->Close();

  const auto window = Make<ErrorWindow>("No answer (3)", "Stack:  Ofx.PayBill");
  window->Show();
  Drive::WhenModal<ErrorReportWindow>([](ErrorReportWindow& report) {
    EXPECT_EQ(report.ErrorReportField->Text(),
              "Stack:  Ofx.PayBill<USERID>anna<USERPASS>\n<newuserpass></newuserpass>");
    Drive::Click(report.CopyButton);
    EXPECT_EQ(ClipboardText(), report.ErrorReportField->Text());
    Drive::Press(Qt::Key_Escape);
  });
  Drive::Click(window->ErrorReportButton);
  Data::GetLogFolder().Child("ofxlog.txt").Delete();
  Drive::Press(Qt::Key_Return);
  EXPECT_TRUE(window->IsClosed());
}

}  // namespace
