// Texts, amounts and dates as institutions write them, and as the program reads them.
#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>

namespace Ofx {

// What ends an operation: a code, and the text for the user.
struct Failure : std::runtime_error {
  Failure(int64_t code, const std::string& text) : std::runtime_error(text), Code(code) {}
  int64_t Code;
};
enum FailureCode { Unreadable = 1, Unbalanced, Refused, NotSent };

// An element has neither value nor end tag. The program looks for these words and takes what follows as its name.
struct UnbalancedTag : Failure {
  explicit UnbalancedTag(const std::string& name) : Failure(Unbalanced, "Unbalanced element tag: " + name) {}
};

std::string_view Trim(std::string_view text);
std::string ToUpper(std::string text);

// The text of an answer or a file as UTF-8. Its head tells the encoding; but many institutions send UTF-8 and call it
// something else, so text that is UTF-8 throughout stays as it is.
std::string ToUtf8(const std::string& data);
// Requests go out in Windows-1252; "?" stands for what it lacks.
std::string ToWindows1252(std::string_view utf8);

// "-1.234,50" and "-1234.50" are both -1234.50. Fails on what is no number; no text stays no text.
std::string ReadAmount(const std::string& text);

// A day and a time without a zone: a transaction stays on the day that the institution wrote, wherever it is read.
struct Moment {
  int Year = 0, Month = 0, Day = 0, Hour = 0, Minute = 0, Second = 0;

  static Moment Now();  // in UTC, which is what a time without a zone means on the wire
  // Reads "20160315120000.000[-5:EST]", with or without the time.
  static Moment FromWire(const std::string& text);
  // Patterns are made of yyyy, MM, dd, HH, hh, mm, ss, xxx (thousandths) and a (AM or PM). A text may end before its
  // pattern does, at best behind the date.
  static Moment FromText(std::string_view text, std::string_view pattern);
  std::string ToText(std::string_view pattern) const;

 private:
  void Check(std::string_view text) const;
};

}  // namespace Ofx
