/*
 * Shows plain text in a QLabel that shortens a single line when it has no room. Alignment and
 * wrapping depend on each other's settings, so the setters store their value and Arrange() applies
 * both to the widget.
 */
#include "framework/Label.h"

#include <QLabel>
#include <QPainter>
#include <QStyle>

namespace {

// A line that has no room ends in "…", so that nobody takes it for the whole text.
class TextLabel : public QLabel {
 protected:
  void paintEvent(QPaintEvent* event) override {
    constexpr int spare = 2;  // what is empty beside the last letter
    const QString shown = fontMetrics().elidedText(text(), Qt::ElideRight, width() + spare);
    // Wrapped text and text that fits go to Qt's own painting. The rest is drawn here, so text()
    // keeps the whole string.
    if (wordWrap() || shown == text()) return QLabel::paintEvent(event);
    QPainter painter(this);
    style()->drawItemText(&painter, contentsRect(), static_cast<int>(alignment()), palette(), isEnabled(), shown,
                          foregroundRole());
  }
};

}  // namespace

Label::Label() : Control(new TextLabel) {
  // Otherwise Qt would guess, and a text such as "<b>" could vanish as mark-up.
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
  // Several lines start at the top, a single one is centred in the height.
  label->setAlignment(across | (mMultiline ? Qt::AlignTop : Qt::AlignVCenter));
  label->setWordWrap(mMultiline);
}

void Label::SetTextColor(const QColor& color) {
  // A changed copy is set back, so the other colours stay.
  QPalette palette = Widget()->palette();
  palette.setColor(QPalette::WindowText, color);
  Widget()->setPalette(palette);
}
