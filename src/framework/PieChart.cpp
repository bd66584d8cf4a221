/*
 * Turns values into sectors with colors and angles, then paints them with their labels or writes
 * them as an HTML image map. SetData must come first, since it fills the sectors that the rest
 * reads. Picture and map both take their labels from FindStyle and PlaceLabels, so the areas of
 * the map lie where the labels are painted. Angles are in degrees, clockwise from the top, and At
 * turns them into points.
 */
#include "framework/PieChart.h"

#include <QPainterPath>
#include <numbers>

#include "base/Number.h"

namespace {

// The top byte, alpha, is 0, but QColor ignores it when built from a QRgb, so these colors are
// opaque.
constexpr QRgb Pale = 0xB3B3B3;

// Calm, and light enough for black letters. Each lies far from the one before and behind it.
constexpr QRgb Colors[] = {0x8ec3f9, 0xdd8d72, 0x6dd2cb, 0xd18ab9, 0xaaca89, 0x989de5,
                           0xe5b379, 0x4ab4d2, 0xf4a4b0, 0x64b98e, 0xd1adec, 0xb4a654};

// From black at -1 over the color itself to white at 1.
QColor Shade(const QColor& color, double lightness) {
  // 142 at 0.25 gives 142 + 113 * 0.25 = 170, and at -0.15 it gives 142 - 142 * 0.15 = 120.
  const double other = lightness > 0 ? 255 : 0, part = std::abs(lightness);
  const auto mix = [&](int value) { return static_cast<int>(value + (other - value) * part); };
  return {mix(color.red()), mix(color.green()), mix(color.blue())};
}

QColor SectorColor(size_t sector, size_t count) {
  const size_t colors = std::size(Colors);
  // The last one is the first one's neighbour too.
  const bool meetsItself = sector > 0 && sector + 1 == count && sector % colors == 0;
  const QColor color(Colors[meetsItself ? colors / 2 : sector % colors]);
  constexpr double Rounds[] = {0, 0.35, -0.15};
  // Sectors 0 to 11 have the plain colors, 12 to 23 lighter ones, 24 to 35 darker ones; then it
  // starts over.
  return Shade(color, Rounds[sector / colors % std::size(Rounds)]);
}

}  // namespace

PieChart::PieChart(int64_t width, int64_t height) : mWidth(width), mHeight(height) {
  // For 500 x 400 the center is 250, 200 and the radius 66.
  SetPieSize(width / 2, height / 2, std::min(width, height) / 6);
}

void PieChart::SetPieSize(int64_t x, int64_t y, int64_t radius) {
  mCenter = QPointF(x, y);
  mRadius = static_cast<double>(radius);
}

// Needs a label for each value. The start angle is read here, so a later change of it shows only
// after the next call.
void PieChart::SetData(const std::vector<double>& values, const QStringList& labels) {
  const bool hasNegative = std::ranges::any_of(values, [](double value) { return value < 0; });
  // With -30, 10 and -10 the parts are 30, 0 and 10, which gives 75%, 0% and 25%.
  const auto part = [&](double value) { return std::max(hasNegative ? -value : value, 0.0); };
  double whole = 0;
  for (const double value : values) whole += part(value);

  mSectors.clear();
  double start = mStartAngle;
  for (size_t i = 0; i < values.size(); ++i) {
    // Without this check, values that are all 0 would divide by 0.
    const double share = whole > 0 ? part(values[i]) / whole : 0;
    const QString percent = QString::number(share * 100, 'f', 1).replace('.', SystemDecimalPoint());
    // The share always comes last and in this form: LabelParts takes the label apart again by its
    // last " (".
    const QString label = labels[static_cast<qsizetype>(i)].simplified() + " (" + percent + "%)";
    mSectors.push_back({label, SectorColor(i, values.size()), start, share * 360});
    start += share * 360;
  }
}

QPointF PieChart::At(double angle, double radius) const {
  const double radians = angle * std::numbers::pi / 180;
  // y grows downwards, so 0 degrees gives (0, -1), the top, and 90 gives (1, 0), the right.
  return mCenter + radius * QPointF(std::sin(radians), -std::cos(radians));
}

Ref<Picture> PieChart::MakeChartPicture() const {
  const Style style = FindStyle();
  // The picture keeps this function and may repeat it when the chart has changed or is gone, so it
  // holds copies of the chart, the style and the places.
  return Make<Picture>(mWidth, mHeight, [chart = *this, style, labels = PlaceLabels(style)](QPainter& painter) {
    painter.fillRect(QRectF(0, 0, static_cast<double>(chart.mWidth), static_cast<double>(chart.mHeight)), Qt::white);
    painter.setRenderHint(QPainter::Antialiasing);
    // Lines come first, so that sectors and labels cover their ends.
    if (style.Beside) chart.DrawLines(painter, labels);
    chart.DrawSectors(painter);
    chart.DrawLabels(painter, style.Font, labels);
  });
}

void PieChart::DrawLines(QPainter& painter, const std::vector<PlacedLabel>& labels) const {
  painter.setPen(QPen(QColor(Pale), 1));
  for (const PlacedLabel& label : labels) {
    const Sector& sector = mSectors[label.Sector];
    if (sector.Sweep <= 0) continue;
    const bool isRight = label.Box.left() > mCenter.x();
    const QPointF end(isRight ? label.Box.left() : label.Box.right(), label.Box.center().y());
    // From the rim straight out by 11, then to the edge of the label that faces the pie.
    painter.drawPolyline(QPolygonF({At(sector.Middle(), mRadius), At(sector.Middle(), mRadius + Lead / 2), end}));
  }
}

void PieChart::DrawSectors(QPainter& painter) const {
  const QRectF circle(mCenter - QPointF(mRadius, mRadius), QSizeF(2 * mRadius, 2 * mRadius));
  // Without a sector an empty circle stands for the pie.
  if (std::none_of(mSectors.begin(), mSectors.end(), [](const Sector& each) { return each.Sweep > 0; })) {
    painter.setPen(QPen(QColor(Pale), 1));
    painter.drawEllipse(circle);
  }
  for (const Sector& sector : mSectors) {
    if (sector.Sweep <= 0) continue;
    QRadialGradient shading(mCenter, mRadius);
    shading.setColorAt(0, Shade(sector.Color, 0.25));
    shading.setColorAt(1, sector.Color);
    painter.setBrush(shading);
    painter.setPen(QPen(sector.Color, 0.5));
    // A path would show its two radii as a seam in the full circle.
    if (sector.Sweep >= 360) {
      painter.drawEllipse(circle);
    } else {
      QPainterPath path(mCenter);
      // Qt counts angles counterclockwise from the right. A sector from 0 to 90 begins at Qt's 90
      // and sweeps by -90.
      path.arcTo(circle, 90 - sector.Start, -sector.Sweep);
      path.closeSubpath();
      painter.drawPath(path);
    }
  }
}

void PieChart::DrawLabels(QPainter& painter, const QFont& font, const std::vector<PlacedLabel>& labels) const {
  painter.setFont(font);
  for (const PlacedLabel& label : labels) {
    const QColor color = mSectors[label.Sector].Color;
    QLinearGradient glass(label.Box.topLeft(), label.Box.bottomLeft());
    glass.setColorAt(0, Shade(color, 0.45));
    // The stops at 0.5 and 0.51 lie so close that the shine ends in an edge halfway down.
    glass.setColorAt(0.5, Shade(color, 0.15));
    glass.setColorAt(0.51, color);
    glass.setColorAt(1, color);
    painter.setPen(Qt::NoPen);
    painter.setBrush(glass);
    painter.drawRoundedRect(label.Box, 3, 3);
    painter.setPen(Qt::black);
    // Moves the rectangle instead of narrowing it, so the text keeps its full width.
    painter.drawText(label.Box.adjusted(Padding, 0, Padding, 0), Qt::AlignLeft | Qt::AlignVCenter,
                     label.Lines.join('\n'));
  }
}

QString PieChart::GetHTMLImageMap(const QString& address) const {
  QString map;
  const auto add = [&](const char* shape, const QStringList& coordinates, size_t sector) {
    // One arg() with all the values fills the places in a single pass, so a "%20" in the address
    // is not taken for a place.
    map += QStringLiteral("<area shape=\"%1\" coords=\"%2\" href=\"%3?sector=%4\">\n")
               .arg(shape, coordinates.join(','), address, QString::number(sector));
  };
  const auto write = [](const QPointF& point) {
    return QStringList{QString::number(std::lround(point.x())), QString::number(std::lround(point.y()))};
  };
  // Where areas overlap, browsers take the first, so labels win over sectors.
  for (const PlacedLabel& label : PlaceLabels(FindStyle()))
    add("rect", write(label.Box.topLeft()) + write(label.Box.bottomRight()), label.Sector);
  for (size_t i = 0; i < mSectors.size(); ++i) {
    const Sector& sector = mSectors[i];
    if (sector.Sweep <= 0) continue;
    QStringList outline = write(mCenter);
    // A point for at most every 2 degrees: 90 degrees give 45 steps and 46 points on the rim.
    // Sweep is above 0 here, so there is at least one step to divide by.
    const int steps = static_cast<int>(std::ceil(sector.Sweep / 2));
    for (int step = 0; step <= steps; ++step) outline += write(At(sector.Start + sector.Sweep * step / steps, mRadius));
    add("poly", outline, i);
  }
  return map;
}
