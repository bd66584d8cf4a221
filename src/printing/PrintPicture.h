// Prints a picture over the whole page, in as many copies as the user wants.
#pragma once

#include "framework/Printing.h"

// Asks for the printer, on a page of its usual size.
void PrintPicture(const Picture& picture, const QString& name);

// On a printer that was chosen; the part of the picture that begins at a left edge.
void PrintPicture(const Picture& picture, PrinterGraphics& page, int64_t left = 0);
