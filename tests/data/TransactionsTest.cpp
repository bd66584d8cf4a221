/*
 * Checks how stored rows are turned into transactions with lines. Two tests add up the
 * transactions of a whole file and compare the sums with Data::GetAllAccountBalances. The others
 * read known rows of DataFile, mostly through Read, and look at the filter limits, the lines of
 * plain and split entries, share counts and the transactions that reminders plan.
 */
#include "data/Transactions.h"

#include "data/Balances.h"
#include "support/DataFile.h"

#include <gtest/gtest.h>

namespace {

// Copies each transaction out of the callback, so that a test can look at them after the walk is
// over. Callers that want a single one use at(0), which throws when nothing was found.
std::vector<Data::Transaction> Read(const DataFile& file, const Data::TransactionFilter& filter = {}) {
  std::vector<Data::Transaction> found;
  Data::ForEachTransaction(*file, filter, [&](const Data::Transaction& each) { found.push_back(each); });
  return found;
}

// Starts from each InitialBalance, adds Cash to the account of a transaction and adds what arrives
// by each line to the line's CategoryID. This works because a transfer names the other account as
// its category.
void CheckThatTransactionsMakeTheBalances(Data::Database& database) {
  Data::Balances sums;
  database.ForEachSafe("SELECT ID, InitialBalance FROM Accounts", {},
                       [&](const Row& row) { sums[row.Integer(0)] = row.Money(1); });
  Data::ForEachTransaction(database, {}, [&](const Data::Transaction& transaction) {
    sums[transaction.AccountID] += transaction.Cash;
    for (const Data::Line& line : transaction.Lines) sums[line.CategoryID] += line.Arriving();
  });
  // Only the accounts returned here are compared, so what was summed under an ID without an
  // account does no harm, while the other side of such a transaction still counts.
  for (const auto& [account, balance] : Data::GetAllAccountBalances(database))
    EXPECT_EQ(sums[account], balance) << database.GenerateAccountName(account, true).toStdString();
}

}  // namespace

TEST(Transactions, MakeTheBalancesOfTheDemoFile) {
  const auto demo = Make<Data::Database>();
  demo->DatabaseFile = FolderItem::ProgramFolder().Child("Tallywicke 2016 Resources").Child("Demo Database.qmd");
  ASSERT_TRUE(demo->Connect());
  CheckThatTransactionsMakeTheBalances(*demo);
}

TEST(Transactions, MakeTheBalancesOfAnOddFile) {
  DataFile file;
  const int64_t gone = 9999;
  const auto investment = [&](DataFile::Columns row) {
    row.insert(row.end(), {{"AccountID", file.Broker}, {"InvestmentTransaction", true}});
    return row;
  };
  // Both ways of reckoning must agree on odd rows too: one with no columns, IDs that lead nowhere,
  // 30 out and 50 in at once, and 33.33 * 0.8123 = 27.073959, which has to be rounded alike.
  const DataFile::Columns rows[] = {
      {},
      {{"AccountID", gone}, {"CategoryID", file.Savings}, {"Withdrawal", 40}},
      {{"AccountID", file.Visa}, {"CategoryID", gone}, {"PayeeID", gone}, {"Withdrawal", 7}},
      {{"AccountID", file.Visa}, {"Withdrawal", 30}, {"Deposit", 50}},
      {{"AccountID", file.Visa}, {"CategoryID", file.Travel}, {"Deposit", 10}, {"Rate", 0.8}},
      {{"AccountID", file.Visa}, {"CategoryID", file.Travel}, {"Withdrawal", 33.33}, {"Rate", 0.8123}},
      investment({{"CategoryID", file.Checking}, {"Deposit", 500}, {"InvestmentAction", 0}}),
      investment({{"CategoryID", file.Checking}, {"Withdrawal", 90}, {"InvestmentAction", 6}}),
      investment({{"Withdrawal", 60}, {"InvestmentAction", 10}}),
      {{"AccountID", file.Broker}, {"CategoryID", file.Groceries}, {"Withdrawal", 30}},
      {{"AccountID", file.Broker}, {"CategoryID", file.Savings}, {"Withdrawal", 40}},
  };
  for (const DataFile::Columns& row : rows) file.Add("Transactions", row);
  file.Add("Splits", {{"TransactionID", file.Weekend}, {"CategoryID", file.Travel}, {"Deposit", 8}, {"Rate", 0.5}});
  file.Add("Splits", {{"TransactionID", gone}, {"CategoryID", file.Savings}, {"Withdrawal", 5}});
  // The ReminderID here equals a transaction's ID, so a search that mixes up the two columns would
  // wrongly add this line to Weekend.
  file.Add("Splits", {{"ReminderID", file.Weekend}, {"CategoryID", file.Savings}, {"Withdrawal", 5}});
  CheckThatTransactionsMakeTheBalances(*file);
}

// Reports and charts put them into periods by their days.
TEST(Transactions, LieWithinTheLimitsAskedFor) {
  DataFile file;
  // The written day counts, not the moment in UTC: 23:00-05:00 on 31 March would be 1 April in
  // UTC, and 01:00+05:00 on 1 May would be 30 April, yet both stay out. So does the bare number
  // from julianday, while 23:00 on the last day is in.
  file->SQLExecuteSafe("UPDATE Transactions SET TransactionDate = '2016-03-31 23:00:00-05:00' WHERE ID = ?",
                       {file.Pay});
  file->SQLExecuteSafe("UPDATE Transactions SET TransactionDate = julianday('2016-04-05') WHERE ID = ?",
                       {file.Shopping});
  file->SQLExecuteSafe("UPDATE Transactions SET TransactionDate = '2016-05-01 01:00:00+05:00' WHERE ID = ?",
                       {file.Dinner});
  file->SQLExecuteSafe("UPDATE Transactions SET TransactionDate = '2016-04-30 23:00:00' WHERE ID = ?", {file.ToTravel});
  const auto april = Read(file, {.Start = Date(2016, 4, 1), .End = Date(2016, 4, 30)});
  ASSERT_EQ(april.size(), 1u);
  EXPECT_EQ(april[0].ID, file.ToTravel);
}

TEST(Transactions, ConsistOfLines) {
  DataFile file;
  const Data::Transaction plain = Read(file, {.ID = file.Shopping}).at(0);
  EXPECT_FALSE(plain.IsSplit());
  // An entry without splits still gets one line with its own category, so callers can go through
  // Lines in both cases.
  ASSERT_EQ(plain.Lines.size(), 1u);
  EXPECT_EQ(plain.Lines[0].CategoryID, file.Groceries);
  EXPECT_EQ(plain.Lines[0].Amount, Currency(-84.35));
  EXPECT_EQ(plain.Day, Date(2016, 3, 2));
  EXPECT_EQ(plain.Number, "105");

  const Data::Transaction split = Read(file, {.ID = file.Weekend}).at(0);
  EXPECT_TRUE(split.IsSplit());
  EXPECT_EQ(split.Amount, Currency(-120));
  EXPECT_EQ(split.CategoryID, 0);
  // The pattern works like LIKE in SQL: case is ignored, _ stands for one character, and the whole
  // memo has to match, so "visit" without % fails.
  EXPECT_TRUE(split.HasMemoLike("%LY vis_t%"));
  EXPECT_FALSE(split.HasMemoLike("visit"));
  ASSERT_EQ(split.Lines.size(), 3u);
  EXPECT_EQ(split.Lines[1].CategoryID, file.DiningOut);
  EXPECT_EQ(split.Lines[1].Amount, Currency(-30));
  EXPECT_EQ(split.Lines[1].Arriving(), Currency(0));
  EXPECT_EQ(split.Lines[2].Arriving(), Currency(20));

  EXPECT_EQ(Read(file, {.ID = file.ToTravel}).at(0).Lines[0].Arriving(), Currency(80));
}

TEST(Transactions, OfAPeriodAndOfAnAccount) {
  DataFile file;
  const auto ids = [&](const Data::TransactionFilter& filter) {
    std::vector<int64_t> found;
    for (const Data::Transaction& each : Read(file, filter)) found.push_back(each.ID);
    return found;
  };
  using IDs = std::vector<int64_t>;
  // This is a second before midnight, so the next check shows that End takes in its whole day.
  file->SQLExecuteSafe("UPDATE Transactions SET TransactionDate = '2016-03-07 23:59:59' WHERE ID = ?",
                       {file.ToSavings});
  EXPECT_EQ(ids({.Start = Date(2016, 3, 5), .End = Date(2016, 3, 7)}), (IDs{file.Weekend, file.ToSavings}));
  EXPECT_EQ(ids({.End = Date(2016, 3, 1)}), IDs{file.Pay});
  EXPECT_EQ(ids({.AccountID = file.Savings}), (IDs{file.Weekend, file.ToSavings}));
  // The limits combine: Weekend falls on 5 March and drops out here although it matches the
  // account.
  EXPECT_EQ(ids({.Start = Date(2016, 3, 6), .AccountID = file.Savings}), IDs{file.ToSavings});
  EXPECT_EQ(ids({.AccountID = file.Visa}), IDs{file.Dinner});
  EXPECT_EQ(ids({.ID = 9999}), IDs());
}

// Bought for 505 from the account's own cash, sold for 240 that a bank account gets.
TEST(Transactions, TellTheSharesThatMoveAndTheirCost) {
  DataFile file;
  file.Add("Transactions", {{"AccountID", file.Broker},
                            {"CategoryID", file.Checking},
                            {"Withdrawal", 240},
                            {"InvestmentID", file.Acme},
                            {"InvestmentAction", 1},
                            {"InvestmentQuantity", 4}});
  file.Add("Transactions", {{"AccountID", file.Broker},
                            {"Deposit", 12},
                            {"InvestmentID", file.Acme},
                            {"InvestmentAction", 2},
                            {"InvestmentQuantity", 1}});
  // The row with action 2 must leave the cost alone: 505 - 240 = 265, with no trace of its 12.
  double shares = 0;
  Currency cost;
  for (const Data::Transaction& each : Read(file)) {
    if (each.InvestmentID != file.Acme) continue;
    shares += each.Shares();
    cost += each.SharesCost();
  }
  EXPECT_EQ(shares, 6);
  EXPECT_EQ(cost, Currency(265));
}

TEST(Transactions, PlannedByReminders) {
  DataFile file;
  // Without TransactionReminder it plans no transaction, which is why only one is found below.
  file.Add("Reminders", {{"Description", "A note"}, {"ReminderDate", Date(2016, 4, 1)}});
  const int64_t rent = file.Add("Reminders", {{"TransactionReminder", true},
                                              {"ReminderDate", Date(2016, 4, 1)},
                                              {"Repeat", "1,2"},
                                              {"EndDate", Date(2016, 12, 1)},
                                              {"AccountID", file.Checking},
                                              {"Withdrawal", 100}});
  for (const double amount : {75, 25})
    file.Add("Splits", {{"ReminderID", rent}, {"CategoryID", file.Savings}, {"Withdrawal", amount}});
  std::vector<Data::PlannedTransaction> planned;
  Data::ForEachPlannedTransaction(*file, [&](const Data::PlannedTransaction& each) { planned.push_back(each); });
  ASSERT_EQ(planned.size(), 1u);
  EXPECT_EQ(planned[0].ID, rent);
  // A repeating reminder is handed over once, not once per occurrence, so the later dates have to
  // be worked out from Day, Repeat and LastDay.
  EXPECT_EQ(planned[0].Repeat.After(planned[0].Day), Date(2016, 5, 1));
  EXPECT_EQ(planned[0].LastDay, Date(2016, 12, 1));
  ASSERT_EQ(planned[0].Lines.size(), 2u);
  EXPECT_EQ(planned[0].Lines[0].Arriving(), Currency(75));
}
