// Plain text on a window: no mark-up, "&" shows as it is.
#pragma once

#include "framework/Control.h"

class Label : public Control {
 public:
  Label();

  QString Text() const { return mText; }
  void SetText(const QString& text);
  void SetDesignText(const QString& text) { SetText(text); }
  static constexpr int64_t AlignLeft = 0, AlignCentre = 1, AlignRight = 2;
  void SetTextAlign(int64_t align);
  void SetTextColor(const QColor& color);
  void SetMultiline(bool multiline);

 private:
  void Arrange();

  QString mText;
  int64_t mAlign = AlignLeft;
  bool mMultiline = false;
};
