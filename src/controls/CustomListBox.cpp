/*
 * Adds to the list box its own colours and grid lines, an active state that chooses the highlight,
 * type-ahead and measurements of columns and scrollbars. Painting doubles as the check for
 * changes: Event_Painted compares the scroll position, size and column widths with those it last
 * saw and raises an event for each difference. The scrollbar's thickness is measured on opening,
 * and the functions that reckon with visible space rely on it.
 */
#include "controls/CustomListBox.h"

#include "base/Text.h"

CustomListBox::CustomListBox() : TimerSearch(this) {
  // The commands belong to the list while it has the focus, whether or not its owner does something with them.
  const std::pair<const char*, const Event<void()>*> commands[] = {
      {"EditCopy", &EditCopy}, {"EditPaste", &EditPaste}, {"EditClear", &EditClear}, {"EditSelectAll", &EditSelectAll}};
  // The table ends with the constructor, but each handler copies a pointer to a member of the
  // list, so it runs what that event holds when the command comes.
  for (const auto& [name, event] : commands) AddMenuHandler(name, [event] { (*event)(); });
}

void CustomListBox::Event_GotFocus() {
  mIsActive = true;
  ListBox::Event_GotFocus();
}

void CustomListBox::Event_LostFocus() {
  // With IgnoreLostFocus the list stays active until SetIsActive(false) is called.
  if (!IgnoreLostFocus) mIsActive = false;
  ListBox::Event_LostFocus();
}

void CustomListBox::Event_Open() {
  // The bar's thickness is what one column that fills the list leaves free.
  if (!AutoHideScrollbars()) {
    const int64_t count = ColumnCount();
    const QString widths = ColumnWidths();
    SetColumnCount(1);
    SetColumnWidths("*");
    // A list 200 wide with a border, whose single column gets 183, has a bar of 200 - 183 - 2 =
    // 15. The saved columns are then put back.
    mScrollbarSize = Width() - WidthActual(0) - (Border() ? 2 : 0);
    SetColumnCount(count);
    SetColumnWidths(widths);
  }
  ListBox::Event_Open();
}

void CustomListBox::SetIsActive(bool active) {
  // In other lists the focus alone decides.
  if (!IgnoreLostFocus) return;
  mIsActive = active;
  // The highlight colours are chosen while painting, so a change shows only after the rows are
  // redrawn.
  for (int64_t row = 0; row < ListCount(); ++row) RedrawCell(row, -1);
  active ? Activated() : Deactivated();
}

void CustomListBox::CheckScrolled() {
  if (mOldScrollPosition == ScrollPosition() && mOldScrollPositionX == ScrollPositionX()) return;
  // Stored before the event, so that a handler that leads back here does not raise it again for
  // the same position.
  mOldScrollPosition = ScrollPosition();
  mOldScrollPositionX = ScrollPositionX();
  Event_Scrolled();
}

bool CustomListBox::Event_MouseWheel(int64_t x, int64_t y, int64_t deltaX, int64_t deltaY) {
  CheckScrolled();
  return ListBox::Event_MouseWheel(x, y, deltaX, deltaY);
}

// The first one only remembers what it finds.
void CustomListBox::Event_Painted() {
  CheckScrolled();

  // A width of -1 means that no painting has been seen yet, so there is no earlier size to
  // compare.
  const bool resized = (mOldWidth != Width() || mOldHeight != Height()) && mOldWidth != -1;
  mOldWidth = Width();
  mOldHeight = Height();
  if (resized) Event_Resized();

  std::vector<int64_t> widths;
  for (int64_t column = 0; column < ColumnCount(); ++column) widths.push_back(WidthActual(column));
  // The new widths are stored before a handler runs. Columns that were 0 wide or have just been
  // added raise no event.
  const std::vector<int64_t> old = std::exchange(mColumnWidths, widths);
  for (size_t column = 0; column < std::min(old.size(), widths.size()); ++column)
    if (old[column] != 0 && old[column] != widths[column]) Event_HeaderResized(static_cast<int64_t>(column));
  ListBox::Event_Painted();
}

QColor CustomListBox::HighlightColor() const {
  return mIsActive ? OSTheme::HighlightColor : OSTheme::HighlightInactiveColor;
}

QColor CustomListBox::HighlightTextColor() const {
  return mIsActive ? OSTheme::HighlightTextColor : OSTheme::HighlightInactiveTextColor;
}

// A hierarchical list can show its selection behind the text of the first column alone.
bool CustomListBox::HighlightsText() const {
  return Hierarchical() && !HierarchicalFullRowHighlight;
}

bool CustomListBox::Event_CellBackgroundPaint(Graphics& g, int64_t row, int64_t column) {
  if (CustomBgColor || CustomInactiveBgColor) {
    // Even rows take CustomBgColor and odd ones CustomBgColor2; in an inactive list
    // CustomInactiveBgColor, if set, replaces both.
    QColor color = row % 2 == 0 ? CustomBgColor.value_or(Qt::black) : CustomBgColor2;
    if (CustomInactiveBgColor && !mIsActive) color = *CustomInactiveBgColor;
    g.SetForeColor(color);
    g.FillRect(0, 0, g.Width(), g.Height());
  }
  // When the base event returns true, the selection and the grid lines are left out.
  if (ListBox::Event_CellBackgroundPaint(g, row, column)) return true;

  const bool selected = Selected(row);
  if (selected && !HighlightsText()) {
    g.SetForeColor(HighlightColor());
    g.FillRect(0, 0, g.Width(), g.Height());
  }
  g.SetForeColor(CustomGridLineColor);
  if (HasCustomVerticalGridLines) g.FillRect(g.Width() - 1, 0, 1, g.Height());
  if (HasCustomHorizontalGridLines) g.FillRect(0, g.Height() - 1, g.Width(), 1);
  // Also true for a selected row whose text alone is highlighted: Event_CellTextPaint fills that
  // part.
  return selected;
}

QColor CustomListBox::CellTextColor(int64_t, int64_t) const {
  return CustomTextColor.value_or(Qt::black);
}

bool CustomListBox::Event_CellTextPaint(Graphics& g, int64_t row, int64_t column, int64_t x, int64_t y) {
  // Colour and size are set before the base event, so that whatever it draws starts with them.
  g.SetForeColor(CellTextColor(row, column));
  if (CustomTextSize) g.SetTextSize(*CustomTextSize);
  if (ListBox::Event_CellTextPaint(g, row, column, x, y)) return true;
  if (!Selected(row)) return false;

  if (HighlightsText()) {
    // The other columns have no highlight behind them and keep their own text colour.
    if (column != 0) return false;
    g.SetForeColor(HighlightColor());
    // The fill and the text share one drawing colour, so the text's is set after this.
    g.FillRect(x, 0, static_cast<int64_t>(g.StringWidth(Cell(row, column))), g.Height());
  }
  g.SetForeColor(HighlightTextColor());
  return false;
}

// Type-ahead: what is typed within a burst is the beginning of the text that is looked for.
bool CustomListBox::Event_KeyDown(const QString& key) {
  if (ListBox::Event_KeyDown(key)) return true;
  // The timer starts with the first key and is not restarted by the next ones. "s" and "a" within
  // its run look for "s", then "sa"; when it fires, the text is cleared and the next key begins
  // anew.
  if (TimerSearch.Mode() == Timer::Off) {
    TimerSearch.Action = [this] { theSearchable.clear(); };
    TimerSearch.Start(1250);
  }
  theSearchable += key;
  return SelectTyped();
}

bool CustomListBox::SelectTyped() {
  // Without a sorted column, which is a value below 0, the first one is searched.
  const int64_t column = std::max<int64_t>(SortedColumn(), 0);
  for (int64_t row = 0; row < ListCount(); ++row) {
    if (!StartsWith(Cell(row, column), theSearchable)) continue;
    SetListIndex(row);
    SetScrollPosition(row);
    return true;
  }
  return false;
}

int64_t CustomListBox::VerticalScrollbarWidth() const {
  // Height 200 less a header of 20 leaves 180: 9 rows of 20 fit exactly and need no bar, 10 do.
  return Height() - ListBox::HeaderHeight() < RowHeight() * ListCount() ? mScrollbarSize : 0;
}

int64_t CustomListBox::HorizontalScrollbarHeight() const {
  int64_t columns = 0;
  for (int64_t column = 0; column < ColumnCount(); ++column) columns += WidthActual(column);
  return Width() < columns ? mScrollbarSize : 0;
}

int64_t CustomListBox::HeaderHeight() const {
  return HasHeading() ? ListBox::HeaderHeight() : 0;
}

int64_t CustomListBox::RowsOnScreen() const {
  // Whole rows only: 200 less a header of 20 and a bar of 15 leaves 165, which is 8 rows of 20.
  // The row height must not be 0.
  return (Height() - HeaderHeight() - HorizontalScrollbarHeight()) / RowHeight();
}

std::vector<int64_t> CustomListBox::SelectedRows() const {
  std::vector<int64_t> rows;
  for (int64_t row = 0; row < ListCount(); ++row)
    if (Selected(row)) rows.push_back(row);
  return rows;
}

void CustomListBox::SelectAllRows() {
  for (int64_t row = 0; row < ListCount(); ++row) SetSelected(row, true);
}

bool CustomListBox::IsCut(int64_t row, int64_t column) const {
  // The picture is never shown; it only lends a Graphics to measure with, set to the list's text
  // size.
  Picture picture(1, 1);
  Graphics& g = picture.Drawing();
  g.SetTextUnitPoints();
  g.SetTextSize(CustomTextSize.value_or(TextSize()));
  constexpr double margin = 4;
  // Text 97 wide is cut in a column of 100, since 97 + 4 is more than 100.
  return g.StringWidth(Cell(row, column)) + margin > static_cast<double>(WidthActual(column));
}

int64_t CustomListBox::SmartColumnWidth(int64_t column, int64_t textSize) const {
  Picture picture(32, 32);
  Graphics& g = picture.Drawing();
  g.SetTextUnitPoints();
  g.SetTextSize(textSize != -1 ? textSize : CustomTextSize.value_or(TextSize()));
  const double room = g.StringWidth("A");
  const auto measure = [&](const QString& text) { return static_cast<int64_t>(g.StringWidth(text) + room); };

  // The widest of heading and cells wins, each with the width of an "A" as room; the sorted
  // column's heading gets 16 more. Without headings and rows the result stays -1.
  int64_t width = -1;
  if (HasHeading()) width = measure(Heading(column)) + (SortedColumn() == column ? 16 : 0);
  for (int64_t row = 0; row < ListCount(); ++row) width = std::max(width, measure(Cell(row, column)));
  return width;
}

void CustomListBox::FitColumns(int64_t gap) {
  QStringList widths;
  // Measured widths of 50 and 80 with a gap of 5 give "55,85".
  for (int64_t column = 0; column < ColumnCount(); ++column) widths += QString::number(SmartColumnWidth(column) + gap);
  SetColumnWidths(widths.join(','));
}
