// The inside of a list box, shared by its sources (rows, columns, sorting, painting, input) and used by nobody else.
#pragma once

#include <QScrollBar>

#include "framework/GapBuffer.h"
#include "framework/ListBox.h"

// How a cell looks and behaves. Most cells of a list share one or two styles.
struct ListCellStyle {
  std::optional<int64_t> Type;  // else the column's
  int64_t AlignmentOffset = 0;
  bool Underline = false;
  friend auto operator<=>(const ListCellStyle&, const ListCellStyle&) = default;
};

struct ListCell {
  QString Text;
  uint32_t Style = 0;  // in State::Styles
  uint16_t Tag = 0;    // in the row's CellTags, counted from 1; 0 is none
  bool Checked = false;
};

struct ListRow {
  std::vector<ListCell> Cells;
  std::vector<Variant> CellTags;
  Variant Tag;
  Ref<Picture> Image;
  int32_t Indent = 0;
  bool Folder = false, Expanded = false, Selected = false;
};

struct ListColumn {
  enum WidthKind { Pixels, Growing, Percent, Share };
  WidthKind Kind = Share;
  double Width = 1;
  QString Heading;
  int64_t Alignment = 0, AlignmentOffset = 0, Type = 0, HeaderType = 0, Direction = 0;
};

struct ListBox::State {
  static constexpr int64_t MostColumns = 1000;
  explicit State(ListBox& list) : List(list) {}
  ListBox& List;

  GapBuffer<std::unique_ptr<ListRow>> Rows;
  std::vector<ListCellStyle> Styles = std::vector<ListCellStyle>(1);
  std::map<ListCellStyle, uint32_t> StyleNumbers = {{ListCellStyle(), 0}};
  int64_t LastIndex = -1;
  uint64_t Moves = 0;  // counts insertions, removals and sorts
  int64_t SelCount = 0;
  int64_t NoneSelectedBefore = 0;  // where the search for the first selected row begins
  int64_t Cursor = -1;             // the row that the arrow keys start from
  int64_t Anchor = -1;             // the other end of a range that the user selects
  // The folders that are being opened, innermost last, and the places of their next children.
  struct Opening {
    int64_t Folder, End;
  };
  std::vector<Opening> Openings;

  // Columns, also those beyond the count that were set up already.
  std::vector<ListColumn> Columns;
  int64_t ColumnCount = 1;
  int64_t SortedColumn = -1;

  int64_t SelectionType = SelectOne;
  bool RequiresSelection = false, Hierarchical = false, HasHeading = false, ColumnsResizable = true;
  bool Border = true, AutoHideScrollbars = true, HasHorizontalBar = true;
  int64_t DefaultRowHeight = -1;
  int64_t Top = 0, ScrollX = 0;  // as asked for; Geometry has what is possible

  // Where things stand now.
  struct Geometry {
    std::vector<int64_t> Edges;     // left edges of the columns and the right edge of the last, unscrolled
    int64_t Left = 0, Top = 0;      // of the rows, inside border and heading
    int64_t Width = 0, Height = 0;  // of their visible part
    int64_t Bar = 0;                // thickness of a scroll bar
    bool VerticalBar = false, HorizontalBar = false;
  };
  const Geometry& Shape();
  void ShapeChanged();

  int64_t Count() const { return Rows.Size(); }
  ListRow& Row(int64_t row) const {
    if (row < 0 || row >= Count()) throw OutOfBoundsException();
    return *Rows[row];
  }
  ListColumn& Column(int64_t column);
  ListCell& Cell(int64_t row, int64_t column);
  const ListCell* Find(int64_t row, int64_t column) const;  // null when the cell was never set
  const ListCellStyle& Style(int64_t row, int64_t column) const;
  template <class Value>
  void SetStyle(int64_t row, int64_t column, Value ListCellStyle::*attribute, Value value) {
    ListCellStyle style = Style(row, column);
    if (style.*attribute == value) return;
    style.*attribute = value;
    SetStyle(row, column, style);
  }
  void SetStyle(int64_t row, int64_t column, const ListCellStyle& style);

  int64_t Add(std::unique_ptr<ListRow> row);  // behind the last row, or the last child of an open folder
  int64_t Insert(int64_t place, std::unique_ptr<ListRow> row);
  void Remove(int64_t first, int64_t end);
  int64_t EndOfFolder(int64_t row) const;   // the row behind the last child
  bool Select(int64_t row, bool selected);  // true when it is a change
  bool SelectOnly(int64_t first, int64_t last);

  int64_t RowsOnScreen();  // those that can be seen whole, at least 1
  int64_t TopRow();
  int64_t OffsetX();
  void ShowRow(int64_t row);                     // scrolls as little as needed
  QRect CellPlace(int64_t row, int64_t column);  // column -1: the whole row
  void DragWidth(int64_t column, int64_t width);
  int64_t TextHeight();
  void Redraw();

  void PressHeading(int64_t column, bool turn);

  // Painting and input, in the pixels of the list.
  void Paint(QPainter& painter, const QRect& dirty);
  void PaintHeading(QPainter& painter);
  void PaintCell(QPainter& painter, int64_t row, int64_t column, int64_t width);
  void PaintText(Graphics& g, int64_t row, int64_t column, int64_t left);
  // The parts of a cell that do something when they are pressed; null where there is none.
  QRect TrianglePlace(int64_t row);
  QRect CheckBoxPlace(int64_t row, int64_t column);

  void MousePress(const QMouseEvent& event);
  void MouseMove(const QMouseEvent& event);
  void MouseRelease(const QMouseEvent& event);
  void ShowContextualMenu(const QPoint& at);
  int64_t DraggableEdgeAt(const QPoint& at);  // the column that ends there, or -1
  void SelectByUser(int64_t row, Qt::KeyboardModifiers modifiers);
  bool KeyPress(const QKeyEvent& event);
  void Wheel(const QWheelEvent& event);
  void PlaceBars();

  std::shared_ptr<CellField> Editor;  // while a cell is edited
  void EndEdit(bool keepsText);
  void PlaceEditor();

  QPointer<QScrollBar> VerticalBar, HorizontalBar;
  bool ContextClick = false;

 private:
  Geometry mShape;
  bool mShapeValid = false, mRedrawPending = false, mBarsPending = false, mPaintedPending = false;
  int64_t mPressedHeading = -1, mDraggedColumn = -1, mDragOffset = 0;
  std::optional<QCursor> mCursorBeforeEdge;
  QPoint mWheelRest;
};
