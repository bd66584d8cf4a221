#include "base/Encoding.h"

#include <array>

namespace {

// Encoded surrogates pass, unlike in Qt's own check: other programs write them into their files.
bool IsUtf8(const QByteArray& bytes) {
  const auto within = [&bytes](qsizetype at, int low, int high) {
    return at < bytes.size() && static_cast<uchar>(bytes[at]) >= low && static_cast<uchar>(bytes[at]) <= high;
  };
  for (qsizetype i = 0; i < bytes.size();) {
    const int lead = static_cast<uchar>(bytes[i]);
    if (lead < 0x80) {
      ++i;
      continue;
    }
    const int more = lead >= 0xC2 && lead <= 0xDF   ? 1
                     : lead >= 0xE0 && lead <= 0xEF ? 2
                     : lead >= 0xF0 && lead <= 0xF4 ? 3
                                                    : 0;
    // The second byte's range keeps out overlong forms and what lies beyond the last character.
    const int low = lead == 0xE0 ? 0xA0 : lead == 0xF0 ? 0x90 : 0x80;
    const int high = lead == 0xF4 ? 0x8F : 0xBF;
    if (more == 0 || !within(i + 1, low, high)) return false;
    for (int k = 2; k <= more; ++k)
      if (!within(i + k, 0x80, 0xBF)) return false;
    i += more + 1;
  }
  return true;
}

}  // namespace

TextEncoding GuessEncoding(const QByteArray& bytes) {
  if (std::all_of(bytes.begin(), bytes.end(), [](char c) { return static_cast<uchar>(c) < 0x80; }))
    return TextEncoding::Ascii;
  if (bytes.startsWith(QByteArray("\0\0\xFE\xFF", 4))) return TextEncoding::Utf32BE;
  if (bytes.startsWith(QByteArray("\xFF\xFE\0\0", 4))) return TextEncoding::Utf32LE;
  if (bytes.startsWith("\xFE\xFF")) return TextEncoding::Utf16BE;
  if (bytes.startsWith("\xFF\xFE")) return TextEncoding::Utf16LE;

  // UTF-16 without a mark: letters of western languages have their zero bytes all on one side.
  std::array<qsizetype, 2> zeros{};
  for (qsizetype i = 0; i < bytes.size(); ++i) zeros[static_cast<size_t>(i % 2)] += bytes[i] == 0;
  const qsizetype half = (bytes.size() - 1) / 2;
  if (zeros[1] * 2 < zeros[0] && zeros[0] > half) return TextEncoding::Utf16BE;
  if (zeros[0] * 2 < zeros[1] && zeros[1] > half) return TextEncoding::Utf16LE;

  return IsUtf8(bytes) ? TextEncoding::Utf8 : TextEncoding::SystemDefault;
}
