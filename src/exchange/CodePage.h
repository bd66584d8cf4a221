// Banks write tables and QIF files as the Windows of their country does: the four bytes B3 F3 64 9F of a Polish one are
// "łódź", and those of a Danish one "³ódŸ".
#pragma once

#include "base/TextStream.h"

namespace ImportExport {

// The text in UTF-8, if lines of it are in the code page of the user's country. Only all of them together tell: they
// could come from a bank in western Europe. Lines in UTF-8 stay as they are.
std::optional<QByteArray> FromCodePage(TextInputStream& stream);

}  // namespace ImportExport
