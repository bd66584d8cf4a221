#include "ui/HideShowListBox.h"

namespace HideShowListBox {

namespace {

struct HiddenRow {
  ListBox::TakenRow Row;
  int64_t ListIndex;  // where it stood
};

// By the list's address, with a reference that tells when the list is gone, so that a new list at the same address
// starts without hidden rows.
struct HiddenRows {
  std::weak_ptr<Object> List;
  std::vector<HiddenRow> Rows;
};
std::map<const ListBox*, HiddenRows> lists;

HiddenRows* Find(const ListBox& list) {
  const auto found = lists.find(&list);
  if (found == lists.end()) return nullptr;
  if (!found->second.List.expired()) return &found->second;
  lists.erase(found);
  return nullptr;
}

HiddenRows& FindOrAdd(ListBox& list) {
  if (HiddenRows* rows = Find(list)) return *rows;
  return lists[&list] = {list.weak_from_this(), {}};
}

}  // namespace

void HideRow(ListBox& list, int64_t row) {
  FindOrAdd(list).Rows.push_back({list.TakeRow(row), row});
}

int64_t HiddenRowCount(const ListBox& list) {
  const HiddenRows* rows = Find(list);
  return rows ? static_cast<int64_t>(rows->Rows.size()) : 0;
}

void ShowRow(ListBox& list, int64_t position) {
  if (position >= HiddenRowCount(list)) return;
  std::vector<HiddenRow>& rows = Find(list)->Rows;
  HiddenRow hidden = std::move(rows[static_cast<size_t>(position)]);
  rows.erase(rows.begin() + position);
  list.PutRow(hidden.ListIndex, std::move(hidden.Row));
}

// From the last on: then each one finds the rows around it that it was taken from.
void ShowAllRows(ListBox& list) {
  for (int64_t count = HiddenRowCount(list); count > 0; --count) ShowRow(list, count - 1);
}

void ResetHiddenRows(ListBox& list) {
  lists.erase(&list);
}

AllRows::AllRows(ListBox& list) : list_(list) {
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
