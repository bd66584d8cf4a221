#include "data/Balances.h"

#include "data/Codes.h"

namespace Data {

namespace {

struct Question {
  int64_t AccountID = 0;  // 0: all accounts
  Date Day = Date::None();
  // Only what moved before the day: without the opening balance, and transfers at their face value.
  bool Movements = false;
};

struct AccountSum {
  int64_t Type = 0;
  Currency Opening;
  Currency All, Cleared;

  // Rounded to four decimals at every step, so the order of the steps can count.
  void Add(double amount, bool isCleared) {
    if (amount == 0) return;  // the empty side
    All = Currency(All.ToDouble() + amount);
    if (isCleared) Cleared = Currency(Cleared.ToDouble() + amount);
  }
};
using Sums = std::unordered_map<int64_t, AccountSum>;

bool IsCleared(int64_t status) {
  return status == ClearedStatus::Cleared || status == ClearedStatus::Reconciled;
}

Sums Sum(Database& database, const Question& question) {
  Sums sums;
  database.ForEachSafe("SELECT ID, Type, InitialBalance FROM Accounts", {}, [&](const Row& row) {
    sums[row.Integer(0)] = {row.Integer(1), row.Money(2), {}, {}};
  });
  const auto find = [&](int64_t id) {
    const auto found = sums.find(id);
    return found == sums.end() ? nullptr : &found->second;
  };

  // Applied after all own entries: an account's transfers come behind these, and the lines of splits last.
  struct Transfer {
    AccountSum* Account;
    double Amount;
    bool IsCleared;
  };
  std::vector<Transfer> transfers;
  const auto transfer = [&](AccountSum* other, const Row& row, int first) {
    const int withdrawal = first, deposit = first + 1, rate = first + 2, status = first + 3;
    if (!other || other->Type == AccountType::Category) return;
    const double factor = question.Movements || row.IsNull(rate) ? 1 : row.Double(rate);
    const bool isCleared = IsCleared(row.Integer(status));
    transfers.push_back({other, row.Double(withdrawal) * factor, isCleared});
    transfers.push_back({other, -row.Double(deposit) * factor, isCleared});
  };

  Values values;
  QString ofAccount, ofLine, untilDay;
  if (question.AccountID != 0) {
    ofAccount = " AND ? IN (AccountID, CategoryID)";
    ofLine = " AND Splits.CategoryID = ?";
    values.push_back(question.AccountID);
  }
  if (question.Day) {
    untilDay = question.Movements ? " AND DATE(TransactionDate) < ?" : " AND DATE(TransactionDate) <= ?";
    values.push_back(question.Day.SqlText());
  }
  database.ForEachSafe(
      "SELECT AccountID, CategoryID, Withdrawal, Deposit, Rate, Status2, Status, InvestmentAction FROM Transactions "
      "WHERE 1" +
          ofAccount + untilDay,
      values, [&](const Row& row) {
        AccountSum* own = find(row.Integer(0));
        AccountSum* category = find(row.Integer(1));
        if (own && MovesCash(own->Type, category != nullptr, row.Integer(7), question.Movements)) {
          const bool isCleared = IsCleared(row.Integer(6));
          own->Add(-row.Double(2), isCleared);
          own->Add(row.Double(3), isCleared);
        }
        transfer(category, row, 2);
      });
  database.ForEachSafe(
      "SELECT Splits.CategoryID, Splits.Withdrawal, Splits.Deposit, Splits.Rate, Splits.Status "
      "FROM Splits CROSS JOIN Transactions ON Transactions.ID = Splits.TransactionID "
      "WHERE Splits.CategoryID IN (SELECT ID FROM Accounts WHERE Type IS NOT 10)" +
          ofLine + untilDay,
      values, [&](const Row& row) { transfer(find(row.Integer(0)), row, 1); });
  for (const Transfer& each : transfers) each.Account->Add(each.Amount, each.IsCleared);
  return sums;
}

AccountSum One(Database& database, const Question& question) {
  const Sums sums = Sum(database, question);
  const auto found = sums.find(question.AccountID);
  return found == sums.end() || found->second.Type == AccountType::Category ? AccountSum() : found->second;
}

}  // namespace

bool MovesCash(int64_t accountType, bool hasCategory, int64_t investmentAction, bool sharesToo) {
  if (accountType != AccountType::Investment) return true;
  if (investmentAction == InvestmentAction::Withdrawal || investmentAction == InvestmentAction::Deposit) return true;
  const bool shares = investmentAction == InvestmentAction::ReinvestDividend ||
                      investmentAction == InvestmentAction::SharesIn || investmentAction == InvestmentAction::SharesOut;
  return !hasCategory && (sharesToo || !shares);
}

Balances GetAllAccountBalances(Database& database, bool clearedOnly, const Date& date) {
  Balances balances;
  for (const auto& [id, sum] : Sum(database, {0, date, false}))
    if (sum.Type != AccountType::Category) balances[id] = sum.Opening + (clearedOnly ? sum.Cleared : sum.All);
  return balances;
}

AccountTotals GetAccountTotals(Database& database, int64_t accountId, const Date& date) {
  const AccountSum sum = One(database, {accountId, date, false});
  return {sum.Opening + sum.All, sum.Opening + sum.Cleared};
}

Currency Database::GetAccountBalance(int64_t accountId, bool clearedOnly, const Date& date) {
  const AccountSum sum = One(*this, {accountId, date, false});
  return sum.Opening + (clearedOnly ? sum.Cleared : sum.All);
}

Currency Database::GetPreviousBalance(int64_t accountId, const Date& date, bool clearedOnly) {
  const AccountSum sum = One(*this, {accountId, date, true});
  return clearedOnly ? sum.Cleared : sum.All;
}

}  // namespace Data
