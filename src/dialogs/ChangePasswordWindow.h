// Sets, changes or removes the password of the open data file.
#pragma once

#include "controls/ButtonBars.h"
#include "controls/HighContrastFriendlyWindow.h"
#include "framework/TextField.h"

class ChangePasswordWindow : public HighContrastFriendlyWindow {
 public:
  TextField* NewField = nullptr;
  TextField* VerifyField = nullptr;
  OKCancelButtonsContainer* OKCancelButtonsContainer1 = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;

 private:
  void OKAction();
};
