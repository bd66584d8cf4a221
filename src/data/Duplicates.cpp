/*
 * Finds the transactions of an import that repeat ones already in the file. Candidates reads the
 * account and sorts its rows, and the far ends of transfers, into imported and original entries.
 * Matcher files the originals on piles by account, amount, clue and day, looks up the piles near
 * each imported entry and notes every plausible pair with the doubts against it. Match then takes
 * the pairs from the least doubtful on, using each original and each imported transaction once.
 * Matcher keeps pointers into Candidates, which has to outlive it unchanged.
 */
#include "data/Duplicates.h"

#include <deque>
#include <list>
#include <unordered_set>

#include "base/Text.h"
#include "data/Codes.h"

namespace Data {

namespace {

using Entry = Duplicate::Entry;

// AnyDay is wider than any real span of dates, so Compare needs no special case for a search
// without a limit.
constexpr int64_t Week = 7, AnyDay = 10'000'000;

// The bank writes more around a payee's name than the user: "POS 17 GREEN GROCER".
class Payees {
 public:
  explicit Payees(Database& database) : mNames(database) {}

  // Like remembers its answers, so every original has to be added before the first question; one
  // added later would be missing from them.
  void Add(int64_t payee, bool isOriginals) {
    const auto [place, isNew] = mPlain.try_emplace(payee);
    if (isNew) place->second = Fold(mNames.GetPayeeName(payee)).removeIf([](QChar c) { return !c.isLetterOrNumber(); });
    if (isOriginals) mOfOriginals.insert(payee);
  }
  // Each text contains the empty one, so without the two checks a payee without letters or digits
  // would be like all others. Without spaces, "POS17GREENGROCER" contains "GREENGROCER". Both
  // payees must have been added, or at() throws.
  bool AreAlike(int64_t a, int64_t b) const {
    const QString &name = mPlain.at(a), &other = mPlain.at(b);
    return !name.isEmpty() && !other.isEmpty() && (name.contains(other) || other.contains(name));
  }
  const std::vector<int64_t>& Like(int64_t payee) {
    const auto [place, isNew] = mLike.try_emplace(payee);
    if (isNew)
      for (const int64_t original : mOfOriginals)
        if (AreAlike(payee, original)) place->second.push_back(original);
    return place->second;
  }

 private:
  Names mNames;
  std::unordered_map<int64_t, QString> mPlain;  // letters and digits alone
  std::set<int64_t> mOfOriginals;               // a bank can write another payee into each line that it sends
  std::unordered_map<int64_t, std::vector<int64_t>> mLike;
};

// The entry as the transaction's own account sees it. One reconciled line is enough to make
// IsReconciled true, while Status stays that of the row itself.
Entry OwnRow(const Transaction& transaction) {
  const auto isReconciled = [](const Line& line) { return line.Status2 == ClearedStatus::Reconciled; };
  Entry entry;
  entry.ID = transaction.ID;
  entry.AccountID = transaction.AccountID;
  entry.Day = transaction.Day;
  entry.Number = transaction.Number;
  entry.FiTId = transaction.FiTId;
  entry.Moved = Movement(transaction);
  entry.Amount = entry.RowAmount = transaction.Amount;
  entry.PayeeID = transaction.PayeeID;
  entry.SecurityID = transaction.InvestmentID;
  entry.Status = transaction.Status;
  entry.IsReconciled =
      transaction.Status == ClearedStatus::Reconciled || std::ranges::any_of(transaction.Lines, isReconciled);
  return entry;
}

// The same transaction seen from the account that a transfer line leads to. RowAmount keeps what
// the line says and Amount what arrives there, which is what a row of that account has to be
// compared with.
Entry OtherEnd(const Transaction& transaction, const Line& line) {
  Entry entry = OwnRow(transaction);
  entry.IsOwn = false;
  entry.SplitID = line.SplitID;
  entry.AccountID = line.CategoryID;
  entry.FiTId.clear();  // by the bank of the row
  entry.RowAmount = line.Amount;
  entry.Amount = line.Arriving();
  entry.Moved = Movement(entry.Amount);
  entry.Status = line.Status2;
  return entry;
}

// What an import has brought, and what it is compared with.
struct Candidates {
  Candidates(Database& database, int64_t accountId, const ImportRun& run);

  std::vector<Entry> Imported, Originals;

 private:
  void FindReplaced(const ImportRun& run);
  void ReadPlainRows(Database& database, int64_t accountId, bool isForeign);

  const std::unordered_set<int64_t> mAdded, mKnown;
};

// Known transactions and those without a day stay out of this first reading. An imported transfer
// also counts at its far end, whichever account that is, but an original's far end only if it lies
// in this account.
Candidates::Candidates(Database& database, int64_t accountId, const ImportRun& run)
    : mAdded(run.Added.begin(), run.Added.end()), mKnown(run.Known.begin(), run.Known.end()) {
  Names names(database);
  std::set<int64_t> others;
  ForEachTransaction(database, {.AccountID = accountId}, [&](const Transaction& transaction) {
    if (!transaction.Day || mKnown.contains(transaction.ID)) return;
    const bool isImported = mAdded.contains(transaction.ID);
    std::vector<Entry>& entries = isImported ? Imported : Originals;
    if (transaction.AccountID == accountId) entries.push_back(OwnRow(transaction));
    for (const Line& line : transaction.Lines) {
      if (!line.IsTransfer || (!isImported && line.CategoryID != accountId)) continue;
      Entry& end = entries.emplace_back(OtherEnd(transaction, line));
      // Between accounts of different currencies the arriving amount depends on a rate, so
      // CompareOtherAmounts may accept a near one, unless the line is reconciled.
      end.HasRate =
          end.Status != ClearedStatus::Reconciled && names.IsForeignAccount(transaction.AccountID, line.CategoryID);
      if (isImported) others.insert(line.CategoryID);
    }
  });
  // Has to come before ReadPlainRows: rows of other accounts cannot come again in this file and
  // would be counted as missing.
  FindReplaced(run);
  for (const int64_t other : others) ReadPlainRows(database, other, names.IsForeignAccount(accountId, other));
}

// A line that was waiting when the last file was made stood at its end, so near the last one that came again, and this
// file has a new line with its amount. Where more is missing, the file is that of another card.
void Candidates::FindReplaced(const ImportRun& run) {
  if (!run.LastKnownDay) return;
  std::map<Movement, int64_t> added;
  for (const Entry& imported : Imported)
    if (imported.IsOwn) ++added[imported.Moved];
  std::vector<Entry*> missing;
  size_t gone = 0;  // without a new line
  for (Entry& original : Originals) {
    const bool isCovered = run.FirstDay < original.Day && original.Day < run.LastDay;
    if (!original.IsOwn || original.FiTId.isEmpty() || !isCovered) continue;
    missing.push_back(&original);
    // Each new line can stand in for one missing original: with one new line and two originals of
    // the same amount, the second brings the count to -1 and is gone.
    if (--added[original.Moved] < 0) ++gone;
  }
  // More than a fifth gone means another card: of 10 missing, 2 gone still pass (10 > 10 is
  // false), 3 do not (15 > 10).
  if (gone * 5 > missing.size()) return;
  for (Entry* original : missing)
    original->IsReplaced = std::abs(original->Day.DayNumber() - run.LastKnownDay.DayNumber()) <= Week;
}

// The other account may have the same transfer as an ordinary row, entered before anyone linked
// the two. Split rows, transfers and those not in cash are left out, as are the rows of this
// import.
void Candidates::ReadPlainRows(Database& database, int64_t accountId, bool isForeign) {
  ForEachTransaction(database, {.AccountID = accountId}, [&](const Transaction& transaction) {
    const bool isPlain = !transaction.IsSplit() && !transaction.IsTransfer && transaction.IsCash();
    if (!transaction.Day || transaction.AccountID != accountId || !isPlain || mAdded.contains(transaction.ID)) return;
    Originals.push_back(OwnRow(transaction));
    Originals.back().HasRate = isForeign;
  });
}

class Matcher {
 public:
  Matcher(Database& database, const Candidates& candidates);
  std::unordered_map<int64_t, Duplicate> Match();  // by the imported transaction

 private:
  // Originals that nothing here tells apart lie on one pile, since thousands can have the same amount. Each lies on one
  // for every clue that leads to it.
  enum class Clue { Number, Payee, None };
  enum class Naming { None, ByTable, ByBank };
  // The order of the fields matters: Day follows those that a search fixes, so the piles of
  // neighbouring days lie side by side in the map. The fields behind Day only keep apart originals
  // that Compare or AddPair would judge differently.
  struct Key {
    int64_t AccountID;
    Movement Moved;
    Clue By;
    int64_t Value, Day;
    bool IsOwn = false;
    Naming Named = Naming::None;
    int64_t SecurityID = 0;
    auto operator<=>(const Key&) const = default;
  };
  using Pile = std::list<const Entry*>;

  // What speaks against a pair, the weightiest first.
  struct Doubt {
    bool OtherAmount, OtherNumber, IsNamed, IsTransfer;
    bool OtherSecurity;  // the bank can have a name of its own for it
    bool OtherPayee;
    int64_t Days;
    auto operator<=>(const Doubt&) const = default;
  };
  struct Pair {
    Doubt Against;
    const Entry* Imported;
    Pile* Originals;
  };

  void File(const Entry& original);
  void Compare(const Entry& imported, Clue by, int64_t value, int64_t mostDays);
  void CompareOtherAmounts(const Entry& imported);
  void AddPair(const Entry& imported, Pile& originals, Clue by, bool otherAmount);
  Naming NamingOf(const Entry& entry) const;

  Payees mPayees;
  using Name = std::pair<int64_t, QString>;  // by the bank of an account; banks number their lines alike
  static Name NameOf(const Entry& entry) { return {entry.AccountID, Upper(entry.FiTId)}; }
  // Count covers imported entries and originals together; Original is set only by File.
  struct Named {
    int64_t Count = 0;
    const Entry* Original = nullptr;
  };
  std::map<Name, Named> mNamed;
  std::multimap<std::pair<int64_t, int64_t>, const Entry*> mWithRate;  // by account and day
  std::map<Key, Pile> mPiles;
  // A deque, since Pair points to its elements and those must stay in place as more are added.
  std::deque<Pile> mSingles;
  std::vector<Pair> mPairs;
};

// The order of the steps counts: NamingOf needs the final counts before File builds keys with it,
// and all originals have to be filed before the first comparison.
Matcher::Matcher(Database& database, const Candidates& candidates) : mPayees(database) {
  for (const auto* entries : {&candidates.Imported, &candidates.Originals})
    for (const Entry& entry : *entries) {
      mPayees.Add(entry.PayeeID, entries == &candidates.Originals);
      if (!entry.FiTId.isEmpty()) ++mNamed[NameOf(entry)].Count;
    }
  for (const Entry& original : candidates.Originals) File(original);
  for (const Entry& imported : candidates.Imported) {
    // A text such as "ATM" converts to 0 and gives no clue.
    if (const int64_t number = imported.Number.toLongLong()) Compare(imported, Clue::Number, number, AnyDay);
    for (const int64_t payee : mPayees.Like(imported.PayeeID)) Compare(imported, Clue::Payee, payee, Week);
    Compare(imported, Clue::None, 0, Week);
    CompareOtherAmounts(imported);
  }
}

// An original can lie on up to three piles, so being taken from one does not remove it from the
// others; Match keeps track of that.
void Matcher::File(const Entry& original) {
  const int64_t day = original.Day.DayNumber();
  const Naming naming = NamingOf(original);
  const auto add = [&](Clue by, int64_t value) {
    mPiles[{original.AccountID, original.Moved, by, value, day, original.IsOwn, naming, original.SecurityID}].push_back(
        &original);
  };
  add(Clue::None, 0);
  if (!original.IsReplaced) add(Clue::Payee, original.PayeeID);  // the next line that waits has the same text
  if (const int64_t number = original.Number.toLongLong()) add(Clue::Number, number);
  if (!original.FiTId.isEmpty()) mNamed[NameOf(original)].Original = &original;
  if (original.HasRate) mWithRate.emplace(std::pair(original.AccountID, day), &original);
}

// A name that several rows have tells nothing.
Matcher::Naming Matcher::NamingOf(const Entry& entry) const {
  const auto named = mNamed.find(NameOf(entry));
  if (named == mNamed.end() || named->second.Count > 1 || entry.IsReplaced) return Naming::None;
  return TableNames::Has(entry.FiTId) ? Naming::ByTable : Naming::ByBank;
}

// For an imported day 20 and a limit of 7, the piles of days 13 to 27 are visited, the end being
// looked up at day 28. The first original speaks for its whole pile, since all there share one
// key.
void Matcher::Compare(const Entry& imported, Clue by, int64_t value, int64_t mostDays) {
  const int64_t day = imported.Day.DayNumber();
  const auto last = mPiles.lower_bound({imported.AccountID, imported.Moved, by, value, day + mostDays + 1});
  auto pile = mPiles.lower_bound({imported.AccountID, imported.Moved, by, value, day - mostDays});
  for (; pile != last; ++pile) {
    const Entry& original = *pile->second.front();
    const int64_t daysLater = original.Day.DayNumber() - day;
    // Between two own rows without an equal number, the original may be up to 7 days earlier but
    // only 3 days later.
    if (by != Clue::Number && daysLater > 3 && imported.IsOwn && original.IsOwn) continue;
    const Naming naming = NamingOf(imported), known = NamingOf(original);
    // Two different names of the same kind on different days mean two different lines. A name that
    // both share is counted twice, so NamingOf gives None and the pair stays.
    if (naming == known && known != Naming::None && daysLater != 0) continue;
    AddPair(imported, pile->second, by, false);
  }
}

void Matcher::CompareOtherAmounts(const Entry& imported) {
  const auto add = [&](const Entry& original) {
    const Clue by = mPayees.AreAlike(imported.PayeeID, original.PayeeID) ? Clue::Payee : Clue::None;
    // Equal amounts are left to Compare, which has already paired them within its limits.
    if (original.Moved != imported.Moved) AddPair(imported, mSingles.emplace_back(1, &original), by, true);
  };
  const int64_t day = imported.Day.DayNumber();
  // The imported entry is one of the two. If the other is an original, Original points to it; if
  // it is imported as well, Original is null.
  if (const auto named = mNamed.find(NameOf(imported)); named != mNamed.end() && named->second.Count == 2) {
    const Entry* original = named->second.Original;
    if (original && std::abs(original->Day.DayNumber() - day) <= Week &&
        mPayees.AreAlike(imported.PayeeID, original->PayeeID))
      add(*original);
  }
  if (imported.Moved.What != Movement::Money) return;
  const auto last = mWithRate.upper_bound({imported.AccountID, day + Week});
  // An imported 100.00 accepts originals from 95.00 to 105.00, at most a week away on either side.
  for (auto end = mWithRate.lower_bound({imported.AccountID, day - Week}); end != last; ++end)
    if ((end->second->Amount - imported.Amount).Abs() <= imported.Amount.Abs() * 0.05) add(*end->second);
}

void Matcher::AddPair(const Entry& imported, Pile& originals, Clue by, bool otherAmount) {
  const Entry& original = *originals.front();
  const Naming naming = NamingOf(imported), known = NamingOf(original);
  const int64_t daysLater = original.Day.DayNumber() - imported.Day.DayNumber();
  // A later original weighs three times its days: 2 days later counts 6, as much as 6 days
  // earlier. IsNamed speaks against an original with a name of its own, unless the imported one
  // has a name of the other kind.
  const Doubt doubt{.OtherAmount = otherAmount,
                    .OtherNumber = by != Clue::Number,
                    .IsNamed = known != Naming::None && (naming == Naming::None || naming == known),
                    .IsTransfer = !imported.IsOwn || !original.IsOwn,
                    .OtherSecurity = imported.SecurityID != original.SecurityID,
                    .OtherPayee = by == Clue::None,
                    .Days = daysLater > 0 ? 3 * daysLater : -daysLater};  // the bank is seldom the first to know
  mPairs.push_back({doubt, &imported, &originals});
}

// Uses up the piles, so it can be called only once. The stable sort keeps equally doubtful pairs
// in the order in which they were found, which makes the result repeatable.
std::unordered_map<int64_t, Duplicate> Matcher::Match() {
  std::ranges::stable_sort(mPairs, {}, &Pair::Against);
  std::unordered_map<int64_t, Duplicate> found;
  std::unordered_set<const Entry*> taken;
  // Originals taken by way of another pile are dropped from the front first. The doubt still holds
  // for the next one, as the pile has one key. An imported transaction can come twice, as own row
  // and as far end; its first match settles both.
  for (const auto& [doubt, imported, originals] : mPairs) {
    while (!originals->empty() && taken.contains(originals->front())) originals->pop_front();
    if (originals->empty() || found.contains(imported->ID)) continue;
    taken.insert(originals->front());
    found[imported->ID] = {*imported, *originals->front(), doubt.OtherAmount};
  }
  return found;
}

}  // namespace

std::vector<Duplicate> FindDuplicates(Database& database, int64_t accountId, const ImportRun& run) {
  if (run.Added.empty()) return {};
  const Candidates candidates(database, accountId, run);
  auto found = Matcher(database, candidates).Match();
  std::vector<Duplicate> duplicates;
  // Goes by run.Added, since the unordered map has no order that could be relied on.
  for (const int64_t id : run.Added)
    if (const auto pair = found.find(id); pair != found.end()) duplicates.push_back(pair->second);
  return duplicates;
}

}  // namespace Data
