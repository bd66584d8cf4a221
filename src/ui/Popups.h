// Fills popups and combo boxes with the records of the open file, by name, each row with its record's identifier as
// tag. New rows follow those that are there. Each filling is one query.
#pragma once

#include "controls/PopupRows.h"

class ListBox;

namespace UI {

struct AccountChoice {
  bool Transfer = false;       // "Transfer:Checking 1234"
  bool OnlineBanking = false;  // only accounts with online banking
  bool BillPay = false;        // only accounts with bill pay
  bool Investments = false;    // investment accounts too
  int64_t Stored = -1;         // this one in any case
};
// The popup, the list of texts with their identifiers, or both may be missing.
using Choices = std::vector<std::pair<QString, int64_t>>;
void PopulateAccountPopup(PopupMenu* popup, Choices* names, const AccountChoice& choice = {});
// Among them; where the popup doesn't have it, the account that the user most likely means: the first open one at a
// bank.
void ChooseAccount(PopupMenu& popup, int64_t accountId);
void PopulateCategoryPopup(PopupMenu* popup, bool includeAccounts, Choices* names = nullptr);
void PopulateCurrencyPopup(PopupMenu& popup);
void ChooseBaseCurrency(PopupMenu& popup);  // among them
void PopulatePayeePopup(PopupMenu* popup, Choices* names = nullptr);
// The user's choices for the number of a transaction, with some more; without tags.
void PopulateNumberPopup(PopupMenu& popup, const QStringList& more = {});

// False, after telling the user to select an item, when no row is selected.
bool CheckSelected(const ListBox& list,
                   const QString& nothingSelected = "Please select the item you want to edit from the list.");
// Whether the user wants the selected rows deleted. Without one he is told to select some.
bool ConfirmDelete(const ListBox& list,
                   const QString& nothingSelected = "Please select the items you want to delete from the list.");
// Whether the user wants to enter something in the account. One that isn't closed needs no question.
bool ConfirmClosed(int64_t accountId);

}  // namespace UI
