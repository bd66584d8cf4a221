#include "data/InvestmentActions.h"

namespace Data {

bool TotalIsWithdrawal(int64_t investmentAction, bool hasTransfer) {
  switch (investmentAction) {
    case InvestmentAction::Withdrawal:
      return true;
    case InvestmentAction::Deposit:
      return false;
    case InvestmentAction::Buy:
    case InvestmentAction::ReinvestDividend:
    case InvestmentAction::CoverShort:
    case InvestmentAction::MiscExpense:
    case InvestmentAction::SharesIn:
      return !hasTransfer;
    default:
      return hasTransfer;
  }
}

}  // namespace Data
