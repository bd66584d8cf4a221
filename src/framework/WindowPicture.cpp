/*
 * Renders the frame into a white image of the content's size, starting below the menu bar: at 24
 * for a frame of 424 and a Height of 400.
 */
#include "framework/WindowPicture.h"

#include "framework/Window.h"

Ref<Picture> PictureOf(const Window& window) {
  QWidget* frame = window.Widget();
  const QSize size(static_cast<int>(window.Width()), static_cast<int>(window.Height()));
  QImage image(size, QImage::Format_ARGB32_Premultiplied);
  image.fill(Qt::white);
  frame->render(&image, {}, QRect(QPoint(0, frame->height() - size.height()), size));
  return Make<Picture>(image);
}
