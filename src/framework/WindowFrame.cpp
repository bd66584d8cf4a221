#include "framework/WindowFrame.h"

#include <QScreen>
#include <QWindow>

#include "framework/Application.h"
#include "framework/Keys.h"
#include "framework/ModalLoop.h"

namespace {
int ToInt(int64_t value) {
  return static_cast<int>(value);
}
}  // namespace

void Window::SetTitle(const QString& title) {
  title_ = title;
  Widget()->setWindowTitle(title);
}

int64_t Window::Left() const {
  return place_.Left;
}
int64_t Window::Top() const {
  return place_.Top;
}
int64_t Window::Width() const {
  return place_.Width;
}
int64_t Window::Height() const {
  return place_.Height;
}

// An inline host is never limited: it shrinks to a pixel while its row is scrolled away.
Place Window::Limited(Place bounds) const {
  if (frame_ == InlineFrame) return bounds;
  bounds.Width = std::clamp(bounds.Width, std::max<int64_t>(limits_.Left, 1), limits_.Width);
  bounds.Height = std::clamp(bounds.Height, std::max<int64_t>(limits_.Top, 1), limits_.Height);
  return bounds;
}

void Window::SetBounds(const Place& bounds) {
  const Place old = std::exchange(place_, Limited(bounds));
  if (old.Left != place_.Left || old.Top != place_.Top) placed_ = true;
  ApplyBounds();
  if (old.Width != place_.Width || old.Height != place_.Height) AdjustControls();
  FrameMoved(false);
}

bool Window::HasScreenAt(int64_t left, int64_t top) const {
  constexpr int titleHeight = 16, handle = 50;  // as much of it as the mouse needs
  const QRect title(ToInt(left), ToInt(top) - BarHeight() - titleHeight, ToInt(place_.Width), titleHeight);
  const auto screens = QGuiApplication::screens();
  return std::any_of(screens.begin(), screens.end(), [&](const QScreen* screen) {
    const QRect seen = title & screen->geometry();
    return seen.width() >= handle && seen.height() == titleHeight;
  });
}

int Window::BarHeight() const {
  return bar_ && !bar_->isHidden() ? bar_->sizeHint().height() : 0;
}

void Window::ApplyBounds() {
  QWidget* frame = Widget();
  ApplyLimits();
  const QSize size(ToInt(place_.Width), ToInt(place_.Height) + BarHeight());
  const QPoint corner(ToInt(place_.Left), ToInt(place_.Top) - BarHeight());
  if (!frame->isWindow()) {
    frame->setGeometry(QRect(frame->parentWidget()->mapFromGlobal(corner), size));
  } else if (placed_) {
    frame->setGeometry(QRect(corner, size));
  } else {
    frame->resize(size);
  }
  LayOutFrame();
}

void Window::ApplyLimits() {
  if (frame_ == InlineFrame) return;
  if (resizeable_) {
    Widget()->setMinimumSize(ToInt(limits_.Left), ToInt(limits_.Top) + BarHeight());
    Widget()->setMaximumSize(ToInt(limits_.Width), ToInt(limits_.Height) + BarHeight());
  } else {
    Widget()->setFixedSize(ToInt(place_.Width), ToInt(place_.Height) + BarHeight());
  }
}

void Window::LayOutFrame() {
  const int bar = BarHeight();
  const QSize size = Widget()->size();
  if (bar_) bar_->setGeometry(0, 0, size.width(), bar);
  content_->setGeometry(0, bar, size.width(), std::max(size.height() - bar, 0));
}

void Window::SetMinimumSize(int64_t width, int64_t height) {
  limits_.Left = width;
  limits_.Top = height;
  SetBounds(place_);
}

void Window::SetMaximumSize(int64_t width, int64_t height) {
  limits_.Width = width;
  limits_.Height = height;
  SetBounds(place_);
}

void Window::SetResizeable(bool resizeable) {
  resizeable_ = resizeable;
  ApplyLimits();
}

void Window::SetCloseButton(bool has) {
  closeButton_ = has;
}
void Window::SetMinimizeButton(bool has) {
  minimizeButton_ = has;
}
void Window::SetMaximizeButton(bool has) {
  maximizeButton_ = has;
}

void Window::ApplyFlags(bool hasParent) {
  // Only dialogs are kept above their parent.
  Qt::WindowFlags flags = hasParent ? Qt::Dialog : Qt::Window;
  flags |= Qt::CustomizeWindowHint | Qt::WindowTitleHint | Qt::WindowSystemMenuHint;
  if (closeButton_) flags |= Qt::WindowCloseButtonHint;
  // Those of fixed size are dialogs.
  if (minimizeButton_ && resizeable_) flags |= Qt::WindowMinimizeButtonHint;
  if (maximizeButton_ && resizeable_) flags |= Qt::WindowMaximizeButtonHint;
  if (Widget()->windowFlags() != flags) Widget()->setWindowFlags(flags);
}

void Window::SetMenuBar(const Ref<MenuBar>& bar) {
  menuBar_ = bar;
  SetMenuBarVisible(static_cast<bool>(bar));
}

void Window::SetMenuBarVisible(bool visible) {
  menuBarVisible_ = visible;
  ApplyMenuBar();
}

Ref<MenuBar> Window::ShownMenuBar() const {
  if (!menuBarVisible_ || frame_ == InlineFrame) return {};
  return menuBar_ ? menuBar_ : Application::Instance().MainMenu;
}

void Window::ApplyMenuBar() {
  const Ref<MenuBar> bar = ShownMenuBar();
  if (bar && !bar_) bar_ = new QMenuBar(Widget());
  if (!bar_) return;
  if (bar) bar->Synchronize(bar_);
  bar_->setVisible(static_cast<bool>(bar));
  ApplyBounds();
}

void Window::PlaceBeforeShow() {
  auto parent = std::dynamic_pointer_cast<Window>(attachedTo_.lock());
  if (frame_ == InlineFrame) {
    Widget()->setAutoFillBackground(true);
    if (!parent) parent = Application::Instance().FrontWindow().Shared();
    if (!parent) return;
    AttachTo(*parent);
    Widget()->setParent(parent->content_);
    ApplyBounds();
    return;
  }
  const QWidget* above = parent && parent->IsShown() ? parent->Widget()->window() : nullptr;
  ApplyFlags(above);
  ApplyMenuBar();
  if (!placed_ && placement_ != DefaultPlacement) {
    const QScreen* screen = QGuiApplication::primaryScreen();
    if (placement_ == CentredOnParent) {
      if (!parent) parent = Application::Instance().FrontWindow().Shared();
      if (parent && parent.get() != this && parent->Widget()) screen = parent->Widget()->screen();
    }
    const QRect room = screen->availableGeometry();
    place_.Left = room.left() + std::max<int64_t>((room.width() - place_.Width) / 2, 0);
    place_.Top = room.top() + std::max<int64_t>((room.height() - place_.Height) / 2, 0);
    placed_ = true;
  }
  ApplyBounds();
  Widget()->winId();  // makes the native window, at its place, so that its parent can be set
  Widget()->windowHandle()->setTransientParent(above ? above->windowHandle() : nullptr);
}

void Window::FrameMoved(bool byUser) {
  if (byUser) resizedByUser_ = true;
  if (reportPending_ || !activated_) return;
  reportPending_ = true;
  Application::Instance().Later([this, weak = weak_from_this()] {
    if (auto alive = weak.lock()) ReportGeometry();
  });
}

void Window::ReportGeometry() {
  reportPending_ = false;
  if (closed_ || !visible_ || growing_) return;
  const bool byUser = std::exchange(resizedByUser_, false);
  const Place old = std::exchange(reported_, place_);
  if (old.Left != place_.Left || old.Top != place_.Top) Event_Moved();
  if (old.Width != place_.Width || old.Height != place_.Height) {
    if (byUser) Event_Resizing();
    Event_Resized();
  }
}

void Window::Maximize() {
  if (IsMaximized()) return;
  if (visible_) {
    // The window manager answers later: until then the size is the old one and worth no report.
    growing_ = true;
    QTimer::singleShot(500, Context(), [this] {
      if (std::exchange(growing_, false)) FrameMoved(false);
    });
  }
  Widget()->setWindowState((Widget()->windowState() & ~Qt::WindowMinimized) | Qt::WindowMaximized);
  StateChanged();
}

void Window::Restore() {
  Widget()->setWindowState(Qt::WindowNoState);
  StateChanged();
}

bool Window::IsMaximized() const {
  return size_ == Size::Maximized;
}
bool Window::IsMinimized() const {
  return size_ == Size::Minimized;
}
bool Window::FullScreen() const {
  return Widget()->isFullScreen();
}

void Window::StateChanged() {
  const Qt::WindowStates state = Widget()->windowState();
  const Size now = state & Qt::WindowMinimized   ? Size::Minimized
                   : state & Qt::WindowMaximized ? Size::Maximized
                                                 : Size::Normal;
  const Size old = std::exchange(size_, now);
  if (now == old) return;
  if (now == Size::Minimized) {
    Event_Minimize();
    return;
  }
  if (old == Size::Minimized || now == Size::Normal) Event_Restore();
  if (now == Size::Maximized) Event_Maximize();
}

bool Window::FrameEvent(QEvent* event) {
  switch (event->type()) {
    case QEvent::Resize:
    case QEvent::Move: {
      QWidget* frame = Widget();
      if (!frame->isWindow() || !frame->isVisible() || IsMinimized()) return false;
      LayOutFrame();
      const Place old = place_;
      const QPoint corner = frame->geometry().topLeft();
      place_ = {corner.x(), corner.y() + BarHeight(), content_->width(), content_->height()};
      if (place_ == old) return false;
      if (event->type() == QEvent::Resize) growing_ = false;
      if (old.Width != place_.Width || old.Height != place_.Height) AdjustControls();
      FrameMoved(event->spontaneous());
      return false;
    }
    case QEvent::WindowStateChange:
      StateChanged();
      return false;
    case QEvent::WindowActivate:
      if (frame_ == InlineFrame || !visible_) return false;
      if (!ModalLoop::IsBlocked(Widget())) Application::Instance().BringToFront(this);
      if (!std::exchange(activated_, true)) reported_ = place_;
      Event_Activate();
      return false;
    case QEvent::WindowDeactivate:
      if (frame_ != InlineFrame && activated_ && !closed_) Event_Deactivate();
      return false;
    case QEvent::Close:
      // What is thrown must not reach Qt, which would then close the widget by itself.
      event->ignore();
      if (closeButton_) Guarded([this] { Close(); });
      return true;
    default:
      return false;
  }
}

bool Window::QtEvent(QObject* target, QEvent* event) {
  if (!isPanel_ && target == Widget()) {
    if (event->type() == QEvent::KeyPress) {
      const auto* key = static_cast<QKeyEvent*>(event);
      const QString text = KeyText(*key);
      if (!text.isEmpty() && (Event_KeyDown(text) || (!key->isAutoRepeat() && PressButtonFor(text)))) return true;
      return frame_ == InlineFrame;  // what is typed into the host is not for the window below
    }
    if (FrameEvent(event)) return true;
  }
  return Control::QtEvent(target, event);
}
