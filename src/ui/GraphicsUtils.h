// Texts in boxes and gradients, on screen and paper, and the measures of the printer in use.
#pragma once

#include "framework/Graphics.h"

namespace GraphicsUtils {

// Dots per inch; set from the printer set-up before anything is drawn on paper.
inline int64_t PrinterHorizontalResolution = 0;
inline int64_t PrinterVerticalResolution = 0;

int64_t ResolutionModifier();                    // dots on paper for a pixel on the screen
int64_t GetPlatformFontSize(int64_t pointSize);  // the text size to set for a printer

enum class Align { Right = -1, Left = 0, Centre = 1, OneLine = 10 };
// Breaks the text at blanks into as many lines as it needs; where the box can't hold them it ends with "...". The y is
// the first line's. Condensed, it is one line.
void DrawString(Graphics& g, const QString& text, int64_t x, int64_t y, int64_t width, int64_t height, Align align,
                bool condense);
// From the second colour at the top to the first at the bottom. A negative height goes up from y.
void FillRectGradient(Graphics& g, int64_t x, int64_t y, int64_t width, int64_t height, const QColor& first,
                      const QColor& second);

}  // namespace GraphicsUtils
