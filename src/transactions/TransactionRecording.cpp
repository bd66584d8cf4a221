// From the fields of the entry to the rows of the data file.
#include "app/App.h"
#include "base/Text.h"
#include "data/Checks.h"
#include "data/OnlineSettings.h"
#include "framework/Dialogs.h"
#include "online/OnlinePayments.h"
#include "transactions/TransactionContainer.h"
#include "ui/Format.h"
#include "ui/TypedNames.h"

bool TransactionContainer::Record() {
  if (!EntryPanel::Record()) return false;
  App().LastTransactionDate = TransactionDate->SafeDateValue();
  return true;
}

bool TransactionContainer::Validate() {
  FinishTyping();
  return IsReminder() ? CompleteReminder() : ValidateTransactionInput();
}

void TransactionContainer::FinishTyping() {
  NumberField_LostFocus();
  if (PayeeCombo->HasFocus()) PayeeCombo_Change(PayeeCombo->Text());
  FitAmounts();
}

// What a reminder brings, or was typed for another account, can have more decimals than this one's money.
void TransactionContainer::FitAmounts() {
  if (!HasChanged(Fields(), "AccountID")) return;
  for (CustomAmountField* field : {DebitField, CreditField}) UI::WriteOut(*field);
  ShowSplits();
}

bool TransactionContainer::ValidateTransactionInput() {
  if (!UI::ValidatePayeeCombo(*PayeeCombo)) return false;
  if (!IsSplit() && !UI::ValidateOtherEnd(*CategoryCombo, mAccountID)) return false;
  if (!ValidateAccount() || !mSplits.Validate(*TSplitButton, mAccountID)) return false;
  if (!DebitField->Value() && !CreditField->Value())
    return Refuse(*DebitField, "Please enter the transaction's amount.");
  if (Equal(NumberField->Text(), Data::PendingCheck) && CreditField->Value()) {
    MessageBox(
        "The 'Print Check' option in the 'Number' field can be selected only for Debits. You have specified a Credit "
        "instead.");
    return false;
  }
  return true;
}

// The transaction of a reminder may lack anything, but what the user typed is stored with it.
bool TransactionContainer::CompleteReminder() {
  if (!ValidateAccount() || !mSplits.Validate(*TSplitButton, mAccountID)) return false;
  const auto isComplete = [](CustomComboBox& combo) { return UI::ChooseTyped(combo) || Trim(combo.Text()).isEmpty(); };
  if (!isComplete(*PayeeCombo) && !UI::ValidatePayeeCombo(*PayeeCombo)) return false;
  return IsSplit() || isComplete(*CategoryCombo) || UI::ValidateCategoryCombo(*CategoryCombo);
}

void TransactionContainer::PayOnlineButton_Action() {
  using namespace ImportExport::OfxImport;
  CustomAmountField::FinishTyping(*TopWindow());
  FinishTyping();
  if (!ValidateTransactionInput() || !mRate->Complete()) return;
  // As it is now: since the entry was opened, it can have got another payee, or its account another bank.
  const auto reminder = App().MainDatabase->SQLSelectSafe("SELECT * FROM Reminders WHERE ID = ?", {mReminderID});
  if (!ValidatePayment(*reminder)) return;

  PayOnlineButton->SetEnabled(false);
  ProgressWheel1->SetVisible(true);
  auto idle = qScopeGuard([this] {
    PayOnlineButton->SetEnabled(true);
    ProgressWheel1->SetVisible(false);
  });
  // The bank pays today what is overdue, and its next statement tells that day.
  if (TransactionDate->SafeDateValue().DayNumber() < Date().DayNumber()) TransactionDate->SetSafeDateValue(Date());
  const auto text = [&](const char* column) { return reminder->Field(column).Text(); };
  const PaymentOrder order{
      .PayeeListId = text("OfxPayeeListId"),
      .PayeeAccount = text("OfxPayeeAccountNumber"),
      .Memo = text("OfxPaymentMemo"),
      .Amount = DebitField->Amount(),
      .DateDue = TransactionDate->SafeDateValue(),
      .BillDue = reminder->Field("ReminderDate").DateValue(),
  };
  Date paidBefore;
  const auto result = PayBillOnline(mAccountID, order, &paidBefore);
  if (result == NotPaid) return;
  // Nobody needs a check any more.
  if (HasNextCheck() || Equal(NumberField->Text(), Data::PendingCheck)) NumberField->SetText({});
  if (result == PaidBefore) return TransactionDate->SetSafeDateValue(paidBefore);  // the statement tells it, too
  idle.dismiss();  // what is paid stays paid, also when it can't be recorded now
  ProgressWheel1->SetVisible(false);
  MessageBox("Your payment has been successfully scheduled online.");
  RecordButtonsContainer1->RecordButton->Push();
}

bool TransactionContainer::ValidatePayment(RecordSet& reminder) {
  if (DebitField->Amount() <= 0)
    return Refuse(*DebitField, "Only a debit can be paid online. Please enter the amount as a debit.");
  if (UI::SelectedID(*PayeeCombo) != reminder.Field("PayeeID").Integer())
    return Refuse(*PayeeCombo,
                  "The reminder pays another payee online. Please choose that one, or edit the reminder and choose "
                  "whom to pay under \"Configure Online Bill Pay\".");
  Data::Database& database = *App().MainDatabase;
  const auto account = Data::GetOnlineSettings(database, mAccountID);
  return (account && !account->BillPayUrl.isEmpty() && !reminder.Field("OfxPayeeListId").Text().isEmpty() &&
          Data::SharePayees(database, mAccountID, reminder.Field("AccountID").Integer())) ||
         Refuse(*AccountPopup,
                "This account can't pay the bill online: its financial institution doesn't know the payee. Please "
                "choose another account, or configure online bill pay in the reminder.");
}

DatabaseRecord TransactionContainer::Fields() const {
  DatabaseRecord record = EntryPanel::Fields();
  record.Set("Number", Trim(NumberField->Text()));
  record.Set("PayeeID", PayeeCombo->ListIndex() == -1 ? mDeletedPayee : UI::SelectedTag(*PayeeCombo));
  record.Set("CategoryID", IsSplit() ? Variant() : UI::SelectedTag(*CategoryCombo));
  record.Set("Withdrawal", DebitField->Value());
  record.Set("Deposit", CreditField->Value());
  return record;
}

// The total belongs to the lines of a split. What a bank sent without a category has -1 there, which the field doesn't
// tell from a split's own NULL.
bool TransactionContainer::MustWrite(const QString& column, const DatabaseRecord&) const {
  return mSplits.Changed() && (column == "Withdrawal" || column == "Deposit" || column == "CategoryID");
}

void TransactionContainer::SaveMore(Data::Database& database, int64_t transactionId) {
  mSplits.Save(database, transactionId, mAccountID);
  // For the next entry with the same payee
  const Variant payee = UI::SelectedTag(*PayeeCombo), category = UI::SelectedTag(*CategoryCombo);
  if (IsSplit() || payee.IsNone() || category.IsNone()) return;
  try {
    database.SaveLastPayeeCategoryToDB(payee.Integer(), category.Integer());
  } catch (const Data::DatabaseException&) {
    // The transaction counts, not this.
  }
}
