// Fills a list with the register of one account: its own transactions, what other accounts transfer into or out of it,
// and the lines of their splits that do. The register page shows such a list, and so does reconciling.
//
//   UI::PopulateRegisterList(*RegisterList, account, {.Dates = range});
//   UI::PopulateRegisterListBalances(*RegisterList, account);
//
// A row's tag names its record: a transaction, 12, or a line of another account's split, "12;34". As a number both are
// the transaction. The tags of the debit and credit cells are the amounts that the row adds to the balance.
#pragma once

#include "controls/CustomListBox.h"
#include "data/Balances.h"
#include "ui/DateRange.h"

namespace UI {

struct RegisterChoice {
  DateRange Dates = {};
  bool HideReconciled = false;
};

// Sets the list up anew and fills it, in the order of its sorted column. The balances stay empty.
void PopulateRegisterList(CustomListBox& list, int64_t accountId, const RegisterChoice& choice = {});
// These transactions were recorded, changed or deleted: afterwards the list has exactly the rows that they have in the
// account now. All other rows stay as they are.
void RefreshRegisterTransactions(CustomListBox& list, int64_t accountId, const std::set<int64_t>& transactionIds,
                                 const RegisterChoice& choice = {});
// By its tag, else the first one of that transaction; -1: none.
int64_t GetRegisterRow(const CustomListBox& list, const Variant& tag);

// Writes both balances into all rows. They are counted back from the account's totals on the last day of the range that
// the list shows, beginning at the end where the newest rows stand when the list is sorted by date. A row outside of
// the range, which was just entered, has none. Totals that are known already save reading the whole file for them.
void PopulateRegisterListBalances(CustomListBox& list, int64_t accountId, const DateRange& dates = {},
                                  const std::optional<Data::AccountTotals>& known = {});

bool IsReconciled(const CustomListBox& list, int64_t row);
// Marks rows as cleared or not, in the file and in the list. Reconciled ones can only be unmarked. What can't be
// written keeps its old mark, also when the user has just clicked its box.
void MarkTransactionsCleared(CustomListBox& list, const std::vector<int64_t>& rows, bool cleared, int64_t accountId);

}  // namespace UI
