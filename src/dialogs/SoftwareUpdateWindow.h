// Announces a newer version of the program with the notes of the update server.
#pragma once

#include "controls/ButtonResultWindow.h"
#include "framework/HTMLViewer.h"
#include "framework/PushButton.h"
#include "framework/Timer.h"

class SoftwareUpdateWindow : public ButtonResultWindow {
 public:
  HTMLViewer* HTMLViewer1 = nullptr;
  PushButton* DownloadButton = nullptr;
  PushButton* RemindLaterButton = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;

 private:
  void ShowButtons();

  Timer mPatience{this};
};
