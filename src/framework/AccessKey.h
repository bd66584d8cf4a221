// The underlined letter of a caption, for the controls that are pressed with it.
#pragma once

#include <QAbstractButton>
#include <QShortcutEvent>

#include "framework/Control.h"

// In Qt an access key leaves the focus where it is and presses the button only after a while. Here it does what a click
// does: what had the focus loses it first. Two buttons with the same letter take turns in getting the focus.
inline bool PressedByAccessKey(Control& control, QEvent* event) {
  if (event->type() != QEvent::Shortcut) return false;
  control.SetFocus();
  if (static_cast<QShortcutEvent*>(event)->isAmbiguous()) return false;
  static_cast<QAbstractButton*>(control.Widget())->click();
  return true;
}
