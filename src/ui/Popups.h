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
};
// The popup, the list of texts with their identifiers, or both may be missing.
using Choices = std::vector<std::pair<QString, int64_t>>;
void PopulateAccountPopup(PopupMenu* popup, Choices* names, const AccountChoice& choice = {});
void PopulateCategoryPopup(PopupMenu* popup, bool includeAccounts, Choices* names = nullptr, bool transfer = false);
// Chooses what a record names. A transfer to an investment account, which the list doesn't offer, gets a row of its
// own.
void ChooseCategory(ComboBox& combo, int64_t categoryId);
void PopulateCurrencyPopup(PopupMenu& popup);
void ChooseBaseCurrency(PopupMenu& popup);  // among them
void PopulatePayeePopup(PopupMenu* popup, Choices* names = nullptr);
// The user's choices for the number of a transaction, with some more; without tags.
void PopulateNumberPopup(PopupMenu& popup, const QStringList& more = {});

// Finds the record of the typed text, whatever was added and deleted since the list was filled.
// A category that doesn't exist: offers to add it. False when there is none in the end.
bool ValidateCategoryCombo(ComboBox& combo, bool includeAccounts, bool transfer = false);
// For an entry of an account, which can't be its own other end: a category or a transfer. False after the user was told
// what is missing or wrong.
bool ValidateOtherEnd(ComboBox& combo, int64_t accountId);
inline const QString OwnAccountRefusal =
    QStringLiteral("The category cannot be the same as the source account. Please choose another category.");
// An unknown payee becomes a new one. False when he couldn't be stored; the user then knows why.
bool ValidatePayeeCombo(ComboBox& combo);
// False, after telling the user to select an item, when no row is selected.
bool CheckSelected(const ListBox& list,
                   const QString& nothingSelected = "Please select the item you want to edit from the list.");
// Whether the user wants the selected rows deleted. Without one he is told to select some.
bool ConfirmDelete(const ListBox& list,
                   const QString& nothingSelected = "Please select the items you want to delete from the list.");
// Whether the user wants to enter something in the account. One that isn't closed needs no question.
bool ConfirmClosed(int64_t accountId);

}  // namespace UI
