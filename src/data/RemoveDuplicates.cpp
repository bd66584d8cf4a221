/*
 * Settles pairs of duplicate transactions, one from before the import and one imported. For each
 * pair the entry that stays first takes over from the other what is worth keeping, and the IDs of
 * what goes are collected. Deleting waits until the whole list is through. Payees and securities
 * come last, since the deleted transactions must no longer count as their users. No Change is
 * opened here, so only one held by the caller can make the steps all or nothing.
 */
#include "base/Text.h"
#include "data/Checks.h"
#include "data/Codes.h"
#include "data/Deletes.h"
#include "data/Duplicates.h"
#include "data/Recording.h"
#include "data/RowList.h"

namespace Data {

namespace {

using Entry = Duplicate::Entry;

// A split stays the sum of its lines.
void AddToFirstLine(Database& database, int64_t transactionId, Currency difference) {
  // The lowest ID counts as the first line. Amounts are signed here: a line with a withdrawal of
  // 30 and a difference of -5 becomes -35.
  const auto line =
      database.SQLSelectSafe("SELECT * FROM Splits WHERE TransactionID = ? ORDER BY ID LIMIT 1", {transactionId});
  // A plain transaction has no lines, so there is nothing to adjust.
  if (line->AtEnd()) return;
  DatabaseRecord record;
  SetAmount(record, line->Field("Deposit").Money() - line->Field("Withdrawal").Money() + difference);
  database.StoreRecordSafe("Splits", line->Field("ID").Integer(), record);
}

// Collects the changes to the kept entry in two records, one for its row in Transactions and one
// for its row in Splits, and stores them at the end.
void TakeOver(Database& database, const Duplicate& pair, const Entry& kept, const Entry& gone) {
  DatabaseRecord row, line;
  // With SplitID 0 the account's side is in the transaction's own row, otherwise in the split
  // line, where the same state has another column name.
  DatabaseRecord& end = kept.SplitID == 0 ? row : line;  // in the account
  if (pair.OriginalGoes()) {
    // The higher state wins, so an entry that was already reconciled doesn't fall back.
    end.Set(kept.SplitID == 0 ? "Status2" : "Status", std::max(kept.Status, gone.Status));
  } else {
    // A FiTId that TableNames has may fill an empty one or replace another of its kind, but never
    // one that TableNames lacks.
    const bool isBetterName = !TableNames::Has(gone.FiTId) || kept.FiTId.isEmpty() || TableNames::Has(kept.FiTId);
    if (kept.IsOwn && !gone.FiTId.isEmpty() && isBetterName) row.Set("FiTId", gone.FiTId);
    // The placeholder gives way to the number of the entry that goes.
    if (Equal(kept.Number, PendingCheck)) row.Set("Number", gone.Number);
  }

  const bool isSettled = pair.HasNewAmount && kept.IsOwn;
  // A reconciled entry keeps its date and amount.
  if (!kept.IsReconciled) {
    // Without a new amount and with nothing reconciled the earlier day wins: 5 March and 3 March
    // give 3 March.
    const Date day = isSettled || gone.IsReconciled ? gone.Day : std::min(kept.Day, gone.Day);
    if (day != kept.Day) row.Set("TransactionDate", day);
    if (isSettled) {
      SetAmount(row, gone.Amount);
      // The lines must follow the new total: from -20 to -23, the first line takes the -3.
      AddToFirstLine(database, kept.ID, gone.Amount - kept.Amount);
    }
  }
  // Seen from the other account, the row's own amount stays and the rate explains the new one: a
  // row of -100 that arrives as 92 gets the rate 0.92.
  if (pair.HasNewAmount && !kept.IsOwn) end.Set("Rate", -gone.Amount.ToDouble() / kept.RowAmount.ToDouble());

  database.StoreRecordSafe("Transactions", kept.ID, row);
  if (!line.Columns().empty()) database.StoreRecordSafe("Splits", kept.SplitID, line);
}

// Raises states to cleared at least; MAX leaves a reconciled one alone and COALESCE lets a missing
// one count as 0. Status2 changes only where CategoryID names an account, since a category has no
// state.
void Clear(Database& database, const std::vector<int64_t>& transactions, const std::vector<int64_t>& lines) {
  ExecuteForRows(database,
                 "UPDATE Transactions SET Status = MAX(COALESCE(Status, 0), ?), Status2 = CASE WHEN CategoryID IN "
                 "(SELECT ID FROM Accounts WHERE Type <> ?) THEN MAX(COALESCE(Status2, 0), ?) ELSE Status2 END "
                 "WHERE ID IN ",
                 {ClearedStatus::Cleared, AccountType::Category, ClearedStatus::Cleared}, transactions);
  ExecuteForRows(database, "UPDATE Splits SET Status = MAX(COALESCE(Status, 0), ?) WHERE ID IN ",
                 {ClearedStatus::Cleared}, lines);
}

}  // namespace

void RemoveDuplicates(Database& database, const std::vector<Duplicate>& duplicates, bool clearOriginals,
                      const ImportRun& run) {
  std::vector<int64_t> gone, payees, securities, cleared, clearedLines;
  for (const Duplicate& pair : duplicates) {
    const Entry &goes = pair.OriginalGoes() ? pair.Original : pair.Imported,
                &stays = pair.OriginalGoes() ? pair.Imported : pair.Original;
    TakeOver(database, pair, stays, goes);
    gone.push_back(goes.ID);
    payees.push_back(goes.PayeeID);
    securities.push_back(goes.SecurityID);
    // The state to clear is in the transaction or in a split line, so the two kinds of ID go to
    // separate lists.
    if (stays.SplitID == 0)
      cleared.push_back(stays.ID);
    else
      clearedLines.push_back(stays.SplitID);
  }
  if (clearOriginals) Clear(database, cleared, clearedLines);
  DeleteTransactionsFromDB(database, gone);

  // The ID limit spares payees and securities from before the run, even unused ones. NULLs are
  // filtered out because NOT IN is never true against a list that contains one.
  const QString unused = " WHERE ID > ? AND ID NOT IN (SELECT %1 FROM Transactions WHERE %1 IS NOT NULL) AND ID IN ";
  ExecuteForRows(database, "DELETE FROM Payees" + unused.arg("PayeeID"), {run.LastPayee}, payees);
  ExecuteForRows(database, "DELETE FROM Investments" + unused.arg("InvestmentID"), {run.LastSecurity}, securities);
}

}  // namespace Data
