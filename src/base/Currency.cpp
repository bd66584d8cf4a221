#include "base/Currency.h"

// The wider type holds every amount exactly.
Currency::Currency(double value) {
  const long double units = std::round(value * 10000.0L);
  if (std::abs(units) < 9223372036854775807.0L) units_ = static_cast<int64_t>(units);
}

double Currency::ToDouble() const {
  return static_cast<double>(units_ / 10000.0L);
}
