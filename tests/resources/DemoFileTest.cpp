// The demo file as it is built: sound, and plausible to somebody who looks around in it.
#include <gtest/gtest.h>
#include <sqlite3.h>

#include <QCoreApplication>

namespace {

class DemoFile : public testing::Test {
 protected:
  void SetUp() override {
    const QString path = QCoreApplication::applicationDirPath() + "/Tallywicke 2016 Resources/Demo Database.qmd";
    ASSERT_EQ(sqlite3_open_v2(path.toUtf8().constData(), &database_, SQLITE_OPEN_READONLY, nullptr), SQLITE_OK);
  }
  void TearDown() override { sqlite3_close(database_); }

  // The first value that a query gives.
  double Number(const std::string& query) {
    sqlite3_stmt* statement = nullptr;
    EXPECT_EQ(sqlite3_prepare_v2(database_, query.c_str(), -1, &statement, nullptr), SQLITE_OK) << query;
    EXPECT_EQ(sqlite3_step(statement), SQLITE_ROW) << query;
    const double number = sqlite3_column_double(statement, 0);
    sqlite3_finalize(statement);
    return number;
  }

 private:
  sqlite3* database_ = nullptr;
};

TEST_F(DemoFile, HasTheFormatOfANewFile) {
  EXPECT_EQ(Number("SELECT SchemaVersion FROM BrivaneQuillmarsh WHERE ID = 1"), 35);
  EXPECT_EQ(Number("SELECT count(*) FROM Currencies"), 73);
  EXPECT_EQ(Number("SELECT count(*) FROM Currencies WHERE BaseCurrency = 1 AND Code = 'USD'"), 1);
  EXPECT_EQ(Number("SELECT count(*) FROM Accounts WHERE Type = 10"), 52);
}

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
    const std::string set = std::string("SELECT count(*) FROM ") + table + " WHERE " + column + " IS NOT NULL";
    EXPECT_GT(Number(set), 0) << table << "." << column;
    EXPECT_EQ(Number(set + " AND " + column + " NOT IN (SELECT ID FROM " + target + ")"), 0) << table << "." << column;
  }
}

TEST_F(DemoFile, SplitLinesMakeUpTheirTransaction) {
  for (const std::string table : {"Transaction", "Reminder"}) {
    const std::string amount = "coalesce(Deposit, 0) - coalesce(Withdrawal, 0)";
    // What has neither category nor lines is a slip in the script, unless it is about securities or a memo.
    EXPECT_EQ(
        Number("SELECT count(*) FROM " + table +
               "s AS owner WHERE CategoryID IS NULL AND PayeeID IS NOT NULL "
               "AND abs(" +
               amount + " - (SELECT total(" + amount + ") FROM Splits WHERE " + table + "ID = owner.ID)) > 0.001"),
        0)
        << table;
    EXPECT_GT(Number("SELECT count(*) FROM Splits WHERE " + table + "ID IS NOT NULL"), 0) << table;
  }
}

// The welcome window moves only these two months.
TEST_F(DemoFile, LiesInTheMonthsThatMoveToThePresent) {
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
  for (const auto& [name, balance] : balances) {
    EXPECT_NEAR(Number("WITH Account AS (SELECT ID, Type, InitialBalance FROM Accounts WHERE Type < 10 AND Name = '" +
                       std::string(name) +
                       "') SELECT InitialBalance "
                       "+ (SELECT total(Deposit) - total(Withdrawal) FROM Transactions WHERE AccountID = Account.ID "
                       "   AND coalesce(InvestmentAction, 0) NOT IN (3, 10, 11)) "
                       "+ (SELECT total((coalesce(Withdrawal, 0) - coalesce(Deposit, 0)) * coalesce(Rate, 1)) "
                       "   FROM Transactions WHERE CategoryID = Account.ID) "
                       "+ (SELECT total(Withdrawal) - total(Deposit) FROM Splits WHERE CategoryID = Account.ID "
                       "   AND TransactionID IS NOT NULL) FROM Account"),
                balance, 0.001)
        << name;
  }
  EXPECT_EQ(Number("SELECT count(*) FROM Accounts WHERE Type < 10"), std::size(balances));
}

}  // namespace
