// The transfers of a QIF file. Each stands in the sections of both its accounts, or its other half came in with the
// file of the other account: one half is recorded, and the second one only tells whether the transfer is cleared there,
// and what arrived in another currency. So the file is read twice, in the same order:
//
//   QifTransfers transfers;
//   transfers.AddStored(database);
//   transfers.Add({.AccountID = checking, .OtherID = savings, .Day = day, .Amount = -500});  // each half in the file
//   transfers.Match(database);
//   transfers.Next().IsSecond;  // for each once more: is there nothing left to record?
#pragma once

#include "data/Transactions.h"

namespace ImportExport {

class QifTransfers {
 public:
  // Of two halves the one that tells more is recorded, unless one is already: a payment knows its payee, cash in an
  // investment account doesn't.
  enum class Kind { Stored, SplitLine, Investment, Payment, Cash };
  struct Half {
    int64_t AccountID = 0, OtherID = 0;  // -1: an account that the data file doesn't have yet
    Date Day = Date::None();
    Currency Amount{};   // as the account sees it
    int64_t Status = 0;  // there
    Kind What = Kind::Payment;
    Currency Whole{};  // of the transaction that it stands in
    // Known after Match
    bool IsSecond = false;
    bool IsMirrored = false;               // the other account has its whole split already
    std::optional<int64_t> OtherStatus{};  // in the other account, when the second half tells
    std::optional<double> Rate{};          // the same, for its money

    bool IsMatched() const { return IsSecond || OtherStatus; }
  };

  void AddStored(Data::Database& database);  // what the data file has
  void Add(const Half& half) { mHalves.push_back(half); }
  void Match(Data::Database& database);
  Half Next() { return mNext < mHalves.size() ? mHalves[mNext++] : Half(); }  // the file can have grown meanwhile

 private:
  struct StoredRow {
    int64_t TransactionID, SplitID;
  };
  struct Expected {  // a second half
    size_t First;
    Currency Amount;
  };
  using Key = std::tuple<int64_t, int64_t, int64_t>;  // account, other account, day

  const Expected* FindOther(size_t index, bool isExchanged);
  void MatchHalf(size_t index, bool isExchanged);
  bool MatchMirrored(size_t index);
  void Pair(size_t first, size_t second, Currency expected);

  std::vector<StoredRow> mStored;  // of the first halves
  std::vector<Half> mHalves;
  std::map<Key, std::vector<Expected>> mExpected;
  std::vector<std::pair<size_t, size_t>> mEqual;  // first and second halves of the same amount
  bool mHasOtherAmounts = false;
  size_t mNext = 0;
};

}  // namespace ImportExport
