// Adds an account or changes one. Its captions and fields follow the type: what is owed on a credit card or a loan is
// entered as a positive amount, and stored as a negative balance.
#pragma once

#include "controls/CustomAmountField.h"
#include "controls/SafePopupMenu.h"
#include "data/OnlineSettings.h"
#include "framework/CheckBox.h"
#include "framework/TextArea.h"
#include "framework/TextField.h"
#include "ui/ItemWindow.h"

class AccountWindow : public ItemWindow {
 public:
  explicit AccountWindow(int64_t itemId);

  TextField* NameField = nullptr;
  TextField* NumberField = nullptr;
  SafePopupMenu* TypePopup = nullptr;
  SafePopupMenu* CurrencyPopup = nullptr;
  ColonLabel* InitialBalanceLabel = nullptr;
  CustomAmountField* InitialBalanceField = nullptr;
  ColonLabel* InterestLabel = nullptr;
  CustomAmountField* InterestField = nullptr;
  TextArea* NotesField = nullptr;
  CheckBox* AccountClosedCheck = nullptr;
  PushButton* ConfigureOfxButton = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void PopulateFields() override;
  void RecordShown(RecordSet& account) override;
  bool ValidateInput() override;
  void Complete(DatabaseRecord& account) const override;
  void Recorded(int64_t id) override;
  void Event_Close() override;

 private:
  struct Kind;
  static const Kind Kinds[];
  const Kind& Type() const;
  int64_t CurrencyID() const;
  Currency Interest() const;  // 0 for a type without
  Currency Opening() const;   // a loan's with its charges
  int64_t Decimals() const;   // of the account's money
  QString AmountText(Currency amount) const;

  void TypePopup_Change();
  void ChangeInterest();
  void ConfigureOfxButton_Action();
  bool ConfirmChanges() const;

  Data::OnlineSettings mOnlineSettings;
  bool mHasNewOnlineSettings = false;

  int64_t mShownType = -1;
  std::map<int64_t, QString> mInterests;  // by type, as they were when another one was chosen

  // As the form showed a stored account
  Data::OnlineSettings mOldOnlineSettings;
  Currency mOldBalance;
  Currency mOldOpening;
  Currency mOldInterest;
};
