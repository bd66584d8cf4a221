// Combo boxes whose selected row follows what was typed, as soon as they are left: the row's tag then names the record.
#pragma once

#include "framework/ComboBox.h"

class CustomComboBox : public ComboBox {
 protected:
  void Event_LostFocus() override;
};

// Categories, and accounts for transfers. ":" accepts the completed name and begins a subcategory behind it.
class CategoryComboBox : public CustomComboBox {
 protected:
  bool Event_KeyDown(const QString& key) override;
};
