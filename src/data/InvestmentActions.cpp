/*
 * Answers from one table which way shares move, which column has the total and whether cash moves.
 * The place of a row in it is the action's code, so a row put in between would give other actions
 * to existing transactions.
 */
#include "data/InvestmentActions.h"

namespace Data {

const InvestmentActionKind& KindOf(int64_t investmentAction) {
  using enum decltype(InvestmentActionKind::MovesCash);
  static constexpr InvestmentActionKind Kinds[] = {
      {"Buy", 1, true, UnlessTransfer},
      {"Sell", -1, false, UnlessTransfer},
      {"Dividend", 0, false, UnlessTransfer},
      {"Reinvest Dividend", 1, true, Never},
      {"Short Sell", -1, false, UnlessTransfer},
      {"Cover Short", 1, true, UnlessTransfer},
      {"Withdrawal", 0, true, Always},
      {"Deposit", 0, false, Always},
      {"Misc Income", 0, false, UnlessTransfer},
      {"Misc Expense", 0, true, UnlessTransfer},
      {"Shares In", 1, true, Never},
      {"Shares Out", -1, false, Never},
  };
  static constexpr InvestmentActionKind Unknown{"", 0, false, UnlessTransfer};
  const bool isKnown = investmentAction >= 0 && investmentAction < std::ssize(Kinds);
  return isKnown ? Kinds[investmentAction] : Unknown;
}

bool TotalIsWithdrawal(int64_t investmentAction, bool hasTransfer) {
  const InvestmentActionKind& kind = KindOf(investmentAction);
  const bool changesSides = hasTransfer && kind.MovesCash != InvestmentActionKind::Always;
  // A Buy is a withdrawal; with a transfer, true != true puts its total in Deposit. A Withdrawal
  // is Always and stays.
  return kind.IsWithdrawal != changesSides;
}

bool MovesCash(bool isInvestment, int64_t investmentAction, bool hasCategory) {
  if (!isInvestment) return true;
  const auto moves = KindOf(investmentAction).MovesCash;
  // A Dividend without a category changes the balance, one with a category doesn't.
  return hasCategory ? moves == InvestmentActionKind::Always : moves != InvestmentActionKind::Never;
}

}  // namespace Data
