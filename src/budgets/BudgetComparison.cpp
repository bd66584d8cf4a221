/*
 * Adds up the transactions of a period by category and sets them against the monthly amounts of a
 * budget. Categories with a budgeted amount become rows and are taken out of the map; the expenses
 * left in it share one last row. The sums are then built from the finished rows.
 */
#include "budgets/BudgetComparison.h"

#include "base/Text.h"
#include "reports/Reporting.h"

int64_t BudgetComparison::Row::Percent() const {
  // The quotient is a Currency in ten-thousandths: -450 of -600 gives 0.75, which is 7500 units
  // and so 75 percent. Fractions are cut off.
  return Budget == 0 ? 0 : (Actual / Budget.ToDouble()).Units() / 100;
}

int64_t BudgetComparison::Months(const Date& start, const Date& end) {
  const int64_t begun = 12 * (end.Year() - start.Year()) + end.Month() - start.Month() + 1;
  return std::max<int64_t>(begun - (start.Day() >= end.Day() ? 1 : 0), 0);
}

BudgetComparison::BudgetComparison(Data::Database& database, int64_t budgetId, const Date& start, const Date& end) {
  const auto budget = database.SQLSelectSafe("SELECT UnbudgetedExpenses FROM Budgets WHERE ID = ?", {budgetId});
  mExists = !budget->AtEnd();
  if (!mExists) return;

  Data::Names names(database);
  std::map<int64_t, Currency> moved;  // by category
  Data::ForEachTransaction(database, {.Start = start, .End = end}, [&](const Data::Transaction& transaction) {
    const double rate = names.GetCorrectRate(transaction.AccountID);
    for (const Data::Line& line : transaction.Lines)
      if (Reporting::CountsInBudget(transaction, line, names)) moved[line.CategoryID] += line.Amount / rate;
  });
  moved.erase(0);  // investments, and what a reminder has recorded without a category

  // A category that has two amounts has the later one, as in the editor.
  const int64_t months = Months(start, end);
  std::map<int64_t, Currency> monthly;
  database.ForEachSafe("SELECT CategoryID, Amount FROM BudgetItems WHERE BudgetID = ? ORDER BY ID", {budgetId},
                       [&](const ::Row& item) { monthly[item.Integer(0)] = item.Money(1); });
  for (const auto& [category, amount] : monthly) {
    const bool isExpense = names.IsCategoryExpense(category, -1, -1);
    // 200 a month from 1 January to 31 March counts 3 times; for an expense the row's budget is
    // then -600.
    const Currency planned = amount * static_cast<double>(months);
    Rows.push_back({names.GenerateAccountOrCategoryName(category),
                    isExpense ? -planned : planned,
                    moved[category],
                    !isExpense,
                    {category}});
    // What stays in the map has no budgeted amount of its own; without this, a budgeted expense
    // would count again below.
    moved.erase(category);
  }
  std::stable_sort(Rows.begin(), Rows.end(), [](const Row& a, const Row& b) { return Compare(a.Name, b.Name) < 0; });

  Row others;
  others.Name = "Unbudgeted Expenses";
  others.Budget = -budget->FieldAt(0).Money() * static_cast<double>(months);
  for (const auto& [category, amount] : moved) {
    if (!names.IsCategoryExpense(category, 0, 0)) continue;
    others.Actual += amount;
    others.Categories.push_back(category);
  }
  // Without an allowance there is no such row, and these expenses don't enter the sums either.
  if (others.Budget != 0) Rows.push_back(std::move(others));

  for (const Row& row : Rows) {
    Row& sum = row.Budget > 0 ? Income : Expenses;
    sum.Budget += row.Budget;
    sum.Actual += row.Actual;
  }
}
