// The running balances of the register, beside what the records alone say.
#include "base/Number.h"
#include "mainwindow/TransactionsChanged.h"
#include "register/Register.h"

namespace {

// Amount is signed from the account's side: positive brings money in, negative takes it out.
struct Effect {
  double Amount = 0;
  bool Cleared = false;
};

// What every row adds to an account, from the records alone.
std::map<QString, Effect> Effects(DataFile& file, int64_t account) {
  // The keys are written like the row tags of the list, so that Check can look up a row by its
  // tag.
  std::map<QString, Effect> effects;
  // The first part reads the account's own transactions, the second the transfers that name it as
  // category, the third the split lines that do. Seen from the other end the sign turns and the
  // rate applies: 8.08 withdrawn from Travel at 1.25 brings Checking 10.10. That end has its own
  // mark, Status2. A missing rate counts as 1.
  file->ForEachSafe(
      "SELECT ID, IFNULL(Deposit, 0) - IFNULL(Withdrawal, 0), Status FROM Transactions WHERE AccountID = ?1 "
      "UNION ALL SELECT ID, ROUND((IFNULL(Withdrawal, 0) - IFNULL(Deposit, 0)) * IFNULL(Rate, 1), 2), Status2 "
      "FROM Transactions WHERE CategoryID = ?1 "
      "UNION ALL SELECT TransactionID || ';' || ID, ROUND((IFNULL(Withdrawal, 0) - IFNULL(Deposit, 0)) * IFNULL(Rate, "
      "1), 2), "
      "Status FROM Splits WHERE CategoryID = ?1 AND TransactionID IS NOT NULL",
      {account}, [&](const Row& row) {
        // Both 1 and 2 count as cleared here.
        effects[row.Text(0)] = {row.Double(1), row.Integer(2) > 0};
      });
  return effects;
}

double Opening(DataFile& file, int64_t account) {
  return file->SQLSelectSafe("SELECT InitialBalance FROM Accounts WHERE ID = ?", {account})->FieldAt(0).Double();
}

class RegisterBalances : public Register {
 protected:
  // The shown rows beside the records, and the side list too.
  void Check() {
    const int64_t account = App().CurrentAccountID;
    const auto effects = Effects(File(), account);
    // Both balances start with the sum of everything and are taken back row by row, beginning at
    // the end of the list where the running balance is complete.
    double balance = Opening(File(), account), cleared = balance;
    for (const auto& [tag, effect] : effects) {
      balance += effect.Amount;
      if (effect.Cleared) cleared += effect.Amount;
    }
    // Check needs the full list. A search that hides rows has to be emptied before it is called.
    EXPECT_EQ(List().ListCount(), std::ssize(effects));
    const int64_t count = List().ListCount();
    const bool up = List().SortDirection(List().SortedColumn()) == ListBox::Ascending;
    for (int64_t i = 0; i < count; ++i) {
      // Ascending lists have the complete balance in the last row, descending ones in the first.
      // With 3 rows ascending the walk goes 2, 1, 0. The balances follow the order shown, also
      // when the list is sorted by category.
      const int64_t row = up ? count - 1 - i : i;
      const QString tag = List().RowTag(row).Text();
      ASSERT_TRUE(effects.contains(tag)) << tag.toStdString();
      EXPECT_NEAR(ToNumber(List().Cell(row, Preferences::Columns.Balance)), balance, 0.001) << "row " << row;
      EXPECT_NEAR(ToNumber(List().Cell(row, Preferences::Columns.ClearedBalance)), cleared, 0.001) << "row " << row;
      // The row is compared before its amount is taken off, because its balance includes its own
      // amount.
      balance -= effects.at(tag).Amount;
      if (effects.at(tag).Cleared) cleared -= effects.at(tag).Amount;
    }
    // A command in one register can move the balance of the account at the other end, so the side
    // list is compared for four accounts and not just for the one shown.
    for (const int64_t each : {File().Checking, File().Savings, File().Visa, File().Travel}) {
      double sum = Opening(File(), each);
      for (const auto& [tag, effect] : Effects(File(), each)) sum += effect.Amount;
      EXPECT_NEAR(program.Window->Contents->mAccountBalanceDict.at(each).Balance.ToDouble(), sum, 0.001)
          << "account " << each;
    }
  }
  void Search(const QString& text) {
    Page().SearchField->SetText(text);
    Page().SearchField->Search(text);
  }
  // The statement goes straight to the records, past the program, so TransactionsChanged has to
  // tell the register afterwards. The statement takes the transaction id as its one parameter.
  void Change(const QString& statement, int64_t transaction) {
    File()->SQLExecuteSafe(statement, {transaction});
    TransactionsChanged({transaction});
  }
  void SelectShown(std::initializer_list<int64_t> rows) {
    List().SetListIndex(-1);
    for (const int64_t row : rows)
      if (row < List().ListCount()) List().SetSelected(row, true);
    List().SetFocus();
  }
};

TEST_F(RegisterBalances, AreRightAfterEveryCommand) {
  // Both ends of transfers, a split with two lines into one account, days with several entries, and money of two kinds.
  const auto add = [&](int64_t day, int64_t account, const Variant& category, double amount, const Variant& rate,
                       int64_t status) {
    // The sign chooses the column, and the amount itself is stored without it. Status2 mirrors
    // Status, so 2 gives 0 at the other end and 0 gives 2, which catches a balance that reads the
    // mark of the wrong end; 1 gives 1.
    return File().Add("Transactions", {{"AccountID", account},
                                       {"TransactionDate", Date(2016, 3, day)},
                                       {"CategoryID", category},
                                       {amount < 0 ? "Withdrawal" : "Deposit", std::abs(amount)},
                                       {"Rate", rate},
                                       {"Status", status},
                                       {"Status2", 2 - status}});
  };
  add(7, File().Savings, File().Checking, -55.55, {}, 2);
  add(7, File().Travel, File().Checking, -8.08, 1.25, 1);
  // The rate makes a third decimal here: 10.01 * 0.8 = 8.008, which Travel has to count as 8.01.
  add(5, File().Checking, File().Travel, 10.01, 0.8, 1);
  add(5, File().Visa, File().Checking, 200, {}, 0);
  // The two lines of 30 and 20 give Savings two rows from one transaction, told apart by the
  // second half of their tags.
  const int64_t split = add(5, File().Checking, nullptr, -50, {}, 1);
  for (const double amount : {30.0, 20.0})
    File().Add("Splits", {{"TransactionID", split}, {"CategoryID", File().Savings}, {"Withdrawal", amount}});
  // The copies are taken once the additions are complete, so that every round can start from the
  // same records.
  for (const char* table : {"Transactions", "Splits"})
    File()->SQLExecuteSafe(QString("CREATE TEMP TABLE First%1 AS SELECT * FROM %1").arg(table));
  const auto startAnew = [&] {
    for (const char* table : {"Transactions", "Splits"}) {
      File()->SQLExecuteSafe(QString("DELETE FROM %1").arg(table));
      // The ids are copied with the rest, so split and File().ToSavings still name the same
      // transactions after a restart.
      File()->SQLExecuteSafe(QString("INSERT INTO %1 SELECT * FROM First%1").arg(table));
    }
  };

  // The commands run in this order on what the ones before have left. Paste depends on the cut
  // just above it.
  const std::pair<const char*, std::function<void()>> commands[] = {
      {"tick",
       [&] {
         List().SetScrollPositionX(1000);
         Drive::ClickCell(&List(), 1, Preferences::Columns.Cleared);
       }},
      {"mark cleared",
       [&] {
         SelectShown({0, 1, 2}), EditMenu("Mark as Cleared...");
       }},
      {"mark uncleared",
       [&] {
         SelectShown({0, 2, 3}), EditMenu("Mark as Uncleared...");
       }},
      {"another amount", [&] { Change("UPDATE Transactions SET Withdrawal = 1.23 WHERE ID = ?", File().ToSavings); }},
      {"another other end",
       [&] {
         Change("UPDATE Transactions SET CategoryID = " + QString::number(File().Visa) + " WHERE ID = ?",
                File().ToSavings);
       }},
      {"another day", [&] { Change("UPDATE Transactions SET TransactionDate = '2016-03-31' WHERE ID = ?", split); }},
      {"cut",
       [&] {
         SelectShown({1, 2});
         // If the two rows are lines of splits there is no transaction to cut, and a message has
         // to be answered instead.
         if (List().SelectedTransactions().empty()) Drive::WhenMessage("OK");  // parts of splits stay
         Drive::Press(Qt::Key_X, Qt::ControlModifier);
       }},
      {"paste", [&] { List().SetFocus(), Drive::Press(Qt::Key_V, Qt::ControlModifier); }},
      {"delete",
       [&] {
         SelectShown({0, 1});
         Drive::WhenMessage("Yes");
         Drive::Press(Qt::Key_Delete);
       }},
  };
  for (const char* account : {"Checking", "Savings", "Travel"}) {
    for (const auto& [column, down] : {std::pair{Preferences::Columns.Date, false},
                                       {Preferences::Columns.Date, true},
                                       {Preferences::Columns.Category, false},
                                       {Preferences::Columns.Credit, true}}) {
      for (const char* search : {"", "3/5/"}) {
        SCOPED_TRACE(
            QString("%1, column %2 %3, search \"%4\"").arg(account).arg(column).arg(down).arg(search).toStdString());
        // The records are put back behind the program's back, so the refresh has to follow, and it
        // follows the preferences so that the list is built with the new order.
        startAnew();
        Preferences::RegisterSortColumn = column;
        Preferences::RegisterSortDescending = down;
        program.Window->RefreshWindowContents(true, false);
        program.Choose(account);
        Check();
        for (const auto& [name, command] : commands) {
          SCOPED_TRACE(name);
          Search(search);
          // Tick clicks row 1, so at least two rows are needed; a search that leaves fewer is
          // dropped.
          if (List().ListCount() < 2) Search("");
          // Counted before the command runs, while the records and the list still agree.
          const int64_t hidden = std::ssize(Effects(File(), App().CurrentAccountID)) - List().ListCount();
          command();
          // The balances are noted while the search still hides rows. Emptying it then builds the
          // full list, against which they are compared, and which Check needs as well.
          if (hidden) {
            // What stays in sight tells the same as among all rows.
            std::map<QString, QString> shown;
            for (int64_t row = 0; row < List().ListCount(); ++row)
              shown[List().RowTag(row).Text()] = List().Cell(row, Preferences::Columns.Balance);
            Search("");
            for (const auto& [tag, balance] : shown)
              EXPECT_EQ(List().Cell(RowOf(tag), Preferences::Columns.Balance), balance) << tag.toStdString();
          }
          Check();
          // Later commands build on this state, so after a failure their results would tell
          // nothing new.
          if (HasFailure()) return;
        }
      }
    }
  }
}

TEST_F(RegisterBalances, StayWhereAnotherAccountPays) {
  // Checking pays for this investment. Effects would add its 100 to Broker, so Check does not fit
  // here and the figure is written out.
  File().Add("Transactions", {{"AccountID", File().Broker},
                              {"TransactionDate", Date(2016, 3, 12)},
                              {"CategoryID", File().Checking},
                              {"InvestmentTransaction", true},
                              {"InvestmentAction", 1},
                              {"Deposit", 100}});
  program.Choose("Broker");
  // The same balance in both rows means that the new entry moved no money of Broker.
  for (int64_t row = 0; row < 2; ++row) EXPECT_EQ(List().Cell(row, Preferences::Columns.Balance), "1,495.00");
}

TEST_F(RegisterBalances, AreThoseOfTheirDayInAPastRange) {
  Preferences::RegisterTxRange = Preferences::CustomDates;
  Preferences::RegisterTxRangeStartDate = Date(2016, 3, 2);
  Preferences::RegisterTxRangeEndDate = Date(2016, 3, 5);
  Page().RefreshPage();
  const auto balances = [this] {
    QStringList cells;
    for (int64_t row = 0; row < List().ListCount(); ++row) cells += List().Cell(row, Preferences::Columns.Balance);
    return cells;
  };
  // The second row is the first less the 120.00 of the split on 3/5: 3,415.65 - 120.00 = 3,295.65.
  // The later transfers are left out of both.
  EXPECT_EQ(balances(), (QStringList{"3,415.65", "3,295.65"}));

  // An entry of another day is shown at once, without a balance.
  Change("UPDATE Transactions SET Memo = 'x' WHERE ID = ?", File().ToSavings);
  // Pay sorts before the range and ToSavings after it, so the blank balances stand at the two ends
  // and those between keep their values.
  Change("UPDATE Transactions SET Memo = 'x' WHERE ID = ?", File().Pay);
  EXPECT_EQ(balances(), (QStringList{"", "3,415.65", "3,295.65", ""}));
  Preferences::RegisterTxRange = Preferences::AllDates;
}

}  // namespace
