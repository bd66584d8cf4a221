// Columns of a list box: their settings, their widths, and which part of the list can be seen.
#include "base/Text.h"
#include "framework/Application.h"
#include "framework/ListBoxState.h"

// Works out where columns, rows and scroll bars lie from the column settings, the size of the list
// and its rows. Column() makes settings on first use, which can invalidate references to others.
// Shape() computes the geometry when asked and keeps it until ShapeChanged() drops it, so a change
// to a width, a height or the column count must end there, while mere looks call Redraw(). Scroll
// positions are clamped to the geometry whenever they are read.
ListColumn& ListBox::State::Column(int64_t column) {
  if (column < 0 || column >= MostColumns) throw OutOfBoundsException();
  if (column >= std::ssize(Columns)) Columns.resize(static_cast<size_t>(column + 1));
  return Columns[static_cast<size_t>(column)];
}

// Widths

static void ReadWidth(ListColumn& column, const QString& text) {
  QString width = Trim(text);
  bool known = false;
  if (width.endsWith(u'%')) {
    column.Kind = ListColumn::Percent;
    column.Width = width.chopped(1).toDouble(&known);
  } else if (width.endsWith(u'+')) {
    column.Kind = ListColumn::Growing;
    column.Width = width.chopped(1).toInt(&known);
  } else {
    column.Kind = ListColumn::Pixels;
    column.Width = width.toInt(&known);
  }
  // This also reads "*": like an empty or negative width it gives one share, while "0" stays 0
  // pixels, a hidden column.
  if (!known || column.Width < 0) {
    column.Kind = ListColumn::Share;
    column.Width = 1;
  }
}

QString ListBox::ColumnWidths() const {
  QStringList widths;
  for (int64_t i = 0; i < ColumnCount(); ++i) {
    const ListColumn& column = mState->Column(i);
    widths << (column.Kind == ListColumn::Share ? QStringLiteral("*") : QString::number(column.Width));
    if (column.Kind == ListColumn::Percent) widths.back() += u'%';
    if (column.Kind == ListColumn::Growing) widths.back() += u'+';
  }
  return widths.join(u',');
}

void ListBox::SetColumnWidths(const QString& widths) {
  QStringList each = widths.split(u',');
  // Columns without a text of their own go back to a share: with three columns known, "80,200"
  // makes the third one "*".
  int64_t count = std::max<int64_t>(std::ssize(mState->Columns), each.size());
  for (int64_t i = 0; i < count; ++i) ReadWidth(mState->Column(i), i < each.size() ? each[i] : QString());
  mState->ShapeChanged();
}

void ListBox::SetColumnWidth(int64_t column, const QString& width) {
  ReadWidth(mState->Column(column), width);
  mState->ShapeChanged();
}

int64_t ListBox::WidthActual(int64_t column) const {
  if (column < 0 || column >= ColumnCount()) return 0;
  const auto& edges = mState->Shape().Edges;
  return edges[static_cast<size_t>(column + 1)] - edges[static_cast<size_t>(column)];
}

void ListBox::State::DragWidth(int64_t column, int64_t width) {
  // The columns up to the dragged edge keep their pixels; those behind it that had no fixed width share what is left as
  // they did.
  std::vector<int64_t> edges = Shape().Edges;
  for (int64_t i = 0; i < ColumnCount; ++i) {
    ListColumn& each = Column(i);
    int64_t now = edges[static_cast<size_t>(i + 1)] - edges[static_cast<size_t>(i)];
    if (i > column && (each.Kind == ListColumn::Pixels || each.Kind == ListColumn::Growing)) continue;
    // Example: 100,*,* in 400 pixels, column 0 dragged to 160. It becomes 160 pixels, the others
    // become shares weighted 150 and 150, and the 240 left give 120 each.
    each.Kind = i > column ? ListColumn::Share : ListColumn::Pixels;
    each.Width = static_cast<double>(i == column ? width : now);
  }
  ShapeChanged();
}

// Returns count + 1 edges. Fixed widths and percentages come off first, and shares divide the
// rest: "80,25%,*" in 400 leaves 220 and gives 0, 80, 180, 400. columns must hold at least count
// entries.
static std::vector<int64_t> Edges(const std::vector<ListColumn>& columns, int64_t count, int64_t available) {
  double all = static_cast<double>(available), shares = 0, rest = all;
  for (int64_t i = 0; i < count; ++i) {
    const ListColumn& column = columns[static_cast<size_t>(i)];
    if (column.Kind == ListColumn::Share) shares += column.Width;
    if (column.Kind == ListColumn::Growing) shares += 1;
    if (column.Kind == ListColumn::Pixels || column.Kind == ListColumn::Growing) rest -= column.Width;
    if (column.Kind == ListColumn::Percent) rest -= all * column.Width / 100;
  }
  // Fixed columns may need more than there is; shares then get nothing and the last edge lies
  // beyond available.
  rest = std::max(rest, 0.0);

  // The edges are rounded, not the widths: columns that fill the list together leave no gap.
  std::vector<int64_t> edges = {0};
  double edge = 0;
  for (int64_t i = 0; i < count; ++i) {
    const ListColumn& column = columns[static_cast<size_t>(i)];
    if (column.Kind == ListColumn::Pixels) edge += column.Width;
    if (column.Kind == ListColumn::Growing) edge += column.Width + rest / shares;
    if (column.Kind == ListColumn::Percent) edge += all * column.Width / 100;
    // Weights can add up to 0 once DragWidth has turned columns of no width into shares.
    if (column.Kind == ListColumn::Share && shares > 0) edge += rest * column.Width / shares;
    edges.push_back(std::llround(edge));
  }
  return edges;
}

const ListBox::State::Geometry& ListBox::State::Shape() {
  if (mShapeValid) return mShape;
  int64_t border = Border ? 1 : 0, heading = HasHeading ? List.HeaderHeight() : 0;
  int64_t width = List.Width() - 2 * border, height = List.Height() - 2 * border - heading;
  int64_t rows = Count() * List.RowHeight();
  // Makes Columns long enough for Edges, which indexes it without a check.
  Column(ColumnCount - 1);

  Geometry shape;
  shape.Left = border;
  shape.Top = border + heading;
  shape.Bar = VerticalBar->sizeHint().width();
  shape.VerticalBar = !AutoHideScrollbars || rows > height;
  // Two rounds at most. Example: 10 rows of 20 fit a height of 205, but a horizontal bar of 15
  // leaves 190, so the vertical bar comes too and the edges are computed again for the smaller
  // width.
  while (true) {
    shape.Width = std::max<int64_t>(width - (shape.VerticalBar ? shape.Bar : 0), 0);
    shape.Edges = Edges(Columns, ColumnCount, shape.Width);
    shape.HorizontalBar = HasHorizontalBar && shape.Edges.back() > shape.Width;
    shape.Height = std::max<int64_t>(height - (shape.HorizontalBar ? shape.Bar : 0), 0);
    if (shape.VerticalBar || rows <= shape.Height) break;
    shape.VerticalBar = true;  // the horizontal bar took the room of the last row
  }
  mShape = shape;
  mShapeValid = true;
  return mShape;
}

// The geometry is dropped at once, the bars follow later. mBarsPending stays set until PlaceBars
// runs, so many changes queue one call.
void ListBox::State::ShapeChanged() {
  mShapeValid = false;
  Redraw();
  if (std::exchange(mBarsPending, true)) return;
  // The bars go with the list. A list that is being made can't be held yet.
  Application::Instance().Later([this, bar = VerticalBar] {
    if (!bar) return;
    PlaceBars();
    PlaceEditor();
  });
}

void ListBox::State::Redraw() {
  // Filling a list redraws it once, not at each cell.
  if (!std::exchange(mRedrawPending, true) && List.Widget()) List.Widget()->update();
}

int64_t ListBox::State::TextHeight() {
  return List.Widget()->fontMetrics().height();
}

// Scrolling

int64_t ListBox::State::RowsOnScreen() {
  // Whole rows only: 190 pixels hold 9 rows of 20. Never below 1, which keeps the limits in
  // ShowRow in order.
  return std::max<int64_t>(Shape().Height / List.RowHeight(), 1);
}

// Top may be too large once rows were removed, so readers go through here. With 12 rows and room
// for 5 it ends at 7.
int64_t ListBox::State::TopRow() {
  return std::clamp<int64_t>(Top, 0, std::max<int64_t>(Count() - RowsOnScreen(), 0));
}

int64_t ListBox::State::OffsetX() {
  return std::clamp<int64_t>(ScrollX, 0, std::max<int64_t>(Shape().Edges.back() - Shape().Width, 0));
}

// Scrolls no further than needed. With room for 5 rows and row 3 on top, row 9 puts row 5 there,
// row 1 itself, and row 6 moves nothing.
void ListBox::State::ShowRow(int64_t row) {
  int64_t top = TopRow();
  List.SetScrollPosition(std::clamp(top, row - RowsOnScreen() + 1, row));
}

int64_t ListBox::ScrollPosition() const {
  return mState->TopRow();
}

void ListBox::SetScrollPosition(int64_t row) {
  mState->Top = row;
  mState->Top = mState->TopRow();
  // Scrolling changes no size, but the bars and the cell editor have to follow, and ShapeChanged
  // sees to both.
  mState->ShapeChanged();
}

int64_t ListBox::ScrollPositionX() const {
  return mState->OffsetX();
}

void ListBox::SetScrollPositionX(int64_t pixels) {
  mState->ScrollX = pixels;
  mState->ScrollX = mState->OffsetX();
  mState->ShapeChanged();
}

// Columns and heading

int64_t ListBox::ColumnCount() const {
  return mState->ColumnCount;
}

// Only the count changes: settings of columns beyond it stay in Columns and count again when it is
// raised.
void ListBox::SetColumnCount(int64_t count) {
  mState->ColumnCount = std::clamp<int64_t>(count, 1, State::MostColumns);
  mState->ShapeChanged();
}

int64_t ListBox::ColumnAlignment(int64_t column) const {
  return mState->Column(column).Alignment;
}

void ListBox::SetColumnAlignment(int64_t column, int64_t alignment) {
  mState->Column(column).Alignment = alignment;
  mState->Redraw();
}

void ListBox::SetColumnAlignmentOffset(int64_t column, int64_t pixels) {
  mState->Column(column).AlignmentOffset = pixels;
  mState->Redraw();
}

void ListBox::SetColumnType(int64_t column, int64_t type) {
  mState->Column(column).Type = type;
  mState->Redraw();
}

void ListBox::SetColumnsResizable(bool resizable) {
  mState->ColumnsResizable = resizable;
}

bool ListBox::HasHeading() const {
  return mState->HasHeading;
}

void ListBox::SetHasHeading(bool has) {
  mState->HasHeading = has;
  mState->ShapeChanged();
}

QString ListBox::Heading(int64_t column) const {
  return mState->Column(column).Heading;
}

void ListBox::SetHeading(int64_t column, const QString& text) {
  mState->Column(column).Heading = text;
  mState->Redraw();
}

void ListBox::SetHeaderType(int64_t column, int64_t type) {
  if (column >= 0) {
    mState->Column(column).HeaderType = type;
  } else {
    for (int64_t i = 0; i < ColumnCount(); ++i) mState->Column(i).HeaderType = type;
  }
}

// Looks and places

int64_t ListBox::HeaderHeight() const {
  return mState->TextHeight() + 8;
}

// Must stay above 0, since RowsOnScreen and RowAt divide by it.
int64_t ListBox::RowHeight() const {
  return mState->DefaultRowHeight > 0 ? mState->DefaultRowHeight : mState->TextHeight() + 4;
}

void ListBox::SetDefaultRowHeight(int64_t height) {
  mState->DefaultRowHeight = height;
  mState->ShapeChanged();
}

bool ListBox::Border() const {
  return mState->Border;
}

void ListBox::SetBorder(bool border) {
  mState->Border = border;
  mState->ShapeChanged();
}

bool ListBox::AutoHideScrollbars() const {
  return mState->AutoHideScrollbars;
}

void ListBox::SetAutoHideScrollbars(bool hide) {
  mState->AutoHideScrollbars = hide;
  mState->ShapeChanged();
}

void ListBox::SetHorizontalScrollBar(bool has) {
  mState->HasHorizontalBar = has;
  mState->ShapeChanged();
}

int64_t ListBox::RowAt(int64_t x, int64_t y) const {
  const auto& shape = mState->Shape();
  if (x < shape.Left || x >= shape.Left + shape.Width || y < shape.Top || y >= shape.Top + shape.Height) return -1;
  // With the rows starting at y 23, a height of 20 and row 5 on top, y 70 is 47 pixels down and
  // gives row 7.
  int64_t row = ScrollPosition() + (y - shape.Top) / RowHeight();
  return row < ListCount() ? row : -1;
}

int64_t ListBox::ColumnAt(int64_t x, int64_t y) const {
  const auto& shape = mState->Shape();
  int64_t border = Border() ? 1 : 0;
  // Starts at the border, not at shape.Top as in RowAt: clicks in the heading need a column too.
  if (x < shape.Left || x >= shape.Left + shape.Width || y < border || y >= shape.Top + shape.Height) return -1;
  x += ScrollPositionX() - shape.Left;
  // The first edge behind x ends the column. With edges 0, 80, 80, 200 and x 80 that is the 200,
  // so the answer is column 2 and the hidden column 1 is skipped.
  auto behind = std::upper_bound(shape.Edges.begin(), shape.Edges.end(), x);
  return behind == shape.Edges.end() ? -1 : behind - shape.Edges.begin() - 1;
}

// Column -1 gives the whole visible width. Nothing is clipped, so a place out of sight lies
// outside the list.
QRect ListBox::State::CellPlace(int64_t row, int64_t column) {
  const Geometry& shape = Shape();
  int64_t left = column < 0 ? 0 : shape.Edges[static_cast<size_t>(column)] - OffsetX();
  int64_t right = column < 0 ? shape.Width : shape.Edges[static_cast<size_t>(column + 1)] - OffsetX();
  return QRect(static_cast<int>(shape.Left + left), static_cast<int>(shape.Top + (row - TopRow()) * List.RowHeight()),
               static_cast<int>(right - left), static_cast<int>(List.RowHeight()));
}

void ListBox::RedrawCell(int64_t row, int64_t column) {
  int64_t top = ScrollPosition();
  // The row after the last whole one may show in part, hence > and not >=.
  if (row < top || row > top + mState->RowsOnScreen() || column >= ColumnCount()) return;
  Widget()->update(mState->CellPlace(row, column));
}
