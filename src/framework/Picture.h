// An off-screen picture that is drawn on through its own Graphics; transparent where nothing was drawn.
#pragma once

#include "framework/Graphics.h"

class Picture : public Object {
 public:
  Picture(int64_t width, int64_t height);
  explicit Picture(const QImage& image);
  // One of the program's pictures by its file name, loaded once and shared; empty when there is none of that name.
  static Ref<Picture> Resource(const QString& fileName);

  int64_t Width() const { return mImage.width(); }
  int64_t Height() const { return mImage.height(); }
  Graphics& Drawing();
  const QImage& Image() const { return mImage; }
  // The same with twice the pixels, for dense screens; null where there is none.
  const QImage& DenseImage() const { return mDense; }

 private:
  QImage mImage, mDense;
  std::unique_ptr<QPainter> mPainter;
  std::shared_ptr<Graphics> mGraphics;
};
