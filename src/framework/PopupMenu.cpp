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
  return rows_[row];
}

void PopupMenu::AddRow(const QString& text, const Variant& tag) {
  CloseList();
  rows_.push_back({text, tag});
}

void PopupMenu::InsertRow(int64_t row, const QString& text, const Variant& tag) {
  CloseList();
  row = std::clamp<int64_t>(row, 0, ListCount());
  rows_.insert(rows_.begin() + row, {text, tag});
  if (row <= index_) ++index_;
}

void PopupMenu::AddRows(const QStringList& texts) {
  CloseList();
  for (const QString& text : texts) rows_.push_back({text, {}});
}

void PopupMenu::AddSeparator() {
  CloseList();
  rows_.push_back({QStringLiteral("-"), {}, true});
}

void PopupMenu::RemoveRow(int64_t row) {
  At(row);
  CloseList();
  rows_.erase(rows_.begin() + row);
  if (row == index_) PopupMenu::Select(-1);
  if (row < index_) --index_;
}

void PopupMenu::DeleteAllRows() {
  CloseList();
  rows_.clear();
  PopupMenu::Select(-1);
}

QString PopupMenu::List(int64_t row) const {
  return At(row).Text;
}

Variant PopupMenu::RowTag(int64_t row) const {
  return At(row).Tag;
}

void PopupMenu::SetRowTag(int64_t row, const Variant& tag) {
  At(row);
  rows_[row].Tag = tag;
}

void PopupMenu::Select(int64_t row) {
  index_ = row >= 0 && row < ListCount() ? row : -1;
  Widget()->update();
}

void PopupMenu::SetListIndex(int64_t row) {
  Select(row);
  Raise(Change);
}

QString PopupMenu::Text() const {
  return index_ < 0 ? QString() : rows_[index_].Text;
}

void PopupMenu::SetInitialValue(const QStringList& texts, int64_t row) {
  AddRows(texts);
  Select(row);
}

QString PopupMenu::ShownText(const QString& rowText) const {
  QString shown;
  for (qsizetype i = 0; i < rowText.size(); ++i) {
    if (rowText[i] == u'&' && ++i == rowText.size()) break;
    shown += rowText[i];
  }
  return shown;
}

RowList* PopupMenu::OpenedList() const {
  return list_ && list_->isVisible() ? static_cast<RowList*>(list_.data()) : nullptr;
}

bool PopupMenu::OpensList(const QKeyEvent& key) {
  return key.key() == Qt::Key_Up || key.key() == Qt::Key_Down || key.key() == Qt::Key_F4;
}

void PopupMenu::OpenList() {
  if (rows_.empty()) return;
  std::vector<RowList::Row> rows;
  rows.reserve(rows_.size());
  for (const Row& row : rows_) rows.push_back({ShownText(row.Text), row.Separator});
  auto* list = new RowList(Widget(), FocusWidget(), std::move(rows), index_);
  list->Chosen = [this](int64_t row) { Guarded([&] { SetListIndex(row); }); };
  list_ = list;
  Widget()->update();
}

void PopupMenu::CloseList() {
  if (RowList* list = OpenedList()) list->close();
}

void PopupMenu::Paint() {
  QStyleOptionComboBox option;
  option.initFrom(Widget());
  option.subControls = QStyle::SC_All;
  if (OpenedList()) option.state |= QStyle::State_On | QStyle::State_Sunken;
  option.currentText = ShownText(Text());
  QStylePainter painter(Widget());
  painter.drawComplexControl(QStyle::CC_ComboBox, option);
  painter.drawControl(QStyle::CE_ComboBoxLabel, option);
}

bool PopupMenu::ListEvent(QEvent* event) {
  switch (event->type()) {
    case QEvent::FocusIn:
    case QEvent::FocusOut:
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
  if (ListEvent(event)) return true;
  if (event->type() == QEvent::KeyPress && OpenedList()) {
    OpenedList()->Search(static_cast<QKeyEvent*>(event)->text());
    return true;
  }
  if (Control::QtEvent(target, event)) return true;

  switch (event->type()) {
    case QEvent::Paint:
      Paint();
      return true;
    case QEvent::MouseButtonPress:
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
      if (OpenedList() && typed != QStringLiteral(" ")) OpenedList()->Search(typed);
      return true;
    }
    default:
      return false;
  }
}
