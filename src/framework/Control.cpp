/*
 * Ties a Qt widget to a control with its own events, place and font. Qt's events reach the Filter
 * first, which calls QtEvent inside Guarded; from there the Event_ methods raise the owner's
 * handlers, and the result decides whether the widget still sees the event. SetBounds stores a
 * place and its distances to the surroundings; when those change, Adjust works out the new place
 * from the distances, and ShowPlace hands it to the widget and on to the children. A registry
 * leads from a widget back to its control.
 */
#include "framework/Control.h"

#include "framework/Application.h"
#include "framework/Keys.h"
#include "framework/Theme.h"
#include "framework/Window.h"

// Stands between Qt and the control. What it lets through goes on to the widget.
class Control::Filter : public QObject {
 public:
  explicit Filter(Control* control) : mControl(control) {}
  bool eventFilter(QObject* target, QEvent* event) override {
    // When something is thrown, Guarded returns false and the event goes on to the widget.
    return mControl->Guarded([&] { return mControl->QtEvent(target, event); });
  }

 private:
  Control* mControl;
};

namespace {
// Owns nothing. Each entry lasts from the control's constructor to its destructor.
std::unordered_map<const QWidget*, Control*> controls;
}  // namespace

Control::Control(QWidget* widget) : mWidget(widget), mFilter(std::make_unique<Filter>(this)), mKey(widget) {
  controls[widget] = this;
  // Otherwise an ignored mouse event would climb to the parent widget and reach that control's
  // handlers too.
  widget->setAttribute(Qt::WA_NoMousePropagation);
  // Without tracking, Qt reports moves only while a button is down.
  widget->setMouseTracking(true);
  widget->installEventFilter(mFilter.get());
  // In the constructor this reaches only the base FontChanged, so a subclass with inner widgets
  // doesn't hear of this first font.
  ApplyFont();
}

Control::~Control() {
  // mWidget is null by now if Qt has deleted the widget, so the entry is found by mKey.
  controls.erase(mKey);
  // A widget with a parent is left for that parent to delete.
  if (mWidget && !mWidget->parentWidget()) {
    mWidget->hide();
    mWidget->deleteLater();  // its own events may still be on the stack
  }
}

Control* Control::Of(const QWidget* widget) {
  for (; widget; widget = widget->parentWidget()) {
    if (const auto control = controls.find(widget); control != controls.end()) return control->second;
  }
  return nullptr;
}

void Control::Watch(QWidget* part) {
  part->installEventFilter(mFilter.get());
}

// The filter dies with the control, and Qt then cuts the connections made with it as context.
QObject* Control::Context() const {
  return mFilter.get();
}

QWidget* Control::ChildWidget(int64_t) const {
  return mWidget;
}

std::pair<std::shared_ptr<Object>, std::shared_ptr<Object>> Control::Hold() {
  Window* top = TopWindow();
  // The first is empty while no shared pointer owns the control, as in its constructor; the second
  // when it has no owner.
  return {weak_from_this().lock(), top ? top->weak_from_this().lock() : nullptr};
}

void Control::ReportException() {
  Application::Instance().HandleException();
}

Window* Control::TopWindow() const {
  Window* window = mOwner;
  while (window && window->mOwner) window = window->mOwner;
  return window;
}

Place Control::Surroundings() const {
  if (mParent) return mParent->mPlace;
  if (mOwner) return {0, 0, mOwner->Width(), mOwner->Height()};
  return {};
}

void Control::SetBounds(const Place& bounds) {
  if (bounds == mPlace) return;
  mPlace = bounds;
  KeepDistances();
  ShowPlace();
}

void Control::SetLocks(Lock locks) {
  mLocks = locks;
  KeepDistances();
}

// In a window 400 wide, a control at Left 300 with Width 80 has mFromRight 400 - 380 = 20.
void Control::KeepDistances() {
  const Place around = Surroundings();
  mFromLeft = mPlace.Left - around.Left;
  mFromTop = mPlace.Top - around.Top;
  mFromRight = around.Left + around.Width - (mPlace.Left + mPlace.Width);
  mFromBottom = around.Top + around.Height - (mPlace.Top + mPlace.Height);
}

// Say that window grows to 500. Locked to the right only, the control moves to 500 - 20 - 80 =
// 400; locked on both sides, it stays at 300 and becomes 180 wide; with neither lock it behaves as
// if locked to the left. The distances aren't renewed here, so shrinking and growing back restores
// the old place.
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
  Place place = mPlace;
  along(Has(mLocks, Lock::Left), Has(mLocks, Lock::Right), around.Left, around.Width, mFromLeft, mFromRight, place.Left,
        place.Width);
  along(Has(mLocks, Lock::Top), Has(mLocks, Lock::Bottom), around.Top, around.Height, mFromTop, mFromBottom, place.Top,
        place.Height);
  // The page may have moved under a control that stays where it is.
  if (place == mPlace) return PlaceWidget();
  mPlace = place;
  ShowPlace();
}

void Control::PlaceWidget() {
  if (!mWidget || !mOwner || !mWidget->parentWidget()) return;
  const QWidget* content = mOwner->ChildWidget(0);
  // Places count from the window's content, geometry from the parent widget. If that parent stands
  // at 10, 30 in the content, a place at 50, 60 becomes 40, 30. Sizes below 0 are cut to 0 for Qt
  // only; mPlace keeps them.
  const QPoint origin = mWidget->parentWidget()->mapTo(content, QPoint(0, 0));
  mWidget->setGeometry(static_cast<int>(mPlace.Left) - origin.x(), static_cast<int>(mPlace.Top) - origin.y(),
                       static_cast<int>(std::max<int64_t>(mPlace.Width, 0)),
                       static_cast<int>(std::max<int64_t>(mPlace.Height, 0)));
}

void Control::ShowPlace() {
  PlaceWidget();
  // Comes before the children, whose position on the screen depends on where the inner widgets now
  // stand.
  PlaceChanged();
  for (Control* child : mChildren) child->Adjust();
}

void Control::SetVisible(bool visible) {
  mVisible = visible;
  if (mWidget) mWidget->setVisible(visible);
}

void Control::SetEnabled(bool enabled) {
  mEnabled = enabled;
  if (mWidget) mWidget->setEnabled(enabled);
}

bool Control::CanTakeFocus() const {
  const QWidget* widget = FocusWidget();
  const Window* top = TopWindow();
  if (!widget || !top || widget->focusPolicy() == Qt::NoFocus || !widget->isEnabled()) return false;
  // What lies outside the content can't be seen either. An inline host scrolls sideways to what takes the focus.
  const QWidget* content = top->ChildWidget(0);
  // Asks relative to the content, so the answer doesn't depend on whether the window itself is
  // shown yet.
  if (!mWidget->isVisibleTo(content)) return false;
  const int beside = top->Frame() == Window::InlineFrame ? 32000 : 0;
  // The control's rectangle is carried from parent to parent and cut to each. At x 250 in a
  // content 200 wide nothing remains, so it can't take the focus; in an inline frame the widened
  // limits let it pass.
  QRect seen = mWidget->rect();
  for (const QWidget* part = mWidget; part != content && part->parentWidget(); part = part->parentWidget()) {
    seen = seen.translated(part->pos()) & part->parentWidget()->rect().adjusted(-beside, 0, beside, 0);
  }
  return !seen.isEmpty();
}

void Control::SetFocus() {
  Window* top = TopWindow();
  if (!top) return;
  if (!top->IsShown()) {
    // A later call replaces the wish, so the last one before showing counts.
    top->mFocusWish = this;
  } else if (CanTakeFocus()) {
    top->GiveFocus(this, Qt::OtherFocusReason);
  }
}

bool Control::HasFocus() const {
  const Window* top = TopWindow();
  return top && top->FocusControl() == this;
}

void Control::SetTextFont(const QString& font) {
  mTextFont = font;
  ApplyFont();
}

void Control::SetTextSize(int64_t size) {
  mTextSize = size;
  ApplyFont();
}

void Control::SetBold(bool bold) {
  mBold = bold;
  ApplyFont();
}

void Control::SetUnderline(bool underline) {
  mUnderline = underline;
  ApplyFont();
}

void Control::ApplyFont() {
  if (!mWidget) return;
  QFont font = ThemeFont(mTextFont, mTextSize);
  font.setBold(mBold);
  font.setItalic(false);  // whatever the desktop's font is
  font.setUnderline(mUnderline);
  mWidget->setFont(font);
  FontChanged();
}

// Text that looks like mark-up is escaped and wrapped in a span, so that "<b>" appears as typed.
// Line breaks are replaced after the escaping, which would otherwise turn the br tags into visible
// text.
void Control::SetHelpTag(const QString& text) {
  // Qt shows what looks like mark-up as mark-up.
  mWidget->setToolTip(Qt::mightBeRichText(text)
                          ? QStringLiteral("<span>%1</span>")
                                .arg(text.toHtmlEscaped().replace(QLatin1Char('\n'), QLatin1String("<br>")))
                          : text);
}

void Control::SetMouseCursor(Qt::CursorShape shape) {
  mWidget->setCursor(shape);
}

void Control::Refresh() {
  if (mWidget) mWidget->repaint();
}

void Control::AddMenuHandler(const QString& itemName, MenuHandler handler) {
  mMenuHandlers.emplace_back(itemName, std::move(handler));
}

// Qt may bring the same key or press first to a watched part and then to the widget around it.
// Both pass through here with the same input count, and only the first is taken. The count is kept
// per control, so an enclosing control can still take the input.
bool Control::IsNewInput() {
  const uint64_t input = Application::Instance().InputCount();
  if (mSeenInput == input) return false;
  mSeenInput = input;
  return true;
}

bool Control::QtEvent(QObject* target, QEvent* event) {
  const auto position = [&] {
    const QPoint point = static_cast<QMouseEvent*>(event)->position().toPoint();
    // Handlers get positions in the control's own widget, also when an inner part was hit.
    return target == mWidget ? point : static_cast<QWidget*>(target)->mapTo(mWidget, point);
  };
  switch (event->type()) {
    case QEvent::KeyPress: {
      if (!IsNewInput()) return false;
      const auto& press = *static_cast<const QKeyEvent*>(event);
      // Access keys go first; KeyDown never hears of one that was used.
      if (IsAccessKey(press)) return true;
      const QString key = KeyText(press);
      return !key.isEmpty() && Event_KeyDown(key);
    }
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonDblClick: {
      if (!IsNewInput()) return false;
      const QPoint at = position();
      mPressed = Event_MouseDown(at.x(), at.y());
      return mPressed;
    }
    case QEvent::MouseButtonRelease: {
      if (!mPressed) return false;
      // Cleared before the handler runs, so that one that throws leaves no release due.
      mPressed = false;
      const QPoint at = position();
      Event_MouseUp(at.x(), at.y());
      return true;
    }
    case QEvent::MouseMove: {
      const QPoint at = position();
      Event_MouseMove(at.x(), at.y());
      // While a consumed press is held, the widget doesn't see the moves either, as it never saw
      // the press.
      return mPressed;
    }
    case QEvent::Leave:
      // Leaving an inner part may only mean moving to another part of the same control.
      if (target == mWidget) Event_MouseExit();
      return false;
    default:
      return false;
  }
}
