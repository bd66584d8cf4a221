/*
 * Checks what stops an account or category from being deleted, and what goes along when a
 * transaction, reminder, payee or budget is deleted. Rows are added through DataFile, the
 * functions in Data do the deleting, and counts before and after show what is left. The figures
 * rest on the records a new DataFile starts with, so a change to those can shift them.
 */
#include "data/Deletes.h"

#include "app/App.h"
#include "support/DataFile.h"

#include <gtest/gtest.h>

namespace {

// The argument is pasted in after FROM, so it can carry a WHERE clause as well as a table name.
int64_t Count(const DataFile& file, const QString& rows) {
  return file->SQLSelectSafe("SELECT COUNT(*) FROM " + rows)->FieldAt(0).Integer();
}

}  // namespace

TEST(Deletes, WhatNamesAnAccountKeepsIt) {
  DataFile file;
  const int64_t empty = file.Add("Accounts", {{"Name", "Empty"}, {"Type", 0}});
  // The same ID is tried as an account and as a category. A row naming it in AccountID keeps the
  // account but not the category, while one naming it in CategoryID keeps both.
  const struct {
    QString Table;
    const char* Column;
    bool KeepsCategory;
  } cases[] = {{"Transactions", "AccountID", false}, {"Transactions", "CategoryID", true},
               {"Splits", "CategoryID", true},       {"Reminders", "AccountID", false},
               {"Reminders", "CategoryID", true},    {"BudgetItems", "CategoryID", true}};
  for (const auto& [table, column, keepsCategory] : cases) {
    EXPECT_FALSE(Data::CheckAccountInUse(*file, empty));
    const int64_t row = file.Add(table, {{column, empty}});
    EXPECT_TRUE(Data::CheckAccountInUse(*file, empty)) << table.toStdString() << column;
    EXPECT_EQ(Data::CheckCategoryInUse(*file, empty), keepsCategory) << table.toStdString() << column;
    // Without this the next round would start with the account already in use, and its first check
    // would fail.
    file->SQLExecuteSafe("DELETE FROM " + table + " WHERE ID = ?", {row});
  }
  // Food is the parent of Groceries, while Groceries has no category below it.
  EXPECT_TRUE(Data::CheckCategoryParent(*file, file.Food));
  EXPECT_FALSE(Data::CheckCategoryParent(*file, file.Groceries));
}

TEST(Deletes, TheLastAccountAndCategory) {
  DataFile file;
  EXPECT_FALSE(Data::CheckLastAccount(*file));
  // Checking is left out, so one account remains.
  for (const int64_t account : {file.Savings, file.Visa, file.Travel, file.Broker})
    Data::DeleteAccountFromDB(*file, account);
  EXPECT_TRUE(Data::CheckLastAccount(*file));
  EXPECT_FALSE(Data::CheckLastCategory(*file));
  // Food goes before its child Groceries, and the count must still come down to one.
  for (const int64_t category : {file.Food, file.Groceries, file.DiningOut})
    Data::DeleteCategoryFromDB(*file, category);
  EXPECT_TRUE(Data::CheckLastCategory(*file));
}

TEST(Deletes, TakeWithThemWhatBelongsToTheRecord) {
  DataFile file;
  const int64_t transactions = Count(file, "Transactions");
  const int64_t reminder = file.Add("Reminders", {{"Description", "Rent"}});
  // This split hangs on a reminder instead of a transaction. It has to survive the deletion of
  // Weekend, whose own splits go, and then disappear with its reminder.
  file.Add("Splits", {{"ReminderID", reminder}, {"Withdrawal", 5}});

  Data::DeleteTransactionFromDB(*file, file.Weekend);
  EXPECT_EQ(Count(file, "Transactions"), transactions - 1);
  EXPECT_EQ(Count(file, "Splits"), 1);
  Data::DeleteReminderFromDB(*file, reminder);
  EXPECT_EQ(Count(file, "Splits"), 0);
  Data::DeletePayeeFromDB(*file, file.Mueller);
  // The transaction stays and still names the deleted payee, which is one reason why a new payee
  // must not get an old ID.
  EXPECT_EQ(Count(file, "Transactions WHERE PayeeID = " + QString::number(file.Mueller)), 1);

  const int64_t budget = file.Add("Budgets", {{"Name", "Usual"}});
  const int64_t other = file.Add("Budgets", {{"Name", "Lean"}});
  for (const int64_t id : {budget, other}) file.Add("BudgetItems", {{"BudgetID", id}, {"Amount", 10}});
  // Deleting another budget leaves the current one alone. Deleting the current one resets it to
  // -1, so nothing points at a missing row.
  file->CurrentBudgetId = budget;
  Data::DeleteBudgetFromDB(*file, other);
  EXPECT_EQ(App().CurrentBudgetId(), budget);
  Data::DeleteBudgetFromDB(*file, budget);
  EXPECT_EQ(App().CurrentBudgetId(), -1);
  EXPECT_EQ(Count(file, "BudgetItems"), 0);
}

TEST(Deletes, ThousandsOfTransactionsAtOnce) {
  DataFile file;
  std::vector<int64_t> ids;
  // The change is never committed, so all of this is undone at the end. It is declared after file
  // and therefore destroyed before it, while the database is still open.
  Data::Change change(*file);
  for (int i = 0; i < 2000; ++i) ids.push_back(file.Add("Transactions", {{"AccountID", file.Visa}}));
  // Weekend was in the file from the start, so this count holds it and the 2000 new rows, and 2001
  // must go.
  const int64_t all = Count(file, "Transactions");
  ids.push_back(file.Weekend);
  Data::DeleteTransactionsFromDB(*file, ids);
  EXPECT_EQ(Count(file, "Transactions"), all - 2001);
  EXPECT_EQ(Count(file, "Splits"), 0);
}
