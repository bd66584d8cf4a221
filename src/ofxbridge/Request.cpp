/*
 * Writes the text of a request from the inside out: values become lines, and aggregates wrap them.
 * Escaping and the change to Windows-1252 happen in ValueAsTyped, so the content given to
 * Aggregate has to be finished markup. The charset in the head has to match that change.
 */
#include "ofxbridge/Request.h"

#include <algorithm>
#include <random>

#include "ofxbridge/Text.h"

namespace Ofx {

std::string Aggregate(std::string_view name, const std::string& content) {
  return "<" + std::string(name) + ">\r\n" + content + "</" + std::string(name) + ">\r\n";
}

std::string Value(std::string_view name, std::string_view text) {
  return Trim(text).empty() ? "" : ValueAsTyped(name, text);
}

std::string ValueAsTyped(std::string_view name, std::string_view text) {
  std::string value = "<" + std::string(name) + ">";
  // Control characters turn into blanks, so a line break can't end the value early. Without the
  // cast, a letter such as 0xE9 could count as negative and be blanked too.
  for (const char c : ToWindows1252(text)) {
    if (c == '&')
      value += "&amp;";
    else if (c == '<')
      value += "&lt;";
    else if (c == '>')
      value += "&gt;";
    else
      value += static_cast<unsigned char>(c) < ' ' ? ' ' : c;
  }
  return value + "\r\n";
}

void CheckCharacters(const std::string& text, const std::string& whose) {
  const std::string sent = ToWindows1252(text);
  // A lost character adds a question mark, while typed ones count on both sides: "Ł?" has one
  // before and two after, so it fails.
  if (std::count(sent.begin(), sent.end(), '?') != std::count(text.begin(), text.end(), '?'))
    throw Failure(NotSent, whose + " has characters that can't be sent, so nothing was sent.");
}

std::string BankAccount(const std::string& bank, const std::string& account, int type) {
  constexpr const char* types[] = {"CHECKING", "SAVINGS", "MONEYMRKT", "CREDITLINE"};
  // A type outside 0 to 3 counts as CHECKING.
  return Aggregate("BANKACCTFROM", Value("BANKID", bank) + Value("ACCTID", account) +
                                       Value("ACCTTYPE", types[type >= 0 && type < 4 ? type : 0]));
}

std::string NewId() {
  std::random_device random;
  std::string id = "xxxxxxxx-xxxx-4xxx-8xxx-xxxxxxxxxxxx";
  // The 4 and the 8 stay as they are: they mark the id as a random UUID.
  for (char& c : id)
    if (c == 'x') c = "0123456789abcdef"[random() % 16];
  return id;
}

std::string Head() {
  return "OFXHEADER:100\r\nDATA:OFXSGML\r\nVERSION:102\r\nSECURITY:NONE\r\nENCODING:USASCII\r\nCHARSET:1252\r\n"
         "COMPRESSION:NONE\r\nOLDFILEUID:NONE\r\nNEWFILEUID:" +
         NewId() + "\r\n\r\n";
}

}  // namespace Ofx
