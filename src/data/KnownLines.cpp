/*
 * Matches the lines of a bank's file with what one account has stored. The constructor files the
 * stored rows under a key of the bank's name, and cleared transfer ends under their amount. Expect
 * adds what the file is going to bring, and Take judges by both, so every Expect has to come
 * before the first Take. Matches and the days covered go into the ImportRun.
 */
#include "data/KnownLines.h"

#include "base/Number.h"
#include "base/Text.h"
#include "data/Codes.h"
#include "data/InvestmentActions.h"

namespace Data {

namespace {

int64_t DaysBetween(const Date& a, const Date& b) {
  return std::abs(a.DayNumber() - b.DayNumber());
}

const QString TableWord = QStringLiteral("Table ");

// The same name by the plain letters alone, since a table's line has others when it is read in another code page:
// "Dvořák" and "Dvoøák". No code page has full-width letters.
QString KeyOf(QString name) {
  name.removeIf([](QChar c) {
    // Letters of other scripts, such as Cyrillic, stay: names made of them alone would otherwise
    // all share one empty key.
    return c.unicode() >= 0x80 && c.unicode() < 0x3000 &&
           (c.script() == QChar::Script_Latin || c.script() == QChar::Script_Common);
  });
  return Upper(name);
}

}  // namespace

Movement::Movement(const Transaction& transaction) : Movement(transaction.Amount) {
  if (transaction.IsCash()) return;
  if (transaction.IsTransfer) Units = -Units;  // the row has the total as the other account sees it
  if (transaction.Shares() == 0) return;
  What = MoneyForShares;
  if (KindOf(transaction.InvestmentAction).MovesCash != InvestmentActionKind::Never) return;
  What = Shares;
  // 10 shares that came in without money give 100000 units.
  Units = Currency(transaction.Shares()).Units();
}

KnownLines::KnownLines(Database& database, int64_t accountId, ImportRun& run) : mRun(run) {
  ForEachTransaction(database, {.AccountID = accountId}, [&](const Transaction& transaction) {
    // Set before the day is tested, so a transaction without a day counts too.
    mIsNewAccount = false;
    if (!transaction.Day) return;
    const Stored row{transaction.ID, transaction.Day, Movement(transaction), transaction.Number};
    if (transaction.AccountID == accountId) {
      if (!transaction.FiTId.isEmpty()) mNames[KeyOf(transaction.FiTId)].Rows.push_back(row);
      return;
    }
    for (const Line& line : transaction.Lines)
      if (line.CategoryID == accountId && line.Status2 != ClearedStatus::Uncleared)
        mTransfers.emplace(line.Arriving(), row);
  });
}

void KnownLines::Expect(const Transaction& line) {
  if (line.FiTId.isEmpty()) return;
  Name& name = mNames[KeyOf(line.FiTId)];
  name.Expected.insert(line.Day);
  const Movement moved(line);
  const auto isLine = [&](const Stored& row) { return row.Moved == moved && DaysBetween(row.Day, line.Day) == 0; };
  // If the account has this line at all, it is under another name; Take asks for that when amounts
  // differ.
  if (!line.IsInvestment && std::ranges::none_of(name.Rows, isLine)) mRenamed.emplace(line.Day.DayNumber(), moved);
}

bool KnownLines::Take(const Transaction& line) {
  if (!mRun.FirstDay || line.Day < mRun.FirstDay) mRun.FirstDay = line.Day;
  mRun.LastDay = std::max(mRun.LastDay, line.Day);
  if (line.FiTId.isEmpty()) return false;
  auto& [rows, expected, taken] = mNames[KeyOf(line.FiTId)];
  const Movement moved(line);
  const bool isShared = rows.size() > 1 || expected.size() > 1;
  const auto isLine = [&](const Stored& row) {
    const int64_t days = DaysBetween(row.Day, line.Day);
    const bool isSame = row.Moved == moved;
    if (isShared) return days == 0 && isSame;
    // Stored is A with 5.00; the file has A with 7.00 and B with 5.00, all on one day. The stored
    // row is then B's, and A with 7.00 is new.
    if (!isSame) return days == 0 && !mRenamed.contains({row.Day.DayNumber(), row.Moved});
    const int64_t number = IntegerVal(line.Number);  // "106", and "0000106" at the bank
    return days <= 7 || (number != 0 && IntegerVal(row.Number) == number);
  };
  if (const auto row = std::ranges::find_if(rows, isLine); row != rows.end()) {
    mRun.Known.push_back(row->ID);
    mRun.LastKnownDay = std::max(mRun.LastKnownDay, line.Day);
    return true;
  }
  const bool isOnOneDay = expected.empty() || *expected.begin() == *expected.rbegin();
  // The first copy is inserted and counts as new, the second isn't. Under a name that comes on
  // several days, equal amounts are separate payments.
  return isOnOneDay && !taken.insert(moved).second;
}

bool KnownLines::TakeTransfer(const Transaction& line) {
  // The map is keyed by the amount alone, so lines that move shares mustn't reach it.
  if (Movement(line).What != Movement::Money) return false;
  const auto [first, last] = mTransfers.equal_range(line.Amount);
  const auto found =
      std::find_if(first, last, [&](const auto& end) { return DaysBetween(end.second.Day, line.Day) <= 3; });
  if (found == last) return false;
  mRun.Known.push_back(found->second.ID);
  mTransfers.erase(found);
  return true;
}

QString TableNames::Next(const Date& day, Currency amount, const QString& payee, const QString& memo) {
  const QString line = QStringList{day.SqlText(), ToPlainText(amount), payee, memo}.join('\n');
  // Counting starts at 1 in each TableNames, so a table that is read again gives its lines the
  // same names, and Take can find them.
  return TableWord + QString::number(++mCounts[KeyOf(line)]) + '\n' + line;
}

bool TableNames::Has(const QString& name) {
  return name.startsWith(TableWord);
}

}  // namespace Data
