// The list behind every list of the program: rows in two colours, grid lines, a selection that shows whether the list
// is active, type-ahead in the sorted column, the Edit menu's commands, and events for scrolling and resizing.
#pragma once

#include "controls/OSTheme.h"
#include "framework/ListBox.h"
#include "framework/Timer.h"

class CustomListBox : public ListBox {
 public:
  CustomListBox();

  Event<void()> Scrolled;
  Event<void()> Resized;
  Event<void(int64_t column)> HeaderResized;
  Event<void()> Activated;
  Event<void()> Deactivated;
  Event<void()> EditCopy;
  Event<void()> EditPaste;
  Event<void()> EditClear;
  Event<void()> EditSelectAll;

  bool IsActive() const { return mIsActive; }
  void SetIsActive(bool active);  // only where IgnoreLostFocus is set
  bool IgnoreLostFocus = false;   // the owner alone says whether the list is active
  bool HierarchicalFullRowHighlight = false;

  std::optional<QColor> CustomBgColor;  // even rows; odd ones take CustomBgColor2
  QColor CustomBgColor2 = Qt::black;
  std::optional<QColor> CustomInactiveBgColor;
  std::optional<QColor> CustomTextColor;
  std::optional<int64_t> CustomTextSize;
  bool HasCustomVerticalGridLines = false;
  bool HasCustomHorizontalGridLines = false;
  QColor CustomGridLineColor = OSTheme::LineColor;

  std::vector<int64_t> SelectedRows() const;
  void SelectAllRows();

  int64_t VerticalScrollbarWidth() const;  // 0 while the rows fit
  int64_t HorizontalScrollbarHeight() const;
  int64_t HeaderHeight() const;                   // 0 without a heading
  int64_t RowsOnScreen() const;                   // those that fit whole
  bool IsCut(int64_t row, int64_t column) const;  // its text has no room in the column
  // The width that fits the column's widest text; text size -1 is the list's own.
  int64_t SmartColumnWidth(int64_t column, int64_t textSize = -1) const;
  void FitColumns(int64_t gap = 0);  // each to its widest text, and so many pixels more

  // Rows that HideShowListBox has taken out, in the order in which they were hidden.
  struct HiddenRow {
    TakenRow Row;
    int64_t ListIndex;  // where it stood
  };
  std::vector<HiddenRow> HiddenRows;

 protected:
  void Event_Open() override;
  void Event_GotFocus() override;
  void Event_LostFocus() override;
  bool Event_KeyDown(const QString& key) override;
  bool Event_CellBackgroundPaint(Graphics& g, int64_t row, int64_t column) override;
  bool Event_CellTextPaint(Graphics& g, int64_t row, int64_t column, int64_t x, int64_t y) override;
  bool Event_MouseWheel(int64_t x, int64_t y, int64_t deltaX, int64_t deltaY) override;
  void Event_Painted() override;
  virtual void Event_Scrolled() { Scrolled(); }
  virtual void Event_Resized() { Resized(); }
  virtual void Event_HeaderResized(int64_t column) { HeaderResized(column); }
  virtual QColor CellTextColor(int64_t row, int64_t column) const;  // while the row isn't selected

 private:
  void CheckScrolled();
  bool SelectTyped();
  bool HighlightsText() const;
  QColor HighlightColor() const;
  QColor HighlightTextColor() const;

  bool mIsActive = false;
  int64_t mOldScrollPosition = 0, mOldScrollPositionX = 0;
  int64_t mOldWidth = -1, mOldHeight = -1;
  std::vector<int64_t> mColumnWidths;
  int64_t mScrollbarSize = 0;
  Timer TimerSearch;
  QString theSearchable;
};
