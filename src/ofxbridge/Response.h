// What all answers have in common: a status for the sign-on and one for each transaction.
#pragma once

#include "ofxbridge/Document.h"

namespace Ofx {

// Fails with the institution's own words when the element's status is an error.
void CheckStatus(const Element& response);

// Fails when the sign-on or the change of the password was refused.
void CheckSignOn(const Document& document);

// The statement of one account. When there are several, it is the first with rows: those of two accounts never mix.
// Fails when there is none, or when it was refused.
const Element& FindStatement(const Document& document, std::string_view response, std::string_view row);

}  // namespace Ofx
