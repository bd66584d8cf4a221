// The entry of an ordinary transaction: date, number, payee, category or transfer, amount, memo and split lines. It
// also records the transaction of a reminder.
#pragma once

#include "controls/CustomAmountField.h"
#include "controls/CustomComboBox.h"
#include "framework/Indicators.h"
#include "framework/Timer.h"
#include "transactions/EditedSplits.h"
#include "transactions/EntryPanel.h"

class TransactionContainer : public EntryPanel {
 public:
  TransactionContainer(ButtonResultWindow& host, const UI::ItemOptions& options, bool isInline)
      : EntryPanel(host, options, isInline), mReminderID(options.ReminderId) {}

  void ArrangeOverColumns(const CustomListBox& list) override;
  bool IsEdited() const override { return EntryPanel::IsEdited() || mSplits.Changed(); }

  CustomComboBox* NumberField = nullptr;
  CustomComboBox* PayeeCombo = nullptr;
  CategoryComboBox* CategoryCombo = nullptr;
  CustomAmountField* DebitField = nullptr;
  CustomAmountField* CreditField = nullptr;
  PushButton* TSplitButton = nullptr;
  PushButton* PayOnlineButton = nullptr;
  ProgressWheel* ProgressWheel1 = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Prepare() override;
  void Event_Open() override;

  std::vector<ColumnField> ColumnFields() const override;
  std::vector<LowerField> LowerFields() const override;
  Control* FirstFocus(Control* clicked) override;
  int64_t OtherEnd() const override;
  void MakeRoomForRate() override;
  void AccountPopup_Change() override;

  // TransactionRecording.cpp
  bool Validate() override;
  DatabaseRecord Fields() const override;
  bool MustWrite(const QString& column, const DatabaseRecord& fields) const override;
  void SaveMore(Data::Database& database, int64_t transactionId) override;
  bool Record() override;

 private:
  void NumberField_Change(const QString& number);
  void NumberField_LostFocus();
  void PayeeCombo_Change(const QString& payee);
  void TSplitButton_Action();

  bool IsReminder() const { return mReminderID != -1; }
  bool HasNextCheck() const { return !mNextCheck.isEmpty() && NumberField->Text() == mNextCheck; }
  bool IsSplit() const;

  void PopulateTransactionFields();
  void PopulateStored(RecordSet& row, const QString& dateColumn);
  void ShowSplits();

  void FinishTyping();
  void FitAmounts();
  bool ValidateTransactionInput();
  bool CompleteReminder();
  void PayOnlineButton_Action();
  bool ValidatePayment(RecordSet& reminder);

  const int64_t mReminderID;
  QString mNextCheck;              // the number that took the place of "Next Check Number"
  bool mIsPayeesCategory = false;  // and not the user's own choice
  Variant mDeletedPayee;           // of the reminder: no row has him, but reports count what names him
  ColonLabel *DateLabel = nullptr, *NumberLabel = nullptr, *PayeeLabel = nullptr, *CategoryLabel = nullptr,
             *DebitLabel = nullptr, *CreditLabel = nullptr, *MemoLabel = nullptr;
  EditedSplits mSplits{EditedSplits::Transaction};
  Timer SplitTimer{this};  // the editor of the split opens once the entry is on the screen
};
