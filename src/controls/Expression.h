// Arithmetic as it is typed into an amount field: + - * / ^ and any brackets, numbers in the system's format.
#pragma once

#include "base/Number.h"

// None when the text can't be worked out or the result is not finite. What is added or divided has so many decimals;
// factors can have more: 40*1.234 is fuel.
std::optional<double> Evaluate(const QString& expression, int64_t decimals = AnyDecimals);
