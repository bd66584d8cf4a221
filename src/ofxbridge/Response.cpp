#include "ofxbridge/Response.h"

#include <cstdlib>

#include "ofxbridge/Text.h"

namespace Ofx {

bool IsRefused(const Element& response) {
  return ToUpper(response.Find("STATUS").Text("SEVERITY")) == "ERROR";
}

void CheckStatus(const Element& response) {
  if (!IsRefused(response)) return;
  const Element& status = response.Find("STATUS");
  const int64_t code = std::strtoll(status.Text("CODE").c_str(), nullptr, 10);
  const std::string message = status.Text("MESSAGE").substr(0, 255);
  throw Failure(code != 0 ? code : int64_t{Refused},
                message.empty() ? "The institution refused the request." : message);
}

const Element& Expect(const Document& document, std::string_view name) {
  const Element& found = document.Root().Find(name);
  if (!found) throw Failure(Unreadable, "The answer of the institution lacks what it was asked for.");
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
  if (!best) throw Failure(Unreadable, "There is no statement of this kind.");
  CheckStatus(*best);
  return *best;
}

std::string TransactionAmount(const Element& row) {
  const std::string amount = row.Text("TRNAMT");
  if (amount.empty()) throw Failure(Unreadable, "An amount is missing.");
  return ReadAmount(amount);
}

}  // namespace Ofx
