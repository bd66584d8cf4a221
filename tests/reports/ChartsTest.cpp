/*
 * Checks the charts on two levels: the lookup of a sector in an image map, and the figures and
 * pictures made from a data file. The pie tests draw a chart for March 2016 and ask which key lies
 * under a point, comparing that with the colour drawn there or with the category expected. The net
 * worth test recomputes each month's balances account by account and compares them exactly.
 */
#include <gtest/gtest.h>

#include "data/Names.h"
#include "reports/ExpensesChart.h"
#include "reports/NetWorthChart.h"
#include "reports/PieChartMap.h"
#include "support/DataFile.h"

using namespace Reporting;

namespace {

// Leaves nothing out but the days outside March, so a test narrows just the part it is about.
Selection InMarch(Subtotal by = ByCategory) {
  Selection selection;
  selection.Periods = {{Date(2016, 3, 1), Date(2016, 3, 31)}};
  selection.By = by;
  selection.Accounts.All = selection.Payees.All = selection.Categories.All = true;
  return selection;
}

}  // namespace

TEST(PieChartMapTest, FindsTheSectorUnderAPoint) {
  // The areas differ in the case of "poly", in line ends and in the form of the link. The circle
  // and the last rectangle, whose link lacks its closing quote, must not be hit: (40, 40) is 49.5
  // from the circle's centre, within its radius of 50, and inside that rectangle, yet gives -1.
  const PieChartAreas areas = ParsePieChart(
      "<area shape=\"poly\" coords=\"0,0,10,0,10,10,0,10\" href=\"a?sector=12&label=x\">\r"
      "<area shape=\"POLY\" coords=\"5,0,30,0,30,10,5,10\" href=\"b?sector=7\">\r\n"
      "<area shape=\"circle\" coords=\"5,5,50\" href=\"a?sector=1\">\n"
      "<area shape=\"rect\" coords=\"20,5,25,8\" href=\"a?x=3\">\n"
      "<area shape=\"rect\" coords=\"0,0,90,90\" href=\"a?sector=4>\n");
  struct Case {
    int64_t X, Y, Sector;
  };
  // A polygon leaves out its left and top borders and includes the right and bottom ones, so
  // neighbours don't both claim a point: x = 10 belongs to the first, x = 0 doesn't. A rectangle
  // includes its corners (20, 5) and (25, 8). A point in the second polygon alone gives 0, not the
  // 7 of its link, and -1 means that no area was hit.
  for (const Case& each : {Case{5, 5, 12},
                           {10, 5, 12},
                           {5, 10, 12},
                           {10, 10, 12},
                           {0, 5, -1},
                           {0, 0, -1},
                           {10, 0, -1},
                           {11, 5, 0},
                           {-1, 5, -1},
                           {20, 5, 3},
                           {25, 8, 3},
                           {26, 8, 0},
                           {40, 40, -1}})
    EXPECT_EQ(FindPieChartSector(areas, each.X, each.Y), each.Sector) << each.X << ", " << each.Y;
}

TEST(ExpensesChartTest, EachPointOfThePieBelongsToTheSectorThatIsDrawnThere) {
  DataFile file;
  // Quotes, an ampersand, a line break and ">" have a meaning in a map written as tags. With such
  // a name the points must still lead to the right account.
  file->SQLExecute("UPDATE Accounts SET Name = 'Out & \"in\"\n> 50%: all' WHERE ID = ?", {file.DiningOut});
  const DrawnChart chart = ExpensesChart(*file, InMarch()).Draw(501, 400);
  ASSERT_TRUE(chart.Image);
  EXPECT_EQ(chart.Image->Width(), 501);

  // Round the pie, a little inside its border; between two sectors the colours mix.
  const auto at = [](int degree, double radius) {
    const double angle = degree * M_PI / 180;
    return QPointF(250 + radius * std::sin(angle), 200 - radius * std::cos(angle)).toPoint();
  };
  const auto keyAt = [&](const QPoint& point) { return chart.KeyAt(point.x(), point.y()); };
  std::map<int64_t, int> hues;
  for (int degree = 0; degree < 360; ++degree) {
    // At a height of 400 the pie's radius is about 66: 63 lies just inside and 69 just outside.
    const auto key = keyAt(at(degree, 63));
    ASSERT_TRUE(key) << degree;
    EXPECT_FALSE(keyAt(at(degree, 69))) << "beside the pie";
    // Skips points within two degrees of a border, where the colour belongs to neither sector.
    if (key != keyAt(at(degree - 2, 63)) || key != keyAt(at(degree + 2, 63))) continue;
    const int hue = chart.Image->Image().pixelColor(at(degree, 63)).hslHue();
    // try_emplace keeps the first hue seen for a key, and later points of that key are held
    // against it.
    EXPECT_NEAR(hues.try_emplace(*key, hue).first->second, hue, 5) << degree;
  }
  EXPECT_TRUE(hues.contains(file.Groceries) && hues.contains(file.DiningOut));
  EXPECT_GT(std::abs(hues[file.Groceries] - hues[file.DiningOut]), 20);
}

TEST(ExpensesChartTest, MoreThanWasSpentCanComeBackAndTakesNothingOfThePie) {
  DataFile file;
  // More comes back for dining out than was spent on it in March, so it gets no sector and
  // groceries fill the pie.
  file.Add("Transactions", {{"AccountID", file.Checking},
                            {"TransactionDate", "2016-03-20"},
                            {"PayeeID", file.Grocer},
                            {"CategoryID", file.DiningOut},
                            {"Deposit", 5000.0}});
  Selection selection = InMarch();
  selection.Categories = {.IDs = {file.Groceries, file.DiningOut}};
  const DrawnChart chart = ExpensesChart(*file, selection).Draw(501, 400);
  // One point above the centre and one below, both well inside the pie.
  for (const int64_t y : {150, 250}) EXPECT_EQ(chart.KeyAt(250, y), file.Groceries) << y;
}

TEST(ExpensesChartTest, WithoutExpensesThereIsNoPicture) {
  DataFile file;
  Selection selection = InMarch();
  // With income alone the chart has no drawing function, which callers can test before calling it.
  selection.Categories = {.IDs = {file.Salary}};
  EXPECT_FALSE(ExpensesChart(*file, selection).Draw);
}

TEST(NetWorthChartTest, EachMonthEndsWithTheBalancesOfItsLastDay) {
  DataFile file;
  // Puts the debt in a foreign currency, so that it has to be converted too.
  file->SQLExecuteSafe("UPDATE Accounts SET CurrencyID = ? WHERE ID = ?", {file.Euro, file.Visa});
  // The dates lie on either side of month ends. The deposit of 31 May counts although the worth is
  // asked for on 12 May; that of 1 June must not.
  file.Add("Transactions", {{"AccountID", file.Savings}, {"TransactionDate", "2014-01-31"}, {"Deposit", 3.0}});
  file.Add("Transactions", {{"AccountID", file.Travel}, {"TransactionDate", "2016-03-31"}, {"Deposit", 40.0}});
  file.Add("Transactions", {{"AccountID", file.Visa}, {"TransactionDate", "2016-04-01"}, {"Withdrawal", 12.5}});
  file.Add("Transactions", {{"AccountID", file.Savings}, {"TransactionDate", "2016-05-31"}, {"Deposit", 7.0}});
  file.Add("Transactions", {{"AccountID", file.Savings}, {"TransactionDate", "2016-06-01"}, {"Deposit", 900.0}});
  // A closed account, whose 77.0 is missing from the sums expected below.
  file.Add("Accounts",
           {{"Name", "Old"}, {"Type", 0}, {"CurrencyID", file.Dollar}, {"InitialBalance", 77.0}, {"Closed", 1}});

  const NetWorth worth = GetNetWorth(*file, Date(2016, 5, 12));
  for (int64_t month = 0; month < 12; ++month) {
    // Day 0 is the last day of the month before, and months past 12 run into the next year: month
    // 0 gives 30 June 2015, month 11 gives 31 May 2016.
    const Date end(2015, 7 + month, 0);
    SCOPED_TRACE(end.SqlText().toStdString());
    Currency assets;
    for (const int64_t account : {file.Checking, file.Savings, file.Travel, file.Broker})
      assets += file->GetAccountBalance(account, false, end) / file->GetCorrectRate(account);
    EXPECT_EQ(worth.Assets[month], assets);
    EXPECT_EQ(worth.Debt[month], file->GetAccountBalance(file.Visa, false, end) / 0.8);
  }
  // Index 9 is March 2016: -45.50 / 0.8 = -56.875. The withdrawal of 12.50 on 1 April adds 15.625
  // and makes it -72.5 in April.
  EXPECT_EQ(worth.Debt[9], Currency(-56.875));
  EXPECT_EQ(worth.Debt[10], Currency(-72.5));
}
