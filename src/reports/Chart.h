// A report as a picture. The reports page has it drawn for the room that it has, with the heading above, and opens the
// transactions behind a part of it on a click.
#pragma once

#include "framework/Picture.h"
#include "reports/Reporting.h"

namespace Reporting {

struct DrawnChart {
  Ref<Picture> Image;
  // The key of the sum that is shown at a point of the picture; none beside all of them.
  std::function<std::optional<int64_t>(int64_t x, int64_t y)> KeyAt;
};

struct Chart {
  QString Heading;
  std::function<DrawnChart(int64_t width, int64_t height)> Draw;  // none when there is nothing to draw
};

}  // namespace Reporting
