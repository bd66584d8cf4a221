#include "base/Currency.h"

// The wider type holds every amount exactly.
static long double Units(double value) {
  return value * 10000.0L;
}

// Halves go away from zero. Sums over a whole file come by here twice a row, where std::round takes most of their time.
Currency::Currency(double value) {
  if (!Holds(value)) return;
  const long double units = ::Units(value);
  mUnits = std::llrint(units);
  const long double rest = units - mUnits;
  if (units > 0 && rest == 0.5L) ++mUnits;
  if (units < 0 && rest == -0.5L) --mUnits;
}

// 1.005 * 100 comes out a little below the half that it is on paper.
Currency Currency::Rounded(double value, int64_t decimals) {
  const double step = std::pow(10.0, std::clamp<int64_t>(decimals, 0, 4));
  return Currency(std::round(value * step * (1 + 1e-15)) / step);
}

bool Currency::Holds(double value) {
  return std::abs(::Units(value)) < 9223372036854775807.0L;
}

double Currency::ToDouble() const {
  return static_cast<double>(mUnits / 10000.0L);
}
