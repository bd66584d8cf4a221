#include "reports/NetWorthChart.h"

namespace Reporting {

Chart NetWorthChart(Data::Database&, int64_t, int64_t) {
  return {};
}

}  // namespace Reporting
