// The text field that stands over a cell while it is edited.
#include <QElapsedTimer>

#include "framework/ListBoxState.h"
#include "framework/TextField.h"

class ListBox::CellField : public TextField {
 public:
  explicit CellField(ListBox& list) : mList(list) { mOpened.start(); }

  const ListRow* Row = nullptr;
  int64_t Column = 0;

  void WatchWindow() {
    mWindow = mList.Widget()->window();
    Watch(mWindow);
  }

 protected:
  bool QtEvent(QObject* target, QEvent* event) override {
    const Ref<ListBox> alive(&mList);
    if (target == mWindow) {
      if (event->type() == QEvent::Close) mList.mState->EndEdit(true);
      return false;
    }
    if (event->type() == QEvent::FocusOut) {
      // A menu or another window in front takes the keys only for a while.
      const Qt::FocusReason reason = static_cast<QFocusEvent*>(event)->reason();
      if (reason != Qt::PopupFocusReason && reason != Qt::ActiveWindowFocusReason) mList.mState->EndEdit(true);
      return false;
    }
    // The second press of a double-click on the cell: all stays selected, so that what is typed takes its place.
    const bool isPress = event->type() == QEvent::MouseButtonPress || event->type() == QEvent::MouseButtonDblClick;
    if (isPress && mOpened.elapsed() < QApplication::doubleClickInterval()) return true;
    if (TextField::QtEvent(target, event)) return true;
    if (event->type() != QEvent::KeyPress) return false;
    const int key = static_cast<QKeyEvent*>(event)->key();
    const bool isReturn = key == Qt::Key_Return || key == Qt::Key_Enter;
    const bool leavesRow = key == Qt::Key_Up || key == Qt::Key_Down || key == Qt::Key_PageUp || key == Qt::Key_PageDown;
    if (!isReturn && !leavesRow && key != Qt::Key_Escape) return false;
    mList.mState->EndEdit(key != Qt::Key_Escape);
    return !leavesRow || mList.QtEvent(mList.Widget(), event);
  }

 private:
  ListBox& mList;
  QWidget* mWindow = nullptr;
  QElapsedTimer mOpened;
};

TextField* ListBox::CellEditor() const {
  return mState->Editor.get();
}

void ListBox::EditCell(int64_t row, int64_t column) {
  mState->EndEdit(true);
  auto editor = std::make_shared<CellField>(*this);
  editor->Row = &mState->Row(row);
  editor->Column = column;
  editor->SetAlignment(ColumnAlignment(column) == AlignRight ? TextField::AlignRight : TextField::AlignDefault);
  editor->SetText(Cell(row, column));
  editor->SelectAll();
  mState->ShowRow(row);
  editor->Widget()->setParent(Widget());
  editor->Widget()->setGeometry(mState->CellPlace(row, column));
  editor->Widget()->show();
  editor->WatchWindow();
  mState->Editor = editor;
  editor->Widget()->setFocus();
}

void ListBox::State::EndEdit(bool keepsText) {
  // Out of the list first: hiding it and the handler may both end the edit again.
  const std::shared_ptr<CellField> editor = std::exchange(Editor, nullptr);
  if (!editor) return;
  QWidget* field = editor->Widget();
  if (field) {
    if (field->hasFocus()) List.Widget()->setFocus();
    field->hide();
    field->setParent(nullptr);
  }
  if (!keepsText) return;
  for (int64_t row = 0; row < Count(); ++row) {
    if (Rows[row].get() != editor->Row) continue;
    List.SetCell(row, editor->Column, editor->Text());
    return List.Raise(&ListBox::Event_CellAction, row, editor->Column);
  }
}

void ListBox::State::PlaceEditor() {
  if (!Editor) return;
  for (int64_t row = TopRow(); row < std::min(Count(), TopRow() + RowsOnScreen()); ++row) {
    if (Rows[row].get() == Editor->Row) return Editor->Widget()->setGeometry(CellPlace(row, Editor->Column));
  }
  EndEdit(true);  // scrolled out of sight
}
