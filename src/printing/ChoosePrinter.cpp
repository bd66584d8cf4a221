/*
 * Shows the printer dialog; one variant takes a setup that the caller made, the other wraps it and
 * carries the stored page settings in and out.
 */
#include "printing/ChoosePrinter.h"

#include "prefs/Preferences.h"
#include "ui/GraphicsUtils.h"

Ref<PrinterGraphics> ChoosePrinter(const QString& name, const Ref<PrinterSetup>& setup) {
  setup->SetDocumentName(name);
  setup->SetMaxResolution(300);
  const auto page = PrinterDialog(setup);
  if (!page) return {};
  // Read only after the dialog, where the user picks the printer; a cancel leaves the old values.
  GraphicsUtils::PrinterHorizontalResolution = setup->HorizontalResolution();
  GraphicsUtils::PrinterVerticalResolution = setup->VerticalResolution();
  return page;
}

Ref<PrinterGraphics> ChoosePrinter(const QString& name, bool hasPageRange) {
  const auto setup = Make<PrinterSetup>();
  setup->HasPageRange = hasPageRange;
  setup->SetSetupText(Preferences::PrinterSettings);
  const auto page = ChoosePrinter(name, setup);
  Preferences::PrinterSettings = setup->SetupText();
  return page;
}
