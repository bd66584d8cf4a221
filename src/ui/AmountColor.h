// Amounts in lists and sums show at a glance which way the money went.
#pragma once

#include "prefs/Preferences.h"

namespace UI {

inline QColor AmountColor(const QString& amount) {
  return amount.contains('-') ? Preferences::DebitColor : Preferences::CreditColor;
}

}  // namespace UI
