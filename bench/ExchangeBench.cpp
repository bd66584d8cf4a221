// A ledger of 100,000 transactions goes out as a QIF file and comes into an empty data file; as many rows of a table
// come into one account, and into the preview.
#include "Ledger.h"

#include <QTemporaryDir>

#include <benchmark/benchmark.h>

#include "app/App.h"
#include "base/TextStream.h"
#include "data/Database.h"
#include "exchange/CsvImport.h"
#include "exchange/PreviewCsvWindow.h"
#include "exchange/QifExport.h"
#include "exchange/QifImport.h"
#include "exchange/SelectAccountWindow.h"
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

void WriteTable(const FolderItem& file) {
  const Ref<TextOutputStream> stream = TextOutputStream::Create(file);
  for (int row = 0; row < 100000; ++row)
    stream->WriteLine(QStringLiteral("%1/%2/2016,%3,%4,\"Shop %5, Inc.\",Card payment,Food:Groceries")
                          .arg(row % 12 + 1)
                          .arg(row % 28 + 1)
                          .arg(row)
                          .arg(-row / 100.0)
                          .arg(row % 500)
                          .toUtf8());
  stream->Close();
}

void ImportCsv(benchmark::State& state) {
  const Exchange exchange;
  const FolderItem file = exchange.Child("Table.csv");
  WriteTable(file);
  const auto window = Make<Window>();
  for (auto _ : state) {
    App().Later([] {
      App().Later([] { App().FrontWindow().As<WebImportDateWindow>()->OKButton->Push(); });
      App().FrontWindow().As<SelectCsvAccountWindow>()->OKButton->Push();
    });
    std::vector<int64_t> transactions;
    ImportExport::CSVImport::Import(file, *window, true, {.Columns = {1, 2, 3, 3, 4, 5, 6}}, transactions);
    if (transactions.size() != 100000) state.SkipWithError("not imported");
  }
}
BENCHMARK(ImportCsv)->Unit(benchmark::kMillisecond)->Iterations(2);

void PreviewCsv(benchmark::State& state) {
  const Exchange exchange;
  const FolderItem file = exchange.Child("Table.csv");
  WriteTable(file);
  for (auto _ : state) {
    PreviewCsvWindow::Open(file.AbsolutePath());
    App().PaintPending();
    App().FrontWindow()->Close();
  }
}
BENCHMARK(PreviewCsv)->Unit(benchmark::kMillisecond);

}  // namespace
