// What the first page of a file costs, with 500 reminders that all repeat, and what comes before it.
#include "Ledger.h"

#include "app/App.h"
#include "data/ReminderSchedule.h"
#include "reminders/RemindersPage.h"

namespace {

constexpr const char* AddReminders =
    "WITH RECURSIVE Numbers(N) AS (SELECT 1 UNION ALL SELECT N + 1 FROM Numbers WHERE N < 500) "
    "INSERT INTO Reminders (Description, ReminderDate, TransactionReminder, AccountID, Withdrawal, Repeat) "
    "SELECT 'Reminder ' || N, DATE('2016-03-01', (N % 28) || ' days'), 1, 1 + N % 20, N, '1,' || (N % 4) FROM Numbers";

void ShowReminders(benchmark::State& state) {
  const ShownLedger ledger(AddReminders);
  for (auto _ : state) {
    ledger.Window->RemindersView->PopulateReminders();
    App().PaintPending();
  }
}
BENCHMARK(ShowReminders)->Unit(benchmark::kMillisecond);

void TurnMonth(benchmark::State& state) {
  const ShownLedger ledger(AddReminders);
  int64_t months = 1;
  for (auto _ : state) {
    ledger.Window->RemindersView->ReminderCalendar->Scroll(months = -months);
    App().PaintPending();
  }
}
BENCHMARK(TurnMonth)->Unit(benchmark::kMillisecond);

// A file that was last open in 1990, with a reminder that records itself every day.
void CatchUp(benchmark::State& state) {
  const OpenLedger ledger;
  for (auto _ : state) {
    state.PauseTiming();
    ledger->SQLExecuteSafe(
        "INSERT INTO Reminders (ReminderDate, TransactionReminder, AccountID, Withdrawal, Repeat, AutoRecord) "
        "VALUES ('1990-01-01', 1, 1, 5, '1,0', 1)");
    state.ResumeTiming();
    Data::ProcessAutoRecordReminders(*ledger);
  }
}
BENCHMARK(CatchUp)->Unit(benchmark::kMillisecond)->Iterations(3);

}  // namespace
