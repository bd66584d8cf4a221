// What was spent on each category, parent category or payee, as a pie.
#pragma once

#include "reports/Chart.h"

namespace Reporting {

Chart ExpensesChart(Data::Database& database, const Selection& selection);

}  // namespace Reporting
