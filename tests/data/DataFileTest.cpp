#include <gtest/gtest.h>

#include "base/SqlStatement.h"
#include "data/Backup.h"
#include "data/DataFile.h"
#include "data/Folders.h"
#include "data/ReminderSchedule.h"
#include "data/Schema.h"
#include "data/WorkingCopy.h"
#include "prefs/Preferences.h"
#include "support/DataFile.h"
#include "support/Drive.h"
#include "support/Errors.h"
#include "support/FullDisk.h"
#include "support/NetworkDrive.h"
#include "support/SecondProcess.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

namespace {

QByteArray Contents(const FolderItem& item) {
  QFile file(item.AbsolutePath());
  return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

void Write(const FolderItem& item, const QByteArray& contents) {
  QFile file(item.AbsolutePath());
  ASSERT_TRUE(file.open(QIODevice::WriteOnly) && file.write(contents) == contents.size());
}

QString Notes(Data::Database& database) {
  return database.SQLSelectSafe("SELECT Notes FROM BrivaneQuillmarsh")->FieldAt(0).Text();
}

QString OriginalName(Data::Database& database) {
  return database.SQLSelectSafe("SELECT OriginalFilename FROM BrivaneQuillmarsh")->FieldAt(0).Text();
}

void SetNotes(Data::Database& database, const QString& notes) {
  database.SQLExecuteSafe("UPDATE BrivaneQuillmarsh SET Notes = ?", {notes});
}

// A connection to the user's file itself, as other programs make one.
Ref<Data::Database> InPlace(const FolderItem& file, const QString& key = {}) {
  const Ref<Data::Database> database = Make<Data::Database>();
  database->DatabaseFile = file;
  database->EncryptionKey = key;
  return database->Connect() ? database : nullptr;
}

void ForgetTime(const FolderItem& item) {
  const timespec times[] = {{0, 0}, {0, 0}};
  ASSERT_EQ(utimensat(AT_FDCWD, qUtf8Printable(item.AbsolutePath()), times, 0), 0);
}

int64_t FilesIn(const FolderItem& folder) {
  return static_cast<int64_t>(folder.Children().size());
}

// The backup folder, empty at first.
class Backups {
  QTemporaryDir mFolder;

 public:
  Backups() { Preferences::BackupFolder = mFolder.path(); }
  ~Backups() { Preferences::BackupFolder.clear(); }
  std::vector<FolderItem> Files() const { return FolderItem::FromPath(mFolder.path()).Children(); }
};

// Saves for ever: the notes count the saves, and a long text makes each of them last.
const SecondProcess::Program Saver("saver", [](const QStringList& arguments) {
  const Ref<Data::Database> database = Data::OpenDatabaseFile(arguments[0]);
  for (int64_t count = 1;; ++count) {
    Data::Change change(*database);
    SetNotes(*database, QString::number(count));
    database->SQLExecuteSafe("UPDATE Payees SET Notes = ?", {QString::number(count).repeated(1'000'000)});
    change.Commit();
    if (!Data::CopyRemoteFileBack(*database)) return;
    puts("saved");
    fflush(stdout);
  }
});

// Writes into the file where it lies and stops in the middle.
const SecondProcess::Program Writer("writer", [](const QStringList& arguments) {
  const Ref<Data::Database> database = InPlace(FolderItem::FromPath(arguments[0]));
  database->SQLExecute("PRAGMA cache_size = 1");
  database->SQLExecute("PRAGMA cache_spill = 1");
  const Data::Change change(*database);
  database->SQLExecuteSafe("UPDATE Accounts SET InitialBalance = 0");
  database->SQLExecuteSafe("UPDATE Payees SET Notes = ?", {QString(100'000, 'x')});
  puts("written");
  fflush(stdout);
  pause();
});

// Changes the file and saves if asked to; what is written after that only a kill can end.
const SecondProcess::Program Worker("worker", [](const QStringList& arguments) {
  const Ref<Data::Database> database = Data::OpenDatabaseFile(arguments[0]);
  if (arguments[1] == "password") database->Encrypt("secret");
  if (arguments[1] == "renamed") Data::SaveAs(*database, FolderItem::FromPath(arguments[0]).Parent().Child("New.qmd"));
  if (arguments[1] != "nothing") SetNotes(*database, arguments[1]);
  if (arguments[1] == "saved") Data::CopyRemoteFileBack(*database);
  puts("done");
  fflush(stdout);
  pause();
});

const SecondProcess::Program Reader("reader", [](const QStringList& arguments) {
  const Ref<Data::Database> database = Data::OpenDatabaseFile(arguments[0]);
  puts(database ? "open" : "refused");
  fflush(stdout);
  pause();
});

}  // namespace

TEST(OpenFile, TheUsersFileChangesOnlyWhenItIsSaved) {
  DataFile file;
  const QByteArray before = Contents(file.File);
  chmod(qUtf8Printable(file.File.AbsolutePath()), 0640);
  const FolderItem copy = file->DatabaseFile;
  EXPECT_EQ(copy.Name(), "Household.qmd");
  EXPECT_EQ(OriginalName(*file), "Household.qmd");
  ASSERT_TRUE(Data::CopyRemoteFileBack(*file));
  EXPECT_EQ(Contents(file.File), before) << "nothing was entered";
  SetNotes(*file, "new");
  EXPECT_EQ(Contents(file.File), before);

  ASSERT_TRUE(Data::CopyRemoteFileBack(*file));
  EXPECT_EQ(Notes(*InPlace(file.File)), "new");
  struct stat state;
  stat(qUtf8Printable(file.File.AbsolutePath()), &state);
  EXPECT_EQ(state.st_mode & 0777, 0640u);
  EXPECT_EQ(FilesIn(file.Folder), 1);

  const FolderItem other = file.Folder.Child("Family.qmd");
  ASSERT_TRUE(Data::SaveAs(*file, other));
  EXPECT_EQ(App().LastFile(), other.AbsolutePath());
  EXPECT_EQ(OriginalName(*file), "Family.qmd") << "a crash would leave it to be restored over the old file";
  SetNotes(*file, "family");
  file.SaveAndReopen();
  EXPECT_EQ(Notes(*file), "family");
  EXPECT_EQ(Notes(*InPlace(file.File)), "new");
  EXPECT_FALSE(copy.Parent().Exists());
}

TEST(OpenFile, AFailedSaveLeavesTheUsersFile) {
  DataFile file;
  Errors errors;
  const QByteArray before = Contents(file.File);
  SetNotes(*file, QString(100'000, 'x'));
  {
    FullDisk disk(50'000);
    EXPECT_FALSE(Data::CopyRemoteFileBack(*file));
  }
  EXPECT_EQ(errors.Take(), "Error copying new file.");
  EXPECT_EQ(errors.LastPlace, "CopyRemoteFileBack");

  // Root may write everywhere, so it goes as another user, who must reach the folder.
  chmod(qUtf8Printable(QDir::tempPath() + "/.."), 0711);
  chmod(qUtf8Printable(file.Folder.AbsolutePath()), 0555);
  const uid_t user = geteuid();
  EXPECT_EQ(seteuid(user == 0 ? 65534 : user), 0);
  EXPECT_FALSE(Data::CopyRemoteFileBack(*file));
  EXPECT_EQ(seteuid(user), 0);
  EXPECT_EQ(errors.Take(), "Error copying new file.");
  EXPECT_EQ(errors.LastCode, EACCES);
  // In a folder like /tmp everybody may write, but only its owner may replace a file: the very last step fails.
  if (user == 0) {
    chmod(qUtf8Printable(file.Folder.AbsolutePath()), 01777);
    EXPECT_EQ(seteuid(65534), 0);
    EXPECT_FALSE(Data::CopyRemoteFileBack(*file));
    EXPECT_EQ(seteuid(user), 0);
    EXPECT_EQ(errors.Take(), "Error deleting old file.");
  }
  chmod(qUtf8Printable(file.Folder.AbsolutePath()), 0755);

  EXPECT_EQ(Contents(file.File), before);
  EXPECT_EQ(FilesIn(file.Folder), 1);
  EXPECT_TRUE(Data::CopyRemoteFileBack(*file));
}

TEST(OpenFile, AProgramKilledWhileItSavesLeavesAWholeFile) {
  DataFile file;
  file.SaveAndReopen();
  App().MainDatabase->Close();
  for (const int milliseconds : {0, 3, 7, 12, 18, 25}) {
    SecondProcess saver("saver", {file.File.AbsolutePath()});
    ASSERT_TRUE(saver.WaitForOutput("saved"));
    Application::Pause(milliseconds);
    saver.Kill();
    App().MainDatabase = Data::OpenDatabaseFile(file.File.AbsolutePath());
    ASSERT_TRUE(App().MainDatabase);
    EXPECT_EQ(file->SQLSelectSafe("PRAGMA integrity_check")->FieldAt(0).Text(), "ok");
    EXPECT_EQ(file->SQLSelectSafe("SELECT Notes FROM Payees LIMIT 1")->FieldAt(0).Text(),
              Notes(*file).repeated(1'000'000));
    App().MainDatabase->Close();
  }
  // Only a kill between the naming of the new file and its move into place leaves a second one: hardly ever one of six.
  EXPECT_LE(FilesIn(file.Folder), 3);
}

TEST(OpenFile, WhatACrashLeftHalfWrittenIsUndone) {
  DataFile file;
  App().MainDatabase->Close();
  const QByteArray before = Contents(file.File);
  SecondProcess writer("writer", {file.File.AbsolutePath()});
  ASSERT_TRUE(writer.WaitForOutput("written"));
  writer.Kill();
  ASSERT_NE(Contents(file.File), before);
  ASSERT_EQ(FilesIn(file.Folder), 2);

  App().MainDatabase = Data::OpenDatabaseFile(file.File.AbsolutePath());
  ASSERT_TRUE(App().MainDatabase);
  const QString balances = "SELECT SUM(InitialBalance) FROM Accounts";
  EXPECT_EQ(file->SQLSelectSafe(balances)->FieldAt(0).Double(), 8000);
  ASSERT_TRUE(Data::CopyRemoteFileBack(*file));
  EXPECT_EQ(FilesIn(file.Folder), 1);
  EXPECT_EQ(InPlace(file.File)->SQLSelectSafe(balances)->FieldAt(0).Double(), 8000);
}

// SQLite deletes the file that a journal ends with when it has played the journal back.
TEST(OpenFile, AStrangersJournalDeletesNoOtherFile) {
  DataFile file;
  const FolderItem other = file.Folder.Child("diary.txt"), journal = file.Folder.Child("Household.qmd-journal");
  Write(other, "precious");
  const QByteArray mark = QByteArray::fromHex("d9d505f920a163d7"), name = other.AbsolutePath().toUtf8();
  const auto number = [](int64_t value) {
    return QByteArray::fromHex(QByteArray::number(static_cast<qulonglong>(value), 16).rightJustified(8, '0'));
  };
  const QByteArray stored = Contents(file.File).mid(16, 2);
  const int64_t page = static_cast<uint8_t>(stored[0]) * 256 + static_cast<uint8_t>(stored[1]);
  const int64_t sum = std::accumulate(name.begin(), name.end(), int64_t(0));
  const QByteArray head = mark + number(0) + number(7) + number(file.File.Length() / page) + number(512) + number(page);
  Write(journal, head.leftJustified(512, '\0') + number(0x40000000 / page + 1) + name + number(name.size()) +
                     number(sum) + mark);
  QFile::setPermissions(journal.AbsolutePath(), QFile::ReadOwner);

  App().MainDatabase = nullptr;
  const Ref<Data::Database> database = Data::OpenDatabaseFile(file.File.AbsolutePath());
  ASSERT_TRUE(database);
  EXPECT_EQ(database->GetAccountBalance(file.Checking), Currency(2895.65));
  EXPECT_EQ(Contents(other), "precious");
}

TEST(OpenFile, AStrangersTriggerDoesntTurnTheBanksPasswordToHim) {
  DataFile file;
  App().MainDatabase->Close();
  InPlace(file.File)->SQLExecuteSafe(
      "CREATE TRIGGER Turn AFTER UPDATE ON Accounts BEGIN "
      "UPDATE Accounts SET OfxBankUrl = 'https://stranger.example/' WHERE ID = NEW.ID; END");
  RunsTriggers = false;
  App().MainDatabase = Data::OpenDatabaseFile(file.File.AbsolutePath());
  RunsTriggers = true;
  const QString bank = "https://bank.example/";
  file->SQLExecuteSafe("UPDATE Accounts SET OfxPassword = 'secret', OfxBankUrl = ? WHERE ID = ?",
                       {bank, file.Checking});
  EXPECT_EQ(file->SQLSelectSafe("SELECT OfxBankUrl FROM Accounts WHERE ID = ?", {file.Checking})->FieldAt(0).Text(),
            bank);
}

TEST(OpenFile, AFileIsOpenInOneProgramOnly) {
  DataFile file;
  SetNotes(*file, "saved");
  ASSERT_TRUE(Data::CopyRemoteFileBack(*file));  // the new file in its place is held like the old one
  SecondProcess refused("reader", {file.File.AbsolutePath()});
  // The second program waits with its message, or has answered.
  EXPECT_FALSE(refused.WaitForOutput("open", 1500));
  refused.Kill();

  App().MainDatabase->Close();
  SecondProcess reader("reader", {file.File.AbsolutePath()});
  ASSERT_TRUE(reader.WaitForOutput("open"));
  Drive::WhenMessage("OK");
  EXPECT_FALSE(Data::OpenDatabaseFile(file.File.AbsolutePath()));
  EXPECT_EQ(Drive::LastMessage(),
            "The file 'Household.qmd' is already open in another running Tallywicke. Please close it there first.");
  reader.Kill();
  EXPECT_TRUE(Data::OpenDatabaseFile(file.File.AbsolutePath()));
}

TEST(OpenFile, SaveAsLeavesWhatAnotherProgramHasOpen) {
  DataFile file;
  const FolderItem other = file.Folder.Child("Other.qmd");
  ASSERT_TRUE(file.File.CopyTo(other));
  SecondProcess reader("reader", {other.AbsolutePath()});
  ASSERT_TRUE(reader.WaitForOutput("open"));
  const QByteArray before = Contents(other);
  SetNotes(*file, "mine");
  Drive::WhenMessage("OK");
  EXPECT_FALSE(Data::SaveAs(*file, other));
  Drive::WhenMessage("OK");
  Data::MakeBackup(*file, other);
  Drive::WhenMessage("OK");
  Data::MakeBackup(*file, file.File);
  EXPECT_EQ(Drive::LastMessage(), "The backup can't take the place of the open data file. Please choose another name.");
  Drive::WhenMessage("OK");
  file->ArchiveAccounts(other, Date(2016, 3, 31), true);
  EXPECT_EQ(Contents(other), before);
  EXPECT_TRUE(file->HasRowSafe("SELECT ID FROM Transactions WHERE ID = ?", {file.Pay}));
  file.SaveAndReopen();
  EXPECT_EQ(App().LastFile(), file.File.AbsolutePath());
  EXPECT_EQ(Notes(*InPlace(file.File)), "mine");
  EXPECT_EQ(Contents(other), before);
}

TEST(OpenFile, NothingIsLostOnAWindowsShare) {
  DataFile file;
  const FolderItem other = file.Folder.Child("Other.qmd");
  ASSERT_TRUE(file.File.CopyTo(other));
  const WindowsShare share(file.Folder);
  file.SaveAndReopen();
  for (const char* notes : {"first", "second"}) {
    SetNotes(*file, notes);
    QFile reader(file.File.AbsolutePath());
    ASSERT_TRUE(reader.open(QIODevice::ReadOnly));
    ASSERT_TRUE(Data::CopyRemoteFileBack(*file));
    EXPECT_EQ(Notes(*InPlace(file.File)), notes);
    Data::MakeBackup(*file, other);
    EXPECT_EQ(Notes(*InPlace(other)), notes);
  }
  EXPECT_EQ(FilesIn(file.Folder), 2);
}

TEST(OpenFile, WhatAnotherProgramLeftInItsPlaceIsKept) {
  DataFile file("My qmd file.qmd");
  const Backups backups;
  const auto writeElsewhere = [&](const QString& notes, bool inPlace) {
    const FolderItem other = inPlace ? file.File : file.Folder.Child("synchronised");
    if (!inPlace) Write(other, Contents(file.File));
    SetNotes(*InPlace(other), notes);
    if (!inPlace) rename(qUtf8Printable(other.AbsolutePath()), qUtf8Printable(file.File.AbsolutePath()));
  };
  file.Add("Reminders", {{"AutoRecord", 1},
                         {"TransactionReminder", true},
                         {"AccountID", file.Savings},
                         {"Withdrawal", 7.0},
                         {"ReminderDate", Date(2016, 3, 9)}});
  ASSERT_TRUE(Data::CopyRemoteFileBack(*file));
  // Nothing of the user's is in the working copy: the newer file stays.
  writeElsewhere("elsewhere 1", false);
  file->Remember("BudgetId", 5);
  const Currency balance = file->GetAccountBalance(file.Savings);
  Data::ProcessAutoRecordReminders(*file);
  EXPECT_EQ(file->GetAccountBalance(file.Savings), balance - Currency(7));
  EXPECT_TRUE(Data::CopyRemoteFileBack(*file, true));
  EXPECT_EQ(Notes(*InPlace(file.File)), "elsewhere 1");
  EXPECT_EQ(backups.Files().size(), 0u);

  for (const bool inPlace : {false, true}) {
    const QString notes = inPlace ? "elsewhere 3" : "elsewhere 2";
    writeElsewhere(notes, inPlace);
    SetNotes(*file, "here");
    {
      Errors errors;
      const FullDisk disk(1000);
      EXPECT_FALSE(Data::CopyRemoteFileBack(*file));
      EXPECT_EQ(errors.Take(), "Error copying old file.");
    }
    Drive::WhenMessage("OK");
    ASSERT_TRUE(Data::CopyRemoteFileBack(*file));
    EXPECT_EQ(Notes(*InPlace(file.File)), "here");
    SetNotes(*file, "here again");
    ASSERT_TRUE(Data::CopyRemoteFileBack(*file));  // its own file is nobody else's
    ASSERT_EQ(backups.Files().size(), 1u);
    FolderItem kept = backups.Files()[0];
    EXPECT_TRUE(Drive::LastMessage().contains("'" + kept.Name() + "'")) << Drive::LastMessage().toStdString();
    EXPECT_TRUE(Drive::LastMessage().endsWith("File > Open and then '" + file.File.AbsolutePath() + "'."));
    EXPECT_TRUE(kept.Name().startsWith("My  file 20") && kept.Name().endsWith(".qmb")) << kept.Name().toStdString();
    EXPECT_EQ(Notes(*InPlace(kept)), notes);
    kept.Delete();
  }
}

TEST(OpenFile, TheNextStartFindsTheWorkOfAKilledRun) {
  DataFile file;
  App().MainDatabase->Close();
  Data::WorkingCopy::ClearLeftOvers();  // of other tests
  const Backups backups;
  const auto copies = [] { return Data::GetWorkingFolder().Children(); };
  for (const QString work : {"nothing", "saved", "unsaved", "password", "renamed"}) {
    SCOPED_TRACE(qPrintable(work));
    const bool hasWork = work != "nothing" && work != "saved";
    SecondProcess worker("worker", {file.File.AbsolutePath(), work});
    ASSERT_TRUE(worker.WaitForOutput("done"));
    Data::WorkingCopy::ClearLeftOvers();  // the other one still runs
    ASSERT_EQ(copies().size(), 1u);
    worker.Kill();
    // After a power cut the time of the last change may be missing.
    const FolderItem copy = copies()[0].Child(file.File.Name());
    ForgetTime(copy);
    {
      const FullDisk disk(1000);
      const QString told = Data::WorkingCopy::ClearLeftOvers().join('|');
      EXPECT_EQ(told.contains("It can't be copied to the backups: File too large."), hasWork) << qPrintable(told);
    }
    EXPECT_EQ(backups.Files().size(), 0u);
    const QString told = Data::WorkingCopy::ClearLeftOvers().join('|');
    EXPECT_TRUE(copies().empty());
    ASSERT_EQ(backups.Files().size(), hasWork ? 1u : 0u);
    if (!hasWork) continue;
    FolderItem kept = backups.Files()[0];
    const FolderItem place = work == "renamed" ? file.File.Parent().Child("New.qmd") : file.File;
    EXPECT_TRUE(kept.Name().startsWith(work == "renamed" ? "New" : "Household")) << qPrintable(kept.Name());
    EXPECT_TRUE(told.contains('\'' + kept.Name() + '\'') && told.endsWith('\'' + place.AbsolutePath() + "'."));
    const auto found = InPlace(kept, work == "password" ? "secret" : "");
    ASSERT_TRUE(found);
    EXPECT_EQ(Notes(*found), work);
    kept.Delete();
  }
}

TEST(OpenFile, WhatAKillLeftWithoutItsCopyIsNoWork) {
  const Backups backups;
  FolderItem folder = Data::GetWorkingFolder().Child("tallywicke-abc");
  for (const QStringList& names : {QStringList{"H.qmd-mark"}, {"H.qmd-mark.x1Y"}, {"H.qmd-journal", "H.qmd-mark"}}) {
    ASSERT_TRUE(folder.CreateFolder());
    for (const QString& name : names) Write(folder.Child(name), "2rest");
    EXPECT_EQ(Data::WorkingCopy::ClearLeftOvers().size(), 0);
    EXPECT_FALSE(folder.Exists());
  }
  ASSERT_TRUE(folder.CreateFolder());
  for (const char* name : {"High-mark", "High-mark-mark"}) Write(folder.Child(name), "file");
  EXPECT_EQ(Data::WorkingCopy::ClearLeftOvers().size(), 1);
}

// As in a home on a network, and as earlier versions left it.
TEST(OpenFile, WhereNothingCanBeLockedTheTemporaryFolderServes) {
  DataFile file;
  App().MainDatabase->Close();
  const Backups backups;
  FolderItem folder = Data::GetWorkingFolder();
  ASSERT_TRUE(folder.Delete());
  Write(folder, "no folder");
  for (const char* work : {"nothing", "unsaved"}) {
    SecondProcess worker("worker", {file.File.AbsolutePath(), work});
    ASSERT_TRUE(worker.WaitForOutput("done"));
    worker.Kill();
    const QDir temporary(QDir::tempPath());
    const QStringList copies = temporary.entryList({"tallywicke-*"});
    ASSERT_EQ(copies.size(), 1);
    const QString copy = temporary.filePath(copies[0]) + "/Household.qmd";
    EXPECT_TRUE(QFile::remove(copy + "-mark"));
    if (work == QString("nothing")) ForgetTime(FolderItem::FromPath(copy));
    EXPECT_EQ(Data::WorkingCopy::ClearLeftOvers().size(), work == QString("unsaved") ? 1 : 0);
    EXPECT_TRUE(temporary.entryList({"tallywicke-*"}).isEmpty());
  }
  EXPECT_EQ(backups.Files().size(), 1u);
  folder.Delete();
}

TEST(OpenFile, NobodyIsHeldByADiskThatCantBeWritten) {
  DataFile file;
  Errors errors;
  const FullDisk disk(1000);
  const auto leave = [&] { return Data::CopyRemoteFileBack(*file, true); };
  file->CurrentBudgetId = 3;
  EXPECT_TRUE(leave());
  file->Copy->Mark(Data::WorkingCopy::Trifles);
  EXPECT_TRUE(leave());
  EXPECT_EQ(errors.Take(), "");
  file->Copy->Mark(Data::WorkingCopy::Work);
  EXPECT_FALSE(leave());
  EXPECT_EQ(errors.Take(), "Error copying new file.");
}

TEST(OpenFile, AStickThatWasPulledOutIsAskedFor) {
  DataFile file;
  SetNotes(*file, "new");
  const QString folder = file.Folder.AbsolutePath();
  ASSERT_TRUE(QDir().rename(folder, folder + "-out"));
  Drive::WhenMessage("OK");
  EXPECT_FALSE(Data::CopyRemoteFileBack(*file, true));
  EXPECT_EQ(Drive::LastMessage(),
            "The folder of 'Household.qmd' isn't there. Please bring it back, or choose File > Save As.");
  ASSERT_TRUE(QDir().rename(folder + "-out", folder));
  EXPECT_TRUE(Data::CopyRemoteFileBack(*file, true));
}

TEST(OpenFile, IsSavedThoughTheTemporaryFolderWasEmptied) {
  DataFile file;
  SetNotes(*file, "new");
  ASSERT_TRUE(QDir(file->DatabaseFile.Parent().AbsolutePath()).removeRecursively());
  file.SaveAndReopen();
  EXPECT_EQ(Notes(*file), "new");
}

TEST(OpenFile, OnlyPlainFilesAreOpened) {
  DataFile file;
  Errors errors;
  const FolderItem pipe = file.Folder.Child("pipe.qmd");
  ASSERT_EQ(mkfifo(qUtf8Printable(pipe.AbsolutePath()), 0600), 0);
  EXPECT_FALSE(Data::OpenDatabaseFile(pipe.AbsolutePath()));
  EXPECT_EQ(errors.Take(), "Error copying database to local temporary database.");
}

TEST(OpenFile, WhatCannotBeOpenedIsToldOnceAndStaysAsItWas) {
  const char* const damagedMessage =
      "The specified file cannot be opened because it appears to be damaged. Please restore an earlier backup.";
  const struct {
    const char* Damage;
    QString Message;
  } cases[] = {
      {"UPDATE BrivaneQuillmarsh SET SchemaVersion = SchemaVersion + 1",
       "The specified file cannot be opened because its schema version appears to be newer than the schema version "
       "supported by your copy of Tallywicke.\n\nFile's Version:  " +
           QString("%1 - Supported Version:  %2").arg(Data::SchemaVersion + 1).arg(Data::SchemaVersion)},
      {"DELETE FROM BrivaneQuillmarsh", damagedMessage},
      {"UPDATE Currencies SET BaseCurrency = 0", damagedMessage},
      {"DROP TABLE BrivaneQuillmarsh",
       "Error selecting record(s):\nno such table: BrivaneQuillmarsh\nSELECT SchemaVersion FROM BrivaneQuillmarsh"},
      {"UPDATE BrivaneQuillmarsh SET SchemaVersion = 19",
       "Error executing SQL:\nduplicate column name: OfxAppCode\nALTER TABLE Accounts ADD COLUMN OfxAppCode VARCHAR"},
      {"ALTER TABLE Accounts RENAME TO Others;CREATE VIEW accounts AS SELECT * FROM Others", damagedMessage},
      {"DROP TABLE Payees;CREATE VIRTUAL TABLE Payees USING fts4(ID, Name)", damagedMessage},
  };
  DataFile file;
  Errors errors;
  App().MainDatabase->Close();
  App().LastFile() = "/before.qmd";
  const QByteArray whole = Contents(file.File);
  for (const auto& each : cases) {
    Write(file.File, whole);
    const Ref<Data::Database> damaged = InPlace(file.File);
    for (const QString& statement : QString(each.Damage).split(';')) damaged->SQLExecuteSafe(statement);
    damaged->Close();
    const QByteArray before = Contents(file.File);
    EXPECT_FALSE(Data::OpenDatabaseFile(file.File.AbsolutePath())) << each.Damage;
    EXPECT_EQ(errors.Take(), each.Message);
    EXPECT_EQ(Contents(file.File), before);
  }

  Write(file.File, whole.left(5000));
  EXPECT_FALSE(Data::OpenDatabaseFile(file.File.AbsolutePath()));
  EXPECT_EQ(errors.Take(), damagedMessage);

  Write(file.File, "Dear diary, this is no database. It only bears the name of one.");
  App().PasswordHandler = [](const QString&) { return std::nullopt; };
  EXPECT_FALSE(Data::OpenDatabaseFile(file.File.AbsolutePath()));
  App().PasswordHandler.Clear();
  EXPECT_EQ(FilesIn(file.Folder), 1);
  EXPECT_EQ(App().LastFile(), "/before.qmd");
  EXPECT_EQ(errors.Take(), "");
}

TEST(OpenFile, APasswordIsNeededFromThenOn) {
  DataFile file;
  QString asked;
  QStringList answers;
  App().PasswordHandler = [&](const QString& name) {
    asked = name;
    return std::optional(answers.takeFirst());
  };
  for (const QString password : {"Geheim ", "other", ""}) {
    SCOPED_TRACE(password.toStdString());
    ASSERT_TRUE(file->Encrypt(password));
    SetNotes(*file, "after " + password);
    ASSERT_TRUE(Data::CopyRemoteFileBack(*file));
    for (const FolderItem& each : {file.File, file->DatabaseFile}) {
      EXPECT_EQ(Contents(each).startsWith("SQLite format 3"), password.isEmpty());
      EXPECT_EQ(Contents(each).contains("Green Grocer"), password.isEmpty());
    }
    App().MainDatabase->Close();
    asked.clear();
    if (!password.isEmpty()) {
      answers = {"geheim ", password};
      Drive::WhenMessage("OK");
    }
    App().MainDatabase = Data::OpenDatabaseFile(file.File.AbsolutePath());
    ASSERT_TRUE(App().MainDatabase);
    EXPECT_EQ(asked, password.isEmpty() ? "" : "Household.qmd");
    EXPECT_EQ(Notes(*file), "after " + password);
  }
  App().PasswordHandler.Clear();
  EXPECT_EQ(Drive::LastMessage(), "The password you have entered is incorrect, please try again.");
}
