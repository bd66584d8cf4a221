/*
 * Runs nested event loops that each wait for one widget, and tells which windows take no input
 * meanwhile. A loop enters one shared list when it is built and leaves it when destroyed, so the
 * list ends with the newest. Windows are numbered as they appear, and comparing these numbers
 * decides who is blocked. Run returns once EndFor or EndAll has quit its loop; input that Keep
 * held back until then is queued for later. RunDialog puts these steps together for a QDialog.
 */
#include "framework/ModalLoop.h"

#include <QDialog>
#include <QEventLoop>
#include <QMouseEvent>
#include <QThread>
#include <QWindow>

#include "framework/Application.h"
#include "framework/Window.h"

namespace {
std::vector<ModalLoop*> running;
constexpr char OpenedProperty[] = "tallywickeOpened";

// A window that was never numbered has no such property and gives 0, so it counts as older than
// the numbered ones.
qulonglong Order(const QWidget* window) {
  return window->property(OpenedProperty).toULongLong();
}

// A mouse event shares its place with the device, and the next one moves it: it is made anew when its turn comes.
std::function<void()> Delivery(QObject* receiver, const QEvent& event) {
  // A std::function must be copyable, so the clone is held by a shared pointer.
  if (!event.isPointerEvent())
    return [receiver, kept = std::shared_ptr<QEvent>(event.clone())] {
      QCoreApplication::sendEvent(receiver, kept.get());
    };
  const auto& mouse = static_cast<const QMouseEvent&>(event);
  return [receiver, type = mouse.type(), inside = mouse.position(), inWindow = mouse.scenePosition(),
          onScreen = mouse.globalPosition(), button = mouse.button(), buttons = mouse.buttons(),
          modifiers = mouse.modifiers()] {
    QMouseEvent kept(type, inside, inWindow, onScreen, button, buttons, modifiers);
    QCoreApplication::sendEvent(receiver, &kept);
  };
}
}  // namespace

ModalLoop::ModalLoop(QWidget* widget, bool blocks)
    : mWidget(widget), mBlocks(blocks), mLoop(std::make_unique<QEventLoop>()) {
  running.push_back(this);
  if (widget->isWindow() && widget->isVisible()) Opened(widget);  // what was opened since it appeared is older now
}

ModalLoop::~ModalLoop() {
  std::erase(running, this);
}

void ModalLoop::Run() {
  // A quit() before exec() is lost: with a widget that is hidden already, the loop would wait for
  // an end that has passed.
  if (!mWidget || mWidget->isHidden()) return;
  // The level that is current inside exec(). Keep compares with it to tell this loop from one
  // nested in it.
  mLevel = QThread::currentThread()->loopLevel() + 1;
  mLoop->exec();
  for (auto& [receiver, deliver] : std::exchange(mKept, {})) {
    // Queued, so the event arrives only when Run has returned and control is back in an event
    // loop. Qt drops the call if the receiver is destroyed before that.
    if (receiver) QMetaObject::invokeMethod(receiver, std::move(deliver), Qt::QueuedConnection);
  }
}

void ModalLoop::EndFor(const QWidget* widget) {
  for (ModalLoop* loop : running) {
    if (loop->mWidget != widget) continue;
    loop->mEnding = true;
    loop->mLoop->quit();
  }
}

// What runs in a loop of its own, as a menu does, can't wait for the one below it.
bool ModalLoop::Keep(QObject* receiver, const QEvent* event) {
  static constexpr QEvent::Type types[] = {QEvent::KeyPress, QEvent::KeyRelease, QEvent::MouseButtonPress,
                                           QEvent::MouseButtonRelease, QEvent::MouseButtonDblClick};
  if (running.empty() || !receiver->isWindowType() || std::ranges::find(types, event->type()) == std::end(types))
    return false;
  ModalLoop& newest = *running.back();
  if (!newest.mEnding || newest.mLevel != QThread::currentThread()->loopLevel()) return false;
  newest.mKept.emplace_back(receiver, Delivery(receiver, *event));
  return true;
}

void ModalLoop::EndAll() {
  // quit() only marks a loop. Its ModalLoop stays in the list until its own exec() has returned,
  // so the list can be walked here.
  for (ModalLoop* loop : running) {
    if (auto* dialog = qobject_cast<QDialog*>(loop->mWidget.data())) dialog->reject();
    loop->mLoop->quit();
  }
}

void ModalLoop::Opened(QWidget* widget) {
  static qulonglong count = 0;
  widget->setProperty(OpenedProperty, ++count);
}

bool ModalLoop::IsBlocked(const QWidget* target) {
  const QWidget* window = target->window();
  // With windows 1 and 3 and a blocking dialog numbered 2, window 1 is blocked and window 3 is
  // not.
  return std::any_of(running.begin(), running.end(), [&](const ModalLoop* loop) {
    return loop->mBlocks && loop->mWidget && loop->mWidget->isVisible() && loop->mWidget != window &&
           Order(window) < Order(loop->mWidget);
  });
}

QWidget* ModalLoop::Blocking() {
  for (auto loop = running.rbegin(); loop != running.rend(); ++loop) {
    if ((*loop)->mBlocks && (*loop)->mWidget && (*loop)->mWidget->isVisible()) return (*loop)->mWidget;
  }
  return nullptr;
}

QWidget* ModalLoop::Waiting() {
  return running.empty() || !running.back()->mWidget || !running.back()->mWidget->isVisible()
             ? nullptr
             : running.back()->mWidget.data();
}

int RunDialog(QDialog& dialog, Window* parent) {
  dialog.setModal(false);
  dialog.setWindowModality(Qt::NonModal);
  // Creates the native window; without it windowHandle() below would be null.
  dialog.winId();
  if (!parent) parent = Application::Instance().FrontWindow().Get();
  QWidget* above = qobject_cast<QDialog*>(ModalLoop::Blocking());  // a question of a dialog
  if (!above && parent) above = parent->Widget()->window();
  if (above) dialog.windowHandle()->setTransientParent(above->windowHandle());
  ModalLoop loop(&dialog, true);
  QObject::connect(&dialog, &QDialog::finished, &dialog, [&dialog] { ModalLoop::EndFor(&dialog); });
  dialog.show();
  dialog.activateWindow();
  loop.Run();
  if (above && above->isVisible()) above->activateWindow();
  return dialog.result();
}
