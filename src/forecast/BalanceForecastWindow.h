// The first step of a balance forecast: up to which day does the user want to look?
#pragma once

#include "base/Date.h"
#include "controls/ButtonBars.h"
#include "controls/ButtonResultWindow.h"
#include "controls/CustomDateControl.h"

class BalanceForecastWindow : public ButtonResultWindow {
 public:
  // After Next
  int64_t AccountID = 0;  // whose register is shown
  Date EndD;

  CustomDateControl* EndDate = nullptr;
  OKCancelButtonsContainer* OKCancelButtonsContainer1 = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;

 private:
  void OKAction();
};
