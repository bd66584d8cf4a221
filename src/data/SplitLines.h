// The lines of split transactions, read once for whoever walks many transactions.
//
//   const Data::SplitLines lines(*App().MainDatabase);
//   for (const Data::SplitLine& line : lines.Of(transaction)) ...
#pragma once

#include "data/Database.h"

namespace Data {

struct SplitLine {
  int64_t ID = 0;
  int64_t CategoryID = 0;            // a category, or the account that the line transfers to
  std::optional<double> Withdrawal;  // one of the two
  std::optional<double> Deposit;
  QString Memo;
  double Rate = 1;
  int64_t Status = 0;  // in the account that the line transfers to
};

class SplitLines {
 public:
  explicit SplitLines(Database& database);
  SplitLines(Database& database, int64_t transactionId);  // of this transaction alone

  const std::vector<SplitLine>& Of(int64_t transactionId) const;  // in their order; empty for a plain transaction

 private:
  void Read(Database& database, const QString& condition, const Values& values);
  std::unordered_map<int64_t, std::vector<SplitLine>> lines_;
};

}  // namespace Data
