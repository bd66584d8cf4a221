// The kinds of files that the program reads and writes.
#pragma once

#include "base/FileType.h"

namespace MainFileTypes {

inline const FileType TallywickeData{"Tallywicke Data", "qmd"};
inline const FileType TallywickeBackup{"Tallywicke Backup", "qmb"};
inline const FileType QIF{"QIF", "qif"};
inline const FileType OFX{"OFX/QFX", "ofx;qfx"};
inline const FileType CSV{"CSV", "csv"};

}  // namespace MainFileTypes
