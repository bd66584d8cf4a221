/*
 * Draws a 40 x 12 picture: a grey frame from x = 15 on and, above 0 percent, a gradient whose
 * length and colour follow the percentage.
 */
#include "budgets/ProgressPicture.h"

#include "prefs/Preferences.h"
#include "ui/GraphicsUtils.h"

Ref<Picture> ProgressPicture(int64_t percent, bool isIncome) {
  constexpr int64_t width = 40, height = 12, left = 15;
  const auto picture = Make<Picture>(width, height);
  Graphics& g = picture->Drawing();
  g.SetForeColor(QColor(192, 192, 192));
  g.DrawRect(left, 0, width - left, height);
  if (percent <= 0) return picture;

  const bool isGood = isIncome ? percent >= 100 : percent <= 50;
  const int64_t shown = std::clamp<int64_t>(percent, 5, 100);  // what has begun can be seen
  // The frame has 40 - 15 - 2 = 23 pixels inside: 50 percent fills 11, 1 percent counts as 5 and
  // fills 1, and 250 percent stops at 23.
  GraphicsUtils::FillRectGradient(g, left + 1, 1, (width - left - 2) * shown / 100, height - 2,
                                  isGood ? Preferences::CreditColor : Preferences::DebitColor, Qt::white);
  return picture;
}
