// Offers to make an import filter for each payee that has none yet.
#pragma once

#include "controls/ButtonResultWindow.h"
#include "framework/Label.h"
#include "framework/PushButton.h"

class ImportFilterTrainerWindow : public ButtonResultWindow {
 public:
  PushButton *StartButton = nullptr, *CancelButton = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;

 private:
  void SetRunning(bool running);
  void Train();
  void StartButton_Action();

  Label* Label2 = nullptr;
};
