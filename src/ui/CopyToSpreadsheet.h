// Puts a list on the clipboard as lines with tabs, for a spreadsheet.
#pragma once

class ListBox;

namespace UI {

void CopyToSpreadsheet(const ListBox& list, bool selectedOnly);

}  // namespace UI
