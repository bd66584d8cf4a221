// A ledger of 100,000 transactions goes out as a QIF file and comes into an empty data file.
#include "Ledger.h"

#include <QTemporaryDir>

#include <benchmark/benchmark.h>

#include "app/App.h"
#include "data/Database.h"
#include "exchange/QifExport.h"
#include "exchange/QifImport.h"
#include "exchange/WebImportDateWindow.h"

namespace {

class Exchange {
  QTemporaryDir mFolder;

 public:
  Exchange() {
    const FolderItem copy = Child("Ledger.qmd");
    Ledger().CopyTo(copy);
    App().MainDatabase = Make<Data::Database>();
    App().MainDatabase->DatabaseFile = copy;
    App().MainDatabase->Connect();
  }
  ~Exchange() { App().MainDatabase = nullptr; }
  FolderItem Child(const QString& name) const { return FolderItem::FromPath(mFolder.filePath(name)); }
};

void ExportQif(benchmark::State& state) {
  const Exchange exchange;
  for (auto _ : state) ImportExport::QIFExport::Export(exchange.Child("Ledger.qif"));
}
BENCHMARK(ExportQif)->Unit(benchmark::kMillisecond);

void ImportQif(benchmark::State& state) {
  const Exchange exchange;
  const FolderItem file = exchange.Child("Ledger.qif");
  ImportExport::QIFExport::Export(file);
  const auto window = Make<Window>();
  for (auto _ : state) {
    state.PauseTiming();
    for (const char* table : {"Accounts", "Payees", "Transactions", "Splits", "Investments"})
      App().MainDatabase->SQLExecuteSafe(QString("DELETE FROM ") + table);
    App().Later([] { App().FrontWindow().As<WebImportDateWindow>()->OKButton->Push(); });
    state.ResumeTiming();
    std::vector<int64_t> transactions;
    ImportExport::QIFImport::Import(file, *window, false, transactions);
    if (transactions.size() < 100000) state.SkipWithError("not imported");
  }
}
BENCHMARK(ImportQif)->Unit(benchmark::kMillisecond)->Iterations(2);

}  // namespace
