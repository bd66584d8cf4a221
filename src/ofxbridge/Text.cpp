/*
 * Changes text between what institutions write and what the program works with: UTF-8, amounts
 * with a decimal point, and dates split into a Moment. ToUtf8 tries valid UTF-8 first, then the
 * code page that the head names, and last Windows-1252 byte by byte; ToWindows1252 goes the other
 * way for requests. FromText and ToText walk through a pattern with the same table of fields.
 * Amounts and dates that can't be read throw a Failure.
 */
#include "ofxbridge/Text.h"

#include <iconv.h>

#include <algorithm>
#include <array>
#include <cstdio>
#include <ctime>

namespace Ofx {
namespace {

// What Windows-1252 has in the places 80 to 9F. All others are those of Unicode.
constexpr std::array<unsigned, 32> Windows1252 = {0x20AC, 0x0081, 0x201A, 0x0192, 0x201E, 0x2026, 0x2020, 0x2021,
                                                  0x02C6, 0x2030, 0x0160, 0x2039, 0x0152, 0x008D, 0x017D, 0x008F,
                                                  0x0090, 0x2018, 0x2019, 0x201C, 0x201D, 0x2022, 0x2013, 0x2014,
                                                  0x02DC, 0x2122, 0x0161, 0x203A, 0x0153, 0x009D, 0x017E, 0x0178};

// No code in the table is above 0xFFFF, so three bytes suffice. 0x80 becomes 0x20AC and is written
// as E2 82 AC; 0xE9 keeps its code and is written as C3 A9.
void AppendWindows(std::string& text, unsigned char byte) {
  const unsigned character = byte >= 0x80 && byte < 0xA0 ? Windows1252[byte - 0x80] : byte;
  if (character < 0x80) {
    text += static_cast<char>(character);
  } else if (character < 0x800) {
    text += static_cast<char>(0xC0 | character >> 6);
    text += static_cast<char>(0x80 | (character & 0x3F));
  } else {
    text += static_cast<char>(0xE0 | character >> 12);
    text += static_cast<char>(0x80 | (character >> 6 & 0x3F));
    text += static_cast<char>(0x80 | (character & 0x3F));
  }
}

struct Utf8Character {
  size_t Length = 0;  // 0: the bytes are no UTF-8
  unsigned Code = 0;
};

// The text mustn't be empty, as its first byte is read at once.
Utf8Character ReadUtf8(std::string_view text) {
  const auto first = static_cast<unsigned char>(text[0]);
  if (first < 0x80) return {1, first};
  const size_t length = first >= 0xC2 && first < 0xE0   ? 2
                        : (first & 0xF0) == 0xE0        ? 3
                        : first >= 0xF0 && first < 0xF5 ? 4
                                                        : 0;
  if (length == 0 || text.size() < length) return {};
  // Keeps the bits of the first byte that belong to the code. For E2 82 AC the mask is 0x0F, which
  // leaves 2, and the next two bytes add six bits each: 0x20AC.
  unsigned code = first & (0x7F >> length);
  for (size_t i = 1; i < length; ++i) {
    const auto next = static_cast<unsigned char>(text[i]);
    if ((next & 0xC0) != 0x80) return {};
    code = code << 6 | (next & 0x3F);
  }
  const bool overlong = code < (length == 2 ? 0x80U : length == 3 ? 0x800U : 0x10000U);
  if (overlong || code > 0x10FFFF || (code >= 0xD800 && code < 0xE000)) return {};
  return {length, code};
}

bool IsDigit(char c) {
  return c >= '0' && c <= '9';
}

// The code page that the head of a file names, for iconv; none for those of western Europe.
std::string CodePageOf(const std::string& head) {
  constexpr std::pair<std::string_view, std::string_view> marks[] = {
      {"8859-", "ISO-8859-"}, {"CHARSET:", "CP"}, {"WINDOWS-", "CP"}};
  // Expects the head in capitals. A mark whose number is missing, 1252 or 1 doesn't end the
  // search, as the next mark can still name a code page. CHARSET:1250 gives CP1250.
  for (const auto& [mark, prefix] : marks) {
    const size_t found = head.find(mark);
    if (found == std::string::npos) continue;
    const auto start = head.begin() + static_cast<std::ptrdiff_t>(found + mark.size());
    const std::string number(start, std::find_if_not(start, head.end(), IsDigit));
    if (!number.empty() && number != "1252" && number != "1") return std::string(prefix) + number;
  }
  return {};
}

// "SPÓŁKA" in Windows-1250 passes for UTF-8 too, with a letter of Tajik.
bool IsUtf8(std::string_view text, bool isCentralEuropean) {
  bool isPlain = true, hasUsualLetter = false;
  while (!text.empty()) {
    const auto [length, code] = ReadUtf8(text);
    if (length == 0) return false;
    isPlain = isPlain && code < 0x80;
    // The D3 A3 in that word reads as 0x4E3, which is neither below 0x180 nor from 0x2000 up. One
    // usual letter anywhere is enough to accept the text.
    hasUsualLetter = hasUsualLetter || (code >= 0x80 && code < 0x180) || code >= 0x2000;
    text.remove_prefix(length);
  }
  return isPlain || hasUsualLetter || !isCentralEuropean;
}

// No text when there is no such code page.
std::string FromCodePage(std::string data, const std::string& name) {
  if (name.empty()) return {};
  constexpr size_t longestLetter = 4;
  const iconv_t converter = iconv_open("UTF-8", name.c_str());
  if (converter == iconv_t(-1)) return {};
  // With four bytes for each byte of data, iconv stops for what it can't read, not for lack of
  // room.
  std::string text(data.size() * longestLetter, '\0');
  char *from = data.data(), *to = text.data();
  size_t left = data.size(), room = text.size();
  // A stop leaves pointers and counts at the bad byte. Stepping over that one byte lets iconv go
  // on, and makes sure that the loop ends.
  while (left > 0 && iconv(converter, &from, &left, &to, &room) == size_t(-1)) {
    *to++ = '?';  // the byte has no letter
    ++from;
    --left;
    --room;
  }
  iconv_close(converter);
  text.resize(text.size() - room);
  return text;
}

// The number of so many digits at the start of the text, which it loses; -1 when they aren't there.
int TakeNumber(std::string_view& text, size_t digits) {
  // A failure leaves the text as it was.
  if (text.size() < digits || !std::all_of(text.begin(), text.begin() + digits, IsDigit)) return -1;
  int number = 0;
  for (const char digit : text.substr(0, digits)) number = number * 10 + (digit - '0');
  text.remove_prefix(digits);
  return number;
}

struct Field {
  std::string_view Name;
  int Moment::*Value;
};
// Case matters: MM is the month, mm the minute. Fields with nullptr have no number in Moment and
// are told apart by name.
constexpr Field Fields[] = {{"yyyy", &Moment::Year}, {"YYYY", &Moment::Year}, {"MM", &Moment::Month},
                            {"dd", &Moment::Day},    {"HH", &Moment::Hour},   {"hh", &Moment::Hour},
                            {"mm", &Moment::Minute}, {"ss", &Moment::Second}, {"xxx", nullptr},
                            {"a", nullptr}};

// The field that a pattern begins with, or one without a name.
Field FieldAt(std::string_view pattern) {
  for (const Field& field : Fields)
    if (pattern.starts_with(field.Name)) return field;
  return {};
}

}  // namespace

std::string_view Trim(std::string_view text) {
  constexpr std::string_view blanks = " \t\r\n\v\f";
  const size_t first = text.find_first_not_of(blanks);
  if (first == std::string_view::npos) return {};
  return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

std::string ToUpper(std::string text) {
  for (char& c : text)
    if (c >= 'a' && c <= 'z') c -= 'a' - 'A';
  return text;
}

std::string ToUtf8(const std::string& data) {
  const std::string head = ToUpper(data.substr(0, std::min(data.find("<OFX>"), size_t{1000})));
  const bool mostlyUtf8 = head.find("UTF-8") != std::string::npos;
  const std::string codePage = mostlyUtf8 ? std::string() : CodePageOf(head);
  // This comes before the named code page, so data that is valid UTF-8 stays unchanged even if its
  // head names another one.
  if (IsUtf8(data, codePage == "CP1250" || codePage == "ISO-8859-2")) return data;
  if (std::string text = FromCodePage(data, codePage); !text.empty()) return text;
  std::string text;
  text.reserve(data.size() + data.size() / 8);
  for (std::string_view rest = data; !rest.empty();) {
    // When the head says UTF-8, good characters are copied whole and just the stray bytes go
    // through the Windows table. Otherwise the length stays 0 and each byte does.
    const size_t length = mostlyUtf8 ? ReadUtf8(rest).Length : 0;
    if (length == 0) AppendWindows(text, static_cast<unsigned char>(rest[0]));
    text += rest.substr(0, length);
    rest.remove_prefix(std::max(length, size_t{1}));
  }
  return text;
}

std::string ToWindows1252(std::string_view utf8) {
  std::string text;
  while (!utf8.empty()) {
    const Utf8Character character = ReadUtf8(utf8);
    // Bytes that are no UTF-8 have code 0, which the table lacks, so they become question marks
    // too. The euro sign, 0x20AC, is at place 0 and becomes 0x80.
    const auto place = std::find(Windows1252.begin(), Windows1252.end(), character.Code);
    if (character.Length > 0 && (character.Code < 0x80 || (character.Code >= 0xA0 && character.Code < 0x100)))
      text += static_cast<char>(character.Code);
    else
      text += place != Windows1252.end() ? static_cast<char>(0x80 + (place - Windows1252.begin())) : '?';
    utf8.remove_prefix(std::max(character.Length, size_t{1}));
  }
  return text;
}

std::string ReadAmount(const std::string& text) {
  std::string amount;
  for (const char c : text)
    if (c != ' ' && c != '+') amount += c;
  // The decimal mark is the last mark, unless the same one stands there twice.
  const size_t mark = amount.find_last_of(".,");
  // In "1.234,56" the last mark is the comma, and it stands there once: 1234.56. In "1,234,567" it
  // stands twice, so both go: 1234567.
  const bool decimal = mark != std::string::npos && std::count(amount.begin(), amount.end(), amount[mark]) == 1;
  if (decimal) amount[mark] = 'd';
  std::erase_if(amount, [](char c) { return c == '.' || c == ','; });
  std::replace(amount.begin(), amount.end(), 'd', '.');

  const std::string_view digits = std::string_view(amount).substr(amount.starts_with('-') ? 1 : 0);
  const bool number = std::all_of(digits.begin(), digits.end(), [](char c) { return IsDigit(c) || c == '.'; });
  // An empty text passes as an empty amount. A lone minus fails, as it has no digit.
  if (!text.empty() && (!number || !std::any_of(digits.begin(), digits.end(), IsDigit)))
    throw Failure(Unreadable, "\"" + text.substr(0, 40) + "\" is not an amount.");
  return amount;
}

Moment Moment::Now() {
  const std::time_t now = std::time(nullptr);
  std::tm utc;
  gmtime_r(&now, &utc);
  return {utc.tm_year + 1900, utc.tm_mon + 1, utc.tm_mday, utc.tm_hour, utc.tm_min, utc.tm_sec};
}

Moment Moment::FromWire(const std::string& text) {
  std::string_view rest = text;
  // The braces matter: they fix the order from left to right, and each call takes its digits off
  // the text.
  Moment moment{TakeNumber(rest, 4), TakeNumber(rest, 2), TakeNumber(rest, 2)};
  moment.Check(text);
  // The time can be missing: 20240131 alone is midnight. What follows the seconds isn't read.
  moment.Hour = std::max(TakeNumber(rest, 2), 0);
  moment.Minute = std::max(TakeNumber(rest, 2), 0);
  moment.Second = std::max(TakeNumber(rest, 2), 0);
  return moment;
}

Moment Moment::FromText(std::string_view text, std::string_view pattern) {
  Moment moment;
  std::string_view rest = Trim(text);
  while (!rest.empty() && !pattern.empty()) {
    const Field field = FieldAt(pattern);
    if (field.Value) {
      moment.*field.Value = TakeNumber(rest, field.Name.size());
    } else if (field.Name == "a") {
      // 12 AM becomes 0, 12 PM stays 12 and 3 PM becomes 15. The hour is changed here, so it has
      // to stand before this field; dropping the rest ends the loop.
      moment.Hour = moment.Hour % 12 + (rest.starts_with('P') || rest.starts_with('p') ? 12 : 0);
      rest = {};
    } else {
      // Signs between fields are skipped, not compared, so 31/01/2024 also fits dd.MM.yyyy. The
      // limit is needed because remove_prefix mustn't go past the end.
      rest.remove_prefix(std::min(rest.size(), std::max(field.Name.size(), size_t{1})));
    }
    pattern.remove_prefix(std::max(field.Name.size(), size_t{1}));
  }
  moment.Check(text);
  return moment;
}

std::string Moment::ToText(std::string_view pattern) const {
  std::string text;
  while (!pattern.empty()) {
    const Field field = FieldAt(pattern);
    if (field.Value) {
      // Hours 0 and 12 both give 12, and 15 gives 3.
      const int value = field.Name == "hh" ? (Hour + 11) % 12 + 1 : this->*field.Value;
      const std::string digits = std::to_string(value);
      // Without min the count of zeros would wrap around when a number is longer than its field.
      text.append(field.Name.size() - std::min(digits.size(), field.Name.size()), '0').append(digits);
    } else if (field.Name == "a") {
      text += Hour < 12 ? "AM" : "PM";
    } else {
      text += field.Name.empty() ? std::string(1, pattern[0]) : "000";
    }
    pattern.remove_prefix(std::max(field.Name.size(), size_t{1}));
  }
  return text;
}

void Moment::Check(std::string_view text) const {
  const bool leap = (Year % 4 == 0 && Year % 100 != 0) || Year % 400 == 0;
  const int days[] = {31, leap ? 29 : 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};
  // The month has to be checked before it serves as an index. The -1 that TakeNumber gives for
  // missing digits fails here too.
  if (Year < 1 || Month < 1 || Month > 12 || Day < 1 || Day > days[Month - 1])
    throw Failure(Unreadable,
                  text.empty() ? "A date is missing." : "\"" + std::string(text.substr(0, 40)) + "\" is not a date.");
}

}  // namespace Ofx
