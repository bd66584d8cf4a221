#include "framework/Picture.h"

Picture::Picture(int64_t width, int64_t height)
    : image_(static_cast<int>(std::max<int64_t>(width, 1)), static_cast<int>(std::max<int64_t>(height, 1)),
             QImage::Format_ARGB32_Premultiplied) {
  // 96 dots an inch, whatever the screen: a point is 4/3 dots.
  image_.setDotsPerMeterX(3780);
  image_.setDotsPerMeterY(3780);
  image_.fill(Qt::transparent);
}

Picture::Picture(const QImage& image) : image_(image) {}

Ref<Picture> Picture::Resource(const QString& fileName) {
  static std::map<QString, Ref<Picture>> loaded;
  Ref<Picture>& picture = loaded[fileName];
  if (!picture) {
    QString name = fileName.endsWith(QStringLiteral(".png")) ? fileName.chopped(4) : fileName;
    QImage image(":/pictures/" + name + ".png");
    if (image.isNull()) return {};
    picture = Make<Picture>(image.convertToFormat(QImage::Format_ARGB32_Premultiplied));
    picture->dense_ = QImage(":/pictures/" + name + "@2x.png");
    picture->dense_.setDevicePixelRatio(1);  // the reader takes it from the name
  }
  return picture;
}

Graphics& Picture::Drawing() {
  if (!graphics_) {
    painter_ = std::make_unique<QPainter>(&image_);
    graphics_ = std::make_shared<Graphics>(painter_.get(), Width(), Height(), false);
  }
  return *graphics_;
}
