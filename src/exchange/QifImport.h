// File > Import QIF: all that another finance program has written into one file, or the statement of a bank.
#pragma once

#include "base/FolderItem.h"
#include "data/ImportRun.h"
#include "framework/Window.h"

namespace ImportExport::QIFImport {

// Brings everything in, or nothing. Asks first into which account, if the file names none, and for the order of its
// dates. The result is the account that was chosen; 0 when the file names its own; -1 when the user cancelled, and
// after a failure, which he has been told of.
int64_t Import(const FolderItem& file, Window& window, bool fromBank, Data::ImportRun& run);

}  // namespace ImportExport::QIFImport
