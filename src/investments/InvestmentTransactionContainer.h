// The entry of an investment transaction: what happened, to which security, how many shares at which price, and which
// other account pays or is paid. It offers the fields that the action needs, and the total follows them.
#pragma once

#include "controls/CustomAmountField.h"
#include "controls/CustomComboBox.h"
#include "transactions/EntryPanel.h"

class InvestmentTransactionContainer : public EntryPanel {
 public:
  using EntryPanel::EntryPanel;

  void ArrangeOverColumns(const CustomListBox& list) override;

  CustomComboBox* ActionCombo = nullptr;
  CustomComboBox* InvestmentCombo = nullptr;
  CustomComboBox* TransferCombo = nullptr;  // the first row is no account
  CustomAmountField* DividendField = nullptr;
  CustomAmountField* QuantityField = nullptr;
  CustomAmountField* PriceField = nullptr;
  CustomAmountField* FeeField = nullptr;
  CustomAmountField* TotalField = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;

  std::vector<ColumnField> ColumnFields() const override;
  std::vector<LowerField> LowerFields() const override;
  Control* FirstFocus(Control* clicked) override;
  int64_t OtherEnd() const override;
  void MakeRoomForRate() override;

  // InvestmentRecording.cpp
  bool Validate() override;
  DatabaseRecord Fields() const override;
  bool MustWrite(const QString& column, const DatabaseRecord& fields) const override;

 private:
  void FillInvestments();
  void FillTransferAccounts();
  void PopulateTransactionFields();

  int64_t Action() const;  // -1: none
  bool IsOneOf(std::initializer_list<int64_t> actions) const;
  bool HasSecurity() const;  // cash moves without one
  void EnableFields();

  void InvestmentCombo_Change();
  void Combo_LostFocus(CustomComboBox& combo);
  void AmountField_LostFocus(CustomAmountField& field);
  Currency Booked(double total) const;
  Currency CalculateTotal() const;
  void UpdateTotal();

  void FinishTyping();
  bool ValidateChoosers();
  bool IsStored(const CustomComboBox& combo, const QString& table) const;
  bool ValidateAmounts();

  ColonLabel *DateLabel = nullptr, *ActionLabel = nullptr, *InvestmentLabel = nullptr, *DividendLabel = nullptr,
             *QuantityLabel = nullptr, *PriceLabel = nullptr, *FeeLabel = nullptr, *TransferLabel = nullptr,
             *TotalLabel = nullptr, *MemoLabel = nullptr;
  Currency mPresentPrice;    // of the chosen security; 0: not known
  QString mProposedPrice;    // the program's own; another security brings another one
  Currency mCalculated;      // what the fields came to when the total was written
  Variant mPassedTransfer;   // the account that an action has emptied, until the user leaves the actions
  QStringList mStoredTexts;  // of a stored row: number of shares and price as shown, and what they are worth
  double mStoredWorth = 0;
};
