/*
 * Paints a closed combo box on a plain widget and opens a RowList for choosing one of its rows.
 * The list is built from a copy of the texts, so methods that change the rows close it first. A
 * choice comes back through Chosen to SetListIndex, which selects and raises Change, whereas
 * Select only selects and repaints. While the list is open QtEvent gives it all key presses, and
 * the control itself sees none.
 */
#include "framework/PopupMenu.h"

#include <QStyleOptionComboBox>
#include <QStylePainter>

#include "framework/RowList.h"

PopupMenu::PopupMenu() : PopupMenu(new QWidget) {
  Widget()->setFocusPolicy(Qt::StrongFocus);
  Widget()->setAttribute(Qt::WA_Hover);
}

PopupMenu::PopupMenu(QWidget* widget) : Control(widget) {}

const PopupMenu::Row& PopupMenu::At(int64_t row) const {
  if (row < 0 || row >= ListCount()) throw OutOfBoundsException();
  return mRows[row];
}

void PopupMenu::AddRow(const QString& text, const Variant& tag) {
  CloseList();
  mRows.push_back({text, tag});
}

void PopupMenu::AddRows(const QStringList& texts) {
  CloseList();
  for (const QString& text : texts) mRows.push_back({text, {}});
}

void PopupMenu::RemoveRow(int64_t row) {
  // Called only for its exception, so a wrong row changes nothing.
  At(row);
  CloseList();
  mRows.erase(mRows.begin() + row);
  // The selection stays with its row: with row 3 selected, removing 1 makes it 2, removing 3 makes
  // it -1, and removing 5 leaves it. After Select(-1) the next test can't be true, as row is at
  // least 0.
  if (row == mIndex) PopupMenu::Select(-1);
  if (row < mIndex) --mIndex;
}

void PopupMenu::DeleteAllRows() {
  CloseList();
  mRows.clear();
  PopupMenu::Select(-1);
}

QString PopupMenu::List(int64_t row) const {
  return At(row).Text;
}

Variant PopupMenu::RowTag(int64_t row) const {
  return At(row).Tag;
}

void PopupMenu::Select(int64_t row) {
  // Any row out of range means no selection, so Text() can use mIndex after testing for below 0
  // alone.
  mIndex = row >= 0 && row < ListCount() ? row : -1;
  Widget()->update();
}

void PopupMenu::SetListIndex(int64_t row) {
  // Change is raised even if the row was selected already.
  Select(row);
  Raise(Change);
}

QString PopupMenu::Text() const {
  return mIndex < 0 ? QString() : mRows[mIndex].Text;
}

void PopupMenu::SetInitialValue(const QStringList& texts, int64_t row) {
  AddRows(texts);
  Select(row);
}

QString PopupMenu::ShownText(const QString& rowText) const {
  QString shown;
  for (qsizetype i = 0; i < rowText.size(); ++i) {
    // A single & is dropped and the letter after it kept, so "Save &As" gives "Save As" and "A &&
    // B" gives "A & B". An & at the very end has nothing after it and is dropped.
    if (rowText[i] == u'&' && ++i == rowText.size()) break;
    shown += rowText[i];
  }
  return shown;
}

RowList* PopupMenu::OpenedList() const {
  // A list that is closed but not yet destroyed counts as none.
  return mList && mList->isVisible() ? static_cast<RowList*>(mList.data()) : nullptr;
}

bool PopupMenu::OpensList(const QKeyEvent& key) {
  return key.key() == Qt::Key_Up || key.key() == Qt::Key_Down || key.key() == Qt::Key_F4;
}

void PopupMenu::OpenList() {
  if (mRows.empty()) return;
  QStringList rows;
  // One text for each row in the same order, so the number that Chosen reports is an index into
  // mRows.
  for (const Row& row : mRows) rows.append(ShownText(row.Text));
  auto* list = new RowList(Widget(), FocusWidget(), rows, mIndex);
  list->Chosen = [this](int64_t row) { Guarded([&] { SetListIndex(row); }); };
  mList = list;
  Widget()->update();
}

void PopupMenu::CloseList() {
  if (RowList* list = OpenedList()) list->close();
}

void PopupMenu::Paint() {
  QStyleOptionComboBox option;
  option.initFrom(Widget());
  option.subControls = QStyle::SC_All;
  option.state |= QStyle::State_KeyboardFocusChange;  // the frame of the focus shows before Tab is pressed, too
  if (OpenedList()) option.state |= QStyle::State_On | QStyle::State_Sunken;
  QStylePainter painter(Widget());
  const QStyle& style = *Widget()->style();
  const QRect field = style.subControlRect(QStyle::CC_ComboBox, &option, QStyle::SC_ComboBoxEditField, Widget());
  constexpr int margins = 2;
  option.currentText = option.fontMetrics.elidedText(ShownText(Text()), Qt::ElideRight, field.width() - margins);
  painter.drawComplexControl(QStyle::CC_ComboBox, option);
  painter.drawControl(QStyle::CE_ComboBoxLabel, option);
}

bool PopupMenu::ListEvent(QEvent* event) {
  switch (event->type()) {
    case QEvent::FocusIn:
    case QEvent::FocusOut:
      // Focus that moves only because of a popup ends here with a repaint, so Control doesn't take
      // it for a real change of focus.
      if (static_cast<QFocusEvent*>(event)->reason() != Qt::PopupFocusReason) return false;
      Widget()->update();
      return true;
    case QEvent::KeyPress:
      return OpenedList() && OpenedList()->Key(static_cast<QKeyEvent&>(*event));
    default:
      return false;
  }
}

bool PopupMenu::QtEvent(QObject* target, QEvent* event) {
  // The order matters: the open list gets the key first, then its search, and only without a list
  // do Control and the keys below have their turn.
  if (ListEvent(event)) return true;
  if (event->type() == QEvent::KeyPress && OpenedList()) {
    OpenedList()->Search(static_cast<QKeyEvent*>(event)->text());
    // Taken even if the key has no text, such as Shift, so nothing else reacts to it behind the
    // list.
    return true;
  }
  if (Control::QtEvent(target, event)) return true;

  switch (event->type()) {
    case QEvent::Paint:
      Paint();
      return true;
    case QEvent::MouseButtonPress:
    // Qt sends the second press of a quick pair as a double click, so without this case it would
    // do nothing.
    case QEvent::MouseButtonDblClick:
      if (static_cast<QMouseEvent*>(event)->button() != Qt::LeftButton) return false;
      OpenList();
      return true;
    case QEvent::KeyPress: {
      const auto& key = static_cast<const QKeyEvent&>(*event);
      if (OpensList(key)) {
        OpenList();
        return true;
      }
      const QString typed = key.text();
      const bool isText =
          !typed.isEmpty() && typed[0].isPrint() && !(key.modifiers() & (Qt::ControlModifier | Qt::AltModifier));
      if (!isText) return false;
      OpenList();
      // OpenList opens nothing when there are no rows, hence the test. A space only opens the
      // list, while a "b" also searches for it.
      if (OpenedList() && typed != QStringLiteral(" ")) OpenedList()->Search(typed);
      return true;
    }
    default:
      return false;
  }
}
