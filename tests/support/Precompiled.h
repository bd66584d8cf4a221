// As for the program, with the test library.
#pragma once

#include <gtest/gtest.h>

#include "framework/Precompiled.h"

// Failed comparisons show the text itself.
inline std::ostream& operator<<(std::ostream& out, const QString& text) {
  return out << text.toStdString();
}
inline void PrintTo(const QString& text, std::ostream* out) {
  *out << '"' << text << '"';
}
