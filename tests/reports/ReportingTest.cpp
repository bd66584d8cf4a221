/*
 * Compares the totals of a report with those of an independent SQL statement over the same
 * records. The test fills a data file with cases at the edges, such as the first and last day of
 * the period, a refund and a foreign currency, and checks the sums for each kind of subtotal. It
 * then narrows the report to what lies behind each key and expects the same sum again.
 */
#include "reports/Reporting.h"

#include "support/DataFile.h"

#include <gtest/gtest.h>

namespace {

using namespace Reporting;

const Choice all{.All = true, .IDs = {}};

// The same sums as one statement, which knows nothing of the program.
void CheckAgainstSQL(Data::Database& database, const Selection& selection) {
  // Indexed by selection.By, so the order has to follow the values of Subtotal. The second goes up
  // one level and falls back to the category itself where there is no parent.
  const char* const keys[] = {"Category.ID", "IFNULL(Category.ParentCategoryID, Category.ID)", "PayeeID"};
  std::map<int64_t, double> expected;
  double income = 0, expenses = 0;
  // Split lines count as rows of their own, with the day, account and payee of their transaction.
  // Amounts are divided by the rate of the account's currency. A category of type 10 says itself
  // whether it is an expense, so a refund lowers the expenses instead of raising the income; for
  // other types the sign decides. DATE cuts off the time, which keeps the evening of the last day
  // in the period.
  database.ForEachSafe(
      QString(
          "SELECT %1, (IFNULL(Deposit, 0) - IFNULL(Withdrawal, 0)) / CASE BaseCurrency WHEN 1 THEN 1 ELSE "
          "Currencies.Rate END, "
          "CASE Category.Type WHEN 10 THEN Category.Expense ELSE IFNULL(Deposit, 0) <= IFNULL(Withdrawal, 0) END "
          "FROM (SELECT AccountID, PayeeID, TransactionDate AS Day, CategoryID, Deposit, Withdrawal FROM Transactions "
          "UNION ALL SELECT AccountID, PayeeID, TransactionDate, Splits.CategoryID, Splits.Deposit, Splits.Withdrawal "
          "FROM Splits JOIN Transactions ON TransactionID = Transactions.ID) "
          "JOIN Accounts AS Category ON CategoryID = Category.ID JOIN Accounts AS Own ON AccountID = Own.ID "
          "JOIN Currencies ON Own.CurrencyID = Currencies.ID "
          "WHERE DATE(Day) BETWEEN ? AND ? AND PayeeID IS NOT NULL AND Own.Type != 6 AND Category.Type != 6")
          .arg(keys[selection.By]),
      {selection.Start().SqlText(), selection.End().SqlText()}, [&](const Row& row) {
        expected[row.Integer(0)] += row.Double(1);
        (row.Integer(2) != 0 ? expenses : income) += row.Double(1);
      });

  const Totals totals = GetTotals(database, selection);
  // The statement adds up doubles, so the two can differ by rounding.
  const double cent = 0.005;
  EXPECT_NEAR(totals.Income.ToDouble(), income, cent);
  EXPECT_NEAR(totals.Expenses.ToDouble(), expenses, cent);
  // Has to come before the loop: expected[key] would quietly create a missing key with 0. With
  // equal sizes, a key that is lacking can't go unnoticed behind one that is too many.
  ASSERT_EQ(totals.Sums.size(), expected.size());
  for (const auto& [key, sum] : totals.Sums) EXPECT_NEAR(sum.ToDouble(), expected[key], cent) << key;
}

}  // namespace

TEST(Reporting, SumsAreThoseOfPlainSQL) {
  DataFile file;
  const auto category = [&](const char* name, int64_t parent) {
    return file.Add("Accounts", {{"Name", name}, {"Type", 10}, {"ParentCategoryID", parent}, {"Expense", 1}});
  };
  // A third level: organic below groceries, which is itself below food. By parent, its sums go to
  // groceries and not to food.
  const int64_t organic = category("Organic", file.Groceries);
  const auto add = [&](const char* day, int64_t account, int64_t to, const char* column, double amount) {
    file.Add("Transactions", {{"TransactionDate", day},
                              {"AccountID", account},
                              {"CategoryID", to},
                              {"PayeeID", file.Mueller},
                              {column, amount}});
  };
  // The first two are inside the period and add up to 13.34; the two of 1000 lie a day outside it
  // and would stand out at once.
  add("2016-03-01", file.Checking, organic, "Withdrawal", 12.34);
  add("2016-03-31 23:59:59", file.Checking, organic, "Withdrawal", 1);
  add("2016-02-29", file.Checking, organic, "Withdrawal", 1000);
  add("2016-04-01", file.Checking, organic, "Withdrawal", 1000);
  add("2016-03-15", file.Checking, file.Groceries, "Deposit", 5);  // a refund
  // Paid in euros, so converted: 33.33 / 0.8 = 41.6625.
  add("2016-03-15", file.Travel, file.DiningOut, "Withdrawal", 33.33);
  // An account can stand in place of a category. It has no expense flag to go by, so the sign
  // decides.
  add("2016-03-15", file.Travel, file.Visa, "Withdrawal", 7.77);
  add("2016-03-15", file.Checking, file.Broker, "Withdrawal", 100);

  Selection march{
      .Periods = {{Date(2016, 3, 1), Date(2016, 3, 31)}}, .Accounts = all, .Payees = all, .Categories = all};
  for (const Subtotal by : {ByCategory, ByParentCategory, ByPayee}) {
    march.By = by;
    CheckAgainstSQL(*file, march);
    // What stands behind each sum adds up to it.
    for (const auto& [key, sum] : GetTotals(*file, march).Sums) {
      const Totals behind = GetTotals(*file, Behind(march, key));
      // Both sides come from the same calculation, so they have to agree exactly, without a
      // tolerance.
      EXPECT_EQ(behind.Income + behind.Expenses, sum) << by << ' ' << key;
    }
  }
}
