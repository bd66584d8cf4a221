#include <gtest/gtest.h>

#include "data/Backup.h"
#include "data/DataFile.h"
#include "data/Folders.h"
#include "prefs/Preferences.h"
#include "support/DataFile.h"
#include "support/Drive.h"
#include "support/Errors.h"
#include "support/FullDisk.h"
#include "support/SecondProcess.h"

namespace {

void SetNotes(Data::Database& database, const QString& notes) {
  database.SQLExecuteSafe("UPDATE BrivaneQuillmarsh SET Notes = ?", {notes});
}

QString Notes(const FolderItem& file) {
  const Ref<Data::Database> database = Make<Data::Database>();
  database->DatabaseFile = file;
  database->Connect();
  return database->SQLSelectSafe("SELECT Notes FROM BrivaneQuillmarsh")->FieldAt(0).Text();
}

QStringList Names(const FolderItem& folder) {
  QStringList names;
  for (const FolderItem& child : folder.Children()) names.append(child.Name());
  return names;
}

}  // namespace

TEST(Backup, EachQuitMakesACopyThreeADay) {
  DataFile file;
  const QString day = Date().SqlText();
  Preferences::BackupFolder = "/gone";  // the default folder takes its place
  for (const QString notes : {"first", "second", "third", "fourth"}) {
    SetNotes(*file, notes);
    Data::MakeAutomatedBackup(App().MainDatabase);
  }
  const FolderItem folder = Data::GetDefaultBackupFolder();
  EXPECT_EQ(Names(folder), QStringList({"Household " + day + " (2).qmb", "Household " + day + " (3).qmb",
                                        "Household " + day + ".qmb"}));
  EXPECT_EQ(Notes(folder.Child("Household " + day + ".qmb")), "first");
  EXPECT_FALSE(QFile::permissions(folder.AbsolutePath()) & (QFile::ReadGroup | QFile::ReadOther));
  EXPECT_EQ(Notes(folder.Child("Household " + day + " (3).qmb")), "fourth");
  {
    Errors errors;
    const FullDisk disk(1000);
    Data::MakeAutomatedBackup(App().MainDatabase);
    EXPECT_EQ(errors.Messages.size(), 1);
  }

  const FolderItem chosen = file.Folder.Child("chosen");
  FolderItem(chosen).CreateFolder();
  Preferences::BackupFolder = chosen.AbsolutePath();
  App().LastFile() = "/somewhere/demo database.qmd";
  Data::MakeAutomatedBackup(App().MainDatabase);
  EXPECT_EQ(Names(chosen), QStringList());
  App().LastFile() = "/somewhere/Family.qmd";  // saved under another name since it was opened
  Data::MakeAutomatedBackup(App().MainDatabase);
  EXPECT_EQ(Names(chosen), QStringList("Family " + day + ".qmb"));
  Preferences::BackupFolder.clear();
}

TEST(Backup, InASharedFolderNobodysLinkLeadsItOverAnotherFile) {
  DataFile file;
  const FolderItem shared = file.Folder.Child("shared"), diary = file.Folder.Child("diary.txt");
  FolderItem(shared).CreateFolder();
  QFile other(diary.AbsolutePath());
  ASSERT_TRUE(other.open(QIODevice::WriteOnly));
  Preferences::BackupFolder = shared.AbsolutePath();
  for (int64_t number = 1; number <= 3; ++number)
    ASSERT_TRUE(other.link(shared.Child(Data::BackupName(*file, number)).AbsolutePath()));
  Data::MakeAutomatedBackup(App().MainDatabase);
  Preferences::BackupFolder.clear();
  EXPECT_EQ(diary.Length(), 0);
  EXPECT_EQ(Notes(shared.Child(Data::BackupName(*file, 3))), "");
}

TEST(Backup, IsRestoredUnderTheNameOfItsFile) {
  DataFile file;
  const FolderItem backup = file.Folder.Child("Copy.qmb");
  const FolderItem target = Data::GetDataFolder().Child("Household.qmd");
  const auto restore = [&](std::initializer_list<const char*> answers) {
    App().MainDatabase->Close();
    for (const char* answer : answers) Drive::WhenMessage(answer);
    App().MainDatabase = Data::OpenDatabaseFile(backup.AbsolutePath(), false);
  };
  SetNotes(*file, "old");
  Data::MakeBackup(*file, backup);
  restore({"OK", "OK"});
  ASSERT_TRUE(App().MainDatabase);
  EXPECT_EQ(App().LastFile(), target.AbsolutePath());
  EXPECT_EQ(Notes(target), "old");

  SetNotes(*file, "newer");
  Data::CopyRemoteFileBack(*file);
  restore({"OK", "No"});
  EXPECT_FALSE(App().MainDatabase);
  EXPECT_EQ(Notes(target), "newer");
  {
    SecondProcess reader("reader", {target.AbsolutePath()});
    ASSERT_TRUE(reader.WaitForOutput("open"));
    for (const char* answer : {"OK", "Yes", "OK"}) Drive::WhenMessage(answer);
    EXPECT_FALSE(Data::OpenDatabaseFile(backup.AbsolutePath(), false));
    EXPECT_EQ(Notes(target), "newer");
  }
  App().MainDatabase = Data::OpenDatabaseFile(target.AbsolutePath());
  const FolderItem kept = file.Folder.Child("kept");
  FolderItem(kept).CreateFolder();
  Preferences::BackupFolder = kept.AbsolutePath();
  restore({"OK", "Yes", "OK"});
  Preferences::BackupFolder.clear();
  EXPECT_EQ(Notes(target), "old");
  EXPECT_EQ(Names(target.Parent()), QStringList("Household.qmd"));
  ASSERT_EQ(kept.Children().size(), 1);
  EXPECT_EQ(Notes(kept.Children().front()), "newer");

  // A copy that was never named by a backup keeps its own name.
  file->SQLExecuteSafe("UPDATE BrivaneQuillmarsh SET OriginalFilename = ''");
  file->DatabaseFile.CopyTo(backup);
  restore({"OK", "OK"});
  EXPECT_EQ(App().LastFile(), target.Parent().Child("Copy.qmd").AbsolutePath());
}
