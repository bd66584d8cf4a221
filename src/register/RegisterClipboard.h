// The transactions that were copied or cut in a register, with their split lines, as they were at that moment. They can
// be pasted into any account of the same file, as often as the user likes.
#pragma once

#include "data/Database.h"

class RegisterClipboard {
 public:
  // Replaces what it held.
  void Copy(Data::Database& database, const std::vector<int64_t>& transactionIds);
  bool IsEmpty() const { return mEntries.empty(); }
  void Clear() { mEntries.clear(); }
  // As new transactions of the account, on one day or (none) each on its own. Left out is what doesn't fit there:
  // transfers from or to that very account, and investments among other transactions or the other way round.
  void Paste(Data::Database& database, int64_t accountId, const Date& date) const;

 private:
  struct Entry {
    DatabaseRecord Transaction;
    std::vector<DatabaseRecord> Lines;
  };
  static bool Fits(const Entry& entry, int64_t accountId, bool investments);

  std::vector<Entry> mEntries;
};
