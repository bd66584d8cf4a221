/*
 * Takes a new password typed twice and puts it on the open database, then saves the data file. The
 * window closes only when both steps have worked. Two empty fields match as well, and remove the
 * password.
 */
#include "dialogs/ChangePasswordWindow.h"

#include "app/App.h"
#include "data/Password.h"
#include "framework/Dialogs.h"

void ChangePasswordWindow::Layout() {
  SetUpDialog("Change Password", 445, 147);
}

void ChangePasswordWindow::CreateControls() {
  AddLabel("New Password", {20, 17, 150, 20});
  NewField = Add<TextField>({180, 14, 245, 22});
  AddLabel("Verify Password", {20, 57, 150, 20});
  VerifyField = Add<TextField>({180, 54, 245, 22});
  for (TextField* field : {NewField, VerifyField}) field->SetPassword(true);
  OKCancelButtonsContainer1 = Add<OKCancelButtonsContainer>({207, 102, 221, 32});

  OKCancelButtonsContainer1->OKAction = [this] { OKAction(); };
}

void ChangePasswordWindow::OKAction() {
  const QString password = NewField->Text();
  if (password != VerifyField->Text()) {
    MessageBox("Both passwords do not match, please retype them.");
    // Both are emptied, since the hidden text doesn't show which of them was mistyped.
    NewField->SetText({});
    VerifyField->SetText({});
    NewField->SetFocus();
    return;
  }
  Data::Database& database = *App().MainDatabase;
  // Read before the change, so that a failed save can go back to it.
  const QString old = database.EncryptionKey;
  // On failure the window stays open and nothing is saved.
  if (!Data::ChangePassword(database, password)) return;
  if (!App().SaveFile()) {
    Data::ChangePassword(database, old);  // the user knows of no new one
    return;
  }
  MessageBox(password.isEmpty()
                 ? "Your password has been successfully cleared."
                 : "Your password has been successfully changed, please make a note of it.\n\nWARNING: Keep your "
                   "password in a safe place, because if you forget it your data will be inaccessible (including "
                   "backups).");
  Close();
}
