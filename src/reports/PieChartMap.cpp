/*
 * Reads the image map of a pie chart into rectangles and polygons and finds the sector under a
 * point.
 */
#include "reports/PieChartMap.h"

#include <QRegularExpression>

#include "base/Number.h"

namespace Reporting {

namespace {

// Cuts off the first matching prefix and reads the number behind it: "a?sector=2&..." gives 2.
// Without a match the result is 0.
int64_t ReadSector(const QString& link, const QStringList& addresses) {
  for (const QString& address : addresses)
    if (link.startsWith(address, Qt::CaseInsensitive)) return IntegerVal(link.sliced(address.size()));
  return 0;
}

QRect ReadRect(const QStringList& numbers) {
  // A missing coordinate is read as an empty text instead of going out of range.
  const auto number = [&](qsizetype i) { return static_cast<int>(IntegerVal(numbers.value(i))); };
  return {QPoint(number(0), number(1)), QPoint(number(2), number(3))};
}

QPolygonF ReadPoly(const QStringList& numbers) {
  QPolygonF outline;
  // An odd number at the end has no partner and is left out.
  for (qsizetype i = 0; i + 1 < numbers.size(); i += 2) outline << QPointF(Val(numbers[i]), Val(numbers[i + 1]));
  return outline;
}

}  // namespace

PieChartAreas ParsePieChart(const QString& imageMap) {
  static const QRegularExpression lineEnd("[\r\n]+");
  PieChartAreas areas;
  for (const QString& line : imageMap.split(lineEnd)) {
    // <area shape="poly" coords="0,0,9,0,9,9" href="a?sector=2&...">
    const QStringList pieces = line.split('"');
    // Splitting at the quotes puts the three attribute values at 1, 3 and 5, so their order in the
    // tag matters.
    if (pieces.size() < 7) continue;
    const QStringList numbers = pieces[3].split(',');
    if (pieces[1].compare("poly", Qt::CaseInsensitive) == 0)
      areas.Polys.push_back({ReadSector(pieces[5], {"a?sector="}), ReadPoly(numbers)});
    else if (pieces[1].compare("rect", Qt::CaseInsensitive) == 0)
      areas.Rects.push_back({ReadSector(pieces[5], {"a?sector=", "a?x="}), ReadRect(numbers)});
  }
  return areas;
}

// Every edge that is crossed on the way from the left changes between outside and inside.
bool PieChartAreas::Poly::Contains(const QPointF& point) const {
  bool isInside = false;
  for (qsizetype i = 0; i < Outline.size(); ++i) {
    const QPointF from = Outline[i], to = Outline[(i > 0 ? i : Outline.size()) - 1];
    // Skips edges that do not cross the point's height, level ones included, which also keeps the
    // division below from dividing by zero. For the outline 0,0,9,0,9,9 and the point 6,3, the
    // slanted edge crosses at 3 and flips the result; the upright one at 9 does not, so the point
    // is inside.
    if ((from.y() < point.y()) == (to.y() < point.y())) continue;
    const double crossing = from.x() + (to.x() - from.x()) * ((point.y() - from.y()) / (to.y() - from.y()));
    if (point.x() > crossing) isInside = !isInside;
  }
  return isInside;
}

int64_t FindPieChartSector(const PieChartAreas& areas, int64_t x, int64_t y) {
  const QPoint point(static_cast<int>(x), static_cast<int>(y));
  for (const auto& rect : areas.Rects)
    if (rect.Place.contains(point)) return rect.Sector;
  for (const auto& poly : areas.Polys)
    if (poly.Contains(point)) return poly.Sector;
  return -1;
}

}  // namespace Reporting
