// The small bar beside a row of a budget: how much of the budget is reached, in the colour that says whether that is
// good. An expense should stay below its half, an income should reach all of it.
#pragma once

#include "framework/Picture.h"

Ref<Picture> ProgressPicture(int64_t percent, bool isIncome);
