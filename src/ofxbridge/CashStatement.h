// What the statements of a bank account and of a card have in common.
#pragma once

#include "ofxbridge/Component.h"

namespace Ofx {

class CashStatement : public Component {
 public:
  void SetStartDate(const char* date) { mStartDate = date; }
  void SetEndDate(const char* date) { mEndDate = date; }

  int64_t GetTxCount() const { return static_cast<int64_t>(mResult.Rows.size()); }
  const char* GetLedgerBalance() const { return mResult.LedgerBalance.c_str(); }
  bool BalanceIsLater() const { return mResult.BalanceIsLater; }        // than the statement's last day
  int64_t GetStatementCount() const { return mResult.StatementCount; }  // in the same data, of all kinds

  const char* GetTxTypeDescription(int index) const { return TextAt(mResult.Rows, index, &Row::Type); }
  const char* GetTxDatePosted(int index) const { return TextAt(mResult.Rows, index, &Row::DatePosted); }
  const char* GetTxPayeeName(int index) const { return TextAt(mResult.Rows, index, &Row::PayeeName); }
  const char* GetTxAmount(int index) const { return TextAt(mResult.Rows, index, &Row::Amount); }
  const char* GetTxMemo(int index) const { return TextAt(mResult.Rows, index, &Row::Memo); }
  const char* GetTxFITID(int index) const { return TextAt(mResult.Rows, index, &Row::FITID); }
  const char* GetTxRate(int index) const { return TextAt(mResult.Rows, index, &Row::Rate); }

 protected:
  struct Row {
    std::string Type, DatePosted, PayeeName, Amount, Memo, FITID, CheckNumber, Rate;
  };
  struct Result {
    std::string Account, LedgerBalance;
    bool BalanceIsLater = false;
    std::vector<Row> Rows;
    int64_t StatementCount = 0;
  };

  ~CashStatement() = default;
  // Both arguments are names of elements: the answer to a request for such a statement, and whose statement it is.
  void Read(const Document& document, std::string_view response, std::string_view account);

  std::string mStartDate, mEndDate;
  Result mResult;
};

}  // namespace Ofx
