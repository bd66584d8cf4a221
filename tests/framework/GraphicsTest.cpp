/*
 * Checks drawing by reading back what was drawn. Where exact pixels matter, Pixels turns a small
 * picture into text and the test compares it with a pattern written out by hand. Text is checked
 * by measured widths and by the outermost pixels it reaches, since its exact pixels depend on the
 * font.
 */
#include <gtest/gtest.h>

#include "framework/Canvas.h"
#include "framework/Window.h"

namespace {

// The drawn pixels as text: "#" is drawn in full, "." not at all, "+" between.
QString Pixels(const Picture& picture) {
  // Rows run from the top with a slash between them and none at the end, so a 2 by 2 picture could
  // read "#./.#".
  QString text;
  for (int y = 0; y < picture.Height(); ++y) {
    for (int x = 0; x < picture.Width(); ++x) {
      const int alpha = qAlpha(picture.Image().pixel(x, y));
      text += alpha == 255 ? u'#' : alpha == 0 ? u'.' : u'+';
    }
    if (y + 1 < picture.Height()) text += u'/';
  }
  return text;
}

}  // namespace

TEST(GraphicsTest, LinesAndBoxesCoverWholePixels) {
  struct Case {
    std::function<void(Graphics&)> Draw;
    const char* Pixels;
  };
  // Each picture is 5 by 4. A rectangle's outline lies inside its width and height, and a line
  // includes its end point where that is within the picture. Filling from -2 with width 4 ends
  // before column 2, so columns 0 and 1 are covered. A negative width draws nothing.
  for (const Case& each : {
           Case{[](Graphics& g) { g.DrawRect(4, 0, 1, 4); }, "....#/....#/....#/....#"},
           Case{[](Graphics& g) { g.DrawRect(0, 0, 5, 4); }, "#####/#...#/#...#/#####"},
           Case{[](Graphics& g) { g.DrawLine(0, 1, 5, 1); }, "...../#####/...../....."},
           Case{[](Graphics& g) { g.DrawLine(1, 3, 1, 0); }, ".#.../.#.../.#.../.#..."},
           Case{[](Graphics& g) { g.DrawLine(0, 0, 3, 3); }, "#..../.#.../..#../...#."},
           Case{[](Graphics& g) { g.FillRect(-2, 2, 4, 9); }, "...../...../##.../##..."},
           Case{[](Graphics& g) { g.FillRect(0, 0, -3, 4); }, "...../...../...../....."},
       }) {
    Picture picture(5, 4);
    each.Draw(picture.Drawing());
    EXPECT_EQ(Pixels(picture), each.Pixels);
  }
}

TEST(GraphicsTest, DrawingsAreSharpInEverySize) {
  // At double size the half pixel edges fall on whole ones: 0.5 to 1.5 becomes 1 to 3. Had the
  // drawing been turned into 4 by 2 pixels before it was enlarged, its edges would read "+".
  const Picture drawing(4, 2, [](QPainter& painter) { painter.fillRect(QRectF(0.5, 0, 1, 1), Qt::black); });
  Picture shown(8, 4);
  shown.Drawing().DrawPicture(drawing, 0, 0, 8, 4, 0, 0, 4, 2);
  EXPECT_EQ(Pixels(shown), ".##...../.##...../......../........");
}

TEST(GraphicsTest, TextsAreMeasuredAlikeInEverySize) {
  const QString text = "Weekly shopping 1,234.56";
  Picture picture(32, 32);
  Graphics& g = picture.Drawing();
  g.SetTextSize(36);
  const double dots = g.StringWidth(text);
  g.SetTextSize(9);
  g.SetTextUnitPoints();
  EXPECT_NEAR(g.StringWidth(text) * 3, dots, 1) << "9 points are 12 pixels";
  EXPECT_GT(g.TextHeight(), 11);
  g.SetTextSize(10);
  // 10 points are 13 1/3 pixels, and three times that is 40, hence the factor 40 / 36. Rounding to
  // 13 pixels would miss it.
  EXPECT_NEAR(g.StringWidth(text) * 3, dots * 40 / 36, 1) << "nothing is rounded to whole pixels";
}

TEST(GraphicsTest, TextsThatAreTooLongAreWrappedOrShortened) {
  Picture measure(1, 1);
  const double word = measure.Drawing().StringWidth("Household");
  const int line = static_cast<int>(measure.Drawing().TextHeight());
  auto drawn = [&](bool condense) {
    Picture picture(300, 4 * line);
    // The width has room for one "Household" but not for two, so the first line must either wrap
    // or be condensed.
    picture.Drawing().DrawString("Household Household\nHousehold", 2, line, word + 4, condense);
    int right = 0, bottom = 0;
    for (int y = 0; y < picture.Height(); ++y) {
      for (int x = 0; x < picture.Width(); ++x) {
        if (!qAlpha(picture.Image().pixel(x, y))) continue;
        right = std::max(right, x);
        bottom = y;
      }
    }
    return QPoint(right, bottom / line);
  };
  EXPECT_LE(drawn(true).x(), 2 + word + 4);
  // Guards against a text that was not drawn at all, which would leave right at 0 and pass the
  // upper limit.
  EXPECT_GE(drawn(true).x(), word / 2);
  EXPECT_LE(drawn(true).y(), 1);
  EXPECT_LE(drawn(false).x(), 2 + word + 4);
  EXPECT_GE(drawn(false).y(), 2) << "three lines";
}

TEST(GraphicsTest, PicturesAreDrawnWholeOrInPart) {
  Picture source(2, 1), target(6, 2);
  source.Drawing().FillRect(0, 0, 1, 1);
  target.Drawing().DrawPicture(source, 0, 0);
  // Stretches only the filled left pixel of the source over four columns of the lower row.
  target.Drawing().DrawPicture(source, 2, 1, 4, 1, 0, 0, 1, 1);
  EXPECT_EQ(Pixels(target), "#...../..####");

  EXPECT_EQ(Picture::Resource("bank16")->Width(), 16);
  // Asking twice for one name must give the same object, not merely an equal picture.
  EXPECT_EQ(Picture::Resource("bank16.png"), Picture::Resource("bank16.png").Get());
  EXPECT_FALSE(Picture::Resource("no such picture"));
}
