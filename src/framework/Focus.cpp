// Where the keyboard goes in a window: the control with the focus, the order of Tab, and the buttons that Return and
// Escape press.
#include "framework/Keys.h"
#include "framework/PushButton.h"
#include "framework/Window.h"

Control* Window::FocusControl() const {
  if (const Window* top = TopWindow()) return top->FocusControl();
  return IsShown() ? mFocus : nullptr;
}

void Window::GiveFocus(Control* control, Qt::FocusReason reason) {
  mMovesFocus = true;
  control->FocusWidget()->setFocus(reason);
  mMovesFocus = false;
  // Where code leads the user to a text, typing goes on behind it.
  auto* text = qobject_cast<QLineEdit*>(control->FocusWidget());
  if (text && control != mFocus && reason == Qt::OtherFocusReason && !text->hasSelectedText()) text->end(false);
  FocusMoved(control);
}

void Window::FocusMoved(Control* control) {
  if (control == mFocus || mClosed) return;
  auto alive = Hold();
  Control* old = std::exchange(mFocus, control);
  if (old) old->Event_LostFocus();
  if (control && mFocus == control) Event_FocusMoved(*control);
  if (control && mFocus == control) control->Event_GotFocus();  // the handler may have moved it on
}

void Window::FocusFirst() {
  Control* wish = std::exchange(mFocusWish, nullptr);
  if (wish && wish->CanTakeFocus()) return GiveFocus(wish, Qt::OtherFocusReason);
  std::vector<Control*> stops;
  CollectTabStops(nullptr, stops);
  if (stops.empty()) return Widget()->setFocus();  // or Qt would choose a control
  // As if Tab had gone there: what is typed replaces the text.
  if (auto* text = qobject_cast<QLineEdit*>(stops.front()->FocusWidget())) text->selectAll();
  GiveFocus(stops.front(), Qt::TabFocusReason);
}

// An inline host gives the keyboard back to what had it in the window below. That may be inactive just now, after a
// question, and goes on where its focus lies when it comes back.
void Window::ReturnFocus() {
  const auto below = std::dynamic_pointer_cast<Window>(mAttachedTo.lock());
  if (!Widget() || !below || below->mClosed) return;
  const QWidget* focused = below->Widget()->focusWidget();
  if (!focused || !Widget()->isAncestorOf(focused)) return;
  const Control* control = below->mFocus;
  // The window itself, if need be: Qt would choose any control.
  QWidget* next = control && control->CanTakeFocus() ? control->FocusWidget() : below->Widget();
  next->setFocus(Qt::OtherFocusReason);
}

bool Window::MoveFocus(bool next) {
  std::vector<Control*> stops;
  CollectTabStops(nullptr, stops);
  if (stops.empty()) return false;
  const auto current = std::find(stops.begin(), stops.end(), mFocus);
  const auto count = static_cast<int64_t>(stops.size());
  int64_t index = current == stops.end() ? (next ? -1 : count) : current - stops.begin();
  index = (index + (next ? 1 : count - 1)) % count;
  Control* control = stops[static_cast<size_t>(index)];
  GiveFocus(control, next ? Qt::TabFocusReason : Qt::BacktabFocusReason);
  return true;
}

// Positions count within the parent: a panel, page or group stands in the order as a whole.
void Window::CollectTabStops(const Control* parent, std::vector<Control*>& stops) const {
  std::vector<Control*> level;
  for (const auto& control : mControls) {
    if (control->mParent == parent) level.push_back(control.get());
  }
  std::stable_sort(level.begin(), level.end(),
                   [](const Control* a, const Control* b) { return a->mTabIndex < b->mTabIndex; });
  for (Control* control : level) {
    if (const auto* panel = dynamic_cast<const Window*>(control)) {
      panel->CollectTabStops(nullptr, stops);
    } else {
      const bool isStop = control->mTabStop && control->CanTakeFocus();
      // A text that can only be selected takes the focus by a click.
      if (isStop && control->FocusWidget()->focusPolicy() & Qt::TabFocus) stops.push_back(control);
      if (!control->mChildren.empty()) CollectTabStops(control, stops);
    }
  }
}

bool Window::PressButtonFor(const QString& key) {
  const bool isReturn = Key::IsReturn(key);
  if (!isReturn && key != Key::Escape) return false;
  if (auto* focused = dynamic_cast<PushButton*>(mFocus); isReturn && focused && focused->CanTakeFocus()) {
    focused->Push();
    return true;
  }
  // A button of the window itself goes before one of a panel.
  std::vector<const Window*> level = {this};
  while (!level.empty()) {
    std::vector<const Window*> panels;
    for (const Window* window : level) {
      for (const auto& control : window->mControls) {
        if (const auto* panel = dynamic_cast<const Window*>(control.get())) panels.push_back(panel);
        auto* button = dynamic_cast<PushButton*>(control.get());
        if (!button || !(isReturn ? button->Default() : button->Cancel())) continue;
        if (!button->Widget()->isVisibleTo(Widget()) || !button->Widget()->isEnabled()) continue;
        button->Push();
        return true;
      }
    }
    level = std::move(panels);
  }
  return false;
}
