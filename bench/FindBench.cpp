// Searching a large ledger: with everything that can be asked for, and for what stands in every transaction.
#include "Ledger.h"

#include "app/App.h"
#include "find/FindWindow.h"

namespace {

// Opens the window and lets ask fill in the criteria once; the clock then covers the push on OK
// and the drawing of the result. The same search is repeated in each round.
void Find(benchmark::State& state, const std::function<void(FindWindow&)>& ask) {
  const OpenLedger ledger;
  const auto window = Make<FindWindow>();
  window->Show();
  ask(*window);
  for (auto _ : state) {
    window->OKCancelButtonsContainer1->OKButton->Push();
    App().PaintPending();
  }
  // Taken from the last round, to show beside the time how many rows it was spent on.
  state.counters["rows"] = static_cast<double>(window->TxList->ListCount());
  window->Close();
}

void FindByAllCriteria(benchmark::State& state) {
  Find(state, [](FindWindow& window) {
    for (CheckBox* check : {window.DateCheck, window.AmountCheck, window.NumberCheck, window.PayeeCheck,
                            window.MemoCheck, window.CategoryCheck})
      check->SetValue(true);
    // Lies long before the first entry of 2002, so the start date shuts nothing out.
    window.StartDate->SetDateValue(Date(1900, 1, 1));
    // Far above the amounts in the ledger, where the largest deposit is at most 900.
    window.AmountField2->SetText("1000000");
    window.CategoryCombo->SetListIndex(window.CategoryCombo->ListCount() - 1);
  });
}
BENCHMARK(FindByAllCriteria)->Unit(benchmark::kMillisecond);

void FindEverything(benchmark::State& state) {
  Find(state, [](FindWindow& window) {
    // The date is the one criterion switched on here, in contrast to the six above.
    window.DateCheck->SetValue(true);
    window.StartDate->SetDateValue(Date(1900, 1, 1));
  });
}
BENCHMARK(FindEverything)->Unit(benchmark::kMillisecond);

}  // namespace
