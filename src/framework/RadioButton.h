// The radio buttons of one window exclude each other; all may be off at the start. Action comes only for the button
// that becomes selected, by the user or by code.
#pragma once

#include "framework/Button.h"

class RadioButton : public Button {
 public:
  RadioButton();

  bool Value() const { return mValue; }
  void SetValue(bool value);
  void SetInitialValue(bool value);  // a design value: raises nothing

 private:
  void ClearOthers();

  bool mValue = false;
};
