#include "ui/HideShowListBox.h"

namespace HideShowListBox {

void HideRow(CustomListBox& list, int64_t row) {
  list.HiddenRows.push_back({list.TakeRow(row), row});
}

int64_t HiddenRowCount(const CustomListBox& list) {
  return std::ssize(list.HiddenRows);
}

void ShowRow(CustomListBox& list, int64_t position) {
  if (position >= HiddenRowCount(list)) return;
  CustomListBox::HiddenRow hidden = std::move(list.HiddenRows[static_cast<size_t>(position)]);
  list.HiddenRows.erase(list.HiddenRows.begin() + position);
  list.PutRow(hidden.ListIndex, std::move(hidden.Row));
}

// From the last on: then each one finds the rows around it that it was taken from.
void ShowAllRows(CustomListBox& list) {
  for (int64_t count = HiddenRowCount(list); count > 0; --count) ShowRow(list, count - 1);
}

void ResetHiddenRows(CustomListBox& list) {
  list.HiddenRows.clear();
}

AllRows::AllRows(CustomListBox& list) : list_(list) {
  for (int64_t count = HiddenRowCount(list); count > 0; --count) {
    ShowRow(list, count - 1);
    hidden_.insert(list.RowTag(list.LastIndex()).Text());
  }
}

AllRows::~AllRows() {
  if (hidden_.empty()) return;
  for (int64_t row = list_.ListCount() - 1; row >= 0; --row)
    if (hidden_.contains(list_.RowTag(row).Text())) HideRow(list_, row);
}

}  // namespace HideShowListBox
