#include "controls/CustomComboBox.h"

#include "controls/PopupRows.h"

CustomComboBox::CustomComboBox() {
  Control::LostFocus = [this] {
    UI::EnsureComboSelection(*this);
    LostFocus();
  };
}

CategoryComboBox::CategoryComboBox() {
  Control::KeyDown = [this](const QString& key) {
    if (KeyDown(key)) return true;
    if (key != ":") return false;
    // The name may have been completed beyond the colon that the user is typing: "Transfer" to "Transfer:Checking".
    const QString text = Text();
    const int64_t colon = SelLength() > 0 ? text.indexOf(':', SelStart()) : -1;
    SetText((colon < 0 ? text : text.left(colon)) + ':');
    SetSelStart(Text().size());
    SetSelLength(0);
    return true;
  };
}
