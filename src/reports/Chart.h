// A report as a picture. The reports page shows it at its own size, with the heading above, and opens the transactions
// behind a part of it on a click.
#pragma once

#include "framework/Picture.h"
#include "reports/Reporting.h"

namespace Reporting {

struct Chart {
  Ref<Picture> Image;  // none when there is nothing to draw
  QString Heading;
  // The key of the sum that is shown at a point of the picture; none beside all of them.
  std::function<std::optional<int64_t>(int64_t x, int64_t y)> KeyAt;
};

}  // namespace Reporting
