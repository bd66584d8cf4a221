// The printer dialog of everything that the program puts on paper.
#pragma once

#include "framework/Printing.h"

// Empty when the user cancels. Otherwise GraphicsUtils knows the printer's dots per inch, at most 300. The name tells
// what is printed.
Ref<PrinterGraphics> ChoosePrinter(const QString& name, const Ref<PrinterSetup>& setup);
// On the page that the user set up last. What he changes there stays for the next print.
Ref<PrinterGraphics> ChoosePrinter(const QString& name, bool hasPageRange = false);
