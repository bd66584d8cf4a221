/*
 * Checks the comparison of a budget with what was really earned and spent in a period. The tests
 * write budgets and transactions into a sample file, build a BudgetComparison over them and
 * compare its rows as text. Small cases pin down the counting of months, the row for unbudgeted
 * expenses and the treatment of transfers. The last test fills the file with generated
 * transactions and works out the same sums by a separate SQL query.
 */
#include "budgets/BudgetComparison.h"

#include <gtest/gtest.h>

#include "support/DataFile.h"

namespace {

struct BudgetComparisonTest : testing::Test {
  DataFile file;
  const Date FirstDay{2016, 3, 1}, LastDay{2016, 3, 31};
};

// Amounts go in without a sign. The comparison gives them one by category: 400 for Groceries comes
// out as -400.00, 2000 for Salary stays positive.
int64_t AddBudget(DataFile& file, double unbudgeted, const std::vector<std::pair<int64_t, double>>& items) {
  const int64_t budget = file.Add("Budgets", {{"Name", "Usual"}, {"UnbudgetedExpenses", unbudgeted}});
  for (const auto& [category, amount] : items)
    file.Add("BudgetItems", {{"BudgetID", budget}, {"CategoryID", category}, {"Amount", amount}});
  return budget;
}

QString Money(Currency amount) {
  return QString::number(amount.ToDouble(), 'f', 2);
}

// "Food:Groceries -400.00 -154.35 38%"
QStringList Rows(const BudgetComparison& budget) {
  QStringList rows;
  for (const auto& row : budget.Rows)
    rows += QStringList{row.Name, Money(row.Budget), Money(row.Actual), QString::number(row.Percent()) + '%'}.join(' ');
  return rows;
}

}  // namespace

TEST(BudgetComparison, CountsTheMonthsOfAPeriod) {
  // A month that has begun counts in full: 15 January to 15 February is one month, and a day more
  // makes two. A period whose end is on or before its start has none.
  const struct {
    Date Start, End;
    int64_t Months;
  } cases[] = {
      {{2016, 1, 1}, {2016, 1, 31}, 1},   {{2015, 7, 1}, {2015, 12, 31}, 6}, {{2016, 1, 1}, {2016, 12, 31}, 12},
      {{2016, 1, 10}, {2016, 1, 20}, 1},  {{2016, 1, 15}, {2016, 2, 14}, 1}, {{2016, 1, 15}, {2016, 2, 15}, 1},
      {{2016, 1, 15}, {2016, 2, 16}, 2},  {{2016, 1, 31}, {2016, 3, 1}, 2},  {{2016, 1, 5}, {2016, 1, 5}, 0},
      {{2015, 12, 15}, {2016, 1, 20}, 2}, {{2016, 3, 9}, {2016, 1, 5}, 0},
  };
  for (const auto& [start, end, months] : cases)
    EXPECT_EQ(BudgetComparison::Months(start, end), months) << start.SqlText() << ' ' << end.SqlText();
}

TEST_F(BudgetComparisonTest, SetsWhatWasSpentBesideThePlan) {
  const int64_t budget =
      AddBudget(file, 500, {{file.Salary, 2000}, {file.Groceries, 400}, {file.Food, 10}, {file.Savings, 320}});
  const BudgetComparison comparison(*file, budget, FirstDay, LastDay);
  // Food has a row of its own at 0.00, so what is spent on Food:Groceries is not added to its
  // parent. Percentages are cut, not rounded: 154.35 of 400 is 38.6 and shows as 38%.
  EXPECT_EQ(Rows(comparison).join('\n'),
            "Food -10.00 0.00 0%\n"
            "Food:Groceries -400.00 -154.35 38%\n"
            "Salary 2000.00 2500.00 125%\n"
            "Savings -320.00 -320.00 100%\n"
            "Unbudgeted Expenses -500.00 -175.50 35%");
  EXPECT_EQ(comparison.Rows.back().Categories, (std::vector<int64_t>{file.Travel, file.DiningOut}));
  EXPECT_EQ(Money(comparison.Income.Actual) + ' ' + Money(comparison.Income.Budget), "2500.00 2000.00");
  // The expenses are the sum of their rows: 154.35 + 320 + 175.50 = 649.85 spent, against 400 + 10
  // + 320 + 500 = 1230 planned.
  EXPECT_EQ(Money(comparison.Expenses.Actual) + ' ' + Money(comparison.Expenses.Budget), "-649.85 -1230.00");

  const int64_t small = AddBudget(file, 0, {{file.Salary, 0.4}});
  EXPECT_EQ(Money(BudgetComparison(*file, small, FirstDay, LastDay).Income.Actual), "2500.00");
  const int64_t free = AddBudget(file, 800, {});
  // January to March is three months, so the plan is 3 * 800 = 2400, and 649.85 of it makes 27%.
  EXPECT_EQ(Rows(BudgetComparison(*file, free, Date(2016, 1, 1), LastDay)),
            QStringList("Unbudgeted Expenses -2400.00 -649.85 27%"))
      << "splits count through their lines only";
  // From a day to the same day is no month, so the plan is 0.00 and the percentage has to be 0
  // instead of a division by zero.
  EXPECT_EQ(Rows(BudgetComparison(*file, small, FirstDay, FirstDay)), QStringList("Salary 0.00 2500.00 0%"));
  EXPECT_FALSE(BudgetComparison(*file, -1, FirstDay, LastDay).Exists());
}

TEST_F(BudgetComparisonTest, WhatGoesToABrokerIsNotSpentButWhatHePaysIs) {
  const auto add = [&](int64_t account, int64_t category, const char* side, double amount) {
    file.Add("Transactions",
             {{"AccountID", account}, {"CategoryID", category}, {"TransactionDate", LastDay}, {side, amount}});
  };
  // The two transfers between Checking and Broker leave the sum alone, whichever account records
  // them. Only the 5 paid out of Broker for Groceries is added: 649.85 + 5 = 654.85.
  add(file.Broker, file.Checking, "Deposit", 500);
  add(file.Checking, file.Broker, "Withdrawal", 100);  // as a reminder records it
  add(file.Broker, file.Groceries, "Withdrawal", 5);
  EXPECT_EQ(Rows(BudgetComparison(*file, AddBudget(file, 800, {}), FirstDay, LastDay)),
            QStringList("Unbudgeted Expenses -800.00 -654.85 81%"));
}

// 2,000 transactions in all accounts and currencies, with every kind of category, some as splits, some with a time.
TEST_F(BudgetComparisonTest, AgreesWithPlainSql) {
  const int64_t budget = AddBudget(file, 100, {{file.Groceries, 50}, {file.Salary, 70}, {file.Savings, 20}});
  // Writes an SQL CASE that picks an ID by remainder: with three IDs and "N", the second is taken
  // for N = 1, 4, 7 and so on.
  const auto pick = [](const std::vector<int64_t>& ids, const QString& by) {
    QString choice = "CASE " + by + " % " + QString::number(ids.size());
    for (size_t i = 0; i < ids.size(); ++i) choice += QString(" WHEN %1 THEN %2").arg(i).arg(ids[i]);
    return choice + " END";
  };
  // 5 and 7 share no factor, so N * 5 still reaches all seven categories.
  const QString category =
      pick({file.Groceries, file.DiningOut, file.Salary, file.Savings, file.Travel, file.Food, 987654}, "(N * 5)");
  const QString numbers = "WITH RECURSIVE Numbers(N) AS (SELECT 1 UNION ALL SELECT N + 1 FROM Numbers WHERE N < 2000) ";
  // Every fourth transaction gets no category, as its CASE has no ELSE; these are the ones that
  // receive splits below. The dates run from 20 February to 9 April, past both ends of March, and
  // carry hours, so a transaction late on 31 March must still count.
  file->SQLExecuteSafe(
      numbers +
      "INSERT INTO Transactions (ID, AccountID, CategoryID, TransactionDate, Withdrawal, Deposit, Rate) "
      "SELECT 1000 + N, " +
      pick({file.Checking, file.Visa, file.Travel}, "N") + ", CASE WHEN N % 4 THEN " + category +
      " END, DATETIME('2016-02-20', (N % 50) || ' days', (N % 24) || ' hours'), "
      "CASE WHEN N % 3 THEN N * 0.37 END, CASE WHEN N % 3 = 0 THEN N * 0.11 END, "
      "CASE WHEN N % 7 = 0 THEN 0.8 END FROM Numbers");
  // N - N % 4 gathers the splits on those transactions: N = 4 to 7 all belong to 1004.
  file->SQLExecuteSafe(numbers +
                       "INSERT INTO Splits (TransactionID, CategoryID, Withdrawal) SELECT 1000 + N - N % 4, " +
                       category + ", N * 0.13 FROM Numbers");

  const BudgetComparison comparison(*file, budget, FirstDay, LastDay);
  // Moved leaves out the Rate of the transactions, so the query converts by the rate from the
  // joined tables. Transactions without a category match neither "=" nor "NOT IN", so split ones
  // count through their splits alone.
  const auto sum = [&](const QString& condition) {
    return Money(
        file->SQLSelectSafe(
                "SELECT SUM((COALESCE(Moved.Deposit, 0) - COALESCE(Moved.Withdrawal, 0)) / "
                "CASE WHEN BaseCurrency THEN 1.0 ELSE Rate END) FROM (SELECT AccountID, CategoryID, "
                "TransactionDate, Withdrawal, Deposit FROM Transactions UNION ALL SELECT AccountID, "
                "Splits.CategoryID, TransactionDate, Splits.Withdrawal, Splits.Deposit FROM Splits JOIN "
                "Transactions ON TransactionID = Transactions.ID) Moved JOIN Accounts ON AccountID = "
                "Accounts.ID JOIN Currencies ON CurrencyID = Currencies.ID WHERE DATE(TransactionDate) BETWEEN "
                "'2016-03-01' AND '2016-03-31' AND CategoryID " +
                condition)
            ->FieldAt(0)
            .Money());
  };
  ASSERT_EQ(comparison.Rows.size(), 4U);
  // The order has to be that of the rows, which are sorted by name: Food:Groceries, Salary,
  // Savings.
  const int64_t budgeted[] = {file.Groceries, file.Salary, file.Savings};
  for (size_t i = 0; i < 3; ++i) EXPECT_EQ(Money(comparison.Rows[i].Actual), sum("= " + QString::number(budgeted[i])));
  EXPECT_EQ(Money(comparison.Rows[3].Actual),
            sum(QString("NOT IN (%1, %2, %3)").arg(budgeted[0]).arg(budgeted[1]).arg(budgeted[2])));
}
