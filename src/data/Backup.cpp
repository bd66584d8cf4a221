/*
 * Puts copies of the data file into the backup folder or at a chosen place, in two ways. A backup
 * is drawn from the open database into a Replacement and takes the target's place only at the
 * commit; a version is copied on disk, file by file, under a name that is still free.
 */
#include "data/Backup.h"

#include <QDateTime>
#include <QFileInfo>

#include "base/Replacement.h"
#include "base/Text.h"
#include "data/DemoFile.h"
#include "data/Folders.h"
#include "data/HeldFile.h"
#include "data/Host.h"

namespace Data {

namespace {

// After Save As the open file bears another name than its working copy.
QString UserFileName(const Database& database) {
  const FolderItem file = FolderItem::FromPath(database.UserFile);
  return file ? file.Name() : database.DatabaseFile.Name();
}

}  // namespace

void NoteName(Database& database) {
  QString name = UserFileName(database);
  if (!EndsWith(name, "qmd")) name += ".qmd";
  database.Remember("OriginalFilename", name);
}

void MakeBackup(Database& database, const FolderItem& target) {
  if (!target) return;
  if (target.SameFile(FolderItem::FromPath(database.UserFile)))
    return Program().Tell("The backup can't take the place of the open data file. Please choose another name.");
  // Has to come before the copy, which then carries the name.
  NoteName(database);
  HeldFile place;
  if (!place.Hold(target)) return;
  Replacement backup(target);
  int64_t error = database.CopyTo(backup);
  if (error == 0) error = backup.Commit();
  if (error != 0) Program().ShowError("Error copying database file", error, "FileBackup");
}

void MakeAutomatedBackup(const Ref<Database>& database, int64_t number) {
  if (!database || database->UserFile.isEmpty() || Equal(UserFileName(*database), DemoFileName)) return;
  const FolderItem target = GetBackupFolder().Child(BackupName(*database, number));
  if (target.Exists() && number < 3) return MakeAutomatedBackup(database, number + 1);
  // In a shared folder somebody else's link could lead the copy over any other file.
  if (QFileInfo(target.AbsolutePath()).isSymLink()) FolderItem(target).Delete();
  MakeBackup(*database, target);
}

FolderItem KeepVersion(const FolderItem& file, const QString& fileName) {
  const FolderItem folder = GetBackupFolder();
  const QString name = ReplaceAll(ReplaceFirst(fileName, ".qmd", ""), "qmd", "") +
                       QFileInfo(file.AbsolutePath()).lastModified().toString(" yyyy-MM-dd HH.mm.ss");
  FolderItem target = folder.Child(name + ".qmb");
  // Two states with the same second of change would share a name; the later one gets " (2)", the
  // next " (3)".
  for (int64_t number = 2; target.Exists(); ++number)
    target = folder.Child(name + " (" + QString::number(number) + ").qmb");
  // The file itself goes first and is tried even if it is missing, so that its absence shows as an
  // error. SQLite finds a journal by the name of its database, so each takes the target's full
  // name with its own ending.
  for (const QString rest : {"", "-journal", "-wal"}) {
    const FolderItem part = FolderItem::FromPath(file.AbsolutePath() + rest);
    if ((rest.isEmpty() || part.Exists()) && !part.CopyTo(FolderItem::FromPath(target.AbsolutePath() + rest))) {
      FolderItem(target).Delete();  // half of it would pass for a version
      // Callers ask the target for the error, but it arose at the part that was being copied.
      target.SetLastErrorCode(part.LastErrorCode());
      break;
    }
  }
  return target;
}

FolderItem KeepVersion(const FolderItem& file) {
  return KeepVersion(file, file.Name());
}

FolderItem KeepVersion(const Database& database) {
  return KeepVersion(database.DatabaseFile, UserFileName(database));
}

QString BackupName(const Database& database, int64_t number) {
  const QString copy = number > 1 ? " (" + QString::number(number) + ")" : "";
  return ReplaceFirst(UserFileName(database), ".qmd", "") + " " + Date().SqlText() + copy + ".qmb";
}

}  // namespace Data
