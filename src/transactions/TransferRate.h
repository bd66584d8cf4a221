// The exchange rate of a transfer, in a field that shows only while the two accounts keep different currencies. It
// proposes the present rate. What the user types in its place stays while the pair of currencies does.
//
// An account can change its currency after the transfer was made. The rate of then still counts, so it is shown and can
// be corrected, also where none is needed any more.
#pragma once

#include "controls/Captions.h"
#include "framework/TextField.h"

class TransferRate {
 public:
  TransferRate(TextField& field, ColonLabel& label) : mField(field), mLabel(label) {}

  // The category may be a category or none: then no rate is needed.
  void ShowFor(int64_t accountId, int64_t categoryId);
  void ShowStored(int64_t accountId, int64_t categoryId, double rate);  // without one it counts as 1
  void Show(const QString& ownCode, const QString& otherCode);
  void Hide();
  bool Visible() const { return mField.Visible(); }

  // Units of the other currency for one of the account's own; 0 while hidden. Without a number in the field it is the
  // rate that was proposed.
  double Rate() const;
  void SetRate(double rate);

 private:
  double Proposal() const;

  TextField& mField;
  ColonLabel& mLabel;
  QString mOwnCode, mOtherCode;
  std::pair<int64_t, int64_t> mStored;  // the accounts of the stored transfer
  double mStoredRate = 0;
};
