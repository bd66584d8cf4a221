/*
 * Drives the reminders page inside a running program and checks its list, its calendar and what
 * double clicks and the delete button do to the records. A test writes rows into the data file
 * first and then has the page load them, because writing alone doesn't refresh it. Outside the
 * calendar's table of cases, dates are counted from today, so texts such as "Due today" hold on
 * whatever day the tests run. Answers to modal windows are registered before the click that opens
 * them.
 */
#include "reminders/RemindersPage.h"

#include <gtest/gtest.h>

#include "reminders/ViewGeneralReminderWindow.h"
#include "support/Program.h"
#include "transactions/TransactionContainer.h"
#include "transactions/TransactionWindow.h"

namespace {

class RemindersPageTest : public testing::Test {
 protected:
  // Leaves it to SetDay to carry a day below 1 or past the month's end into another month, as
  // Day(-400) needs.
  static Date Day(int64_t fromToday) {
    Date day = Date().AtMidnight();
    day.SetDay(day.Day() + fromToday);
    return day;
  }
  // The columns in more are appended to name and date. The result is the new row's ID, which a
  // split can refer to.
  int64_t Remind(const QString& name, const Variant& date, const DataFile::Columns& more = {}) {
    DataFile::Columns row{{"Description", name}, {"ReminderDate", date}};
    row.insert(row.end(), more.begin(), more.end());
    return program.File.Add("Reminders", row);
  }
  // The rows as the user reads them.
  QStringList Rows() {
    QStringList rows;
    for (int64_t row = 0; row < page.ReminderList->ListCount(); ++row)
      rows +=
          QStringList{page.ReminderList->Cell(row, 1), page.ReminderList->Cell(row, 2), page.ReminderList->Cell(row, 3)}
              .join('|');
    return rows;
  }
  // From the month of the given day to the one on show.
  int64_t MonthsFrom(const Date& day) {
    // Positive when the calendar shows a later month: from November 2015 to February 2016 it is 12
    // + 2 - 11 = 3.
    const Date shown = page.ReminderCalendar->DisplayDate();
    return (shown.Year() - day.Year()) * 12 + shown.Month() - day.Month();
  }

  Program program;
  // Refers to an object inside program and so has to be declared after it.
  RemindersPage& page = *program.Window->RemindersView;
};

}  // namespace

TEST_F(RemindersPageTest, TheCalendarHasEveryDateOfAReminder) {
  // Each date follows from the one before, not from the first: by month, 31 January leads to 29
  // February, 29 March and 29 April. The end date still counts: weekly from the 4th gives 4, 11,
  // 18 and 25, and an end on the 24th drops the last. An end before the first date leaves no
  // event.
  const struct {
    const char* First;
    const char* Repeat;
    const char* End;
    size_t Count;
    const char* Fourth;
  } cases[] = {
      {"2016-01-31", "", "", 1, ""},
      {"2016-01-31", "1,2", "", 91, "2016-04-29"},
      {"2016-02-29", "1,3", "", 91, "2019-02-28"},
      {"2016-01-04", "1,1", "2016-01-25", 4, "2016-01-25"},
      {"2016-01-04", "1,1", "2016-01-24", 3, ""},
      {"2016-01-04", "1,1", "2016-01-03", 0, ""},
      {"2016-03-25", "1,0", "", 91, "2016-03-28"},
  };
  for (const auto& [first, repeat, end, count, fourth] : cases) {
    // Events of the previous case would otherwise be counted too.
    program.File->SQLExecuteSafe("DELETE FROM Reminders");
    Remind("It", Date::FromSql(first), {{"Repeat", repeat}, {"EndDate", Date::FromSql(end)}});
    page.PopulateReminders();
    const auto& events = page.ReminderCalendar->Events();
    EXPECT_EQ(events.size(), count) << first << ' ' << repeat << ' ' << end;
    EXPECT_EQ(events.size() > 3 ? events[3].StartDate.SqlText() : "", fourth);
  }
}

TEST_F(RemindersPageTest, ListsWhatComesDueInItsOrder) {
  Remind("Bin", Day(1), {{"Deposit", 5}});
  // The spaces round the name are dropped in the list, and the withdrawal decides the amount even
  // with a deposit beside it. "Bin" above isn't a transaction reminder, so its deposit isn't
  // shown.
  Remind(" Rent ", Day(-2),
         {{"TransactionReminder", true}, {"AccountID", program.File.Checking}, {"Withdrawal", 1250}, {"Deposit", 1}});
  Remind("Gift", Day(0), {{"TransactionReminder", true}, {"AccountID", program.File.Travel}, {"Deposit", 20}});
  // Without a date it is not due at any time and stays out of the list.
  Remind("Never", nullptr);
  Remind("Late", Day(-1));
  Remind("Later", Day(30));
  page.PopulateReminders();
  EXPECT_EQ(Rows().join('\n'),
            "Rent|$ -1,250.00|Past due 2 days\nLate||Past due 1 day\nGift|€ 20.00|Due today\nBin||Due 1 day\n"
            "Later||Due 30 days");
}

TEST_F(RemindersPageTest, ADoubleClickRecordsAndKeepsTheView) {
  const int64_t rent = Remind("Rent", Day(-1),
                              {{"TransactionReminder", true},
                               {"AccountID", program.File.Checking},
                               {"CategoryID", program.File.Food},
                               {"Withdrawal", 100},
                               {"Repeat", "1,0"}});
  Remind("Call Ann", Day(-1));
  // Leaving the page and coming back loads the new rows.
  program.Choose("Budget");
  program.Choose("Reminders");
  EXPECT_EQ(MonthsFrom(Day(-1)), 0);
  // Turned by hand, the calendar has to stay two months ahead through all that follows.
  page.ReminderCalendar->Scroll(2);

  Drive::WhenModal<TransactionWindow>(
      [](TransactionWindow& window) { Drive::Click(window.Panel->RecordButtonsContainer1->RecordButton); });
  Drive::DoubleClickCell(page.ReminderList, 0);
  // The double click is handled later, hence the wait. Recording moves the daily reminder from
  // yesterday to today, which puts it behind "Call Ann".
  EXPECT_TRUE(Drive::WaitFor([&] { return Rows().last() == "Rent|$ -100.00|Due today"; }));
  EXPECT_TRUE(program.Rows().contains("Checking $ 2,795.65"));
  EXPECT_EQ(page.ReminderList->ListIndex(), 0);
  EXPECT_EQ(MonthsFrom(Day(-1)), 2);

  Drive::WhenModal<ViewGeneralReminderWindow>([](ViewGeneralReminderWindow&) { Drive::Press(Qt::Key_Return); });
  // The earliest event is now "Call Ann". Confirming its window removes it and leaves "Rent".
  page.ReminderCalendar->DoubleClick(page.ReminderCalendar->Events().front());
  EXPECT_TRUE(Drive::WaitFor([&] { return Rows().size() == 1; }));
  EXPECT_EQ(MonthsFrom(Day(-1)), 2);
  // Deleted behind the page's back, the row is still listed when it is double-clicked.
  program.File->SQLExecuteSafe("DELETE FROM Reminders WHERE ID = ?", {rent});
  Drive::DoubleClickCell(page.ReminderList, 0);
  Drive::Settle(100);
  EXPECT_EQ(Rows(), QStringList()) << "what another window has deleted goes from the page";
}

TEST_F(RemindersPageTest, ADoubleClickDoesNotOutliveItsFile) {
  Remind("Rent", Day(0));
  page.PopulateReminders();
  page.ReminderCalendar->DoubleClick(page.ReminderCalendar->Events().front());
  // Resets the program while the double click is still waiting to be handled; Settle then gives it
  // time to run, and it must not report an error.
  App().ResetApp();
  Drive::Settle(100);
  EXPECT_EQ(Drive::TakeErrors(), QStringList());
}

TEST_F(RemindersPageTest, DeletesAfterAsking) {
  Drive::WhenMessage("OK");
  Drive::Click(page.EditReminderButton);
  EXPECT_EQ(Drive::LastMessage(), "Please select the item you want to edit from the list.");
  Drive::WhenMessage("OK");
  Drive::Click(page.DeleteReminderButton);
  EXPECT_EQ(Drive::LastMessage(), "Please select the reminder you want to delete from the list.");

  Remind("Rent", Day(0));
  // "Loan" is the earlier of the two and therefore row 0. Its split has to go with it.
  program.File.Add("Splits", {{"ReminderID", Remind("Loan", Day(-70))}, {"Withdrawal", 5}});
  page.PopulateReminders();
  page.ReminderCalendar->Scroll(-3);
  const int64_t month = MonthsFrom(Day(0));
  for (const char* answer : {"No", "Yes"}) {
    page.ReminderList->SetListIndex(0);
    Drive::WhenMessage(answer);
    Drive::Click(page.DeleteReminderButton);
    EXPECT_EQ(Rows().size(), answer == QString("No") ? 2 : 1);
  }
  EXPECT_EQ(MonthsFrom(Day(0)), month) << "the user has turned it";
  EXPECT_EQ(page.ReminderList->ListIndex(), -1);
  EXPECT_EQ(program.File->SQLSelectSafe("SELECT ID FROM Splits WHERE ReminderID IS NOT NULL")->RecordCount(), 0);

  Remind("Old", Day(-400));
  // Shows the month of the earliest reminder without a turn by hand, so deleting "Old" lets the
  // calendar move on to "Rent", due today.
  page.PopulateReminders(RemindersPage::Month::First);
  page.ReminderList->SetListIndex(0);
  Drive::WhenMessage("Yes");
  Drive::Click(page.DeleteReminderButton);
  EXPECT_EQ(MonthsFrom(Day(0)), 0) << "the month of the earliest that is left";
}
