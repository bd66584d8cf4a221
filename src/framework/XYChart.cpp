/*
 * Draws line charts with a grid, labels and a legend on white. Draw works out the scale twice: the
 * first gives the width of the numbers, which may push the plot area's left edge inwards, and the
 * second fits the area that is left. The grid is painted first, then the lines, then the legend
 * over both. FindScale and DrawLegend share PlaceLegend, so the height kept free is the height the
 * legend takes.
 */
#include "framework/XYChart.h"

#include <QFontMetricsF>

namespace {

constexpr double RowHeight = 44;  // the least between two lines of the grid
constexpr double LabelGap = 6;    // between the plot area and what is written beside it
constexpr double Sample = 22;     // of a line in the legend

constexpr QRgb GridColor = 0xE0E0F4, ZeroColor = 0xA5A5B4;

QPen PenFor(const QColor& color, XYChart::Line line) {
  QPen pen(color, 2, Qt::SolidLine, Qt::FlatCap, Qt::RoundJoin);
  // Qt counts dashes in pen widths: 2.5 at width 2 is 5 pixels. The flat cap keeps the gaps from
  // being filled.
  if (line == XYChart::Line::Dashed) pen.setDashPattern({2.5, 2.5});
  return pen;
}

}  // namespace

XYChart::XYChart(int64_t width, int64_t height) : mWidth(width), mHeight(height) {}

void XYChart::SetPlotArea(int64_t x, int64_t y, int64_t width, int64_t height) {
  // At least one pixel, since FindScale divides by the height.
  mPlot = QRectF(x, y, std::max<int64_t>(width, 1), std::max<int64_t>(height, 1));
}

void XYChart::AddLegend(int64_t x, int64_t y, const QFont& font) {
  mLegend = QPointF(x, y);
  mLegendFont = font;
}

void XYChart::AddDataSet(const std::vector<double>& values, const QColor& color, const QString& name, Line line) {
  mDataSets.push_back({values, color, name, line});
}

XYChart::Scale XYChart::FindScale(const QRectF& plot) const {
  // Starting from zero keeps the zero line in the chart even if all values are far above or below
  // it.
  double lowest = 0, highest = 0;
  for (const DataSet& set : mDataSets)
    for (const double value : set.Values) {
      lowest = std::min(lowest, value);
      highest = std::max(highest, value);
    }
  // Without data, or with zeros alone, the scale runs from 0 to 100 and its height is never zero.
  if (lowest == highest) highest = 100;

  // The part of the height that the legend needs above the lines.
  const double legendEnd = mDataSets.empty() ? 0 : PlaceLegend(plot).back().bottom() + LabelGap;
  // At most half, so a tall legend can't squeeze the lines flat, and 1 - legend below stays well
  // above zero.
  const double legend = std::clamp((legendEnd - plot.top()) / plot.height(), 0.0, 0.5);
  // Fewer than three could keep the loop from ending: with values on both sides of zero and a
  // legend of one half, even a huge step needs one row below zero and two above.
  const double rows = std::max(std::floor(plot.height() / RowHeight), 3.0);
  // Starts at the power of ten at or below the ideal step. For 0 to 87 in 5 rows that is 10: step
  // 10 needs 9 rows, step 20 needs 5 and is taken, with the top at 100.
  for (double power = std::pow(10, std::floor(std::log10((highest - lowest) / rows)));; power *= 10)
    for (const double factor : {1.0, 2.0, 2.5, 5.0}) {
      const double step = factor * power, bottom = std::floor(lowest / step) * step;
      // Solved so that the legend's share of the whole scale stays free above the highest value:
      // 87 with a share of 0.2 needs 108.75, which step 25 rounds up to 125.
      const double top = std::ceil((highest - legend * bottom) / (1 - legend) / step) * step;
      // The quotient is a whole number but for rounding errors, which the half absorbs.
      if ((top - bottom) / step < rows + 0.5) return {bottom, top, step};
    }
}

QString XYChart::Number(double value, double step) const {
  // As many decimals as tell the steps apart.
  int decimals = 0;
  // Step 20 needs no decimals, 2.5 one and 0.25 two.
  for (double rest = step; decimals < 6 && std::abs(rest - std::round(rest)) > 1e-6 * rest; rest *= 10) ++decimals;
  QString number = QString::number(std::abs(value), 'f', decimals);
  // From right to left, so that an insertion doesn't shift the places still to come: 1234567.5
  // gets its separators at 4 and then at 1.
  for (qsizetype place = number.size() - (decimals > 0 ? decimals + 1 : 0) - 3; place > 0; place -= 3)
    number.insert(place, mThousandsSeparator);
  // A tiny negative remainder in place of zero gets no minus sign.
  return value < -step / 2 ? '-' + number : number;
}

Ref<Picture> XYChart::MakeChartPicture() const {
  // The function holds a copy of the chart, so later changes to this one don't reach the picture.
  return Make<Picture>(mWidth, mHeight, [chart = *this](QPainter& painter) { chart.Draw(painter); });
}

void XYChart::Draw(QPainter& painter) const {
  painter.fillRect(QRectF(0, 0, static_cast<double>(mWidth), static_cast<double>(mHeight)), Qt::white);

  const Scale first = FindScale(mPlot);
  const QFontMetricsF metrics(mLabelFont);
  double left = mPlot.left();
  // Numbers get longer away from zero, so it is enough to measure those at the ends.
  for (const double value : {first.Lowest, first.Lowest + first.Step, first.Highest - first.Step, first.Highest})
    left = std::max(left, std::ceil(metrics.horizontalAdvance(Number(value, first.Step))) + LabelGap + 2);
  QRectF plot = mPlot;
  plot.setLeft(std::min(left, mPlot.right() - 1));
  // In the narrower area the legend may wrap into more rows and need more height.
  const Scale scale = FindScale(plot);

  painter.setFont(mLabelFont);
  DrawLabels(painter, plot);
  DrawScale(painter, scale, plot);
  painter.setRenderHint(QPainter::Antialiasing);
  DrawLines(painter, scale, plot);
  DrawLegend(painter, plot);
}

void XYChart::DrawLines(QPainter& painter, const Scale& scale, const QRectF& plot) const {
  for (const DataSet& set : mDataSets) {
    QPolygonF line;
    // A single value stands at the left edge instead of dividing by zero. Five values in a width
    // of 400 stand 100 apart; a set with another count still spans the full width.
    const double last = std::max<double>(static_cast<double>(set.Values.size()) - 1, 1);
    for (size_t i = 0; i < set.Values.size(); ++i)
      line << QPointF(plot.left() + plot.width() * static_cast<double>(i) / last,
                      plot.bottom() - plot.height() * (set.Values[i] - scale.Lowest) / (scale.Highest - scale.Lowest));
    painter.setPen(PenFor(set.Color, set.Kind));
    painter.drawPolyline(line);
  }
}

void XYChart::DrawScale(QPainter& painter, const Scale& scale, const QRectF& plot) const {
  const QFontMetricsF metrics(mLabelFont);
  const double rows = std::round((scale.Highest - scale.Lowest) / scale.Step);
  for (double row = 0; row <= rows; ++row) {
    // Computed from the row number, so errors don't add up, and rounded to keep the thin line
    // sharp.
    const double value = scale.Lowest + row * scale.Step, y = std::round(plot.bottom() - plot.height() * row / rows);
    const bool isZero = std::abs(value) < scale.Step / 2;
    painter.fillRect(QRectF(plot.left(), y, plot.width(), 1), QColor(isZero ? ZeroColor : GridColor));
    painter.setPen(Qt::black);
    const QString number = Number(value, scale.Step);
    // Text is placed by its baseline; half the height of a capital centres it on the line.
    painter.drawText(QPointF(plot.left() - LabelGap - metrics.horizontalAdvance(number), y + metrics.capHeight() / 2),
                     number);
  }
}

void XYChart::DrawLabels(QPainter& painter, const QRectF& plot) const {
  const QFontMetricsF metrics(mLabelFont);
  double widest = 1;
  for (const QString& label : mLabels) widest = std::max(widest, metrics.horizontalAdvance(label));
  const qsizetype last = std::max<qsizetype>(mLabels.size() - 1, 1);
  const double distance = plot.width() / static_cast<double>(last);
  // Where they have no room side by side only every second is written, or every third; always the last.
  const auto every = static_cast<qsizetype>(std::max(std::ceil((widest + LabelGap) / distance), 1.0));
  for (qsizetype i = 0; i < mLabels.size(); ++i) {
    const double x = plot.left() + distance * static_cast<double>(i);
    painter.fillRect(QRectF(std::round(x), plot.top(), 1, plot.height()), QColor(GridColor));
    // Counted back from the end: with 12 labels and every third written, those at 2, 5, 8 and 11
    // appear. The others keep their grid line.
    if ((last - i) % every != 0) continue;
    painter.setPen(Qt::black);
    painter.drawText(
        QPointF(x - metrics.horizontalAdvance(mLabels[i]) / 2, plot.bottom() + LabelGap + metrics.ascent()),
        mLabels[i]);
  }
}

std::vector<QRectF> XYChart::PlaceLegend(const QRectF& plot) const {
  const QFontMetricsF metrics(mLegendFont);
  // Moves along with the left edge that Draw has pushed inwards.
  const QPointF start = mLegend + QPointF(plot.left() - mPlot.left() + LabelGap, 0);
  std::vector<QRectF> boxes;
  QPointF place = start;
  for (const DataSet& set : mDataSets) {
    // The three gaps stand before the sample, between sample and name, and after the name.
    const QSizeF size(Sample + metrics.horizontalAdvance(set.Name) + 3 * LabelGap, metrics.height());
    // The first box of a row stays even if it is too wide, as a new row would give it no more
    // room.
    if (place.x() > start.x() && place.x() + size.width() > plot.right())
      place = {start.x(), place.y() + size.height()};
    boxes.push_back({place, size});
    place.rx() += size.width() + LabelGap;
  }
  return boxes;
}

void XYChart::DrawLegend(QPainter& painter, const QRectF& plot) const {
  painter.setFont(mLegendFont);
  const std::vector<QRectF> boxes = PlaceLegend(plot);
  // The boxes have the order of mDataSets, so one index serves both.
  for (size_t i = 0; i < boxes.size(); ++i) {
    painter.fillRect(boxes[i], Qt::white);  // no grid behind the names
    const QPointF start(boxes[i].left() + LabelGap, boxes[i].center().y()), end = start + QPointF(Sample, 0);
    painter.setPen(PenFor(mDataSets[i].Color, mDataSets[i].Kind));
    painter.drawLine(start, end);
    painter.setPen(Qt::black);
    painter.drawText(end + QPointF(LabelGap, QFontMetricsF(mLegendFont).capHeight() / 2), mDataSets[i].Name);
  }
}
