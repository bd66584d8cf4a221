// What the user sees while no data file is open: he can set up a new one, look around in the demo file, open a file or
// restore a backup. Closing it without a choice quits the program.
#pragma once

#include "app/FileUser.h"
#include "framework/PushButton.h"
#include "framework/Window.h"

class WelcomeWindow : public Window, public FileUser {
 public:
  PushButton* SetupButton = nullptr;
  PushButton* DemoButton = nullptr;
  PushButton* OpenButton = nullptr;
  PushButton* RestoreButton = nullptr;

  void FileCloses() override { mCanceled = false; }

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;
  bool Event_CancelClose(bool quitting) override;

 private:
  void CloseAndGoOn();
  void DemoButton_Action();

  bool mCanceled = true;  // closing quits
};
