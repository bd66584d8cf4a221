// The exchange rate of a transfer, in a field that shows only while the two accounts keep different currencies. It
// proposes the present rate. What the user types in its place stays while the pair of currencies does.
#pragma once

#include "controls/Captions.h"
#include "framework/TextField.h"

class TransferRate {
 public:
  TransferRate(TextField& field, ColonLabel& label) : mField(field), mLabel(label) {}

  // The category may be a category or none: then no rate is needed.
  void ShowFor(int64_t accountId, int64_t categoryId);
  void Show(const QString& ownCode, const QString& otherCode);
  void Hide();
  bool Visible() const { return mField.Visible(); }

  // Units of the other currency for one of the account's own; 0 while hidden. Without a number in the field it is the
  // rate that was proposed.
  double Rate() const;
  void SetRate(double rate);  // the stored one

 private:
  double Proposal() const;

  TextField& mField;
  ColonLabel& mLabel;
  QString mOwnCode, mOtherCode;
};
