// An off-screen picture that is drawn on through its own Graphics; transparent where nothing was drawn.
#pragma once

#include "framework/Graphics.h"

class Picture : public Object {
 public:
  Picture(int64_t width, int64_t height);
  explicit Picture(const QImage& image);
  // A drawing that is repeated in the dots of whatever shows it, so it is sharp on dense screens and on paper.
  Picture(int64_t width, int64_t height, std::function<void(QPainter& painter)> draw);
  // One of the program's pictures by its file name, loaded once and shared; empty when there is none of that name.
  static Ref<Picture> Resource(const QString& fileName);

  int64_t Width() const { return mImage.width(); }
  int64_t Height() const { return mImage.height(); }
  Graphics& Drawing();
  const QImage& Image() const { return mImage; }
  // The same with twice the pixels, for dense screens; null where there is none.
  const QImage& DenseImage() const { return mDense; }
  const std::function<void(QPainter& painter)>& Repeat() const { return mRepeat; }  // empty for a picture of pixels

 private:
  QImage mImage, mDense;
  std::function<void(QPainter& painter)> mRepeat;
  std::unique_ptr<QPainter> mPainter;
  std::shared_ptr<Graphics> mGraphics;
};
