// What the user owned and owed at the end of each of the last twelve months, the present one included.
#pragma once

#include "reports/Chart.h"

namespace Reporting {

Chart NetWorthChart(Data::Database& database, int64_t width, int64_t height);

}  // namespace Reporting
