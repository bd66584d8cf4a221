#include "framework/LineEdit.h"

LineEdit::LineEdit(QWidget* parent) : QLineEdit(parent) {
  // A new text puts the caret behind it.
  connect(this, &QLineEdit::cursorPositionChanged, this, [this](int, int position) {
    if (position > 0 && !hasSelectedText() && window()->focusWidget() != this) home(false);
  });
}

void LineEdit::SelectWhole() {
  const int length = static_cast<int>(text().size());
  setSelection(length, -length);  // Qt shows the end of the selection that has the caret
}

void LineEdit::focusInEvent(QFocusEvent* event) {
  QLineEdit::focusInEvent(event);
  if (hasSelectedText() && selectedText() == text()) SelectWhole();
}

void LineEdit::focusOutEvent(QFocusEvent* event) {
  // A menu or another window in front takes the keys only for a while. Qt would forget what is selected when the menu
  // was opened from the keyboard, and Copy in it would find nothing.
  const Qt::FocusReason reason = event->reason();
  QFocusEvent kept(event->type(), reason == Qt::MenuBarFocusReason ? Qt::PopupFocusReason : reason);
  QLineEdit::focusOutEvent(&kept);
  if (reason != Qt::PopupFocusReason && reason != Qt::MenuBarFocusReason && reason != Qt::ActiveWindowFocusReason)
    home(false);
}
