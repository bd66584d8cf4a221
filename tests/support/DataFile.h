// A small data file, open as App().MainDatabase like a user's own: one line in a test.
//
//   DataFile file;
//   EXPECT_EQ(file->GetAccountBalance(file.Checking), Currency(2895.65));
//
// It lies in a folder of its own, which goes with the object, and holds accounts in two currencies, a few categories,
// payees and transactions: among them a split with a transfer, a transfer, and one into the foreign account.
#pragma once

#include "data/Database.h"

#include <QTemporaryDir>

class DataFile {
  QTemporaryDir mFolder;

 public:
  explicit DataFile(const QString& name = "Household.qmd");
  ~DataFile();
  DataFile(const DataFile&) = delete;
  DataFile& operator=(const DataFile&) = delete;

  Data::Database* operator->() const { return &**this; }
  Data::Database& operator*() const;

  using Columns = std::vector<std::pair<QString, Variant>>;
  int64_t Add(const QString& table, const Columns& row);  // one more row; its identifier

  // What a user's save, quit and next start do: afterwards only what is in his file counts.
  void SaveAndReopen();

  FolderItem Folder;
  FolderItem File;  // the user's file, behind the working copy

  int64_t Dollar, Euro;  // currencies: the base, and one of which 0.8 make a dollar

  // Accounts, and their balances with everything entered
  int64_t Checking;  // "Checking", number 1234: opened with 1000, now 2895.65
  int64_t Savings;   // opened with 5000, now 5320
  int64_t Visa;      // credit card, now -45.50
  int64_t Travel;    // cash in euros, now 80
  int64_t Broker;    // investments: opened with 2000, now 1495

  int64_t Food, Groceries, DiningOut, Salary;  // categories: the second and third belong to the first
  int64_t Grocer, Mueller, Employer;           // payees "Green Grocer", "Müller", "Acme Works"
  int64_t Acme;                                // security "Acme Inc", symbol ACME

  // Transactions, in March 2016
  int64_t Pay;        // 1st: 2500 into Checking, salary, reconciled
  int64_t Shopping;   // 2nd: 84.35 from Checking, groceries, cleared, number 105
  int64_t Weekend;    // 5th: 120 from Checking in three lines: groceries 70, dining out 30, to Savings 20
  int64_t ToSavings;  // 7th: 300 from Checking to Savings
  int64_t ToTravel;   // 9th: 100 from Checking to Travel, where 80 euros arrive
  int64_t Dinner;     // 10th: 45.50 from Visa, dining out
  int64_t Shares;     // 11th: 10 shares of Acme for 50 each and a fee of 5

 private:
  void Fill(Data::Database& database);
};
