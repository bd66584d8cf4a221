#include "ui/HideShowListBox.h"

namespace HideShowListBox {

namespace {

// By the list's address, with a reference that tells when the list is gone, so that a new list at the same address
// starts without hidden rows.
struct HiddenRows {
  std::weak_ptr<Object> List;
  std::vector<ToggleRow> Rows;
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
  ToggleRow hidden{.Cells = {}, .ListIndex = row, .RowTag = list.RowTag(row)};
  for (int64_t column = 0; column < list.ColumnCount(); ++column) {
    hidden.Cells.push_back({.Text = list.Cell(row, column),
                            .Tag = list.CellTag(row, column),
                            .Alignment = list.CellAlignment(row, column),
                            .AlignmentOffset = list.CellAlignmentOffset(row, column),
                            .Type = list.CellType(row, column),
                            .Check = list.CellCheck(row, column),
                            .Bold = list.CellBold(row, column),
                            .Italic = list.CellItalic(row, column),
                            .Underline = list.CellUnderline(row, column)});
  }
  FindOrAdd(list).Rows.push_back(std::move(hidden));
  list.RemoveRow(row);
}

int64_t HiddenRowCount(const ListBox& list) {
  const HiddenRows* rows = Find(list);
  return rows ? static_cast<int64_t>(rows->Rows.size()) : 0;
}

const ToggleRow* HiddenRow(const ListBox& list, int64_t position) {
  return position < HiddenRowCount(list) ? &Find(list)->Rows[static_cast<size_t>(position)] : nullptr;
}

void ShowRow(ListBox& list, int64_t position) {
  if (position >= HiddenRowCount(list)) return;
  std::vector<ToggleRow>& rows = Find(list)->Rows;
  const ToggleRow hidden = std::move(rows[static_cast<size_t>(position)]);
  rows.erase(rows.begin() + position);

  list.InsertRow(hidden.ListIndex, {});
  const int64_t row = list.LastIndex();
  list.SetRowTag(row, hidden.RowTag);
  for (int64_t column = 0; column < static_cast<int64_t>(hidden.Cells.size()); ++column) {
    const ToggleCell& cell = hidden.Cells[static_cast<size_t>(column)];
    list.SetCell(row, column, cell.Text);
    if (!cell.Tag.IsNone()) list.SetCellTag(row, column, cell.Tag);
    if (cell.Alignment) list.SetCellAlignment(row, column, cell.Alignment);
    if (cell.AlignmentOffset) list.SetCellAlignmentOffset(row, column, cell.AlignmentOffset);
    if (cell.Type) list.SetCellType(row, column, cell.Type);
    if (cell.Check) list.SetCellCheck(row, column, true);
    if (cell.Bold) list.SetCellBold(row, column, true);
    if (cell.Italic) list.SetCellItalic(row, column, true);
    if (cell.Underline) list.SetCellUnderline(row, column, true);
  }
}

void ResetHiddenRows(ListBox& list) {
  lists.erase(&list);
}

}  // namespace HideShowListBox
