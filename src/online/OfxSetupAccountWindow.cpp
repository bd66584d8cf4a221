/*
 * Takes the account number, and for bank accounts also the routing number and type, from the
 * user's typing. mAtBank decides both which controls are enabled and how much ValidateInput
 * demands. OKAction copies the fields into the public members after validation has passed, so the
 * opener should read them only when the result is Saved.
 */
#include "online/OfxSetupAccountWindow.h"

#include "base/Text.h"
#include "controls/Captions.h"
#include "controls/PopupRows.h"
#include "framework/Dialogs.h"

void OfxSetupAccountWindow::Layout() {
  SetUpDialog("Direct Connect Setup", 524, 200);
  SetFrame(SheetFrame);
  SetCloseButton(false);
}

void OfxSetupAccountWindow::CreateControls() {
  Add<ColonLabel>("Please specify the account's information", {14, 14, 490, 20});
  AddLabel("Account Number", {14, 40, 152, 20});
  AccountNumberField = Add<TextField>({178, 40, 326, 22});
  auto* routingNumberLabel = AddLabel("Routing Number", {14, 72, 152, 20});
  RoutingNumberField = Add<TextField>({178, 72, 326, 22});
  auto* accountTypeLabel = AddLabel("Account Type", {14, 106, 152, 20});
  AccountTypePopup = Add<SafePopupMenu>({178, 106, 326, 20});
  OKCancelButtonsContainer1 = Add<OKCancelButtonsContainer>({283, 148, 221, 32}, Lock::Right | Lock::Bottom);

  // The caption is for the user, the tag is what OKAction stores: "Money Market" ends up as
  // "MONEYMRKT".
  for (const auto& [text, type] : {std::pair("Checking", "CHECKING"), std::pair("Savings", "SAVINGS"),
                                   std::pair("Money Market", "MONEYMRKT"), std::pair("Credit Line", "CREDITLINE")})
    AccountTypePopup->AddRow(text, type);
  // At a bank a type is chosen from the start, which is why ValidateInput doesn't ask for one.
  if (mAtBank) AccountTypePopup->SetListIndex(0);
  for (Control* control :
       std::initializer_list<Control*>{RoutingNumberField, routingNumberLabel, AccountTypePopup, accountTypeLabel})
    control->SetEnabled(mAtBank);

  OKCancelButtonsContainer1->OKAction = [this] { OKAction(); };
}

// Cards and investments are done after the account number, as their other fields are disabled and
// couldn't be filled in. For a bank, an empty routing number is refused outright, while one of
// unusual length is left to the user's decision.
bool OfxSetupAccountWindow::ValidateInput() {
  if (Trim(AccountNumberField->Text()).isEmpty())
    return Refuse(*AccountNumberField, "Please enter your account number.");
  if (!mAtBank) return true;

  const qsizetype digits = Trim(RoutingNumberField->Text()).size();
  if (digits == 0) return Refuse(*RoutingNumberField, "Please enter your account's routing number.");
  const QString message = "The routing number should be 9 digits long, but you entered one that is %1 digit(s) long.";
  const MessageDialog question{.Message = message.arg(digits),
                               .Title = "Routing Number",
                               .ActionCaption = "Keep routing number as is",
                               .CancelCaption = "Change routing number"};
  // The length is tested first, so with 9 the question never appears. With 8 it does, and keeping
  // the number counts as valid; otherwise the focus goes back to the field and the window stays.
  if (digits == 9 || MessageDialog(question).ShowModalWithin(this)) return true;
  RoutingNumberField->SetFocus();
  return false;
}

void OfxSetupAccountWindow::OKAction() {
  if (!ValidateInput()) return;
  AccountNumber = Trim(AccountNumberField->Text());
  RoutingNumber = Trim(RoutingNumberField->Text());
  BankAccountType = UI::SelectedTag(*AccountTypePopup).Text();
  ButtonResult = Saved;
  Close();
}
