/*
 * Fits text into boxes, paints vertical gradients and derives print sizes from the printer
 * resolution. DrawString takes one of three paths: condensed text goes out in a single call,
 * OneLine text is shortened to the box, and other text is split into paragraphs from which
 * TakeLine removes one line after another. FillRectGradient builds its picture row by row and then
 * draws it once.
 */
#include "ui/GraphicsUtils.h"

#include "framework/Picture.h"

namespace GraphicsUtils {

int64_t ResolutionModifier() {
  // Whole-number division: 600 dots per inch give 6, and a resolution below 96, such as the
  // initial 0, gives 0.
  return PrinterHorizontalResolution / 96;
}

int64_t GetPlatformFontSize(int64_t pointSize) {
  // At 600 dots per inch a size of 10 gives 6 * 10 / 0.75 = 80.
  return static_cast<int64_t>(static_cast<double>(ResolutionModifier() * pointSize) / 0.75);
}

namespace {

// As many characters from the start as fit, at least one where there is one.
QString CutToWidth(const Graphics& g, const QString& text, double width) {
  qsizetype count = text.size();
  while (count > 1 && g.StringWidth(text.left(count)) > width) --count;
  return text.left(count);
}

// As many whole words from the start as fit; none when the first alone is too wide.
QString WordsToWidth(const Graphics& g, const QString& text, double width) {
  // Each step back ends before the previous blank: "ab cd" shrinks to "ab", then lastIndexOf gives
  // -1 and the result is empty.
  qsizetype end = text.size();
  while (end > 0 && g.StringWidth(text.left(end)) > width) end = text.lastIndexOf(' ', end - 1);
  return text.left(std::max<qsizetype>(end, 0));
}

// Takes the next line off a paragraph.
QString TakeLine(const Graphics& g, QString& paragraph, double width) {
  if (g.StringWidth(paragraph) <= width + 1) return std::exchange(paragraph, QString());
  QString line = WordsToWidth(g, paragraph, width - 2);
  const bool atBlank = !line.isEmpty();
  if (!atBlank) line = CutToWidth(g, paragraph, width - 1);
  // The blank at a break is dropped, while a cut inside a word drops nothing. CutToWidth yields at
  // least one character, so the paragraph gets shorter each time and the loop in DrawString ends.
  paragraph = paragraph.mid(line.size() + (atBlank ? 1 : 0));
  return line;
}

QString Shortened(const Graphics& g, QString text, double width) {
  if (g.StringWidth(text) <= width) return text;
  while (!text.isEmpty() && g.StringWidth(text + "...") + 3 > width) text.chop(1);
  return text.isEmpty() && g.StringWidth("...") + 3 > width ? QString() : text + "...";
}

}  // namespace

void DrawString(Graphics& g, const QString& text, int64_t x, int64_t y, int64_t width, int64_t height, Align align,
                bool condense) {
  const double boxWidth = static_cast<double>(width);
  const auto left = [&](const QString& line) {
    const double free = boxWidth - g.StringWidth(line);
    // For x = 10, a box of 100 and a line of 61, left starts at 11, centred at 29 (from 29.5) and
    // right at 48.
    const double shift = align == Align::Centre ? free / 2 : align == Align::Right ? free - 1 : 1;
    return std::trunc(static_cast<double>(x) + shift);
  };
  const bool oneLine = align == Align::OneLine || g.StringWidth(text) < boxWidth;

  if (condense) {
    g.DrawString(text, oneLine ? left(text) : static_cast<double>(x), static_cast<double>(y), boxWidth + 1, true);
    return;
  }
  if (align == Align::OneLine) {
    QString line = text;
    const qsizetype lineEnd = line.indexOf('\n');
    if (lineEnd >= 0) line[lineEnd] = ' ';
    line = Shortened(g, line, boxWidth);
    g.DrawString(line, left(line), static_cast<double>(y));
    return;
  }

  QStringList paragraphs = text.split('\n');
  const double lines = oneLine ? 1
                               : static_cast<double>(paragraphs.size()) +
                                     std::round(static_cast<double>(height) / static_cast<double>(g.TextHeight()));
  if (g.StringWidth(text) > boxWidth * lines) {
    const double dots = g.StringWidth("...");
    QString fitting = WordsToWidth(g, text, boxWidth * lines - 10 - dots);
    if (fitting.isEmpty()) fitting = CutToWidth(g, text.section(' ', 0, 0), boxWidth - 1 - dots);
    paragraphs = (fitting + "...").split('\n');
  }
  for (QString paragraph : paragraphs) {
    while (!paragraph.isEmpty()) {
      const QString line = TakeLine(g, paragraph, boxWidth);
      g.DrawString(line, left(line), static_cast<double>(y));
      y += g.TextHeight();
    }
  }
}

void FillRectGradient(Graphics& g, int64_t x, int64_t y, int64_t width, int64_t height, const QColor& first,
                      const QColor& second) {
  const int64_t rows = std::abs(height);
  if (width == 0 || rows == 0) return;
  Picture picture(std::abs(width), rows);
  for (int64_t row = 0; row < rows; ++row) {
    const auto mix = [row, rows](int a, int b) {
      // With 4 rows, a = 200 and b = 100, the rows get 100, 125, 150 and 175.
      return static_cast<int>(static_cast<double>(a * row + b * (rows - row)) / static_cast<double>(rows));
    };
    picture.Drawing().SetForeColor(
        QColor(mix(first.red(), second.red()), mix(first.green(), second.green()), mix(first.blue(), second.blue())));
    picture.Drawing().FillRect(0, row, picture.Width(), 1);
  }
  // With y = 100 and a height of -20 the picture's top is at 80.
  g.DrawPicture(picture, x, std::min(y, y + height));
}

}  // namespace GraphicsUtils
