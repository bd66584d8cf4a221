#include "printing/ChoosePrinter.h"

#include "prefs/Preferences.h"
#include "ui/GraphicsUtils.h"

Ref<PrinterGraphics> ChoosePrinter(const Ref<PrinterSetup>& setup) {
  setup->SetMaxResolution(300);
  const auto page = PrinterDialog(setup);
  if (!page) return {};
  GraphicsUtils::PrinterHorizontalResolution = setup->HorizontalResolution();
  GraphicsUtils::PrinterVerticalResolution = setup->VerticalResolution();
  return page;
}

Ref<PrinterGraphics> ChoosePrinter() {
  const auto setup = Make<PrinterSetup>();
  setup->SetSetupText(Preferences::PrinterSettings);
  const auto page = ChoosePrinter(setup);
  Preferences::PrinterSettings = setup->SetupText();
  return page;
}
