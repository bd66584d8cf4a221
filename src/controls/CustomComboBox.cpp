#include "controls/CustomComboBox.h"

#include "controls/PopupRows.h"

void CustomComboBox::Event_LostFocus() {
  UI::EnsureComboSelection(*this);
  ComboBox::Event_LostFocus();
}

bool CategoryComboBox::Event_KeyDown(const QString& key) {
  if (CustomComboBox::Event_KeyDown(key)) return true;
  if (key != ":") return false;
  // The name may have been completed beyond the colon that the user is typing: "Transfer" to "Transfer:Checking".
  const QString text = Text();
  const int64_t colon = SelLength() > 0 ? text.indexOf(':', SelStart()) : -1;
  SetText((colon < 0 ? text : text.left(colon)) + ':');
  SetSelStart(Text().size());
  SetSelLength(0);
  return true;
}
