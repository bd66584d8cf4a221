// What the user owned and owed at the end of each of the last twelve months, the present one included.
#pragma once

#include <array>

#include "reports/Chart.h"

namespace Reporting {

struct NetWorth {
  static constexpr size_t Months = 12;
  std::array<Currency, Months> Assets, Debt;  // of all open accounts, in the base currency; what is owed is below 0
};
NetWorth GetNetWorth(Data::Database& database, const Date& today);

Chart NetWorthChart(Data::Database& database);

}  // namespace Reporting
