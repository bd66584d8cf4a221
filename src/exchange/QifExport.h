// File > Export QIF: the whole data file for another finance program.
#pragma once

#include "base/FolderItem.h"

namespace ImportExport::QIFExport {

// A file that exists is replaced once the new one is complete. False when none can be written there, which the user has
// been told; a failure later is raised.
bool Export(const FolderItem& file);

}  // namespace ImportExport::QIFExport
