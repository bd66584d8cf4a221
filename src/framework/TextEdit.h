// Text that the user edits: TextField for one line, TextArea for many. TextChange comes at each real change of the
// text, typed or by code, inside the setter.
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
};

class TextField : public TextEdit {
 public:
  TextField();

  QString Text() const override;
  void SetText(const QString& text) override;
  int64_t SelStart() const override;
  void SetSelStart(int64_t start) override;
  int64_t SelLength() const override;
  void SetSelLength(int64_t length) override;
  QString SelectedText() const override;
  void SetSelectedText(const QString& text) override;
  void SelectAll() override;
  void SetReadOnly(bool readOnly) override;

  static constexpr int64_t AlignDefault = 0, AlignRight = 3;
  void SetAlignment(int64_t alignment);
  void SetPassword(bool hidden);
  void SetCueText(const QString& text);
  // What may be typed: "#####" up to five digits, "9999999999" up to ten, ">" capitals, "9999999999.9999" up to ten
  // digits and four decimals. Code may set any text.
  void SetMask(const QString& mask);

 private:
  QLineEdit* Edit() const;
};

class TextArea : public TextEdit {
 public:
  TextArea();

  QString Text() const override;
  void SetText(const QString& text) override;
  int64_t SelStart() const override;
  void SetSelStart(int64_t start) override;
  int64_t SelLength() const override;
  void SetSelLength(int64_t length) override;
  QString SelectedText() const override;
  void SetSelectedText(const QString& text) override;
  void SelectAll() override;
  void SetReadOnly(bool readOnly) override;
  void SetHorizontalScrollBar(bool has);  // with it long lines don't wrap

 private:
  QPlainTextEdit* Edit() const;
};
