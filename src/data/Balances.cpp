/*
 * Adds up balances from one query over the transactions and one over the split lines. Sum starts
 * each account at its opening balance, then books an amount at the account that holds it and, with
 * the sign turned, at the other end of a transfer; the totals handed out leave categories at zero
 * or out. GetPreviousBalance goes another way, through ForEachTransaction, and starts at zero.
 */
#include "data/Balances.h"

#include "data/Codes.h"
#include "data/InvestmentActions.h"
#include "data/Transactions.h"

namespace Data {

namespace {

bool IsCleared(int64_t status) {
  return status == ClearedStatus::Cleared || status == ClearedStatus::Reconciled;
}

// Counts as a category until the table says otherwise, so an identifier that isn't there ends up
// with zero totals.
struct Account {
  bool IsCategory = true;
  AccountTotals Totals;

  void Add(Currency amount, int64_t status) {
    Totals.Balance += amount;
    if (IsCleared(status)) Totals.Cleared += amount;
  }
};
using Accounts = std::unordered_map<int64_t, Account>;

// Account 0: all of them. The tables are read here without what else Transactions.h tells of them: after each entry the
// user waits for these sums.
Accounts Sum(Database& database, int64_t accountId, const Date& date) {
  // With an account given, only its own sum is whole; the others hold just what they share with
  // it.
  Accounts accounts;
  database.ForEachSafe("SELECT ID, Type, InitialBalance FROM Accounts", {}, [&](const Row& row) {
    accounts[row.Integer(0)] = {row.Integer(1) == AccountType::Category, {row.Money(2), row.Money(2)}};
  });
  // Looks up without adding: [] would create an entry, and accounts.contains below would then find
  // an account that doesn't exist.
  const auto find = [&](int64_t id) {
    const auto found = accounts.find(id);
    return found == accounts.end() ? nullptr : &found->second;
  };

  Names names(database);
  // The far end of a transfer. A rate turns the amount into that account's currency, with its
  // number of decimals; without one the amount counts as it is.
  const auto arrive = [&](int64_t id, Currency amount, const Row& row, int rate, int status) {
    Account* account = find(id);
    if (!account || account->IsCategory) return;
    if (!row.IsNull(rate)) amount = amount.Exchanged(row.Double(rate), names.GetAccountDecimalPlaces(id));
    account->Add(amount, row.Integer(status));
  };

  // Both queries share these values, so each needs its question marks in this order: account, then
  // day.
  Values values;
  QString ofAccount, ofLine, untilDay;
  if (accountId != 0) {
    ofAccount = " AND ? IN (AccountID, CategoryID)";
    ofLine = " AND Splits.CategoryID = ?";
    values.push_back(accountId);
  }
  if (date) {
    untilDay = " AND DATE(TransactionDate) <= ?";
    values.push_back(date.SqlText());
  }
  database.ForEachSafe(
      "SELECT AccountID, CategoryID, Withdrawal, Deposit, Rate, Status2, Status, InvestmentTransaction, "
      "InvestmentAction FROM Transactions WHERE 1" +
          ofAccount + untilDay,
      values, [&](const Row& row) {
        // A withdrawal of 100 is -100 here and arrives as 100 at the other end, where Status2
        // tells whether it is cleared.
        const Currency amount = row.Money(3) - row.Money(2);
        const int64_t category = row.Integer(1);
        Account* own = find(row.Integer(0));
        if (own && MovesCash(row.Integer(7) != 0, row.Integer(8), accounts.contains(category)))
          own->Add(amount, row.Integer(6));
        arrive(category, -amount, row, 4, 5);
      });
  // SQLite keeps the order of a CROSS JOIN: the lines are read first, then the transaction of
  // each. Lines without a transaction drop out.
  database.ForEachSafe(
      "SELECT Splits.CategoryID, Splits.Withdrawal, Splits.Deposit, Splits.Rate, Splits.Status "
      "FROM Splits CROSS JOIN Transactions ON Transactions.ID = Splits.TransactionID "
      "WHERE Splits.CategoryID IN (SELECT ID FROM Accounts WHERE Type IS NOT 10)" +
          ofLine + untilDay,
      values, [&](const Row& row) { arrive(row.Integer(0), row.Money(1) - row.Money(2), row, 3, 4); });
  return accounts;
}

}  // namespace

Balances GetAllAccountBalances(Database& database) {
  Balances balances;
  for (const auto& [id, totals] : GetAllAccountTotals(database)) balances[id] = totals.Balance;
  return balances;
}

std::map<int64_t, AccountTotals> GetAllAccountTotals(Database& database) {
  std::map<int64_t, AccountTotals> all;
  for (const auto& [id, account] : Sum(database, 0, Date::None()))
    if (!account.IsCategory) all[id] = account.Totals;
  return all;
}

AccountTotals GetAccountTotals(Database& database, int64_t accountId, const Date& date) {
  const Account account = Sum(database, accountId, date)[accountId];
  return account.IsCategory ? AccountTotals() : account.Totals;
}

Currency Database::GetAccountBalance(int64_t accountId, bool clearedOnly, const Date& date) {
  const AccountTotals totals = GetAccountTotals(*this, accountId, date);
  return clearedOnly ? totals.Cleared : totals.Balance;
}

Currency Database::GetPreviousBalance(int64_t accountId, const Date& date, bool clearedOnly) {
  Currency sum;
  const auto counts = [clearedOnly](int64_t status) { return !clearedOnly || IsCleared(status); };
  // For the first of a month this asks for day 0 and relies on Date to make it the last day of the
  // month before.
  ForEachTransaction(*this, {.End = Date(date.Year(), date.Month(), date.Day() - 1), .AccountID = accountId},
                     [&](const Transaction& transaction) {
                       if (transaction.AccountID == accountId && counts(transaction.Status))
                         sum += transaction.CategoryID == 0 ? transaction.Amount : transaction.Cash;
                       for (const Line& line : transaction.Lines)
                         if (line.CategoryID == accountId && line.IsTransfer && counts(line.Status2))
                           sum -= line.Amount;
                     });
  return sum;
}

}  // namespace Data
