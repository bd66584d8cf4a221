// Which sector of a pie chart lies under a point, by the HTML image map that comes with the picture.
//
//   const auto areas = ParsePieChart("<area shape=\"rect\" coords=\"10,10,20,20\" href=\"a?sector=3\">");
//   FindPieChartSector(areas, 12, 15);   // 3
#pragma once

#include <QPolygonF>
#include <QRect>

namespace Reporting {

struct PieChartAreas {
  struct Rect {
    int64_t Sector = 0;
    QRect Place;
  };
  struct Poly {
    int64_t Sector = 0;
    QPolygonF Outline;
    bool Contains(const QPointF& point) const;  // of two that share a border, one has it
  };
  std::vector<Rect> Rects;
  std::vector<Poly> Polys;
};

// One area a line; whatever is no rectangle or polygon is left out.
PieChartAreas ParsePieChart(const QString& imageMap);
// -1 beside all. Rectangles lie over polygons, the first of them over later ones.
int64_t FindPieChartSector(const PieChartAreas& areas, int64_t x, int64_t y);

}  // namespace Reporting
