/*
 * Asks for the end date and the balance of a statement. OK checks them, puts them into EndD and
 * Balance and closes with Saved. A refused entry brings a message and leaves the window open.
 */
#include "reconcile/ReconcileWindow.h"

#include "controls/CustomHelpButton.h"
#include "framework/Dialogs.h"
#include "ui/Format.h"

void ReconcileWindow::Layout() {
  SetUpDialog("Reconcile Account", 359, 216);
}

void ReconcileWindow::CreateControls() {
  Add<ColonLabel>(
      "Please have your account statement ready so that you can compare it with your Tallywicke data and make the "
      "necessary changes",
      {11, 14, 337, 60})
      ->SetMultiline(true);
  AddLabel("Statement End Date", {11, 85, 188, 20});
  EndDate = Add<CustomDateControl>({202, 85, 137, 23});
  BalanceText = AddLabel("Statement Balance", {11, 121, 186, 20});
  BalanceField = Add<CustomAmountField>({202, 118, 137, 22});
  BalanceField->AllowNegative = true;
  Add<CustomHelpButton>("Reconciling Accounts.html", {11, 169, 34, 21});
  OKCancelButtonsContainer1 = Add<OKCancelButtonsContainer>({118, 165, 221, 32}, Lock::Right | Lock::Bottom);

  UI::TakeMoney(*BalanceField, [this] { return UI::TypedDecimals(mAccountID); });
  OKCancelButtonsContainer1->OKAction = [this] { OKAction(); };
}

void ReconcileWindow::Event_Open() {
  const Date today;
  // Day 0 is the day before the 1st: in March it gives the last day of February.
  EndDate->SetDateValue(Date(today.Year(), today.Month(), 0));  // the end of last month
  OKCancelButtonsContainer1->OKButton->SetCaption("&Next >");
}

void ReconcileWindow::OKAction() {
  // Set even if the entry is then refused, so the fields count only once ButtonResult is Saved.
  EndD = EndDate->SafeDateValue();
  // An end on the start day itself is accepted.
  if (EndD < StartD) {
    Refuse(*EndDate, "The end date cannot be before the start date. Please change the end date.");
    return;
  }
  if (!BalanceField->Value()) {
    Refuse(*BalanceField, "Please enter the statement balance.");
    return;
  }
  Balance = BalanceField->Amount();
  ButtonResult = Saved;
  Close();
}
