// Takes single rows out of a list and puts them back later, so that a list can be filtered without reading the file.
// Hidden rows are kept with the list, in the order in which they were hidden.
#pragma once

#include "framework/ListBox.h"

namespace HideShowListBox {

struct ToggleCell {
  QString Text;
  Variant Tag;
  int64_t Alignment = 0, AlignmentOffset = 0, Type = 0;
  bool Check = false, Bold = false, Italic = false, Underline = false;
};
struct ToggleRow {
  std::vector<ToggleCell> Cells;
  int64_t ListIndex = 0;  // where the row stood
  Variant RowTag;
};

void HideRow(ListBox& list, int64_t row);
int64_t HiddenRowCount(const ListBox& list);
const ToggleRow* HiddenRow(const ListBox& list, int64_t position);  // null past the end
void ShowRow(ListBox& list, int64_t position);
void ResetHiddenRows(ListBox& list);  // forgets them

}  // namespace HideShowListBox
