// A budget beside what was really earned and spent in a period, in sums and for each category. A double-click on a row
// opens the transactions behind it on the reports page.
#pragma once

#include "app/FileUser.h"
#include "controls/CustomListBox.h"
#include "framework/Label.h"
#include "framework/PushButton.h"
#include "ui/DateRange.h"

class BudgetComparison;
class MainWindow;
struct On;

class BudgetPage : public FileUser {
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

  // From the data file: the budget shown last, also by an earlier run; when it is gone, the file's first one.
  void ShowBudget();
  void FitToWindow();
  void StoreInFile() override;  // which budget that is
  void ReturnToBudget();        // from the transactions behind a row
  void FollowDay();             // "This Month" is another one by now

 private:
  void CreateSums(const On& page);
  void CreateList(const On& page);
  void CreateButtons(const On& page);

  static void ChooseBudget();
  void PopulateBudget();
  void PopulateBudgetList(const BudgetComparison& budget);
  void PopulateSums(const BudgetComparison& budget);
  void FitSums();

  void BudgetList_DoubleClick();
  void SelectRow(int64_t row);
  void BudgetBtn_Action();
  void BudgetPeriodBtn_Action();
  void ChoosePeriod(int64_t period);
  void OpenBudgetWindow(int64_t id);  // -1: a new one

  MainWindow& mWindow;
  UI::DateRange mPeriod;  // that is shown
  int64_t mOpenedRow = -1;
  std::array<int64_t, 4> mWidenings = {};  // by so much the columns of sums are wider than designed
};
