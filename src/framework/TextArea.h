// Text of many lines.
#pragma once

#include "framework/TextEdit.h"

// A TextEdit over QPlainTextEdit, whose setters raise TextChange themselves after a change and
// keep Qt's signal for it quiet.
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
  void SetBorder(bool border);
  void SetHorizontalScrollBar(bool has);  // with it long lines don't wrap

 private:
  QPlainTextEdit* Edit() const;
  // True only while a setter changes the document; otherwise one change would raise the event
  // twice.
  bool mByCode = false;
};
