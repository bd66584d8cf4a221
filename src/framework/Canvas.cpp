/*
 * Draws the backdrop first and then raises Paint over it at each Qt paint event, which ends here;
 * a new backdrop only schedules a repaint.
 */
#include "framework/Canvas.h"

Canvas::Canvas() : Control(new QWidget) {}

void Canvas::SetBackdrop(const Ref<Picture>& picture) {
  mBackdrop = picture;
  if (Widget()) Widget()->update();
}

bool Canvas::QtEvent(QObject* target, QEvent* event) {
  if (event->type() != QEvent::Paint) return Control::QtEvent(target, event);
  QPainter painter(Widget());
  Graphics g(&painter, Width(), Height());
  if (mBackdrop) g.DrawPicture(*mBackdrop, 0, 0);
  Paint(g);
  return true;
}
