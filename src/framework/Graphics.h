// Draws on a cell, a control, a picture or a printed page. The origin is the corner of what is drawn on; drawing
// outside is clipped. The y of a text is its baseline.
#pragma once

#include "base/Object.h"

class Picture;

class Graphics : public Object {
 public:
  // A drawing area on a painter that somebody else keeps.
  Graphics(QPainter* painter, int64_t width, int64_t height, bool isScreen = true);

  int64_t Width() const { return mWidth; }
  int64_t Height() const { return mHeight; }

  QColor ForeColor() const { return mForeColor; }
  void SetForeColor(const QColor& color) { mForeColor = color; }

  // A line or outline of width w covers x to x + w - 1, without smoothing.
  void FillRect(int64_t x, int64_t y, int64_t width, int64_t height);
  void DrawRect(int64_t x, int64_t y, int64_t width, int64_t height);
  void FillRoundRect(int64_t x, int64_t y, int64_t width, int64_t height, int64_t arcWidth, int64_t arcHeight);
  void DrawLine(int64_t x1, int64_t y1, int64_t x2, int64_t y2);

  // On screen sizes are points of 4/3 pixel. On pictures and printers they are dots until SetTextUnitPoints.
  int64_t TextSize() const { return mTextSize; }
  void SetTextSize(int64_t size);  // 0 is the default size
  void SetTextUnitPoints();
  void SetFont(const QFont& font);  // the font of a control, as it is

  // A wrap width above 0 breaks lines; condensed, the text is shortened to it with "..." instead.
  void DrawString(const QString& text, double x, double y, double wrapWidth = 0, bool condense = false);
  double StringWidth(const QString& text) const;
  int64_t TextHeight() const;
  int64_t TextAscent() const;

  void DrawPicture(const Picture& picture, int64_t x, int64_t y);
  // The part of the picture that begins at (sourceX, sourceY), stretched into the place.
  void DrawPicture(const Picture& picture, int64_t x, int64_t y, int64_t width, int64_t height, int64_t sourceX,
                   int64_t sourceY, int64_t sourceWidth, int64_t sourceHeight);

  QPainter* Painter() const { return mPainter; }

 private:
  struct KnownFont;
  KnownFont& Font() const;
  void ApplySize();

  QPainter* mPainter;
  int64_t mWidth, mHeight;
  enum class TextUnit { Pixels, ScreenPoints, Points } mUnit;
  QColor mForeColor = Qt::black;
  int64_t mTextSize = 0;
  QFont mFont;
  double mUnrounded = 1;                      // the asked size in relation to that of mFont
  mutable std::shared_ptr<KnownFont> mKnown;  // mFont with its metrics, null after a change
};
