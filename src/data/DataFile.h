// The way from the user's file to the open data store and back. The program never edits the user's file: it works on a
// copy in its own folder, and the copy takes the place of the file when the user saves, quits or opens another.
//
// Whatever happens on the way, the user's file is whole, old or new. Nothing that only one of them holds goes: what
// another program left in the file's place is kept among the backups, and so is the copy of a run that was killed.
#pragma once

#include "data/Database.h"

namespace Data {

// Opens a data file by its path, by way of a working copy. Without the flag a backup is first restored into the data
// folder. None when nothing was opened; the user then knows why.
Ref<Database> OpenDatabaseFile(const QString& path, bool workingCopy = true);

// Whether no other running Tallywicke has it open; else the user is told.
bool IsFree(const FolderItem& file);

// A new data file that will lie there, open. Nothing is there until it is saved.
Ref<Database> NewDatabaseFile(const FolderItem& place);

// Saves: puts the working copy in the place of the user's file. False after a reported failure; the user's file is then
// as it was. Who leaves the file is not held by a disk that can't be written, as long as no work of his would be lost.
bool CopyRemoteFileBack(Database& database, bool leaving = false);

// The same at another place, which becomes the user's file once that was done.
bool SaveAs(Database& database, const FolderItem& file);

}  // namespace Data
