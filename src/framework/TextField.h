// One line of text. Line ends that are pasted don't get into it.
#pragma once

#include "framework/TextEdit.h"

class LineEdit;
class TextRules;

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
  // What may be typed: "#####" up to five digits, "9999999999" up to ten, ">" capitals, "9999999999.9999" up to ten
  // digits and four decimals. Code may set any text.
  void SetMask(const QString& mask);

 private:
  LineEdit* Edit() const;
  TextRules* mRules;
};
