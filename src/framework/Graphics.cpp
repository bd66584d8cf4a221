/*
 * Draws shapes, text and pictures through a borrowed QPainter in one current colour. Positions
 * come as 64-bit numbers and are clamped on their way to Qt. Changing the font or its size drops
 * mKnown, and the next call that measures or draws text gets it back through Font(), from a list
 * that the Graphics objects share. Text is drawn with the same font that was measured, so that
 * widths and letters agree. DrawString leaves its font and pen set on the painter; the other
 * methods restore what they change.
 */
#include "framework/Graphics.h"

#include <QFontMetricsF>
#include <array>

#include "framework/Picture.h"
#include "framework/Theme.h"

namespace {

// A quarter of the range of int leaves room for Qt to add a position and a size without overflow:
// 5,000,000,000 becomes 536,870,911, and twice that still fits.
int Int(int64_t value) {
  return static_cast<int>(std::clamp<int64_t>(value, INT_MIN / 4, INT_MAX / 4));
}

QRect Box(int64_t x, int64_t y, int64_t width, int64_t height) {
  return {Int(x), Int(y), Int(width), Int(height)};
}

}  // namespace

Graphics::Graphics(QPainter* painter, int64_t width, int64_t height, bool isScreen)
    : mPainter(painter), mWidth(width), mHeight(height), mUnit(isScreen ? TextUnit::ScreenPoints : TextUnit::Pixels) {
  SetFont(ThemeFont("System"));
}

void Graphics::FillRect(int64_t x, int64_t y, int64_t width, int64_t height) {
  if (width > 0 && height > 0) mPainter->fillRect(Box(x, y, width, height), mForeColor);
}

void Graphics::DrawRect(int64_t x, int64_t y, int64_t width, int64_t height) {
  if (width <= 0 || height <= 0) return;
  FillRect(x, y, width, 1);
  FillRect(x, y + height - 1, width, 1);
  FillRect(x, y, 1, height);
  FillRect(x + width - 1, y, 1, height);
}

void Graphics::FillRoundRect(int64_t x, int64_t y, int64_t width, int64_t height, int64_t arcWidth, int64_t arcHeight) {
  if (width <= 0 || height <= 0) return;
  mPainter->save();
  mPainter->setRenderHint(QPainter::Antialiasing);
  mPainter->setPen(Qt::NoPen);
  mPainter->setBrush(mForeColor);
  // The arcs are whole diameters but Qt takes radii: an arcWidth of 8 rounds the corner by 4.
  mPainter->drawRoundedRect(QRectF(Box(x, y, width, height)), arcWidth / 2.0, arcHeight / 2.0);
  mPainter->restore();
}

void Graphics::DrawLine(int64_t x1, int64_t y1, int64_t x2, int64_t y2) {
  // Straight lines are filled as rectangles with both ends included: from x 3 to 7 gives 5 pixels,
  // and two equal points give one. Slanted lines need the pen.
  if (x1 == x2 || y1 == y2)
    return FillRect(std::min(x1, x2), std::min(y1, y2), std::abs(x2 - x1) + 1, std::abs(y2 - y1) + 1);
  mPainter->save();
  mPainter->setPen(QPen(mForeColor, 1));
  mPainter->drawLine(Int(x1), Int(y1), Int(x2), Int(y2));
  mPainter->restore();
}

// Text

// A font with what Qt found out about it. The cells of a list all ask for the same few.
struct Graphics::KnownFont {
  KnownFont(const QFont& font, QPaintDevice* device)
      : Asked(font), DotsPerInch(device->logicalDpiY()), Drawn(WithoutHinting(font), device), Metrics(Drawn, device) {
    // A negative advance means not measured yet; Width fills an entry when its letter first turns
    // up.
    Advances.fill(-1);
  }

  // Widths are multiplied for paper, so they must not be those of whole pixels.
  static QFont WithoutHinting(QFont font) {
    font.setHintingPreference(QFont::PreferVerticalHinting);
    return font;
  }

  // Latin letters are added up, which is much quicker than to lay out the text; kerning is less than a pixel.
  double Width(QStringView text) {
    double width = 0;
    for (const QChar letter : text) {
      // One character from 0x250 on hands the whole text to Qt, and the sum so far is dropped.
      if (letter.unicode() >= Advances.size()) return Metrics.horizontalAdvance(text.toString());
      float& advance = Advances[letter.unicode()];
      if (advance < 0) advance = static_cast<float>(Metrics.horizontalAdvance(letter));
      width += static_cast<double>(advance);
    }
    return width;
  }

  // The font before its hinting was changed, because Font() compares it with mFont. Drawn has to
  // stay declared before Metrics, which is built from it.
  QFont Asked;
  int DotsPerInch;
  QFont Drawn;
  QFontMetricsF Metrics;
  std::array<float, 0x250> Advances;
};

Graphics::KnownFont& Graphics::Font() const {
  if (mKnown) return *mKnown;
  static std::vector<std::shared_ptr<KnownFont>> fonts;
  const int dotsPerInch = mPainter->device()->logicalDpiY();
  const auto found = std::find_if(fonts.begin(), fonts.end(), [&](const auto& each) {
    // The same font has other widths on a device of another resolution, so both must match.
    return each->DotsPerInch == dotsPerInch && each->Asked == mFont;
  });
  if (found != fonts.end()) return *(mKnown = *found);
  // The entry added first goes, however recently it was used. A Graphics that still holds it keeps
  // it alive through its shared pointer.
  if (fonts.size() >= 32) fonts.erase(fonts.begin());
  fonts.push_back(std::make_shared<KnownFont>(mFont, mPainter->device()));
  return *(mKnown = fonts.back());
}

void Graphics::SetFont(const QFont& font) {
  mFont = font;
  mKnown = nullptr;
}

void Graphics::SetTextSize(int64_t size) {
  mTextSize = size;
  ApplySize();
}

void Graphics::SetTextUnitPoints() {
  // On screen the unit stays as it is.
  if (mUnit == TextUnit::Pixels) mUnit = TextUnit::Points;
  ApplySize();
}

void Graphics::ApplySize() {
  mUnrounded = 1;
  if (mTextSize > 0 && mUnit == TextUnit::Pixels) {
    mFont.setPixelSize(Int(mTextSize));
  } else if (mTextSize > 0 && mUnit == TextUnit::Points) {
    // Fonts have whole pixels, but what is measured on a picture is multiplied for paper.
    const double pixels = static_cast<double>(mTextSize) * mPainter->device()->logicalDpiY() / 72;
    // Qt accepts no pixel size below 1. Size 10 at 96 dots per inch is 13.33 pixels: the font gets
    // 13, and mUnrounded becomes about 1.026, by which StringWidth multiplies.
    mFont.setPixelSize(std::max(static_cast<int>(std::lround(pixels)), 1));
    mUnrounded = pixels / mFont.pixelSize();
  } else {
    // Just the pixel size is taken from the theme's font, so family and style of mFont stay.
    mFont.setPixelSize(ThemeFont("System", mTextSize).pixelSize());
  }
  mKnown = nullptr;
}

double Graphics::StringWidth(const QString& text) const {
  return Font().Width(text) * mUnrounded;
}

int64_t Graphics::TextHeight() const {
  return static_cast<int64_t>(std::ceil(Font().Metrics.height()));
}

int64_t Graphics::TextAscent() const {
  return static_cast<int64_t>(std::ceil(Font().Metrics.ascent()));
}

void Graphics::DrawString(const QString& text, double x, double y, double wrapWidth, bool condense) {
  if (text.isEmpty()) return;
  mPainter->setFont(Font().Drawn);
  mPainter->setPen(mForeColor);

  if (condense && wrapWidth > 0) {
    QString line = text;
    line.replace(u'\n', u' ');
    KnownFont& font = Font();
    if (font.Width(line) > wrapWidth) {
      // The longest beginning that leaves room for the dots.
      const double room = wrapWidth - font.Width(u"...");
      // The first fits characters have room and the first tooLong have not; the loop halves the
      // gap until they are neighbours. With 10 characters and room for 6 it tries 5, 7 and 6. If
      // nothing fits, the dots are drawn alone.
      qsizetype fits = 0, tooLong = line.size();
      while (tooLong - fits > 1) {
        const qsizetype middle = (fits + tooLong) / 2;
        (font.Width(QStringView(line).first(middle)) <= room ? fits : tooLong) = middle;
      }
      // A cut between two surrogates would leave half a character before the dots.
      if (fits > 0 && line[fits - 1].isHighSurrogate()) --fits;
      line = line.first(fits) + QStringLiteral("...");
    }
    return mPainter->drawText(QPointF(x, y), line);
  }

  // An empty paragraph is drawn too, which moves y down by one line.
  for (const QString& paragraph : text.split(u'\n')) {
    QString line;
    auto draw = [&] {
      mPainter->drawText(QPointF(x, y), line);
      y += static_cast<double>(TextHeight());
    };
    if (wrapWidth > 0) {
      for (const QString& word : paragraph.split(u' ')) {
        QString longer = line.isEmpty() ? word : line + u' ' + word;
        // A line takes its first word whatever its width, so a word wider than wrapWidth sticks
        // out instead of being broken.
        if (!line.isEmpty() && StringWidth(longer) > wrapWidth) {
          draw();
          line = word;
        } else {
          line = longer;
        }
      }
    } else {
      line = paragraph;
    }
    draw();
  }
}

void Graphics::DrawPicture(const Picture& picture, int64_t x, int64_t y) {
  DrawPicture(picture, x, y, picture.Width(), picture.Height(), 0, 0, picture.Width(), picture.Height());
}

void Graphics::DrawPicture(const Picture& picture, int64_t x, int64_t y, int64_t width, int64_t height, int64_t sourceX,
                           int64_t sourceY, int64_t sourceWidth, int64_t sourceHeight) {
  if (width <= 0 || height <= 0 || sourceWidth <= 0 || sourceHeight <= 0) return;
  const double scale = mPainter->deviceTransform().m11();
  // A picture that can be drawn anew by its function is, unless its pixels would map one to one;
  // so it stays sharp when enlarged or printed.
  if (picture.Repeat() && (scale != 1 || width != sourceWidth || height != sourceHeight)) {
    mPainter->save();
    mPainter->setClipRect(Box(x, y, width, height), Qt::IntersectClip);
    mPainter->translate(x, y);
    mPainter->scale(static_cast<double>(width) / sourceWidth, static_cast<double>(height) / sourceHeight);
    // Together the three steps bring the source corner to (x, y). With sourceX 10, sourceWidth 20,
    // x 100 and width 40, source position 15 lands at 100 + 5 * 2 = 110.
    mPainter->translate(-sourceX, -sourceY);
    picture.Repeat()(*mPainter);
    mPainter->restore();
    return;
  }
  bool dense = scale > 1 && !picture.DenseImage().isNull();
  double pixels = dense ? 2 : 1;
  // The dense image has two pixels for one of the picture, so a part at 10 with width 20 is read
  // there from 20 with width 40.
  QRectF source(QPointF(sourceX, sourceY) * pixels, QSizeF(sourceWidth, sourceHeight) * pixels);
  mPainter->save();
  // Smoothing would blur an exact copy, so it is on just when source pixels and device pixels
  // differ in number.
  mPainter->setRenderHint(QPainter::SmoothPixmapTransform,
                          width * scale != source.width() || height * scale != source.height());
  mPainter->drawImage(QRectF(Box(x, y, width, height)), dense ? picture.DenseImage() : picture.Image(), source);
  mPainter->restore();
}
