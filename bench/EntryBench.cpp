// Opening an entry and recording it, on a ledger of 100,000 transactions.
#include "Ledger.h"

#include "app/App.h"
#include "transactions/TransactionContainer.h"
#include "transactions/TransactionWindow.h"

namespace {

Ref<TransactionWindow> NewEntry() {
  // The assignment inside the options sets the current account of the application and the account
  // of the window to the same ID.
  return Make<TransactionWindow>(UI::ItemOptions{.AccountId = App().CurrentAccountID = 1});
}

void OpenEntry(benchmark::State& state) {
  // Not named again, but needed: it sets App().MainDatabase and closes it at the end.
  const OpenLedger ledger;
  for (auto _ : state) benchmark::DoNotOptimize(NewEntry());
}
BENCHMARK(OpenEntry)->Unit(benchmark::kMillisecond);

void RecordEntry(benchmark::State& state) {
  const OpenLedger ledger;
  for (auto _ : state) {
    // Opening and filling the window stays off the clock, so the time begins with the push of the
    // button. Each round leaves one more entry in the ledger.
    state.PauseTiming();
    const auto window = NewEntry();
    const TransactionContainer& panel = *window->Panel;
    panel.PayeeCombo->SetListIndex(0);
    panel.CategoryCombo->SetListIndex(panel.CategoryCombo->ListCount() - 1);
    panel.DebitField->SetText("12.50");
    state.ResumeTiming();
    window->RecordButtonPush();
    // A refused entry would return quickly and pass for a good time, so it ends the benchmark with
    // an error.
    if (window->ButtonResult != ButtonResultWindow::Saved) state.SkipWithError("not recorded");
  }
}
BENCHMARK(RecordEntry)->Unit(benchmark::kMillisecond);

}  // namespace
