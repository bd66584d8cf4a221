// The frame of an import from a text file: all of it comes in, or nothing and the user knows why.
#pragma once

#include "base/TextStream.h"

namespace ImportExport {

// Opens the file and hands it over. The result is the one of the import, -1 after a failure. Name is that of the
// format, "QIF", and place the one that error reports tell.
int64_t ImportFile(const FolderItem& file, const QString& name, const QString& place,
                   std::vector<int64_t>& newTransactionIds,
                   const std::function<int64_t(const Ref<TextInputStream>&)>& import);

}  // namespace ImportExport
