// A small financial institution on this machine: an HTTPS server that keeps accounts, payees and payments, and answers
// what the program asks a bank.
//
//   Institution bank;
//   bank.Add("100200300", "20160315", "-50.00", "A1", "Grocer");
//   BankStatement_GetStatement("anna", "secret", "100200300", "021000021", bank.Url().c_str(), ...);
//
// Its accounts are 100200300 (checking) and 100200301 (savings) with the routing number 021000021, the card
// 4111222233334444, and INV-77 for investments. While a request runs, all that stands here belongs to the server.
#pragma once

#include <map>
#include <vector>

#include "support/HttpsServer.h"

class Institution {
 public:
  std::string Url() const { return mServer.Url() + "ofx"; }

  // A row of a statement; the date is written as 20160315.
  void Add(const std::string& account, const std::string& date, const std::string& amount, const std::string& id,
           const std::string& name);
  // Any row, such as "<BUYSTOCK>...</BUYSTOCK>".
  void Add(const std::string& account, const std::string& date, const std::string& markup);

  std::string User = "anna", Password = "secret";
  bool MustChangePassword = false;
  std::map<std::string, std::string> Balances;  // of accounts; a statement without one has no balance
  std::vector<std::string> Requests;            // with their HTTP heads

  // What becomes of an answer on its way, from its HTTP head on: cut it, replace it, or wait.
  std::function<std::string(const std::string& answer)> OnItsWay;

 private:
  struct Row {
    std::string Date, Markup;
  };
  struct Record {
    std::string Account, Markup;
  };

  std::string Receive(const std::string& request);
  std::string Answer(const std::string& request);
  std::string Profile() const;
  std::string Statement(const std::string& request) const;
  std::string PayBills(const std::string& request);
  std::string KeepPayees(const std::string& request);

  int mLastId = 100;
  std::map<std::string, std::vector<Row>> mRows;
  std::vector<Record> mPayments;
  std::vector<std::string> mPayees;
  HttpsServer mServer{[this](const std::string& request) { return Receive(request); }};
};
