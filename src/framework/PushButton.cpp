#include "framework/PushButton.h"

#include <QPushButton>

#include "framework/AccessKey.h"
#include "framework/Keys.h"

PushButton::PushButton() : Control(new QPushButton) {
  Button()->setAutoDefault(false);
  QObject::connect(Button(), &QPushButton::clicked, Context(), [this] { Guarded([this] { Push(); }); });
}

QPushButton* PushButton::Button() const {
  return static_cast<QPushButton*>(Widget());
}

void PushButton::Push() {
  ++mPushes;
  Raise(Action);
}

void PushButton::SetCaption(const QString& caption) {
  mCaption = caption;
  Button()->setText(caption);
}

void PushButton::SetDefault(bool isDefault) {
  mDefault = isDefault;
  Button()->setDefault(isDefault);
}

void PushButton::SetTabStop(bool stop) {
  Control::SetTabStop(stop);
  Button()->setFocusPolicy(stop ? Qt::StrongFocus : Qt::NoFocus);
}

bool PushButton::QtEvent(QObject* target, QEvent* event) {
  if (PressedByAccessKey(*this, event)) return true;
  if (event->type() == QEvent::KeyPress && Key::IsReturn(KeyText(*static_cast<QKeyEvent*>(event)))) {
    if (!Control::QtEvent(target, event)) event->ignore();  // the window presses the button
    return true;
  }
  if (event->type() != QEvent::MouseButtonPress && event->type() != QEvent::MouseButtonDblClick) {
    return Control::QtEvent(target, event);
  }
  const uint64_t pushes = mPushes;
  if (Control::QtEvent(target, event)) return true;
  // A handler that pushed the button or waited for a menu has used up the press.
  return mPushes != pushes || (event->spontaneous() && QGuiApplication::mouseButtons() == Qt::NoButton);
}
