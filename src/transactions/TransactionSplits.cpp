#include "transactions/TransactionSplits.h"

#include "data/Database.h"
#include "transactions/SplitsWindow.h"
#include "ui/OpenWindow.h"

void TransactionSplits::Load(Data::Database& database, const QString& ownerColumn, int64_t ownerId) {
  database.ForEachSafe(
      "SELECT ID, CategoryID, Withdrawal, Deposit, Memo, Rate FROM Splits WHERE " + ownerColumn + " = ?", {ownerId},
      [this](const Row& row) {
        const Line line{row.Integer(1), row.IsNull(2) ? row.Money(3) : -row.Money(2), row.Text(4), row.Double(5)};
        mSplitId.Append(row.Integer(0));
        mSplitCatId.Append(line.CategoryID);
        mSplitAmount.Append(line.Amount);
        mSplitMemo.Append(line.Memo);
        mSplitRate.Append(line.Rate);
        mStored[row.Integer(0)] = line;
      });
}

void TransactionSplits::ProposeRates(Data::Database& database, int64_t accountId) {
  const auto code = [&](int64_t id) { return database.GetCurrencyCode(database.GetAccountCurrencyId(id)); };
  for (int64_t i = 0; i < mSplitId.Count(); ++i) {
    if (database.IsForeignAccount(accountId, mSplitCatId[i]))
      mSplitRate[i] = database.DetermineRate(code(mSplitCatId[i]), code(accountId));
  }
}

Currency TransactionSplits::Total() const {
  return std::accumulate(mSplitAmount.begin(), mSplitAmount.end(), Currency());
}

TransactionSplits::Line TransactionSplits::LineAt(int64_t index) const {
  return {mSplitCatId[index], mSplitAmount[index], mSplitMemo[index], mSplitRate[index]};
}

bool TransactionSplits::IsStored(int64_t index) const {
  const auto stored = mStored.find(mSplitId[index]);
  return stored != mStored.end() && stored->second == LineAt(index);
}

bool TransactionSplits::Changed() const {
  if (mSplitId.Count() != static_cast<int64_t>(mStored.size())) return true;
  for (int64_t i = 0; i < mSplitId.Count(); ++i)
    if (!IsStored(i)) return true;
  return false;
}

void TransactionSplits::Save(Data::Database& database, int64_t transactionId, bool copy) const {
  if (!copy) {
    for (const int64_t id : mDeletedItemIDs) database.SQLExecuteSafe("DELETE FROM Splits WHERE ID = ?", {id});
  }
  for (int64_t i = 0; i < mSplitId.Count(); ++i) {
    if (!copy && IsStored(i)) continue;

    const Line line = LineAt(i);
    const bool comesIn = line.Amount > Currency();
    DatabaseRecord record;
    record.Set("CategoryID", line.CategoryID);
    record.Set("Withdrawal", comesIn ? Variant() : Variant(-line.Amount));
    record.Set("Deposit", comesIn ? Variant(line.Amount) : Variant());
    record.Set("Memo", line.Memo);
    record.Set("Rate", line.Rate != 0 ? Variant(line.Rate) : Variant());

    if (copy || mSplitId[i] == -1) {
      record.Set("TransactionID", transactionId);
      database.InsertRecordSafe("Splits", record);
      continue;
    }
    const Ref<RecordSet> rows = database.SQLSelectSafe("SELECT * FROM Splits WHERE ID = ?", {mSplitId[i]});
    Data::EditSafe(rows, database);
    for (const auto& [column, value] : record.Columns()) rows->Field(column).Set(value);
    Data::UpdateSafe(rows, database);
  }
}

bool TransactionSplits::Edit(int64_t accountId, Currency total) {
  // The lists are shared: an accepted window has rewritten them.
  const auto window =
      Make<SplitsWindow>(accountId, total, mSplitId, mSplitCatId, mSplitAmount, mSplitRate, mSplitMemo, false);
  if (UI::OpenWindow(window, true, true) != ButtonResultWindow::Saved) return false;
  mDeletedItemIDs.insert(mDeletedItemIDs.end(), window->DeletedItemIDs.begin(), window->DeletedItemIDs.end());
  return true;
}
