/*
 * Colours the editor's ground through the Base role, in all palette groups, so also while
 * disabled.
 */
#include "framework/TextEdit.h"

void TextEdit::SetBackColor(const QColor& color) {
  QPalette palette = Widget()->palette();
  palette.setColor(QPalette::Base, color);
  Widget()->setPalette(palette);
}
