// A list of rows and columns, flat or with folders. It keeps its rows in memory and draws what is visible: nothing is
// done per row that a repaint doesn't need, and filling raises no event.
//
//   List->SetColumnCount(2);
//   List->AddRow({"Checking", "1,250.00"}, account);  // with a tag, by which it is known again
//   List->SetListIndex(0);  // raises Change, also for the row that is selected already
//
// A new list has one column, a border and no heading, lets the user select one row and hides scroll bars that aren't
// needed. Asking for a row that doesn't exist raises OutOfBoundsException; a cell that was never set reads "".
#pragma once

#include "base/Variant.h"
#include "framework/Control.h"
#include "framework/Graphics.h"
#include "framework/Menu.h"
#include "framework/Picture.h"
#include "framework/TextField.h"

struct ListRow;

class ListBox : public Control {
 public:
  ListBox();
  ~ListBox() override;

  // Rows. Inserting beyond the end appends; other rows keep their contents and selection.
  int64_t ListCount() const;
  int64_t LastIndex() const;  // the row added last, wherever it went
  void AddRow(const QString& text = {}, const Variant& tag = {});
  void AddRow(const QStringList& texts, const Variant& tag = {});
  void InsertRow(int64_t row, const QString& text, int64_t indent = 0);
  void RemoveRow(int64_t row);
  void DeleteAllRows();
  // A row that stands outside the list for a while, with everything that it holds. Not for folders.
  struct RowDeleter {
    void operator()(ListRow* row) const;
  };
  using TakenRow = std::unique_ptr<ListRow, RowDeleter>;
  TakenRow TakeRow(int64_t row);
  void PutRow(int64_t row, TakenRow taken);

  // Cells. Tags travel with their row.
  QString Cell(int64_t row, int64_t column) const;
  void SetCell(int64_t row, int64_t column, const QString& text);
  Variant CellTag(int64_t row, int64_t column) const;
  void SetCellTag(int64_t row, int64_t column, const Variant& tag);
  Variant RowTag(int64_t row) const;
  void SetRowTag(int64_t row, const Variant& tag);
  static constexpr int64_t PlainCell = 0, CheckBoxCell = 2;
  int64_t CellType(int64_t row, int64_t column) const;
  void SetCellType(int64_t row, int64_t column, int64_t type);
  void SetColumnType(int64_t column, int64_t type);  // for cells without their own
  bool CellCheck(int64_t row, int64_t column) const;
  void SetCellCheck(int64_t row, int64_t column, bool checked);
  static constexpr int64_t AlignDefault = 0, AlignLeft = 1, AlignCentre = 2, AlignRight = 3;
  void SetCellAlignmentOffset(int64_t row, int64_t column, int64_t pixels);  // -4: 4 further to the left
  void SetCellUnderline(int64_t row, int64_t column, bool underline);
  void SetRowPicture(int64_t row, const Ref<Picture>& picture);  // in front of the text of column 0

  // Columns. Widths are one text: "80,200", "65%,35%", "*" for a share of the rest, "80+" for 80 and a share of the
  // rest, also mixed; "0" hides a column.
  int64_t ColumnCount() const;
  void SetColumnCount(int64_t count);
  QString ColumnWidths() const;
  void SetColumnWidths(const QString& widths);
  void SetColumnWidth(int64_t column, const QString& width);
  int64_t WidthActual(int64_t column) const;  // right at once after a change
  int64_t ColumnAlignment(int64_t column) const;
  void SetColumnAlignment(int64_t column, int64_t alignment);
  void SetColumnAlignmentOffset(int64_t column, int64_t pixels);
  void SetColumnsResizable(bool resizable);

  // Heading.
  bool HasHeading() const;
  void SetHasHeading(bool has);
  QString Heading(int64_t column) const;
  void SetHeading(int64_t column, const QString& text);
  int64_t HeaderHeight() const;  // readable also while the heading is hidden
  static constexpr int64_t SortableHeader = 0, PlainHeader = 1;
  void SetHeaderType(int64_t column, int64_t type);  // column -1: all

  // Selection.
  int64_t ListIndex() const;       // first selected row or -1
  void SetListIndex(int64_t row);  // that row alone, and scrolls to it when it is out of sight
  bool Selected(int64_t row) const;
  void SetSelected(int64_t row, bool selected);
  int64_t SelCount() const;
  static constexpr int64_t SelectOne = 0, SelectSeveral = 1;
  void SetSelectionType(int64_t type);
  void SetRequiresSelection(bool required);  // keeps the user from deselecting

  // Folders. Opening one raises ExpandRow, whose handler adds the children with AddRow and AddFolder.
  bool Hierarchical() const;
  void SetHierarchical(bool hierarchical);
  void AddFolder(const QString& text);
  bool Expanded(int64_t row) const;
  void SetExpanded(int64_t row, bool expanded);

  // Sorting: by a column and its direction, with CompareRows or else by the texts. Stable; rows never sort by
  // themselves.
  int64_t SortedColumn() const;  // -1 none
  void SetSortedColumn(int64_t column);
  static constexpr int64_t Descending = -1, Unsorted = 0, Ascending = 1;
  int64_t SortDirection(int64_t column) const;
  void SetSortDirection(int64_t column, int64_t direction);
  void Sort();
  void PressHeader(int64_t column);  // as a click, but in the direction already set

  // Looks and geometry.
  int64_t RowHeight() const;                 // never 0
  void SetDefaultRowHeight(int64_t height);  // -1 or 0: the font's natural height
  int64_t ScrollPosition() const;            // first visible row
  void SetScrollPosition(int64_t row);
  int64_t ScrollPositionX() const;
  void SetScrollPositionX(int64_t pixels);
  bool Border() const;
  void SetBorder(bool border);
  bool AutoHideScrollbars() const;
  void SetAutoHideScrollbars(bool hide);      // off: the vertical bar always takes its room
  void SetHorizontalScrollBar(bool has);      // without it columns beyond the edge are cut off
  int64_t RowAt(int64_t x, int64_t y) const;  // -1 outside
  int64_t ColumnAt(int64_t x, int64_t y) const;
  void RedrawCell(int64_t row, int64_t column);  // column -1: the whole row

  // The editor of a cell stands when EditCell returns. Leaving it in any way puts its text into the cell and then
  // raises CellAction; Escape leaves the cell as it was.
  void EditCell(int64_t row, int64_t column);
  TextField* CellEditor() const;  // null while no cell is edited

  Event<void()> Change;
  Event<void()> DoubleClick;  // also on empty ground
  Event<void(int64_t row, int64_t column)> CellAction;
  Event<void(int64_t row)> ExpandRow, CollapseRow;
  Event<bool(int64_t column)> HeaderPressed;  // true undoes the new direction and stops the sort
  // True: the answer is in result (-1, 0, 1 for ascending order); false: the texts decide.
  Event<bool(int64_t row1, int64_t row2, int64_t column, int64_t& result)> CompareRows;
  Event<bool(Graphics& g, int64_t row, int64_t column)> CellBackgroundPaint;
  Event<bool(Graphics& g, int64_t row, int64_t column, int64_t x, int64_t y)> CellTextPaint;
  // After a repaint, outside of it: the place to notice that the list was scrolled or changed its size.
  Event<void()> Painted;
  Event<bool(int64_t row, int64_t column, int64_t x, int64_t y)> CellClick;  // true: the list selects nothing
  Event<bool(int64_t x, int64_t y, int64_t deltaX, int64_t deltaY)> MouseWheel;
  Event<bool(MenuItem& base, int64_t x, int64_t y)> ConstructContextualMenu;
  bool ContextClick() const;  // the press being handled is the right button's

 protected:
  virtual void Event_Change() { Change(); }
  virtual void Event_DoubleClick() { DoubleClick(); }
  virtual void Event_CellAction(int64_t row, int64_t column) { CellAction(row, column); }
  virtual void Event_ExpandRow(int64_t row) { ExpandRow(row); }
  virtual void Event_CollapseRow(int64_t row) { CollapseRow(row); }
  virtual bool Event_HeaderPressed(int64_t column) { return HeaderPressed(column); }
  virtual bool Event_CompareRows(int64_t row1, int64_t row2, int64_t column, int64_t& result) {
    return CompareRows(row1, row2, column, result);
  }
  virtual bool Event_CellBackgroundPaint(Graphics& g, int64_t row, int64_t column) {
    return CellBackgroundPaint(g, row, column);
  }
  virtual bool Event_CellTextPaint(Graphics& g, int64_t row, int64_t column, int64_t x, int64_t y) {
    return CellTextPaint(g, row, column, x, y);
  }
  virtual void Event_Painted() { Painted(); }
  virtual bool Event_CellClick(int64_t row, int64_t column, int64_t x, int64_t y) {
    return CellClick(row, column, x, y);
  }
  virtual bool Event_MouseWheel(int64_t x, int64_t y, int64_t deltaX, int64_t deltaY) {
    return MouseWheel(x, y, deltaX, deltaY);
  }
  virtual bool Event_ConstructContextualMenu(MenuItem& base, int64_t x, int64_t y) {
    return ConstructContextualMenu(base, x, y);
  }

  bool QtEvent(QObject* target, QEvent* event) override;
  void PlaceChanged() override;
  void FontChanged() override;

 private:
  class CellField;
  struct State;
  std::unique_ptr<State> mState;
};
