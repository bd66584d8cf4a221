// From the fields of an investment entry to its row in the data file.
#include "app/App.h"
#include "base/Text.h"
#include "controls/PopupRows.h"
#include "data/Database.h"
#include "data/InvestmentActions.h"
#include "framework/Dialogs.h"
#include "investments/InvestmentTransactionContainer.h"

using namespace Data::InvestmentAction;

bool InvestmentTransactionContainer::Validate() {
  FinishTyping();
  return ValidateAccount() && ValidateChoosers() && ValidateAmounts();
}

void InvestmentTransactionContainer::FinishTyping() {
  for (CustomComboBox* combo : {ActionCombo, InvestmentCombo, TransferCombo}) {
    if (!combo->HasFocus()) continue;
    UI::EnsureComboSelection(*combo);
    Combo_LostFocus(*combo);
  }
}

bool InvestmentTransactionContainer::ValidateChoosers() {
  if (Action() == -1) return Refuse(*ActionCombo, "Please choose an action from the list.");
  if (HasSecurity() && !IsStored(*InvestmentCombo, "Investments")) {
    FillInvestments();
    UI::EnsureComboSelection(*InvestmentCombo);
    if (InvestmentCombo->ListIndex() == -1)
      return Refuse(*InvestmentCombo, "Please choose an investment from the list.");
    UpdateTotal();  // with its price, if it has brought one
  }
  if (!Trim(TransferCombo->Text()).isEmpty() && !IsStored(*TransferCombo, "Accounts")) {
    FillTransferAccounts();
    UI::EnsureComboSelection(*TransferCombo);
    if (TransferCombo->ListIndex() == -1)
      return Refuse(*TransferCombo, "Please choose a transfer account from the list.");
  }
  return OtherEnd() != mAccountID || Refuse(*TransferCombo,
                                            "The transfer account cannot be the same as the transaction's account. "
                                            "Please choose another transfer account, or none.");
}

// Securities and accounts come and go in other windows while the entry stands open.
bool InvestmentTransactionContainer::IsStored(const CustomComboBox& combo, const QString& table) const {
  const Variant id = UI::SelectedTag(combo);
  return !id.IsNone() && App().MainDatabase->HasRowSafe("SELECT ID FROM " + table + " WHERE ID = ?", {id});
}

// What can't be read as an amount is as good as missing. What a stored row never had, like the price of shares that
// archiving has carried over, isn't asked for while it stays the same kind of row.
bool InvestmentTransactionContainer::ValidateAmounts() {
  const bool trades = IsOneOf({Buy, Sell, SharesIn, SharesOut});
  const DatabaseRecord fields = Fields();
  const bool isNewAction = IsNew() || HasChanged(fields, "InvestmentAction");
  const auto isEntered = [&](const char* column) { return isNewAction || HasChanged(fields, column); };
  const struct {
    CustomAmountField* Field;
    bool IsNeeded;
    const char* Message;
  } amounts[] = {{QuantityField, trades && isEntered("InvestmentQuantity"), "Please enter the number of shares."},
                 {PriceField, trades && isEntered("InvestmentPrice"), "Please enter the price."},
                 {TotalField, trades, "Please enter the total."},
                 {DividendField, IsOneOf({Dividend}) && isEntered("InvestmentDividend"), "Please enter the dividend."},
                 {FeeField, false, "Please enter the fee."}};
  for (const auto& [field, isNeeded, message] : amounts) {
    const bool isEmpty = Trim(field->Text()).isEmpty();
    if (field->Enabled() && (isEmpty ? isNeeded : !field->Value())) return Refuse(*field, message);
  }
  return true;
}

DatabaseRecord InvestmentTransactionContainer::Fields() const {
  const auto amount = [](const CustomAmountField& field) { return Variant(field.Value().value_or(0)); };
  const bool hasTransfer = OtherEnd() != -1, isWithdrawal = Data::TotalIsWithdrawal(Action(), hasTransfer);

  DatabaseRecord record = EntryPanel::Fields();
  record.Set("InvestmentTransaction", true);
  record.Set("InvestmentAction", Action());
  record.Set("InvestmentID", HasSecurity() ? UI::SelectedTag(*InvestmentCombo) : Variant());
  record.Set("InvestmentDividend", amount(*DividendField));
  record.Set("InvestmentQuantity", amount(*QuantityField));
  record.Set("InvestmentPrice", amount(*PriceField));
  record.Set("InvestmentFee", amount(*FeeField));
  record.Set("Withdrawal", isWithdrawal ? amount(*TotalField) : Variant());
  record.Set("Deposit", isWithdrawal ? Variant() : amount(*TotalField));
  record.Set("CategoryID", hasTransfer ? Variant(OtherEnd()) : Variant());
  return record;
}

// The total goes to another column with the action or the transfer. While all three are as loaded, the row keeps what
// it has there, and the account that the list may not offer.
bool InvestmentTransactionContainer::MustWrite(const QString& column, const DatabaseRecord& fields) const {
  const auto changed = [&](const char* name) { return HasChanged(fields, name); };
  const bool belongs =
      column == "Withdrawal" || column == "Deposit" || column == "CategoryID" || (column == "Rate" && OtherEnd() == -1);
  return belongs &&
         (changed("InvestmentAction") || changed("CategoryID") || changed("Withdrawal") || changed("Deposit"));
}
