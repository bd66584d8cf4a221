/*
 * Lets the user fill in a payment order in a dialog and puts it back into Order on saving. On
 * opening, an order to be edited goes into the fields and the rows that aren't asked for are
 * hidden; unless the payee is among them, a timer then has the payees fetched from the
 * institution. Choosing a payee can replace the account number. OKAction writes Order only after
 * FirstMissing has found nothing, so a cancelled window leaves it as it came.
 */
#include "online/OnlineBillPayPaymentWindow.h"

#include "app/App.h"
#include "base/Text.h"
#include "controls/CustomHelpButton.h"
#include "controls/PopupRows.h"
#include "data/Database.h"
#include "online/OnlineBillPayPayeeWindow.h"
#include "ui/Format.h"
#include "ui/OpenWindow.h"

using namespace ImportExport::OfxImport;

void OnlineBillPayPaymentWindow::Layout() {
  SetUpDialog("Online Bill Pay Payment", 635, 233);
}

void OnlineBillPayPaymentWindow::CreateControls() {
  PayeeLabel = AddLabel("Payee", {20, 16, 143, 20});
  PayeePopup = Add<SafePopupMenu>({175, 16, 285, 22});
  AddPayeeButton = Add<PushButton>("&Add New Payee", {472, 16, 143, 22});
  AccountNumberLabel = AddLabel("Account Number", {20, 50, 143, 20});
  AccountNumberField = Add<TextField>({175, 50, 285, 22});
  MemoLabel = AddLabel("Memo", {20, 84, 143, 20});
  MemoField = Add<TextField>({175, 84, 285, 22});
  DateLabel = AddLabel("Date", {20, 117, 143, 20});
  DateField = Add<CustomDateControl>({175, 116, 112, 22});
  AmountLabel = AddLabel("Amount", {299, 118, 61, 20});
  AmountField = Add<CustomAmountField>({372, 118, 88, 22});
  AmountField->SetAlignment(TextField::AlignRight);
  Add<CustomHelpButton>("Bill Pay.html", {20, 187, 34, 21}, Lock::Left | Lock::Bottom);
  ProgressWheel1 = Add<ProgressWheel>({369, 189, 16, 16}, Lock::Right | Lock::Bottom);
  ProgressWheel1->SetVisible(false);
  OKCancelButtonsContainer1 = Add<OKCancelButtonsContainer>({394, 181, 221, 32}, Lock::Right | Lock::Bottom);

  PayeePopup->Change = [this] { PayeePopup_Change(); };
  AddPayeeButton->Action = [this] { AddPayeeButton_Action(); };
  UI::TakeMoney(*AmountField, [this] { return UI::TypedDecimals(mAccountID); });
  OKCancelButtonsContainer1->OKAction = [this] { OKAction(); };
  Timer1.Action = [this] { PopulatePayeePopup(Order.PayeeListId); };
}

void OnlineBillPayPaymentWindow::Event_Open() {
  OKCancelButtonsContainer1->OKButton->SetCaption("Save");
  ShowOrder();
  if (mAsks == Asks::MemoDateAndAmount)
    HidePayee();
  else
    Timer1.Start(100);
  if (mAsks == Asks::PayeeAndMemo) HideDateAndAmount();
}

void OnlineBillPayPaymentWindow::HidePayee() {
  using Controls = std::initializer_list<Control*>;
  // Without the payee's two rows the memo comes first. The locks have to be set before the height
  // changes: what is locked to the bottom keeps its distance from it, so 64 less in height takes
  // the memo field from 84 to 20.
  for (Control* control : Controls{PayeeLabel, PayeePopup, AddPayeeButton, AccountNumberLabel, AccountNumberField})
    control->SetVisible(false);
  for (Control* control : Controls{MemoLabel, MemoField, DateLabel, DateField, AmountLabel, AmountField})
    control->SetLocks(Lock::Left | Lock::Bottom);  // they move up
  SetHeight(Height() - 64);
}

void OnlineBillPayPaymentWindow::HideDateAndAmount() {
  for (Control* control : std::initializer_list<Control*>{DateLabel, DateField, AmountLabel, AmountField})
    control->SetVisible(false);
  // The buttons are locked to the bottom and move up with it, from 181 to 149.
  SetHeight(Height() - 32);
}

void OnlineBillPayPaymentWindow::ShowOrder() {
  // An order without an account number counts as new, and the fields stay as they were created; a
  // payee that it names is still chosen when the timer fires.
  const bool isNew = mAsks != Asks::MemoDateAndAmount && Order.PayeeAccount.isEmpty();
  SetTitle((isNew ? "Add " : "Edit ") + Title());
  if (isNew) return;
  AccountNumberField->SetText(Order.PayeeAccount);
  MemoField->SetText(Order.Memo);
  DateField->SetSafeDateValue(Order.DateDue);
  AmountField->SetText(UI::FormatAmount(Order.Amount, true, UI::FieldDecimals(mAccountID)));
}

// The list of before stays when the institution doesn't answer, without a choice: it may lack the chosen payee.
void OnlineBillPayPaymentWindow::PopulatePayeePopup(const QString& chosen) {
  ProgressWheel1->SetVisible(true);
  const auto idle = qScopeGuard([this] { ProgressWheel1->SetVisible(false); });
  PayeePopup->SetListIndex(-1);
  const auto payees = GetPayees(mAccountID);
  if (!payees) return;
  PayeePopup->DeleteAllRows();
  for (const OnlinePayee& payee : *payees) PayeePopup->AddRow(payee.Name, payee.ListId);
  // The rows were added in the order of the vector, so the distance from its start is the row: the
  // third payee gives 2.
  if (const OnlinePayee* payee = FindPayee(*payees, chosen)) PayeePopup->SetListIndex(payee - payees->data());
}

// Another payee knows the user by another number. One that was typed before any payee was chosen stays.
void OnlineBillPayPaymentWindow::PayeePopup_Change() {
  const QString payee = UI::SelectedTag(*PayeePopup).Text();
  if (payee.isEmpty() || payee == mNumberedPayee) return;
  // With an order for A, choosing B empties the field and going back to A brings the order's
  // number back. Without a payee in the order mNumberedPayee is empty at first, so choosing B
  // leaves a typed number alone, and only a change from B to C empties it.
  if (!std::exchange(mNumberedPayee, payee).isEmpty())
    AccountNumberField->SetText(payee == Order.PayeeListId ? Order.PayeeAccount : QString());
}

void OnlineBillPayPaymentWindow::AddPayeeButton_Action() {
  const auto entry = Make<OnlineBillPayPayeeWindow>(mAccountID);
  if (UI::OpenWindow(entry) != Saved) return;
  PopulatePayeePopup(entry->Payee.ListId);
  AccountNumberField->SetFocus();
}

void OnlineBillPayPaymentWindow::OKAction() {
  if (Control* missing = FirstMissing()) {
    App().Beep();
    return missing->SetFocus();
  }
  if (mAsks != Asks::MemoDateAndAmount) {
    Order.PayeeListId = UI::SelectedTag(*PayeePopup).Text();
    Order.PayeeAccount = Trim(AccountNumberField->Text());
  }
  Order.Memo = Trim(MemoField->Text());
  Order.DateDue = DateField->SafeDateValue();
  Order.Amount = AmountField->Amount();
  ButtonResult = Saved;
  Close();
}

// Goes from top to bottom, so the focus lands on the first gap. An account number of spaces counts
// as missing, and so does an amount of zero or less; memo and date are not checked.
Control* OnlineBillPayPaymentWindow::FirstMissing() const {
  if (mAsks != Asks::MemoDateAndAmount) {
    if (PayeePopup->ListIndex() == -1) return PayeePopup;
    if (Trim(AccountNumberField->Text()).isEmpty()) return AccountNumberField;
  }
  return mAsks == Asks::PayeeAndMemo || AmountField->Amount() > 0 ? nullptr : AmountField;
}
