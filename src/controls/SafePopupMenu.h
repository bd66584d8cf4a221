// A popup menu for names of the user's: an "&" in them is shown as it is.
#pragma once

#include "framework/PopupMenu.h"

class SafePopupMenu : public PopupMenu {
 public:
  void AddRow(const QString& text, const Variant& tag = {}) override;
};
