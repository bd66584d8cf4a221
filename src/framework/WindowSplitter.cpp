/*
 * Moves a bar and the edges of the controls beside it by the same distance. Drags, calls and Fit
 * all end in SetPosition, which limits the place through Within and remembers in mPushed how far
 * that was from the wish.
 */
#include "framework/WindowSplitter.h"

#include "framework/Window.h"

WindowSplitter::WindowSplitter() : Control(new QWidget) {
  SetMouseCursor(Qt::SplitHCursor);
}

void WindowSplitter::AddControl(Control* control, bool beforeSplitter) {
  mControls.emplace_back(control, beforeSplitter);
}

int64_t WindowSplitter::Within(int64_t x) const {
  const int64_t last = std::max<int64_t>(Owner()->Width() - Width(), 0);
  // In a window 600 wide, a bar of 5 with minimums of 100 and 200 can stand from 100 to 395. If
  // both don't fit, the minimum before the bar wins.
  return std::clamp<int64_t>(std::max(std::min(x, last - mMinAfter), mMinBefore), 0, last);
}

void WindowSplitter::SetPosition(int64_t x) {
  const int64_t place = Within(x), by = place - Left();
  // Set even if the bar stays: a wish for 500 that ends at 395 gives -105, and WantedPosition
  // still tells 500.
  mPushed = place - x;
  if (by == 0) return;
  SetLeft(place);
  for (const auto& [control, before] : mControls) {
    Place bounds = control->Bounds();
    if (!before) bounds.Left += by;
    bounds.Width += before ? by : -by;
    control->SetBounds(bounds);
  }
  Raise(SplitterMoved, Left(), Top());
}

bool WindowSplitter::QtEvent(QObject* target, QEvent* event) {
  if (Control::QtEvent(target, event)) return true;
  const auto pointer = [&] { return static_cast<int64_t>(static_cast<QMouseEvent*>(event)->globalPosition().x()); };
  switch (event->type()) {
    case QEvent::Paint: {
      QPainter painter(Widget());
      Graphics g(&painter, Width(), Height());
      Paint(g, false);
      return true;
    }
    case QEvent::MouseButtonPress:
      if (static_cast<QMouseEvent*>(event)->button() == Qt::LeftButton) mGrab = Left() - pointer();
      return true;
    case QEvent::MouseMove:
      // Limited beforehand, so a drag beyond the limit isn't remembered as a wish.
      if (mGrab) SetPosition(Within(pointer() + *mGrab));
      return true;
    case QEvent::MouseButtonRelease:
      mGrab.reset();
      return true;
    default:
      return false;
  }
}
