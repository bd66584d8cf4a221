// From the user's file to the side list on the screen, with the balances of all accounts, and back into the file, on a
// ledger of 100,000 transactions.
#include "Ledger.h"

#include <QTemporaryDir>

#include <benchmark/benchmark.h>

#include "app/App.h"
#include "data/Database.h"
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

void SaveFile(benchmark::State& state) {
  const QTemporaryDir folder;
  const FolderItem file = FolderItem::FromPath(folder.filePath("Ledger.qmd"));
  Ledger().CopyTo(file);
  const Ref<MainWindow> window = App().MainWindowPointer = Make<MainWindow>();
  App().LastFile() = file.AbsolutePath();
  window->InitiateWindow();
  for (auto _ : state) {
    App().MainDatabase->SQLExecuteSafe("UPDATE Transactions SET Memo = 'Changed' WHERE ID = 1");
    if (!App().SaveFile()) state.SkipWithError("not saved");
  }
  App().ResetApp();
  App().MainWindowPointer = nullptr;
}
BENCHMARK(SaveFile)->Unit(benchmark::kMillisecond);

}  // namespace
