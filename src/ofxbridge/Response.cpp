#include "ofxbridge/Response.h"

#include <algorithm>
#include <cstdlib>

#include "ofxbridge/Text.h"

namespace Ofx {

namespace {

constexpr int64_t FirstError = 2000, WantsNewPassword = 15000;  // the latter can come with all that was asked for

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

Failure Missing(const Document& document, const char* what) {
  const Element& signOn = document.Root().Find("SONRS");
  return CodeOf(signOn) != 0 ? RefusalOf(signOn) : Failure(Unreadable, what);
}

}  // namespace

bool IsRefused(const Element& response) {
  const std::string severity = ToUpper(response.Find("STATUS").Text("SEVERITY"));
  const int64_t code = CodeOf(response);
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

const Element& FindStatement(const Document& document, std::string_view response, std::string_view row) {
  const Element* best = nullptr;
  int bestRank = -1;
  for (const Element* statement : document.Root().All(response)) {
    const int rank = IsRefused(*statement) ? 0 : statement->Find(row) ? 2 : 1;
    if (rank <= bestRank) continue;
    best = statement;
    bestRank = rank;
  }
  if (!best) throw Missing(document, "There is no statement of this kind.");
  CheckStatus(*best);
  return *best;
}

int64_t CountStatements(const Document& document) {
  constexpr std::string_view kinds[] = {"STMTTRNRS", "CCSTMTTRNRS", "INVSTMTTRNRS"};
  const std::vector<const Element*> statements = document.Root().All(kinds);
  return std::count_if(statements.begin(), statements.end(), [](const Element* statement) {
    return statement->Find("STMTTRN") || statement->Find("INVTRAN");
  });
}

std::string TransactionAmount(const Element& row) {
  const std::string amount = row.Text("TRNAMT");
  if (amount.empty()) throw Failure(Unreadable, "An amount is missing.");
  return ReadAmount(amount);
}

std::string RateOf(const Element& row, const std::string& statementMoney) {
  const Element& currency = row.Find("CURRENCY");  // ORIGCURRENCY only tells what the amount was before
  const bool isForeign = currency && currency.Text("CURSYM") != statementMoney;
  return isForeign ? ReadAmount(currency.Text("CURRATE")) : "";
}

}  // namespace Ofx
