#include "data/Duplicates.h"

#include "base/Number.h"
#include "data/Codes.h"
#include "data/Deletes.h"
#include "data/RowList.h"

namespace Data {

namespace {

using Entry = Duplicate::Entry;

// The first entry of each likeness.
class Originals {
 public:
  void Add(const Entry& entry) {
    mByNumber.try_emplace({WithoutZeros(entry.Number), entry.Amount}, entry);
    mByDay.try_emplace({entry.Day.DayNumber(), entry.Amount}, entry);
  }

  const Entry* WithNumber(const Entry& imported) const {
    const int64_t number = IntegerVal(imported.Number);
    if (number == 0) return nullptr;
    const auto found = mByNumber.find({QString::number(number), imported.Amount});
    return found == mByNumber.end() ? nullptr : &found->second;
  }

  const Entry* InWeekBefore(const Entry& imported) const {
    const Entry* first = nullptr;
    const int64_t last = imported.Day.DayNumber();
    for (int64_t day = last - 7; day <= last; ++day)
      if (const auto found = mByDay.find({day, imported.Amount}); found != mByDay.end())
        if (!first || found->second.ID < first->ID) first = &found->second;
    return first;
  }

 private:
  static QString WithoutZeros(const QString& number) {
    qsizetype zeros = 0;
    while (zeros < number.size() && number[zeros] == u'0') ++zeros;
    return number.sliced(zeros);
  }

  std::map<std::pair<QString, Currency>, Entry> mByNumber;
  std::map<std::pair<int64_t, Currency>, Entry> mByDay;
};

}  // namespace

std::vector<Duplicate> FindDuplicates(Database& database, int64_t accountId, const std::vector<int64_t>& importedIds) {
  if (importedIds.empty()) return {};
  std::unordered_map<int64_t, Entry> imported;
  for (const int64_t id : importedIds) imported[id] = {};
  Originals own, transfers;
  ForEachTransaction(database, {.AccountID = accountId}, [&](const Transaction& transaction) {
    const bool isOwn = transaction.AccountID == accountId;
    const Entry entry{transaction.ID, transaction.Day, transaction.Number,
                      isOwn ? transaction.Amount : transaction.Arriving(), transaction.PayeeID};
    if (const auto found = imported.find(entry.ID); found != imported.end())
      found->second = entry;
    else if (entry.Day && (isOwn || transaction.CategoryID == accountId))
      (isOwn ? own : transfers).Add(entry);
  });

  std::vector<Duplicate> duplicates;
  for (const int64_t id : importedIds) {
    const Entry& entry = imported[id];
    if (!entry.Day) continue;
    const Entry* original = own.WithNumber(entry);
    if (!original) original = transfers.WithNumber(entry);
    if (!original) original = own.InWeekBefore(entry);
    if (!original) original = transfers.InWeekBefore(entry);
    if (original) duplicates.push_back({entry, *original});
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
