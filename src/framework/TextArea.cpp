/*
 * Adapts QPlainTextEdit to the TextEdit interface. Text set by code passes through ToLineEnds and
 * is compared with the present one; only a difference changes the document and raises TextChange.
 * Typing reaches the same event through Qt's textChanged signal, which mByCode mutes while a
 * setter is at work.
 */
#include "framework/TextArea.h"

#include <QMimeData>
#include <QTextBlock>

#include "base/Text.h"

namespace {

// Qt's text cursor and document end lines with characters of their own.
QString WithLineEnds(QString text) {
  return text.replace(QChar::ParagraphSeparator, QLatin1Char('\n')).replace(QChar::LineSeparator, QLatin1Char('\n'));
}

// Qt crashes when a clipboard is pasted that holds nothing, as after the program that had filled it has ended.
class Area : public QPlainTextEdit {
  void insertFromMimeData(const QMimeData* pasted) override {
    if (pasted && pasted->hasText()) QPlainTextEdit::insertFromMimeData(pasted);
  }
};

}  // namespace

TextArea::TextArea() : TextEdit(new Area) {
  Edit()->setTabChangesFocus(true);
  QObject::connect(Edit(), &QPlainTextEdit::textChanged, Context(), [this] {
    if (!mByCode) Guarded([this] { Raise(&TextArea::Event_TextChange); });
  });
}

QPlainTextEdit* TextArea::Edit() const {
  return static_cast<QPlainTextEdit*>(Widget());
}

QString TextArea::Text() const {
  // The document's own plain text turns hard blanks into soft ones.
  return WithLineEnds(Edit()->document()->toRawText());
}

void TextArea::SetText(const QString& text) {
  const QString lines = ToLineEnds(text);
  // An equal text leaves caret, selection and undo history alone and raises nothing.
  if (lines == Text()) return;
  mByCode = true;
  Edit()->setPlainText(lines);
  // Cleared before the event is raised, so its handler can set the text again.
  mByCode = false;
  Raise(&TextArea::Event_TextChange);
}

int64_t TextArea::SelStart() const {
  return Edit()->textCursor().selectionStart();
}

void TextArea::SetSelStart(int64_t start) {
  QTextCursor cursor = Edit()->textCursor();
  // characterCount includes the mark that ends the last paragraph: "abc" counts 4, and the caret
  // can stand at 0 to 3.
  cursor.setPosition(static_cast<int>(std::clamp<int64_t>(start, 0, Edit()->document()->characterCount() - 1)));
  Edit()->setTextCursor(cursor);
}

int64_t TextArea::SelLength() const {
  const QTextCursor cursor = Edit()->textCursor();
  return cursor.selectionEnd() - cursor.selectionStart();
}

void TextArea::SetSelLength(int64_t length) {
  QTextCursor cursor = Edit()->textCursor();
  const int start = cursor.selectionStart();
  cursor.setPosition(start);
  // The anchor stays at start and the caret moves to the end. In "abcdef", start 2 and length 10
  // select up to 6; a negative length selects nothing.
  cursor.setPosition(
      static_cast<int>(std::clamp<int64_t>(start + length, start, Edit()->document()->characterCount() - 1)),
      QTextCursor::KeepAnchor);
  Edit()->setTextCursor(cursor);
}

QString TextArea::SelectedText() const {
  return WithLineEnds(Edit()->textCursor().selectedText());
}

void TextArea::SetSelectedText(const QString& text) {
  const QString lines = ToLineEnds(text);
  // Also covers an empty text with nothing selected. Replacing a selection by itself leaves it
  // selected.
  if (lines == SelectedText()) return;
  mByCode = true;
  // textCursor() returns a copy, but inserting through it edits the shared document and replaces
  // what is selected.
  Edit()->textCursor().insertText(lines);
  mByCode = false;
  Raise(&TextArea::Event_TextChange);
}

void TextArea::SelectAll() {
  Edit()->selectAll();
}

void TextArea::SetReadOnly(bool readOnly) {
  Edit()->setReadOnly(readOnly);
}

void TextArea::SetBorder(bool border) {
  Edit()->setFrameShape(border ? QFrame::StyledPanel : QFrame::NoFrame);
}

void TextArea::SetHorizontalScrollBar(bool has) {
  Edit()->setLineWrapMode(has ? QPlainTextEdit::NoWrap : QPlainTextEdit::WidgetWidth);
}
