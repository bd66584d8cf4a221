/*
 * The mark is added on opening to the text that SetDesignText stored bare, and by each call of
 * SetText or SetCaption, which therefore take plain words.
 */
#include "controls/Captions.h"

void ColonLabel::Event_Open() {
  SetText(Text());
  Label::Event_Open();
}

void ColonLabel::SetText(const QString& text) {
  Label::SetText(text + ':');
}

void NoteLabel::Event_Open() {
  SetText(Text());
  Label::Event_Open();
}

void NoteLabel::SetText(const QString& text) {
  Label::SetText('*' + text);
}

void ColonCheckBox::Event_Open() {
  SetCaption(Caption());
  CheckBox::Event_Open();
}

void ColonCheckBox::SetCaption(const QString& caption) {
  CheckBox::SetCaption(caption + ':');
}
