/*
 * Turns the totals of a selection into a pie chart whose drawing is put off until the size is
 * known. The drawing function holds copies of keys, values and labels, so it needs no database
 * later.
 */
#include "reports/ExpensesChart.h"

#include "data/Names.h"
#include "framework/PieChart.h"
#include "reports/ChartFont.h"
#include "reports/PieChartMap.h"
#include "ui/Format.h"

namespace Reporting {

Chart ExpensesChart(Data::Database& database, const Selection& selection) {
  const Totals totals = GetTotals(database, selection, true);
  // Without sums the chart has no Draw function, which callers must check for.
  if (totals.Sums.empty()) return {};

  Data::Names names(database);
  std::vector<int64_t> sectorKeys;
  std::vector<double> values;
  QStringList labels;
  // The three lists are filled in step: a sector's number is the index of its key.
  for (const auto& [key, sum] : totals.Sums) {
    sectorKeys.push_back(key);
    values.push_back(sum.ToDouble());
    labels += KeyName(names, selection.By, key) + ": " + UI::FormatAmount(sum);
  }

  const auto draw = [=](int64_t width, int64_t height) -> DrawnChart {
    PieChart chart(width, height);
    chart.SetPieSize(width / 2, height / 2, height / 6);
    chart.SetLabelStyle(ChartFont(9));
    chart.SetStartAngle(135);
    chart.SetData(values, labels);
    return {.Image = chart.MakeChartPicture(),
            .KeyAt = [sectorKeys, areas = ParsePieChart(chart.GetHTMLImageMap("a"))](int64_t x, int64_t y) {
              // A negative sector means that the point lies beside the pie.
              const int64_t sector = FindPieChartSector(areas, x, y);
              return sector < 0 ? std::nullopt : std::optional(sectorKeys.at(sector));
            }};
  };
  return {.Heading = "Expenses: " + UI::FormatBaseAmount(totals.Expenses, names), .Draw = draw};
}

}  // namespace Reporting
