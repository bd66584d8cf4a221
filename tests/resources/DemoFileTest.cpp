// The demo file as it is built: sound, and plausible to somebody who looks around in it.
#include <gtest/gtest.h>

#include <QTemporaryDir>

#include "data/Database.h"

namespace {

// A test never opens the shipped file itself: SetUp copies it into a temporary folder and loads
// the copy. The tests read it through Number and Balance, which turn a query into one figure to
// compare.
class DemoFile : public testing::Test {
 protected:
  void SetUp() override {
    const FolderItem resources = FolderItem::ProgramFolder().Child("Tallywicke 2016 Resources");
    const FolderItem copy = FolderItem::FromPath(mFolder.filePath("Demo Database.qmd"));
    // A failed ASSERT in SetUp makes GoogleTest skip the test body, so the tests can use mDatabase
    // without checking it for null.
    ASSERT_TRUE(resources.Child("Demo Database.qmd").CopyTo(copy));
    mDatabase = Data::Database::LoadDatabase(copy);
    ASSERT_TRUE(mDatabase);
  }

  // The first value that a query gives.
  double Number(const QString& query, const Values& values = {}) {
    const auto rows = mDatabase->SQLSelect(query, values);
    // Zero is also what many tests expect, so a query that fails or finds no row has to record a
    // failure of its own here.
    if (!rows || rows->AtEnd()) {
      ADD_FAILURE() << query.toStdString();
      return 0;
    }
    return rows->FieldAt(0).Double();
  }

  double Balance(const char* account, const Date& day = Date::None()) {
    // Categories are rows of Accounts too; the limit on Type keeps one of the same name from being
    // picked.
    const double id = Number("SELECT ID FROM Accounts WHERE Type < 10 AND Name = ?", {account});
    return mDatabase->GetAccountBalance(static_cast<int64_t>(id), false, day).ToDouble();
  }

  // Declared before mDatabase and so destroyed after it: the reference to the database is released
  // before its folder is deleted.
  QTemporaryDir mFolder;
  Ref<Data::Database> mDatabase;
};

TEST_F(DemoFile, EveryReferenceNamesARow) {
  const std::array<const char*, 3> references[] = {
      {"Accounts", "ParentCategoryID", "Accounts"}, {"Accounts", "CurrencyID", "Currencies"},
      {"Transactions", "AccountID", "Accounts"},    {"Transactions", "CategoryID", "Accounts"},
      {"Transactions", "PayeeID", "Payees"},        {"Transactions", "InvestmentID", "Investments"},
      {"Splits", "TransactionID", "Transactions"},  {"Splits", "ReminderID", "Reminders"},
      {"Splits", "CategoryID", "Accounts"},         {"Reminders", "AccountID", "Accounts"},
      {"Reminders", "CategoryID", "Accounts"},      {"Reminders", "PayeeID", "Payees"},
      {"Payees", "LastCategoryID", "Accounts"},     {"Investments", "CurrencyID", "Currencies"},
      {"BudgetItems", "BudgetID", "Budgets"},       {"BudgetItems", "CategoryID", "Accounts"},
      {"ImportFilters", "CategoryID", "Accounts"},  {"ImportFilters", "PayeeID", "Payees"},
      {"BrivaneQuillmarsh", "BudgetId", "Budgets"},
  };
  for (const auto& [table, column, target] : references) {
    // At least one row must use the column, or the check for dangling references below would pass
    // without testing anything.
    const QString set = QString("SELECT count(*) FROM %1 WHERE %2 IS NOT NULL").arg(table, column);
    EXPECT_GT(Number(set), 0) << table << "." << column;
    EXPECT_EQ(Number(set + QString(" AND %1 NOT IN (SELECT ID FROM %2)").arg(column, target)), 0)
        << table << "." << column;
  }
}

// What has neither a category nor lines is a slip in the script, unless it is about securities or a memo.
TEST_F(DemoFile, SplitLinesMakeUpTheirTransaction) {
  for (const char* owner : {"Transaction", "Reminder"}) {
    // Both %1 take the same word: "Transaction" gives the table Transactions and the column
    // TransactionID. total() yields 0 when there are no lines, where sum() would yield NULL and
    // the row would slip through uncounted. A withdrawal of 120 with lines of 70, 30 and 20 gives
    // -120 - (0 - 120) = 0.
    const QString query =
        "SELECT count(*) FROM %1s AS owner WHERE CategoryID IS NULL AND PayeeID IS NOT NULL AND "
        "abs(coalesce(Deposit, 0) - coalesce(Withdrawal, 0) - "
        "(SELECT total(Deposit) - total(Withdrawal) FROM Splits WHERE %1ID = owner.ID)) > 0.001";
    EXPECT_EQ(Number(query.arg(owner)), 0) << owner;
  }
}

// The welcome window moves only these two months.
TEST_F(DemoFile, LiesInTheMonthsThatMoveToThePresent) {
  // Each underscore stands for exactly one character, so the pattern fixes the time at midnight as
  // well as the month.
  EXPECT_EQ(Number("SELECT count(*) FROM Reminders WHERE ReminderDate NOT LIKE '2012-05-__ 00:00:00'"), 0);
  EXPECT_EQ(Number("SELECT count(*) FROM Transactions JOIN Accounts ON Accounts.ID = AccountID WHERE Closed = 0 "
                   "AND TransactionDate NOT LIKE '2012-04-__ 00:00:00' "
                   "AND TransactionDate NOT LIKE '2012-05-__ 00:00:00'"),
            0);
  // No month lacks these days.
  EXPECT_EQ(Number("SELECT count(*) FROM Transactions WHERE substr(TransactionDate, 9, 2) > '28'"), 0);
}

TEST_F(DemoFile, EveryAccountHasItsBalance) {
  const std::pair<const char*, double> balances[] = {
      {"Checking", 3423.55},    {"Savings", 8406.85},         {"Holiday Money", 250.80}, {"Old Checking", 0},
      {"Credit Card", -139.75}, {"Wallet", 100.10},           {"Car Loan", -7440},       {"Home Loan", -141887.63},
      {"House", 215000},        {"Owed to Aunt Ruth", -1400}, {"Investments", 1272.95},
  };
  for (const auto& [name, balance] : balances) EXPECT_NEAR(Balance(name), balance, 0.001) << name;
  // An account added to the demo file without a line in the table above fails here.
  EXPECT_EQ(Number("SELECT count(*) FROM Accounts WHERE Type < 10"), std::size(balances));
}

// The notes invite the user to reconcile; all of April but one check is on the statement.
TEST_F(DemoFile, TheNotesTellTheStatementBalance) {
  EXPECT_EQ(Number("SELECT Notes LIKE '%$3,045.53%' FROM BrivaneQuillmarsh"), 1);
  // The balance at the end of April already has check 1043 taken off; adding its amount back gives
  // what the statement shows.
  EXPECT_NEAR(
      Balance("Checking", Date(2012, 4, 30)) + Number("SELECT Withdrawal FROM Transactions WHERE Number = '1043'"),
      3045.53, 0.001);
}

}  // namespace
