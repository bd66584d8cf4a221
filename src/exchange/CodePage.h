// Banks write tables and QIF files as the Windows of their country does: the four bytes B3 F3 64 9F of a Polish one are
// "łódź", and those of a Danish one "³ódŸ".
#pragma once

#include "base/TextStream.h"

namespace ImportExport {

// The code page of the user's country for QStringDecoder, if the file is written in it. Only all of the file tells: it
// can also be UTF-8, or come from a bank in western Europe.
const char* CodePageOf(TextInputStream& stream);

}  // namespace ImportExport
