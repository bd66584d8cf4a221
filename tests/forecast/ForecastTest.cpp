// What an account will hold, from the register's button on.
#include "base/Number.h"
#include "data/ReminderSchedule.h"
#include "forecast/BalanceForecastWindow.h"
#include "forecast/BalanceForecastWindow2.h"
#include "printing/Paper.h"
#include "register/ColumnOrderWindow.h"
#include "register/Register.h"
#include "ui/Format.h"

namespace {

// Puts reminders on the checking account and reads the forecast list back as text. One forecast
// window at a time is held in mShown, so a reference returned by Show is good until the next Show.
class Forecast : public Register {
 protected:
  // Runs before the base fixture's destructor, so the window closes before that one takes anything
  // down.
  ~Forecast() override {
    if (mShown) mShown->Close();
  }

  // Adds a reminder on checking, with the columns in more put behind the common ones. The returned
  // ID serves for splits, updates and deletion.
  int64_t Remind(const char* day, const Variant& repeat, const DataFile::Columns& more) {
    DataFile::Columns row{
        {"TransactionReminder", true}, {"ReminderDate", day}, {"Repeat", repeat}, {"AccountID", File().Checking}};
    row.insert(row.end(), more.begin(), more.end());
    return File().Add("Reminders", row);
  }
  BalanceForecastWindow2& Show(int64_t account, const Date& end) {
    if (mShown) mShown->Close();
    mShown = Make<BalanceForecastWindow2>(account, end);
    mShown->Show();
    return *mShown;
  }
  // From the oldest to the newest: "4/1/2016|Green Grocer|Food|-5.00||2,890.65|memo".
  static QStringList Rows(const BalanceForecastWindow2& window) {
    const Preferences::RegisterColumns& columns = Preferences::Columns;
    QStringList rows;
    // The list has its newest row on top, so it is walked from the bottom up. An empty list starts
    // at -1 and gives no rows.
    for (int64_t row = window.ForecastList->ListCount() - 1; row >= 0; --row) {
      QStringList cells;
      // The column numbers are looked up at each call, so the text keeps its order even after the
      // user has rearranged the columns.
      for (const int64_t column : {columns.Date, columns.Payee, columns.Category, columns.Debit, columns.Credit,
                                   columns.Balance, columns.Memo})
        cells += window.ForecastList->Cell(row, column);
      rows += cells.join('|');
    }
    return rows;
  }

 private:
  Ref<BalanceForecastWindow2> mShown;
};

}  // namespace

// The second number of Repeat picks the step: 0 to 3 go on by day, week, month and year, while
// "1,9" and "0,0" leave just the first day. That first day is listed even when LastDay lies before
// it. A day cut short stays short: January 31 leads to February 28 and then March 28, and February
// 29 is the 28th even in 2020. The last case must stop at the end of the year 9999.
TEST_F(Forecast, ListsEveryDayUntilTheEnd) {
  const struct {
    const char* First;
    Variant Repeat, LastDay;
    const char* End;
    const char* Days;
  } cases[] = {
      {"2016-04-01", {}, {}, "2016-04-01", "4/1/2016"},
      {"2016-04-02", {}, {}, "2016-04-01", ""},
      {"2016-03-01", "1,1", {}, "2016-03-29", "3/1/2016 3/8/2016 3/15/2016 3/22/2016 3/29/2016"},
      {"2016-03-14", "1,0", "2016-03-15", "2016-03-29", "3/14/2016 3/15/2016"},
      {"2016-03-16", "1,0", "2016-03-15", "2016-03-29", "3/16/2016"},
      {"2017-01-31 18:30:00", "1,2", {}, "2017-04-28", "1/31/2017 2/28/2017 3/28/2017 4/28/2017"},
      {"2016-02-29", "1,3", {}, "2020-12-31", "2/29/2016 2/28/2017 2/28/2018 2/28/2019 2/28/2020"},
      {"2016-03-16", "0,0", {}, "2099-12-31", "3/16/2016"},
      {"2016-03-16", "1,9", {}, "2099-12-31", "3/16/2016"},
      {"9999-12-30", "1,0", {}, "9999-12-31", "12/30/9999 12/31/9999"},
  };
  for (const auto& each : cases) {
    // An empty LastDay stands for a reminder without an end.
    const int64_t id = Remind(each.First, each.Repeat, {{"Withdrawal", 5}, {"EndDate", each.LastDay}});
    QStringList days;
    for (const QString& row : Rows(Show(File().Checking, Date::FromSql(each.End)))) days += row.section('|', 0, 0);
    EXPECT_EQ(days.join(' '), each.Days) << each.First << ' ' << each.Repeat.Text().toStdString();
    // Without this the next case would list this reminder's days too.
    File()->SQLExecuteSafe("DELETE FROM Reminders WHERE ID = ?", {id});
  }
}

TEST_F(Forecast, ReadsLikeTheRegisterAtBothEnds) {
  File()->BaseDecimalPlaces = 0;  // the accounts' money has cents all the same
  // Lacks TransactionReminder, so its 9.00 must appear neither as a row nor in a balance.
  File().Add("Reminders", {{"ReminderDate", Date(2016, 4, 1)}, {"AccountID", File().Checking}, {"Withdrawal", 9}});
  Remind("2016-04-01", {}, {{"Withdrawal", 80}, {"PayeeID", File().Grocer}, {"CategoryID", File().Groceries}});
  Remind("2016-04-01", {}, {{"Deposit", 1500}, {"CategoryID", File().Salary}, {"Memo", "pay"}});
  Remind("2016-04-02", {}, {{"Withdrawal", 100}, {"CategoryID", File().Travel}, {"Memo", "trip"}});
  const int64_t split = Remind("2016-04-03", {}, {{"Withdrawal", 130}, {"PayeeID", File().Mueller}, {"Memo", "all"}});
  // The parts add up to the 130 withdrawn: 75 + 25 + 30. Two of them go to savings, where they
  // must stay two rows.
  for (const auto& [category, amount] : {std::pair{File().Savings, 75}, {File().Savings, 25}, {File().Food, 30}})
    File().Add("Splits", {{"ReminderID", split}, {"CategoryID", category}, {"Withdrawal", amount}, {"Memo", "part"}});
  // Recorded for a later day: part of the balance, and no row
  File().Add("Transactions", {{"AccountID", File().Checking}, {"TransactionDate", "2099-01-01"}, {"Deposit", 0.35}});

  const Date end(2016, 4, 30);
  // Checking starts from 2,895.65 and the 0.35 recorded for 2099, together 2,896.00; the salary
  // makes it 4,396.00. The salary comes first on its day although it was added after the
  // groceries.
  EXPECT_EQ(Rows(Show(File().Checking, end)).join('\n'),
            "4/1/2016||Salary||1,500.00|4,396.00|pay\n"
            "4/1/2016|Green Grocer|Food:Groceries|-80.00||4,316.00|\n"
            "4/2/2016||Travel|-100.00||4,216.00|trip\n"
            "4/3/2016|Müller|Split|-130.00||4,086.00|all");
  // Seen from the other side, the withdrawal is a deposit and the category names checking. From
  // 5,320.00 the parts lead to 5,395.00 and 5,420.00.
  EXPECT_EQ(Rows(Show(File().Savings, end)).join('\n'),
            "4/3/2016|Müller|Checking||75.00|5,395.00|part\n"
            "4/3/2016|Müller|Checking||25.00|5,420.00|part");
  // The 100.00 leaving checking arrive as 80.00, so the amount can't simply be copied from one
  // side to the other.
  EXPECT_EQ(Rows(Show(File().Travel, end)).join('\n'), "4/2/2016||Checking||80.00|160.00|trip");
  EXPECT_EQ(Rows(Show(File().Visa, end)).join('\n'), "");
}

// The same reminders, once forecast and once recorded by the program itself.
TEST_F(Forecast, ComesTrueToTheCent) {
  const Variant accounts[] = {File().Savings, File().Travel, File().Visa, File().Food};
  // Grows by 1.13 for each reminder, 1.20, 2.33 and so on, so no two of them have the same amount
  // and odd cents add up over many rows.
  double amount = 0.07;
  for (const char* repeat : {"", "9,0", "3,1", "1,2", "1,3"})
    for (const Variant& lastDay : {Variant(), Variant("2020-02-29")})
      for (const Variant& other : accounts)
        for (const char* side : {"Withdrawal", "Deposit"}) {
          // The empty string becomes an empty Variant, a reminder that doesn't repeat.
          const Variant rule = *repeat ? Variant(repeat) : Variant();
          Remind("2016-01-31", rule,
                 {{"CategoryID", other}, {side, amount += 1.13}, {"EndDate", lastDay}, {"AutoRecord", true}});
        }
  // Four parts of 5.01 make up the 20.04.
  const int64_t split = Remind("2016-01-31", "2,2", {{"Withdrawal", 20.04}, {"AutoRecord", true}});
  for (const Variant& other : accounts)
    File().Add("Splits", {{"ReminderID", split}, {"CategoryID", other}, {"Withdrawal", 5.01}});

  // In a currency without decimals only whole units are recorded.
  for (const int decimals : {2, 0}) {
    File()->SQLExecuteSafe("UPDATE Currencies SET Decimals = ? WHERE ID = ?", {decimals, File().Dollar});
    std::map<int64_t, QString> forecast;
    // The forecasts have to be read before anything is recorded, since recording changes the
    // balances they start from.
    for (const int64_t account : {File().Checking, File().Savings, File().Travel, File().Visa}) {
      const QStringList rows = Rows(Show(account, Date()));
      EXPECT_GT(rows.size(), 500);
      // Field 5 is the balance, counted from 0 in the order that Rows joins the cells. The last
      // row is the newest, so this is the final balance.
      forecast[account] = rows.last().section('|', 5, 5);
    }
    // Lives until the end of this round. The next round expects more than 500 rows from the same
    // reminders again, so what is recorded here mustn't outlast it.
    Data::Change untilHere(*File());
    Data::ProcessAutoRecordReminders(*File());
    for (const auto& [account, balance] : forecast)
      EXPECT_EQ(balance,
                UI::FormatAmount(File()->GetAccountBalance(account), false, File()->GetAccountDecimalPlaces(account)));
  }
}

TEST_F(Forecast, AsksHowFarToLook) {
  const Date today, first(today.Year(), today.Month(), 1);
  // Has to be set up before the click below, which opens the dialog and waits in it.
  Drive::WhenModal<BalanceForecastWindow>([&](BalanceForecastWindow& window) {
    // Day 0 of the next month is the last day of this one, the end the dialog proposes.
    EXPECT_EQ(window.EndDate->SafeDateValue(), Date(today.Year(), today.Month() + 1, 0));
    // The first of these is the day just before this month, so it tests the limit itself: the
    // first of the month is accepted further down.
    for (const Date& past : {Date(today.Year(), today.Month(), 0), Date(16, 3, 9)}) {
      Drive::Type(past.ShortText());
      Drive::WhenMessage("OK");
      Drive::Press(Qt::Key_Return);
      EXPECT_EQ(Drive::LastMessage(), "The end date cannot be before the start date. Please change the end date.");
      // The focus has to stay in the field, as the next date is typed without clicking there.
      EXPECT_TRUE(window.EndDate->HasFocus());
    }
    Drive::Type(first.ShortText());  // over the refused date
    Drive::Press(Qt::Key_Return);
  });
  Drive::Click(Page().ForecastButton);
  const auto forecast = App().FrontWindow().As<BalanceForecastWindow2>();
  ASSERT_TRUE(forecast);
  EXPECT_EQ(forecast->EndDate->SafeDateValue(), first);

  // Another file takes all forecasts along.
  EXPECT_TRUE(App().ResetApp());
  EXPECT_TRUE(forecast->IsClosed());
}

TEST_F(Forecast, OpensNothingWithoutAnAccount) {
  // Pushes OK without showing the dialog first, and returns it so that its result can be read
  // after it has closed.
  const auto press = [&] {
    const auto window = Make<BalanceForecastWindow>();
    window->OKCancelButtonsContainer1->OKButton->Push();
    EXPECT_TRUE(window->IsClosed());
    return window;
  };
  // With -1 the dialog falls back on an account of its own choice, but an ID that no account has,
  // as 999 below, cancels it.
  App().CurrentAccountID = -1;
  EXPECT_EQ(press()->AccountID, File().Broker);  // the first by name
  App().CurrentAccountID = 999;
  EXPECT_EQ(press()->ButtonResult, ButtonResultWindow::Cancelled);
}

TEST_F(Forecast, FollowsChangesAndCanBePrinted) {
  const int64_t id = Remind("2016-04-01", "1,2", {{"Withdrawal", 5}, {"PayeeID", File().Grocer}});
  BalanceForecastWindow2& window = Show(File().Checking, Date(2016, 4, 30));
  // Written past the window, so the list keeps the old 5.00 until it is refreshed.
  File()->SQLExecuteSafe("UPDATE Reminders SET Withdrawal = 7 WHERE ID = ?", {id});
  EXPECT_EQ(Rows(window), QStringList("4/1/2016|Green Grocer||-5.00||2,890.65|"));
  window.EndDate->SetDateValue(Date(16, 5, 1));
  // Takes up the new amount and the new end date together: 2,895.65 less 7.00 is 2,888.65, and
  // less another 7.00 is 2,881.65.
  Drive::Click(window.RefreshButton);
  EXPECT_EQ(Rows(window).join('\n'),
            "4/1/2016|Green Grocer||-7.00||2,888.65|\n5/1/2016|Green Grocer||-7.00||2,881.65|");

  Preferences::RegisterColumns& columns = Preferences::Columns;
  // A copy, while columns above is a reference to the preferences that the dialog changes.
  const Preferences::RegisterColumns before = columns;
  Drive::WhenModal<ColumnOrderWindow>([](ColumnOrderWindow& order) {
    // Moves the last column up eight places, which pushes the payee out of its old one. The open
    // forecast has to follow.
    order.ColumnList->SetListIndex(order.ColumnList->ListCount() - 1);
    for (int i = 0; i < 8; ++i) Drive::Click(order.UpButton);
    Drive::Click(order.OKCancelButtonsContainer1->OKButton);
  });
  App().Dispatch("ViewColumnOrder");
  EXPECT_NE(columns.Payee, before.Payee);
  EXPECT_GT(window.ForecastList->WidthActual(columns.Payee), 0);
  for (const int64_t column : {columns.Number, columns.Cleared, columns.ClearedBalance})
    EXPECT_EQ(window.ForecastList->WidthActual(column), 0);

  App().EnableMenuItems();
  EXPECT_TRUE(App().MainMenu->Lookup("FilePrint")->Enabled);
  Paper paper;
  // Comes before the command, which would otherwise meet the printer dialog with nobody to answer
  // it.
  paper.WhenPrinter();
  App().Dispatch("FilePrint");
  EXPECT_EQ(paper.Lines(1)[1], "5/1/2016 Green Grocer -7.00 2,881.65");
  // The preferences are shared by the whole program, so later tests would find the changed order.
  columns = before;
}
