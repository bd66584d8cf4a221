// Prices, numbers of shares and all that is reckoned with them have four decimals.
#pragma once

#include "ui/Format.h"

inline QString PriceText(Currency amount) {
  return UI::FormatAmount(amount, true, 4);
}
