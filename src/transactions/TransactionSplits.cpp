/*
 * Carries split lines from the Splits table to the split editor and back. Load fills mLines and
 * keeps a copy in mStored; Edit lets the editor rewrite mLines and collects the IDs of removed
 * rows. Save compares the lines with mStored and, unless it copies, writes only what differs, so a
 * line's row is found again by its ID. An amount has a sign in memory but one of two columns in
 * the table.
 */
#include "transactions/TransactionSplits.h"

#include "data/Database.h"
#include "transactions/SplitsWindow.h"
#include "ui/OpenWindow.h"

void TransactionSplits::Load(Data::Database& database, const QString& ownerColumn, int64_t ownerId) {
  database.ForEachSafe(
      "SELECT ID, CategoryID, Withdrawal, Deposit, Memo, Rate FROM Splits WHERE " + ownerColumn + " = ?", {ownerId},
      [this](const Row& row) {
        // Withdrawal decides the sign: a stored withdrawal of 25 becomes -25, and Deposit is read
        // only where Withdrawal is NULL.
        mLines.Append(
            {row.Integer(1), row.IsNull(2) ? row.Money(3) : -row.Money(2), row.Text(4), row.Double(5), row.Integer(0)});
      });
  mStored.assign(mLines.begin(), mLines.end());
}

void TransactionSplits::ProposeRates(Data::Database& database, int64_t accountId) {
  const auto code = [&](int64_t id) { return database.GetCurrencyCode(database.GetAccountCurrencyId(id)); };
  for (SplitLine& line : mLines)
    if (database.IsForeignAccount(accountId, line.CategoryID))
      line.Rate = database.DetermineRate(code(line.CategoryID), code(accountId));
}

Currency TransactionSplits::Total() const {
  Currency total;
  for (const SplitLine& line : mLines) total += line.Amount;
  return total;
}

bool TransactionSplits::IsStored(const SplitLine& line) const {
  return std::find(mStored.begin(), mStored.end(), line) != mStored.end();
}

bool TransactionSplits::Changed() const {
  // This form of std::equal compares the lengths too, so an added or removed line counts as a
  // change.
  return !std::equal(mLines.begin(), mLines.end(), mStored.begin(), mStored.end());
}

void TransactionSplits::Save(Data::Database& database, int64_t transactionId, bool copy) const {
  if (!copy) {
    for (const int64_t id : mDeletedItemIDs) database.SQLExecuteSafe("DELETE FROM Splits WHERE ID = ?", {id});
  }
  for (const SplitLine& line : mLines) {
    if (!copy && IsStored(line)) continue;

    const bool comesIn = line.Amount > Currency();
    DatabaseRecord record;
    record.Set("CategoryID", line.CategoryID);
    // Both columns are set, one of them to NULL, so that a line whose sign has turned leaves no
    // old amount behind. -25 gives a Withdrawal of 25; 0 goes there as well.
    record.Set("Withdrawal", comesIn ? Variant() : Variant(-line.Amount));
    record.Set("Deposit", comesIn ? Variant(line.Amount) : Variant());
    record.Set("Memo", line.Memo);
    record.Set("Rate", line.Rate != 0 ? Variant(line.Rate) : Variant());

    if (copy || line.ID == -1) {
      record.Set("TransactionID", transactionId);
      database.InsertRecordSafe("Splits", record);
      continue;
    }
    const Ref<RecordSet> rows = database.SQLSelectSafe("SELECT * FROM Splits WHERE ID = ?", {line.ID});
    Data::EditSafe(rows, database);
    for (const auto& [column, value] : record.Columns()) rows->Field(column).Set(value);
    Data::UpdateSafe(rows, database);
  }
}

bool TransactionSplits::Edit(int64_t accountId, Currency total) {
  // The list is shared: an accepted window has rewritten it.
  const auto window = Make<SplitsWindow>(accountId, total, mLines, false);
  if (UI::OpenWindow(window, true, true) != ButtonResultWindow::Saved) return false;
  // Added to the list, not put in its place: the editor can be accepted several times before Save,
  // which must still delete the rows removed earlier.
  mDeletedItemIDs.insert(mDeletedItemIDs.end(), window->DeletedItemIDs.begin(), window->DeletedItemIDs.end());
  return true;
}
