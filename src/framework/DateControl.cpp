/*
 * Lets the user edit a date number by number within one line of text. mEntry holds the text and
 * its current number, mValue the date that callers see. Keys, typed text and calendar choices
 * change mEntry first and then go through Edited(), which redraws the field and raises DateChange
 * only when the date differs. SetDateValue() sets both directly and raises nothing. QtEvent()
 * shares the events out among the open calendar, the base class and the field.
 */
#include "framework/DateControl.h"

#include <QCalendarWidget>
#include <QTableView>
#include <QTextCharFormat>
#include <QToolButton>
#include <QVBoxLayout>

#include "framework/DropDown.h"

namespace {

// Qt's calendar wears a coloured bar and red weekends, and takes the focus; here it looks like the lists that other
// fields drop down, and leaves the focus in the field. Years are typed there too.
class Calendar : public QCalendarWidget {
 public:
  explicit Calendar(QWidget* parent) : QCalendarWidget(parent) {
    setVerticalHeaderFormat(NoVerticalHeader);
    setDateEditEnabled(false);
    for (int day = Qt::Monday; day <= Qt::Sunday; ++day)
      setWeekdayTextFormat(static_cast<Qt::DayOfWeek>(day), QTextCharFormat());
    for (QWidget* part : findChildren<QWidget*>()) part->setFocusPolicy(Qt::NoFocus);

    auto* bar = findChild<QWidget*>(QStringLiteral("qt_calendar_navigationbar"));
    bar->setBackgroundRole(QPalette::Window);
    QPalette palette = bar->palette();
    // Qt paints the month and year in HighlightedText, which is meant for a bar in the highlight
    // colour. On the Window background they need its text colour.
    palette.setColor(QPalette::HighlightedText, palette.color(QPalette::WindowText));
    bar->setPalette(palette);
    Button("prevmonth")->setArrowType(Qt::LeftArrow);
    Button("nextmonth")->setArrowType(Qt::RightArrow);
    Button("yearbutton")->setAttribute(Qt::WA_TransparentForMouseEvents);
  }

 protected:
  // Qt's own handler calls setFocus(), which works in spite of the focus policy.
  void mousePressEvent(QMouseEvent*) override {}

 private:
  QToolButton* Button(const char* name) const {
    return findChild<QToolButton*>(QLatin1String("qt_calendar_") + QLatin1String(name));
  }
};

}  // namespace

DateControl::DateControl() : Control(new ArrowField), mEdit(static_cast<ArrowField*>(Widget())->Edit()) {
  Watch(mEdit);
  // Typing, pasting, dropping and input methods all put their text over the selected number, where it is picked up.
  QObject::connect(mEdit, &QLineEdit::textEdited, Context(), [this] { Guarded([this] { TextEdited(); }); });
  // Two digits each for month and day give a text of full length to measure the arrow's room with.
  SetDateValue(Date(2000, 12, 28));
  static_cast<ArrowField*>(Widget())->SetWidestText(mEdit->text());
  SetDateValue(Date());
}

QWidget* DateControl::FocusWidget() const {
  return mEdit;
}

void DateControl::SetDateValue(const Date& date) {
  if (date.IsNone()) return;
  mValue = date;
  mEntry.Set(date);
  Show();
}

// setText() emits no textEdited, so this doesn't lead back into TextEdited(). Selecting the
// current number makes the next typed digit replace just that number.
void DateControl::Show() {
  mEdit->setText(mEntry.Text());
  if (mEdit->hasFocus()) mEdit->setSelection(mEntry.PartStart(), mEntry.PartLength());
}

// The text is redrawn even if the date stays the same, as the current number may have moved.
// mValue is set before the event, so handlers read the new date.
void DateControl::Edited() {
  Date date = mEntry.Value(mValue);
  Show();
  if (date == mValue) return;
  mValue = date;
  DateChange();
}

// Finds what came in by cutting off the untouched text on both sides; mEntry still has the old
// text. With 28 selected in "12/28/2000" (start 3, length 2), typing 5 gives "12/5/2000": mid(3)
// leaves "5/2000", and chopping 10 - 3 - 2 = 5 characters leaves "5".
void DateControl::TextEdited() {
  const QString old = mEntry.Text();
  const auto [start, length] = static_cast<ArrowField*>(Widget())->Replaced();
  QString typed = mEdit->text().mid(start);
  typed.chop(old.size() - start - length);
  if (mEntry.Read(typed)) return Edited();

  if (length == old.size()) mEntry.GoFirst();
  // Longer text that Read() didn't take is dropped, and Edited() writes the entry's own text back
  // over it.
  if (typed.size() <= 4)
    for (QChar letter : typed) mEntry.Type(letter);
  Edited();
}

bool DateControl::Key(const QKeyEvent& key) {
  const bool alt = key.modifiers() & Qt::AltModifier;
  const bool isWhole = mEdit->selectedText() == mEdit->text();  // by Ctrl+A: another date is typed from its start
  switch (key.key()) {
    case Qt::Key_Left:
      mEntry.GoPrevious();
      break;
    case Qt::Key_Right:
      mEntry.GoNext();
      break;
    case Qt::Key_Home:
      mEntry.GoTo(0);
      break;
    case Qt::Key_End:
      mEntry.GoLast();
      break;
    case Qt::Key_Up:
      mEntry.Step(1);
      break;
    case Qt::Key_Down:
      if (alt) return OpenCalendar(), true;
      mEntry.Step(-1);
      break;
    case Qt::Key_F4:
      return OpenCalendar(), true;
    case Qt::Key_Backspace:
      isWhole ? mEntry.GoFirst() : mEntry.EraseDigit();
      break;
    case Qt::Key_Delete:
      isWhole ? mEntry.GoFirst() : mEntry.EraseNumber();
      break;
    // Digits and other keys are left to the line edit and come back through TextEdited().
    default:
      return false;
  }
  Edited();
  return true;
}

void DateControl::OpenCalendar() {
  auto* window = new DropDown(Widget(), mEdit);
  auto* calendar = new Calendar(window);
  calendar->setSelectedDate(QDate(mValue.Year(), mValue.Month(), mValue.Day()));
  const auto choose = [this, window](QDate date) {
    window->close();
    Guarded([&] {
      // Only year, month and day come from the calendar; the copy brings along the rest of the old
      // date.
      Date chosen = mValue;
      chosen.SetDay(date.year(), date.month(), date.day());
      mEntry.Set(chosen);
      Edited();
    });
  };
  QObject::connect(calendar, &QCalendarWidget::clicked, Context(), choose);
  QObject::connect(calendar, &QCalendarWidget::activated, Context(), choose);
  auto* layout = new QVBoxLayout(window);
  layout->setContentsMargins(0, 0, 0, 0);
  layout->addWidget(calendar);
  window->Open(window->sizeHint());
  mCalendar = window;
}

bool DateControl::CalendarKey(QKeyEvent& key) {
  if (key.key() == Qt::Key_Escape || key.key() == Qt::Key_F4) {
    mCalendar->close();
  } else if (key.key() == Qt::Key_Tab || key.key() == Qt::Key_Backtab) {
    // Returning false lets QtEvent() go on with the key, so Tab both closes the calendar and does
    // its usual work.
    mCalendar->close();
    return false;
  } else {
    // Its table is the part that knows the keys.
    QObject* table = mCalendar->findChild<QTableView*>();
    table->event(&key);
    // The table may have ignored the key, and Qt would then offer it to the parent widgets.
    key.accept();
  }
  return true;
}

bool DateControl::QtEvent(QObject* target, QEvent* event) {
  const bool isFocus = event->type() == QEvent::FocusIn || event->type() == QEvent::FocusOut;
  const auto reason = isFocus ? static_cast<QFocusEvent*>(event)->reason() : Qt::NoFocusReason;
  // Opening and closing the calendar sends these. Taken as real focus changes, they would end the
  // entry.
  if (reason == Qt::PopupFocusReason) return true;
  const bool isKey = event->type() == QEvent::KeyPress;
  const int key = isKey ? static_cast<QKeyEvent*>(event)->key() : 0;
  const bool isReturn = key == Qt::Key_Return || key == Qt::Key_Enter;
  if (isKey && mCalendar && mCalendar->isVisible() && CalendarKey(static_cast<QKeyEvent&>(*event))) return true;
  // The entry is done. Should the window refuse it, another date is typed from its start.
  if (isReturn || (event->type() == QEvent::FocusOut && reason != Qt::ActiveWindowFocusReason)) {
    mEntry.Set(mValue);
    mEntry.GoFirst();
    Show();
  }
  if (Control::QtEvent(target, event)) return true;

  const bool isPress = event->type() == QEvent::MouseButtonPress || event->type() == QEvent::MouseButtonDblClick;
  const bool isLeft = isPress && static_cast<QMouseEvent*>(event)->button() == Qt::LeftButton;
  if (target == Widget()) {
    if (!isLeft) return false;
    // The focus has to be in the field first, since the calendar leaves it there.
    mEdit->setFocus(Qt::MouseFocusReason);
    OpenCalendar();
    return true;
  }
  if (isKey) return Key(static_cast<QKeyEvent&>(*event));
  if (isLeft) {
    mEntry.GoTo(mEdit->cursorPositionAt(static_cast<QMouseEvent*>(event)->pos()));
    Show();
    return true;
  }
  // Dragging with a button held would select text across the numbers.
  if (event->type() == QEvent::MouseMove) return static_cast<QMouseEvent*>(event)->buttons() != Qt::NoButton;
  const bool isWhole = mEdit->selectedText() == mEdit->text();  // a new window selects its first field
  if (event->type() == QEvent::FocusIn) {
    // The field would select its whole text; only one number shall be.
    QFocusEvent plain(QEvent::FocusIn, Qt::OtherFocusReason);
    static_cast<QObject*>(mEdit)->event(&plain);
    // An event() called directly passes by the event filters, ArrowField's among them, so the
    // frame is redrawn from here.
    Widget()->update();
    // Coming back from another window keeps the current number; other ways in start at the first.
    if (isWhole || reason != Qt::ActiveWindowFocusReason) mEntry.GoFirst();
    Show();
    return true;
  }
  if (event->type() == QEvent::FocusOut) {
    mEntry.Set(mValue);
    Show();
  }
  return false;
}
