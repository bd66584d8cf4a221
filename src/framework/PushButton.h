// A button. Return presses the one with the focus, else the window's default button; Escape the one with the cancel
// role.
#pragma once

#include "framework/Control.h"

class QPushButton;

class PushButton : public Control {
 public:
  PushButton();

  Event<void()> Action;
  void Push();  // runs Action before it returns, also on a hidden button or page

  QString Caption() const { return caption_; }
  void SetCaption(const QString& caption);  // "&" marks the access key
  void SetDesignText(const QString& text) { SetCaption(text); }
  bool Default() const { return default_; }
  void SetDefault(bool isDefault);
  bool Cancel() const { return cancel_; }
  void SetCancel(bool isCancel) { cancel_ = isCancel; }
  void SetTabStop(bool stop) override;  // without it a click leaves the focus where it is, too

 protected:
  bool QtEvent(QObject* target, QEvent* event) override;

 private:
  QPushButton* Button() const;

  QString caption_;
  bool default_ = false, cancel_ = false;
  uint64_t pushes_ = 0;
};
