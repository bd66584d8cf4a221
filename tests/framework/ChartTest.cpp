/*
 * Checks the charts by what they put out: the pixels of the picture and, for the pie's labels, the
 * rectangles in its HTML image map. The helpers build a pie with many labels of very different
 * lengths and turn the map back into rectangles. The tests then run over sizes, counts and amounts
 * at which labels, colours or lines could collide.
 */
#include <gtest/gtest.h>

#include <QFontMetricsF>
#include <QRegularExpression>

#include "framework/PieChart.h"
#include "framework/XYChart.h"

namespace {

QFont Letters() {
  QFont font;
  // A size in pixels doesn't depend on the screen's resolution, so the labels need about the same
  // room everywhere.
  font.setPixelSize(12);
  return font;
}

// Every third of them is large, and has a long name.
PieChart Pie(int64_t width, int64_t height, int count) {
  std::vector<double> values;
  QStringList labels;
  for (int i = 0; i < count; ++i) {
    // Large and tiny sectors alternate, so the labels of the tiny ones crowd together. The
    // negative values have to be drawn as sectors all the same.
    values.push_back(i % 3 == 0 ? -900 : -0.5);
    const QString name = i % 3 == 0 ? "Household:Repairs of the summer house" : "Fees";
    labels += name + ": " + QString::number(values.back(), 'f', 2);
  }
  PieChart chart(width, height);
  chart.SetPieSize(width / 2, height / 2, height / 6);
  chart.SetStartAngle(135);
  chart.SetLabelStyle(Letters());
  chart.SetData(values, labels);
  return chart;
}

std::vector<QRect> LabelBoxes(const PieChart& chart) {
  std::vector<QRect> boxes;
  // Allows for a minus sign, so that a label beyond the left or upper edge is found and fails the
  // test instead of being passed over.
  const QRegularExpression box("\"rect\" coords=\"(-?\\d+),(-?\\d+),(-?\\d+),(-?\\d+)\"");
  for (auto found = box.globalMatch(chart.GetHTMLImageMap("a")); found.hasNext();) {
    const auto match = found.next();
    // The constructor from two points counts both corners as inside.
    boxes.emplace_back(QPoint(match.captured(1).toInt(), match.captured(2).toInt()),
                       QPoint(match.captured(3).toInt(), match.captured(4).toInt()));
  }
  return boxes;
}

}  // namespace

TEST(PieChartTest, LabelsNeitherCoverEachOtherNorLeaveThePicture) {
  struct Case {
    int64_t Width, Height;
    // Labels is how many are expected to be shown. It equals Count except at 583 x 200, where 24
    // of 60 find room.
    int Count, Labels;
  };
  for (const Case& each : {Case{583, 546, 1, 1}, Case{583, 546, 2, 2}, Case{583, 546, 12, 12}, Case{583, 546, 60, 60},
                           Case{330, 546, 12, 12}, Case{1900, 1100, 60, 60}, Case{583, 200, 60, 24}}) {
    SCOPED_TRACE(QString("%1 x %2, %3").arg(each.Width).arg(each.Height).arg(each.Count).toStdString());
    const std::vector<QRect> boxes = LabelBoxes(Pie(each.Width, each.Height, each.Count));
    EXPECT_EQ(boxes.size(), static_cast<size_t>(each.Labels));
    for (size_t i = 0; i < boxes.size(); ++i) {
      EXPECT_TRUE(QRect(0, 0, each.Width, each.Height).contains(boxes[i])) << i;
      for (size_t other = 0; other < i; ++other) EXPECT_FALSE(boxes[i].intersects(boxes[other])) << other << ", " << i;
    }
  }
}

TEST(PieChartTest, LongNamesOfOneCategoryAreToldApart) {
  const auto draw = [](const QString& name) {
    // Narrow on purpose: the names differ in their last word alone, so shortening them at the end
    // would give two equal pictures.
    PieChart chart(330, 400);
    chart.SetLabelStyle(Letters());
    chart.SetData({1}, {name + ": 1,234.56"});
    return chart.MakeChartPicture()->Image();
  };
  EXPECT_NE(draw("Household:Repairs of the old summer house and its garden in Spain"),
            draw("Household:Repairs of the old summer house and its garden in Italy"));
}

TEST(PieChartTest, NeighboursDifferInColour) {
  // 13, 25 and 37 are one more than a multiple of 12. A palette that simply began again after 12
  // colours would give the last sector the colour of the first, its neighbour.
  for (const int count : {2, 13, 25, 37, 60}) {
    PieChart chart(600, 600);
    chart.SetPieSize(300, 300, 100);
    chart.SetData(std::vector<double>(count, 1.0), QStringList(count, "Same"));
    const QImage image = chart.MakeChartPicture()->Image();
    const auto colorOf = [&](int sector) {
      // The middle of the sector, clockwise from the top, and 90 pixels out on a radius of 100.
      // With two sectors the first is read at (390, 300).
      const double angle = (sector + 0.5) * 2 * M_PI / count;
      return QColor(image.pixel(QPointF(300 + 90 * std::sin(angle), 300 - 90 * std::cos(angle)).toPoint()));
    };
    for (int i = 0; i < count; ++i) {
      // The remainder compares the last sector with the first.
      const QColor color = colorOf(i), next = colorOf((i + 1) % count);
      const int distance = std::abs(color.red() - next.red()) + std::abs(color.green() - next.green()) +
                           std::abs(color.blue() - next.blue());
      EXPECT_GT(distance, 60) << i << " of " << count;
    }
  }
}

TEST(XYChartTest, LinesOfAnyAmountLieInsideThePlotAreaAndBelowTheLegend) {
  for (const int64_t height : {546, 120})
    for (const double amount : {0.0, 0.01, 37.0, 999.99, 1.7e7, 9e13, -0.01, -25000.0}) {
      XYChart chart(500, height);
      // The area ends at height - 47, eight pixels down plus its own height - 55.
      chart.SetPlotArea(60, 8, 425, height - 55);
      chart.AddLegend(55, 45, Letters());
      chart.SetLabelStyle(Letters());
      chart.SetLabels({"Jan", "Feb", "Mar"});
      chart.AddDataSet({-amount / 100, 0, 0}, Qt::blue, "Debt");
      // Three equal values make a level line, so one column of pixels is enough to find it.
      chart.AddDataSet({amount, amount, amount}, Qt::red, "Assets");
      const QImage image = chart.MakeChartPicture()->Image();
      // Stays 0 if no red is found, which fails the first check below. Otherwise the lowest red
      // pixel in the column counts.
      int line = 0;
      for (int y = 0; y < height; ++y)
        if (image.pixelColor(480, y) == Qt::red) line = y;
      // The tall chart has its legend at 45, so the line must lie below 60. In the low one it just
      // has to stay inside the plot area, which begins at 8.
      EXPECT_GT(line, height > 200 ? 60 : 8) << amount;
      EXPECT_LE(line, height - 46) << amount;
    }
}
