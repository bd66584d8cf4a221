// An off-screen picture that is drawn on through its own Graphics; transparent where nothing was drawn.
#pragma once

#include "framework/Graphics.h"

class Picture : public Object {
 public:
  Picture(int64_t width, int64_t height);
  explicit Picture(const QImage& image);
  // One of the program's pictures by its file name, loaded once and shared; empty when there is none of that name.
  static Ref<Picture> Resource(const QString& fileName);

  int64_t Width() const { return image_.width(); }
  int64_t Height() const { return image_.height(); }
  Graphics& Drawing();
  const QImage& Image() const { return image_; }
  // The same with twice the pixels, for dense screens; null where there is none.
  const QImage& DenseImage() const { return dense_; }

 private:
  QImage image_, dense_;
  std::unique_ptr<QPainter> painter_;
  std::shared_ptr<Graphics> graphics_;
};
