#include "data/Duplicates.h"

#include "base/Number.h"
#include "data/Codes.h"
#include "data/Deletes.h"
#include "data/RowList.h"

namespace Data {

namespace {

using Entry = Duplicate::Entry;

// What the account had before. Of several that are alike, each imported transaction gets one of its own, if there are
// enough that the bank hasn't named yet.
class Originals {
 public:
  void Add(const Entry& entry, bool isTransfer, bool isNamed) {
    const size_t place = mOriginals.size();
    mOriginals.push_back({entry, isTransfer, isNamed});
    mByNumber.emplace(std::pair(WithoutZeros(entry.Number), entry.Amount), place);
    mByDay.emplace(std::pair(entry.Day.DayNumber(), entry.Amount), place);
  }

  const Entry* Match(const Entry& imported) {
    Original* best = nullptr;
    const auto consider = [&](const auto& places, const auto& likeness) {
      const auto [first, last] = places.equal_range(likeness);
      for (auto place = first; place != last; ++place) {
        Original& original = mOriginals[place->second];
        if (!best || original.Rank() < best->Rank()) best = &original;
      }
    };
    if (const int64_t number = IntegerVal(imported.Number); number != 0)
      consider(mByNumber, std::pair(QString::number(number), imported.Amount));
    const int64_t last = imported.Day.DayNumber();
    if (!best)
      for (int64_t day = last - 7; day <= last; ++day) consider(mByDay, std::pair(day, imported.Amount));
    if (!best) return nullptr;
    best->IsNamed = true;
    return &best->Self;
  }

 private:
  struct Original {
    Entry Self;
    bool IsTransfer, IsNamed;
    std::tuple<bool, bool, int64_t> Rank() const { return {IsNamed, IsTransfer, Self.ID}; }
  };

  static QString WithoutZeros(const QString& number) {
    qsizetype zeros = 0;
    while (zeros < number.size() && number[zeros] == u'0') ++zeros;
    return number.sliced(zeros);
  }

  std::vector<Original> mOriginals;
  std::multimap<std::pair<QString, Currency>, size_t> mByNumber;
  std::multimap<std::pair<int64_t, Currency>, size_t> mByDay;
};

}  // namespace

std::vector<Duplicate> FindDuplicates(Database& database, int64_t accountId, const std::vector<int64_t>& importedIds) {
  if (importedIds.empty()) return {};
  std::unordered_map<int64_t, Entry> imported;
  for (const int64_t id : importedIds) imported[id] = {};
  Originals originals;
  ForEachTransaction(database, {.AccountID = accountId}, [&](const Transaction& transaction) {
    const bool isOwn = transaction.AccountID == accountId;
    const Entry entry{transaction.ID, transaction.Day, transaction.Number,
                      isOwn ? transaction.Amount : transaction.Arriving(), transaction.PayeeID};
    if (const auto found = imported.find(entry.ID); found != imported.end())
      found->second = entry;
    else if (entry.Day && (isOwn || transaction.CategoryID == accountId))
      originals.Add(entry, !isOwn, isOwn && !transaction.FiTId.isEmpty());
  });

  std::vector<Duplicate> duplicates;
  for (const int64_t id : importedIds) {
    const Entry& entry = imported[id];
    if (!entry.Day) continue;
    if (const Entry* original = originals.Match(entry)) duplicates.push_back({entry, *original});
  }
  return duplicates;
}

void RemoveDuplicates(Database& database, int64_t accountId, const std::vector<Duplicate>& duplicates,
                      bool clearOriginals) {
  std::vector<int64_t> imported, originals;
  for (const Duplicate& duplicate : duplicates) {
    imported.push_back(duplicate.Imported.ID);
    originals.push_back(duplicate.Original.ID);
    // The other end of a transfer is named by another bank.
    database.SQLExecuteSafe(
        "UPDATE Transactions SET FiTId = (SELECT FiTId FROM Transactions WHERE ID = ?) "
        "WHERE ID = ? AND AccountID = ? AND COALESCE(FiTId, '') = ''",
        {duplicate.Imported.ID, duplicate.Original.ID, accountId});
  }
  if (clearOriginals)
    ExecuteForRows(database,
                   "UPDATE Transactions SET Status = ?, Status2 = CASE WHEN CategoryID IN (SELECT ID FROM Accounts "
                   "WHERE Type <> ?) THEN ? ELSE Status2 END WHERE ID IN ",
                   {ClearedStatus::Cleared, AccountType::Category, ClearedStatus::Cleared}, originals);
  DeleteTransactionsFromDB(database, imported);
}

}  // namespace Data
