// Adds one of the words that number fields offer beside check numbers: "ATM", "Deposit".
#pragma once

#include "controls/ButtonBars.h"
#include "controls/ButtonResultWindow.h"
#include "framework/TextField.h"

class NumberItemWindow : public ButtonResultWindow {
 public:
  TextField* ItemField = nullptr;
  OKCancelButtonsContainer* OKCancelButtonsContainer1 = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;

 private:
  void OKAction();
};
