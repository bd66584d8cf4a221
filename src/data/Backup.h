// Copies of the open data file. A backup knows the name of the file it was made from, and is restored under it.
#pragma once

#include "data/Database.h"

namespace Data {

// Into the file itself: under this name its backups are restored, and what a crash leaves of it.
void NoteName(Database& database);

// Nothing happens for a target of none. The user is told of a failure only.
void MakeBackup(Database& database, const FolderItem& target);

// The copy made at each quit: the first free one of three for each file and day, else the third again. Never of the
// demo file.
void MakeAutomatedBackup(const Ref<Database>& database, int64_t number = 1);
// "Household 2016-03-09 (2).qmb" for copy 2 of that day.
QString BackupName(const Database& database, int64_t number = 1);

// Keeps a file that is about to be replaced or removed, as it is, beside the numbered copies: "Household 2016-03-09
// 14.05.33.qmb", by the time of its last change. Its LastErrorCode is 0 when done.
FolderItem KeepVersion(const FolderItem& file);
FolderItem KeepVersion(const FolderItem& file, const QString& fileName);  // that it was to have
FolderItem KeepVersion(const Database& database);  // the open file, with what isn't saved yet

}  // namespace Data
