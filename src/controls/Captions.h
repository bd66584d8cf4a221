// Labels and check boxes whose texts get their colon or note mark from the class, so that windows write plain words.
#pragma once

#include "framework/CheckBox.h"
#include "framework/Label.h"

// "Payee Name" shows as "Payee Name:".
class ColonLabel : public Label {
 public:
  void SetText(const QString& text);
  void SetPlainText(const QString& text) { Label::SetText(text); }
  void SetDesignText(const QString& text) { Label::SetText(text); }

 protected:
  void Event_Open() override;
};

// A note below a field: "*" in front of its text.
class NoteLabel : public Label {
 public:
  void SetText(const QString& text);
  void SetDesignText(const QString& text) { Label::SetText(text); }

 protected:
  void Event_Open() override;
};

class ColonCheckBox : public CheckBox {
 public:
  void SetCaption(const QString& caption);
  void SetDesignText(const QString& text) { CheckBox::SetCaption(text); }

 protected:
  void Event_Open() override;
};
