#include "ofxbridge/CashStatement.h"

#include "ofxbridge/Response.h"
#include "ofxbridge/Text.h"

namespace Ofx {

void CashStatement::Read(const Document& document, std::string_view response, std::string_view account) {
  const Element& statement = FindStatement(document, response, "STMTTRN");
  Result result{statement.Find(account).Text("ACCTID"),
                ReadAmount(statement.Find("LEDGERBAL").Text("BALAMT")),
                {},
                CountStatements(document)};
  const std::string money = statement.Text("CURDEF");
  for (const Element* row : statement.All("STMTTRN"))
    result.Rows.push_back({row->Text("TRNTYPE"), ReadDate(row->Text("DTPOSTED")), row->Text("NAME"),
                           TransactionAmount(*row), row->Text("MEMO"), row->Text("FITID"), row->Text("CHECKNUM"),
                           RateOf(*row, money)});
  mResult = std::move(result);
}

}  // namespace Ofx
