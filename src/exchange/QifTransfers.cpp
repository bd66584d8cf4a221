#include "exchange/QifTransfers.h"

#include "data/Codes.h"
#include "data/Database.h"

namespace ImportExport {

void QifTransfers::AddStored(Data::Database& database) {
  Data::ForEachTransaction(database, {}, [this](const Data::Transaction& transaction) {
    for (const Data::Line& line : transaction.Lines) {
      if (!line.IsTransfer || !transaction.Day) continue;
      mFirst[{line.CategoryID, transaction.AccountID, transaction.Day.DayNumber(), line.Arriving().Units()}].push_back(
          mHalves.size());
      mStored.push_back({transaction.ID, line.SplitID});
      mHalves.emplace_back();
    }
  });
  mNext = mHalves.size();
}

void QifTransfers::Match(Data::Database& database) {
  for (const Kind kind : {Kind::SplitLine, Kind::Investment, Kind::Payment, Kind::Cash})
    for (size_t i = mStored.size(); i < mHalves.size(); ++i)
      if (mHalves[i].What == kind) MatchHalf(i);

  for (size_t i = 0; i < mStored.size(); ++i) {
    if (!mHalves[i].OtherStatus) continue;
    const auto [transaction, split] = mStored[i];
    const QString table = split != 0 ? "Splits" : "Transactions", column = split != 0 ? "Status" : "Status2";
    database.SQLExecuteSafe(
        "UPDATE " + table + " SET " + column + " = ? WHERE ID = ? AND IFNULL(" + column + ", 0) <> ?",
        {*mHalves[i].OtherStatus, split != 0 ? split : transaction, Data::ClearedStatus::Reconciled});
  }
}

void QifTransfers::MatchHalf(size_t index) {
  Half& half = mHalves[index];
  if (half.OtherID == -1 || half.OtherID == half.AccountID) return;
  const int64_t day = half.Day.DayNumber();
  const auto first = mFirst.find({half.AccountID, half.OtherID, day, half.Amount.Units()});
  if (first == mFirst.end() || first->second.empty()) {
    mFirst[{half.OtherID, half.AccountID, day, (-half.Amount).Units()}].push_back(index);
    return;
  }
  half.IsSecond = true;
  mHalves[first->second.back()].OtherStatus = half.Status;
  first->second.pop_back();
}

}  // namespace ImportExport
