// For windows that record or change transactions beside the register.
#pragma once

// Brings the rows of these transactions up to date, in the shown register and in the account that is being reconciled,
// and all balances. Call it once, when everything is written.
void TransactionsChanged(const std::vector<int64_t>& transactionIds);

class CustomListBox;
// Opens the transaction that the selected row of a list has as its tag, in a window of its own. The list stays as it is.
void OpenTransactionOfRow(const CustomListBox& list);
