#include "data/DataFile.h"

#include <QFileInfo>

#include "base/Replacement.h"
#include "base/Text.h"
#include "data/Folders.h"
#include "data/Host.h"
#include "data/Schema.h"
#include "data/WorkingCopy.h"

namespace Data {

namespace {

void TellInUse(const FolderItem& file) {
  Program().Tell("The file '" + file.Name() +
                 "' is already open in another running Tallywicke. Please close it there first.");
}

void TellDamaged() {
  Program().ShowError("The specified file cannot be opened because it appears to be damaged.", 0, "LoadDB");
}

}  // namespace

Ref<Database> Database::CreateNewDatabase(const FolderItem& file) {
  const Ref<Database> database = Make<Database>();
  database->DatabaseFile = file;
  if (!database->CreateDatabaseFile()) {
    Program().ShowError("Error creating database file:" + LineEnd + database->ErrorMessage(), database->ErrorCode(),
                        "CreateNewDatabase");
    return {};
  }
  try {
    Change change(*database);
    for (const QString& table : Tables()) database->SQLExecuteSafe(CreateTableStatement(table));
    database->AddDefaultCurrencies();
    DatabaseRecord identity;
    identity.Set("SchemaVersion", SchemaVersion);
    identity.Set("OriginalFilename", "");
    database->InsertRecordSafe("BrivaneQuillmarsh", identity);
    database->AddDefaultNumberItems();
    change.Commit();
    return database;
  } catch (const DatabaseException&) {
    database->Close();
    FolderItem(file).Delete();  // nothing is in it, and it would be in the way of the next try
    return {};
  }
}

Ref<Database> Database::LoadDatabase(const FolderItem& file, bool backupRead) {
  const Ref<Database> database = Make<Database>();
  database->DatabaseFile = file;
  for (bool opened = database->Connect(); !opened;) {
    const std::optional<QString> password = Program().AskPassword(file.Name());
    if (!password) return {};
    database->EncryptionKey = *password;
    opened = database->Connect();
    if (!opened) Program().Tell("The password you have entered is incorrect, please try again.");
  }

  try {
    const Ref<RecordSet> identity = database->SQLSelectSafe("SELECT SchemaVersion FROM BrivaneQuillmarsh");
    if (identity->AtEnd()) return TellDamaged(), nullptr;
    const int64_t version = identity->Field("SchemaVersion").Integer();
    if (version > SchemaVersion) {
      Program().ShowError(
          "The specified file cannot be opened because its schema version appears to be newer than the "
          "schema version supported by your copy of Tallywicke." +
              LineEnd + LineEnd + "File's Version:  " + QString::number(version) +
              " - Supported Version:  " + QString::number(SchemaVersion),
          database->ErrorCode(), "LoadDB");
      return {};
    }
    if (backupRead) return database;  // an old one may lack whole tables
    if (version < SchemaVersion && !database->UpdateDatabaseSchema(version)) return {};

    const Ref<RecordSet> base = database->SQLSelectSafe("SELECT Decimals FROM Currencies WHERE BaseCurrency = 1");
    if (base->AtEnd()) return TellDamaged(), nullptr;
    database->BaseDecimalPlaces = base->Field("Decimals").Integer();
    return database;
  } catch (const DatabaseException&) {
    return {};
  }
}

namespace {

Ref<Database> OpenWorkingCopy(const FolderItem& file) {
  const Ref<WorkingCopy> copy = Make<WorkingCopy>();
  if (!copy->Claim(file)) return TellInUse(file), nullptr;
  if (const int64_t error = copy->CopyFrom(file)) {
    Program().ShowError("Error copying database to local temporary database.", error, "MainWindow.InitiateWindow");
    return {};
  }
  const Ref<Database> database = Database::LoadDatabase(copy->File);
  if (!database) return {};
  // Nobody reads the copy again after the system went down, so no change needs to wait for the disk.
  database->SQLExecuteSafe("PRAGMA synchronous = OFF");
  database->Copy = copy;
  database->UserFile = file.AbsolutePath();
  return database;
}

// The place of a backup in the data folder: the file that it was made from, or one of its own name.
FolderItem RestoreTarget(const FolderItem& backupFile, Database& backup) {
  QString name = backup.SQLSelectSafe("SELECT OriginalFilename FROM BrivaneQuillmarsh")->FieldAt(0).Text();
  if (name.isEmpty()) name = QFileInfo(backupFile.Name()).completeBaseName();
  if (!EndsWith(name, "qmd")) name += ".qmd";
  return GetDataFolder().Child(name);
}

Ref<Database> Restore(const FolderItem& file) {
  const Ref<WorkingCopy> copy = Make<WorkingCopy>();
  if (const int64_t error = copy->CopyFrom(file)) {
    Program().ShowError("Error copying database file", error, "RestoreFile");
    return {};
  }
  const Ref<Database> backup = Database::LoadDatabase(copy->File, true);
  if (!backup) return {};
  FolderItem target = RestoreTarget(file, *backup);
  backup->Close();
  if (!target) {
    Program().ShowError("Error getting folder item", 0, "RestoreFile");
    return {};
  }

  Program().Tell(
      "You have selected a backup file (ending in \".qmb\"). Tallywicke will now restore your backup file to its "
      "original filename and location:\n\n" +
      target.AbsolutePath());
  const QString title = "Restore Backup";
  if (target.Exists()) {
    const QString question =
        "You are restoring a backup file to your data folder, however a file named '%1' already exists in your data "
        "folder. Do you want to replace the old file with the backup file?";
    if (!Program().Ask(question.arg(target.Name()), title)) return {};
    if (!copy->Claim(target)) return TellInUse(target), nullptr;
  }
  if (!copy->File.CopyTo(target)) {
    Program().ShowError("Error copying database file", copy->File.LastErrorCode(), "RestoreFile");
    return {};
  }
  if (target.Locked()) target.Unlock();

  const Ref<Database> database = OpenWorkingCopy(target);
  const QString done =
      "You have successfully restored your backup file. Now your restored backup file is located at '%1', "
      "please launch this file from now on (not the original backup file).";
  Program().Tell(done.arg(target.AbsolutePath()), title);
  return database;
}

}  // namespace

Ref<Database> OpenDatabaseFile(const QString& path, bool workingCopy) try {
  const FolderItem file = FolderItem::FromPath(path);
  if (!file.Exists()) return {};
  return workingCopy || Contains(file.Name(), "qmd") ? OpenWorkingCopy(file) : Restore(file);
} catch (const DatabaseException&) {
  return {};
}

bool CopyRemoteFileBack(Database& database) {
  const FolderItem file = FolderItem::FromPath(database.UserFile);
  if (!file) {
    Program().ShowError("Error getting folder item", 0, "CopyRemoteFileBack");
    return false;
  }
  // After Save As this is another file than the one that was opened.
  if (database.Copy && !database.Copy->Claim(file)) return TellInUse(file), false;
  Replacement replacement(file);
  if (const int64_t error = replacement.CopyFrom(database.DatabaseFile)) {
    Program().ShowError("Error copying new file.", error, "CopyRemoteFileBack");
    return false;
  }
  if (const int64_t error = replacement.Commit()) {
    Program().ShowError("Error deleting old file.", error, "CopyRemoteFileBack");
    return false;
  }
  if (database.Copy) database.Copy->Claim(file);
  return true;
}

}  // namespace Data
