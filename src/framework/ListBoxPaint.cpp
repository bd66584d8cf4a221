// How a list box looks. Lines and boxes lie on whole pixels, so that they are sharp on dense screens too.
#include "framework/Application.h"
#include "framework/ListBoxState.h"
#include "framework/Theme.h"

namespace {

constexpr int Padding = 4, IndentWidth = 16, CheckSize = 13, SortMarkWidth = 14;

// A small triangle in a square of 8 pixels around a point.
void DrawTriangle(QPainter& painter, const QPointF& centre, double angle, const QColor& color) {
  painter.save();
  painter.translate(centre);
  painter.rotate(angle);
  painter.setRenderHint(QPainter::Antialiasing);
  painter.setPen(Qt::NoPen);
  painter.setBrush(color);
  // At angle 0 the tip points down. Qt turns clockwise, so -90 makes it point right and 180 up.
  painter.drawPolygon(QPolygonF({{-4, -2.5}, {4, -2.5}, {0, 2.5}}));
  painter.restore();
}

void DrawCheckBox(QPainter& painter, const QRect& place, bool isChecked, const QPalette& palette) {
  // The frame is what the second, smaller fill leaves of the first: one pixel on each side.
  painter.fillRect(place, palette.color(QPalette::Shadow));
  painter.fillRect(place.adjusted(1, 1, -1, -1), palette.color(QPalette::Base));
  if (!isChecked) return;
  painter.save();
  painter.setRenderHint(QPainter::Antialiasing);
  painter.setPen(QPen(palette.color(QPalette::Link), 2, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
  painter.drawPolyline(QPolygonF({{3.5, 6.5}, {5.5, 9}, {9.5, 4}}).translated(place.topLeft()));
  painter.restore();
}

}  // namespace

void ListBox::State::Paint(QPainter& painter, const QRect& dirty) {
  // Cleared at the start, so that a flag set again by a handler during the painting lasts until
  // the next one.
  mRedrawPending = false;
  // A copy, since handlers that run while cells are painted may change the list; the clip, the
  // heading test and the corner still agree with each other.
  const Geometry shape = Shape();
  const QPalette palette = List.Widget()->palette();
  const QRect all = List.Widget()->rect();
  const QRect rows(static_cast<int>(shape.Left), static_cast<int>(shape.Top), static_cast<int>(shape.Width),
                   static_cast<int>(shape.Height));
  painter.fillRect(all, palette.color(QPalette::Base));

  painter.save();
  painter.setClipRect(rows, Qt::IntersectClip);
  const QRect visible = rows & dirty;
  // With rows 20 high that begin at y = 21 and row 5 on top, a strip from y = 45 to 84 gives 5 +
  // 24 / 20 = 6 and 5 + 63 / 20 = 8.
  const int64_t first = TopRow() + (visible.top() - shape.Top) / List.RowHeight();
  const int64_t last = TopRow() + (visible.bottom() - shape.Top) / List.RowHeight();
  // The handlers may take rows and columns away.
  for (int64_t row = first; row <= last && row < Count(); ++row) {
    for (int64_t column = 0; column < ColumnCount && row < Count(); ++column) {
      const QRect place = CellPlace(row, column);
      // When only the heading is dirty, visible is empty and meets no cell, so no handler is
      // called.
      if (!place.intersects(visible)) continue;
      painter.save();
      // The clip is in the list's coordinates and must come before the translation, after which
      // PaintCell and the handlers draw from (0, 0).
      painter.setClipRect(place, Qt::IntersectClip);
      painter.translate(place.topLeft());
      PaintCell(painter, row, column, place.width());
      painter.restore();
    }
  }
  painter.restore();

  if (HasHeading && dirty.top() < shape.Top) PaintHeading(painter);
  // Neither bar covers the square where both meet. QRect counts right and bottom as the last
  // pixels inside, hence the + 1.
  if (shape.VerticalBar && shape.HorizontalBar) {
    painter.fillRect(rows.right() + 1, rows.bottom() + 1, static_cast<int>(shape.Bar), static_cast<int>(shape.Bar),
                     palette.color(QPalette::Window));
  }
  if (Border) {
    Graphics g(&painter, all.width(), all.height());
    g.SetForeColor(List.Widget()->hasFocus() ? FocusColor() : palette.color(QPalette::Mid));
    g.DrawRect(0, 0, all.width(), all.height());
  }

  // However often the list is painted before the queued call runs, the event is raised once.
  if (std::exchange(mPaintedPending, true)) return;
  Application::Instance().Later([this, list = List.weak_from_this()] {
    if (!list.lock()) return;
    // Reset before the event, so that a painting brought about by its handler can queue the next
    // one.
    mPaintedPending = false;
    List.Raise(&ListBox::Event_Painted);
  });
}

void ListBox::State::PaintHeading(QPainter& painter) {
  const Geometry& shape = Shape();
  const QPalette palette = List.Widget()->palette();
  const int border = Border ? 1 : 0, height = static_cast<int>(List.HeaderHeight());
  const QRect heading(border, border, List.Widget()->width() - 2 * border, height);
  painter.fillRect(heading, palette.color(QPalette::Window));
  painter.save();
  // Headings end where the rows do, while the background and the bottom line run on above the
  // vertical bar.
  painter.setClipRect(QRect(heading.topLeft(), QSize(static_cast<int>(shape.Width), height)), Qt::IntersectClip);

  Graphics g(&painter, heading.width(), height);
  g.SetFont(List.Widget()->font());
  double baseline = border + (height - 1 - g.TextHeight()) / 2 + g.TextAscent();
  for (int64_t i = 0; i < ColumnCount; ++i) {
    // Only left and width are used, so row 0 can stand for all rows.
    const QRect place = CellPlace(0, i);
    if (place.width() <= 0) continue;
    const ListColumn& column = Column(i);
    if (i == mPressedHeading) {
      painter.fillRect(place.left(), border, place.width(), height, palette.color(QPalette::Midlight));
    }
    bool isSorted = i == SortedColumn;
    double room = place.width() - 2 * Padding - (isSorted ? SortMarkWidth : 0), x = place.left() + Padding;
    // A sorted column 100 wide has 100 - 8 - 14 = 78 of room; a heading of 50 leaves 28 free, so
    // it moves by 14 when centred and by 28 when aligned right. One that is too long leaves 0 and
    // starts at the left.
    double free = std::max(room - g.StringWidth(column.Heading), 0.0);
    if (column.Alignment == AlignCentre) x += free / 2;
    if (column.Alignment == AlignRight) x += free;
    g.SetForeColor(palette.color(QPalette::WindowText));
    if (room > 0) g.DrawString(column.Heading, x, baseline, room + 1, true);
    if (isSorted) {
      DrawTriangle(painter, QPointF(place.right() + 1 - Padding - SortMarkWidth / 2.0 + 2, border + height / 2.0),
                   column.Direction == Descending ? 0 : 180, palette.color(QPalette::Shadow));
    }
    if (place.right() < heading.right()) {
      painter.fillRect(place.right(), border + 4, 1, height - 9, palette.color(QPalette::Mid));
    }
  }
  painter.restore();
  // Comes last because the fill of a pressed heading covers this row of pixels too.
  painter.fillRect(heading.left(), heading.bottom(), heading.width(), 1, palette.color(QPalette::Mid));
}

// The place is a full indent wide and a row high, larger than the mark drawn in it. At Indent 2 it
// starts 4 + 2 * 16 = 36 from the cell's left edge.
QRect ListBox::State::TrianglePlace(int64_t row) {
  const ListRow& folder = Row(row);
  if (!Hierarchical || !folder.Folder) return {};
  QRect place = CellPlace(row, 0);
  return {place.left() + Padding + folder.Indent * IndentWidth, place.top(), IndentWidth, place.height()};
}

QRect ListBox::State::CheckBoxPlace(int64_t row, int64_t column) {
  if (List.CellType(row, column) != CheckBoxCell) return {};
  QRect place = CellPlace(row, column);
  int left = Padding + 1;
  // One step more than the indent, which keeps the triangle's place free on rows without one too.
  // PaintCell has to reckon the same way.
  if (column == 0 && Hierarchical) left += (Row(row).Indent + 1) * IndentWidth;
  // Only a box without text is centred, and then the indent no longer counts: in a cell 60 wide it
  // starts at (60 - 13) / 2 = 23.
  if (Column(column).Alignment == AlignCentre && List.Cell(row, column).isEmpty()) left = (place.width() - CheckSize) / 2;
  return {place.left() + left, place.top() + (place.height() - CheckSize) / 2, CheckSize, CheckSize};
}

void ListBox::State::PaintCell(QPainter& painter, int64_t row, int64_t column, int64_t width) {
  const int height = static_cast<int>(List.RowHeight());
  const QPalette palette = List.Widget()->palette();
  Graphics g(&painter, width, height);
  // A handler that returns true has painted the background itself; the row then gets neither the
  // highlight nor its text colour.
  bool isPainted = List.Guarded([&] { return List.Event_CellBackgroundPaint(g, row, column); });
  // The handler may have removed this row or column, and Row would throw.
  if (row >= Count() || column >= ColumnCount) return;

  const QRect cell(0, 0, static_cast<int>(width), height);
  bool isMarked = Row(row).Selected && !isPainted;
  if (isMarked) painter.fillRect(cell, palette.color(QPalette::Highlight));

  // CheckBoxPlace and TrianglePlace answer in the list's coordinates, but the painter already
  // stands at the cell's corner.
  const QPoint corner = CellPlace(row, column).topLeft();
  int64_t left = Padding;
  if (column == 0 && Hierarchical) left += (Row(row).Indent + 1) * IndentWidth;
  if (QRect box = CheckBoxPlace(row, column); !box.isNull()) {
    box.translate(-corner);
    DrawCheckBox(painter, box, List.CellCheck(row, column), palette);
    left = box.right() + 1 + Padding;
  }
  if (const Ref<Picture>& image = Row(row).Image; column == 0 && image) {
    g.DrawPicture(*image, left, (height - image->Height()) / 2);
    left += image->Width() + Padding;
  }
  g.SetForeColor(palette.color(isMarked ? QPalette::HighlightedText : QPalette::Text));
  PaintText(g, row, column, left);

  // The text handler may have removed rows, so the count is checked again before TrianglePlace
  // asks for this one.
  if (column > 0 || row >= Count() || TrianglePlace(row).isNull()) return;
  // On a selected row it takes the colour of the text, which the owner may have chosen.
  DrawTriangle(painter, QRectF(TrianglePlace(row).translated(-corner)).center() - QPointF(2, 0),
               Row(row).Expanded ? 0 : -90, Row(row).Selected ? g.ForeColor() : palette.color(QPalette::Shadow));
}

void ListBox::State::PaintText(Graphics& g, int64_t row, int64_t column, int64_t left) {
  const ListCellStyle style = Style(row, column);
  QFont font = List.Widget()->font();
  if (style.Underline) font.setUnderline(true);
  g.SetFont(font);

  int64_t alignment = Column(column).Alignment;
  // An offset of 0 in the cell's style means that the column's applies.
  int64_t offset = style.AlignmentOffset ? style.AlignmentOffset : Column(column).AlignmentOffset;
  const QString text = List.Cell(row, column);
  // The handler may choose another size, so the place is found once for it and once for the drawing.
  double x = 0, y = 0, room = 0;
  auto place = [&] {
    // Aligned right, the offset moves the end of the text, otherwise its start. In a cell 100 wide
    // an offset of -6 puts the end at 100 - 4 - 6 = 90.
    double end = static_cast<double>(g.Width() - Padding + (alignment == AlignRight ? offset : 0));
    double width = text.isEmpty() ? 0 : g.StringWidth(text);
    x = static_cast<double>(left + (alignment == AlignRight ? 0 : offset));
    room = end - x;
    // What nearly fits gives up the margin before it loses letters.
    if (width > room) room = std::max(room, static_cast<double>(g.Width()) - x);
    // Text too wide for its room starts at the left limit and so never runs back over a check box
    // or picture.
    if (alignment == AlignRight) x = std::max(x, end - width);
    if (alignment == AlignCentre) x = std::max(x, x + (room - width) / 2);
    y = static_cast<double>((g.Height() - g.TextHeight()) / 2 + g.TextAscent());
  };
  place();
  if (List.Guarded([&] { return List.Event_CellTextPaint(g, row, column, std::llround(x), std::llround(y)); })) return;
  if (text.isEmpty()) return;
  // Set after the handler, so a disabled list overrides both its colour and that of a selected
  // row.
  if (!List.Enabled()) g.SetForeColor(List.Widget()->palette().color(QPalette::Text));
  place();
  if (room > 0) g.DrawString(text, x, y, room, true);
}
