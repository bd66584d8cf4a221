// A button. Return presses the one with the focus, else the window's default button; Escape the one with the cancel
// role.
#pragma once

#include "framework/Button.h"

class PushButton : public Button {
 public:
  PushButton();

  void Push();  // runs Action before it returns, also on a hidden button or page

  bool Default() const { return mDefault; }
  void SetDefault(bool isDefault);
  bool Cancel() const { return mCancel; }
  void SetCancel(bool isCancel) { mCancel = isCancel; }
  void SetTabStop(bool stop) override;  // without it a click leaves the focus where it is, too

 protected:
  bool QtEvent(QObject* target, QEvent* event) override;

 private:
  bool mDefault = false, mCancel = false;
  uint64_t mPushes = 0;
};
