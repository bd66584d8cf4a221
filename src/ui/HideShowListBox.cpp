/*
 * Hiding moves a row out of the list into HiddenRows with the index it had at that moment; showing
 * puts it back at that index. An index only fits the list as it was then, so a full restore runs
 * in reverse order of hiding.
 */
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

AllRows::AllRows(CustomListBox& list) : mList(list) {
  for (int64_t count = HiddenRowCount(list); count > 0; --count) {
    ShowRow(list, count - 1);
    mHidden.insert(list.RowTag(list.LastIndex()).Text());
  }
}

AllRows::~AllRows() {
  if (mHidden.empty()) return;
  // From the bottom up, so that taking a row out doesn't shift the rows still to be checked.
  for (int64_t row = mList.ListCount() - 1; row >= 0; --row)
    if (mHidden.contains(mList.RowTag(row).Text())) HideRow(mList, row);
}

}  // namespace HideShowListBox
