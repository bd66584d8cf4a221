#include "framework/Button.h"

#include <QAbstractButton>
#include <QShortcutEvent>

Button::Button(QAbstractButton* widget) : Control(widget) {}

void Button::SetCaption(const QString& caption) {
  mCaption = caption;
  static_cast<QAbstractButton*>(Widget())->setText(caption);
}

bool Button::QtEvent(QObject* target, QEvent* event) {
  if (event->type() != QEvent::Shortcut) return Control::QtEvent(target, event);
  // Qt would leave the focus where it is and press the button only after a while. What had the focus loses it first, as
  // with a click. Two buttons with the same letter take turns in getting the focus.
  SetFocus();
  if (static_cast<QShortcutEvent*>(event)->isAmbiguous()) return Control::QtEvent(target, event);
  static_cast<QAbstractButton*>(Widget())->click();
  return true;
}
