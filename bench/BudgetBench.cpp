// What the budget page costs for a year, and for the whole ledger.
#include "Ledger.h"

#include "app/App.h"
#include "prefs/Preferences.h"

namespace {

void ShowBudget(benchmark::State& state) {
  const ShownLedger ledger;
  Preferences::BudgetTxRange = Preferences::CustomDates;
  Preferences::BudgetTxRangeStartDate = Date(state.range(0), 1, 1);
  Preferences::BudgetTxRangeEndDate = Date(2016, 12, 31);
  for (auto _ : state) {
    ledger.Window->SwitchPage(MainWindow::Budget);
    App().PaintPending();
  }
}
BENCHMARK(ShowBudget)->Arg(2015)->Arg(1990)->Unit(benchmark::kMillisecond);

}  // namespace
