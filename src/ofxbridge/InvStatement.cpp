/*
 * Asks a broker for the statement of an investment account, or reads one from a file, and turns it
 * into the rows and securities that the getters hand out. Both ways clear the last result first
 * and end in Read, which collects a whole new result before it stores it. So a failure on the way
 * leaves no rows, neither old ones nor half of the new.
 */
#include "ofxbridge/InvStatement.h"

#include <algorithm>

#include "ofxbridge/Request.h"
#include "ofxbridge/Response.h"
#include "ofxbridge/Text.h"

namespace Ofx {
namespace {

// The order is part of what callers see, since Read stores a kind's place as its number: SELLSTOCK
// is 17. A new kind has to go to the end.
constexpr std::string_view Types[] = {
    "BUYDEBT",    "BUYMF",    "BUYOPT",    "BUYOTHER",       "BUYSTOCK", "CLOSUREOPT", "INCOME",
    "INVEXPENSE", "JRNLFUND", "JRNLSEC",   "MARGININTEREST", "REINVEST", "RETOFCAP",   "SELLDEBT",
    "SELLMF",     "SELLOPT",  "SELLOTHER", "SELLSTOCK",      "SPLIT",    "TRANSFER",   "INVBANKTRAN"};

}  // namespace

int64_t InvStatement::Reset() {
  *this = InvStatement();
  return 0;
}

int64_t InvStatement::GetStatement() {
  return Run([&] {
    mResult = {};
    const std::string account = Value("BROKERID", mBrokerId) + Value("ACCTID", mAccountId);
    const std::string request = Aggregate("INVACCTFROM", account) + Period(mStartDate, mEndDate, mIncludeTransactions) +
                                Value("INCOO", "N") + Aggregate("INCPOS", Value("INCLUDE", "N")) +
                                Value("INCBAL", mIncludeBalances ? "Y" : "N");
    Exchange({"INVSTMTMSGSRQV1", "INVSTMTTRNRQ", Aggregate("INVSTMTRQ", request)},
             [this](const Document& document) { Read(document); });
  });
}

int64_t InvStatement::ReadOFXDataFile(const char* path) {
  return Run([&] {
    mResult = {};
    Component::Read(Document::FileText(path), [this](const Document& document) { Read(document); });
  });
}

int64_t InvStatement::GetTxType(int index) const {
  // Out of range gives 0, which is also the number of BUYDEBT, so callers hold the index against
  // GetTxCount first.
  return index >= 0 && index < GetTxCount() ? mResult.Rows[index].Type : 0;
}

void InvStatement::Read(const Document& document) {
  const AccountStatement statement = FindStatement(document, "INVSTMTTRNRS", "FITID");
  Result result{statement.Newest->Find("INVACCTFROM").Text("ACCTID"),
                ReadAmount(statement.Newest->Text("AVAILCASH")),
                statement.BalanceIsLater(),
                {},
                {},
                CountStatements(document)};
  const std::string money = statement.Newest->Text("CURDEF");
  for (const Element* row : statement.All(Types)) {
    // Money that moved without a security is written like the row of a bank statement.
    const bool cash = row->Name == "INVBANKTRAN";
    // ReadAmount lets an empty text through, so a row without units keeps them empty, while an
    // INVBANKTRAN without an amount fails the whole statement.
    result.Rows.push_back({std::find(std::begin(Types), std::end(Types), row->Name) - std::begin(Types),
                           ReadDate(row->Text(cash ? "DTPOSTED" : "DTTRADE")),
                           cash ? TransactionAmount(*row) : ReadAmount(row->Text("TOTAL")),
                           ReadAmount(row->Text("UNITS")), ReadAmount(row->Text("UNITPRICE")), row->Text("MEMO"),
                           row->Text("UNIQUEID"), row->Text("FITID"), row->Text("SUBACCTFUND"), row->Text("SUBACCTSEC"),
                           row->Markup(), row->Text("NAME"), RateOf(*row, money)});
  }
  // Securities are listed apart from the statements, so the whole document is searched, and those
  // of other accounts can come along.
  for (const Element* security : document.Root().All("SECINFO"))
    result.Securities.push_back({security->Text("UNIQUEID"), security->Text("TICKER")});
  mResult = std::move(result);
}

}  // namespace Ofx
