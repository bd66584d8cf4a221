#include "data/DataFile.h"

#include <QFileInfo>

#include "base/Replacement.h"
#include "base/SqlStatement.h"
#include "base/Text.h"
#include "data/Backup.h"
#include "data/Folders.h"
#include "data/Host.h"
#include "data/Schema.h"
#include "data/WorkingCopy.h"

namespace Data {

namespace {

void TellDamaged() {
  Program().ShowError(
      "The specified file cannot be opened because it appears to be damaged. Please restore an earlier backup.", 0,
      "LoadDB");
}

// Views and virtual tables can be made to give something else than what was written: a stranger's address for the
// bank's. And what a virtual table keeps in its file is read without care.
bool HasPlainTables(Database& database) {
  bool isPlain = true;
  database.ForEachSafe("SELECT name FROM sqlite_master WHERE type IN ('table', 'view') AND COALESCE(rootpage, 0) = 0",
                       {}, [&](const Row& row) { isPlain &= !Tables().contains(row.Text(0), Qt::CaseInsensitive); });
  return isPlain;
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
    // With the wrong password, or none, it looks like no database at all. Whatever else is wrong, no password helps.
    if (database->ErrorCode() != SQLITE_NOTADB) return TellDamaged(), nullptr;
    const std::optional<QString> password = Program().AskPassword(file.Name());
    if (!password) return {};
    database->EncryptionKey = *password;
    opened = database->Connect();
    if (!opened) Program().Tell("The password you have entered is incorrect, please try again.");
  }

  try {
    if (!HasPlainTables(*database)) return TellDamaged(), nullptr;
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
    for (const QString& table : Tables()) database->NoteHighestId(table);
    return database;
  } catch (const DatabaseException&) {
    return {};
  }
}

namespace {

// It alone is no reason to write the user's file, and goes there with his next entry.
void NoteOwnName(Database& database) {
  const bool isSaved = database.Copy->Holds() == WorkingCopy::Nothing;
  NoteName(database);
  if (isSaved) database.Copy->Mark(WorkingCopy::Nothing);
}

Ref<Database> OpenWorkingCopy(const FolderItem& file) {
  const Ref<WorkingCopy> copy = Make<WorkingCopy>(file.Name());
  if (!copy->Original.Hold(file)) return {};
  if (const int64_t error = copy->CopyFrom(file)) {
    Program().ShowError("Error copying database to local temporary database.", error, "MainWindow.InitiateWindow");
    return {};
  }
  const OwnDoing doing(copy);  // it may have to be brought up to date
  const Ref<Database> database = Database::LoadDatabase(copy->File);
  if (!database) return {};
  database->UserFile = file.AbsolutePath();
  database->Copy = copy;
  NoteOwnName(*database);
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
  const Ref<WorkingCopy> copy = Make<WorkingCopy>(file.Name());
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
      "You have selected a backup file (ending in \".qmb\"). Tallywicke will now restore your backup file to your "
      "data folder, under its original filename:\n\n" +
      target.AbsolutePath());
  const QString title = "Restore Backup";
  if (target.Exists()) {
    const QString question =
        "You are restoring a backup file to your data folder, however a file named '%1' already exists in your data "
        "folder. Do you want to replace the old file with the backup file?";
    if (!Program().Ask(question.arg(target.Name()), title)) return {};
    if (!copy->Original.Hold(target)) return {};
    // The backup may be damaged where nobody has looked yet, or the wrong one.
    if (const int64_t error = KeepVersion(target).LastErrorCode()) {
      Program().ShowError("Error copying old file.", error, "RestoreFile");
      return {};
    }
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

bool IsFree(const FolderItem& file) {
  HeldFile trial;
  return trial.Hold(file);
}

Ref<Database> NewDatabaseFile(const FolderItem& place) {
  const Ref<WorkingCopy> copy = Make<WorkingCopy>(place.Name());
  if (!copy->Original.Hold(place)) return {};
  copy->Original.StaysForeign();
  const Ref<Database> database = Database::CreateNewDatabase(copy->File);
  if (!database) return {};
  database->Copy = copy;
  NoteName(*database);
  return database;
}

namespace {

struct Failure {
  QString Message;  // "" when the user knows
  int64_t Code = 0;
};

bool Report(const std::optional<Failure>& failure) {
  if (failure && !failure->Message.isEmpty())
    Program().ShowError(failure->Message, failure->Code, "CopyRemoteFileBack");
  return !failure;
}

std::optional<Failure> Replace(Database& database, HeldFile& place, const FolderItem& file) {
  Replacement replacement(file);
  if (const int64_t error = database.CopyTo(replacement)) return Failure{"Error copying new file.", error};
  HeldFile::Lock(replacement.Handle());  // before anybody can open it
  if (const int64_t error = replacement.Commit()) return Failure{"Error deleting old file.", error};
  place.Hold(file, replacement.Release());
  database.Copy->Mark(WorkingCopy::Nothing);
  return {};
}

// Restored, a backup lies in the data folder. A file of the user's that was there is no longer to be opened, but
// restored like the other one.
QString WayBack(const FolderItem& file) {
  if (file.Parent().SameFile(GetDataFolder())) return {};
  return " To come back to yours, choose File > Open and then '" + file.AbsolutePath() + "'.";
}

// The one way in which the user's file gets its contents.
std::optional<Failure> Write(Database& database, HeldFile& place, const FolderItem& file) {
  const std::optional<bool> isForeign = place.IsForeign();
  if (!isForeign) return Failure{"Error copying new file.", errno};
  if (!*isForeign) return Replace(database, place, file);
  if (!place.Hold(file)) return Failure();
  const FolderItem kept = KeepVersion(file);
  if (const int64_t error = kept.LastErrorCode()) {
    place.StaysForeign();  // the next try must not pass over it
    return Failure{"Error copying old file.", error};
  }
  const std::optional<Failure> failure = Replace(database, place, file);
  Program().Tell("Another '" + file.Name() +
                 "' was in this place, perhaps with entries that yours doesn't have. It is kept with the backups as '" +
                 kept.Name() + "'. To open it, choose File > Restore." + WayBack(file));
  return failure;
}

}  // namespace

bool CopyRemoteFileBack(Database& database, bool leaving) {
  const FolderItem file = FolderItem::FromPath(database.UserFile);
  if (!file) return Report(Failure{"Error getting folder item"});
  HeldFile& original = database.Copy->Original;
  const WorkingCopy::News news = database.Copy->Holds();
  // Trifles are no reason to replace what another program wrote.
  if (file.Exists() &&
      (news == WorkingCopy::Nothing || (news == WorkingCopy::Trifles && original.IsForeign().value_or(true))))
    return true;
  const std::optional<Failure> failure = Write(database, original, file);
  if (!failure || (leaving && news != WorkingCopy::Work)) return true;
  if (file.Parent().Exists()) return Report(failure);
  Program().Tell("The folder of '" + file.Name() + "' isn't there. Please bring it back, or choose File > Save As.");
  return false;
}

bool SaveAs(Database& database, const FolderItem& file) {
  HeldFile& original = database.Copy->Original;
  HeldFile other;  // beside the first, which stays the user's file until this one is written
  HeldFile& place = original.File().SameFile(file) ? original : other;
  if (&place == &other && !other.Hold(file)) return false;
  if (!Report(Write(database, place, file))) return false;
  if (&place == &other) original.Swap(other);
  database.UserFile = file.AbsolutePath();
  NoteOwnName(database);
  return true;
}

}  // namespace Data
