/*
 * Provides a group box that Qt draws, and a line and a bordered rectangle that answer Paint events
 * themselves. Rectangle's setters only store values and ask for an update; Paint reads them when
 * the event comes.
 */
#include "framework/Shapes.h"

#include <QGroupBox>

#include "base/Text.h"

GroupBox::GroupBox() : Control(new QGroupBox) {}

void GroupBox::SetCaption(const QString& caption) {
  mCaption = caption;
  // QGroupBox takes a single "&" as the mark of an access key, so "Food & Drink" goes in as "Food
  // && Drink", while mCaption keeps the plain text.
  static_cast<QGroupBox*>(Widget())->setTitle(ReplaceAll(caption, QStringLiteral("&"), QStringLiteral("&&")));
}

Separator::Separator() : Control(new QWidget) {}

bool Separator::QtEvent(QObject* target, QEvent* event) {
  if (event->type() != QEvent::Paint) return Control::QtEvent(target, event);
  QRect line = Widget()->rect();
  // A place of 200 by 9 gets a row at y = 4; a square one gets an upright line.
  if (line.width() > line.height()) {
    line.setRect(0, line.height() / 2, line.width(), 1);
  } else {
    line.setRect(line.width() / 2, 0, 1, line.height());
  }
  QPainter(Widget()).fillRect(line, Widget()->palette().color(QPalette::Mid));
  return true;
}

Rectangle::Rectangle() : Control(new QWidget) {}

void Rectangle::SetFillColor(const QColor& color) {
  mFill = color;
  Widget()->update();
}

void Rectangle::SetBorder(int64_t width, const QColor& topLeft, const QColor& bottomRight) {
  mBorderWidth = width;
  mTopLeft = topLeft;
  mBottomRight = bottomRight;
  Widget()->update();
}

void Rectangle::Paint() {
  QPainter painter(Widget());
  const QRect all = Widget()->rect();
  const int width = static_cast<int>(mBorderWidth);
  // Three fills lie over each other. At 10 by 10 with width 1, the second covers 9 by 9 from the
  // corner and the third 8 by 8 from (1, 1), which leaves the two border colours at the edges.
  painter.fillRect(all, mBottomRight);
  // A narrow one is all border; Qt would paint a rectangle of less than nothing.
  if (const QRect rest = all.adjusted(0, 0, -width, -width); rest.isValid()) painter.fillRect(rest, mTopLeft);
  if (const QRect inner = all.adjusted(width, width, -width, -width); inner.isValid()) painter.fillRect(inner, mFill);
}

bool Rectangle::QtEvent(QObject* target, QEvent* event) {
  // Whatever comes to stand on the rectangle, at any depth, is watched for the pointer.
  if (event->type() == QEvent::ChildAdded) {
    if (QObject* child = static_cast<QChildEvent*>(event)->child(); child->isWidgetType()) {
      Watch(static_cast<QWidget*>(child));
      // A child can arrive with widgets already inside it.
      for (QWidget* part : child->findChildren<QWidget*>()) Watch(part);
    }
  }
  if (target != Widget()) {
    // The base's answer is dropped, so the child still gets its own mouse move.
    if (event->type() == QEvent::MouseMove) Control::QtEvent(target, event);
    return false;
  }
  if (event->type() != QEvent::Paint) return Control::QtEvent(target, event);
  Paint();
  return true;
}
