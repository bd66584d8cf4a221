// The balances of all accounts from one pass over the file, in the time that one account takes. The side list and the
// net worth need them together.
//
//   const Data::Balances balances = Data::GetAllAccountBalances(*App().MainDatabase);
//   balances.at(account)     // in the account's own currency, as Database::GetAccountBalance gives it
#pragma once

#include "data/Database.h"

namespace Data {

using Balances = std::map<int64_t, Currency>;  // by account, closed ones too

Balances GetAllAccountBalances(Database& database);

struct AccountTotals {
  Currency Balance, Cleared;
};
std::map<int64_t, AccountTotals> GetAllAccountTotals(Database& database);
// Of one account, up to and including a day if there is one.
AccountTotals GetAccountTotals(Database& database, int64_t accountId, const Date& date = Date::None());

}  // namespace Data
