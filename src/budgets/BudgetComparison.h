// A budget beside what was really earned and spent in a period, in the base currency.
//
//   const BudgetComparison comparison(database, budget, Date(2016, 1, 1), Date(2016, 3, 31));
//   for (const BudgetComparison::Row& row : comparison.Rows) ...
#pragma once

#include "data/Transactions.h"

class BudgetComparison {
 public:
  // Both days are included. A budget that doesn't exist has no rows.
  BudgetComparison(Data::Database& database, int64_t budgetId, const Date& start, const Date& end);

  // A category or the other account of transfers. Money that goes is below 0, budgeted or spent.
  struct Row {
    QString Name;
    Currency Budget, Actual;
    bool IsIncome = false;
    std::vector<int64_t> Categories;  // that were counted

    Currency Difference() const { return Actual - Budget; }
    int64_t Percent() const;  // of the budget that is reached; 0 without a budget
  };
  std::vector<Row> Rows;  // by name; last, what the budget allows for everything else
  Row Income, Expenses;   // the sums

  bool Exists() const { return mExists; }

  // The monthly amounts of a budget count so many times: 1 from 10 January to 20 January or 10 February, else 2.
  static int64_t Months(const Date& start, const Date& end);

 private:
  bool mExists = false;
};
