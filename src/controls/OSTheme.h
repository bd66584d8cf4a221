// The colours that the program's lists and splitters share.
#pragma once

namespace OSTheme {

// Selected rows, with the focus and without
inline const QColor HighlightColor(5, 80, 207);
inline const QColor HighlightTextColor(255, 255, 255);
inline const QColor HighlightInactiveColor(212, 208, 200);
inline const QColor HighlightInactiveTextColor(0, 0, 0);

inline const QColor LineColor(224, 224, 244);  // of splitters and grids

}  // namespace OSTheme
