/*
 * Checks how text is compared, sorted, searched and decoded. Equal, Fold and Upper are tested
 * together, because they have to agree on which letters count as the same. Sorting follows the
 * default locale, which its test changes and puts back. Decode is told the encoding, while
 * GuessEncoding has to find it in the bytes.
 */
#include "base/Text.h"

#include <gtest/gtest.h>

#include "base/Encoding.h"

TEST(Text, SameLettersAreEqualInTheProgramAndInSql) {
  // The dotless i is the one letter whose capital belongs to another.
  std::unordered_map<QString, QString> byUpper;
  for (char32_t letter = 1; letter < 0x20000; ++letter) {
    if (QChar::isSurrogate(letter) || letter == U'ı') continue;
    const QString text = QString::fromUcs4(&letter, 1);
    // try_emplace keeps the first letter found for a capital, so later letters with that capital
    // are compared with it and not with themselves.
    const QString& first = byUpper.try_emplace(Upper(text), text).first->second;
    ASSERT_TRUE(Equal(first, text)) << uint32_t(letter);
    ASSERT_EQ(Fold(first), Fold(text)) << uint32_t(letter);
    ASSERT_EQ(Upper(text), Upper(Fold(text))) << uint32_t(letter);
  }
  EXPECT_FALSE(Equal("Rent ", "Rent"));
  EXPECT_LT(Compare("apple", "Banana"), 0);
}

TEST(Text, NamesAreSortedAsTheUsersLanguageDoesIt) {
  const std::pair<const char*, QStringList> cases[] = {
      {"de_DE", {"apple", "Ärzte", "Łódź", "Mouse", "Visa", "Visa 2", "Zoo"}},
      {"sv_SE", {"apple", "Łódź", "Mouse", "Visa", "Visa 2", "Zoo", "Ärzte"}},
      {"C", {"apple", "Ärzte", "Łódź", "Mouse", "Visa", "Visa 2", "Zoo"}},
  };
  for (const auto& [language, names] : cases) {
    QLocale::setDefault(QLocale(language));
    QStringList sorted = names;
    // A plain sort puts Ärzte and Łódź behind Zoo, so the expected order has to come from Compare.
    std::sort(sorted.begin(), sorted.end());
    std::stable_sort(sorted.begin(), sorted.end(), [](const auto& a, const auto& b) { return Compare(a, b) < 0; });
    EXPECT_EQ(sorted, names) << language;
  }
  QLocale::setDefault(QLocale::system());
}

TEST(Text, PartsAreFoundCutAndReplaced) {
  EXPECT_EQ(Find("Bücher, BÜCHER", "bücher"), 1);
  // Positions count from 1, and 0 means not found: a search from 2 passes over the first word and
  // meets the second at 9.
  EXPECT_EQ(Find("Bücher, BÜCHER", "bücher", 2), 9);
  EXPECT_EQ(Find("Bücher", "", 1), 0);
  EXPECT_EQ(ReplaceFirst("a-A-a", "A", "b"), "b-A-a");
  // The inserted aa is not searched again, or the replacing would never end.
  EXPECT_EQ(ReplaceAll("a-A-a", "A", "aa"), "aa-aa-aa");
  EXPECT_EQ(ReplaceAll("text", "", "x"), "text");
  EXPECT_EQ(Split("Food:", ":"), QStringList({"Food", ""}));
  EXPECT_EQ(Split("", ":"), QStringList());
  EXPECT_EQ(ToLineEnds("a\r\nb\rc\n"), "a\nb\nc\n");
}

TEST(Text, BytesAreReadInTheirEncoding) {
  using enum TextEncoding;
  // Arrays with zero bytes state their length, since a C string would stop at the first zero.
  const struct {
    QByteArray Bytes;
    TextEncoding Encoding;
    QString Text;
  } cases[] = {
      {"Caf\xE9 \x80 5", SystemDefault, "Café € 5"},
      {"Caf\xC3\xA9", Utf8, "Café"},
      {"ATM", Ascii, "ATM"},
      {QByteArray("\xFE\xFF\0\xE9", 4), Utf16BE, "é"},
      {QByteArray("\xFF\xFE\xE9\0", 4), Utf16LE, "é"},
      {QByteArray("\xE9\0", 2), SystemUtf16, "é"},
      {QByteArray("\0\0\xFE\xFF\0\0\0\xE9", 8), Utf32BE, "é"},
      {QByteArray("\xFF\xFE\0\0\xE9\0\0\0", 8), Utf32LE, "é"},
  };
  for (const auto& one : cases) EXPECT_EQ(Decode(one.Bytes, one.Encoding), one.Text) << one.Bytes.toHex().constData();
  EXPECT_EQ(DecodeField("M\xFCller"), "Müller");
  EXPECT_EQ(DecodeField("Müller"), "Müller");
}

TEST(Text, GuessesEncodings) {
  using enum TextEncoding;
  // FF FE alone means UTF-16, but with two zeros behind it UTF-32. C0 AF and a cut-off C3 are not
  // valid UTF-8, so they fall to SystemDefault.
  const std::pair<QByteArray, TextEncoding> cases[] = {
      {"", Ascii},
      {"Rent", Ascii},
      {QByteArray("\xFF\xFE"), Utf16LE},
      {QByteArray("\xFF\xFE\0\0A\0\0\0", 8), Utf32LE},
      {QByteArray("A\0\xE9\0A\0", 6), Utf16LE},
      {QByteArray("\0A\0\xE9\0A", 6), Utf16BE},
      {"Caf\xC3\xA9", Utf8},
      {"Caf\xE9 au lait", SystemDefault},
      {"\xC0\xAF", SystemDefault},
      {"cut \xC3", SystemDefault},
  };
  for (const auto& [bytes, encoding] : cases) EXPECT_EQ(GuessEncoding(bytes), encoding) << bytes.toHex().toStdString();
}
