#include "exchange/QifTransfers.h"

#include "data/Codes.h"
#include "data/Database.h"

namespace ImportExport {

void QifTransfers::AddStored(Data::Database& database) {
  Data::ForEachTransaction(database, {}, [this](const Data::Transaction& transaction) {
    for (const Data::Line& line : transaction.Lines) {
      if (!line.IsTransfer || !transaction.Day) continue;
      mExpected[{line.CategoryID, transaction.AccountID, transaction.Day.DayNumber()}].push_back(
          {mHalves.size(), line.Arriving()});
      mStored.push_back({transaction.ID, line.SplitID});
      mHalves.push_back({.Amount = line.Amount});
    }
  });
  mNext = mHalves.size();
}

void QifTransfers::Match(Data::Database& database) {
  Data::Names names(database);
  for (const Kind kind : {Kind::SplitLine, Kind::Investment, Kind::Payment, Kind::Cash})
    for (size_t i = mStored.size(); i < mHalves.size(); ++i)
      if (mHalves[i].What == kind) MatchHalf(i, names);

  for (size_t i = 0; i < mStored.size(); ++i) {
    const Half& half = mHalves[i];
    if (!half.OtherStatus) continue;
    const auto [transaction, split] = mStored[i];
    const QString table = split != 0 ? "Splits" : "Transactions", column = split != 0 ? "Status" : "Status2";
    database.SQLExecuteSafe("UPDATE " + table + " SET " + column +
                                " = ?, Rate = COALESCE(?, Rate) WHERE ID = ? AND IFNULL(" + column + ", 0) <> ?",
                            {*half.OtherStatus, half.Rate ? Variant(*half.Rate) : Variant(),
                             split != 0 ? split : transaction, Data::ClearedStatus::Reconciled});
  }
}

void QifTransfers::MatchHalf(size_t index, Data::Names& names) {
  Half& half = mHalves[index];
  if (half.OtherID == -1 || half.OtherID == half.AccountID) return;
  const int64_t day = half.Day.DayNumber();
  std::vector<Expected>& expected = mExpected[{half.AccountID, half.OtherID, day}];
  auto found = std::find_if(expected.rbegin(), expected.rend(),
                            [&](const Expected& second) { return second.Amount == half.Amount; });
  if (found == expected.rend() && names.IsForeignAccount(half.AccountID, half.OtherID))
    found = std::find_if(expected.rbegin(), expected.rend(), [&](const Expected& second) {
      return second.Amount.ToDouble() * half.Amount.ToDouble() > 0;  // at a rate of the bank's
    });
  if (found == expected.rend()) {
    mExpected[{half.OtherID, half.AccountID, day}].push_back({index, -half.Amount});
    return;
  }
  half.IsSecond = true;
  Half& first = mHalves[found->First];
  first.OtherStatus = half.Status;
  // Some programs write the same amount into both accounts.
  if (half.Amount != found->Amount && half.Amount != -first.Amount)
    first.Rate = -half.Amount.ToDouble() / first.Amount.ToDouble();
  expected.erase(std::prev(found.base()));
}

}  // namespace ImportExport
