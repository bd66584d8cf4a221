// The text of requests.
//
//   Aggregate("BANKACCTFROM", Value("BANKID", bank) + Value("ACCTID", account))
#pragma once

#include <string>
#include <string_view>

namespace Ofx {

std::string Aggregate(std::string_view name, const std::string& content);
// What has no text is left out.
std::string Value(std::string_view name, std::string_view text);
// Also when it is made of blanks, as a password can be.
std::string ValueAsTyped(std::string_view name, std::string_view text);
// Fails when the text has a character that a request can't hold: it would arrive as "?". Whose text it is, the user is
// told.
void CheckCharacters(const std::string& text, const std::string& whose);

// The place of the account's type in the list CHECKING, SAVINGS, MONEYMRKT, CREDITLINE.
std::string BankAccount(const std::string& bank, const std::string& account, int type);

std::string NewId();
// The head that goes before <OFX>.
std::string Head();

}  // namespace Ofx
