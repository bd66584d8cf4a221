// A control with a caption, whose access key does what a click does: the common base of PushButton, CheckBox and
// RadioButton.
#pragma once

#include "framework/Control.h"

class QAbstractButton;

class Button : public Control {
 public:
  Event<void()> Action;

  QString Caption() const { return mCaption; }
  void SetCaption(const QString& caption);  // "&" marks the access key
  void SetDesignText(const QString& text) { SetCaption(text); }

 protected:
  explicit Button(QAbstractButton* widget);
  bool QtEvent(QObject* target, QEvent* event) override;

 private:
  QString mCaption;
};
