#include "data/KnownLines.h"

#include "base/Number.h"
#include "base/Text.h"
#include "data/Balances.h"
#include "data/Codes.h"

namespace Data {

namespace {

int64_t DaysBetween(const Date& a, const Date& b) {
  return std::abs(a.DayNumber() - b.DayNumber());
}

const QString TableWord = QStringLiteral("Table ");

}  // namespace

Movement::Movement(const Transaction& transaction) : Movement(transaction.Amount) {
  HasShares = transaction.IsInvestment && transaction.Shares() != 0;
  if (!HasShares || MovesCash(AccountType::Investment, false, transaction.InvestmentAction)) return;
  SecurityID = transaction.InvestmentID;
  Units = Currency(transaction.Shares()).Units();
}

KnownLines::KnownLines(Database& database, int64_t accountId) {
  ForEachTransaction(database, {.AccountID = accountId}, [&](const Transaction& transaction) {
    mIsNewAccount = false;
    if (!transaction.Day) return;
    if (transaction.AccountID == accountId) {
      if (!transaction.FiTId.isEmpty())
        mNames[Upper(transaction.FiTId)].Rows.push_back({transaction.Day, Movement(transaction), transaction.Number});
      return;
    }
    for (const Line& line : transaction.Lines)
      if (line.CategoryID == accountId && line.Status2 != ClearedStatus::Uncleared)
        mTransfers.emplace(line.Arriving(), transaction.Day);
  });
}

void KnownLines::Expect(const QString& name, const Date& day) {
  if (!name.isEmpty()) mNames[Upper(name)].Expected.insert(day);
}

bool KnownLines::Take(const Transaction& line) {
  if (line.FiTId.isEmpty()) return false;
  auto& [rows, expected, taken] = mNames[Upper(line.FiTId)];
  const Movement moved(line);
  const bool isShared = rows.size() > 1 || expected.size() > 1;
  const auto isLine = [&](const Stored& row) {
    const int64_t days = DaysBetween(row.Day, line.Day);
    const bool isSame = row.Moved.Units == moved.Units;  // the security isn't known yet
    if (isShared) return days == 0 && isSame;
    return days == 0 || (isSame && (days <= 7 || (IntegerVal(line.Number) != 0 && row.Number == line.Number)));
  };
  if (std::ranges::any_of(rows, isLine)) return true;
  const bool isOnOneDay = expected.empty() || *expected.begin() == *expected.rbegin();
  return isOnOneDay && !taken.insert(moved).second;
}

bool KnownLines::TakeTransfer(const Transaction& line) {
  if (Movement(line).HasShares) return false;
  const auto [first, last] = mTransfers.equal_range(line.Amount);
  const auto found = std::find_if(first, last, [&](const auto& end) { return DaysBetween(end.second, line.Day) <= 3; });
  if (found == last) return false;
  mTransfers.erase(found);
  return true;
}

QString TableNames::Next(const Date& day, Currency amount, const QString& payee, const QString& memo) {
  const QString line = QStringList{day.SqlText(), ToPlainText(amount), payee, memo}.join('\n');
  return TableWord + QString::number(++mCounts[Fold(line)]) + '\n' + line;
}

bool TableNames::Has(const QString& name) {
  return name.startsWith(TableWord);
}

}  // namespace Data
