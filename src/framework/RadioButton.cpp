/*
 * Keeps one radio button at most selected in a window. Clicks and code meet in SetValue, which
 * raises Action only on a change from off to on.
 */
#include "framework/RadioButton.h"

#include <QRadioButton>

#include "framework/Window.h"

RadioButton::RadioButton() : Button(new QRadioButton) {
  auto* button = static_cast<QRadioButton*>(Widget());
  button->setAutoExclusive(false);  // Qt's groups are those of the parent, ours the whole window
  QObject::connect(button, &QRadioButton::clicked, Context(), [this, button] {
    // Without Qt's exclusive groups, a click on a selected button would switch it off.
    button->setChecked(true);
    Guarded([this] { SetValue(true); });
  });
}

void RadioButton::SetValue(bool value) {
  const bool selects = value && !mValue;
  SetInitialValue(value);
  if (selects) Raise(Action);
}

void RadioButton::SetInitialValue(bool value) {
  mValue = value;
  static_cast<QRadioButton*>(Widget())->setChecked(value);
  if (value) ClearOthers();
}

void RadioButton::ClearOthers() {
  const Window* window = Owner();
  for (int64_t i = 0; window && i < window->ControlCount(); ++i) {
    auto* other = dynamic_cast<RadioButton*>(window->ControlAt(i));
    // Passing false ends the chain, since only a true value clears others.
    if (other && other != this && other->mValue) other->SetInitialValue(false);
  }
}
