// Prints a list as a ruled table: its headings on top of every page, its texts, its alignments. Columns that don't fit
// beside each other follow on further pages.
//
//   PrintCustomListBox::Print(*RegisterList, "Checking");
#pragma once

#include "controls/CustomListBox.h"
#include "framework/Printing.h"

namespace PrintCustomListBox {

// Asks for the printer. The name tells what the list shows.
void Print(const CustomListBox& list, const QString& name);

// On the pages of a printer that was chosen, in as many copies as the user wants.
void Print(const CustomListBox& list, PrinterGraphics& page);

}  // namespace PrintCustomListBox
