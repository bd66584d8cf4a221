#include "framework/Label.h"

#include <QLabel>

Label::Label() : Control(new QLabel) {
  static_cast<QLabel*>(Widget())->setTextFormat(Qt::PlainText);
  Arrange();
}

void Label::SetText(const QString& text) {
  text_ = text;
  static_cast<QLabel*>(Widget())->setText(text);
}

void Label::SetTextAlign(int64_t align) {
  align_ = align;
  Arrange();
}

void Label::SetMultiline(bool multiline) {
  multiline_ = multiline;
  Arrange();
}

void Label::Arrange() {
  const Qt::Alignment across = align_ == AlignCentre  ? Qt::AlignHCenter
                               : align_ == AlignRight ? Qt::AlignRight
                                                      : Qt::AlignLeft;
  auto* label = static_cast<QLabel*>(Widget());
  label->setAlignment(across | (multiline_ ? Qt::AlignTop : Qt::AlignVCenter));
  label->setWordWrap(multiline_);
}

void Label::SetTextColor(const QColor& color) {
  QPalette palette = Widget()->palette();
  palette.setColor(QPalette::WindowText, color);
  Widget()->setPalette(palette);
}

void Label::SetSelectable(bool selectable) {
  static_cast<QLabel*>(Widget())->setTextInteractionFlags(
      selectable ? Qt::TextSelectableByMouse | Qt::TextSelectableByKeyboard : Qt::NoTextInteraction);
}
