// The entry fields of one split line, which the split editor and the window for a single line share: category or
// transfer account, debit or credit, memo, and a rate where the other account keeps another currency.
#pragma once

#include "controls/CustomAmountField.h"
#include "controls/CustomComboBox.h"
#include "transactions/SplitLine.h"
#include "transactions/TransferRate.h"

class SplitLineFields {
 public:
  // Where the fields stand: the rows of labels and fields, and the columns of the amounts.
  struct Design {
    int64_t LabelTop, FieldTop, MemoLabelTop, MemoTop;
    int64_t CreditLeft;
  };
  // Without rates (a reminder's lines) the rate never shows and is 0.
  SplitLineFields(Window& window, const Design& design, int64_t accountId, bool noRate);

  void FillCategories();
  void Show(const SplitLine& line);
  void Clear();  // ready for the next line
  bool HasAmount() const;
  SplitLine Entered() const;  // as the fields stand
  // The same when it is complete; none after telling the user what is missing.
  std::optional<SplitLine> Read();

  CategoryComboBox* SCategoryCombo;
  CustomAmountField* SWithdrawalField;
  CustomAmountField* SDepositField;
  TextField* SMemoField;
  CustomAmountField* RateField;

 private:
  bool Validate();  // false: the user was told why
  void CheckShowRate();
  void FitMemo();

  int64_t mAccountId;
  bool mNoRate;
  Label* mMemoText;
  std::optional<TransferRate> mRate;
};
