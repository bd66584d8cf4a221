/*
 * Works out month-end balances of the open accounts and draws them as three lines. GetNetWorth
 * first collects what moved in each account and month, then adds this up to running balances in
 * the base currency. NetWorthChart labels the results and copies them into the drawing function.
 */
#include "reports/NetWorthChart.h"

#include "data/Codes.h"
#include "data/Names.h"
#include "framework/XYChart.h"
#include "prefs/Preferences.h"
#include "reports/ChartFont.h"
#include "ui/Format.h"

namespace Reporting {

namespace {

// A signed copy of the constant, so that subtracting it from a month can go below zero instead of
// wrapping round.
constexpr int64_t Months = NetWorth::Months;

struct Account {
  bool IsDebt = false;
  Currency Opening;
  std::array<Currency, Months> Moved;  // in the first month with all before it
};

int64_t MonthNumber(const Date& day) {
  return day.Year() * 12 + day.Month();
}

}  // namespace

NetWorth GetNetWorth(Data::Database& database, const Date& today) {
  std::unordered_map<int64_t, Account> accounts;
  // Categories and closed accounts stay out of the map, and move below passes over whatever is not
  // in it.
  database.ForEachSafe("SELECT ID, Type, InitialBalance FROM Accounts WHERE Type <> ? AND COALESCE(Closed, 0) = 0",
                       {Data::AccountType::Category}, [&](const Row& row) {
                         accounts[row.Integer(0)] = {Data::AccountType::IsLiability(row.Integer(1)), row.Money(2), {}};
                       });

  // In June 2024 this is July 2023, which gets index 0, and June 2024 gets index 11.
  const int64_t firstMonth = MonthNumber(today) - Months + 1;
  // Reads up to the last day of the present month, so entries dated later than today within it
  // count as well.
  Data::ForEachTransaction(database, {.End = Date(today.Year(), today.Month() + 1, 0)},
                           [&](const Data::Transaction& transaction) {
                             const int64_t month = std::max<int64_t>(MonthNumber(transaction.Day) - firstMonth, 0);
                             const auto move = [&](int64_t account, Currency amount) {
                               const auto found = accounts.find(account);
                               if (found != accounts.end()) found->second.Moved[month] += amount;
                             };
                             move(transaction.AccountID, transaction.Cash);
                             // A line counts here only if its CategoryID is one of the collected
                             // accounts, so that the other side of a transfer moves too.
                             for (const Data::Line& line : transaction.Lines) move(line.CategoryID, line.Arriving());
                           });

  Data::Names names(database);
  NetWorth worth;
  for (const auto& [id, account] : accounts) {
    Currency balance = account.Opening;
    // The balance carries on from month to month: an opening of 100 with movements of 20 and -5
    // gives 120, then 115. Every month is converted at the same rate.
    for (size_t month = 0; month < Months; ++month) {
      balance += account.Moved[month];
      (account.IsDebt ? worth.Debt : worth.Assets)[month] += balance / names.GetCorrectRate(id);
    }
  }
  return worth;
}

Chart NetWorthChart(Data::Database& database) {
  const Date today;
  const NetWorth worth = GetNetWorth(database, today);
  std::vector<double> assets, debt, both;
  QStringList months;
  for (size_t i = 0; i < Months; ++i) {
    assets.push_back(worth.Assets[i].ToDouble());
    debt.push_back(worth.Debt[i].ToDouble());
    // Debt is below zero, so net worth is a sum: 500 and -200 give 300.
    both.push_back((worth.Assets[i] + worth.Debt[i]).ToDouble());
    // The month number may be zero or negative and relies on Date to carry it into the year
    // before: in March 2024 the first is -8, April 2023.
    const Date month(today.Year(), today.Month() - Months + 1 + static_cast<int64_t>(i), 1);
    months += UI::GetMonthName(month.Month()).first(3);
  }

  const auto draw = [=](int64_t width, int64_t height) -> DrawnChart {
    XYChart chart(width, height);
    chart.SetPlotArea(60, 8, width - 75, height - 55);
    chart.AddLegend(55, 45, ChartFont(9));
    chart.SetLabelStyle(ChartFont(8));
    chart.SetNumberFormat(UI::GetThousandsSeparator());
    chart.SetLabels(months);
    chart.AddDataSet(debt, Preferences::DebitColor, "Debt");
    chart.AddDataSet(assets, Preferences::CreditColor, "Assets");
    chart.AddDataSet(both, Preferences::DebitColor, "Net Worth", XYChart::Line::Dashed);
    // KeyAt is empty, so it must be tested before a call.
    return {.Image = chart.MakeChartPicture(), .KeyAt = {}};
  };

  Data::Names names(database);
  const Currency nowAssets = worth.Assets.back(), nowDebt = worth.Debt.back();
  return {.Heading = "Assets: " + UI::FormatBaseAmount(nowAssets, names) +
                     " | Debt: " + UI::FormatBaseAmount(nowDebt, names) +
                     " | Net Worth: " + UI::FormatBaseAmount(nowAssets + nowDebt, names),
          .Draw = draw};
}

}  // namespace Reporting
