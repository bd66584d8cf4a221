// What the budget page costs for a year, and for the whole ledger.
#include "Ledger.h"

#include <QTemporaryDir>

#include <benchmark/benchmark.h>

#include "app/App.h"
#include "data/Database.h"
#include "mainwindow/MainWindow.h"
#include "prefs/Preferences.h"

namespace {

void ShowBudget(benchmark::State& state) {
  const QTemporaryDir folder;
  const FolderItem file = FolderItem::FromPath(folder.filePath("Ledger.qmd"));
  Ledger().CopyTo(file);
  const Ref<MainWindow> window = App().MainWindowPointer = Make<MainWindow>();
  App().LastFile() = file.AbsolutePath();
  window->InitiateWindow();
  Preferences::BudgetTxRange = 3;
  Preferences::BudgetTxRangeStartDate = Date(state.range(0), 1, 1);
  Preferences::BudgetTxRangeEndDate = Date(2016, 12, 31);
  for (auto _ : state) {
    window->SwitchPage(MainWindow::Budget);
    App().PaintPending();
  }
  App().ResetApp();
  App().MainWindowPointer = nullptr;
}
BENCHMARK(ShowBudget)->Arg(2015)->Arg(1990)->Unit(benchmark::kMillisecond);

}  // namespace
