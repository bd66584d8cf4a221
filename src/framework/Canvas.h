// A place that its owner paints. Takes no focus.
#pragma once

#include "framework/Control.h"
#include "framework/Picture.h"

class Canvas : public Control {
 public:
  Canvas();
  Event<void(Graphics& g)> Paint;  // over the backdrop
  void SetBackdrop(const Ref<Picture>& picture);

 protected:
  bool QtEvent(QObject* target, QEvent* event) override;

 private:
  Ref<Picture> mBackdrop;
};
