#include "reports/ExpensesChart.h"

namespace Reporting {

Chart ExpensesChart(Data::Database&, const Selection&, int64_t, int64_t) {
  return {};
}

}  // namespace Reporting
