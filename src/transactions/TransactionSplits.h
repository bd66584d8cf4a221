// The split lines of a transaction while it is being entered. The split editor changes them when the user accepts its
// lines; the data file changes only when the transaction is recorded.
#pragma once

#include "base/Array.h"
#include "transactions/SplitLine.h"

namespace Data {
class Database;
}

class TransactionSplits {
 public:
  // The owner's column is "TransactionID" or "ReminderID".
  void Load(Data::Database& database, const QString& ownerColumn, int64_t ownerId);
  // Reminders keep no rates: gives each transfer to another currency the present one.
  void ProposeRates(Data::Database& database, int64_t accountId);

  // Opens the split editor. False when the user gave up; then nothing has changed.
  bool Edit(int64_t accountId, Currency total);

  bool IsEmpty() const { return mLines.IsEmpty(); }
  Currency Total() const;  // money coming in less money going out
  bool Changed() const;    // since they were loaded

  // Writes what has changed, as a part of the open transaction. Copied lines become new ones, and the loaded ones stay
  // with their owner.
  void Save(Data::Database& database, int64_t transactionId, bool copy) const;

 private:
  bool IsStored(const SplitLine& line) const;  // as it is now

  Array<SplitLine> mLines;
  std::vector<int64_t> mDeletedItemIDs;
  std::vector<SplitLine> mStored;  // as they were loaded
};
