// From the user's file to the side list on the screen, with the balances of all accounts, on a ledger of 100,000
// transactions.
#include "Ledger.h"

#include <QTemporaryDir>

#include <benchmark/benchmark.h>

#include "app/App.h"
#include "mainwindow/MainWindow.h"

namespace {

void OpenFile(benchmark::State& state) {
  const QTemporaryDir folder;
  const FolderItem file = FolderItem::FromPath(folder.filePath("Ledger.qmd"));
  Ledger().CopyTo(file);
  const Ref<MainWindow> window = App().MainWindowPointer = Make<MainWindow>();
  for (auto _ : state) {
    App().LastFile() = file.AbsolutePath();
    window->InitiateWindow();
    App().PaintPending();
    state.PauseTiming();
    App().ResetApp();
    state.ResumeTiming();
  }
  App().MainWindowPointer = nullptr;
}
BENCHMARK(OpenFile)->Unit(benchmark::kMillisecond);

}  // namespace
