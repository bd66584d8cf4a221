// The colours of selected rows, with the focus and without.
#pragma once

namespace OSTheme {

inline const QColor HighlightColor(5, 80, 207);
inline const QColor HighlightTextColor(255, 255, 255);
inline const QColor HighlightInactiveColor(212, 208, 200);
inline const QColor HighlightInactiveTextColor(0, 0, 0);

}  // namespace OSTheme
