// Combo boxes whose selected row follows what was typed, as soon as they are left: the row's tag then names the record.
#pragma once

#include "framework/ComboBox.h"

class CustomComboBox : public ComboBox {
 public:
  CustomComboBox();
  Event<void()> LostFocus;
};

// Categories, and accounts for transfers. ":" accepts the completed name and begins a subcategory behind it.
class CategoryComboBox : public CustomComboBox {
 public:
  CategoryComboBox();
  Event<bool(const QString& key)> KeyDown;
};
