// The balance forecast: what the reminders will move in an account up to a day, the latest first, and the balance after
// each. It starts from everything that is recorded, also for days to come. The list stays as it is until the user
// refreshes it.
//
//   UI::OpenWindow(Make<BalanceForecastWindow2>(account, end), UI::Modeless);
#pragma once

#include "base/Date.h"
#include "controls/CustomDateControl.h"
#include "controls/HighContrastFriendlyWindow.h"
#include "framework/PushButton.h"
#include "register/RegisterListBox.h"

class BalanceForecastWindow2 : public HighContrastFriendlyWindow {
 public:
  BalanceForecastWindow2(int64_t accountId, const Date& end) : mAccountID(accountId), mEndDate(end) {}

  void PopulateTransactionGrid();  // fills the list anew, with the columns in the user's order

  CustomDateControl* EndDate = nullptr;
  PushButton* RefreshButton = nullptr;
  PushButton* PrintButton = nullptr;
  RegisterListBox* ForecastList = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;
  void Event_EnableMenuItems() override;

 private:
  struct Occurrence;  // of a reminder
  std::vector<Occurrence> FutureReminders() const;
  void ShowOccurrences(std::vector<Occurrence> occurrences);

  const int64_t mAccountID;
  Date mEndDate;
};
