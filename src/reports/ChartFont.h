// The letters of all charts, which come with the program.
#pragma once

#include <QFont>

namespace Reporting {

QFont ChartFont(int64_t points);

}  // namespace Reporting
