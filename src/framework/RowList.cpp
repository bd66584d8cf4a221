/*
 * Opens a list of text rows for a control and reports the row that is chosen. The constructor
 * fills, sizes and opens it, then highlights the current row. The view takes no focus: keys come
 * in through Key and Search, the mouse through the view's own events, and both move its current
 * index. Choose closes the list and hands that row to Chosen; Escape only closes.
 */
#include "framework/RowList.h"

#include <QListView>
#include <QScrollBar>
#include <QStringListModel>
#include <QStyledItemDelegate>
#include <QVBoxLayout>

namespace {

constexpr int VisibleRows = 20;
constexpr int Inset = 5;  // as far in as the text of the closed popup menu

class Delegate : public QStyledItemDelegate {
 public:
  using QStyledItemDelegate::QStyledItemDelegate;
  QSize sizeHint(const QStyleOptionViewItem& option, const QModelIndex&) const override {
    // The constructor works out the list's height with the same font height + 6, so both have to
    // change together. The width isn't used, as rows fill the view.
    return {0, option.fontMetrics.height() + 6};
  }
  void paint(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const override {
    const QRect& row = option.rect;
    const bool highlighted = option.state & QStyle::State_Selected;
    if (highlighted) painter->fillRect(row, option.palette.highlight());
    painter->setPen(option.palette.color(highlighted ? QPalette::HighlightedText : QPalette::Text));
    const QRect place = row.adjusted(Inset, 0, -Inset, 0);
    const QString text = option.fontMetrics.elidedText(index.data().toString(), Qt::ElideRight, place.width());
    painter->drawText(place, Qt::AlignLeft | Qt::AlignVCenter | Qt::TextSingleLine, text);
  }
};

}  // namespace

class RowList::View : public QListView {
 public:
  explicit View(RowList* list) : QListView(list), mList(list) {
    setFrameStyle(QFrame::NoFrame);
    setFocusPolicy(Qt::NoFocus);
    viewport()->setFocusPolicy(Qt::NoFocus);
    setMouseTracking(true);
    setUniformItemSizes(true);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    setEditTriggers(NoEditTriggers);
  }
  void Move(const QKeyEvent& event) {
    // Without modifiers, Shift or Ctrl held with an arrow key moves just like the arrow alone.
    QKeyEvent copy(event.type(), event.key(), Qt::NoModifier);
    QListView::keyPressEvent(&copy);
  }

 protected:
  void mouseMoveEvent(QMouseEvent* event) override {
    // Beside the rows the highlight stays where it was.
    if (QModelIndex index = indexAt(event->pos()); index.isValid()) setCurrentIndex(index);
  }
  void mousePressEvent(QMouseEvent* event) override {
    mPressed = true;
    mouseMoveEvent(event);
  }
  void mouseDoubleClickEvent(QMouseEvent* event) override { mouseMoveEvent(event); }
  void mouseReleaseEvent(QMouseEvent* event) override {
    // On Wayland the list can lie over its field: then the click that opened it ends here.
    if (!mPressed && mList->IsOverControl(*event)) return;
    if (event->button() == Qt::LeftButton && indexAt(event->pos()).isValid()) mList->Choose();
  }

 private:
  RowList* mList;
  bool mPressed = false;
};

RowList::RowList(QWidget* control, QWidget* keyTarget, const QStringList& rows, int64_t current)
    : DropDown(control, keyTarget), mView(new View(this)) {
  QFontMetrics metrics(control->font());
  int width = 0;
  for (const QString& row : rows) width = std::max(width, metrics.horizontalAdvance(row) + 1);  // it is rounded
  int count = static_cast<int>(rows.size());

  mView->setModel(new QStringListModel(rows, mView));
  mView->setItemDelegate(new Delegate(mView));
  auto* layout = new QVBoxLayout(this);
  layout->setContentsMargins(0, 0, 0, 0);
  layout->setSizeConstraint(QLayout::SetNoConstraint);  // two rows are lower than what a view asks for
  layout->addWidget(mView);

  int rowHeight = metrics.height() + 6;
  if (count > VisibleRows) width += mView->verticalScrollBar()->sizeHint().width();
  // At least as wide as the control. No rows still give the height of one, and 50 rows that of 20,
  // with the scroll bar's width added above.
  Open({std::max(control->width(), width + 2 * (Inset + frameWidth())),
        std::clamp(count, 1, VisibleRows) * rowHeight + 2 * frameWidth()});
  Highlight(current);
}

bool RowList::Key(const QKeyEvent& event) {
  switch (event.key()) {
    case Qt::Key_Up:
    case Qt::Key_Down:
    case Qt::Key_PageUp:
    case Qt::Key_PageDown:
    case Qt::Key_Home:
    case Qt::Key_End:
      mView->Move(event);
      return true;
    case Qt::Key_Return:
    case Qt::Key_Enter:
      Choose();
      return true;
    case Qt::Key_Tab:
    case Qt::Key_Backtab:
      Choose();
      return false;  // and the focus goes on
    case Qt::Key_Escape:
      close();
      return true;
    default:
      return false;
  }
}

void RowList::Search(const QString& typed) {
  if (typed.isEmpty()) return;  // Shift alone: the view would forget what was typed and go on by a row
  mView->keyboardSearch(typed);
}

void RowList::Highlight(int64_t row) {
  // Row -1 gives an invalid index, which leaves no row highlighted; Choose then closes without a
  // report.
  QModelIndex index = mView->model()->index(static_cast<int>(row), 0);
  mView->setCurrentIndex(index);
  if (index.isValid()) mView->scrollTo(index, QAbstractItemView::PositionAtCenter);
}

void RowList::Choose() {
  QModelIndex index = mView->currentIndex();
  // Handler and index are held locally, so nothing of the list is used after close, and a handler
  // that opens a new list finds this one closed.
  auto chosen = std::move(Chosen);
  close();
  if (index.isValid() && chosen) chosen(index.row());
}
