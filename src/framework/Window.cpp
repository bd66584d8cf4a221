#include "framework/Window.h"

#include "framework/Application.h"
#include "framework/ContainerControl.h"
#include "framework/ModalLoop.h"
#include "framework/WindowFrame.h"

Window::Window() : Control(new FrameWidget), isPanel_(false) {
  static_cast<FrameWidget*>(Widget())->Owner = this;
  content_ = new QWidget(Widget());
  visible_ = false;
}

Window::Window(QWidget* widget) : Control(widget), isPanel_(true), content_(widget) {}

Window::~Window() {
  if (isPanel_) return;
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
  if (opened_) return;
  opened_ = true;
  for (size_t i = 0; i < controls_.size(); ++i) {
    const std::shared_ptr<Control> control = controls_[i];
    if (auto* panel = dynamic_cast<Window*>(control.get())) {
      panel->OpenControls();
    } else {
      control->Event_Open();
    }
  }
  BaseOpen();
  Event_Open();
  Open();
}

void Window::Insert(const std::shared_ptr<Control>& control, const Place& place, Lock locks, On on) {
  control->owner_ = this;
  control->parent_ = on.Parent;
  controls_.push_back(control);
  if (on.Parent) on.Parent->children_.push_back(control.get());
  control->widget_->setParent(on.Parent ? on.Parent->ChildWidget(on.Page) : ChildWidget(0));
  control->widget_->setVisible(control->visible_);
  control->locks_ = locks;
  control->SetBounds(place);
  control->KeepDistances();
  control->ShowPlace();
}

void Window::AdjustControls() {
  for (const auto& control : controls_) {
    if (!control->parent_) control->Adjust();
  }
}

QWidget* Window::ChildWidget(int64_t) const {
  return content_;
}

Control* Window::ControlAt(int64_t index) const {
  if (index < 0 || index >= ControlCount()) throw OutOfBoundsException();
  return controls_[static_cast<size_t>(index)].get();
}

void Window::SetBackColor(const QColor& color) {
  QPalette palette = content_->palette();
  palette.setColor(QPalette::Window, color);
  content_->setPalette(palette);
  content_->setAutoFillBackground(true);
}

bool Window::Visible() const {
  return visible_;
}

void Window::SetVisible(bool visible) {
  visible ? Show() : Hide();
}

bool Window::IsShown() const {
  return visible_ && !closed_;
}

void Window::AttachTo(Window& parent) {
  attachedTo_ = parent.weak_from_this();
}

void Window::Show() {
  Present();
}

void Window::ShowWithin(const Ref<Window>& parent) {
  AttachTo(*parent);
  Show();
}

void Window::ShowModalWithin(const Ref<Window>& parent) {
  AttachTo(*parent);
  ShowModal();
}

void Window::ShowModal() {
  if (closed_) return;
  auto alive = Hold();
  const bool isInline = frame_ == InlineFrame;
  if (!isInline && attachedTo_.expired()) {
    if (Ref<Window> front = Application::Instance().FrontWindow(); front && front != this) AttachTo(*front);
  }
  ModalLoop loop(Widget(), !isInline);
  Present();
  loop.Run();
}

void Window::Present() {
  if (closed_) return;
  Application& application = Application::Instance();
  application.Keep(this);
  const bool appears = !visible_, first = !everShown_;
  if (appears) {
    PlaceBeforeShow();
    visible_ = everShown_ = true;
    Widget()->show();
  } else if (IsMinimized()) {
    Widget()->setWindowState(Widget()->windowState() & ~Qt::WindowMinimized);
  }
  if (!appears || frame_ == InlineFrame) Widget()->raise();
  if (frame_ != InlineFrame) {
    Widget()->activateWindow();
    application.BringToFront(this);
  }
  if (!first) return;
  for (const auto& call : std::exchange(whenShown_, {})) call();
  // The window is up: a failing handler must not keep the caller from waiting for it.
  Guarded([this] { FocusFirst(); });
  if (frame_ == InlineFrame) {
    activated_ = true;
    Guarded([this] { Event_Activate(); });
  }
}

void Window::Hide() {
  if (visible_) Disappear();
}

void Window::Disappear() {
  visible_ = false;
  if (frame_ == InlineFrame) ReturnFocus();
  Widget()->hide();
  Application::Instance().LeaveFront(this);
  // The window below may end before this one.
  if (frame_ == InlineFrame) Widget()->setParent(nullptr);
  ModalLoop::EndFor(Widget());
}

void Window::Close() {
  if (closed_ || closing_) return;
  auto alive = Hold();
  closing_ = true;
  bool stays = true;
  try {
    stays = Event_CancelClose(false);
  } catch (...) {
    closing_ = false;
    throw;
  }
  closing_ = false;
  if (!stays && !closed_) FinishClose();
}

void Window::FinishClose() {
  auto alive = Hold();
  closing_ = true;
  std::exception_ptr error;
  try {
    Event_Close();
  } catch (...) {
    error = std::current_exception();
  }
  closing_ = false;
  if (!std::exchange(staysOpen_, false)) {
    closed_ = true;
    Application& application = Application::Instance();
    for (const Ref<Window>& window : application.Windows()) {
      if (window->frame_ == InlineFrame && window->visible_ && window->attachedTo_.lock().get() == this) {
        window->Close();
      }
    }
    Disappear();
    application.Remove(this);
  }
  if (error) std::rethrow_exception(error);
}

bool Window::Event_CancelClose(bool) {
  return false;
}

int64_t Window::MouseX() const {
  return content_->mapFromGlobal(QCursor::pos()).x();
}

int64_t Window::MouseY() const {
  return content_->mapFromGlobal(QCursor::pos()).y();
}
