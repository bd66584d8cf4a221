/*
 * Two dates go in through the window's Selected fields, Event_Open shows them in the controls, and
 * OKAction writes the confirmed ones back. OpenDateRangeWindow hands them to the caller only after
 * that.
 */
#include "dialogs/DateRangeWindow.h"

#include "framework/Dialogs.h"
#include "framework/Label.h"
#include "ui/OpenWindow.h"

void DateRangeWindow::Layout() {
  SetUpDialog("Select Date Range", 339, 101);
  SetCloseButton(false);
}

void DateRangeWindow::CreateControls() {
  StartDate = Add<CustomDateControl>({20, 16, 135, 26});
  auto* dash = Add<Label>("-", {160, 17, 19, 20});
  dash->SetTextAlign(Label::AlignCentre);
  EndDate = Add<CustomDateControl>({184, 16, 135, 26});
  OKCancelButtonsContainer1 = Add<OKCancelButtonsContainer>({101, 56, 221, 32});

  OKCancelButtonsContainer1->OKAction = [this] { OKAction(); };
}

void DateRangeWindow::Event_Open() {
  StartDate->SetDateValue(SelectedStartDate);
  EndDate->SetDateValue(SelectedEndDate);
}

void DateRangeWindow::OKAction() {
  const Date start = StartDate->SafeDateValue(), end = EndDate->SafeDateValue();
  // The same day twice passes, as a period of one day. After a refusal the window stays open and
  // the Selected fields keep their values.
  if (start > end) {
    Refuse(*EndDate, "The end date must be on or after the start date. Please change the end date.");
    return;
  }
  ButtonResult = Saved;
  SelectedStartDate = start;
  SelectedEndDate = end;
  Close();
}

bool UI::OpenDateRangeWindow(Date& startDate, Date& endDate) {
  const Date today, start = startDate ? startDate : today, end = endDate ? endDate : today;
  const auto window = Make<DateRangeWindow>(start, end);
  if (OpenWindow(window) != ButtonResultWindow::Saved) return false;
  const auto set = [](Date& date, const Date& old, const Date& chosen) {
    // Starts from the old value, or from today if there was none, so that SetDay replaces just
    // year, month and day.
    date = old;
    date.SetDay(chosen.Year(), chosen.Month(), chosen.Day());
  };
  set(startDate, start, window->SelectedStartDate);
  set(endDate, end, window->SelectedEndDate);
  return true;
}
