// The charts of the reports page.
#include "Ledger.h"

#include "data/Database.h"
#include "reports/ExpensesChart.h"
#include "reports/NetWorthChart.h"

#include <benchmark/benchmark.h>

namespace {

// Within this namespace the name means this function and hides the class of Ledger.h. It opens the
// shared file itself and not a copy, so benchmarks here must only read.
Ref<Data::Database> OpenLedger() {
  const auto database = Make<Data::Database>();
  database->DatabaseFile = Ledger();
  database->Connect();
  return database;
}

void DrawExpenses(benchmark::State& state) {
  const auto database = OpenLedger();
  Reporting::Selection selection;
  // Wider than the dates of the ledger, so no entry falls outside.
  selection.Periods = {{Date(2000, 1, 1), Date(2030, 12, 31)}};
  // The argument of the benchmark carries the enumerator as a number; see Arg below.
  selection.By = static_cast<Reporting::Subtotal>(state.range(0));
  selection.Accounts.All = selection.Payees.All = selection.Categories.All = true;
  for (auto _ : state) benchmark::DoNotOptimize(Reporting::ExpensesChart(*database, selection, 600, 600));
}
BENCHMARK(DrawExpenses)->Arg(Reporting::ByCategory)->Arg(Reporting::ByPayee)->Unit(benchmark::kMillisecond);

void DrawNetWorth(benchmark::State& state) {
  const auto database = OpenLedger();
  for (auto _ : state) benchmark::DoNotOptimize(Reporting::NetWorthChart(*database, 600, 600));
}
BENCHMARK(DrawNetWorth)->Unit(benchmark::kMillisecond);

}  // namespace
