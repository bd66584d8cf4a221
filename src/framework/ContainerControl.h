// A panel of controls that is used as one control. It is written like a window and placed like a control: by Add where
// it needs no arguments, else made with Make and put into its host by Embed, which raises its Open before it returns.
//
//   const auto panel = Make<TransactionContainer>(*this, options, false);
//   panel->Embed(*this, {0, 0, Width(), Height()});
//
// Its steps are those of a window. Last of all comes the event Open, for whoever holds the panel.
#pragma once

#include "framework/Window.h"

class ContainerControl : public Window {
 public:
  ContainerControl();
  void Made() override;

  void Embed(Window& host, const Place& place, Lock locks = Lock::Left | Lock::Top, On on = {});

  int64_t Left() const override { return Control::Left(); }
  int64_t Top() const override { return Control::Top(); }
  int64_t Width() const override { return Control::Width(); }
  int64_t Height() const override { return Control::Height(); }
  void SetBounds(const Place& bounds) override;
  // The panel's own flag, but false until its host is on the screen.
  bool Visible() const override;
  void SetVisible(bool visible) override;

 protected:
  void PlaceChanged() override;
};
