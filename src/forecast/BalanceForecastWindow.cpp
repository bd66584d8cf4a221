/*
 * Asks for the end date of a forecast and settles which account it is for. OKAction checks the
 * date, then fills AccountID and EndD and sets ButtonResult before it closes.
 */
#include "forecast/BalanceForecastWindow.h"

#include "app/App.h"
#include "controls/CustomHelpButton.h"
#include "framework/Dialogs.h"
#include "framework/Label.h"
#include "ui/Popups.h"

void BalanceForecastWindow::Layout() {
  SetUpDialog("Balance Forecast", 337, 183);
}

void BalanceForecastWindow::CreateControls() {
  Add<Label>(
      "The Balance Forecast tool allows you to see an account's balance into the future by calculating your future "
      "transaction reminders.",
      {11, 14, 306, 60})
      ->SetMultiline(true);
  AddLabel("Future Date", {11, 86, 125, 20});
  EndDate = Add<CustomDateControl>({148, 86, 169, 23});
  Add<CustomHelpButton>("Balance Forecast.html", {11, 141, 34, 21}, Lock::Left | Lock::Bottom);
  OKCancelButtonsContainer1 = Add<OKCancelButtonsContainer>({96, 141, 221, 32}, Lock::Right | Lock::Bottom);

  OKCancelButtonsContainer1->OKAction = [this] { OKAction(); };
}

void BalanceForecastWindow::Event_Open() {
  const Date today;
  // Day 0 is the day before the first: in May this asks for day 0 of June, which is 31 May.
  EndDate->SetDateValue(Date(today.Year(), today.Month() + 1, 0));  // the end of this month
  OKCancelButtonsContainer1->OKButton->SetCaption("&Next >");
}

// Without a register in front it is the first account; in a file without accounts there is nothing to forecast.
static int64_t ChosenAccount() {
  UI::Choices accounts;
  UI::PopulateAccountPopup(nullptr, &accounts, {.Investments = true});
  const int64_t current = App().CurrentAccountID;
  for (const auto& [name, id] : accounts)
    if (id == current || current == -1) return id;
  return -1;
}

void BalanceForecastWindow::OKAction() {
  const Date today, end = EndDate->SafeDateValue();
  // The limit is the first of this month, not today: on 20 May, 3 May passes and 30 April is
  // refused.
  if (end < Date(today.Year(), today.Month(), 1)) {
    Refuse(*EndDate, "The end date cannot be before the start date. Please change the end date.");
    return;
  }
  // Without an account the window still closes, but ButtonResult isn't set to Saved.
  if (const int64_t account = ChosenAccount(); account != -1) {
    AccountID = account;
    EndD = end;
    ButtonResult = Saved;
  }
  Close();
}
