/*
 * Wraps a checkable QToolButton so that a click can press it but not release it; only SetValue
 * does that.
 */
#include "framework/PictureButton.h"

#include <QToolButton>

PictureButton::PictureButton() : Control(new QToolButton) {
  auto* button = static_cast<QToolButton*>(Widget());
  button->setCheckable(true);
  button->setFocusPolicy(Qt::StrongFocus);
  QObject::connect(button, &QToolButton::clicked, Context(), [this, button] {
    // The click has already toggled the button, so a second one would have released it.
    // setChecked() doesn't emit clicked, so neither this nor SetValue raises Action.
    button->setChecked(true);
    Guarded([this] { Raise(Action); });
  });
}

bool PictureButton::Value() const {
  return static_cast<QToolButton*>(Widget())->isChecked();
}

void PictureButton::SetValue(bool pressed) {
  static_cast<QToolButton*>(Widget())->setChecked(pressed);
}

void PictureButton::SetPicture(const Ref<Picture>& picture) {
  auto* button = static_cast<QToolButton*>(Widget());
  QIcon icon(QPixmap::fromImage(picture->Image()));
  if (!picture->DenseImage().isNull()) {
    QPixmap dense = QPixmap::fromImage(picture->DenseImage());
    // 40 x 40 pixels count as 20 x 20, the size of the plain picture.
    dense.setDevicePixelRatio(2);
    icon.addPixmap(dense);
  }
  button->setIcon(icon);
  button->setIconSize(picture->Image().size());
}
