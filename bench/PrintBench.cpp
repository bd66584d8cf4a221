// Printing a register of 5,000 rows into a PDF file, on some hundred pages.
#include <QPrinter>
#include <QTemporaryDir>

#include <benchmark/benchmark.h>

#include "controls/CustomListBox.h"
#include "framework/Window.h"
#include "printing/PrintCustomListBox.h"
#include "ui/GraphicsUtils.h"

namespace {

// Filling the list and setting up the printer stay off the clock; a round prints the whole
// register again.
void PrintRegister(benchmark::State& state) {
  const QTemporaryDir folder;
  const auto window = Make<Window>();
  auto* list = window->Add<CustomListBox>({0, 0, 700, 400});
  list->SetHasHeading(true);
  list->SetColumnCount(7);
  for (int64_t row = 0; row < 5000; ++row) {
    list->AddRow("2016-03-09");
    // The text depends on row and column, so cells differ in width: row 12, column 3 reads "Text
    // 36".
    for (int64_t column = 1; column < 7; ++column) list->SetCell(row, column, "Text " + QString::number(row * column));
  }
  const auto setup = Make<PrinterSetup>();
  // The ending .pdf makes QPrinter write a PDF file. The resolutions are asked for after this and
  // stored for the whole program before the first page is begun.
  setup->Printer().setOutputFileName(folder.filePath("Register.pdf"));
  GraphicsUtils::PrinterHorizontalResolution = setup->HorizontalResolution();
  GraphicsUtils::PrinterVerticalResolution = setup->VerticalResolution();
  for (auto _ : state) {
    PrinterGraphics page(setup);
    PrintCustomListBox::Print(*list, page);
  }
}
BENCHMARK(PrintRegister)->Unit(benchmark::kMillisecond);

}  // namespace
