// The "?" at the bottom left of a window, 34 x 21. Its window answers Action by opening its page of the help.
#pragma once

#include "framework/ContainerControl.h"
#include "framework/PushButton.h"

class CustomHelpButton : public ContainerControl {
 public:
  Event<void()> Action;
  PushButton* HelpButton = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;
};
