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

}  // namespace Data
