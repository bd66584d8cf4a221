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
  for (CustomAmountField* field : {DividendField, QuantityField, PriceField, FeeField, TotalField})
    if (field->HasFocus()) field->FinishTyping();
}

bool InvestmentTransactionContainer::ValidateChoosers() {
  Data::Database& database = *App().MainDatabase;
  if (Action() == -1) return Refuse(*ActionCombo, "Please choose the action.");
  if (HasSecurity()) {
    const auto exists = [&] {
      const Variant id = UI::SelectedTag(*InvestmentCombo);
      return !id.IsNone() && !database.SQLSelectSafe("SELECT ID FROM Investments WHERE ID = ?", {id})->AtEnd();
    };
    const int64_t added = exists() ? -1 : database.GetInvestmentId(Trim(InvestmentCombo->Text()));
    if (added != -1) {
      InvestmentCombo->AddRow(Trim(InvestmentCombo->Text()), added);
      InvestmentCombo->SetListIndex(InvestmentCombo->ListCount() - 1);
    }
    if (!exists()) return Refuse(*InvestmentCombo, "Please choose an investment from the list.");
  }
  if (OtherEnd() != -1 && !database.IsAccountId(OtherEnd()))
    return Refuse(*TransferCombo, "The transfer account has been deleted. Please choose another account.");
  return true;
}

// What can't be read as an amount is as good as missing.
bool InvestmentTransactionContainer::ValidateAmounts() {
  const bool trades = IsOneOf({Buy, Sell, SharesIn, SharesOut});
  const struct {
    CustomAmountField* Field;
    bool IsNeeded;
    const char* Message;
  } amounts[] = {{QuantityField, trades, "Please enter the number of shares."},
                 {PriceField, trades, "Please enter the price."},
                 {TotalField, trades, "Please enter the total."},
                 {DividendField, IsOneOf({Dividend}), "Please enter the dividend."},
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

// The total goes to another column with the action or the transfer. While all three are as loaded, both columns stay.
bool InvestmentTransactionContainer::MustWrite(const QString& column, const DatabaseRecord& fields) const {
  const auto changed = [&](const char* name) { return HasChanged(fields, name); };
  return (column == "Withdrawal" || column == "Deposit") &&
         (changed("InvestmentAction") || changed("CategoryID") || changed("Withdrawal") || changed("Deposit"));
}
