// The encoding of bytes that don't tell it themselves.
#pragma once

#include "base/Text.h"

TextEncoding GuessEncoding(const QByteArray& bytes);
