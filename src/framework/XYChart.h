// Lines over a row of labelled points, with a scale at the left that has round numbers and always shows 0.
//
//   XYChart chart(500, 400);
//   chart.SetPlotArea(60, 8, 425, 345);
//   chart.SetLabels({"Jan", "Feb", "Mar"});
//   chart.AddDataSet({120, 80, 250}, Qt::darkGreen, "Assets");
//   picture = chart.MakeChartPicture();
#pragma once

#include "framework/Picture.h"

class XYChart {
 public:
  enum class Line { Solid, Dashed };

  XYChart(int64_t width, int64_t height);

  // It gives way to the right where the numbers of the scale are wide.
  void SetPlotArea(int64_t x, int64_t y, int64_t width, int64_t height);
  // The names of the lines, side by side as far as there is room. Inside the plot area the scale leaves them free.
  void AddLegend(int64_t x, int64_t y, const QFont& font);
  void SetLabelStyle(const QFont& font) { mLabelFont = font; }
  void SetNumberFormat(const QString& thousandsSeparator) { mThousandsSeparator = thousandsSeparator; }
  void SetLabels(const QStringList& labels) { mLabels = labels; }
  void AddDataSet(const std::vector<double>& values, const QColor& color, const QString& name, Line line = Line::Solid);

  Ref<Picture> MakeChartPicture() const;

 private:
  struct DataSet {
    std::vector<double> Values;
    QColor Color;
    QString Name;
    Line Kind;
  };
  struct Scale {
    double Lowest = 0, Highest = 1, Step = 1;
  };

  Scale FindScale(const QRectF& plot) const;
  std::vector<QRectF> PlaceLegend(const QRectF& plot) const;  // one box for each line
  QString Number(double value, double step) const;
  void Draw(QPainter& painter) const;
  void DrawScale(QPainter& painter, const Scale& scale, const QRectF& plot) const;
  void DrawLabels(QPainter& painter, const QRectF& plot) const;
  void DrawLines(QPainter& painter, const Scale& scale, const QRectF& plot) const;
  void DrawLegend(QPainter& painter, const QRectF& plot) const;

  int64_t mWidth, mHeight;
  QRectF mPlot;
  QPointF mLegend;
  QFont mLegendFont, mLabelFont;
  QString mThousandsSeparator;
  QStringList mLabels;
  std::vector<DataSet> mDataSets;
};
