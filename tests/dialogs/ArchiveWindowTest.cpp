/*
 * Pushes the archive window's OK over a sample data file and checks both sides: the archive
 * written to disk and what stays in the open file. A test hands one helper a file name and the
 * answers to the messages that follow, then looks at the transactions, the balances and the
 * folder. The same window serves repeated attempts, since a refused name leaves it open.
 */
#include "app/App.h"
#include "data/Balances.h"
#include "dialogs/ArchiveWindow.h"
#include "register/RegisterPage.h"
#include "support/Program.h"

#include <QFileDialog>

namespace {

class ArchiveWindowTest : public testing::Test {
 protected:
  void SetUp() override {
    program.Choose("Checking");
    // The year 16 means 2016, as the suggested name with 2016-03-07 shows.
    window->DateField->SetDateValue(Date(16, 3, 7));
    window->Show();
  }

  // OK, this name in the file dialog ("" cancels it), and the answers to the messages that follow.
  void Archive(const QString& name, const QStringList& answers = {}) {
    Drive::WhenDialog([this, name, answers](QDialog& dialog) {
      for (const QString& answer : answers) Drive::WhenMessage(answer);
      auto& files = dynamic_cast<QFileDialog&>(dialog);
      suggested = files.selectedFiles().value(0);
      if (name.isEmpty()) return files.reject();
      files.setDirectory(file.Folder.AbsolutePath());
      files.findChild<QLineEdit*>()->setText(name);
      // QFileDialog has accept() as protected. Through QDialog& it is public, and the virtual call
      // still ends in the file dialog's own.
      static_cast<QDialog&>(files).accept();
    });
    window->OKCancelButtonsContainer1->OKButton->Push();
  }
  int64_t Transactions() { return file->SQLSelectSafe("SELECT ID FROM Transactions")->RecordCount(); }

  Program program;
  DataFile& file = program.File;
  Ref<ArchiveWindow> window = Make<ArchiveWindow>();
  QString suggested;
};

}  // namespace

TEST_F(ArchiveWindowTest, StartsAtTheEndOfLastMonth) {
  const Date date = Make<ArchiveWindow>()->DateField->SafeDateValue();
  Date next = date;
  // One day past the end rolls over into the next month (31 becomes the 1st), so no day but a
  // month's last one passes.
  next.SetDay(date.Day() + 1);
  EXPECT_EQ(next.Day(), 1);
  EXPECT_EQ(next.Month(), Date().Month());
  Archive("");
  EXPECT_EQ(FolderItem::FromPath(suggested).Name(), "Household Archive 2016-03-07.qmd");
  EXPECT_TRUE(window->IsClosed());
}

TEST_F(ArchiveWindowTest, AsksBeforeItReplacesAFileAndNeverTheOpenOne) {
  QFile older(file.Folder.Child("Old years.qmd").AbsolutePath());
  ASSERT_TRUE(older.open(QIODevice::WriteOnly) && older.write("old"));
  older.close();
  QFile::link(file.File.AbsolutePath(), file.Folder.Child("Link.qmd").AbsolutePath());
  // The link leads to the open file under another name, so comparing paths alone wouldn't find it
  // out.
  for (const char* name : {"Household", "Link"}) {
    Archive(name, {"Yes", "OK"});
    EXPECT_EQ(Drive::LastMessage(),
              "The archive can't take the place of the open data file. Please choose another name.");
  }
  EXPECT_EQ(Transactions(), 7);
  EXPECT_EQ(older.size(), 3);

  const Data::Balances balances = Data::GetAllAccountBalances(*file);
  Archive("Old years", {"Yes"});
  EXPECT_TRUE(window->IsClosed());
  EXPECT_GT(older.size(), 3);
  EXPECT_EQ(Transactions(), 3);
  EXPECT_EQ(Data::GetAllAccountBalances(*file), balances);
  EXPECT_EQ(program.Window->RegisterView->RegisterList->ListCount(), 1) << "what is archived left the register";
}

TEST_F(ArchiveWindowTest, KeepsTheTransactionsWhenAsked) {
  window->KeepRadio->SetValue(true);
  Archive("Copy");
  EXPECT_TRUE(file.Folder.Child("Copy.qmd").Exists());
  EXPECT_EQ(Transactions(), 7);
}
