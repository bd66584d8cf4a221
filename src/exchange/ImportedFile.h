// The frame of an import: all of a file comes in, or nothing and the user knows why.
#pragma once

#include "base/TextStream.h"
#include "data/ImportRun.h"

namespace ImportExport {

// Spreadsheets also save tables as UTF-16, and banks in their country's code page: such a file is read as its UTF-8
// copy. Empty when it can't be opened; the item then has the error code.
Ref<TextInputStream> OpenText(const FolderItem& file);
// Its next line, none at the end. Raises FileException when the file can't be read, and RuntimeException when it holds
// no text.
std::optional<QByteArray> ReadTextLine(TextInputStream& stream);

// The result is the one of the import, -1 after a failure. Place is the one that error reports tell.
int64_t ImportWhole(const QString& place, Data::ImportRun& run, const std::function<int64_t()>& import);
// The same for a text file, which is opened and handed over. Name is that of the format, "QIF".
int64_t ImportFile(const FolderItem& file, const QString& name, const QString& place, Data::ImportRun& run,
                   const std::function<int64_t(const Ref<TextInputStream>&)>& import);

}  // namespace ImportExport
