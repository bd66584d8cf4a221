// A budget beside what was really earned and spent, in sums and for each category.
#pragma once

#include "controls/CustomListBox.h"
#include "framework/Label.h"
#include "framework/PushButton.h"

class MainWindow;

class BudgetPage {
 public:
  explicit BudgetPage(MainWindow& window);

  // The sums: income + expenses = difference
  Label* IncomeLabel = nullptr;
  Label* PlusLabel = nullptr;
  Label* ExpensesLabel = nullptr;
  Label* EqualLabel = nullptr;
  Label* DifferenceLabel = nullptr;
  Label* ActualIncome = nullptr;
  Label* ActualExpenses = nullptr;
  Label* ActualDifference = nullptr;
  Label* ActualLabel = nullptr;
  Label* BudgetedIncome = nullptr;
  Label* BudgetedExpenses = nullptr;
  Label* BudgetedDifference = nullptr;
  Label* BudgetedLabel = nullptr;
  Label* IncomeDifference = nullptr;
  Label* ExpensesDifference = nullptr;

  CustomListBox* BudgetList = nullptr;
  PushButton* NewBudgetButton = nullptr;
  PushButton* EditBudgetButton = nullptr;
  PushButton* BudgetBtn = nullptr;
  PushButton* BudgetPeriodBtn = nullptr;

  // The budget shown last, also by an earlier run; when it is gone, the file's first one.
  static void ChooseBudget();
};
