#include "framework/Canvas.h"

Canvas::Canvas() : Control(new QWidget) {}

void Canvas::SetBackdrop(const Ref<Picture>& picture) {
  backdrop_ = picture;
  if (Widget()) Widget()->update();
}

bool Canvas::QtEvent(QObject* target, QEvent* event) {
  if (event->type() != QEvent::Paint) return Control::QtEvent(target, event);
  QPainter painter(Widget());
  Graphics g(&painter, Width(), Height());
  if (backdrop_) g.DrawPicture(*backdrop_, 0, 0);
  Paint(g);
  return true;
}
