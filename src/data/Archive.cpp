#include "base/Replacement.h"
#include "data/Backup.h"
#include "data/Balances.h"
#include "data/Checks.h"
#include "data/Codes.h"
#include "data/HeldFile.h"
#include "data/Host.h"
#include "data/Transactions.h"

namespace Data {

namespace {

// The condition tells which go, beginning with their days: "<= ?".
void DeleteTransactions(Database& database, const QString& condition, const QString& day) {
  const QString where = " WHERE DATE(TransactionDate) " + condition;
  database.SQLExecuteSafe("DELETE FROM Splits WHERE TransactionID IN (SELECT ID FROM Transactions" + where + ")",
                          {day});
  database.SQLExecuteSafe("DELETE FROM Transactions" + where, {day});
}

// The shares that each account holds at the end of the day come in anew on the day after, for what was paid for them.
void CarryHoldingsOver(Database& database, const Date& date) {
  struct Holding {
    double Shares = 0;
    Currency Cost;
  };
  std::map<std::pair<int64_t, int64_t>, Holding> holdings;
  ForEachTransaction(database, {.End = date}, [&](const Transaction& transaction) {
    if (transaction.InvestmentID == 0) return;
    Holding& holding = holdings[{transaction.AccountID, transaction.InvestmentID}];
    holding.Shares += transaction.Shares();
    holding.Cost += transaction.SharesCost();
  });
  // What an account won or lost that has none left goes on counting where the others are: with another broker.
  std::map<int64_t, Currency> costs;
  std::erase_if(holdings, [&](const auto& entry) {
    const auto& [place, holding] = entry;
    // After an uneven split a rest stays that is no share.
    const bool isEmpty = Currency(holding.Shares) == Currency();
    if (isEmpty) costs[place.second] += holding.Cost;
    return isEmpty;
  });

  const Date next(date.Year(), date.Month(), date.Day() + 1);
  for (const auto& [place, holding] : holdings) {
    DatabaseRecord row;
    row.Set("AccountID", place.first);
    row.Set("InvestmentTransaction", true);
    row.Set("TransactionDate", next);
    row.Set("InvestmentAction", InvestmentAction::SharesIn);
    row.Set("InvestmentID", place.second);
    row.Set("InvestmentDividend", 0);
    row.Set("InvestmentQuantity", holding.Shares);
    row.Set("InvestmentPrice", 0);
    row.Set("InvestmentFee", 0);
    row.Set("Withdrawal", holding.Cost + std::exchange(costs[place.second], 0));
    row.Set("Memo", "Initial shares (post-archive process)");
    row.Set("Status", ClearedStatus::Cleared);
    row.Set("Status2", ClearedStatus::Uncleared);
    database.InsertRecordSafe("Transactions", row);
  }
}

// Makes a copy of the data file the archive; false after a reported failure.
bool KeepOldTransactions(const FolderItem& file, const QString& key, const QString& day) {
  const auto archive = Make<Database>();
  archive->DatabaseFile = file;
  archive->EncryptionKey = key;
  if (!archive->Connect()) {
    Program().ShowError("The archived file cannot be opened.", archive->ErrorCode(), "ArchiveAccounts");
    return false;
  }
  try {
    Change change(*archive);
    DeleteTransactions(*archive, "> ?", day);
    archive->SQLExecuteSafe("DELETE FROM Reminders");
    archive->SQLExecuteSafe("DELETE FROM Splits WHERE ReminderID > 0");
    change.Commit();
  } catch (const DatabaseException&) {
    return false;
  }
  archive->Close();
  return true;
}

void RemoveOldTransactions(Database& database, const Date& date) {
  try {
    Change change(database);
    const Balances before = GetAllAccountBalances(database);
    CarryHoldingsOver(database, date);
    DeleteTransactions(database, "<= ? AND " + IsPendingCheck + " IS NOT 1", date.SqlText());

    const Balances after = GetAllAccountBalances(database);
    const auto accounts =
        database.SQLSelectSafe("SELECT ID, Type, InitialBalance, Interest FROM Accounts WHERE Type IS NOT 10");
    for (; !accounts->AtEnd(); accounts->MoveNext()) {
      const int64_t id = accounts->Field("ID").Integer();
      const Currency opening = accounts->Field("InitialBalance").Money() + before.at(id) - after.at(id);
      EditSafe(accounts, database);
      accounts->Field("InitialBalance").Set(opening);
      // The charges of a loan are a part of what is left of it.
      const bool isLoan = accounts->Field("Type").Integer() == AccountType::Loan;
      const Currency left = std::max(-opening, Currency());
      if (isLoan && accounts->Field("Interest").Money() > left) accounts->Field("Interest").Set(left);
      UpdateSafe(accounts, database);
    }
    change.Commit();
  } catch (const DatabaseException&) {
    // The user has seen the report, and the data file is as it was.
  }
}

}  // namespace

void Database::ArchiveAccounts(const FolderItem& file, const Date& date, bool remove) {
  HeldFile place;
  if (!place.Hold(file)) return;
  // Made beside the working copy: a kill leaves nothing half-made where the user looks, and an older archive of that
  // name stays until the new one is complete.
  Replacement archive(file), draft(DatabaseFile);
  int64_t error = archive.Error();
  if (error == 0) error = CopyTo(draft);
  if (error == 0) {
    const FolderItem copy = draft.File();
    if (copy && !KeepOldTransactions(copy, EncryptionKey, date.SqlText())) return;
    archive.TakePermissions(DatabaseFile);
    error = archive.CopyFrom(copy);
    if (error == 0 && remove) error = KeepVersion(*this).LastErrorCode();  // the only way back
    if (error == 0) error = archive.Commit();
  }
  if (error != 0) {
    Program().ShowError("Error copying database file", error, "ArchiveAccounts");
    return;
  }
  if (remove) RemoveOldTransactions(*this, date);
}

}  // namespace Data
