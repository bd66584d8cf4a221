/*
 * Finds statements and their status in an answer that was read into a Document, and turns refusals
 * and gaps into Failures. FindStatement picks one account among several and gathers its parts,
 * from which AccountStatement then takes rows and balance. The elements belong to the Document, so
 * it has to outlive what is returned here.
 */
#include "ofxbridge/Response.h"

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <optional>

#include "ofxbridge/Text.h"

namespace Ofx {

namespace {

constexpr int64_t FirstError = 2000, WantsNewPassword = 15000;  // the latter can come with all that was asked for

// A status that is missing or no number gives 0, the same as success.
int64_t CodeOf(const Element& response) {
  return std::strtoll(response.Find("STATUS").Text("CODE").c_str(), nullptr, 10);
}

Failure RefusalOf(const Element& response) {
  const int64_t code = CodeOf(response);
  const std::string message = response.Find("STATUS").Text("MESSAGE").substr(0, 255);
  const char* const plain = code == WantsNewPassword ? "The institution wants you to change your password."
                                                     : "The institution refused the request.";
  return {code != 0 ? code : int64_t{Refused}, message.empty() ? plain : message};
}

// A part can be absent because the sign-on failed, so a nonzero code there is reported instead of
// the plain gap.
Failure Missing(const Document& document, const char* what) {
  const Element& signOn = document.Root().Find("SONRS");
  return CodeOf(signOn) != 0 ? RefusalOf(signOn) : Failure(Unreadable, what);
}

// Whose statement it is. Checking and savings can have one number, and a number accounts in several currencies.
std::string OwnerOf(const Element& statement) {
  constexpr std::string_view kinds[] = {"BANKACCTFROM", "CCACCTFROM", "INVACCTFROM"};
  const std::vector<const Element*> owners = statement.All(kinds);
  return owners.empty() ? "" : owners.front()->Markup() + statement.Text("CURDEF");
}

// None for what is no date: nothing else depends on it.
std::optional<std::chrono::sys_days> DayOf(const std::string& text) {
  using namespace std::chrono;
  // 20240131 splits into 2024, 1 and 31. In "2024-01-31" the number stops at the dash, which
  // leaves month 20 and so no date.
  const unsigned long digits = std::strtoul(text.substr(0, 8).c_str(), nullptr, 10);
  const year_month_day date(year(static_cast<int>(digits / 10000)), month(digits / 100 % 100), day(digits % 100));
  return date.ok() ? std::optional(sys_days(date)) : std::nullopt;
}

}  // namespace

bool IsRefused(const Element& response) {
  const std::string severity = ToUpper(response.Find("STATUS").Text("SEVERITY"));
  const int64_t code = CodeOf(response);
  // The severity decides when there is one. Without it the code does: 2003 is an error, 15000
  // isn't.
  return severity.empty() ? code >= FirstError && code != WantsNewPassword : severity == "ERROR";
}

void CheckStatus(const Element& response) {
  if (IsRefused(response)) throw RefusalOf(response);
}

const Element& Expect(const Document& document, std::string_view name) {
  const Element& found = document.Root().Find(name);
  if (!found) throw Missing(document, "The answer of the institution lacks what it was asked for.");
  return found;
}

const Element& FindResponse(const Document& document, std::string_view name) {
  const Element& response = Expect(document, name);
  CheckStatus(response);
  return response;
}

std::vector<const Element*> AccountStatement::All(std::span<const std::string_view> rows) const {
  std::vector<const Element*> all;
  for (const Element* part : Parts)
    for (const Element* row : part->All(rows)) all.push_back(row);
  return all;
}

bool AccountStatement::BalanceIsLater() const {
  const auto end = DayOf(Newest->Text("DTEND")), balance = DayOf(Newest->Text("DTASOF"));
  // From 20240131 to 20240203 are three days, which isn't later yet; 20240204 is. When one of the
  // dates is missing, the answer is no.
  return end && balance && *balance - *end > std::chrono::days(3);
}

AccountStatement FindStatement(const Document& document, std::string_view response, std::string_view row) {
  const std::vector<const Element*> statements = document.Root().All(response);
  const auto rank = [&](const Element* statement) { return IsRefused(*statement) ? 0 : statement->Find(row) ? 2 : 1; };
  // The first of the highest rank wins. A refused one ranks lowest, so CheckStatus below throws
  // just when all of them were refused.
  const auto best = std::ranges::max_element(statements, {}, rank);
  if (best == statements.end()) throw Missing(document, "There is no statement of this kind.");
  CheckStatus(**best);

  AccountStatement found;
  const std::string owner = OwnerOf(**best);
  // The best one is taken even if it names no account, so Parts isn't empty and Newest has
  // something to point to. Without an owner nothing else joins it, as two nameless statements
  // could belong to different accounts.
  for (const Element* part : statements)
    if (part == *best || (!owner.empty() && !IsRefused(*part) && OwnerOf(*part) == owner)) found.Parts.push_back(part);
  // Dates written as YYYYMMDD sort as text in the order of time, and a missing one sorts lowest.
  found.Newest = *std::ranges::max_element(found.Parts, {}, [](const Element* part) { return part->Text("DTEND"); });
  return found;
}

int64_t CountStatements(const Document& document) {
  constexpr std::string_view kinds[] = {"STMTTRNRS", "CCSTMTTRNRS", "INVSTMTTRNRS"};
  int64_t count = 0;
  std::set<std::string> owners;
  for (const Element* statement : document.Root().All(kinds)) {
    if (!statement->Find("STMTTRN") && !statement->Find("INVTRAN")) continue;
    const std::string owner = OwnerOf(*statement);
    // An owner counts once: three monthly parts of one card add 1. Statements without an owner
    // can't be compared, so they add 1 each.
    count += owner.empty() || owners.insert(owner).second;
  }
  return count;
}

std::string TransactionAmount(const Element& row) {
  const std::string amount = row.Text("TRNAMT");
  // ReadAmount lets an empty text pass, so the gap has to be caught here.
  if (amount.empty()) throw Failure(Unreadable, "An amount is missing.");
  return ReadAmount(amount);
}

std::string RateOf(const Element& row, const std::string& statementMoney) {
  const Element& currency = row.Find("CURRENCY");  // ORIGCURRENCY only tells what the amount was before
  const bool isForeign = currency && currency.Text("CURSYM") != statementMoney;
  return isForeign ? ReadAmount(currency.Text("CURRATE")) : "";
}

}  // namespace Ofx
