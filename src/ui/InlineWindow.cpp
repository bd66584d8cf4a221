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

// The columns move aside only while a field beside the visible ones has the focus.
void InlineWindow::Event_FocusMoved(const Control& control) {
  if (QWidget* typedInto = Widget()->focusWidget()) Watch(typedInto);
  if (Width() <= 1) return;
  ScrollColumns(0);
  const int64_t left = control.Widget()->mapTo(Widget(), QPoint()).x(), right = left + control.Width();
  ScrollColumns(left < 0 ? left : std::max<int64_t>(right - Width(), 0));
}

void InlineWindow::ScrollColumns(int64_t pixels) {
  const int64_t now = mList.ScrollPositionX();
  const int64_t home = now == mScrolledTo ? now - mScrolledBy : now;  // else the user has scrolled since
  mList.SetScrollPositionX(home + pixels);
  mScrolledTo = mList.ScrollPositionX();
  mScrolledBy = mScrolledTo - home;
  if (mScrolledTo != now) SizeInlineWindow();
}

void InlineWindow::Event_Close() {
  ButtonResultWindow::Event_Close();
  if (mList.ScrollPositionX() == mScrolledTo) mList.SetScrollPositionX(mScrolledTo - mScrolledBy);
}

// What is typed into an entry out of sight brings it back first.
bool InlineWindow::QtEvent(QObject* target, QEvent* event) {
  if (event->type() == QEvent::KeyPress && !IsInSight()) ScrollToRow();
  return ButtonResultWindow::QtEvent(target, event);
}

void InlineWindow::ComeBack() {
  if (!IsInSight()) ScrollToRow();
  TakeKeyboard();
}

void InlineWindow::TakeKeyboard() {
  QWidget* typedInto = Widget()->focusWidget();
  if (!typedInto || typedInto->hasFocus()) return;
  typedInto->setFocus();
  // A text that was left shows its start, but typing goes on behind it.
  if (auto* text = qobject_cast<QLineEdit*>(typedInto); text && !text->hasSelectedText()) text->end(false);
}

bool InlineWindow::IsInSight() const {
  const int64_t place = mRow - mList.ScrollPosition();
  return place >= 0 && place < mList.RowsOnScreen();
}

void InlineWindow::ScrollToRow() {
  const bool above = mRow < mList.ScrollPosition();
  mList.SetScrollPosition(above ? mRow : mRow - std::max<int64_t>(mList.RowsOnScreen() - 4, 0));
  SizeInlineWindow();
}

void InlineWindow::SizeInlineWindow() {
  const bool collapsed = Width() <= 1 && Height() <= 1;
  if (!IsInSight() && (collapsed || mList.ListCount() > 0)) {
    SetBounds({Left(), Top(), 1, 1});
    return;
  }

  const int64_t place = mRow - mList.ScrollPosition();  // on the screen, from the first visible row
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
