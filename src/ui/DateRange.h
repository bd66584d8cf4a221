// The span of time that the register or the budget page shows, from the user's choice.
//
//   UI::ProcessTxRangeSettings(Preferences::BudgetTxRange, UI::RangeOf::Budget)
#pragma once

#include "base/Date.h"

namespace UI {

struct DateRange {
  Date Start = Date::None(), End = Date::None();  // both days belong to it; none: no bound
  bool operator==(const DateRange&) const = default;
};
enum class RangeOf { Register, Budget };  // whose custom range it is

// The range is one of Preferences::TxRange.
DateRange ProcessTxRangeSettings(int64_t range, RangeOf page, const Date& now = Date());

}  // namespace UI
