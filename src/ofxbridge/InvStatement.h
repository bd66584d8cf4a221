// The statement of an investment account, with the securities that it speaks of.
#pragma once

#include "ofxbridge/Component.h"

namespace Ofx {

// Holds two separate things: the question, which the setters fill, and the last result, which the
// getters read. A setter changes nothing in the result; that takes a new GetStatement.
// ReadOFXDataFile fills the same result but uses none of the question.
class InvStatement : public Component {
 public:
  // Clears the question as well as the result, so account, dates and switches have to be set again
  // before the next request.
  int64_t Reset();

  // The text is copied, so the caller can free its own afterwards. Null isn't allowed, as
  // std::string reads up to the ending zero.
  void SetAccountId(const char* id) { mAccountId = id; }
  void SetBrokerId(const char* id) { mBrokerId = id; }
  void SetStartDate(const char* date) { mStartDate = date; }
  void SetEndDate(const char* date) { mEndDate = date; }
  void SetIncludeTransactions(int include) { mIncludeTransactions = include != 0; }
  void SetIncludeBalances(int include) { mIncludeBalances = include != 0; }

  int64_t GetStatement();
  int64_t ReadOFXDataFile(const char* path);

  // The account that the statement names, not the one that was set. The pointer leads into the
  // result, so it ends with the next Reset, GetStatement or ReadOFXDataFile.
  const char* GetAccountId() const { return mResult.Account.c_str(); }
  const char* GetAvailableCash() const { return mResult.AvailableCash.c_str(); }
  bool BalanceIsLater() const { return mResult.BalanceIsLater; }        // than the statement's last day
  int64_t GetStatementCount() const { return mResult.StatementCount; }  // in the same data, of all kinds

  int64_t GetTxCount() const { return static_cast<int64_t>(mResult.Rows.size()); }
  // The place of the row's element in the list of all kinds: 0 BUYDEBT ... 20 INVBANKTRAN.
  int64_t GetTxType(int index) const;
  const char* GetTxDate(int index) const { return TextAt(mResult.Rows, index, &Row::Date); }
  const char* GetTxTotal(int index) const { return TextAt(mResult.Rows, index, &Row::Total); }
  const char* GetTxUnits(int index) const { return TextAt(mResult.Rows, index, &Row::Units); }
  const char* GetTxUnitPrice(int index) const { return TextAt(mResult.Rows, index, &Row::UnitPrice); }
  const char* GetTxMemo(int index) const { return TextAt(mResult.Rows, index, &Row::Memo); }
  const char* GetTxSecurityId(int index) const { return TextAt(mResult.Rows, index, &Row::SecurityId); }
  const char* GetTxFITID(int index) const { return TextAt(mResult.Rows, index, &Row::FITID); }
  const char* GetTxSubAccountFund(int index) const { return TextAt(mResult.Rows, index, &Row::SubAccountFund); }
  const char* GetTxSubAccountSec(int index) const { return TextAt(mResult.Rows, index, &Row::SubAccountSec); }
  const char* GetTxAggregate(int index) const { return TextAt(mResult.Rows, index, &Row::Aggregate); }
  const char* GetTxName(int index) const { return TextAt(mResult.Rows, index, &Row::Name); }
  const char* GetTxRate(int index) const { return TextAt(mResult.Rows, index, &Row::Rate); }

  int64_t GetSecCount() const { return static_cast<int64_t>(mResult.Securities.size()); }
  const char* GetSecSecurityId(int index) const { return TextAt(mResult.Securities, index, &Security::SecurityId); }
  const char* GetSecTicker(int index) const { return TextAt(mResult.Securities, index, &Security::Ticker); }

 protected:
  // Does nothing and returns 0 unless a derived class overrides it.
  virtual int InvStatementEventSinkW(int /*event*/, int /*count*/, void* /*parameters*/[]) { return 0; }

 public:
  virtual ~InvStatement() = default;

 private:
  // Read fills this by position, and nearly all fields are strings, so the compiler wouldn't
  // notice two that changed places. Amounts are texts with a point as decimal mark.
  struct Row {
    int64_t Type;
    std::string Date, Total, Units, UnitPrice, Memo, SecurityId, FITID, SubAccountFund, SubAccountSec, Aggregate, Name,
        Rate;
  };
  struct Security {
    std::string SecurityId, Ticker;
  };
  // One value for all that was read, so that a single assignment clears or replaces it. Read fills
  // its fields by position too.
  struct Result {
    std::string Account, AvailableCash;
    bool BalanceIsLater = false;
    std::vector<Row> Rows;
    std::vector<Security> Securities;
    int64_t StatementCount = 0;
  };

  void Read(const Document& document);

  std::string mAccountId, mBrokerId, mStartDate, mEndDate;
  bool mIncludeTransactions = false, mIncludeBalances = false;
  Result mResult;
};

}  // namespace Ofx
