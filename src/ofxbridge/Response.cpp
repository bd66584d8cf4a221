#include "ofxbridge/Response.h"

#include <algorithm>
#include <cstdlib>

#include "ofxbridge/Text.h"

namespace Ofx {
namespace {

bool IsRefused(const Element& response) {
  return ToUpper(response.Find("STATUS").Text("SEVERITY")) == "ERROR";
}

}  // namespace

void CheckStatus(const Element& response) {
  if (!IsRefused(response)) return;
  const Element& status = response.Find("STATUS");
  const std::string code = status.Text("CODE"), message = status.Text("MESSAGE");
  const int64_t number = std::strtoll(code.c_str(), nullptr, 10);
  throw Failure(number != 0 ? number : int64_t{kRefused},
                message.empty() ? "The institution refused the request with the code " + code + "." : message);
}

void CheckSignOn(const Document& document) {
  CheckStatus(document.Root().Find("SONRS"));
  CheckStatus(document.Root().Find("PINCHTRNRS"));
}

const Element& FindStatement(const Document& document, std::string_view response, std::string_view row) {
  CheckSignOn(document);
  const std::vector<const Element*> statements = document.Root().All(response);
  const auto rank = [&](const Element* statement) { return IsRefused(*statement) ? 0 : statement->Find(row) ? 2 : 1; };
  const auto best = std::max_element(statements.begin(), statements.end(),
                                     [&](const Element* a, const Element* b) { return rank(a) < rank(b); });
  if (best == statements.end()) throw Failure(kUnreadable, "There is no statement of this kind.");
  CheckStatus(**best);
  return **best;
}

}  // namespace Ofx
