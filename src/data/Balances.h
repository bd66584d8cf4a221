// The balances of all accounts from one pass over the file, in the time that one account takes. The side list and the
// net worth need them together.
//
//   const Data::Balances balances = Data::GetAllAccountBalances(*App().MainDatabase);
//   balances.at(account)     // in the account's own currency, as Database::GetAccountBalance gives it
#pragma once

#include "data/Database.h"

namespace Data {

using Balances = std::map<int64_t, Currency>;  // by account, closed ones too

Balances GetAllAccountBalances(Database& database, bool clearedOnly = false, const Date& date = Date::None());

// Both balances of one account, up to and including a day if there is one, from one pass.
struct AccountTotals {
  Currency Balance, Cleared;
};
AccountTotals GetAccountTotals(Database& database, int64_t accountId, const Date& date = Date::None());

// Whether an entry changes the balance of the account that it stands in. In an investment account cash moves when there
// is no other end, or when the entry is meant as a plain payment: what was bought with a bank account's money moves
// that account alone. Shares that come or go move none, unless they are asked for too.
bool MovesCash(int64_t accountType, bool hasCategory, int64_t investmentAction, bool sharesToo = false);

}  // namespace Data
