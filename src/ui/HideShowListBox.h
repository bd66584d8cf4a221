// Takes single rows out of a list and puts them back later, so that a list can be filtered without reading the file.
// Hidden rows are kept with the list, in the order in which they were hidden.
#pragma once

#include <unordered_set>

#include "controls/CustomListBox.h"

namespace HideShowListBox {

void HideRow(CustomListBox& list, int64_t row);
int64_t HiddenRowCount(const CustomListBox& list);
void ShowRow(CustomListBox& list, int64_t position);  // where it stood
void ShowAllRows(CustomListBox& list);
void ResetHiddenRows(CustomListBox& list);  // forgets them

// Puts all rows into the list while it lives, for whoever changes, sorts or sums them; then the same ones are hidden
// again. They are known by their tags.
class AllRows {
 public:
  explicit AllRows(CustomListBox& list);
  ~AllRows();
  AllRows(const AllRows&) = delete;
  AllRows& operator=(const AllRows&) = delete;

 private:
  CustomListBox& mList;
  std::unordered_set<QString> mHidden;
};

}  // namespace HideShowListBox
