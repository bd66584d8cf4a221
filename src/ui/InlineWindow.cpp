#include "ui/InlineWindow.h"

#include "controls/CustomListBox.h"

InlineWindow::InlineWindow(Window& parent, CustomListBox& list, int64_t row)
    : mParent(parent), mList(list), mRow(row) {}

void InlineWindow::Layout() {
  SetFrame(InlineFrame);
  SetSize(1, 1);
  SetBackColor(Qt::white);
  AttachTo(mParent);
}

void InlineWindow::Event_FocusMoved(const Control& control) {
  const int64_t left = control.Widget()->mapTo(Widget(), QPoint()).x(), right = left + control.Width();
  const int64_t beyond = left < 0 ? left : std::max<int64_t>(right - Width(), 0);
  if (beyond == 0 || Width() <= 1) return;
  mList.SetScrollPositionX(mList.ScrollPositionX() + beyond);
  SizeInlineWindow();
}

void InlineWindow::SizeInlineWindow() {
  const int64_t place = mRow - mList.ScrollPosition();  // on the screen, from the first visible row
  const bool inSight = place >= 0 && place < mList.RowsOnScreen();
  const bool collapsed = Width() <= 1 && Height() <= 1;
  if (!inSight && (collapsed || mList.ListCount() > 0)) {
    SetBounds({Left(), Top(), 1, 1});
    return;
  }

  const int64_t border = mList.Border() ? 1 : 0;
  const int64_t listTop = mParent.Top() + mList.Top();
  const int64_t rowTop = listTop + mList.HeaderHeight() + border + place * mList.RowHeight();
  // It covers the grid line above its row; above the first row stands the heading.
  const int64_t top = mRow > 0 ? rowTop - 1 : rowTop + 1;
  const int64_t height = rowTop + 4 * mList.RowHeight() - 2 - top;
  const int64_t lowest = listTop + mList.Height() - border - mList.HorizontalScrollbarHeight() - height;
  SetBounds({mParent.Left() + mList.Left() + border, std::min(top, lowest),
             mList.Width() - mList.VerticalScrollbarWidth() - 2 * border, height});
  ArrangeOverColumns(mList);
  Refresh();
}
