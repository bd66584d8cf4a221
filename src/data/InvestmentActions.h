// The twelve things that can happen in an investment account: their names, and where a row of Transactions has the
// total.
#pragma once

#include "data/Codes.h"

namespace Data {

// By the codes of InvestmentAction
inline constexpr const char* InvestmentActionNames[] = {
    "Buy",        "Sell",    "Dividend",    "Reinvest Dividend", "Short Sell", "Cover Short",
    "Withdrawal", "Deposit", "Misc Income", "Misc Expense",      "Shares In",  "Shares Out"};

// Whether the total stands in Withdrawal; otherwise it stands in Deposit, and the other column is empty. When another
// account pays for what was bought, or gets what was earned, the total changes sides: the row then tells what that
// account gives or gains. Plain cash stays where its name says.
bool TotalIsWithdrawal(int64_t investmentAction, bool hasTransfer);

}  // namespace Data
