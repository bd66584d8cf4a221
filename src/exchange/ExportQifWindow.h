// Asks for a file and writes all data into it for other finance programs. The window closes when that is done.
#pragma once

#include "base/FolderItem.h"
#include "controls/HighContrastFriendlyWindow.h"
#include "framework/Indicators.h"
#include "framework/Label.h"
#include "framework/PushButton.h"

class ExportQifWindow : public HighContrastFriendlyWindow {
 public:
  PushButton *BrowseButton = nullptr, *CancelButton = nullptr;
  Label* WaitText = nullptr;
  ProgressWheel* ProgressWheel1 = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;

 private:
  void BrowseButton_Action();
  void Export(const FolderItem& file);
};
