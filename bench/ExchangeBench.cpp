// A ledger of 100,000 transactions goes out as a QIF file and comes into an empty data file; as many rows of a table
// come into one account, and into the preview. A statement of 10,000 lines comes into an account that holds them all.
#include "Ledger.h"

#include "app/App.h"
#include "base/TextStream.h"
#include "data/Duplicates.h"
#include "exchange/CsvImport.h"
#include "exchange/OfxImport.h"
#include "exchange/PreviewCsvWindow.h"
#include "exchange/QifExport.h"
#include "exchange/QifImport.h"
#include "exchange/SelectAccountWindow.h"
#include "exchange/WebImportDateWindow.h"

namespace {

void ExportQif(benchmark::State& state) {
  const OpenLedger ledger;
  for (auto _ : state) ImportExport::QIFExport::Export(ledger.Folder.Child("Ledger.qif"));
}
BENCHMARK(ExportQif)->Unit(benchmark::kMillisecond);

void ImportQif(benchmark::State& state) {
  const OpenLedger ledger;
  const FolderItem file = ledger.Folder.Child("Ledger.qif");
  // Has to come before the loop, which empties the tables that the export reads.
  ImportExport::QIFExport::Export(file);
  const auto window = Make<Window>();
  for (auto _ : state) {
    state.PauseTiming();
    // The round before has filled these tables, so they are emptied again, off the clock. Tables
    // not named here, such as Currencies, keep their rows.
    for (const char* table : {"Accounts", "Payees", "Transactions", "Splits", "Investments"})
      ledger->SQLExecuteSafe(QString("DELETE FROM ") + table);
    // Import does not return before its date window is answered, so the push on OK is queued
    // beforehand and runs while that window is in front.
    App().Later([] { App().FrontWindow().As<WebImportDateWindow>()->OKButton->Push(); });
    state.ResumeTiming();
    Data::ImportRun run(*ledger);
    ImportExport::QIFImport::Import(file, *window, false, run);
    if (run.Added.size() < 100000) state.SkipWithError("not imported");
  }
}
BENCHMARK(ImportQif)->Unit(benchmark::kMillisecond)->Iterations(2);

// Writes six columns: date, number, amount, payee, memo and category. Row 13 becomes
// 2/14/2016,13,-0.13,"Shop 13, Inc.",Card payment,Food:Groceries. Days stop at 28, so that they
// exist in every month, and the comma in the payee makes the reader deal with quotes.
void WriteTable(const FolderItem& file) {
  const Ref<TextOutputStream> stream = TextOutputStream::Create(file);
  for (int row = 0; row < 100000; ++row)
    stream->Write(QStringLiteral("%1/%2/2016,%3,%4,\"Shop %5, Inc.\",Card payment,Food:Groceries\n")
                      .arg(row % 12 + 1)
                      .arg(row % 28 + 1)
                      .arg(row)
                      .arg(-row / 100.0)
                      .arg(row % 500)
                      .toUtf8());
  stream->Close();
}

void ImportCsv(benchmark::State& state) {
  const OpenLedger ledger;
  const FolderItem file = ledger.Folder.Child("Table.csv");
  WriteTable(file);
  const auto window = Make<Window>();
  for (auto _ : state) {
    // Two windows follow each other: first the account, then the dates. The answer to the second
    // is queued before OK is pushed in the first, so that it is already waiting when the second
    // comes.
    App().Later([] {
      App().Later([] { App().FrontWindow().As<WebImportDateWindow>()->OKButton->Push(); });
      App().FrontWindow().As<SelectCsvAccountWindow>()->OKButton->Push();
    });
    Data::ImportRun run(*ledger);
    // Columns are counted from 1. The signed amount in column 3 is named twice, as two of the
    // fields are read from it.
    ImportExport::CSVImport::Import(file, *window, true, {.Columns = {1, 2, 3, 3, 4, 5, 6}}, run);
    if (run.Added.size() != 100000) state.SkipWithError("not imported");
  }
}
// One round only, since nothing takes the imported rows out again before another.
BENCHMARK(ImportCsv)->Unit(benchmark::kMillisecond)->Iterations(1);

void PreviewCsv(benchmark::State& state) {
  const OpenLedger ledger;
  const FolderItem file = ledger.Folder.Child("Table.csv");
  WriteTable(file);
  for (auto _ : state) {
    PreviewCsvWindow::Open(file.AbsolutePath());
    App().PaintPending();
    // Closes the preview that this round has opened, so that windows do not pile up and the next
    // FrontWindow is the new one.
    App().FrontWindow()->Close();
  }
}
BENCHMARK(PreviewCsv)->Unit(benchmark::kMillisecond);

void ImportOfx(benchmark::State& state) {
  const OpenLedger ledger;
  const FolderItem file = ledger.Folder.Child("Statement.ofx");
  const Ref<TextOutputStream> stream = TextOutputStream::Create(file);
  stream->Write(
      "OFXHEADER:100\n\n<OFX><BANKMSGSRSV1><STMTTRNRS><STMTRS><BANKACCTFROM><ACCTID>77</BANKACCTFROM>"
      "<BANKTRANLIST>\n");
  // Row 13 gives DTPOSTED 20160214, TRNAMT -0.13 and FITID 13. Month and day are padded to two
  // digits, as the date has no separators, and no FITID comes twice within the statement.
  for (int row = 0; row < 10000; ++row)
    stream->Write(QStringLiteral("<STMTTRN><TRNTYPE>DEBIT<DTPOSTED>2016%1%2<TRNAMT>%3<FITID>%4<NAME>POS Shop %5"
                                 "<MEMO>Card payment</STMTTRN>\n")
                      .arg(row % 12 + 1, 2, 10, QChar('0'))
                      .arg(row % 28 + 1, 2, 10, QChar('0'))
                      .arg(-row / 100.0)
                      .arg(row)
                      .arg(row % 500)
                      .toUtf8());
  stream->Write("</BANKTRANLIST></STMTRS></STMTTRNRS></BANKMSGSRSV1></OFX>");
  stream->Close();
  // Type is ID % 6 for the 20 accounts, so there are accounts of type 0: 6, 12 and 18.
  const int64_t account =
      ledger->SQLSelectSafe("SELECT ID FROM Accounts WHERE Type = 0 LIMIT 1")->Field("ID").Integer();
  // The digits equal the ACCTID of the statement, which ties it to this account. The next
  // statement moves all 100,000 transactions there, so that the search for duplicates has the
  // whole ledger to compare with.
  ledger->SQLExecuteSafe("UPDATE Accounts SET LastFourDigits = '77' WHERE ID = ?", {account});
  ledger->SQLExecuteSafe("UPDATE Transactions SET AccountID = ?", {account});
  // No line of the statement contains a text such as "Filter 7", so the filters add work without a
  // match.
  for (int i = 0; i < 200; ++i)
    ledger->SQLExecuteSafe("INSERT INTO ImportFilters (SearchText, PayeeID, CategoryID) VALUES (?, 1, 1)",
                           {"Filter " + QString::number(i)});
  for (auto _ : state) {
    Data::ImportRun run(*ledger);
    ImportExport::OfxImport::ImportOfx(file, run);
    if (run.Added.size() != 10000) state.SkipWithError("not imported");
    // Part of the measured time, as it belongs to taking in a statement. It needs the run that the
    // import has just filled.
    benchmark::DoNotOptimize(Data::FindDuplicates(*ledger, account, run));
  }
}
BENCHMARK(ImportOfx)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace
