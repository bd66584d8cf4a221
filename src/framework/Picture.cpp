/*
 * Holds pixels to draw on, loaded from the resources or made by a drawing function that is kept
 * for repeating.
 */
#include "framework/Picture.h"

// At least 1 by 1, as a QImage without a size is null and can't be painted on.
Picture::Picture(int64_t width, int64_t height)
    : mImage(static_cast<int>(std::max<int64_t>(width, 1)), static_cast<int>(std::max<int64_t>(height, 1)),
             QImage::Format_ARGB32_Premultiplied) {
  // 96 dots an inch, whatever the screen: a point is 4/3 dots.
  mImage.setDotsPerMeterX(3780);
  mImage.setDotsPerMeterY(3780);
  // A new QImage has undefined pixels until it is filled.
  mImage.fill(Qt::transparent);
}

Picture::Picture(const QImage& image) : mImage(image) {}

// Drawn once into pixels, so Image() works for it too, and only then is the function moved away.
Picture::Picture(int64_t width, int64_t height, std::function<void(QPainter& painter)> draw) : Picture(width, height) {
  QPainter painter(&mImage);
  draw(painter);
  mRepeat = std::move(draw);
}

Ref<Picture> Picture::Resource(const QString& fileName) {
  static std::map<QString, Ref<Picture>> loaded;
  Ref<Picture>& picture = loaded[fileName];
  if (!picture) {
    QString name = fileName.endsWith(QStringLiteral(".png")) ? fileName.chopped(4) : fileName;
    QImage image(":/pictures/" + name + ".png");
    // The entry stays empty, so the next call with this name tries again.
    if (image.isNull()) return {};
    picture = Make<Picture>(image.convertToFormat(QImage::Format_ARGB32_Premultiplied));
    picture->mDense = QImage(":/pictures/" + name + "@2x.png");
    picture->mDense.setDevicePixelRatio(1);  // the reader takes it from the name
  }
  return picture;
}

Graphics& Picture::Drawing() {
  if (!mGraphics) {
    mPainter = std::make_unique<QPainter>(&mImage);
    mGraphics = std::make_shared<Graphics>(mPainter.get(), Width(), Height(), false);
  }
  return *mGraphics;
}
