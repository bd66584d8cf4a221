/*
 * Keeps the rows of a list with their cells, styles, selection and open folders. The public
 * methods mostly pass on to State, whose Insert and Remove are where rows come and go; they also
 * correct the row numbers kept elsewhere, such as the cursor, the anchor and the open folders.
 * SelCount and NoneSelectedBefore let the selection be found without going through the whole list,
 * so selection has to change through Select. A folder has rows for its children just while it is
 * expanded: the ExpandRow handler adds them, and collapsing removes them.
 */
#include "framework/ListBox.h"

#include "framework/ListBoxState.h"

// What the list keeps of a row

ListCell& ListBox::State::Cell(int64_t row, int64_t column) {
  auto& cells = Row(row).Cells;
  if (column < 0 || column >= MostColumns) throw OutOfBoundsException();
  // Growing may move the cells, so references from earlier calls for this row no longer hold.
  // Writing column 3 in a list of 5 columns makes 5 cells at once.
  if (column >= std::ssize(cells)) cells.resize(static_cast<size_t>(std::max(column + 1, ColumnCount)));
  return cells[static_cast<size_t>(column)];
}

// Reading does not grow the row; a cell that was never made comes back as null.
const ListCell* ListBox::State::Find(int64_t row, int64_t column) const {
  const auto& cells = Row(row).Cells;
  return column >= 0 && column < std::ssize(cells) ? &cells[static_cast<size_t>(column)] : nullptr;
}

const ListCellStyle& ListBox::State::Style(int64_t row, int64_t column) const {
  const ListCell* cell = Find(row, column);
  // Entry 0 also serves cells that do not exist, so Styles must not be empty.
  return Styles[cell ? cell->Style : 0];
}

void ListBox::State::SetStyle(int64_t row, int64_t column, const ListCellStyle& style) {
  // Equal styles share one number. A new one gets the index it is about to have in Styles, which
  // is its size before the push.
  const auto [known, isNew] = StyleNumbers.try_emplace(style, static_cast<uint32_t>(Styles.size()));
  if (isNew) Styles.push_back(style);
  Cell(row, column).Style = known->second;
  Redraw();
}

int64_t ListBox::State::Add(std::unique_ptr<ListRow> row) {
  if (Openings.empty()) return Insert(Count(), std::move(row));
  Opening& opening = Openings.back();
  // The indent must be set before Insert, which by it counts the row as a child and moves End on,
  // so that the next row lands behind this one.
  row->Indent = Row(opening.Folder).Indent + 1;
  return Insert(opening.End, std::move(row));
}

int64_t ListBox::State::Insert(int64_t place, std::unique_ptr<ListRow> row) {
  place = std::clamp<int64_t>(place, 0, Count());
  for (Opening& opening : Openings) {
    if (place <= opening.Folder) ++opening.Folder;
    // A row put exactly at End belongs to the folder just when it is indented deeper. For a folder
    // at 2 with End 5, a deeper row at 5 makes End 6, while one on the folder's level leaves it at
    // 5.
    if (place < opening.End || (place == opening.End && row->Indent > Row(opening.Folder).Indent)) ++opening.End;
  }
  // SelCount is not touched here, so the row has to come in unselected, as those of NewRow and
  // TakeRow do.
  if (place < NoneSelectedBefore) ++NoneSelectedBefore;
  if (place <= Cursor) ++Cursor;
  if (place <= Anchor) ++Anchor;
  Rows.Insert(place, std::move(row));
  LastIndex = place;
  ++Moves;
  ShapeChanged();
  return place;
}

void ListBox::State::Remove(int64_t first, int64_t end) {
  if (first >= end) return;
  // The new number of a row, or -1 for a removed one. When 3 to 5 go, with end 6, row 2 stays, 4
  // becomes -1 and 8 becomes 5.
  auto moved = [&](int64_t row) { return row < first ? row : row < end ? -1 : row - (end - first); };
  for (int64_t row = first; row < end; ++row) SelCount -= Rows[row] && Rows[row]->Selected;  // it may be taken out
  // If a handler removes the folder being opened, further rows go to the folder around it, or to
  // the end of the list.
  std::erase_if(Openings, [&](const Opening& opening) { return moved(opening.Folder) < 0; });
  for (Opening& opening : Openings) {
    opening.Folder = moved(opening.Folder);
    // An End inside the removed range falls back to its start: with 4 to 7 removed, 6 becomes 4.
    opening.End = opening.End >= end ? opening.End - (end - first) : std::min(opening.End, first);
  }
  if (NoneSelectedBefore > first) NoneSelectedBefore = std::max(first, NoneSelectedBefore - (end - first));
  Cursor = moved(Cursor);
  Anchor = moved(Anchor);
  Rows.Remove(first, end);
  ++Moves;
  ShapeChanged();
}

// Goes by indent, so grandchildren count too: with indents 0, 1, 2, 1, 0 the folder at 0 ends at
// 4. Without children the result is row + 1.
int64_t ListBox::State::EndOfFolder(int64_t row) const {
  int64_t end = row + 1;
  while (end < Count() && Row(end).Indent > Row(row).Indent) ++end;
  return end;
}

bool ListBox::State::Select(int64_t row, bool selected) {
  ListRow& chosen = Row(row);
  if (chosen.Selected == selected) return false;
  chosen.Selected = selected;
  SelCount += selected ? 1 : -1;
  // Deselecting leaves the bound alone; it may then be too low, which costs ListIndex() a longer
  // search but no wrong answer.
  if (selected) NoneSelectedBefore = std::min(NoneSelectedBefore, row);
  Redraw();
  return true;
}

bool ListBox::State::SelectOnly(int64_t first, int64_t last) {
  bool changed = false;
  // Counts down the selected rows still to be met, so the walk stops at the last of them and not
  // at the end of the list. Those inside the range stay selected and do not count as a change.
  int64_t toVisit = SelCount;
  for (int64_t row = toVisit ? List.ListIndex() : 0; toVisit > 0; ++row) {
    if (!Row(row).Selected) continue;
    --toVisit;
    if (row < first || row > last) changed |= Select(row, false);
  }
  for (int64_t row = first; row <= last; ++row) changed |= Select(row, true);
  return changed;
}

// Rows

int64_t ListBox::ListCount() const {
  return mState->Count();
}

int64_t ListBox::LastIndex() const {
  // Removing rows does not correct the stored index, so it is limited here; an empty list gives
  // -1.
  return std::min(mState->LastIndex, ListCount() - 1);
}

static std::unique_ptr<ListRow> NewRow(int64_t columns, const QString& text) {
  auto row = std::make_unique<ListRow>();
  // At least one cell, because the text goes into the first.
  row->Cells.resize(static_cast<size_t>(std::max<int64_t>(columns, 1)));
  row->Cells[0].Text = text;
  return row;
}

void ListBox::AddRow(const QString& text, const Variant& tag) {
  AddRow(QStringList(text), tag);
}

void ListBox::AddRow(const QStringList& texts, const Variant& tag) {
  auto row = NewRow(std::max<int64_t>(ColumnCount(), texts.size()), {});
  for (qsizetype column = 0; column < texts.size(); ++column) {
    row->Cells[static_cast<size_t>(column)].Text = texts[column];
  }
  row->Tag = tag;
  mState->Add(std::move(row));
}

void ListBox::AddFolder(const QString& text) {
  auto row = NewRow(ColumnCount(), text);
  row->Folder = true;
  mState->Add(std::move(row));
}

void ListBox::InsertRow(int64_t row, const QString& text, int64_t indent) {
  auto made = NewRow(ColumnCount(), text);
  made->Indent = static_cast<int32_t>(indent);
  mState->Insert(row, std::move(made));
}

void ListBox::RemoveRow(int64_t row) {
  // An expanded folder takes its children along; a collapsed one has no rows for them.
  mState->Remove(row, mState->Row(row).Expanded ? mState->EndOfFolder(row) : row + 1);
}

void ListBox::DeleteAllRows() {
  mState->Remove(0, ListCount());
  mState->Top = 0;
}

void ListBox::RowDeleter::operator()(ListRow* row) const {
  delete row;
}

ListBox::TakenRow ListBox::TakeRow(int64_t row) {
  // Deselected while the row is still there, so that SelCount is right. After the release the list
  // holds null in its place, which Remove allows for.
  mState->Select(row, false);
  TakenRow taken(mState->Rows[row].release());
  mState->Remove(row, row + 1);
  return taken;
}

void ListBox::PutRow(int64_t row, TakenRow taken) {
  mState->Insert(row, std::unique_ptr<ListRow>(taken.release()));
}

Variant ListBox::RowTag(int64_t row) const {
  return mState->Row(row).Tag;
}
void ListBox::SetRowTag(int64_t row, const Variant& tag) {
  mState->Row(row).Tag = tag;
}

void ListBox::SetRowPicture(int64_t row, const Ref<Picture>& picture) {
  mState->Row(row).Image = picture;
  mState->Redraw();
}

// Cells

QString ListBox::Cell(int64_t row, int64_t column) const {
  const ListCell* cell = mState->Find(row, column);
  return cell ? cell->Text : QString();
}

void ListBox::SetCell(int64_t row, int64_t column, const QString& text) {
  ListCell& cell = mState->Cell(row, column);
  if (cell.Text == text) return;
  cell.Text = text;
  mState->Redraw();
}

Variant ListBox::CellTag(int64_t row, int64_t column) const {
  const ListCell* cell = mState->Find(row, column);
  // Tag counts from 1 and 0 means none, so a Tag of 3 is CellTags[2].
  return cell && cell->Tag ? mState->Row(row).CellTags[cell->Tag - 1u] : Variant();
}

void ListBox::SetCellTag(int64_t row, int64_t column, const Variant& tag) {
  ListCell& cell = mState->Cell(row, column);
  auto& tags = mState->Row(row).CellTags;
  if (cell.Tag) {
    // Setting None on a tagged cell empties its place but keeps it for a later tag.
    tags[cell.Tag - 1u] = tag;
  } else if (!tag.IsNone()) {
    if (tags.empty()) tags.reserve(4);
    tags.push_back(tag);
    cell.Tag = static_cast<uint16_t>(tags.size());
  }
}

int64_t ListBox::CellType(int64_t row, int64_t column) const {
  const auto& type = mState->Style(row, column).Type;
  // The cell's own type goes first, then that of its column; beyond the known columns it is a
  // plain cell.
  return type ? *type : column < std::ssize(mState->Columns) ? mState->Column(column).Type : PlainCell;
}

void ListBox::SetCellType(int64_t row, int64_t column, int64_t type) {
  mState->SetStyle(row, column, &ListCellStyle::Type, std::optional(type));
}

bool ListBox::CellCheck(int64_t row, int64_t column) const {
  const ListCell* cell = mState->Find(row, column);
  // The check is kept when the type changes, but counts just while the cell is a check box.
  return cell && cell->Checked && CellType(row, column) == CheckBoxCell;
}

void ListBox::SetCellCheck(int64_t row, int64_t column, bool checked) {
  mState->Cell(row, column).Checked = checked;
  mState->Redraw();
}

void ListBox::SetCellAlignmentOffset(int64_t row, int64_t column, int64_t pixels) {
  mState->SetStyle(row, column, &ListCellStyle::AlignmentOffset, pixels);
}
void ListBox::SetCellUnderline(int64_t row, int64_t column, bool underline) {
  mState->SetStyle(row, column, &ListCellStyle::Underline, underline);
}

// Selection

int64_t ListBox::ListIndex() const {
  if (mState->SelCount == 0) return -1;
  // The reference moves the bound itself, so the next call starts where this one ended. The search
  // needs no end test, because SelCount above 0 promises a selected row.
  int64_t& row = mState->NoneSelectedBefore;
  while (!mState->Row(row).Selected) ++row;
  return row;
}

void ListBox::SetListIndex(int64_t row) {
  if (row < 0 || row >= ListCount()) row = -1;
  // For no selection the range runs from -1 to -2, which is empty, so rows are deselected and none
  // selected.
  mState->SelectOnly(row, row < 0 ? -2 : row);
  mState->Cursor = mState->Anchor = row;
  if (row >= 0) mState->ShowRow(row);
  Raise(&ListBox::Event_Change);
}

bool ListBox::Selected(int64_t row) const {
  return mState->Row(row).Selected;
}

void ListBox::SetSelected(int64_t row, bool selected) {
  bool changed =
      selected && mState->SelectionType == SelectOne ? mState->SelectOnly(row, row) : mState->Select(row, selected);
  // Unlike SetListIndex, this raises the event just when something changed.
  if (changed) Raise(&ListBox::Event_Change);
}

int64_t ListBox::SelCount() const {
  return mState->SelCount;
}
void ListBox::SetSelectionType(int64_t type) {
  mState->SelectionType = type;
}
void ListBox::SetRequiresSelection(bool required) {
  mState->RequiresSelection = required;
}

// Folders

bool ListBox::Hierarchical() const {
  return mState->Hierarchical;
}

void ListBox::SetHierarchical(bool hierarchical) {
  mState->Hierarchical = hierarchical;
  mState->Redraw();
}

bool ListBox::Expanded(int64_t row) const {
  return mState->Row(row).Expanded;
}

void ListBox::SetExpanded(int64_t row, bool expanded) {
  ListRow& folder = mState->Row(row);
  if (!folder.Folder || folder.Expanded == expanded) return;
  folder.Expanded = expanded;
  mState->Redraw();
  if (!expanded) {
    // The children are gone before the event, and the next expansion has to add them anew.
    mState->Remove(row + 1, mState->EndOfFolder(row));
    return Raise(&ListBox::Event_CollapseRow, row);
  }

  // Until the handler has ended, also by an exception, new rows are children of this folder.
  struct Opening {
    Opening(State& state, int64_t folder) : List(state), Depth(state.Openings.size()) {
      // End begins right behind the folder, where the first child goes.
      List.Openings.push_back({folder, folder + 1});
    }
    // Remove may have dropped this entry already; without the minimum, resize would then add an
    // invented one.
    ~Opening() { List.Openings.resize(std::min(List.Openings.size(), Depth)); }
    State& List;
    size_t Depth;
  } opening(*mState, row);
  Raise(&ListBox::Event_ExpandRow, row);
}
