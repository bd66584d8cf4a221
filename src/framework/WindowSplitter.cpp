#include "framework/WindowSplitter.h"

#include "framework/Window.h"

WindowSplitter::WindowSplitter() : Control(new QWidget) {
  SetMouseCursor(Qt::SplitHCursor);
}

void WindowSplitter::AddControl(Control* control, bool beforeSplitter) {
  controls_.emplace_back(control, beforeSplitter);
}

void WindowSplitter::SetPosition(int64_t x) {
  const int64_t by = x - Left();
  if (by == 0) return;
  SetLeft(x);
  for (const auto& [control, before] : controls_) {
    Place place = control->Bounds();
    if (!before) place.Left += by;
    place.Width += before ? by : -by;
    control->SetBounds(place);
  }
  Raise(SplitterMoved, Left(), Top());
}

void WindowSplitter::DragTo(int64_t x) {
  const int64_t last = Owner()->Width() - minAfter_ - Width();
  SetPosition(std::max(std::min(x, last), minBefore_));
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
      if (static_cast<QMouseEvent*>(event)->button() == Qt::LeftButton) grab_ = Left() - pointer();
      return true;
    case QEvent::MouseMove:
      if (grab_) DragTo(pointer() + *grab_);
      return true;
    case QEvent::MouseButtonRelease:
      grab_.reset();
      return true;
    default:
      return false;
  }
}
