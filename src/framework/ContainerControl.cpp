/*
 * Builds its controls in Made and opens them in Embed, once the host has taken it in. Bounds and
 * visibility go straight to Control's versions, and each new place is passed on to the inner
 * controls.
 */
#include "framework/ContainerControl.h"

ContainerControl::ContainerControl() : Window(new QWidget) {}

void ContainerControl::Made() {
  Build();
}

void ContainerControl::Embed(Window& host, const Place& place, Lock locks, On on) {
  host.Insert(std::static_pointer_cast<ContainerControl>(shared_from_this()), place, locks, on);
  OpenControls();
}

void ContainerControl::SetBounds(const Place& bounds) {
  Control::SetBounds(bounds);
}

void ContainerControl::PlaceChanged() {
  AdjustControls();
}

bool ContainerControl::Visible() const {
  const Window* top = TopWindow();
  // Before Embed there is no top window, so the answer is false although mVisible starts as true.
  return mVisible && top && top->IsShown();
}

void ContainerControl::SetVisible(bool visible) {
  Control::SetVisible(visible);
}
