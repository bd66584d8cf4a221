// What moved, when, where, how much and in whose money: the one reader of transactions for reports, charts, budgets,
// forecasts, searches, exports and the matching of statements.
//
//   Data::ForEachTransaction(database, {.Start = first, .End = last}, [&](const Data::Transaction& transaction) {
//     for (const Data::Line& line : transaction.Lines) totals[line.CategoryID] += line.Amount;
//   });
//
// The balances of all accounts are the sums of what moved in them:
//
//   balances[transaction.AccountID] += transaction.Cash;
//   for (const Data::Line& line : transaction.Lines) balances[line.CategoryID] += line.Arriving();
//
// Names, kinds and currencies for the identifiers come from Data::Names. An identifier can name a row that was deleted;
// where the file has none it is 0.
#pragma once

#include "data/ReminderSchedule.h"

namespace Data {

// What stands for the category of a line that has none, as banks send it. A split as a whole and an investment have 0.
inline constexpr int64_t NoCategory = -1;

struct Line {
  int64_t SplitID = 0;              // its row in Splits; 0: the transaction itself
  int64_t CategoryID = 0;           // a category or, in a transfer, the other account
  Currency Amount;                  // what the transaction's account gains, below 0 what it gives, in its own money
  std::optional<Currency> Deposit;  // the same as the file has it: one of the two is set
  std::optional<Currency> Withdrawal;
  bool IsTransfer = false;
  std::optional<double> Rate;  // makes it the other account's money, where that is another
  int64_t RateDecimals = 0;    // that this money has
  int64_t Status2 = 0;         // cleared state in the other account
  QString Memo;

  // What the other account of a transfer gains, in its own money; 0 for a category.
  Currency Arriving() const {
    if (!IsTransfer) return 0;
    return Rate ? -Amount.Exchanged(*Rate, RateDecimals) : -Amount;
  }
  // As LIKE compares in SQL: "%" stands for any text, "_" for any character.
  bool HasMemoLike(const QString& pattern) const;
};

// As a line it is the whole: the full amount, with the category of a plain transaction and none for a split.
struct Transaction : Line {
  int64_t ID = 0;
  int64_t AccountID = 0;
  Date Day = Date::None();
  QString Number;
  int64_t PayeeID = 0;
  int64_t Status = 0;       // cleared state in its account
  QString FiTId;            // what the bank calls it
  Currency Cash;            // what its account's balance changes by: not by shares, nor by what another account pays
  std::vector<Line> Lines;  // what it is made of: the lines of a split, otherwise the whole alone

  bool IsInvestment = false;
  int64_t InvestmentID = 0, InvestmentAction = 0;
  double Quantity = 0, Price = 0, Dividend = 0, Fee = 0;

  bool IsSplit() const { return Lines.front().SplitID != 0; }
  bool IsCash() const;  // a payment, or money that an investment account gets or gives without buying or earning
  // How many shares come to the account, below 0 how many go, and what is paid for them, by whatever account.
  double Shares() const;
  Currency SharesCost() const;
};

struct TransactionFilter {
  Date Start = Date::None(), End = Date::None();  // both days included
  int64_t AccountID = 0;                          // at either end, also of a single line
  int64_t ID = 0;
};

// In the order of their IDs. The function must not write; the transaction is valid only inside it, a copy longer.
void ForEachTransaction(Database& database, const TransactionFilter& filter,
                        const std::function<void(const Transaction&)>& use);

// A transaction that a reminder will record, under the reminder's own ID, on its next day, at the present rates and
// with the decimals that its account's money has.
struct PlannedTransaction : Transaction {
  Repetition Repeat{QString()};
  Date LastDay = Date::None();  // none: for ever
};
void ForEachPlannedTransaction(Database& database, const std::function<void(const PlannedTransaction&)>& use);

}  // namespace Data
