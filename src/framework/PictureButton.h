// A button with a picture that stays pressed. Buttons that exclude each other release the others in their Action.
#pragma once

#include "framework/Control.h"
#include "framework/Picture.h"

class PictureButton : public Control {
 public:
  PictureButton();

  Event<void()> Action;  // the user pressed it
  bool Value() const;
  void SetValue(bool pressed);
  void SetPicture(const Ref<Picture>& picture);
};
