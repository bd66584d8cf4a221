// The radio buttons of one window exclude each other; all may be off at the start. Action comes only for the button
// that becomes selected, by the user or by code.
#pragma once

#include "framework/Control.h"

class RadioButton : public Control {
 public:
  RadioButton();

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
  void ClearOthers();

  QString mCaption;
  bool mValue = false;
};
