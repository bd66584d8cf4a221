// The amount as a person writes it on a check: "One Thousand Two Hundred Forty Five and 23/100".
#pragma once

#include "base/Currency.h"

namespace Checks {

QString GenerateText(Currency amount, int64_t decimals);  // as many decimals as its currency has

}  // namespace Checks
