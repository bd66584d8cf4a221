// The second step of reconciling an account: the user ticks what he finds on the statement, and mends what is missing
// or wrong, until nothing is left between the statement's balance and his own. Finishing then marks what is ticked as
// reconciled. Ticks are kept in the data file as they are made, so he can leave at any time and go on another day.
//
//   UI::OpenWindow(Make<ReconcileWindow2>(account, start, end, balance, isLiability));
#pragma once

#include "base/Currency.h"
#include "controls/HighContrastFriendlyWindow.h"
#include "framework/CheckBox.h"
#include "framework/Label.h"
#include "framework/PushButton.h"
#include "register/TransactionListBox.h"

class ReconcileWindow2 : public HighContrastFriendlyWindow {
 public:
  // What a liability owes is given as a positive balance.
  ReconcileWindow2(int64_t accountId, const Date& start, const Date& end, Currency balance, bool isLiability)
      : mAccountID(accountId), mDates{start, end}, mBalance(isLiability ? -balance : balance) {}

  static Ref<ReconcileWindow2> Shown();  // the open one, if any

  void Init();  // fills the list anew, with the columns in the user's order

  Label* TargetText = nullptr;
  Label* ClearedText = nullptr;
  Label* DifferenceText = nullptr;
  Label* WithdrawalsText = nullptr;
  Label* DepositsText = nullptr;
  PushButton* AddItemButton = nullptr;
  PushButton* EditItemButton = nullptr;
  PushButton* DeleteItemsButton = nullptr;
  PushButton* MarkClearedButton = nullptr;
  PushButton* MarkUnclearedButton = nullptr;
  PushButton* PrintButton = nullptr;
  PushButton* FinishLaterButton = nullptr;
  PushButton* FinishNowButton = nullptr;
  CheckBox* HideClearedCheck = nullptr;
  TransactionListBox* RegisterList = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;
  bool Event_CancelClose(bool quitting) override;
  void Event_Close() override;
  void Event_EnableMenuItems() override;
  void Event_Minimize() override;
  void Event_Moved() override;
  void Event_Resized() override;

 private:
  void UpdateBalanceStats();
  void EditItemButton_Action();
  void MarkSelected(bool cleared);
  void HideClearedCheck_Action();
  void FinishNowButton_Action();
  bool IsTicked(int64_t row) const;

  const int64_t mAccountID;
  const UI::DateRange mDates;
  const Currency mBalance;
  Currency mDifference;
};
