// File > Import CSV: the table of a bank or another program becomes transactions of one account.
#pragma once

#include "base/FolderItem.h"
#include "data/ImportRun.h"
#include "exchange/CsvFile.h"
#include "framework/Window.h"

namespace ImportExport::CSVImport {

// Brings everything in, or nothing. Asks first into which account, and for the order of the dates. The result is the
// account that was chosen; -1 when the user cancelled, when there was nothing to import, and after a failure, which he
// has been told of.
int64_t Import(const FolderItem& file, Window& window, bool fromBank, const CsvFormat& format, Data::ImportRun& run);

}  // namespace ImportExport::CSVImport
