#include "framework/ComboBox.h"

#include "base/Text.h"
#include "framework/DropDown.h"
#include "framework/RowList.h"

ComboBox::ComboBox() : PopupMenu(new ArrowField), edit_(static_cast<ArrowField*>(Widget())->Edit()) {
  Watch(edit_);
  QObject::connect(edit_, &QLineEdit::textEdited, Context(), [this] { Guarded([this] { Typed(); }); });
}

QWidget* ComboBox::FocusWidget() const {
  return edit_;
}

// A long text shows its beginning, unless the user is at work in it.
void ComboBox::Write(const QString& text) {
  typed_.clear();
  edit_->setText(text);
  if (edit_->window()->focusWidget() != edit_) edit_->home(false);
}

void ComboBox::Select(int64_t row) {
  PopupMenu::Select(row);
  Write(PopupMenu::Text());
}

void ComboBox::SetListIndex(int64_t row) {
  int64_t oldIndex = ListIndex();
  QString oldText = Text();
  Select(row);
  if (ListIndex() != oldIndex || Text() != oldText) Raise(Change);
}

QString ComboBox::Text() const {
  return edit_->text();
}

void ComboBox::SetText(const QString& text) {
  if (text == Text()) return;
  Write(text);
  Raise(Change);
}

int64_t ComboBox::SelStart() const {
  return edit_->hasSelectedText() ? edit_->selectionStart() : edit_->cursorPosition();
}

void ComboBox::SetSelStart(int64_t start) {
  edit_->setSelection(std::clamp<int64_t>(start, 0, Text().size()), SelLength());
}

int64_t ComboBox::SelLength() const {
  return edit_->selectionLength();
}

void ComboBox::SetSelLength(int64_t length) {
  edit_->setSelection(SelStart(), std::max<int64_t>(length, 0));
}

void ComboBox::SelectAll() {
  edit_->SelectWhole();
}

int64_t ComboBox::RowThatBegins(const QString& text) const {
  int64_t first = -1;
  for (int64_t row = 0; row < ListCount(); ++row) {
    QString candidate = List(row);
    if (first >= 0 && candidate.size() != text.size()) continue;  // only the whole text is better than the first find
    if (!StartsWith(candidate, text)) continue;
    if (candidate.size() == text.size()) return row;
    first = row;
  }
  return first;
}

void ComboBox::Typed() {
  QString before = edit_->text().left(edit_->cursorPosition());
  QString behind = edit_->text().mid(before.size());
  const int start = static_cast<ArrowField*>(Widget())->Replaced().first;
  const bool added = before.size() > start;
  // A completion brings the capitals of its row. When the user goes on differently, his own letters come back.
  if (start == typed_.size()) before.replace(0, std::min(before.size(), typed_.size()), typed_.left(before.size()));
  typed_.clear();

  QString text = before + behind;
  int64_t row = text.isEmpty() ? -1 : RowThatBegins(text);
  if (row >= 0 && autoComplete_ && added && behind.isEmpty()) {
    typed_ = text;
    text = List(row);
  }
  if (text != edit_->text()) {
    edit_->setText(text);
    edit_->setSelection(typed_.isEmpty() ? before.size() : text.size(),
                        typed_.isEmpty() ? 0 : before.size() - text.size());
  }
  HighlightText();
  Raise(Change);
}

// The arrow keys go on from what stands in the field, whether it was typed or chosen.
void ComboBox::HighlightText() {
  RowList* list = OpenedList();
  if (!list) return;
  const int64_t row = PopupMenu::Text() == Text() ? ListIndex() : RowThatBegins(Text());
  list->Highlight(row >= 0 && Equal(List(row), Text()) ? row : -1);
}

bool ComboBox::QtEvent(QObject* target, QEvent* event) {
  if (ListEvent(event) || Control::QtEvent(target, event)) return true;

  if (target == edit_ && event->type() == QEvent::KeyPress && OpensList(static_cast<const QKeyEvent&>(*event))) {
    OpenList();
    HighlightText();
    return true;
  }
  if (target == Widget() &&
      (event->type() == QEvent::MouseButtonPress || event->type() == QEvent::MouseButtonDblClick)) {
    edit_->setFocus(Qt::MouseFocusReason);
    OpenList();
    HighlightText();
    return true;
  }
  return false;
}
