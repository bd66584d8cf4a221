// Fills popups and combo boxes with the records of the open file, by name, each row with its record's identifier as
// tag. New rows follow those that are there. Each filling is one query.
#pragma once

#include "base/Dictionary.h"
#include "controls/PopupRows.h"

class ListBox;

namespace UI {

struct AccountChoice {
  bool Transfer = false;       // "Transfer:Checking 1234"
  bool OnlineBanking = false;  // only accounts with online banking
  bool BillPay = false;        // only accounts with bill pay
  bool Investments = false;    // investment accounts too
};
// The popup, the map from row text to identifier, or both may be missing.
void PopulateAccountPopup(PopupMenu* popup, Dictionary* names, const AccountChoice& choice = {});
void PopulateCategoryPopup(PopupMenu* popup, bool includeAccounts, Dictionary* names = nullptr, bool transfer = false);
void PopulateCurrencyPopup(PopupMenu& popup);
void PopulatePayeePopup(PopupMenu* popup, Dictionary* names = nullptr);
// The user's choices for the number of a transaction, with some more; without tags.
void PopulateNumberPopup(PopupMenu& popup, const QStringList& more = {});

// A category text without a row: offers to add the category. False when there is none in the end.
bool ValidateCategoryCombo(ComboBox& combo, bool includeAccounts);
// A payee text without a row becomes a new payee. False when he couldn't be stored; the user then knows why.
bool ValidatePayeeCombo(ComboBox& combo);
// False, after telling the user to select an item, when no row is selected.
bool CheckSelected(const ListBox& list);
// Whether the user wants the selected rows deleted. Without one he is told to select some.
bool ConfirmDelete(const ListBox& list,
                   const QString& nothingSelected = "Please select the items you want to delete from the list.");

}  // namespace UI
