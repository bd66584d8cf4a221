/*
 * Searches popups by tag or text from the top, so the first of several matches wins and -1 stands
 * for none. SelectTag hands that -1 on to the list as it is, which clears the selection.
 */
#include "controls/PopupRows.h"

#include "base/Text.h"
#include "framework/ComboBox.h"

namespace UI {

int64_t GetPopupRowFromTag(const PopupMenu& popup, const Variant& tag) {
  for (int64_t row = 0; row < popup.ListCount(); ++row)
    if (popup.RowTag(row) == tag) return row;
  return -1;
}

Variant SelectedTag(const PopupMenu& popup) {
  return popup.ListIndex() == -1 ? Variant() : popup.RowTag(popup.ListIndex());
}

// A selected row without a tag gives -1 too.
int64_t SelectedID(const PopupMenu& popup) {
  const Variant tag = SelectedTag(popup);
  return tag.IsNone() ? -1 : tag.Integer();
}

void SelectTag(PopupMenu& popup, const Variant& tag) {
  popup.SetListIndex(GetPopupRowFromTag(popup, tag));
}

int64_t GetPopupRowFromText(const PopupMenu& popup, const QString& text) {
  for (int64_t row = 0; row < popup.ListCount(); ++row)
    if (Equal(popup.List(row), text)) return row;
  return -1;
}

void EnsureComboSelection(ComboBox& combo) {
  const QString text = Trim(combo.Text());
  const int64_t selected = combo.ListIndex();
  // Of two rows with the same text, the one that was chosen stays.
  const bool isChosen = selected != -1 && !combo.IsTyped() && Equal(Trim(combo.List(selected)), text);
  const int64_t row = isChosen ? selected : combo.RowOf(text);
  if (row != -1) {
    combo.SetListIndex(row);
  } else if (selected != -1) {
    combo.SetListIndex(-1);
    // Written back after the selection is cleared, so that what was typed stays, without the
    // spaces at its ends.
    combo.SetText(text);
  }
}

}  // namespace UI
