#include "exchange/QifTransfers.h"

#include <numeric>

#include "data/Codes.h"
#include "data/Database.h"

namespace ImportExport {

namespace {

class CurrencyGuess {
 public:
  explicit CurrencyGuess(Data::Database& database) : mNames(database) {
    // An account that an import has added has no opening balance until the user looks at it.
    database.ForEachSafe("SELECT ID FROM Accounts WHERE InitialBalance IS NULL", {},
                         [this](const Row& row) { mUntold.insert(row.Integer(0)); });
  }
  // Whether two accounts keep different money; and whether they could, since nobody has told yet.
  bool Differ(int64_t account, int64_t other) { return mNames.IsForeignAccount(account, other); }
  bool CanDiffer(int64_t account, int64_t other) {
    return Differ(account, other) || mUntold.contains(account) || mUntold.contains(other);
  }

 private:
  Data::Names mNames;
  std::set<int64_t> mUntold;
};

}  // namespace

void QifTransfers::AddStored(Data::Database& database) {
  Data::ForEachTransaction(database, {}, [this](const Data::Transaction& transaction) {
    for (const Data::Line& line : transaction.Lines) {
      if (!line.IsTransfer || !transaction.Day) continue;
      mExpected[{line.CategoryID, transaction.AccountID, transaction.Day.DayNumber()}].push_back(
          {mHalves.size(), line.Arriving()});
      mStored.push_back({transaction.ID, line.SplitID});
      mHalves.push_back({.Amount = line.Amount, .What = Kind::Stored, .Whole = transaction.Amount});
    }
  });
  mNext = mHalves.size();
}

void QifTransfers::Match(Data::Database& database) {
  std::vector<size_t> added(mHalves.size() - mStored.size());
  std::iota(added.begin(), added.end(), mStored.size());
  // One transfer tells that a stored split is mirrored here. The others in it find no other end, and come last so that
  // they don't take a plain transfer's.
  std::ranges::stable_sort(added, {}, [this](size_t index) {
    const Kind what = mHalves[index].What;
    return std::pair(what == Kind::SplitLine, what);
  });
  for (const size_t index : added) MatchMirrored(index);
  for (const size_t index : added) MatchHalf(index, false);

  // What is left and has another amount at either end was exchanged: the larger one there is the larger one here.
  // Where nobody has told the accounts' money, that is so only if most have another end: some programs write each
  // transfer once.
  CurrencyGuess currencies(database);
  std::erase_if(added, [this](size_t index) { return mHalves[index].IsMatched(); });
  std::map<std::pair<int64_t, int64_t>, int64_t> lone;  // above 0: more than have another end
  const auto loneLike = [&](size_t index) -> int64_t& {
    return lone[std::minmax(mHalves[index].AccountID, mHalves[index].OtherID)];
  };
  for (const size_t index : added) loneLike(index) += FindOther(index, true) ? -1 : 1;
  std::erase_if(added, [&](size_t index) {
    const Half& half = mHalves[index];
    return !currencies.Differ(half.AccountID, half.OtherID) &&
           (!currencies.CanDiffer(half.AccountID, half.OtherID) || loneLike(index) > 0);
  });
  std::ranges::stable_sort(added, std::greater(), [this](size_t index) { return mHalves[index].Amount.Abs(); });
  for (const size_t index : added) MatchHalf(index, true);

  // Some programs write the same amount into both accounts, whatever their money. Where others stand, it was the same.
  for (const auto& [first, second] : mEqual)
    if (mHasOtherAmounts && currencies.Differ(mHalves[second].AccountID, mHalves[second].OtherID))
      mHalves[first].Rate = 1;

  for (size_t i = 0; i < mStored.size(); ++i) {
    const Half& half = mHalves[i];
    if (!half.OtherStatus) continue;
    const auto [transaction, split] = mStored[i];
    const QString table = split != 0 ? "Splits" : "Transactions", column = split != 0 ? "Status" : "Status2";
    database.SQLExecuteSafe(
        "UPDATE " + table + " SET " + column + " = ?, Rate = COALESCE(?, Rate) WHERE ID = ? AND IFNULL(" + column +
            ", 0) <> ?",
        {*half.OtherStatus, half.Rate, split != 0 ? split : transaction, Data::ClearedStatus::Reconciled});
  }
}

// The second half that is nearest to this one; none for a first half.
const QifTransfers::Expected* QifTransfers::FindOther(size_t index, bool isExchanged) {
  const Half& half = mHalves[index];
  const Expected* nearest = nullptr;
  const auto distance = [&half](const Expected& second) { return (second.Amount - half.Amount).Abs(); };
  for (const Expected& second : mExpected[{half.AccountID, half.OtherID, half.Day.DayNumber()}]) {
    const bool fits = isExchanged ? second.Amount.ToDouble() * half.Amount.ToDouble() > 0 : distance(second) == 0;
    if (fits && !mHalves[second.First].IsMatched() && (!nearest || distance(second) <= distance(*nearest)))
      nearest = &second;
  }
  return nearest;
}

void QifTransfers::MatchHalf(size_t index, bool isExchanged) {
  const Half& half = mHalves[index];
  if (half.OtherID == -1 || half.OtherID == half.AccountID || half.IsMatched()) return;
  if (MatchMirrored(index)) return;
  if (const Expected* other = FindOther(index, isExchanged)) {
    Pair(other->First, index, other->Amount);
  } else if (!isExchanged) {
    mExpected[{half.OtherID, half.AccountID, half.Day.DayNumber()}].push_back({index, -half.Amount});
  }
}

// Some programs write a split with a transfer into the other account's file too, all lines of it: the transfer there is
// the whole here, and the other way round.
bool QifTransfers::MatchMirrored(size_t index) {
  Half& half = mHalves[index];
  if (half.Amount == half.Whole) return false;
  for (const Expected& second : mExpected[{half.AccountID, half.OtherID, half.Day.DayNumber()}]) {
    const Half& first = mHalves[second.First];
    if (first.IsMatched() || second.Amount != half.Whole || first.Whole != -half.Amount) continue;
    half.IsMirrored = true;
    half.Amount = half.Whole;
    Pair(second.First, index, half.Amount);
    return true;
  }
  return false;
}

void QifTransfers::Pair(size_t first, size_t second, Currency expected) {
  const auto order = [this](size_t index) { return std::pair(mHalves[index].What, index); };
  if (order(second) < order(first)) std::swap(first, second);
  Half &recorded = mHalves[first], &other = mHalves[second];
  other.IsSecond = true;
  recorded.OtherStatus = other.Status;
  if (other.Amount == -recorded.Amount) return void(mEqual.emplace_back(first, second));
  mHasOtherAmounts = true;
  if (other.Amount != expected) recorded.Rate = -other.Amount.ToDouble() / recorded.Amount.ToDouble();
}

}  // namespace ImportExport
