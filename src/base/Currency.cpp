#include "base/Currency.h"

// The wider type holds every amount exactly.
static long double Units(double value) {
  return std::round(value * 10000.0L);
}

Currency::Currency(double value) {
  if (Holds(value)) mUnits = static_cast<int64_t>(::Units(value));
}

bool Currency::Holds(double value) {
  return std::abs(::Units(value)) < 9223372036854775807.0L;
}

double Currency::ToDouble() const {
  return static_cast<double>(mUnits / 10000.0L);
}
