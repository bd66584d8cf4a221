// From the user's file to the side list on the screen, with the balances of all accounts, and back into the file, on a
// ledger of 100,000 transactions.
#include "Ledger.h"

#include "app/App.h"

namespace {

void OpenFile(benchmark::State& state) {
  const ShownLedger ledger;
  for (auto _ : state) {
    state.PauseTiming();
    App().ResetApp();
    App().LastFile() = ledger.File.AbsolutePath();
    state.ResumeTiming();
    ledger.Window->InitiateWindow();
    App().PaintPending();
  }
}
BENCHMARK(OpenFile)->Unit(benchmark::kMillisecond);

void SaveFile(benchmark::State& state) {
  const ShownLedger ledger;
  for (auto _ : state) {
    ledger->SQLExecuteSafe("UPDATE Transactions SET Memo = 'Changed' WHERE ID = 1");
    if (!App().SaveFile()) state.SkipWithError("not saved");
  }
}
BENCHMARK(SaveFile)->Unit(benchmark::kMillisecond);

}  // namespace
