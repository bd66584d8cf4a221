#include "ofxbridge/Response.h"

#include <algorithm>
#include <cstdlib>

#include "ofxbridge/Text.h"

namespace Ofx {
bool IsRefused(const Element& response) {
  return ToUpper(response.Find("STATUS").Text("SEVERITY")) == "ERROR";
}

void CheckStatus(const Element& response) {
  if (!IsRefused(response)) return;
  const Element& status = response.Find("STATUS");
  const std::string code = status.Text("CODE"), message = status.Text("MESSAGE");
  const int64_t number = std::strtoll(code.c_str(), nullptr, 10);
  throw Failure(number != 0 ? number : int64_t{kRefused},
                message.empty() ? "The institution refused the request with the code " + code + "." : message);
}

const Element& FindResponse(const Document& document, std::string_view name) {
  const Element& response = document.Root().Find(name);
  if (!response) throw Failure(kUnreadable, "The answer of the institution lacks what it was asked for.");
  CheckStatus(response);
  return response;
}

const Element& FindStatement(const Document& document, std::string_view response, std::string_view row) {
  const std::vector<const Element*> statements = document.Root().All(response);
  const auto rank = [&](const Element* statement) { return IsRefused(*statement) ? 0 : statement->Find(row) ? 2 : 1; };
  const auto best = std::max_element(statements.begin(), statements.end(),
                                     [&](const Element* a, const Element* b) { return rank(a) < rank(b); });
  if (best == statements.end()) throw Failure(kUnreadable, "There is no statement of this kind.");
  CheckStatus(**best);
  return **best;
}

}  // namespace Ofx
