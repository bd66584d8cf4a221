#include "data/Balances.h"

#include "support/DataFile.h"

#include <gtest/gtest.h>

TEST(Balances, OfEveryAccountInOnePassAndAlone) {
  DataFile file;
  const std::map<int64_t, Currency> expected = {
      {file.Checking, 2895.65}, {file.Savings, 5320}, {file.Visa, -45.5}, {file.Travel, 80}, {file.Broker, 1495}};
  EXPECT_EQ(Data::GetAllAccountBalances(*file), expected);
  for (const auto& [account, balance] : expected) EXPECT_EQ(file->GetAccountBalance(account), balance);
  EXPECT_EQ(file->GetAccountBalance(file.Salary), Currency(0));
}

TEST(Balances, CountWhatMovesMoney) {
  DataFile file;
  const auto transfer = [&](const char* column, const Variant& rate) {
    return DataFile::Columns{{"AccountID", file.Visa}, {"CategoryID", file.Savings}, {column, 100}, {"Rate", rate}};
  };
  const auto toTravel = [&](double amount, double rate) {
    return DataFile::Columns{
        {"AccountID", file.Visa}, {"CategoryID", file.Travel}, {"Withdrawal", amount}, {"Rate", rate}};
  };
  const auto investment = [&](const Variant& category, const Variant& action) {
    return DataFile::Columns{{"AccountID", file.Broker},
                             {"CategoryID", category},
                             {"InvestmentTransaction", !action.IsNone()},
                             {"InvestmentAction", action},
                             {"Deposit", 10}};
  };
  const struct {
    const char* What;
    int64_t Account;
    QString Table;
    DataFile::Columns Row;
    double Change;
  } cases[] = {
      {"transfer from elsewhere", file.Savings, "Transactions", transfer("Withdrawal", nullptr), 100},
      {"with a rate", file.Savings, "Transactions", transfer("Withdrawal", 1.25), 125},
      {"the other way", file.Savings, "Transactions", transfer("Deposit", 1.25), -125},
      {"both amounts", file.Visa, "Transactions", {{"AccountID", file.Visa}, {"Withdrawal", 30}, {"Deposit", 50}}, 20},
      {"no amount", file.Visa, "Transactions", {{"AccountID", file.Visa}}, 0},
      {"line of a split",
       file.Savings,
       "Splits",
       {{"TransactionID", file.Weekend}, {"CategoryID", file.Savings}, {"Deposit", 8}, {"Rate", 0.5}},
       -4},
      {"line of a reminder",
       file.Savings,
       "Splits",
       {{"ReminderID", 1}, {"CategoryID", file.Savings}, {"Withdrawal", 5}},
       0},
      {"as the bank books it", file.Travel, "Transactions", toTravel(33.33, 0.8123), 27.07},
      {"half a cent", file.Travel, "Transactions", toTravel(100, 1.04325), 104.33},
      {"cash into an investment account", file.Broker, "Transactions", investment(nullptr, nullptr), 10},
      {"with a category", file.Broker, "Transactions", investment(file.Salary, nullptr), 10},
      {"from another account", file.Broker, "Transactions", investment(file.Savings, nullptr), 10},
      {"shares in", file.Broker, "Transactions", investment(nullptr, 10), 0},
      {"reinvested", file.Broker, "Transactions", investment(nullptr, 3), 0},
      {"deposit from the bank", file.Broker, "Transactions", investment(file.Checking, 7), 10},
      {"which the bank pays", file.Checking, "Transactions", investment(file.Checking, 7), -10},
      {"sale paid to the bank", file.Broker, "Transactions", investment(file.Checking, 1), 0},
  };
  for (const auto& [what, account, table, row, change] : cases) {
    const Currency before = file->GetAccountBalance(account);
    const int64_t id = file.Add(table, row);
    EXPECT_EQ((file->GetAccountBalance(account) - before).ToDouble(), change) << what;
    EXPECT_EQ(Data::GetAllAccountBalances(*file).at(account), file->GetAccountBalance(account)) << what;
    file->SQLExecuteSafe("DELETE FROM " + table + " WHERE ID = ?", {id});
  }
}

TEST(Balances, UpToADayAndOfClearedEntries) {
  DataFile file;
  const auto balance = [&](int64_t account, int64_t day) {
    return file->GetAccountBalance(account, false, Date(2016, 3, day)).ToDouble();
  };
  EXPECT_EQ(balance(file.Checking, 1), 3500);
  EXPECT_EQ(balance(file.Savings, 4), 5000);
  EXPECT_EQ(balance(file.Savings, 5), 5020);  // the line of a split has the day of its transaction
  EXPECT_EQ(balance(file.Savings, 7), 5320);
  // Before a day, and without what the account was opened with; transfers in their first currency.
  EXPECT_EQ(file->GetPreviousBalance(file.Checking, Date(2016, 3, 2), false), Currency(2500));
  EXPECT_EQ(file->GetPreviousBalance(file.Savings, Date(2016, 3, 7), false), Currency(20));
  EXPECT_EQ(file->GetPreviousBalance(file.Travel, Date(2016, 3, 10), false), Currency(100));

  EXPECT_EQ(file->GetAccountBalance(file.Checking, true), Currency(3415.65));
  EXPECT_EQ(file->GetAccountBalance(file.Savings, true), Currency(5000));
  // A transfer is cleared at each of its ends.
  file->SetTransactionStatus(QString::number(file.ToSavings), file.Checking, 2);
  EXPECT_EQ(file->GetAccountBalance(file.Checking, true), Currency(3115.65));
  EXPECT_EQ(file->GetAccountBalance(file.Savings, true), Currency(5000));
  file->SetTransactionStatus(QString::number(file.ToSavings), file.Savings, 1);
  EXPECT_EQ(file->GetAccountBalance(file.Savings, true), Currency(5300));
}
