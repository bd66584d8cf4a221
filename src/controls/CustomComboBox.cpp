#include "controls/CustomComboBox.h"

#include "ui/Popups.h"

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
    SetText(Text() + ':');
    SetSelStart(Text().size());
    SetSelLength(0);
    return true;
  };
}
