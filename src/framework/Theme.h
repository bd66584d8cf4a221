// How the program looks: one light palette and one font size, so that every window fits its design on every desktop.
#pragma once

// Style, palette and font of the whole program.
void ApplyTheme();

// "System", "SmallSystem" or a font's name; sizes in points of 4/3 pixel, 0 for the default size.
QFont ThemeFont(const QString& name, int64_t points = 0);

QColor FillColor();   // the ground of windows
QColor FocusColor();  // the frame around what the keyboard goes to
