// The program's own folders, made when they are first asked for, for their owner only. None when the system offers no
// place for them.
#pragma once

#include "base/FolderItem.h"

namespace Data {

FolderItem GetAppDataFolder();
FolderItem GetDataFolder();
FolderItem GetDefaultBackupFolder();
FolderItem GetLogFolder();
// For the copies on which the program works, none of another computer's: the user's home may lie on a network.
FolderItem GetWorkingFolder();
// The folder that the user chose for backups; the default one when that has gone away.
FolderItem GetBackupFolder();
// What comes with the program: help pages, demo file, chart font and the list of banks.
FolderItem GetResourcesFolder();

}  // namespace Data
