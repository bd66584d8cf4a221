// Action comes after every change of the value, by the user or by code, with the new value in force.
#pragma once

#include "framework/Button.h"

class CheckBox : public Button {
 public:
  CheckBox();

  bool Value() const { return mValue; }
  void SetValue(bool value);
  void SetInitialValue(bool value);  // a design value: raises nothing

 private:
  bool mValue = false;
};
