#include "framework/Control.h"

#include "framework/Application.h"
#include "framework/Keys.h"
#include "framework/Theme.h"
#include "framework/Window.h"

// Stands between Qt and the control. What it lets through goes on to the widget.
class Control::Filter : public QObject {
 public:
  explicit Filter(Control* control) : control_(control) {}
  bool eventFilter(QObject* target, QEvent* event) override {
    return control_->Guarded([&] { return control_->QtEvent(target, event); });
  }

 private:
  Control* control_;
};

namespace {
std::unordered_map<const QWidget*, Control*> controls;
}  // namespace

Control::Control(QWidget* widget) : widget_(widget), filter_(std::make_unique<Filter>(this)), key_(widget) {
  controls[widget] = this;
  widget->setAttribute(Qt::WA_NoMousePropagation);
  widget->setMouseTracking(true);
  widget->installEventFilter(filter_.get());
  ApplyFont();
}

Control::~Control() {
  controls.erase(key_);
  if (widget_ && !widget_->parentWidget()) {
    widget_->hide();
    widget_->deleteLater();  // its own events may still be on the stack
  }
}

Control* Control::Of(const QWidget* widget) {
  for (; widget; widget = widget->parentWidget()) {
    if (const auto control = controls.find(widget); control != controls.end()) return control->second;
  }
  return nullptr;
}

void Control::Watch(QWidget* part) {
  part->installEventFilter(filter_.get());
}

QObject* Control::Context() const {
  return filter_.get();
}

QWidget* Control::ChildWidget(int64_t) const {
  return widget_;
}

std::pair<std::shared_ptr<Object>, std::shared_ptr<Object>> Control::Hold() {
  Window* top = TopWindow();
  return {weak_from_this().lock(), top ? top->weak_from_this().lock() : nullptr};
}

void Control::ReportException() {
  Application::Instance().HandleException();
}

Window* Control::TopWindow() const {
  Window* window = owner_;
  while (window && window->owner_) window = window->owner_;
  return window;
}

Place Control::Surroundings() const {
  if (parent_) return parent_->place_;
  if (owner_) return {0, 0, owner_->Width(), owner_->Height()};
  return {};
}

void Control::SetBounds(const Place& bounds) {
  if (bounds == place_) return;
  place_ = bounds;
  KeepDistances();
  ShowPlace();
}

void Control::SetLocks(Lock locks) {
  locks_ = locks;
  KeepDistances();
}

void Control::KeepDistances() {
  const Place around = Surroundings();
  fromLeft_ = place_.Left - around.Left;
  fromTop_ = place_.Top - around.Top;
  fromRight_ = around.Left + around.Width - (place_.Left + place_.Width);
  fromBottom_ = around.Top + around.Height - (place_.Top + place_.Height);
}

void Control::Adjust() {
  const Place around = Surroundings();
  const auto along = [](bool nearLock, bool farLock, int64_t start, int64_t size, int64_t fromNear, int64_t fromFar,
                        int64_t& position, int64_t& length) {
    const int64_t end = start + size - fromFar;
    if (nearLock && farLock) {
      position = start + fromNear;
      length = end - position;
    } else {
      position = farLock ? end - length : start + fromNear;
    }
  };
  Place place = place_;
  along(Has(locks_, Lock::Left), Has(locks_, Lock::Right), around.Left, around.Width, fromLeft_, fromRight_, place.Left,
        place.Width);
  along(Has(locks_, Lock::Top), Has(locks_, Lock::Bottom), around.Top, around.Height, fromTop_, fromBottom_, place.Top,
        place.Height);
  // The page may have moved under a control that stays where it is.
  if (place == place_) return PlaceWidget();
  place_ = place;
  ShowPlace();
}

void Control::PlaceWidget() {
  if (!widget_ || !owner_ || !widget_->parentWidget()) return;
  const QWidget* content = owner_->ChildWidget(0);
  const QPoint origin = widget_->parentWidget()->mapTo(content, QPoint(0, 0));
  widget_->setGeometry(static_cast<int>(place_.Left) - origin.x(), static_cast<int>(place_.Top) - origin.y(),
                       static_cast<int>(std::max<int64_t>(place_.Width, 0)),
                       static_cast<int>(std::max<int64_t>(place_.Height, 0)));
}

void Control::ShowPlace() {
  PlaceWidget();
  PlaceChanged();
  for (Control* child : children_) child->Adjust();
}

void Control::SetVisible(bool visible) {
  visible_ = visible;
  if (widget_) widget_->setVisible(visible);
}

void Control::SetEnabled(bool enabled) {
  enabled_ = enabled;
  if (widget_) widget_->setEnabled(enabled);
}

bool Control::CanTakeFocus() const {
  const QWidget* widget = FocusWidget();
  const Window* top = TopWindow();
  if (!widget || !top || widget->focusPolicy() == Qt::NoFocus || !widget->isEnabled()) return false;
  // What lies outside the content can't be seen either. An inline host scrolls sideways to what takes the focus.
  const QWidget* content = top->ChildWidget(0);
  if (!widget_->isVisibleTo(content)) return false;
  const int beside = top->Frame() == Window::InlineFrame ? 32000 : 0;
  QRect seen = widget_->rect();
  for (const QWidget* part = widget_; part != content && part->parentWidget(); part = part->parentWidget()) {
    seen = seen.translated(part->pos()) & part->parentWidget()->rect().adjusted(-beside, 0, beside, 0);
  }
  return !seen.isEmpty();
}

void Control::SetFocus() {
  Window* top = TopWindow();
  if (!top) return;
  if (!top->IsShown()) {
    top->focusWish_ = this;
  } else if (CanTakeFocus()) {
    top->GiveFocus(this, Qt::OtherFocusReason);
  }
}

bool Control::HasFocus() const {
  const Window* top = TopWindow();
  return top && top->FocusControl() == this;
}

void Control::SetTextFont(const QString& font) {
  textFont_ = font;
  ApplyFont();
}

void Control::SetTextSize(int64_t size) {
  textSize_ = size;
  ApplyFont();
}

void Control::SetBold(bool bold) {
  bold_ = bold;
  ApplyFont();
}

void Control::SetItalic(bool italic) {
  italic_ = italic;
  ApplyFont();
}

void Control::SetUnderline(bool underline) {
  underline_ = underline;
  ApplyFont();
}

void Control::ApplyFont() {
  if (!widget_) return;
  QFont font = ThemeFont(textFont_, textSize_);
  font.setBold(bold_);
  font.setItalic(italic_);
  font.setUnderline(underline_);
  widget_->setFont(font);
  FontChanged();
}

void Control::SetHelpTag(const QString& text) {
  // Qt shows what looks like mark-up as mark-up.
  widget_->setToolTip(Qt::mightBeRichText(text)
                          ? QStringLiteral("<span>%1</span>")
                                .arg(text.toHtmlEscaped().replace(QLatin1Char('\n'), QLatin1String("<br>")))
                          : text);
}

void Control::SetMouseCursor(Qt::CursorShape shape) {
  widget_->setCursor(shape);
}

void Control::Refresh() {
  if (widget_) widget_->repaint();
}

void Control::AddMenuHandler(const QString& itemName, MenuHandler handler) {
  menuHandlers_.emplace_back(itemName, std::move(handler));
}

bool Control::IsNewInput() {
  const uint64_t input = Application::Instance().InputCount();
  if (seenInput_ == input) return false;
  seenInput_ = input;
  return true;
}

bool Control::QtEvent(QObject* target, QEvent* event) {
  const auto position = [&] {
    const QPoint point = static_cast<QMouseEvent*>(event)->position().toPoint();
    return target == widget_ ? point : static_cast<QWidget*>(target)->mapTo(widget_, point);
  };
  switch (event->type()) {
    case QEvent::KeyPress: {
      if (!IsNewInput()) return false;
      const QString key = KeyText(*static_cast<QKeyEvent*>(event));
      return !key.isEmpty() && Event_KeyDown(key);
    }
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonDblClick: {
      if (!IsNewInput()) return false;
      const QPoint at = position();
      pressed_ = Event_MouseDown(at.x(), at.y());
      return pressed_;
    }
    case QEvent::MouseButtonRelease: {
      if (!pressed_) return false;
      pressed_ = false;
      const QPoint at = position();
      Event_MouseUp(at.x(), at.y());
      return true;
    }
    case QEvent::MouseMove: {
      const QPoint at = position();
      Event_MouseMove(at.x(), at.y());
      return pressed_;
    }
    case QEvent::Leave:
      if (target == widget_) Event_MouseExit();
      return false;
    default:
      return false;
  }
}
