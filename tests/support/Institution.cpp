/*
 * Plays a bank that speaks OFX. The server's thread passes each request to Receive, which records
 * it and wraps the result of Answer in HTTP and OFX heads. Answer checks the sign-on, takes a new
 * password if there is one, and lets the tags in the request choose between profile, account list,
 * statement, payees and payments. Requests are searched as plain text with Value and Part, and
 * replies are put together with Element. Payments and payees are stored as finished markup, which
 * a later sync request gets back in the order it was stored.
 */
#include "support/Institution.h"

namespace {

// The text of an element's value, as it was written.
std::string Value(const std::string& text, const std::string& name) {
  // Values in OFX's SGML form need no closing tag, so one ends at the next line break or "<", or
  // with the text. In "<CODE>0<SEVERITY>INFO", CODE starts at 0 + 4 + 2 = 6 and gives "0". The
  // first element of that name counts, so callers that need a certain one narrow the text with
  // Part first.
  const size_t found = text.find("<" + name + ">");
  if (found == std::string::npos) return "";
  const size_t start = found + name.size() + 2;
  return text.substr(start, text.find_first_of("\r\n<", start) - start);
}

// An element with all that it holds; empty when there is none.
std::string Part(const std::string& text, const std::string& name) {
  // The search includes the ">", so PAYEE doesn't match "<PAYEELSTID>". The 3 added to the name's
  // length takes in the closing tag's "</" and ">".
  const size_t start = text.find("<" + name + ">"), end = text.find("</" + name + ">");
  return end == std::string::npos ? "" : text.substr(start, end + name.size() + 3 - start);
}

std::string Element(const std::string& name, const std::string& content) {
  return "<" + name + ">" + content + "</" + name + ">";
}

const std::string Success = "<STATUS><CODE>0<SEVERITY>INFO</STATUS>";
// Built from Success while the program starts, so it must stay below it. The transaction's id is 1
// whatever the request sent.
const std::string Head = "<TRNUID>1" + Success;

std::string Refusal(const std::string& code, const std::string& message) {
  return "<STATUS><CODE>" + code + "<SEVERITY>ERROR<MESSAGE>" + message + "</STATUS>";
}

const std::string Accounts =
    "<DTACCTUP>20160101"
    "<ACCTINFO><DESC>Everyday<BANKACCTINFO><BANKACCTFROM><BANKID>021000021<ACCTID>100200300<ACCTTYPE>CHECKING"
    "</BANKACCTFROM><SUPTXDL>Y<XFERSRC>N<XFERDEST>N<SVCSTATUS>ACTIVE</BANKACCTINFO>"
    "<BPACCTINFO><BANKACCTFROM><BANKID>021000021<ACCTID>100200300<ACCTTYPE>CHECKING</BANKACCTFROM><SVCSTATUS>ACTIVE"
    "</BPACCTINFO></ACCTINFO>"
    "<ACCTINFO><DESC>Rainy days<BANKACCTINFO><BANKACCTFROM><BANKID>021000021<ACCTID>100200301<ACCTTYPE>SAVINGS"
    "</BANKACCTFROM><SUPTXDL>Y<XFERSRC>N<XFERDEST>N<SVCSTATUS>ACTIVE</BANKACCTINFO></ACCTINFO>"
    "<ACCTINFO><DESC>Card<CCACCTINFO><CCACCTFROM><ACCTID>4111222233334444</CCACCTFROM><SUPTXDL>Y<XFERSRC>N<XFERDEST>N"
    "<SVCSTATUS>ACTIVE</CCACCTINFO></ACCTINFO>"
    "<ACCTINFO><DESC>Shares<INVACCTINFO><INVACCTFROM><BROKERID>broker.example<ACCTID>INV-77</INVACCTFROM>"
    "<USPRODUCTTYPE>NORMAL<CHECKING>N<SVCSTATUS>ACTIVE</INVACCTINFO></ACCTINFO>";

}  // namespace

void Institution::Add(const std::string& account, const std::string& date, const std::string& amount,
                      const std::string& id, const std::string& name) {
  // The sign alone decides: "-50.00" is a DEBIT, "50.00" a CREDIT. The date gets a time of noon,
  // so 20160315 is sent as 20160315120000.
  const std::string type = amount.starts_with('-') ? "DEBIT" : "CREDIT";
  Add(account, date,
      "<STMTTRN><TRNTYPE>" + type + "<DTPOSTED>" + date + "120000<TRNAMT>" + amount + "<FITID>" + id + "<NAME>" + name +
          "</STMTTRN>");
}

// The account needn't be one of those in Accounts; a statement finds its rows by the number alone.
void Institution::Add(const std::string& account, const std::string& date, const std::string& markup) {
  mRows[account].push_back({date, markup});
}

std::string Institution::Receive(const std::string& request) {
  // Recorded before the sign-on is checked, so refused requests are in the list too.
  Requests.push_back(request);
  const std::string body =
      "OFXHEADER:100\r\nDATA:OFXSGML\r\nVERSION:102\r\nSECURITY:NONE\r\nENCODING:USASCII\r\nCHARSET:1252\r\n"
      "COMPRESSION:NONE\r\nOLDFILEUID:NONE\r\nNEWFILEUID:NONE\r\n\r\n" +
      Element("OFX", Answer(request));
  // There is no Content-Length: the closing of the connection marks the end of the body. If
  // OnItsWay returns an empty text, the server sends nothing at all.
  const std::string answer = "HTTP/1.1 200 OK\r\nContent-Type: application/x-ofx\r\n\r\n" + body;
  return OnItsWay ? OnItsWay(answer) : answer;
}

std::string Institution::Answer(const std::string& request) {
  const auto signOn = [](const std::string& status, const std::string& change = "") {
    return Element("SIGNONMSGSRSV1", "<SONRS>" + status + "<DTSERVER>20160316<LANGUAGE>ENG</SONRS>" + change);
  };
  // A refused sign-on is the whole answer; nothing else in the request is looked at or changed.
  if (Value(request, "USERID") != User || Value(request, "USERPASS") != Password)
    return signOn(Refusal("15500", "Signon invalid"));
  std::string change;
  // The request that changes the password still signs on with the old one; the next needs the new
  // one. MustChangePassword is cleared before the status is written below, so this same answer
  // already reports success.
  if (const std::string password = Value(request, "NEWUSERPASS"); !password.empty()) {
    Password = password;
    MustChangePassword = false;
    change = Element("PINCHTRNRS", Head + Element("PINCHRS", "<USERID>" + User));
  }
  std::string answer;
  // The first match wins. Payment requests can hold payee tags too, so the last test asks which
  // comes first: "<PMTRQ>...<PAYEELSTID>" goes to PayBills. A missing tag counts as npos, behind
  // everything, and a request with neither tag also ends in PayBills.
  if (request.find("<PROFRQ>") != std::string::npos)
    answer = Element("PROFMSGSRSV1", Element("PROFTRNRS", Head + Profile()));
  else if (request.find("<ACCTINFORQ>") != std::string::npos)
    answer = Element("SIGNUPMSGSRSV1", Element("ACCTINFOTRNRS", Head + Element("ACCTINFORS", Accounts)));
  else if (request.find("<INCTRAN>") != std::string::npos)
    answer = Statement(request);
  else if (request.find("<PAYEE") < request.find("<PMT"))
    answer = Element("BILLPAYMSGSRSV1", KeepPayees(request));
  else
    answer = Element("BILLPAYMSGSRSV1", PayBills(request));
  // The code 15000 comes with severity INFO, not ERROR, so the answer to the request itself still
  // follows it.
  return signOn(
             MustChangePassword ? "<STATUS><CODE>15000<SEVERITY>INFO<MESSAGE>Must change USERPASS</STATUS>" : Success,
             change) +
         answer;
}

std::string Institution::Profile() const {
  std::string sets;
  // Every message set names this server's own URL, so a program that follows the profile sends its
  // next requests here. SIGNUP alone gets fields of its own, some of them spread over lines.
  for (const std::string name : {"SIGNON", "SIGNUP", "BANK", "CREDITCARD", "INVSTMT", "BILLPAY", "PROF"})
    sets += Element(name + "MSGSET",
                    Element(name + "MSGSETV1",
                            Element("MSGSETCORE", "<VER>1<URL>" + Url() +
                                                      "<OFXSEC>NONE<TRANSPSEC>Y<SIGNONREALM>All<LANGUAGE>ENG"
                                                      "<SYNCMODE>LITE<RESPFILEER>N") +
                                (name == "SIGNUP" ? "<CHGUSERINFO>N\r\n<AVAILACCTS>\r\nY\r\n<CLIENTACTREQ>N" : "")));
  const std::string realm =
      "<SIGNONREALM>All<MIN>1<MAX>32<CHARTYPE>ALPHAORNUMERIC<CASESEN>Y<SPECIAL>Y<SPACES>N<PINCH>Y";
  return Element("PROFRS", Element("MSGSETLIST", sets) +
                               Element("SIGNONINFOLIST", Element("SIGNONINFO", realm + "<CHGPINFIRST>" +
                                                                                   (MustChangePassword ? "Y" : "N"))) +
                               "<DTPROFUP>20160101<FINAME>Test Bank<ADDR1>1 Bank St<CITY>Here<STATE>NY<POSTALCODE>10001"
                               "<COUNTRY>USA");
}

std::string Institution::Statement(const std::string& request) const {
  const bool card = request.find("<CCACCTFROM>") != std::string::npos;
  const bool investment = request.find("<INVACCTFROM>") != std::string::npos;
  const std::string account = Value(request, "ACCTID"), start = Value(request, "DTSTART"),
                    end = Value(request, "DTEND");
  std::string rows = "<DTSTART>" + start + "<DTEND>" + end;
  // Dates written as year, month, day sort as text just as they do in the calendar. A time is cut
  // off, so DTSTART 20160301120000 compares as 20160301, and rows on the first and last day are
  // both included.
  if (const auto all = mRows.find(account); all != mRows.end())
    for (const Row& row : all->second)
      if (row.Date >= start.substr(0, 8) && row.Date <= end.substr(0, 8)) rows += row.Markup;
  const auto balance = Balances.find(account);
  // An account without a balance and one with an empty balance are alike: the element is left out
  // rather than sent as zero.
  const std::string money = balance == Balances.end() ? "" : balance->second;
  const std::string ledger = money.empty() ? "" : Element("LEDGERBAL", "<BALAMT>" + money + "<DTASOF>20160316");
  const std::string cash =
      money.empty() ? "" : Element("INVBAL", "<AVAILCASH>" + money + "<MARGINBALANCE>0<SHORTBALANCE>0");

  // The account's block is copied from the request. The list of securities comes with every
  // investment statement, so that rows added as markup can refer to 037833100.
  if (investment)
    return Element("INVSTMTMSGSRSV1",
                   Element("INVSTMTTRNRS",
                           Head + Element("INVSTMTRS", "<DTASOF>20160316<CURDEF>USD" + Part(request, "INVACCTFROM") +
                                                           Element("INVTRANLIST", rows) + cash))) +
           "<SECLISTMSGSRSV1><SECLIST><STOCKINFO><SECINFO><SECID><UNIQUEID>037833100<UNIQUEIDTYPE>CUSIP</SECID>"
           "<SECNAME>Apples<TICKER>APL</SECINFO></STOCKINFO></SECLIST></SECLISTMSGSRSV1>";
  // Cards and bank accounts share this content; just the elements around it differ.
  const std::string statement =
      "<CURDEF>USD" + Part(request, card ? "CCACCTFROM" : "BANKACCTFROM") + Element("BANKTRANLIST", rows) + ledger;
  return card ? Element("CREDITCARDMSGSRSV1", Element("CCSTMTTRNRS", Head + Element("CCSTMTRS", statement)))
              : Element("BANKMSGSRSV1", Element("STMTTRNRS", Head + Element("STMTRS", statement)));
}

std::string Institution::PayBills(const std::string& request) {
  const std::string info = Part(request, "PMTINFO");
  // A sync replays all records of the account, changes and cancellations included. The token is
  // the last number given out.
  if (request.find("<PMTSYNCRQ>") != std::string::npos) {
    std::string records = "<TOKEN>" + std::to_string(mLastId) + "<LOSTSYNC>N" + Part(request, "BANKACCTFROM");
    for (const Record& payment : mPayments)
      if (payment.Account == Value(request, "ACCTID")) records += Element("PMTTRNRS", Head + payment.Markup);
    return Element("PMTSYNCRS", records);
  }

  std::string id = Value(request, "SRVRTID"), account = Value(request, "ACCTID");
  const std::string status = Element("PMTPRCSTS", "<PMTPRCCODE>WILLPROCESSON<DTPMTPRC>" + Value(info, "DTDUE"));
  std::string markup;
  // Without a server id it is a new payment. Payees draw on the same counter, which starts at 100,
  // so the first payment is P101 if no payee came before.
  if (id.empty()) {
    id = "P" + std::to_string(++mLastId);
    markup =
        Element("PMTRS", "<SRVRTID>" + id + "<PAYEELSTID>" + Value(info, "PAYEELSTID") + "<CURDEF>USD" + info + status);
  } else {
    // A change or cancellation takes its account from the stored record, so that the new record
    // turns up in the same account's sync. If neither a record nor the request yields an account,
    // it is refused.
    for (const Record& payment : mPayments)
      if (Value(payment.Markup, "SRVRTID") == id) account = payment.Account;
    if (account.empty()) return Element("PMTTRNRS", "<TRNUID>1" + Refusal("2018", "There is no such payment"));
    // An id without PMTINFO means a cancellation, one with it a change.
    markup =
        info.empty() ? Element("PMTCANCRS", "<SRVRTID>" + id) : Element("PMTMODRS", "<SRVRTID>" + id + info + status);
  }
  // Added behind the earlier records, not in place of them.
  mPayments.push_back({account, markup});
  return Element("PMTTRNRS", Head + markup);
}

std::string Institution::KeepPayees(const std::string& request) {
  if (request.find("<PAYEESYNCRQ>") != std::string::npos) {
    std::string records = "<TOKEN>" + std::to_string(mLastId) + "<LOSTSYNC>N";
    for (const std::string& payee : mPayees) records += Element("PAYEETRNRS", Head + payee);
    return Element("PAYEESYNCRS", records);
  }

  const std::string known = Value(request, "PAYEELSTID");
  // A new payee gets the next number; one that the request names by its id keeps that id.
  const std::string id = "<PAYEELSTID>" + (known.empty() ? std::to_string(++mLastId) : known);
  const std::string kind = known.empty()                                       ? "PAYEERS"
                           : request.find("<PAYEEDELRQ>") != std::string::npos ? "PAYEEDELRS"
                                                                               : "PAYEEMODRS";
  // A deletion is stored as a record as well, with the id alone if the request holds no PAYEE
  // element.
  mPayees.push_back(Element(kind, id + Part(request, "PAYEE")));
  return Element("PAYEETRNRS", Head + mPayees.back());
}
