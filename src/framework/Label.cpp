#include "framework/Label.h"

#include <QLabel>

Label::Label() : Control(new QLabel) {
  static_cast<QLabel*>(Widget())->setTextFormat(Qt::PlainText);
  Arrange();
}

void Label::SetText(const QString& text) {
  mText = text;
  static_cast<QLabel*>(Widget())->setText(text);
}

void Label::SetTextAlign(int64_t align) {
  mAlign = align;
  Arrange();
}

void Label::SetMultiline(bool multiline) {
  mMultiline = multiline;
  Arrange();
}

void Label::Arrange() {
  const Qt::Alignment across = mAlign == AlignCentre  ? Qt::AlignHCenter
                               : mAlign == AlignRight ? Qt::AlignRight
                                                      : Qt::AlignLeft;
  auto* label = static_cast<QLabel*>(Widget());
  label->setAlignment(across | (mMultiline ? Qt::AlignTop : Qt::AlignVCenter));
  label->setWordWrap(mMultiline);
}

void Label::SetTextColor(const QColor& color) {
  QPalette palette = Widget()->palette();
  palette.setColor(QPalette::WindowText, color);
  Widget()->setPalette(palette);
}
