// What a field of one line lets in while its user types, pastes or drops: no line ends, and only what its mask allows.
#pragma once

#include <QValidator>

class TextRules : public QValidator {
 public:
  using QValidator::QValidator;
  State validate(QString& text, int& position) const override;

  QString Mask;         // see TextField::SetMask
  bool ByCode = false;  // code may set any text
};
