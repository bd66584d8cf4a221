// The rows of closing buttons. A bar tells its window which button was pressed, when an amount that is being typed is
// finished; Cancel closes the window when that has no action of its own for it. The window may rename, hide or disable
// single buttons.
//
//   Buttons = Add<RecordButtonsContainer>({179, 345, 350, 32}, Lock::Right | Lock::Bottom);
//   Buttons->RecordAction = [this] { Save(); };
#pragma once

#include "framework/ContainerControl.h"
#include "framework/PushButton.h"

// OK and Cancel, 221 x 32.
class OKCancelButtonsContainer : public ContainerControl {
 public:
  Event<void()> OKAction;
  Event<void()> CancelAction;

  PushButton* OKButton = nullptr;
  PushButton* CancelButton = nullptr;
  bool LinuxDontResize = false;  // keeps the designed heights; set before the bar opens

 protected:
  void CreateControls() override;
  void Event_Open() override;
};

// Save, Add More and Cancel, 350 x 32. Lists of records use it as Add, Edit and Delete.
class RecordButtonsContainer : public ContainerControl {
 public:
  void HideAddMore();  // Save takes its place, beside Cancel

  Event<void()> RecordAction;
  Event<void()> AddMoreAction;
  Event<void()> CancelAction;

  PushButton* RecordButton = nullptr;
  PushButton* AddMoreButton = nullptr;
  PushButton* CancelButton = nullptr;
  bool LinuxDontResize = false;

 protected:
  void CreateControls() override;
  void Event_Open() override;
};
