// One line of a split transaction while it is being entered.
#pragma once

#include "base/Currency.h"

struct SplitLine {
  int64_t CategoryID = -1;  // a category, or the other account of a transfer
  Currency Amount;          // negative for money going out
  QString Memo;
  double Rate = 0;  // 0: none
  int64_t ID = -1;  // -1: not stored yet

  friend bool operator==(const SplitLine&, const SplitLine&) = default;
};
