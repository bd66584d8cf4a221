// Text that the user edits: the common base of TextField (one line) and TextArea (many). TextChange comes at each real
// change of the text, typed or by code, inside the setter.
#pragma once

#include "framework/Control.h"

class TextEdit : public Control {
 public:
  Event<void()> TextChange;

  virtual QString Text() const = 0;  // exactly as typed
  virtual void SetText(const QString& text) = 0;
  void SetDesignText(const QString& text) { SetText(text); }
  virtual int64_t SelStart() const = 0;
  virtual void SetSelStart(int64_t start) = 0;
  virtual int64_t SelLength() const = 0;
  virtual void SetSelLength(int64_t length) = 0;
  virtual QString SelectedText() const = 0;
  virtual void SetSelectedText(const QString& text) = 0;  // replaces the selection, or inserts at the caret
  virtual void SelectAll() = 0;
  virtual void SetReadOnly(bool readOnly) = 0;
  virtual void SetBackColor(const QColor& color);

 protected:
  using Control::Control;
  virtual void Event_TextChange() { TextChange(); }
};
