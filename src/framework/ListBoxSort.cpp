// Sorting of a list box. The comparison belongs to the list's owner and needn't be consistent: an order may run in a
// circle. A merge sort ends whatever it is told and loses no row.
#include <numeric>
#include <span>

#include "base/Text.h"
#include "framework/ListBoxState.h"

int64_t ListBox::SortedColumn() const {
  return mState->SortedColumn;
}

void ListBox::SetSortedColumn(int64_t column) {
  mState->SortedColumn = std::max<int64_t>(column, -1);
  mState->Redraw();
}

int64_t ListBox::SortDirection(int64_t column) const {
  return mState->Column(column).Direction;
}

void ListBox::SetSortDirection(int64_t column, int64_t direction) {
  mState->Column(column).Direction = direction;
  mState->Redraw();
}

void ListBox::PressHeader(int64_t column) {
  if (column >= 0 && column < ColumnCount()) mState->PressHeading(column, false);
}

void ListBox::State::PressHeading(int64_t column, bool turn) {
  int64_t sortedBefore = SortedColumn, directionBefore = Column(column).Direction;
  if (turn) {
    bool down = column == SortedColumn && directionBefore != Descending;
    Column(column).Direction = down ? Descending : Ascending;
  }
  SortedColumn = column;
  Redraw();
  if (List.Raise(&ListBox::Event_HeaderPressed, column)) {
    SortedColumn = sortedBefore;
    Column(column).Direction = directionBefore;
  } else {
    List.Sort();
  }
}

namespace {

// Equal rows keep their order. The room to sort in is as large as what is sorted.
template <class Overtakes, class Fetch>
void MergeSort(std::span<uint32_t> order, std::span<uint32_t> room, const Overtakes& overtakes, const Fetch& fetch) {
  if (order.size() < 2) return;
  const size_t middle = order.size() / 2;
  MergeSort(order.first(middle), room, overtakes, fetch);
  MergeSort(order.subspan(middle), room, overtakes, fetch);
  if (!overtakes(order[middle], order[middle - 1])) return;
  const std::span<uint32_t> left = room.first(middle);
  std::copy(order.begin(), order.begin() + middle, left.begin());
  size_t next = 0, right = middle, out = 0;
  while (next < middle && right < order.size()) {
    if (right + 2 < order.size()) fetch(order[right + 1], order[right + 2]);
    if (next + 2 < middle) fetch(left[next + 1], left[next + 2]);
    order[out++] = overtakes(order[right], left[next]) ? order[right++] : left[next++];
  }
  std::copy(left.begin() + next, left.end(), order.begin() + out);
}

// Where each text stands in the order of names. Most columns hold few different ones, and comparing them takes long.
std::vector<int> Places(const std::vector<QString>& texts) {
  QHash<QString, int> places;
  for (const QString& text : texts) places.insert(text, 0);
  QStringList names = places.keys();
  std::sort(names.begin(), names.end(), [](const QString& a, const QString& b) { return Compare(a, b) < 0; });
  int place = 0;
  for (qsizetype i = 1; i < names.size(); ++i) places[names[i]] = Compare(names[i - 1], names[i]) ? ++place : place;
  std::vector<int> found;
  for (const QString& text : texts) found.push_back(places.value(text));
  return found;
}

}  // namespace

void ListBox::Sort() {
  int64_t column = SortedColumn();
  if (column < 0 || ListCount() < 2) return;
  int64_t first = SortDirection(column) == Descending ? -1 : 1;

  // Folders move with their children, and only the rows of the outermost level are ordered.
  std::vector<int64_t> starts;
  for (int64_t row = 0; row < ListCount(); ++row) {
    if (row == 0 || mState->Row(row).Indent == 0) starts.push_back(row);
  }
  starts.push_back(ListCount());

  std::vector<int> places;
  auto compareTexts = [&](uint32_t a, uint32_t b) {
    if (places.empty()) {
      std::vector<QString> texts;
      for (size_t i = 0; i + 1 < starts.size(); ++i) texts.push_back(Cell(starts[i], column));
      places = Places(texts);
    }
    return places[a] - places[b];
  };
  // Whether one has to go in front of another that stands before it now.
  auto overtakes = [&](uint32_t behind, uint32_t before) {
    int64_t result = 0;
    if (!Event_CompareRows(starts[before], starts[behind], column, result)) result = compareTexts(before, behind);
    return first * result > 0;
  };

  // Long lists lie scattered in memory: rows are called into the cache a little before they are compared.
  auto fetch = [&](uint32_t soon, uint32_t later) {
    const ListRow& row = mState->Row(starts[soon]);
    __builtin_prefetch(row.Cells.data() + column);
    __builtin_prefetch(row.CellTags.data());
    __builtin_prefetch(&mState->Row(starts[later]));
  };
  std::vector<uint32_t> order(starts.size() - 1), room(order.size());
  std::iota(order.begin(), order.end(), 0u);
  const uint64_t moves = mState->Moves;
  MergeSort(order, room, overtakes, fetch);
  if (moves != mState->Moves) return;  // the comparison itself changed the list

  GapBuffer<std::unique_ptr<ListRow>> sorted;
  for (uint32_t block : order) {
    for (int64_t row = starts[block]; row < starts[block + 1]; ++row) {
      sorted.Insert(sorted.Size(), std::move(mState->Rows[row]));
    }
  }
  mState->Rows = std::move(sorted);
  mState->NoneSelectedBefore = 0;
  mState->Cursor = mState->Anchor = -1;
  ++mState->Moves;
  mState->Redraw();
}
