// The transactions of a QIF file: each account's opening balance, its own, and what those of others move in it.
#pragma once

#include "data/Transactions.h"
#include "exchange/QifRecords.h"

namespace ImportExport {

class QifRegisters {
 public:
  explicit QifRegisters(Data::Database& database);  // reads all transactions

  // The records of an account, the earliest first, with the transfers from others behind its own. To be asked once.
  QByteArray TransactionsOf(int64_t accountId);

 private:
  struct Entry {
    int64_t Group, Place;  // what comes first, and the order within it
    QByteArray Text;
  };
  void Add(int64_t accountId, int64_t group, int64_t place, QifRecords& record);
  void AddOpeningBalance(int64_t accountId, Currency balance);
  void AddOwn(const Data::Transaction& transaction);
  void AddTransfer(const Data::Transaction& transaction, const Data::Line& line);
  void WriteAction(QifRecords& record, const Data::Transaction& transaction);
  bool HoldsInvestments(int64_t accountId);
  QString CategoryText(int64_t id);

  Data::Names mNames;
  std::unordered_map<int64_t, std::vector<Entry>> mEntries;
};

}  // namespace ImportExport
