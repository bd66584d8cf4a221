// The twelve things that can happen in an investment account: what each of them moves, and where a row of Transactions
// has the total.
#pragma once

#include "data/Codes.h"

namespace Data {

struct InvestmentActionKind {
  const char* Name;
  int Shares;         // 1 when they come to the account, -1 when they go
  bool IsWithdrawal;  // its total, while no other account takes part
  enum { Always, UnlessTransfer, Never } MovesCash;
};
// By the codes of InvestmentAction. An unknown one has no name.
const InvestmentActionKind& KindOf(int64_t investmentAction);

// Whether the total stands in Withdrawal; otherwise it stands in Deposit, and the other column is empty. When another
// account pays for what was bought, or gets what was earned, the total changes sides: the row then tells what that
// account gives or gains. Plain cash stays where its name says.
bool TotalIsWithdrawal(int64_t investmentAction, bool hasTransfer);

// Whether an entry changes the balance of the account that it stands in. Only investments can leave it as it is.
bool MovesCash(bool isInvestment, int64_t investmentAction, bool hasCategory);

}  // namespace Data
