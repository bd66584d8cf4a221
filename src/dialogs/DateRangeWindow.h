// Asks for the first and the last day of a period. Opened by UI::OpenDateRangeWindow.
#pragma once

#include "controls/ButtonBars.h"
#include "controls/ButtonResultWindow.h"
#include "controls/CustomDateControl.h"

class DateRangeWindow : public ButtonResultWindow {
 public:
  DateRangeWindow(const Date& start, const Date& end) : SelectedStartDate(start), SelectedEndDate(end) {}

  Date SelectedStartDate;
  Date SelectedEndDate;

  CustomDateControl* StartDate = nullptr;
  CustomDateControl* EndDate = nullptr;
  OKCancelButtonsContainer* OKCancelButtonsContainer1 = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;

 private:
  void OKAction();
};
