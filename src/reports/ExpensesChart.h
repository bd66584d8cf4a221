// What was spent on each category, parent category or payee, as a pie.
#pragma once

#include "reports/Chart.h"

namespace Reporting {

Chart ExpensesChart(Data::Database& database, const Selection& selection, int64_t width, int64_t height);

}  // namespace Reporting
