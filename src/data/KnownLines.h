// Which lines of a bank's statement or table an account has already, since the periods of two files overlap. A line is
// known by the bank's name for it, which the transaction keeps as FiTId. Banks don't always keep to their names, so the
// day or the amount has to agree too.
//
//   Data::KnownLines known(database, checking, run);
//   for (const Data::Transaction& line : statement) known.Expect(line);
//   for (const Data::Transaction& line : statement)
//     if (!known.Take(line)) Data::AddTransaction(database, line);
//
// What the account has without such a name is found afterwards, by Data::FindDuplicates.
#pragma once

#include "data/ImportRun.h"
#include "data/Transactions.h"

namespace Data {

// What two transactions have in common that can be the same one: the money, or the shares where no money moves, since
// the bank and the user value those differently.
struct Movement {
  explicit Movement(Currency amount) : Units(amount.Units()) {}
  explicit Movement(const Transaction& transaction);  // in its own account

  enum { Money, MoneyForShares, Shares } What = Money;
  int64_t Units = 0;  // ten-thousandths

  auto operator<=>(const Movement&) const = default;
};

class KnownLines {
 public:
  KnownLines(Database& database, int64_t accountId, ImportRun& run);
  bool IsNewAccount() const { return mIsNewAccount; }  // without any transaction

  // All lines of a statement come first. A name that several share, as a payment and its fee do, or all lines of some
  // banks, tells little: then day and amount both have to agree. So it does where the bank numbers the lines of a day
  // anew while it goes on: what the account has under this name stands in the statement under another one.
  void Expect(const Transaction& line);
  // Whether the account has the line, or this is its second copy in the same file.
  bool Take(const Transaction& line);
  // Whether it is the end of a transfer that another account has recorded, cleared here, at most three days away. Those
  // have no room for the bank's name. Each stands for one line.
  bool TakeTransfer(const Transaction& line);

 private:
  struct Stored {
    int64_t ID;
    Date Day;
    Movement Moved;
    QString Number;
  };
  struct Name {
    std::vector<Stored> Rows;
    std::multiset<Date> Expected;
    std::set<Movement> Taken;
  };
  ImportRun& mRun;
  bool mIsNewAccount = true;
  std::unordered_map<QString, Name> mNames;
  std::set<std::pair<int64_t, Movement>> mRenamed;  // by day: expected lines that can only have another name here
  std::multimap<Currency, Stored> mTransfers;
};

// Lines of a table have no name by the bank. They get one of what they say, and of how many such came before, as one
// pays twice for the same ticket.
class TableNames {
 public:
  QString Next(const Date& day, Currency amount, const QString& payee, const QString& memo);
  static bool Has(const QString& name);  // whether it is such a name

 private:
  std::unordered_map<QString, int> mCounts;
};

}  // namespace Data
