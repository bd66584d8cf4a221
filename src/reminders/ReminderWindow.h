// Adds a reminder or changes one: a text to be shown, or a transaction to be recorded, on a date that may come again. A
// new one can be filled from a transaction.
//
//   UI::OpenItemWindow(UI::Item::Reminder, {.ItemId = reminder});
#pragma once

#include "controls/CustomAmountField.h"
#include "controls/CustomComboBox.h"
#include "controls/CustomDateControl.h"
#include "controls/SafePopupMenu.h"
#include "framework/Indicators.h"
#include "framework/PagePanel.h"
#include "framework/RadioButton.h"
#include "framework/TextArea.h"
#include "framework/TextField.h"
#include "transactions/EditedSplits.h"
#include "ui/ItemWindow.h"

namespace Data {
struct Transaction;
}

class ReminderWindow : public ItemWindow {
 public:
  explicit ReminderWindow(int64_t itemId, int64_t transactionId = -1);

  TextField* DescriptionField = nullptr;
  RadioButton* TransactionRadio = nullptr;
  RadioButton* GeneralRadio = nullptr;
  PagePanel* RPanel = nullptr;

  // Of a transaction
  SafePopupMenu* SourceAccountPopup = nullptr;
  CustomComboBox* NumberCombo = nullptr;
  CustomComboBox* PayeeCombo = nullptr;
  CategoryComboBox* CategoryCombo = nullptr;
  CustomAmountField* DebitField = nullptr;
  CustomAmountField* CreditField = nullptr;
  PushButton* SplitButton = nullptr;
  TextField* MemoField = nullptr;

  TextArea* MemoField2 = nullptr;  // the text to be shown

  CustomDateControl* NextDateField = nullptr;
  ColonCheckBox* RepeatCheckBox = nullptr;
  TextField* RepeatField = nullptr;
  UpDownArrows* RepeatUpDown = nullptr;
  SafePopupMenu* RepeatPopup = nullptr;
  ColonCheckBox* RepeatUntilCheckBox = nullptr;
  CustomDateControl* RepeatUntilDateField = nullptr;
  CheckBox* AutoRecordCheckBox = nullptr;
  PushButton* ConfigureBillPayButton = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Prepare() override;
  void Event_Open() override;

  int64_t AmountDecimals() const override;
  void PopulateFields() override;
  void RecordShown(RecordSet& reminder) override;
  bool ValidateInput() override;
  void Complete(DatabaseRecord& reminder) const override;
  void Recorded(int64_t id) override;

 private:
  enum Page { TransactionPage, MemoPage };
  void CreateTransactionPage();
  void CreateRepetition();
  void BindOnlinePayee();
  void ShowSource(const Data::Transaction& transaction);

  bool IsTransaction() const { return TransactionRadio->Value(); }
  int64_t SourceAccountID() const;  // -1: none is chosen
  TextEdit& Memo() const;           // the field of the page that is shown

  void ShowSplits();
  void SplitButton_Action();
  void SourceAccountPopup_Change();
  void ConfigureBillPayButton_Action();
  void CountOn(int64_t step);
  void EnableRepetition();
  QString Repeat() const;  // the rule that is shown
  void FollowRepetition();

  bool ValidateTransaction();
  bool ValidateAccount();
  bool KnowsOnlinePayee() const;
  void ForgetOnlinePayee();

  const int64_t mTransactionId;
  Date mSourceDate = Date::None(), mProposedDate = Date::None();  // of the transaction, and what became of it here
  EditedSplits mSplits{EditedSplits::Reminder};
  // Whom the bank pays online. He is known to the bank of the account that he was chosen for, and is the reminder's
  // payee: the stored one, unless he was chosen in this window.
  QString mOfxPayeeListId, mOfxPayeeAccountNumber, mOfxPaymentMemo;
  int64_t mOfxAccountID = -1;
  std::optional<int64_t> mOfxPayeeID;
};
