// Asks how an institution knows an account, when it can't tell itself.
#pragma once

#include "controls/ButtonBars.h"
#include "controls/ButtonResultWindow.h"
#include "controls/SafePopupMenu.h"
#include "framework/TextField.h"

class OfxSetupAccountWindow : public ButtonResultWindow {
 public:
  // Cards and investments have no routing number and no type.
  explicit OfxSetupAccountWindow(bool atBank) : mAtBank(atBank) {}

  QString AccountNumber, RoutingNumber, BankAccountType;  // after OK

  TextField *AccountNumberField = nullptr, *RoutingNumberField = nullptr;
  SafePopupMenu* AccountTypePopup = nullptr;
  OKCancelButtonsContainer* OKCancelButtonsContainer1 = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;

 private:
  bool ValidateInput();
  void OKAction();

  const bool mAtBank;
};
