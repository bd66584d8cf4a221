// Prints checks on forms that carry everything but the payee, the date, the amounts, the memo and the address. Each
// transaction gets the number of its check.
//
//   Checks::Print(transactions, 1001, sheet, Preferences::WalletCheck);
#pragma once

#include "prefs/Preferences.h"

namespace Checks {

// How the forms come.
struct Sheet {
  int64_t ChecksPerPage = 1;
  int64_t Vouchers = 0;  // copies below each check, which then has the page for itself
  bool Landscape = false;
  bool PayeeAddress = false;
};

// The order of the identifiers is that of the checks. Afterwards the user is asked which of them came out well. Gives
// the number of the next form; none when he cancels the printer dialog: then nothing has happened.
std::optional<int64_t> Print(const std::vector<int64_t>& transactionIds, int64_t firstCheckNumber, const Sheet& sheet,
                             const Preferences::CheckPositions& positions);

// A page with made-up checks, to be held against a form.
void PrintTest(const Sheet& sheet, const Preferences::CheckPositions& positions);

}  // namespace Checks
