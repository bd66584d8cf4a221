// The encoding of bytes that don't tell it themselves.
#pragma once

#include "base/Text.h"

namespace StringUtils {

TextEncoding GuessEncoding(const QByteArray& bytes);

}  // namespace StringUtils
