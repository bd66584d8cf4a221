// The first step of reconciling an account: what does the statement say, and up to which day?
#pragma once

#include "base/Date.h"
#include "controls/ButtonBars.h"
#include "controls/ButtonResultWindow.h"
#include "controls/Captions.h"
#include "controls/CustomAmountField.h"
#include "controls/CustomDateControl.h"

class ReconcileWindow : public ButtonResultWindow {
 public:
  explicit ReconcileWindow(int64_t accountId) : mAccountID(accountId) {}

  // After Next
  Date StartD = Date(1800, 1, 1);  // what an earlier statement left over counts too
  Date EndD;
  Currency Balance;  // as typed: for a credit card or a loan what is owed

  CustomDateControl* EndDate = nullptr;
  ColonLabel* BalanceText = nullptr;
  CustomAmountField* BalanceField = nullptr;
  OKCancelButtonsContainer* OKCancelButtonsContainer1 = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;

 private:
  void OKAction();

  const int64_t mAccountID;
};
