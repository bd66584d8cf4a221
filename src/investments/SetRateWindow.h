// Asks for the exchange rate of one currency.
#pragma once

#include "controls/ButtonResultWindow.h"
#include "framework/PushButton.h"
#include "framework/TextField.h"

class SetRateWindow : public ButtonResultWindow {
 public:
  explicit SetRateWindow(double rate) : mRate(rate) {}

  double Rate() const { return mRate; }  // the stored one until OK

  TextField* RateField = nullptr;
  PushButton* OKButton = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;

 private:
  void OKButton_Action();

  double mRate;
};
