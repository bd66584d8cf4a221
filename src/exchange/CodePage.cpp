#include "exchange/CodePage.h"

#include <QLocale>
#include <QRegularExpression>
#include <QStringDecoder>

#include "base/Encoding.h"

namespace ImportExport {

namespace {

struct CodePage {
  const char* Name = nullptr;
  const char* OwnLetters = "";  // a pattern of what no western bank writes within a word, unlike "Caffè" and "Nº 5"
};

CodePage UsersCodePage() {
  using enum QLocale::Language;
  switch (QLocale().language()) {
    case Polish:
      return {"windows-1250", "[ąłśźż]"};
    case Czech:
    case Slovak:
      return {"windows-1250", "[šťžľ]|[čďěňřů][áéíóúý]|[áéíóúý][čďěňřů]"};
    case Slovenian:
    case Croatian:
    case Bosnian:
      return {"windows-1250", "[šťž]"};
    case Hungarian:
      return {"windows-1250", "[őű]"};
    case Romanian:
      return {"windows-1250", "ţ|\\p{L}ş\\p{L}"};
    case Russian:
    case Ukrainian:
    case Belarusian:
    case Bulgarian:
    case Serbian:
    case Macedonian:
      return {"windows-1251", "\\p{Cyrillic}{3}"};
    case Greek:
      return {"windows-1253", "\\p{Greek}{3}"};
    case Turkish:
      return {"windows-1254", "[ğış]"};
    case Lithuanian:
    case Latvian:
    case Estonian:
      return {"windows-1257", "[šž]"};
    default:
      return {};
  }
}

// "SPÓŁKA" in Windows-1250 passes for UTF-8 too, with a letter of Tajik, "plášť" with one of Ogham, and "ТІНІ" in
// Windows-1251 with a Cyrillic and a Greek one; but hardly a word does with two side by side as Hebrew or Georgian has
// them.
bool IsUtf8(const QByteArray& line) {
  const auto startsUsualLetter = [](char c) {  // of Europe, or a sign, an emoji or a letter of East Asia
    constexpr std::string_view europe = "\xC2\xC3\xC4\xC5\xCE\xCF\xD0\xD1";
    return static_cast<uchar>(c) >= 0xE2 || europe.find(c) != std::string_view::npos;
  };
  static const QRegularExpression otherLetters("([^\\P{L}\\p{Latin}\\p{Greek}\\p{Cyrillic}]\\p{M}*){2}");
  return GuessEncoding(line) == TextEncoding::Utf8 &&
         (std::ranges::any_of(line, startsUsualLetter) || QString::fromUtf8(line).contains(otherLetters));
}

}  // namespace

std::optional<QByteArray> FromCodePage(TextInputStream& stream) {
  const auto [name, ownLetters] = UsersCodePage();
  if (!name) return {};
  const QRegularExpression word(QString("\\p{L}(%1)|(%1)\\p{L}").arg(ownLetters),
                                QRegularExpression::CaseInsensitiveOption);
  QStringDecoder decode(name);
  QByteArray text;
  bool hasOwnLetters = false;
  while (!stream.AtEnd()) {
    QByteArray line = stream.ReadLine();
    if (line.contains('\0')) return {};
    if (GuessEncoding(line) != TextEncoding::Ascii && !IsUtf8(line)) {
      const QString read = decode(line);
      hasOwnLetters = hasOwnLetters || read.contains(word);
      line = read.toUtf8();
    }
    text += line + '\n';
  }
  return hasOwnLetters ? std::optional(text) : std::nullopt;
}

}  // namespace ImportExport
