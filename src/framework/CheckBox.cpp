/*
 * Keeps the value in mValue beside the Qt box, because a click has toggled the box before SetValue
 * compares old and new.
 */
#include "framework/CheckBox.h"

#include <QCheckBox>

CheckBox::CheckBox() : Button(new QCheckBox) {
  auto* box = static_cast<QCheckBox*>(Widget());
  // setChecked doesn't emit clicked, so SetInitialValue can't come back in here.
  QObject::connect(box, &QCheckBox::clicked, Context(), [this](bool checked) { Guarded([&] { SetValue(checked); }); });
}

void CheckBox::SetValue(bool value) {
  const bool changes = value != mValue;
  SetInitialValue(value);
  if (changes) Raise(Action);
}

void CheckBox::SetInitialValue(bool value) {
  mValue = value;
  static_cast<QCheckBox*>(Widget())->setChecked(value);
}
