// How a name that the user types becomes a record of the open file, in every window alike: a payee, a category, or the
// account of a transfer. The fields know at every moment what other windows have added, renamed and deleted.
//
//   UI::FillCategories(*CategoryCombo);
//   ...  if (!UI::ValidateOtherEnd(*CategoryCombo, account)) return false;
//   record.Set("CategoryID", UI::SelectedTag(*CategoryCombo));
#pragma once

#include "controls/CustomComboBox.h"
#include "controls/PopupRows.h"

namespace UI {

void FillPayees(CustomComboBox& combo);
enum class AccountNames { Plain, Transfer };  // "Savings" or "Transfer:Savings"
void FillCategories(CategoryComboBox& combo, AccountNames accounts = AccountNames::Transfer);
// What a record names, also an investment account, which the list doesn't offer.
void ChooseCategory(CategoryComboBox& combo, int64_t categoryId);

// Selects the row of the typed name. False when there is none.
bool ChooseTyped(CustomComboBox& combo);
// The same, but an unknown payee becomes a new one. False after the user was told why there is none.
bool ValidatePayeeCombo(CustomComboBox& combo);
// Offers to add a category that doesn't exist. False when there is none in the end.
bool ValidateCategoryCombo(CategoryComboBox& combo);
// For an entry of an account, which can't be its own other end: a category or a transfer. False after the user was told
// what is missing or wrong.
bool ValidateOtherEnd(CategoryComboBox& combo, int64_t accountId);
inline const QString OwnAccountRefusal =
    QStringLiteral("The category cannot be the same as the source account. Please choose another category.");

}  // namespace UI
