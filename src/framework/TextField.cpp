/*
 * Adapts a line editor to the TextEdit interface, with a TextRules validator that limits what the
 * user enters. ByCode, a flag of that validator, does two jobs while a setter runs: it lets text
 * past the mask and mutes the textChanged handler. The setter then raises the event itself.
 */
#include "framework/TextField.h"

#include <limits>

#include "framework/LineEdit.h"
#include "framework/TextRules.h"

// The base is built first, so Edit() already has its widget, which becomes the parent of the
// rules.
TextField::TextField() : TextEdit(new LineEdit), mRules(new TextRules(Edit())) {
  // QLineEdit would otherwise cut texts at 32767 characters.
  Edit()->setMaxLength(std::numeric_limits<int>::max());
  Edit()->setValidator(mRules);
  QObject::connect(Edit(), &QLineEdit::textChanged, Context(), [this] {
    if (!mRules->ByCode) Guarded([this] { Raise(&TextField::Event_TextChange); });
  });
}

LineEdit* TextField::Edit() const {
  return static_cast<LineEdit*>(Widget());
}

QString TextField::Text() const {
  return Edit()->text();
}

void TextField::SetText(const QString& text) {
  if (text == Edit()->text()) return;
  mRules->ByCode = true;
  Edit()->setText(text);
  // setText leaves the caret at the end; it stays there if the field has the focus in its window.
  if (Edit()->window()->focusWidget() != Edit()) Edit()->home(false);  // a long text shows its beginning
  mRules->ByCode = false;
  Raise(&TextField::Event_TextChange);
}

int64_t TextField::SelStart() const {
  // The caret can stand at either end of a selection, and selectionStart() is -1 without one.
  return Edit()->hasSelectedText() ? Edit()->selectionStart() : Edit()->cursorPosition();
}

void TextField::SetSelStart(int64_t start) {
  Edit()->setSelection(static_cast<int>(std::clamp<int64_t>(start, 0, Text().size())), 0);
}

int64_t TextField::SelLength() const {
  return Edit()->selectionLength();
}

void TextField::SetSelLength(int64_t length) {
  Edit()->setSelection(static_cast<int>(SelStart()), static_cast<int>(length));
}

QString TextField::SelectedText() const {
  return Edit()->selectedText();
}

void TextField::SetSelectedText(const QString& text) {
  // Inserting "ab" over a selected "ab" changes nothing, so only a comparison of the whole text
  // tells whether to raise the event.
  const QString old = Edit()->text();
  mRules->ByCode = true;
  Edit()->insert(text);
  mRules->ByCode = false;
  if (Edit()->text() != old) Raise(&TextField::Event_TextChange);
}

void TextField::SelectAll() {
  Edit()->SelectWhole();
}

void TextField::SetReadOnly(bool readOnly) {
  Edit()->setReadOnly(readOnly);
}

void TextField::SetAlignment(int64_t alignment) {
  Edit()->setAlignment((alignment == AlignRight ? Qt::AlignRight : Qt::AlignLeft) | Qt::AlignVCenter);
}

void TextField::SetPassword(bool hidden) {
  Edit()->setEchoMode(hidden ? QLineEdit::Password : QLineEdit::Normal);
}

void TextField::SetMask(const QString& mask) {
  // Text already in the field isn't checked here; the mask counts from the next edit.
  mRules->Mask = mask;
}
