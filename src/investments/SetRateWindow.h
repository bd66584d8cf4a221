// Asks for the exchange rate of one currency. Who types none leaves it as it is.
#pragma once

#include "controls/ButtonResultWindow.h"
#include "controls/CustomAmountField.h"
#include "framework/PushButton.h"

class SetRateWindow : public ButtonResultWindow {
 public:
  explicit SetRateWindow(double rate) : mRate(rate) {}

  double Rate() const { return mRate; }  // the stored one until OK

  CustomAmountField* RateField = nullptr;
  PushButton* OKButton = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;

 private:
  void OKButton_Action();

  double mRate;
  bool mIsTyped = false;  // also the 1 that stood there
};
