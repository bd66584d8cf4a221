// What a report costs over a large ledger, from the click in the side list until it stands in the window: a year, and
// all.
#include "Ledger.h"

#include "app/App.h"
#include "reports/ReportsPage.h"

namespace {

void ShowReport(benchmark::State& state) {
  const ShownLedger ledger;
  ledger->SQLExecuteSafe(
      "INSERT INTO SavedReports (ID, Type, Period, CustomDateRange, Subtotal, Accounts, Categories, Payees) "
      "VALUES (1, ?, 6, ? || '-01-01:2030-12-31', 0, 'all', 'all', 'all')",
      {state.range(0), QString::number(state.range(1))});
  ledger.Window->SwitchPage(MainWindow::Reports);
  for (auto _ : state) {
    ledger.Window->ReportsView->ShowSavedReport(1);
    App().PaintPending();
  }
}
BENCHMARK(ShowReport)
    ->ArgNames({"type", "from"})
    ->ArgsProduct({{ReportOptions::CashFlow, ReportOptions::CashFlowDetails, ReportOptions::ExpensesChart,
                    ReportOptions::NetWorthChart},
                   {2015, 1990}})
    ->Unit(benchmark::kMillisecond);

}  // namespace
