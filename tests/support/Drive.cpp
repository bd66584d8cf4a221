/*
 * Sends mouse and key events to the program's windows and answers the windows that block while
 * such a call runs. The acting functions let the event loop settle before and after, so a test
 * sees the finished effect. Functions such as WhenModal only queue an answer and so must come
 * before the click that needs it. Watch, run by the timer that BeginTest starts, also fires inside
 * the nested loop of a modal window and hands out the answers in order. EndTest fails the test if
 * an answer, an error or a window is left over.
 */
#include "support/Drive.h"

#include <gtest/gtest.h>

#include <QAbstractItemView>
#include <QDialog>
#include <QElapsedTimer>
#include <QMessageBox>
#include <QPushButton>
#include <QRegularExpression>
#include <QTest>

#include "framework/Application.h"
#include "framework/ModalLoop.h"

namespace Drive {
namespace {

using Answer = std::function<void(QWidget*)>;

QStringList errors;
QString lastMessage;
std::vector<Answer> answers;
// A QPointer, since the window may be deleted between two ticks of the timer; it then becomes
// null.
QPointer<QWidget> answered;
QElapsedTimer sinceAnswer;

// Events go to the native window and not straight to the widget, so that Qt itself finds the
// receiver. There is no handle before the window has been created.
QWindow* NativeWindow(const QWidget* widget) {
  return widget->window()->windowHandle();
}

// Gives a caption as the user reads it: "&Save\tCtrl+S" becomes "Save", and "Save && Close"
// becomes "Save & Close".
QString Plain(const QString& caption) {
  static const QRegularExpression mark("&(.)");
  return caption.section('\t', 0, 0).replace(mark, "\\1");
}

QWidget* Waiting() {
  // A menu can be open above a modal window and then gets the answer first. Other popups, such as
  // the list of a PopupMenu, don't count: Choose handles those itself.
  if (QWidget* popup = QApplication::activePopupWidget(); qobject_cast<QMenu*>(popup)) return popup;
  return ModalLoop::Waiting();
}

// Looks for a window that waits for the user, and gives it the next answer.
void Watch() {
  QWidget* waiting = Waiting();
  if (!waiting) {
    answered = nullptr;
    return;
  }
  if (waiting != answered) {
    answered = waiting;
    sinceAnswer.start();
  }
  if (!answers.empty() && waiting->property("driven").isNull()) {
    // The mark gives each window one answer only; the timer would otherwise spend the next
    // window's answer on this one while it is still open.
    waiting->setProperty("driven", true);
    const Answer answer = std::move(answers.front());
    // Taken off the queue before it runs, so that a window opened by this answer gets the one
    // after it.
    answers.erase(answers.begin());
    // By way of the loop: this timer must go on while the answer waits for windows of its own.
    QMetaObject::invokeMethod(
        waiting,
        [window = QPointer(waiting), answer] {
          // While this is set the time limit below doesn't apply, as an answer may itself take
          // long. The answer may also delete the window, hence the check before the mark is
          // removed.
          window->setProperty("answering", true);
          answer(window);
          if (window) window->setProperty("answering", {});
          sinceAnswer.start();
        },
        Qt::QueuedConnection);
  } else if (waiting->property("answering").isNull() && sinceAnswer.elapsed() > 20000) {
    // Twenty seconds without an answer, or after one that left the window open, fail the test. The
    // window is then taken away, because the call that opened it would otherwise never return.
    ADD_FAILURE() << "Nobody answers the window \"" << waiting->windowTitle().toStdString() << "\"";
    Control* control = Control::Of(waiting);
    if (auto* window = dynamic_cast<Window*>(control)) {
      window->Hide();
    } else {
      waiting->close();
    }
  }
}

// On a real display the keyboard comes to a new window a little later.
bool IsWaitingForKeyboard() {
  const Ref<Window> front = Application::Instance().FrontWindow();
  if (!front || !front->IsShown() || front->IsMinimized()) return false;
  const QWidget* active = QApplication::activeWindow();
  // True while no window is active or another of the program's own windows still is. An active
  // window without a Control doesn't count, so Settle won't wait for the keyboard behind it.
  return !active || (active != front->Widget() && Control::Of(active));
}

QStringList TakeLines(const QString& path) {
  QFile file(path);
  if (!file.open(QIODevice::ReadOnly)) return {};
  const QByteArray text = file.readAll();
  if (!text.endsWith('\n')) return {};  // still being written
  const QStringList lines = QString::fromUtf8(text).split('\n', Qt::SkipEmptyParts);
  file.close();
  // Removing the file makes the next call return only lines written after this one.
  file.remove();
  return lines;
}

// The window that the keyboard goes to. Without a window manager nobody gives it back when a list or menu has closed.
QWindow* WindowWithKeyboard() {
  if (!QGuiApplication::focusWindow()) {
    // Activation takes effect through the event loop, hence the Settle. It may still fail, so
    // callers check the result for null.
    if (Ref<Window> front = Application::Instance().FrontWindow()) front->Widget()->activateWindow();
    Settle();
  }
  return QGuiApplication::focusWindow();
}

}  // namespace

void Click(Control* control, Qt::KeyboardModifiers modifiers) {
  Click(control, control->Width() / 2, control->Height() / 2, Qt::LeftButton, modifiers);
}

void Click(Control* control, int64_t x, int64_t y, Qt::MouseButton button, Qt::KeyboardModifiers modifiers) {
  // Pending layout and paint events may still move the control, so the position is worked out only
  // after this.
  Settle();
  QWidget* widget = control->Widget();
  ASSERT_TRUE(widget && widget->isVisible()) << "Nobody can click on what isn't shown";
  const QPoint at(static_cast<int>(x), static_cast<int>(y));
  QTest::mouseClick(NativeWindow(widget), button, modifiers, widget->mapTo(widget->window(), at));
  Settle();
}

void DoubleClick(Control* control, int64_t x, int64_t y) {
  Settle();
  QWidget* widget = control->Widget();
  const QPoint at(static_cast<int>(x), static_cast<int>(y));
  QTest::mouseDClick(NativeWindow(widget), Qt::LeftButton, {}, widget->mapTo(widget->window(), at));
  Settle();
}

namespace {
// Columns scroll by pixels, rows by whole rows. With a border, a heading of 20, rows of 18 and one
// row scrolled away, row 3 lies at 21 + 2 * 18 + 9 = 66. For column 1, with widths of 100 and 60
// and no scrolling, x is 30 + 100 = 130.
QPoint MiddleOf(ListBox* list, int64_t row, int64_t column) {
  int64_t x = list->WidthActual(column) / 2 - list->ScrollPositionX();
  for (int64_t before = 0; before < column; ++before) x += list->WidthActual(before);
  const int64_t top = (list->Border() ? 1 : 0) + (list->HasHeading() ? list->HeaderHeight() : 0);
  const int64_t y = top + (row - list->ScrollPosition()) * list->RowHeight() + list->RowHeight() / 2;
  EXPECT_EQ(list->RowAt(x, y), row) << "The row can't be seen";
  return {static_cast<int>(x), static_cast<int>(y)};
}
}  // namespace

void ClickCell(ListBox* list, int64_t row, int64_t column, Qt::MouseButton button, Qt::KeyboardModifiers modifiers) {
  const QPoint at = MiddleOf(list, row, column);
  Click(list, at.x(), at.y(), button, modifiers);
}

void DoubleClickCell(ListBox* list, int64_t row, int64_t column) {
  const QPoint at = MiddleOf(list, row, column);
  DoubleClick(list, at.x(), at.y());
}

void Choose(PopupMenu* popup, const QString& row) {
  Click(popup, popup->Width() - 8, popup->Height() / 2);
  QWidget* opened = QApplication::activePopupWidget();
  auto* rows = opened ? opened->findChild<QAbstractItemView*>() : nullptr;
  ASSERT_TRUE(rows) << "No list dropped down";
  // The position in the PopupMenu is used as the row of the dropped-down list, so both must have
  // the same order. Of several rows with the same text the first is chosen.
  for (int64_t i = 0; i < popup->ListCount(); ++i) {
    if (popup->List(i) != row) continue;
    const QModelIndex index = rows->model()->index(static_cast<int>(i), 0);
    // A row outside the visible part has no place to click on until the list has scrolled to it.
    rows->scrollTo(index);
    QTest::mouseClick(NativeWindow(opened), Qt::LeftButton, {},
                      rows->viewport()->mapTo(opened, rows->visualRect(index).center()));
    Settle();
    return;
  }
  ADD_FAILURE() << "There is no row \"" << row.toStdString() << "\"";
  // An open popup would catch the mouse and keys of the steps that follow.
  opened->close();
}

void Press(Qt::Key key, Qt::KeyboardModifiers modifiers) {
  Settle();
  QWindow* window = WindowWithKeyboard();
  ASSERT_TRUE(window) << "No window has the keyboard";
  QTest::keyClick(window, key, modifiers);
  Settle();
}

void Type(const QString& text) {
  Settle();
  for (const QChar character : text) {
    // Looked up for each character, as the one before may have moved the keyboard to another
    // window.
    QWindow* window = WindowWithKeyboard();
    ASSERT_TRUE(window) << "No window has the keyboard";
    const bool isPlain = character.unicode() < 128;
    // A character such as "ü" has no key code here; the text sent along with the event carries it.
    const Qt::Key key = isPlain ? QTest::asciiToKey(character.toLatin1()) : Qt::Key_unknown;
    QTest::sendKeyEvent(QTest::Click, window, key, QString(character),
                        character.isUpper() ? Qt::ShiftModifier : Qt::NoModifier);
  }
  Settle();
}

void CloseByUser(Window& window) {
  QCloseEvent event;
  // Marks the event as coming from the window system, which is how Qt tells a user's closing from
  // a call to close().
  QSpontaneKeyEvent::setSpontaneous(&event);
  qApp->notify(NativeWindow(window.Widget()), &event);
  Settle();
}

void WhenModal(std::function<void(Window&)> act) {
  answers.push_back([act = std::move(act)](QWidget* widget) {
    auto* window = dynamic_cast<Window*>(Control::Of(widget));
    if (!window) {
      // The window stays open after this and has used up its answer, so Watch removes it when the
      // time limit is reached.
      ADD_FAILURE() << "A window was expected, \"" << widget->windowTitle().toStdString() << "\" appeared";
      return;
    }
    // Holds the window until act has returned, even if act closes it.
    const Ref<Window> alive(window);
    act(*window);
  });
}

void WhenDialog(std::function<void(QDialog&)> act) {
  answers.push_back([act = std::move(act)](QWidget* widget) {
    auto* dialog = qobject_cast<QDialog*>(widget);
    if (!dialog) {
      ADD_FAILURE() << "A dialog was expected, \"" << widget->windowTitle().toStdString() << "\" appeared";
      return;
    }
    act(*dialog);
  });
}

void WhenMessage(const QString& caption) {
  WhenDialog([caption](QDialog& dialog) {
    // The text is kept before the button is pressed, since the press may end the dialog. A dialog
    // that isn't a QMessageBox leaves the previous text in place.
    if (const auto* message = qobject_cast<QMessageBox*>(&dialog)) lastMessage = message->text();
    for (QPushButton* button : dialog.findChildren<QPushButton*>()) {
      if (Plain(button->text()) == caption) return button->click();
    }
    ADD_FAILURE() << "The message has no button \"" << caption.toStdString() << "\"";
  });
}

void WhenMenu(const QString& item) {
  answers.push_back([item](QWidget* widget) {
    auto* menu = qobject_cast<QMenu*>(widget);
    if (!menu) {
      ADD_FAILURE() << "A menu was expected, \"" << widget->windowTitle().toStdString() << "\" appeared";
      return;
    }
    for (QAction* action : menu->actions()) {
      if (Plain(action->text()) != item) continue;
      // Selecting the item and pressing Return goes through the menu's own key handling, which
      // also closes it; triggering the action directly would leave the menu open.
      menu->setActiveAction(action);
      QTest::keyClick(NativeWindow(menu), Qt::Key_Return);
      return;
    }
    ADD_FAILURE() << "The menu has no item \"" << item.toStdString() << "\"";
    menu->close();
  });
}

QString LastMessage() {
  return lastMessage;
}

QStringList Rows(const ListBox& list) {
  QStringList rows;
  for (int64_t row = 0; row < list.ListCount(); ++row) {
    QStringList cells;
    for (int64_t column = 0; column < list.ColumnCount(); ++column) cells += list.Cell(row, column);
    // simplified() drops the gaps that empty cells leave, so "Checking", "" and "5.00" read as
    // "Checking 5.00".
    rows += cells.join(' ').simplified();
  }
  return rows;
}

void Settle(int milliseconds) {
  QElapsedTimer timer;
  timer.start();
  while (IsWaitingForKeyboard() && timer.elapsed() < 1000) QCoreApplication::processEvents(QEventLoop::AllEvents, 5);
  do {
    // Handling one event often posts another, hence several rounds. Objects given to deleteLater()
    // need the second call, because processEvents() leaves them alone.
    for (int i = 0; i < 3; ++i) {
      QCoreApplication::processEvents();
      QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    }
    if (timer.elapsed() < milliseconds) QTest::qSleep(1);
  } while (timer.elapsed() < milliseconds);
}

bool WaitFor(const std::function<bool()>& condition, int milliseconds) {
  QElapsedTimer timer;
  timer.start();
  // The condition is tried before any event is processed, so one that already holds returns at
  // once.
  while (!condition()) {
    if (timer.elapsed() > milliseconds) return false;
    Settle(1);
  }
  return true;
}

void NoteError(const QString& error) {
  errors.append(error);
}

QStringList TakeErrors() {
  return std::exchange(errors, {});
}

QStringList TakeStarted() {
  return TakeLines(qEnvironmentVariable("TALLYWICKE_STARTED"));
}

void BeginTest() {
  static QTimer* timer = nullptr;
  // One timer serves all tests; it belongs to the application object and keeps running between
  // them.
  if (timer) return;
  timer = new QTimer(qApp);
  QObject::connect(timer, &QTimer::timeout, timer, Watch);
  timer->start(2);
}

void EndTest() {
  EXPECT_TRUE(answers.empty()) << answers.size() << " expected windows or messages never appeared";
  // A leftover answer would otherwise go to the first window of the next test.
  answers.clear();
  // TakeErrors runs only when the check fails, and then empties the list, so the next test starts
  // without these errors.
  EXPECT_TRUE(errors.isEmpty()) << "The application was told: " << TakeErrors().join('\n').toStdString();
  EXPECT_TRUE(Application::Instance().Windows().empty()) << "A window is left open for the next test";
}

}  // namespace Drive
