/*
 * Doubles each "&" in a copy of the text; the tag passes unchanged.
 */
#include "controls/SafePopupMenu.h"

void SafePopupMenu::AddRow(const QString& text, const Variant& tag) {
  PopupMenu::AddRow(QString(text).replace('&', QStringLiteral("&&")), tag);
}
