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

// 100 at 1.04325 is 104.325, which no double is: what the last bits of a product lack is given to it.
Currency Currency::Rounded(double value, int64_t decimals) {
  if (!Holds(value)) return {};
  constexpr int64_t Steps[] = {10000, 1000, 100, 10, 1};
  const int64_t step = Steps[std::clamp<int64_t>(decimals, 0, std::ssize(Steps) - 1)];
  constexpr long double AllDigits = 1 + 5e-16L;
  return FromUnits(std::llround(::Units(value) * AllDigits / step) * step);
}

bool Currency::Holds(double value) {
  return std::abs(::Units(value)) < 9223372036854775807.0L;
}

double Currency::ToDouble() const {
  return static_cast<double>(mUnits / 10000.0L);
}
