// The progress of the download of a newer version.
#pragma once

#include "controls/ButtonResultWindow.h"
#include "framework/Indicators.h"
#include "framework/Label.h"
#include "framework/PushButton.h"

class DownloadUpdateWindow : public ButtonResultWindow {
 public:
  ProgressBar* DownloadProgress = nullptr;
  Label* ProgressLabel = nullptr;
  PushButton* CancelButton = nullptr;

  void ShowProgress(int64_t received, int64_t total);

 protected:
  void Layout() override;
  void CreateControls() override;
  // Saved holds from the start, so a download that ends without a click on Cancel leaves it; in
  // this class only that button changes it.
  void Event_Open() override { ButtonResult = Saved; }
};
