// Finds the rows of popups and combo boxes again.
#pragma once

#include "base/Variant.h"

class ComboBox;
class PopupMenu;

namespace UI {

int64_t GetPopupRowFromTag(const PopupMenu& popup, const Variant& tag);  // -1: none
Variant SelectedTag(const PopupMenu& popup);                             // none without a selected row
int64_t SelectedID(const PopupMenu& popup);                              // the same as a record's identifier; -1: none
void SelectTag(PopupMenu& popup, const Variant& tag);                    // selects none when no row has it
int64_t GetPopupRowFromText(const PopupMenu& popup, const QString& text);
// Brings the selected row into line with the typed text.
void EnsureComboSelection(ComboBox& combo);

}  // namespace UI
