/*
 * Each path is built from the folder above it, so asking for a deep one makes the whole chain on
 * the way. The resources folder and a chosen backup folder are only looked up.
 */
#include "data/Folders.h"

#include "data/Host.h"

namespace Data {

namespace {

FolderItem Subfolder(const FolderItem& parent, const QString& name) {
  const FolderItem folder = parent.Child(name);
  // A folder that tests false is handed back as it is, with no attempt to make it.
  if (folder && !folder.Exists()) FolderItem(folder).CreateFolder();
  return folder;
}

}  // namespace

FolderItem GetAppDataFolder() {
  return Subfolder(FolderItem::AppDataFolder(), "com.tallywicke.2016");
}
FolderItem GetDataFolder() {
  return Subfolder(GetAppDataFolder(), "data");
}
FolderItem GetDefaultBackupFolder() {
  return Subfolder(GetAppDataFolder(), "backup");
}
FolderItem GetLogFolder() {
  return Subfolder(GetAppDataFolder(), "log");
}

FolderItem GetWorkingFolder() {
  return Subfolder(Subfolder(GetAppDataFolder(), "working"), "computer-" + QSysInfo::machineUniqueId());
}

FolderItem GetBackupFolder() {
  const FolderItem chosen = FolderItem::FromPath(Program().ChosenBackupFolder());
  // Tested at each call, so a drive that comes back is used again without a restart.
  return chosen.Exists() ? chosen : GetDefaultBackupFolder();
}

FolderItem GetResourcesFolder() {
  return FolderItem::ProgramFolder().Child("Tallywicke 2016 Resources");
}

}  // namespace Data
