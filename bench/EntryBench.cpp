// Opening an entry and recording it, on a ledger of 100,000 transactions.
#include "Ledger.h"

#include <QTemporaryDir>

#include <benchmark/benchmark.h>

#include "app/App.h"
#include "data/Database.h"
#include "transactions/TransactionContainer.h"
#include "transactions/TransactionWindow.h"

namespace {

// A copy of the ledger that may be written to.
class OpenCopy {
  QTemporaryDir mFolder;

 public:
  OpenCopy() {
    const FolderItem file = FolderItem::FromPath(mFolder.filePath("Ledger.qmd"));
    Ledger().CopyTo(file);
    App().MainDatabase = Make<Data::Database>();
    App().MainDatabase->DatabaseFile = file;
    App().MainDatabase->Connect();
    App().CurrentAccountID =
        App().MainDatabase->SQLSelectSafe("SELECT AccountID FROM Transactions LIMIT 1")->FieldAt(0).Integer();
  }
  ~OpenCopy() { App().MainDatabase = nullptr; }
};

Ref<TransactionWindow> NewEntry() {
  return Make<TransactionWindow>(UI::ItemOptions{.AccountId = App().CurrentAccountID});
}

void OpenEntry(benchmark::State& state) {
  const OpenCopy ledger;
  for (auto _ : state) benchmark::DoNotOptimize(NewEntry());
}
BENCHMARK(OpenEntry)->Unit(benchmark::kMillisecond);

void RecordEntry(benchmark::State& state) {
  const OpenCopy ledger;
  for (auto _ : state) {
    state.PauseTiming();
    const auto window = NewEntry();
    const TransactionContainer& panel = *window->Panel;
    panel.PayeeCombo->SetListIndex(0);
    panel.CategoryCombo->SetListIndex(panel.CategoryCombo->ListCount() - 1);
    panel.DebitField->SetText("12.50");
    state.ResumeTiming();
    window->RecordButtonPush();
    if (window->ButtonResult != ButtonResultWindow::Saved) state.SkipWithError("not recorded");
  }
}
BENCHMARK(RecordEntry)->Unit(benchmark::kMillisecond);

}  // namespace
