/*
 * Joins a text field to the rows of a popup menu. Text from code or from a chosen row goes through
 * Write, which also ends a completion. The user's keystrokes arrive in Typed, which refreshes the
 * rows, may complete the text, moves the highlight of an open list and raises Change last. Setting
 * what already stands raises nothing.
 */
#include "framework/ComboBox.h"

#include "base/Text.h"
#include "framework/DropDown.h"
#include "framework/RowList.h"

ComboBox::ComboBox() : PopupMenu(new ArrowField), mEdit(static_cast<ArrowField*>(Widget())->Edit()) {
  Watch(mEdit);
  QObject::connect(mEdit, &QLineEdit::textEdited, Context(), [this] { Guarded([this] { Typed(); }); });
}

QWidget* ComboBox::FocusWidget() const {
  return mEdit;
}

// A long text shows its beginning, unless the user is at work in it.
void ComboBox::Write(const QString& text) {
  mTyped.clear();
  mIsTyped = false;
  mEdit->setText(text);
  if (mEdit->window()->focusWidget() != mEdit) mEdit->home(false);
}

void ComboBox::Select(int64_t row) {
  PopupMenu::Select(row);
  Write(PopupMenu::Text());
}

void ComboBox::SetListIndex(int64_t row) {
  // Both are read before Select, which overwrites them. Choosing the selected row again after
  // typing still raises Change, because the text goes back to the row's.
  int64_t oldIndex = ListIndex();
  QString oldText = Text();
  Select(row);
  if (ListIndex() != oldIndex || Text() != oldText) Raise(Change);
}

QString ComboBox::Text() const {
  return mEdit->text();
}

void ComboBox::SetText(const QString& text) {
  if (text == Text()) return;
  Write(text);
  Raise(Change);
}

int64_t ComboBox::SelStart() const {
  // Without a selection selectionStart is -1, so the cursor stands in for it.
  return mEdit->hasSelectedText() ? mEdit->selectionStart() : mEdit->cursorPosition();
}

void ComboBox::SetSelStart(int64_t start) {
  mEdit->setSelection(std::clamp<int64_t>(start, 0, Text().size()), SelLength());
}

int64_t ComboBox::SelLength() const {
  return mEdit->selectionLength();
}

void ComboBox::SetSelLength(int64_t length) {
  mEdit->setSelection(SelStart(), std::max<int64_t>(length, 0));
}

void ComboBox::SelectAll() {
  mEdit->SelectWhole();
}

// The row's text is trimmed, the name isn't. Of equal rows the first wins.
int64_t ComboBox::RowOf(const QString& name) const {
  for (int64_t row = 0; row < ListCount(); ++row)
    if (Equal(Trim(List(row)), name)) return row;
  return -1;
}

QString ComboBox::Completion(const QString& beginning) const {
  QString first;
  for (int64_t row = 0; row < ListCount(); ++row) {
    const QString candidate = List(row);
    // The first row that begins so is kept, but the search goes on for one of exactly the typed
    // length, which wins at once.
    if (!first.isEmpty() && candidate.size() != beginning.size()) continue;  // only the whole text is better than that
    if (!StartsWith(candidate, beginning)) continue;
    if (candidate.size() == beginning.size()) return candidate;
    first = candidate;
  }
  return first;
}

void ComboBox::Typed() {
  mIsTyped = true;
  // Completion and HighlightText both search the rows, so these must be up to date first.
  UpdateRows();
  QString before = mEdit->text().left(mEdit->cursorPosition());
  QString behind = mEdit->text().mid(before.size());
  // With "bo" typed and completed to "Boston", mTyped is "bo". An "x" over the selected rest gives
  // "Box"; when start is 2, the first two letters are put back and the text becomes "box".
  const int start = static_cast<ArrowField*>(Widget())->Replaced().first;
  const bool added = before.size() > start;
  // A completion brings the capitals of its row. When the user goes on differently, his own letters come back.
  if (start == mTyped.size()) before.replace(0, std::min(before.size(), mTyped.size()), mTyped.left(before.size()));
  mTyped.clear();

  QString text = before + behind;
  const QString whole = mAutoComplete && added && behind.isEmpty() ? Completion(text) : QString();
  if (!whole.isEmpty()) {
    mTyped = text;
    text = whole;
  }
  if (text != mEdit->text()) {
    // setText doesn't emit textEdited, so Typed isn't entered again.
    mEdit->setText(text);
    // A negative length selects backwards and leaves the cursor behind the user's own letters:
    // "bo" in "Boston" gives start 6 and length -4.
    mEdit->setSelection(mTyped.isEmpty() ? before.size() : text.size(),
                        mTyped.isEmpty() ? 0 : before.size() - text.size());
  }
  HighlightText();
  Raise(Change);
}

// The arrow keys go on from what stands in the field, whether it was typed or chosen.
void ComboBox::HighlightText() {
  // While the text is still that of the selected row, its index is used, since RowOf would find
  // the first of several equal rows.
  if (RowList* list = OpenedList()) list->Highlight(PopupMenu::Text() == Text() ? ListIndex() : RowOf(Text()));
}

void ComboBox::OpenListAtText() {
  UpdateRows();
  OpenList();
  HighlightText();
}

bool ComboBox::QtEvent(QObject* target, QEvent* event) {
  if (ListEvent(event) || Control::QtEvent(target, event)) return true;

  if (target == mEdit && event->type() == QEvent::KeyPress && OpensList(static_cast<const QKeyEvent&>(*event))) {
    OpenListAtText();
    return true;
  }
  // A press in the text itself has mEdit as its target and doesn't open the list here.
  if (target == Widget() &&
      (event->type() == QEvent::MouseButtonPress || event->type() == QEvent::MouseButtonDblClick)) {
    mEdit->setFocus(Qt::MouseFocusReason);
    OpenListAtText();
    return true;
  }
  return false;
}
