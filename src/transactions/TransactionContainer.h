// The entry of one transaction: date, number, payee, category or transfer, amount, memo and split lines. It stands in a
// window of its own or inside a row of the register, and tells its host how the entry ended. It also records the
// transaction of a reminder.
//
// What the fields say becomes one row of Transactions with its rows of Splits. Of a stored transaction only that is
// written which the user has changed.
#pragma once

#include "base/SqlDatabase.h"
#include "controls/ButtonBars.h"
#include "controls/ButtonResultWindow.h"
#include "controls/Captions.h"
#include "controls/CustomAmountField.h"
#include "controls/CustomComboBox.h"
#include "controls/CustomDateControl.h"
#include "controls/CustomHelpButton.h"
#include "controls/SafePopupMenu.h"
#include "framework/CheckBox.h"
#include "framework/Timer.h"
#include "transactions/EditedSplits.h"
#include "transactions/TransferRate.h"
#include "ui/OpenItemWindow.h"

class CustomListBox;

class TransactionContainer : public ContainerControl {
 public:
  TransactionContainer(ButtonResultWindow& host, const UI::ItemOptions& options, bool isInline);

  // One line of fields over the columns of the register, in the user's order, and below it account, split and rate.
  void ArrangeOverColumns(const CustomListBox& list);
  void ChooseFirstFocus();  // before the host is shown, and when the fields have their places

  CustomDateControl* TransactionDate = nullptr;
  CustomComboBox* NumberField = nullptr;
  CustomComboBox* PayeeCombo = nullptr;
  CategoryComboBox* CategoryCombo = nullptr;
  CustomAmountField* DebitField = nullptr;
  CustomAmountField* CreditField = nullptr;
  TextField* RateField = nullptr;
  TextField* MemoField = nullptr;
  SafePopupMenu* AccountPopup = nullptr;
  CheckBox* ClearedBox = nullptr;    // in a row only
  Label* ReconciledLabel = nullptr;  // takes the place of the box
  PushButton* TSplitButton = nullptr;
  CustomHelpButton* HelpButton = nullptr;
  PushButton* PayOnlineButton = nullptr;
  RecordButtonsContainer* RecordButtonsContainer1 = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Prepare() override;
  void Event_Open() override;

 private:
  // Handlers
  void NumberField_Change(const QString& number);
  void NumberField_LostFocus();
  void PayeeCombo_Change(const QString& payee);
  void AmountField_LostFocus(CustomAmountField& field);
  void AccountPopup_Change();
  void TSplitButton_Action();
  void HelpButton_Action();
  void RecordButtonsContainer1_RecordAction();
  void RecordButtonsContainer1_AddMoreAction();

  // What the panel is for
  bool IsNew() const { return TransactionID() == -1; }
  bool IsReminder() const { return mReminderID != -1; }
  int64_t TransactionID() const;
  bool IsSplit() const;
  bool IsReconciled() const;

  // Opening
  void DressForRow();
  void PopulateTransactionFields();
  void PopulateStored(RecordSet& row, const QString& dateColumn);
  void PopulateSplitFields();
  void CheckShowRate();

  // Recording (TransactionRecording.cpp)
  bool Record();  // false: the user was told why
  void FinishTyping();
  bool ValidateTransactionInput();
  bool ValidateAccount();
  bool CompleteReminder();
  DatabaseRecord Fields() const;
  void UpdateTransaction(Data::Database& database);
  void RememberCategory(Data::Database& database);
  void Finish(int64_t result);

  ButtonResultWindow& mHost;
  const bool mInline;
  const QString mItemId;  // "-1", a transaction, or a line of its split: "12;34"
  const int64_t mReminderID;
  int64_t mAccountID;
  const bool mCleared;
  const int64_t mColumn;  // of the register, where the user clicked; -1: none

  ColonLabel *DateLabel = nullptr, *NumberLabel = nullptr, *PayeeLabel = nullptr, *CategoryLabel = nullptr,
             *DebitLabel = nullptr, *CreditLabel = nullptr, *RateLabel = nullptr, *MemoLabel = nullptr,
             *AccountLabel = nullptr;
  std::unique_ptr<TransferRate> mRate;
  EditedSplits mSplits{EditedSplits::Transaction};
  DatabaseRecord mOpened;  // what the fields of a stored transaction said at first
  bool mOpenedCleared = false;
  QString mEntered;        // the text of the amount field with the focus when it got it
  Timer SplitTimer{this};  // the editor of the split opens once the entry is on the screen
};
