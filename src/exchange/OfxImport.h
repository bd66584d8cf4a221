// File > Import OFX/QFX: the statement of a bank, a card or an investment account, from a file.
#pragma once

#include "base/FolderItem.h"
#include "data/ImportRun.h"

namespace ImportExport::OfxImport {

// Brings in the whole statement, or nothing. The account is the one that has the statement's account number, else the
// user's choice; -1 when he cancelled, and after a failure, which he has been told of.
int64_t ImportOfx(const FolderItem& file, Data::ImportRun& run);

}  // namespace ImportExport::OfxImport
