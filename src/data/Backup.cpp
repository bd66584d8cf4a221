#include "data/Backup.h"

#include "base/Text.h"
#include "data/Folders.h"
#include "data/Host.h"

namespace Data {

namespace {

// After Save As the open file bears another name than its working copy.
QString UserFileName(const Database& database) {
  const FolderItem file = FolderItem::FromPath(database.UserFile);
  return file ? file.Name() : database.DatabaseFile.Name();
}

}  // namespace

void MakeBackup(Database& database, const FolderItem& target) {
  if (!target) return;
  QString name = UserFileName(database);
  if (!EndsWith(name, "qmd")) name += ".qmd";
  try {
    database.SQLExecuteSafe("UPDATE BrivaneQuillmarsh SET OriginalFilename = ? WHERE ID = 1", {name}, true);
  } catch (const DatabaseException&) {
    return;
  }
  const FolderItem& file = database.DatabaseFile;
  if (!file.CopyTo(target)) Program().ShowError("Error copying database file", file.LastErrorCode(), "FileBackup");
}

void MakeAutomatedBackup(const Ref<Database>& database, int64_t number) {
  if (!database || Equal(UserFileName(*database), "Demo Database.qmd")) return;
  const FolderItem target = GetBackupFolder().Child(BackupName(*database, number));
  if (target.Exists() && number < 3) return MakeAutomatedBackup(database, number + 1);
  MakeBackup(*database, target);
}

QString BackupName(const Database& database, int64_t number) {
  const QString copy = number > 1 ? " (" + QString::number(number) + ")" : "";
  return ReplaceFirst(UserFileName(database), ".qmd", "") + " " + Date().SqlText() + copy + ".qmb";
}

}  // namespace Data
