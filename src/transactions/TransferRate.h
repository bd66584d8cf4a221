// The exchange rate of a transfer, in a field that shows only while the two accounts keep different currencies. It
// proposes the present rate. What the user types in its place, and the rate of a stored transfer, belong to the pair of
// currencies: another pair has its own, and coming back to the first one brings its rate back.
//
// An account can change its currency after the transfer was made. The rate of then still counts, so it is shown and can
// be corrected, also where none is needed any more.
#pragma once

#include "controls/Captions.h"
#include "controls/CustomAmountField.h"

class TransferRate {
 public:
  TransferRate(CustomAmountField& field, ColonLabel& label);

  // The category may be a category or none: then no rate is needed.
  void ShowFor(int64_t accountId, int64_t categoryId);
  void ShowStored(int64_t accountId, int64_t categoryId, double rate);  // without one it counts as 1
  void Hide();
  void Clear();  // hides it and forgets all rates
  bool Visible() const { return mField.Visible(); }

  // Units of the other currency for one of the account's own; 0 while hidden and while the field has no such number.
  double Rate() const;
  // Before saving: an empty field or 0 gets the proposed rate. False, after telling the user, when it says no rate.
  bool Complete();

 private:
  struct Pair {
    QString OwnCode, OtherCode;
    bool IsUnrated = false;  // the stored transfer, made when it needed no rate
    friend std::weak_ordering operator<=>(const Pair&, const Pair&) = default;
  };
  void Show(const Pair& pair);
  QString Proposal() const;

  CustomAmountField& mField;
  ColonLabel& mLabel;
  Pair mPair;                           // on show, or the last one
  std::map<Pair, QString> mTexts;       // of the other pairs
  std::pair<int64_t, int64_t> mStored;  // the accounts of the stored transfer
  std::optional<double> mStoredRate;
};
