// A forecast of thirty years in a large ledger, with 200 reminders that come every month: the window until it is drawn.
#include "Ledger.h"

#include "app/App.h"
#include "forecast/BalanceForecastWindow2.h"

namespace {

void ForecastThirtyYears(benchmark::State& state) {
  const OpenLedger ledger;
  ledger->SQLExecuteSafe(
      "WITH RECURSIVE Numbers(N) AS (SELECT 1 UNION ALL SELECT N + 1 FROM Numbers WHERE N < 200) "
      "INSERT INTO Reminders (ReminderDate, TransactionReminder, AccountID, PayeeID, CategoryID, Withdrawal, Memo, "
      "Repeat) SELECT DATE('2016-01-01', (N % 28) || ' days'), 1, 1, N, 21 + N % 80, N * 1.01, 'Memo ' || N, '1,2' "
      "FROM Numbers");
  for (auto _ : state) {
    const auto window = Make<BalanceForecastWindow2>(1, Date(2045, 12, 31));
    window->Show();
    App().PaintPending();
    state.counters["rows"] = static_cast<double>(window->ForecastList->ListCount());
    window->Close();
  }
}
BENCHMARK(ForecastThirtyYears)->Unit(benchmark::kMillisecond);

}  // namespace
