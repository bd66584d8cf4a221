// Asks for the password of an encrypted data file.
#pragma once

#include "controls/ButtonBars.h"
#include "controls/ButtonResultWindow.h"
#include "framework/Label.h"
#include "framework/TextField.h"

class EnterPasswordWindow : public ButtonResultWindow {
 public:
  explicit EnterPasswordWindow(const QString& fileName) : mFileName(fileName) {}
  // None when the user gives up.
  static std::optional<QString> Ask(const QString& fileName);

  QString Password;  // exactly as typed

  TextField* PasswordField = nullptr;
  Label* FilenameLabel = nullptr;
  OKCancelButtonsContainer* OKCancelButtonsContainer1 = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;

 private:
  void OKAction();

  QString mFileName;
};
