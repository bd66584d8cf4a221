/*
 * Turns typed text into a selected row of a combo box, and adds the record if it is new.
 * ValidateOtherEnd builds on ValidateCategoryCombo, which first tries ChooseTyped, then
 * RefuseAccount and WantsNewCategory, and only then opens the category editor. After a record was
 * added, UpdateRows has to come before SelectTag, since the row must exist to be selected.
 */
#include "ui/TypedNames.h"

#include "app/App.h"
#include "base/Text.h"
#include "controls/ButtonResultWindow.h"
#include "data/Codes.h"
#include "data/Database.h"
#include "framework/Dialogs.h"
#include "ui/OpenItemWindow.h"
#include "ui/Popups.h"

namespace UI {

namespace {

// The account that the name means, with or without the digits of its number, and whether it holds investments; empty
// when it means none.
std::pair<QString, bool> FindAccount(const QString& name) {
  // Investment accounts are included so that their names are recognised, although the combo box
  // doesn't list them.
  Choices accounts;
  PopulateAccountPopup(nullptr, &accounts, {.Investments = true});
  Data::Names data(*App().MainDatabase);
  for (const auto& [account, id] : accounts)
    if (Equal(account, name) || Equal(data.GenerateAccountName(id, true), name))
      return {account, data.GetAccountType(id) == Data::AccountType::Investment};
  return {};
}

// A name that can only mean an account is no new category.
bool RefuseAccount(CategoryComboBox& combo) {
  // True means refused, with the user told why. Refuse gives false for the validators to return,
  // hence the negations below.
  const QString text = Trim(combo.Text());
  const bool isTransfer = StartsWith(text, CategoryComboBox::TransferPrefix);
  const QString name = isTransfer ? Trim(text.mid(CategoryComboBox::TransferPrefix.size())) : text;
  // An investment account is refused with or without the prefix. Another account's plain name
  // passes here and gets its warning in WantsNewCategory.
  if (const auto [account, isInvestment] = FindAccount(name); isInvestment)
    return !Refuse(combo, '\'' + account +
                              "' is an investment account. Please enter the transfer in its own register, as a Deposit "
                              "or a Withdrawal.");
  return isTransfer && !Refuse(combo, "There is no account '" + name + "'. Please choose another category or account.");
}

// Who types an account's name hardly means a new category.
bool WantsNewCategory(const QString& name) {
  const QString title = "Add Category?", account = FindAccount(name).first;
  if (account.isEmpty()) return AskYesNo("That category does not exist, would you like to add it now?", title);
  return AskYesNo('\'' + account + "' is an account. To move money there, enter '" + CategoryComboBox::TransferPrefix +
                      account + "'. Would you like to add a category '" + name + "' all the same?",
                  title, MessageIcon::Warning);
}

}  // namespace

void FillPayees(CustomComboBox& combo) {
  combo.FillWith([&combo] { PopulatePayeePopup(&combo); });
}

void FillCategories(CategoryComboBox& combo, AccountNames accounts) {
  // StoredAccountID is read each time the rows are filled, not when the callback is set.
  // ChooseCategory relies on this.
  combo.FillWith([&combo, accounts] {
    PopulateAccountPopup(&combo, nullptr,
                         {.Transfer = accounts == AccountNames::Transfer, .Stored = combo.StoredAccountID});
    // Counted between the two fillings: after three accounts in an empty list, the categories
    // begin at row 3.
    combo.FirstCategory = combo.ListCount();
    PopulateCategoryPopup(&combo, false);
  });
}

void ChooseCategory(CategoryComboBox& combo, int64_t categoryId) {
  if (GetPopupRowFromTag(combo, categoryId) == -1) {
    // The identifier has to be stored before Refill, whose query then lets this investment account
    // in.
    combo.StoredAccountID = categoryId;
    combo.Refill();
  }
  SelectTag(combo, categoryId);
}

bool ChooseTyped(CustomComboBox& combo) {
  combo.UpdateRows();
  EnsureComboSelection(combo);
  return combo.ListIndex() != -1;
}

bool ValidatePayeeCombo(CustomComboBox& combo) {
  // Without this test an empty text would go on to be added as a payee.
  if (Trim(combo.Text()).isEmpty()) return Refuse(combo, "Please enter a payee.");
  if (ChooseTyped(combo)) return true;
  const int64_t payee = App().MainDatabase->AddPayeeToDB(Trim(combo.Text()));
  if (payee == -1) return false;
  combo.UpdateRows();
  SelectTag(combo, payee);
  return true;
}

bool ValidateCategoryCombo(CategoryComboBox& combo) {
  const auto askAgain = [&] {
    combo.SetText({});
    combo.SetFocus();
    return false;
  };
  if (ChooseTyped(combo)) return true;
  if (RefuseAccount(combo)) return false;
  QString name = Trim(combo.Text());
  if (!WantsNewCategory(name)) return askAgain();

  bool added = false;
  for (;;) {
    const int64_t result = OpenItemWindow(Item::Category, {.InitialName = name});
    // Cancel counts as success once a category was added. If "Food" was saved with "add more" and
    // the next editor is cancelled, Food stays selected and the result is true.
    if (result == ButtonResultWindow::Cancelled) return added || askAgain();
    added = true;
    combo.UpdateRows();
    SelectTag(combo, App().LastAddedCategoryID);
    if (result != ButtonResultWindow::SavedAddMore) return true;
    // The typed name belongs to the first category only; the next editor opens empty.
    name.clear();
  }
}

bool ValidateOtherEnd(CategoryComboBox& combo, int64_t accountId) {
  if (Trim(combo.Text()).isEmpty()) return Refuse(combo, "Please enter a category.");
  if (!ValidateCategoryCombo(combo)) return false;
  return SelectedID(combo) != accountId || Refuse(combo, OwnAccountRefusal);
}

}  // namespace UI
