/*
 * Turns Qt's click into Action and sorts out which presses and Return keys Qt may still see. Every
 * push goes through Push, whose count tells QtEvent whether one happened while handlers ran.
 */
#include "framework/PushButton.h"

#include <QPushButton>

#include "framework/Keys.h"

PushButton::PushButton() : Button(new QPushButton) {
  auto* button = static_cast<QPushButton*>(Widget());
  button->setAutoDefault(false);
  QObject::connect(button, &QPushButton::clicked, Context(), [this] { Guarded([this] { Push(); }); });
}

void PushButton::Push() {
  ++mPushes;
  Raise(Action);
}

void PushButton::SetDefault(bool isDefault) {
  mDefault = isDefault;
  static_cast<QPushButton*>(Widget())->setDefault(isDefault);
}

void PushButton::SetTabStop(bool stop) {
  Control::SetTabStop(stop);
  Widget()->setFocusPolicy(stop ? Qt::StrongFocus : Qt::NoFocus);
}

bool PushButton::QtEvent(QObject* target, QEvent* event) {
  if (event->type() == QEvent::KeyPress && Key::IsReturn(KeyText(*static_cast<QKeyEvent*>(event)))) {
    if (!Button::QtEvent(target, event)) event->ignore();  // the window presses the button
    return true;
  }
  if (event->type() != QEvent::MouseButtonPress && event->type() != QEvent::MouseButtonDblClick) {
    return Button::QtEvent(target, event);
  }
  // With 4 pushes before the handlers and 5 after, the press counts as handled; Qt would otherwise
  // begin a click and push the button once more on release.
  const uint64_t pushes = mPushes;
  if (Button::QtEvent(target, event)) return true;
  // A handler that pushed the button or waited for a menu has used up the press.
  return mPushes != pushes || (event->spontaneous() && QGuiApplication::mouseButtons() == Qt::NoButton);
}
