/*
 * Obtains a new password, or the user's word that it was changed already, and leaves one of the
 * two in the public members. The check box disables the password controls, and OKAction skips the
 * tests for an empty or unchanged password when it is set. Nothing is sent from here: the opener
 * passes NewPassword on to the institution.
 */
#include "online/OfxSetupChangePasswordWindow.h"

#include "controls/Captions.h"
#include "framework/Dialogs.h"

void OfxSetupChangePasswordWindow::Layout() {
  SetUpDialog("Direct Connect Setup", 556, 217);
  SetFrame(SheetFrame);
  SetCloseButton(false);
}

void OfxSetupChangePasswordWindow::CreateControls() {
  Add<ColonLabel>(
      "Your financial institution requires that you change your password before using the Direct Connect feature",
      {20, 14, 516, 40})
      ->SetMultiline(true);
  std::vector<Control*> passwords;
  // Adds a label with its hidden-text field and remembers both, so that the check box can switch
  // them together.
  const auto password = [&](const char* text, int64_t top) {
    auto* label = AddLabel(text, {20, top, 305, 20});
    auto* field = Add<TextField>({337, top, 199, 22});
    field->SetPassword(true);
    passwords.insert(passwords.end(), {label, field});
    return field;
  };
  NewPasswordField = password("New Password  (6-8 characters long)", 59);
  VerifyPasswordField = password("Verify Password", 91);
  AlreadyChangedCheck = Add<CheckBox>("I have already changed my password", {20, 133, 336, 20});
  OKCancelButtonsContainer1 = Add<OKCancelButtonsContainer>({315, 165, 221, 32}, Lock::Right | Lock::Bottom);

  // The list is captured by value, since the action runs long after the local vector is gone.
  AlreadyChangedCheck->Action = [this, passwords] {
    for (Control* control : passwords) control->SetEnabled(!AlreadyChangedCheck->Value());
  };
  OKCancelButtonsContainer1->OKAction = [this] { OKAction(); };
}

// Both fields are emptied, so the user types the pair again instead of mending one that he can't
// read.
void OfxSetupChangePasswordWindow::RefuseBoth(const QString& message) {
  NewPasswordField->SetText("");
  VerifyPasswordField->SetText("");
  Refuse(*NewPasswordField, message);
}

void OfxSetupChangePasswordWindow::OKAction() {
  const QString password = NewPasswordField->Text();
  const bool isChanged = AlreadyChangedCheck->Value();
  if (!isChanged && password.isEmpty()) return void(Refuse(*NewPasswordField, "Please enter your new password"));
  // Passwords are compared exactly and never trimmed: a difference in case or a blank at the end
  // makes another password.
  if (!isChanged && password == mCurrentPassword)
    return RefuseBoth("Your new password cannot be the same as your old password.");
  if (password != VerifyPasswordField->Text()) return RefuseBoth("Both passwords do not match, please try again.");
  AlreadyChangedPassword = isChanged;
  if (!isChanged) NewPassword = password;
  ButtonResult = Saved;
  Close();
}
