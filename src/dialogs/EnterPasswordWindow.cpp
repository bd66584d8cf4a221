/*
 * Ask opens the window and waits for its result; OKAction stores the typed text in the window
 * before closing it, and Ask returns it from there.
 */
#include "dialogs/EnterPasswordWindow.h"

#include "controls/Captions.h"
#include "ui/OpenWindow.h"

std::optional<QString> EnterPasswordWindow::Ask(const QString& fileName) {
  const auto window = Make<EnterPasswordWindow>(fileName);
  // An empty field confirmed with OK gives an empty string, which callers must tell apart from no
  // value.
  if (UI::OpenWindow(window) != Saved) return std::nullopt;
  return window->Password;
}

void EnterPasswordWindow::Layout() {
  SetUpDialog("Enter Tallywicke Password", 385, 138);
}

void EnterPasswordWindow::CreateControls() {
  Add<ColonLabel>("Please enter the password for this file", {20, 10, 345, 20});
  PasswordField = Add<TextField>({20, 36, 345, 22});
  PasswordField->SetPassword(true);
  FilenameLabel = Add<Label>(mFileName, {20, 66, 345, 20});
  OKCancelButtonsContainer1 = Add<OKCancelButtonsContainer>({147, 96, 221, 32});

  OKCancelButtonsContainer1->OKAction = [this] { OKAction(); };
}

void EnterPasswordWindow::OKAction() {
  ButtonResult = Saved;
  Password = PasswordField->Text();
  Close();
}
