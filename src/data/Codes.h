// What the numbers in the data file mean.
#pragma once

namespace Data {

// Type in Accounts. Categories are rows of the same table.
namespace AccountType {
inline constexpr int64_t Bank = 0;
inline constexpr int64_t CreditCard = 1;
inline constexpr int64_t Cash = 2;
inline constexpr int64_t Loan = 3;
inline constexpr int64_t OtherAsset = 4;
inline constexpr int64_t OtherLiability = 5;
inline constexpr int64_t Investment = 6;
inline constexpr int64_t Category = 10;

// What such an account holds is owed.
constexpr bool IsLiability(int64_t type) {
  return type == CreditCard || type == Loan || type == OtherLiability;
}
}  // namespace AccountType

// Status, and Status2 for the other end of a transfer. An empty one is uncleared.
namespace ClearedStatus {
inline constexpr int64_t Uncleared = 0;
inline constexpr int64_t Cleared = 1;
inline constexpr int64_t Reconciled = 2;
}  // namespace ClearedStatus

namespace InvestmentAction {
inline constexpr int64_t Buy = 0;
inline constexpr int64_t Sell = 1;
inline constexpr int64_t Dividend = 2;
inline constexpr int64_t ReinvestDividend = 3;
inline constexpr int64_t ShortSell = 4;
inline constexpr int64_t CoverShort = 5;
inline constexpr int64_t Withdrawal = 6;
inline constexpr int64_t Deposit = 7;
inline constexpr int64_t MiscIncome = 8;
inline constexpr int64_t MiscExpense = 9;
inline constexpr int64_t SharesIn = 10;
inline constexpr int64_t SharesOut = 11;
}  // namespace InvestmentAction

}  // namespace Data
