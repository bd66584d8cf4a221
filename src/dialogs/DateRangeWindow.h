// Asks for the first and the last day of a period.
//
//   if (UI::OpenDateRangeWindow(first, last)) Show(first, last);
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

namespace UI {

// The days change only when the user confirms, and the result is true then. One that is none is offered as today.
bool OpenDateRangeWindow(Date& startDate, Date& endDate);

}  // namespace UI
