// Action comes after every change of the value, by the user or by code, with the new value in force.
#pragma once

#include "framework/Control.h"

class CheckBox : public Control {
 public:
  CheckBox();

  Event<void()> Action;
  bool Value() const { return mValue; }
  void SetValue(bool value);
  QString Caption() const { return mCaption; }
  void SetCaption(const QString& caption);
  void SetDesignText(const QString& text) { SetCaption(text); }
  void SetInitialValue(bool value);  // a design value: raises nothing

 protected:
  bool QtEvent(QObject* target, QEvent* event) override;

 private:
  QString mCaption;
  bool mValue = false;
};
