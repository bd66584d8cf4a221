// An entry that stands inside a register row: a host without frame, laid over the row, that holds the entry panel.
// UI::CheckInlineWindows and its siblings find the hosts of a window by GetParent.
#pragma once

#include "app/ButtonResultWindow.h"

class InlineWindow : public ButtonResultWindow {
 public:
  virtual Window* GetParent() const = 0;  // the window that holds the register
  virtual void SizeInlineWindow() = 0;    // lays the host over its row again
};
