// A pie of sectors with a label beside each, in two columns to its left and right, and where on the picture each sector
// is found again.
//
//   PieChart chart(500, 400);
//   chart.SetPieSize(250, 200, 66);
//   chart.SetData({30, 10}, {"Bread: 30", "Wine: 10"});   // "Bread: 30 (75.0%)", "Wine: 10 (25.0%)"
//   picture = chart.MakeChartPicture();
//
// Where some values are below 0, the pie is theirs: the others have a label, but no sector.
#pragma once

#include <deque>

#include "framework/Picture.h"

class PieChart {
 public:
  PieChart(int64_t width, int64_t height);

  void SetPieSize(int64_t x, int64_t y, int64_t radius);
  void SetStartAngle(double degrees) { mStartAngle = degrees; }  // before the data; 0 is at the top, all go clockwise
  // Labels that have no room beside the pie get smaller letters, then lose the middle of what stands before their last
  // ": ". On a narrow picture they stand above and below the pie. Where there are too many, those of the smallest
  // sectors are left out.
  void SetLabelStyle(const QFont& font) { mFont = font; }
  void SetData(const std::vector<double>& values, const QStringList& labels);

  Ref<Picture> MakeChartPicture() const;
  // An <area> a line for each sector and each label, with the link "address?sector=" and the position in the data.
  QString GetHTMLImageMap(const QString& address) const;

 private:
  struct Sector {
    QString Label;
    QColor Color;
    double Start = 0, Sweep = 0;  // in degrees
    double Middle() const { return Start + Sweep / 2; }
  };
  struct PlacedLabel {
    size_t Sector = 0;
    QRectF Box;
    QStringList Lines;
  };
  // How all labels are written.
  struct Style {
    bool Beside = true;  // they stand beside the pie, not above and below it
    QFont Font;
    double Width = 0;  // of a column
    int Lines = 1;     // of each label
    double RowHeight = 0;
    size_t Rows = 0;           // of a column
    bool ShowsAmounts = true;  // no label loses what counts
    bool ShowsNames = true;    // nor more of its name than the reader can guess
  };
  static constexpr double Lead = 22;    // from the pie to its labels, for the lines between them
  static constexpr double Padding = 5;  // beside the text of a label
  using Column = std::deque<size_t>;    // sectors from top to bottom

  QPointF At(double angle, double radius) const;
  Style MakeStyle(bool beside, int letters) const;
  Style FindStyle() const;
  std::vector<PlacedLabel> PlaceLabels(const Style& style) const;
  void PlaceColumn(const Column& sectors, bool isRight, const Style& style, std::vector<PlacedLabel>& placed) const;
  void PlaceRows(const Column& sectors, bool isRight, double top, double bottom, const Style& style,
                 std::vector<PlacedLabel>& placed) const;
  void DrawLines(QPainter& painter, const std::vector<PlacedLabel>& labels) const;
  void DrawSectors(QPainter& painter) const;
  void DrawLabels(QPainter& painter, const QFont& font, const std::vector<PlacedLabel>& labels) const;

  int64_t mWidth, mHeight;
  QPointF mCenter;
  double mRadius, mStartAngle = 0;
  QFont mFont;
  std::vector<Sector> mSectors;
};
