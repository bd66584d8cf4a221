// What this program is, and which version.
#pragma once

#include "controls/HighContrastFriendlyWindow.h"

class AboutWindow : public HighContrastFriendlyWindow {
 protected:
  void Layout() override;
  void CreateControls() override;
};
