// Asks for a new password, when the institution wants one before Direct Connect is used.
#pragma once

#include "controls/ButtonBars.h"
#include "controls/ButtonResultWindow.h"
#include "framework/CheckBox.h"
#include "framework/TextField.h"

class OfxSetupChangePasswordWindow : public ButtonResultWindow {
 public:
  explicit OfxSetupChangePasswordWindow(const QString& currentPassword) : mCurrentPassword(currentPassword) {}

  // After OK: one or the other
  QString NewPassword;
  bool AlreadyChangedPassword = false;  // elsewhere

  TextField *NewPasswordField = nullptr, *VerifyPasswordField = nullptr;
  CheckBox* AlreadyChangedCheck = nullptr;
  OKCancelButtonsContainer* OKCancelButtonsContainer1 = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;

 private:
  void OKAction();
  void RefuseBoth(const QString& message);

  const QString mCurrentPassword;
};
