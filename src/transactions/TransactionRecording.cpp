// From the fields of the entry to the rows of the data file.
#include "app/App.h"
#include "base/Text.h"
#include "data/Codes.h"
#include "data/Database.h"
#include "framework/Dialogs.h"
#include "transactions/TransactionContainer.h"
#include "ui/Popups.h"

namespace {

Variant Chosen(const PopupMenu& popup) {
  return popup.ListIndex() == -1 ? Variant() : popup.RowTag(popup.ListIndex());
}

// To the letter: a memo whose capitals were mended has changed.
bool IsSame(const Variant& a, const Variant& b) {
  return a.IsText() && b.IsText() ? a.Text() == b.Text() : a == b;
}

}  // namespace

void TransactionContainer::RecordButtonsContainer1_RecordAction() {
  const bool addMore = RecordButtonsContainer1->AddMoreButton->Visible() && Application::ControlKeyDown();
  if (Record()) Finish(addMore ? ButtonResultWindow::SavedAddMore : ButtonResultWindow::Saved);
}

void TransactionContainer::RecordButtonsContainer1_AddMoreAction() {
  if (IsReminder()) return Finish(ButtonResultWindow::Skipped);
  if (Record()) Finish(ButtonResultWindow::SavedAddMore);
}

void TransactionContainer::Finish(int64_t result) {
  mHost.ButtonResult = result;
  mHost.Close();
}

bool TransactionContainer::Record() {
  FinishTyping();
  if (!(IsReminder() ? CompleteReminder() : ValidateTransactionInput())) return false;

  Data::Database& database = *App().MainDatabase;
  const Date date = TransactionDate->SafeDateValue();
  int64_t transactionId = TransactionID();
  try {
    Data::Change change(database);
    if (!IsNew()) {
      UpdateTransaction(database);
    } else {
      DatabaseRecord record = Fields();
      record.Set("Status", ClearedBox->Value() ? Data::ClearedStatus::Cleared : Data::ClearedStatus::Uncleared);
      record.Set("Status2", Data::ClearedStatus::Uncleared);
      database.InsertRecordSafe("Transactions", record);
      transactionId = database.LastRowID();
      database.SaveLastAccountTransactionDateToDB(mAccountID, date);
    }
    mSplits.Save(database, transactionId, mAccountID);
    RememberCategory(database);
    change.Commit();
  } catch (const Data::DatabaseException&) {
    return false;
  }
  if (IsNew()) App().LastAddedTransactionID = transactionId;
  // The next entry starts with the date that the user worked on, not with that of a reminder recorded for him.
  if (mHost.IsShown()) App().LastTransactionDate = date;
  return true;
}

// Return presses the default button without leaving the field: what leaving does to its text happens now.
void TransactionContainer::FinishTyping() {
  NumberField_LostFocus();
  if (PayeeCombo->HasFocus()) PayeeCombo_Change(PayeeCombo->Text());
  for (CustomAmountField* field : {DebitField, CreditField})
    if (field->HasFocus()) AmountField_LostFocus(*field);
}

bool TransactionContainer::ValidateTransactionInput() {
  if (Trim(PayeeCombo->Text()).isEmpty()) return Refuse(*PayeeCombo, "Please enter a payee.");
  if (!UI::ValidatePayeeCombo(*PayeeCombo)) return false;
  if (Trim(CategoryCombo->Text()).isEmpty()) return Refuse(*CategoryCombo, "Please enter a category.");
  if (!IsSplit()) {
    if (!UI::ValidateCategoryCombo(*CategoryCombo, true, true)) return false;
    if (Chosen(*CategoryCombo) == mAccountID)
      return Refuse(*CategoryCombo,
                    "The category cannot be the same as the source account. Please choose another category.");
  }
  if (!ValidateAccount()) return false;
  if (!DebitField->Value() && !CreditField->Value())
    return Refuse(*DebitField, "Please enter the transaction's amount.");
  if (Equal(NumberField->Text(), "Print Check") && CreditField->Value()) {
    MessageBox(
        "The 'Print Check' option in the 'Number' field can be selected only for Debits. You have specified a Credit "
        "instead.");
    return false;
  }
  return true;
}

// The account may have been deleted while the entry stood open, or have changed since its split lines were accepted.
bool TransactionContainer::ValidateAccount() {
  if (!App().MainDatabase->IsAccountId(mAccountID)) {
    AccountPopup->DeleteAllRows();
    UI::PopulateAccountPopup(AccountPopup, nullptr);
    for (Control* control : std::initializer_list<Control*>{AccountLabel, AccountPopup}) control->SetVisible(true);
    return Refuse(*AccountPopup, "The account of this transaction has been deleted. Please choose another account.");
  }
  const QString refusal = mSplits.Refusal(mAccountID);
  return refusal.isEmpty() || Refuse(*TSplitButton, refusal);
}

// The transaction of a reminder may lack anything, but what the user typed is stored with it.
bool TransactionContainer::CompleteReminder() {
  if (!mHost.IsShown()) return true;
  if (!ValidateAccount()) return false;
  UI::EnsureComboSelection(*PayeeCombo);
  if (!Trim(PayeeCombo->Text()).isEmpty() && !UI::ValidatePayeeCombo(*PayeeCombo)) return false;
  if (IsSplit()) return true;
  UI::EnsureComboSelection(*CategoryCombo);
  return Trim(CategoryCombo->Text()).isEmpty() || UI::ValidateCategoryCombo(*CategoryCombo, true, true);
}

// What the fields say, by the columns of Transactions.
DatabaseRecord TransactionContainer::Fields() const {
  const auto amount = [](const CustomAmountField& field) {
    const std::optional<double> value = field.Value();
    return value ? Variant(*value) : Variant();
  };
  DatabaseRecord record;
  record.Set("AccountID", mAccountID);
  record.Set("TransactionDate", TransactionDate->SafeDateValue());
  record.Set("Number", Trim(NumberField->Text()));
  record.Set("PayeeID", Chosen(*PayeeCombo));
  record.Set("CategoryID", IsSplit() ? Variant() : Chosen(*CategoryCombo));
  record.Set("Withdrawal", amount(*DebitField));
  record.Set("Deposit", amount(*CreditField));
  record.Set("Memo", Trim(MemoField->Text()));
  record.Set("Rate", mRate->Visible() ? Variant(mRate->Rate()) : Variant());
  return record;
}

void TransactionContainer::UpdateTransaction(Data::Database& database) {
  const Ref<RecordSet> row = database.SQLSelectSafe("SELECT * FROM Transactions WHERE ID = ?", {TransactionID()});
  Data::EditSafe(row, database);

  const DatabaseRecord fields = Fields();
  const auto changed = [&](const QString& column) { return !IsSame(fields.Value(column), mOpened.Value(column)); };
  // The total belongs to the lines. The rate belongs to the accounts: between others, the proposed one counts too.
  const bool otherAccounts = changed("AccountID") || changed("CategoryID");
  for (const auto& [column, value] : fields.Columns()) {
    const bool isTotal = column == "Withdrawal" || column == "Deposit";
    if (changed(column) || (isTotal && mSplits.Changed()) || (column == "Rate" && otherAccounts))
      row->Field(column).Set(value);
  }

  // In the column where the register that is shown looks for it. Read it before the account changes.
  if (mInline && !ReconciledLabel->Visible() && ClearedBox->Value() != mOpenedCleared)
    database.SetTransactionStatus(mItemId, App().CurrentAccountID,
                                  ClearedBox->Value() ? Data::ClearedStatus::Cleared : Data::ClearedStatus::Uncleared);
  Data::UpdateSafe(row, database);
}

// For the next entry with the same payee.
void TransactionContainer::RememberCategory(Data::Database& database) {
  const Variant payee = Chosen(*PayeeCombo), category = Chosen(*CategoryCombo);
  if (IsSplit() || payee.IsNone() || category.IsNone()) return;
  try {
    database.SaveLastPayeeCategoryToDB(payee.Integer(), category.Integer());
  } catch (const Data::DatabaseException&) {
    // The transaction counts, not this.
  }
}
