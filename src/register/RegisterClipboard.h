// The transactions that were copied or cut in a register, with their split lines, as they were at that moment. They can
// be pasted into any account of the same file, as often as the user likes.
//
// What moves is the end that the register showed. A transfer from Checking to Savings that was copied in Savings and is
// pasted into Travel goes from Checking to Travel; copied in Checking, it goes from Travel to Savings.
#pragma once

#include "data/Transactions.h"

class RegisterClipboard {
 public:
  // Replaces what it held with these transactions of an account's register.
  void Copy(Data::Database& database, int64_t accountId, const std::vector<int64_t>& transactionIds);
  void OriginalsDeleted();  // so they were cut
  bool IsEmpty() const { return mEntries.empty(); }
  void Clear() { mEntries.clear(); }
  struct Result {
    std::set<int64_t> Pasted;  // the new transactions
    // Those that don't fit there, in words: transfers from or to that very account, investments among other
    // transactions or the other way round, and what names an account or a security that was deleted since.
    QStringList Left;
  };
  // As new transactions of the account, on one day or (none) each on its own.
  Result Paste(Data::Database& database, int64_t accountId, const Date& date);

 private:
  struct Entry {
    Data::Transaction Transaction;
    QString Text;
    bool IsCut = false;  // and not pasted yet
  };
  bool Arrived(const Data::Transaction& transaction) const;  // from another account
  QString TextOf(const Data::Transaction& transaction, Data::Names& names) const;
  bool Fits(const Data::Transaction& transaction, int64_t accountId, Data::Names& names) const;
  Data::Transaction Moved(const Entry& entry, int64_t accountId, Data::Names& names) const;

  int64_t mAccountID = -1, mCurrencyID = 0;  // of the register
  std::vector<Entry> mEntries;
};
