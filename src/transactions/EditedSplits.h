// The split lines of a transaction or a reminder while its entry is open. The split editor changes them when the user
// accepts its lines; the data file changes only when the entry is saved.
//
//   EditedSplits splits(EditedSplits::Reminder);
//   splits.Load(reminderId);
//   if (splits.Edit(accountId, total)) splits.Show(*CategoryCombo, *DebitField, *CreditField, accountId);
//   splits.Save(database, reminderId, accountId);  // under the Change that writes the reminder
//
// Transfers of a transaction have rates, those of a reminder get theirs when it is recorded. The user may choose
// another source account at any time: what he saves has the rates and decimals of the account that is given then.
#pragma once

#include "transactions/SplitLine.h"

class ComboBox;
class Control;
class CustomAmountField;
namespace Data {
class Database;
}

class EditedSplits {
 public:
  enum Owner { Transaction, Reminder };
  explicit EditedSplits(Owner owner) : mOwner(owner) {}

  void Load(int64_t ownerId);               // its stored lines
  void Copy(Owner owner, int64_t ownerId);  // new lines like those of another one

  // Opens the split editor. False when the user gave up; then nothing has changed.
  bool Edit(int64_t accountId, Currency total);

  // The category reads "Split" and the amount is the total, until the last line is gone: only the split editor changes
  // them.
  void Show(ComboBox& category, CustomAmountField& debit, CustomAmountField& credit, int64_t accountId) const;
  static bool IsSplit(const ComboBox& category);

  Currency Total(int64_t accountId) const;  // money coming in less money going out
  bool Changed() const;                     // since they were loaded
  // Whether they can be saved. If not, the user is told why and led to the button that opens the editor.
  bool Validate(Control& button, int64_t accountId) const;

  // Writes what has changed, as a part of the open transaction.
  void Save(Data::Database& database, int64_t ownerId, int64_t accountId);

 private:
  void Read(Owner owner, int64_t ownerId);
  std::vector<SplitLine> LinesFor(int64_t accountId) const;
  bool IsStored(const SplitLine& line) const;  // as it is now

  const Owner mOwner;
  int64_t mAccountID = -1;  // whose rates the lines have; -1: they have none yet
  std::vector<SplitLine> mLines;
  std::vector<int64_t> mDeletedItemIDs;
  int64_t mStoredAccountID = -1;
  std::vector<SplitLine> mStored;  // as they were loaded
};
