// Takes single rows out of a list and puts them back later, so that a list can be filtered without reading the file.
// Hidden rows are kept with the list, in the order in which they were hidden.
#pragma once

#include <unordered_set>

#include "framework/ListBox.h"

namespace HideShowListBox {

void HideRow(ListBox& list, int64_t row);
int64_t HiddenRowCount(const ListBox& list);
void ShowRow(ListBox& list, int64_t position);  // where it stood
void ShowAllRows(ListBox& list);
void ResetHiddenRows(ListBox& list);  // forgets them

// Puts all rows into the list while it lives, for whoever changes, sorts or sums them; then the same ones are hidden
// again. They are known by their tags.
class AllRows {
 public:
  explicit AllRows(ListBox& list);
  ~AllRows();
  AllRows(const AllRows&) = delete;
  AllRows& operator=(const AllRows&) = delete;

 private:
  ListBox& list_;
  std::unordered_set<QString> hidden_;
};

}  // namespace HideShowListBox
