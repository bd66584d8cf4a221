// The span of time that the register or the budget page shows, from the number that stands for the user's choice.
#pragma once

#include "base/Date.h"

namespace UI {

struct DateRange {
  Date Start = Date::None(), End = Date::None();  // both days belong to it; none: no bound
};
enum class RangeOf { Register, Budget };  // whose custom range it is

// 0 all, 1 this month, 2 this year, 3 custom, 4 this week, 5 last month, 6 the six months before this one
DateRange ProcessTxRangeSettings(int64_t range, RangeOf page, const Date& now = Date());

}  // namespace UI
