/*
 * Carries a window through its life: Made builds it and opens its controls, Present shows it,
 * Close asks whether it may go, and FinishClose ends it. Panels are windows too, but live in a
 * widget they are given and are opened by the window that holds them. The flags mVisible,
 * mEverShown, mClosing and mClosed steer the steps; once mClosed is set, showing or closing does
 * nothing more.
 */
#include "framework/Window.h"

#include "framework/Application.h"
#include "framework/ContainerControl.h"
#include "framework/ModalLoop.h"
#include "framework/WindowFrame.h"

Window::Window() : Control(new FrameWidget), mIsPanel(false) {
  static_cast<FrameWidget*>(Widget())->Owner = this;
  mContent = new QWidget(Widget());
  mVisible = false;
}

Window::Window(QWidget* widget) : Control(widget), mIsPanel(true), mContent(widget) {}

Window::~Window() {
  // A panel's widget is no FrameWidget, so the cast below holds only for real windows.
  if (mIsPanel) return;
  static_cast<FrameWidget*>(Widget())->Owner = nullptr;
  Application::Instance().Remove(this);
}

void Window::Made() {
  Application::Instance().Enlist(this);
  Build();
  OpenControls();
}

void Window::Build() {
  Layout();
  CreateControls();
  Prepare();
}

void Window::OpenControls() {
  if (mOpened) return;
  mOpened = true;
  // An index and a copied pointer, because an open handler may insert controls and so move the
  // vector's storage. Controls added that way are opened too.
  for (size_t i = 0; i < mControls.size(); ++i) {
    const std::shared_ptr<Control> control = mControls[i];
    if (auto* panel = dynamic_cast<Window*>(control.get())) {
      panel->OpenControls();
    } else {
      control->Event_Open();
    }
  }
  // The window's own handlers come last and find its controls opened.
  BaseOpen();
  Event_Open();
  Open();
}

void Window::Insert(const std::shared_ptr<Control>& control, const Place& place, Lock locks, On on) {
  control->mOwner = this;
  control->mParent = on.Parent;
  mControls.push_back(control);
  if (on.Parent) on.Parent->mChildren.push_back(control.get());
  control->mWidget->setParent(on.Parent ? on.Parent->ChildWidget(on.Page) : ChildWidget(0));
  // Qt hides a widget when its parent changes, so visibility is set after setParent.
  control->mWidget->setVisible(control->mVisible);
  control->mLocks = locks;
  control->SetBounds(place);
  control->KeepDistances();
  control->ShowPlace();
}

void Window::AdjustControls() {
  for (const auto& control : mControls) {
    if (!control->mParent) control->Adjust();
  }
}

QWidget* Window::ChildWidget(int64_t) const {
  return mContent;
}

Control* Window::ControlAt(int64_t index) const {
  if (index < 0 || index >= ControlCount()) throw OutOfBoundsException();
  return mControls[static_cast<size_t>(index)].get();
}

void Window::SetBackColor(const QColor& color) {
  QPalette palette = mContent->palette();
  palette.setColor(QPalette::Window, color);
  mContent->setPalette(palette);
  // Without this a plain QWidget doesn't paint the palette's colour as its ground.
  mContent->setAutoFillBackground(true);
}

bool Window::Visible() const {
  return mVisible;
}

void Window::SetVisible(bool visible) {
  visible ? Show() : Hide();
}

bool Window::IsShown() const {
  return mVisible && !mClosed;
}

void Window::AttachTo(Window& parent) {
  // Held weakly: the attachment doesn't keep the parent alive, and ShowModal treats an ended
  // parent as none.
  mAttachedTo = parent.weak_from_this();
}

void Window::Show() {
  Present();
}

void Window::ShowModalWithin(const Ref<Window>& parent) {
  AttachTo(*parent);
  ShowModal();
}

void Window::ShowModal() {
  if (mClosed) return;
  // Keeps the window until the loop has returned, whatever its handlers let go of.
  auto alive = Hold();
  const bool isInline = mFrame == InlineFrame;
  if (!isInline && mAttachedTo.expired()) {
    if (Ref<Window> front = Application::Instance().FrontWindow(); front && front != this) AttachTo(*front);
  }
  // Made before Present, so that a handler run there which closes the window already has a loop to
  // end.
  ModalLoop loop(Widget(), !isInline);
  Present();
  loop.Run();
}

void Window::Present() {
  if (mClosed) return;
  Application& application = Application::Instance();
  application.Keep(this);
  // Both are read before the flags change below; first decides whether the waiting calls and the
  // first focus follow.
  const bool appears = !mVisible, first = !mEverShown;
  if (appears) {
    PlaceBeforeShow();
    mVisible = mEverShown = true;
    Widget()->show();
  } else if (IsMinimized()) {
    // Only the minimized flag is taken away, so a window that was maximized comes back maximized.
    Widget()->setWindowState(Widget()->windowState() & ~Qt::WindowMinimized);
  }
  if (!appears || mFrame == InlineFrame) Widget()->raise();
  if (mFrame != InlineFrame) {
    Widget()->activateWindow();
    application.BringToFront(this);
  }
  if (!first) return;
  // The list is emptied before the calls run, so one that adds to it doesn't disturb the loop.
  for (const auto& call : std::exchange(mWhenShown, {})) call();
  // The window is up: a failing handler must not keep the caller from waiting for it.
  Guarded([this] { FocusFirst(); });
  // An inline window skips activateWindow above, so its Activate is raised here by hand, at its
  // first showing only.
  if (mFrame == InlineFrame) {
    mActivated = true;
    Guarded([this] { Event_Activate(); });
  }
}

void Window::Hide() {
  if (mVisible) Disappear();
}

void Window::Disappear() {
  mVisible = false;
  if (mFrame == InlineFrame) ReturnFocus();
  Widget()->hide();
  Application::Instance().LeaveFront(this);
  // The window below may end before this one.
  if (mFrame == InlineFrame) Widget()->setParent(nullptr);
  ModalLoop::EndFor(Widget());
}

void Window::Close() {
  // mClosing stops a Close that comes from inside the window's own close handlers.
  if (mClosed || mClosing) return;
  auto alive = Hold();
  mClosing = true;
  bool stays = true;
  try {
    stays = Event_CancelClose(false);
  } catch (...) {
    // Without the reset, a handler that throws once would leave every later Close without effect.
    mClosing = false;
    throw;
  }
  mClosing = false;
  if (!stays && !mClosed) FinishClose();
}

void Window::FinishClose() {
  auto alive = Hold();
  mClosing = true;
  // An error in Event_Close doesn't stop the closing; it is kept and thrown again once the work is
  // done.
  std::exception_ptr error;
  try {
    Event_Close();
  } catch (...) {
    error = std::current_exception();
  }
  mClosing = false;
  // mStaysOpen counts for one attempt: reading it resets it, so the next close can go through.
  if (!std::exchange(mStaysOpen, false)) {
    mClosed = true;
    Application& application = Application::Instance();
    // Inline windows attached to this one are closed while its widget is still there.
    for (const Ref<Window>& window : application.Windows()) {
      if (window->mFrame == InlineFrame && window->mVisible && window->mAttachedTo.lock().get() == this) {
        window->Close();
      }
    }
    Disappear();
    application.Remove(this);
  }
  if (error) std::rethrow_exception(error);
}

bool Window::Event_CancelClose(bool) {
  // False means that the window doesn't stay, so closing goes on unless an override objects.
  return false;
}

int64_t Window::MouseX() const {
  // Measured from the content's left edge, so it is negative when the pointer is to the left of
  // it.
  return mContent->mapFromGlobal(QCursor::pos()).x();
}

int64_t Window::MouseY() const {
  return mContent->mapFromGlobal(QCursor::pos()).y();
}
