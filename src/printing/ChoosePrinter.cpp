#include "printing/ChoosePrinter.h"

#include "ui/GraphicsUtils.h"

Ref<PrinterGraphics> ChoosePrinter(const Ref<PrinterSetup>& setup) {
  setup->SetMaxResolution(300);
  const auto page = PrinterDialog(setup);
  if (!page) return {};
  GraphicsUtils::PrinterHorizontalResolution = setup->HorizontalResolution();
  GraphicsUtils::PrinterVerticalResolution = setup->VerticalResolution();
  return page;
}
