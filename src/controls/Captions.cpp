#include "controls/Captions.h"

ColonLabel::ColonLabel() {
  Control::Open = [this] {
    SetText(Text());
    Open();
  };
}

void ColonLabel::SetText(const QString& text) {
  Label::SetText(text + ':');
}

NoteLabel::NoteLabel() {
  Control::Open = [this] {
    SetText(Text());
    Open();
  };
}

void NoteLabel::SetText(const QString& text) {
  Label::SetText('*' + text);
}

ColonCheckBox::ColonCheckBox() {
  Control::Open = [this] {
    SetCaption(Caption());
    Open();
  };
}

void ColonCheckBox::SetCaption(const QString& caption) {
  CheckBox::SetCaption(caption + ':');
}
