// Action comes after every change of the value, by the user or by code, with the new value in force.
#pragma once

#include "framework/Control.h"

class CheckBox : public Control {
 public:
  CheckBox();

  Event<void()> Action;
  bool Value() const { return value_; }
  void SetValue(bool value);
  QString Caption() const { return caption_; }
  void SetCaption(const QString& caption);
  void SetDesignText(const QString& text) { SetCaption(text); }
  void SetInitialValue(bool value);  // a design value: raises nothing

 protected:
  bool QtEvent(QObject* target, QEvent* event) override;

 private:
  QString caption_;
  bool value_ = false;
};
