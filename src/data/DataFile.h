// The way from the user's file to the open data store and back. The program never edits the user's file: it works on a
// copy in the temporary folder, and the copy takes the place of the file when the user saves, quits or opens another.
#pragma once

#include "data/Database.h"

namespace Data {

// Opens a data file by its path, by way of a working copy, and remembers it as UserFile. Without the flag a
// backup is first restored into the data folder. None when nothing was opened; the user then knows why.
Ref<Database> OpenDatabaseFile(const QString& path, bool workingCopy = true);

// Saves: puts the working copy in the place of its UserFile. False after a reported failure; the
// user's file is then as it was.
bool CopyRemoteFileBack(Database& database);

}  // namespace Data
