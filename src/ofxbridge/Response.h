// What all answers have in common: a status for the sign-on and one for each transaction.
#pragma once

#include <cstdint>
#include <string>

#include "ofxbridge/Document.h"

namespace Ofx {

// Whether the element's status is an error; CheckStatus then fails with the institution's own words.
bool IsRefused(const Element& response);
void CheckStatus(const Element& response);

// A part that the answer must have. Fails without it, if need be with what the institution said to the sign-on: a list
// that didn't come is no empty one.
const Element& Expect(const Document& document, std::string_view name);
// The answer to a request. Fails when there is none, or when the institution refused the request.
const Element& FindResponse(const Document& document, std::string_view name);

// The statement of one account, which can come in several parts: some card issuers write one for each month.
struct AccountStatement {
  std::vector<const Element*> Parts;
  const Element* Newest = nullptr;  // tells the balance

  std::vector<const Element*> All(std::span<const std::string_view> rows) const;
  // Some institutions write today's balance into the statement of any period.
  bool BalanceIsLater() const;
};

// Of several accounts the first with rows: those of two never mix. Fails when there is none, or when it was refused.
AccountStatement FindStatement(const Document& document, std::string_view response, std::string_view row);
// Accounts of any kind that have a statement with rows.
int64_t CountStatements(const Document& document);

// What a row of a statement moves. Fails when it doesn't say: no transaction comes in with nothing.
std::string TransactionAmount(const Element& row);
// What turns the row's amounts into the statement's money, when they are in another one.
std::string RateOf(const Element& row, const std::string& statementMoney);

}  // namespace Ofx
