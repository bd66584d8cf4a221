// The base of dialogs that tell how they were closed. A button sets ButtonResult before it closes the window, and
// UI::OpenWindow hands it back.
#pragma once

#include "controls/HighContrastFriendlyWindow.h"

class ButtonResultWindow : public HighContrastFriendlyWindow {
 public:
  static constexpr int64_t Saved = 0, Cancelled = 1, SavedAddMore = 2, Skipped = 3;
  int64_t ButtonResult = Cancelled;
};
