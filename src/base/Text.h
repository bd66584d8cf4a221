// Texts as the program compares, searches and cuts them: without regard to letter case, positions counted from 1.
// Only passwords are compared with ==.
#pragma once

bool Equal(const QString& a, const QString& b);
// Below 0, 0 or above 0; the one order of every ascending sort, as the user's language has it.
int Compare(const QString& a, const QString& b);

// Position of the first find at or after a position; 0 when there is none.
int64_t Find(const QString& text, const QString& part, int64_t from = 1);
bool Contains(const QString& text, const QString& part);
bool StartsWith(const QString& text, const QString& part);
bool EndsWith(const QString& text, const QString& part);
QString ReplaceFirst(const QString& text, const QString& part, const QString& replacement);
QString ReplaceAll(const QString& text, const QString& part, const QString& replacement);
// "a:" gives "a" and ""; an empty text gives no piece at all.
QStringList Split(const QString& text, const QString& separator);

QString Trim(const QString& text);
QString Upper(const QString& text);  // as the SQL function UPPER does
// Equal texts have the same folded text: the key of maps.
QString Fold(const QString& text);

// Line ends are LF everywhere inside the program.
inline const QString LineEnd = QStringLiteral("\n");
QString ToLineEnds(const QString& text);

// Bytes of files, fields and libraries stay bytes until their encoding is known.
enum class TextEncoding { SystemUtf16, Utf16BE, Utf16LE, Utf32BE, Utf32LE, Ascii, Utf8, SystemDefault };
// Never fails; bytes that are wrong in the encoding become replacement characters.
QString Decode(const QByteArray& bytes, TextEncoding encoding);
// UTF-8 when the bytes are valid UTF-8, else the system's default encoding.
QString DecodeField(const QByteArray& bytes);
