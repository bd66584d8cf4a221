// The "?" at the bottom left of a window, 34 x 21. It opens a page of the help.
//
//   Add<CustomHelpButton>("Adding Payees.html", {20, 300, 34, 21});
#pragma once

#include "framework/ContainerControl.h"
#include "framework/PushButton.h"

class CustomHelpButton : public ContainerControl {
 public:
  QString Page;
  void SetDesignText(const QString& page) { Page = page; }

  PushButton* HelpButton = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;
};
