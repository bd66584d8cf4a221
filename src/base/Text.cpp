/*
 * Compares, searches, changes and decodes texts. Search goes through Find, whose positions count
 * from 1 and whose 0 means nothing found; Contains and ReplaceFirst build on that. Equal, Fold and
 * Upper rest on the same case folding, so they agree on which texts are the same, while Compare
 * follows the user's language. DecodeField chooses the encoding by looking at the bytes, whereas
 * Decode is told it.
 */
#include "base/Text.h"

#include <QCollator>
#include <QStringDecoder>

namespace {

// Letter by letter, so that a text keeps its length and both forms agree on which texts are equal.
template <class Convert>
QString EachLetter(const QString& text, Convert convert) {
  // In UTF-32 a letter beyond 0xFFFF is one unit, not a surrogate pair that could not be converted
  // by halves.
  std::u32string letters = text.toStdU32String();
  for (char32_t& letter : letters) letter = convert(letter);
  return QString::fromStdU32String(letters);
}

// What Windows-1252 has between Latin-1's letters: 0x80 to 0x9F.
constexpr char16_t Windows1252[] = {0x20AC, 0x0081, 0x201A, 0x0192, 0x201E, 0x2026, 0x2020, 0x2021,
                                    0x02C6, 0x2030, 0x0160, 0x2039, 0x0152, 0x008D, 0x017D, 0x008F,
                                    0x0090, 0x2018, 0x2019, 0x201C, 0x201D, 0x2022, 0x2013, 0x2014,
                                    0x02DC, 0x2122, 0x0161, 0x203A, 0x0153, 0x009D, 0x017E, 0x0178};

QString FromWindows1252(const QByteArray& bytes) {
  QString text = QString::fromLatin1(bytes);
  // Latin-1 maps each byte to the same number, so the number less 0x80 is the index: 0x80 takes
  // entry 0, 0x20AC. Entries such as 0x0081 map to themselves.
  for (QChar& letter : text)
    if (letter >= QChar(0x80) && letter <= QChar(0x9F)) letter = Windows1252[letter.unicode() - 0x80];
  return text;
}

}  // namespace

bool Equal(const QString& a, const QString& b) {
  // Folding letter by letter keeps the length, so texts of different size can't be equal and need
  // no comparison.
  return a.size() == b.size() && a.compare(b, Qt::CaseInsensitive) == 0;
}

int Compare(const QString& a, const QString& b) {
  static QLocale user;
  static std::optional<QCollator> order;
  // The collator is kept between calls, as a sort makes many, and is built anew when the default
  // locale has changed.
  if (!order || user != QLocale()) {
    user = QLocale();
    // Without a language, letters with accents stand where most languages have them.
    order.emplace(user.collation() == QLocale::c() ? QLocale(QLocale::English) : user.collation());
    order->setCaseSensitivity(Qt::CaseInsensitive);
  }
  return order->compare(a, b);
}

// Find("banana", "AN", 3) searches from index 2, finds index 3 and answers 4. A miss is -1 and
// becomes 0. Positions below 1 count as 1, and an empty part is never found.
int64_t Find(const QString& text, const QString& part, int64_t from) {
  if (part.isEmpty()) return 0;
  return text.indexOf(part, std::max<int64_t>(from, 1) - 1, Qt::CaseInsensitive) + 1;
}

bool Contains(const QString& text, const QString& part) {
  return Find(text, part) > 0;
}

bool StartsWith(const QString& text, const QString& part) {
  return text.startsWith(part, Qt::CaseInsensitive);
}

bool EndsWith(const QString& text, const QString& part) {
  return text.endsWith(part, Qt::CaseInsensitive);
}

QString ReplaceFirst(const QString& text, const QString& part, const QString& replacement) {
  const int64_t place = Find(text, part);
  return place == 0 ? text : QString(text).replace(place - 1, part.size(), replacement);
}

QString ReplaceAll(const QString& text, const QString& part, const QString& replacement) {
  // Qt would put the replacement between all letters for an empty part, so the text is returned as
  // it is.
  return part.isEmpty() ? text : QString(text).replace(part, replacement, Qt::CaseInsensitive);
}

QStringList Split(const QString& text, const QString& separator) {
  if (text.isEmpty()) return {};
  // An empty separator leaves the text in one piece.
  return separator.isEmpty() ? QStringList(text) : text.split(separator, Qt::KeepEmptyParts, Qt::CaseInsensitive);
}

QString Trim(const QString& text) {
  return text.trimmed();
}

QString Fold(const QString& text) {
  return EachLetter(text, [](char32_t letter) { return QChar::toCaseFolded(letter); });
}

// The Kelvin sign, U+212A, is a capital already; folded to k first, it becomes the plain K like
// any other k.
QString Upper(const QString& text) {
  // Folded first: texts that are equal have the same capitals.
  return EachLetter(text, [](char32_t letter) { return QChar::toUpper(QChar::toCaseFolded(letter)); });
}

QString ToLineEnds(const QString& text) {
  // Pairs go first; otherwise CR LF would become two line ends.
  return QString(text).replace("\r\n", "\n").replace('\r', '\n');
}

QString Decode(const QByteArray& bytes, TextEncoding encoding) {
  switch (encoding) {
    case TextEncoding::SystemDefault:
      // The charset of every locale is UTF-8 today; what is not UTF-8 comes from files of other systems.
      return FromWindows1252(bytes);
    case TextEncoding::SystemUtf16:
      return QStringDecoder(QStringDecoder::Utf16)(bytes);
    case TextEncoding::Utf16BE:
      return QStringDecoder(QStringDecoder::Utf16BE)(bytes);
    case TextEncoding::Utf16LE:
      return QStringDecoder(QStringDecoder::Utf16LE)(bytes);
    case TextEncoding::Utf32BE:
      return QStringDecoder(QStringDecoder::Utf32BE)(bytes);
    case TextEncoding::Utf32LE:
      return QStringDecoder(QStringDecoder::Utf32LE)(bytes);
    case TextEncoding::Ascii:
      // Bytes from 0x80 up are kept as Latin-1 letters instead of being replaced.
      return QString::fromLatin1(bytes);
    case TextEncoding::Utf8:
      break;
  }
  return QStringDecoder(QStringDecoder::Utf8)(bytes);
}

QString DecodeField(const QByteArray& bytes) {
  // The single byte E9 is not valid UTF-8 and is read as é by way of Windows-1252; C3 A9 is valid
  // and gives é as well.
  return QByteArrayView(bytes).isValidUtf8() ? QString::fromUtf8(bytes) : FromWindows1252(bytes);
}
