#include "framework/ApplicationGate.h"

#include <QDialog>

#include "framework/ModalLoop.h"
#include "framework/Window.h"

namespace {

bool IsInput(QEvent::Type type) {
  switch (type) {
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonRelease:
    case QEvent::MouseButtonDblClick:
    case QEvent::MouseMove:
    case QEvent::Wheel:
    case QEvent::KeyPress:
    case QEvent::KeyRelease:
    case QEvent::ShortcutOverride:
    case QEvent::Shortcut:
    case QEvent::ContextMenu:
    case QEvent::Enter:
    case QEvent::HoverEnter:
    case QEvent::HoverMove:
    case QEvent::ToolTip:
    case QEvent::DragEnter:
    case QEvent::Drop:
    case QEvent::TouchBegin:
    case QEvent::InputMethod:
    case QEvent::Close:
      return true;
    default:
      return false;
  }
}

}  // namespace

// The desktop ends the program, as when the user logs out.
bool Application::Gate::event(QEvent* event) {
  if (event->type() != QEvent::Quit) return QApplication::event(event);
  Application::Instance().Later([] { Application::Instance().Quit(); });
  return true;
}

bool Application::Gate::notify(QObject* receiver, QEvent* event) {
  if (event->type() == QEvent::Paint) {
    ++Painting;
    const bool result = QApplication::notify(receiver, event);
    --Painting;
    return result;
  }
  // A repeating or waiting timer comes round again.
  if (PaintsOnly && event->type() == QEvent::Timer) return true;
  if (!receiver->isWidgetType())
    return (!PaintsOnly && ModalLoop::Keep(receiver, event)) || QApplication::notify(receiver, event);

  auto* widget = static_cast<QWidget*>(receiver);
  const QEvent::Type type = event->type();
  if (type == QEvent::Show && widget->isWindow() && !event->spontaneous()) ModalLoop::Opened(widget);
  if (PaintsOnly && type == QEvent::Close) {
    event->ignore();
    Application::Instance().Later([closed = QPointer(widget)] {
      if (closed) closed->close();
    });
    return true;
  }
  if (IsInput(type)) {
    const bool isBlocked = ModalLoop::IsBlocked(widget);
    if (PaintsOnly || isBlocked || (type != QEvent::Close && HasGone(widget))) {
      event->setAccepted(type != QEvent::Close);
      if (isBlocked && (type == QEvent::MouseButtonPress || type == QEvent::KeyPress || type == QEvent::Close))
        ActivateBlocking(true);
      return true;
    }
  }
  // By itself Qt keeps a press from the disabled widget, but not from the filters through which controls see it.
  if ((type == QEvent::MouseButtonPress || type == QEvent::MouseButtonDblClick) && !widget->isEnabled()) return true;
  // The window manager lets the user activate it all the same.
  if (type == QEvent::WindowActivate && widget->isWindow() && ModalLoop::IsBlocked(widget)) ActivateBlocking(false);
  // The close box belongs to the desktop, which tells of no press on it.
  if (type == QEvent::KeyPress || type == QEvent::MouseButtonPress || type == QEvent::MouseButtonDblClick ||
      (type == QEvent::Close && event->spontaneous()))
    ++Inputs;
  // In a dialog of Qt, keys belong to the dialog: the front window is the one behind it.
  if (type == QEvent::KeyPress && !activePopupWidget() && !qobject_cast<QDialog*>(widget->window()) &&
      Application::Instance().PressShortcut(*static_cast<QKeyEvent*>(event))) {
    event->accept();
    return true;
  }
  if (type == QEvent::MouseButtonDblClick && widget != mLastPressed) {
    // The first press went to something else that has made room since: this is a first press here.
    const auto* mouse = static_cast<QMouseEvent*>(event);
    QMouseEvent press(QEvent::MouseButtonPress, mouse->position(), mouse->scenePosition(), mouse->globalPosition(),
                      mouse->button(), mouse->buttons(), mouse->modifiers(), mouse->pointingDevice());
    mLastPressed = widget;
    return QApplication::notify(widget, &press);
  }
  if (type == QEvent::MouseButtonPress) mLastPressed = widget;
  return QApplication::notify(receiver, event);
}

void Application::Gate::ActivateBlocking(bool restore) {
  QWidget* window = ModalLoop::Blocking();
  if (!window || (window->isMinimized() && !restore)) return;
  if (window->isMinimized()) window->setWindowState(window->windowState() & ~Qt::WindowMinimized);
  window->raise();
  window->activateWindow();
}

// What the user did while the program was busy closing it comes afterwards: a second Return would save once more.
bool Application::Gate::HasGone(const QWidget* widget) {
  Control* control = Control::Of(widget);
  Window* top = control ? control->TopWindow() : nullptr;
  if (!top) top = dynamic_cast<Window*>(control);
  return top && !top->mIsPanel && !top->IsShown();
}
