/*
 * Provides a popup window placed against a control, and a line edit framed like a combo box. The
 * popup passes keys on to mKeyTarget, so typing goes on in the field while it is open. ArrowField
 * follows the edit's selection through signals, so that a textEdited slot can ask Replaced() what
 * was overwritten.
 */
#include "framework/DropDown.h"

#include <QScreen>
#include <QStyleOptionComboBox>
#include <QStylePainter>

#include "framework/TextRules.h"

DropDown::DropDown(QWidget* control, QWidget* keyTarget)
    : QFrame(control, Qt::Popup), mControl(control), mKeyTarget(keyTarget) {
  // Closing destroys the window, so whoever keeps a pointer to it needs a guarded one.
  setAttribute(Qt::WA_DeleteOnClose);
  setAttribute(Qt::WA_X11NetWmWindowTypeCombo);
  setFrameStyle(QFrame::StyledPanel | QFrame::Plain);
  setFont(control->font());
  control->installEventFilter(this);
}

bool DropDown::eventFilter(QObject*, QEvent* event) {
  if (event->type() == QEvent::Hide) close();  // with its page or window
  return false;
}

// Opens upwards only if the height doesn't fit below and there is more room above. On a screen of
// rows 0 to 1079, a control in rows 976 to 999 has 80 below and 976 above; a height of 200 goes up
// and starts at 776.
void DropDown::Open(const QSize& size) {
  QRect room = mControl->screen()->availableGeometry();
  QRect control(mControl->mapToGlobal(QPoint()), mControl->size());
  int below = room.bottom() - control.bottom(), above = control.top() - room.top();
  bool down = size.height() <= below || below >= above;
  int height = std::min(size.height(), down ? below : above);
  int width = std::min(size.width(), room.width());
  // The width was cut to the room before, which keeps the upper bound from falling under the lower
  // one.
  int left = std::clamp(control.left(), room.left(), room.right() + 1 - width);
  setGeometry(left, down ? control.bottom() + 1 : control.top() - height, width, height);
  show();
}

bool DropDown::event(QEvent* event) {
  switch (event->type()) {
    case QEvent::KeyPress:
    case QEvent::KeyRelease:
    case QEvent::ShortcutOverride:
    case QEvent::InputMethod:
      // sendEvent() also runs the target's event filters, which a direct call of event() would
      // skip.
      return QCoreApplication::sendEvent(mKeyTarget, event);
    default:
      return QFrame::event(event);
  }
}

bool DropDown::IsOverControl(const QMouseEvent& event) const {
  return mControl->rect().contains(mControl->mapFromGlobal(event.globalPosition().toPoint()));
}

void DropDown::mousePressEvent(QMouseEvent* event) {
  // Qt hands a press that closed the window on to what lies below. A press on the control itself would open it again.
  if (IsOverControl(*event)) setAttribute(Qt::WA_NoMouseReplay);
  QFrame::mousePressEvent(event);
}

ArrowField::ArrowField() : mEdit(new LineEdit(this)) {
  mEdit->setFrame(false);
  mEdit->setValidator(new TextRules(mEdit));
  mEdit->installEventFilter(this);
  setFocusProxy(mEdit);
  setAttribute(Qt::WA_Hover);
  // Both signals come after textEdited, whose slots therefore still see where the edit began.
  connect(mEdit, &QLineEdit::selectionChanged, this, &ArrowField::NoteSelection);
  connect(mEdit, &QLineEdit::cursorPositionChanged, this, &ArrowField::NoteSelection);
}

// The line edit goes after it, and its selection with it.
ArrowField::~ArrowField() {
  mEdit->disconnect(this);
}

void ArrowField::NoteSelection() {
  if (mComposing) return;
  // Without a selection the caret counts as an empty range, as selectionStart() would give -1.
  mSelection = {mEdit->hasSelectedText() ? mEdit->selectionStart() : mEdit->cursorPosition(), mEdit->selectionLength()};
}

// Shared by painting and layout, so that the drawn frame and the edit's place agree.
QStyleOptionComboBox ArrowField::Option() const {
  QStyleOptionComboBox option;
  option.initFrom(this);
  option.editable = true;
  option.frame = true;
  option.subControls = QStyle::SC_All;
  return option;
}

void ArrowField::paintEvent(QPaintEvent*) {
  if (!mEdit->hasFrame()) QStylePainter(this).drawComplexControl(QStyle::CC_ComboBox, Option());
}

void ArrowField::SetWidestText(const QString& text) {
  mWidestText = text;
  Arrange();
}

// A text 75 wide needs 81 with margins. In a field of 78 the edit gets its own frame and covers
// the whole widget, arrow included.
void ArrowField::Arrange() {
  QStyleOptionComboBox option = Option();
  const QRect field = style()->subControlRect(QStyle::CC_ComboBox, &option, QStyle::SC_ComboBoxEditField, this);
  constexpr int margins = 6;
  const bool fits = mWidestText.isEmpty() || fontMetrics().horizontalAdvance(mWidestText) + margins <= field.width();
  mEdit->setFrame(!fits);
  mEdit->setGeometry(fits ? field : rect());
}

void ArrowField::resizeEvent(QResizeEvent*) {
  Arrange();
}

void ArrowField::changeEvent(QEvent* event) {
  QWidget::changeEvent(event);
  if (event->type() == QEvent::FontChange) Arrange();
}

bool ArrowField::eventFilter(QObject* target, QEvent* event) {
  if (event->type() == QEvent::FocusIn || event->type() == QEvent::FocusOut) update();  // the frame shows the focus
  if (event->type() != QEvent::InputMethod) return false;
  // Here the caret moves before textEdited comes.
  mComposing = true;
  // Delivered by hand, so that mSelection keeps the range from before until the edit is handled.
  // Returning true then stops Qt from delivering it again.
  target->event(event);
  mComposing = false;
  NoteSelection();
  return true;
}
