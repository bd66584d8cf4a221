/*
 * Turns a parsed document into the result that the getters of CashStatement serve, with dates and
 * amounts converted once, here, and not in each getter.
 */
#include "ofxbridge/CashStatement.h"

#include "ofxbridge/Response.h"
#include "ofxbridge/Text.h"

namespace Ofx {

void CashStatement::Read(const Document& document, std::string_view response, std::string_view account) {
  constexpr std::string_view row = "STMTTRN";
  const AccountStatement statement = FindStatement(document, response, row);
  const Element& newest = *statement.Newest;
  Result result{newest.Find(account).Text("ACCTID"),
                ReadAmount(newest.Find("LEDGERBAL").Text("BALAMT")),
                statement.BalanceIsLater(),
                {},
                CountStatements(document)};
  // The statement's own currency, against which RateOf looks at each line.
  const std::string money = newest.Text("CURDEF");
  for (const Element* line : statement.All({&row, 1}))
    result.Rows.push_back({line->Text("TRNTYPE"), ReadDate(line->Text("DTPOSTED")), line->Text("NAME"),
                           TransactionAmount(*line), line->Text("MEMO"), line->Text("FITID"), line->Text("CHECKNUM"),
                           RateOf(*line, money)});
  // Assigned last, so an exception from any conversion above leaves mResult as it was before the
  // call.
  mResult = std::move(result);
}

}  // namespace Ofx
