/*
 * Keeps amounts as whole ten-thousandths; values out of range and NaN are not converted.
 */
#include "framework/Currency.h"

Currency::Currency(double value) {
  const double units = std::round(value * 10000.0);
  if (std::abs(units) < 9223372036854775807.0) units_ = static_cast<int64_t>(units);
}
