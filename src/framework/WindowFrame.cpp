/*
 * Keeps the content's place in mPlace and the Qt widget in step, both ways: SetBounds pushes a
 * place out through ApplyBounds, and FrameEvent reads back what the user or the window manager
 * did. mPlace leaves out the menu bar, so BarHeight is added on the way out and taken off on the
 * way in. Both ways end in FrameMoved, which gathers many changes into one later ReportGeometry.
 * PlaceBeforeShow settles flags, menu bar, position and native parent, in that order, before the
 * window appears.
 */
#include "framework/WindowFrame.h"

#include <QScreen>
#include <QWindow>

#include "framework/Application.h"
#include "framework/Keys.h"
#include "framework/ModalLoop.h"

namespace {

constexpr int Smallest = 64, Largest = 32000;  // sides of a window
constexpr int TitleBar = 32;                   // what the desktop draws above it

int ToInt(int64_t value) {
  return static_cast<int>(value);
}

}  // namespace

void Window::SetTitle(const QString& title) {
  mTitle = title;
  Widget()->setWindowTitle(title);
}

int64_t Window::Left() const {
  return mPlace.Left;
}
int64_t Window::Top() const {
  return mPlace.Top;
}
int64_t Window::Width() const {
  return mPlace.Width;
}
int64_t Window::Height() const {
  return mPlace.Height;
}

// An inline host is never limited: it shrinks to a pixel while its row is scrolled away.
Place Window::Limited(Place bounds) const {
  if (mFrame == InlineFrame) return bounds;
  bounds.Width = std::clamp<int64_t>(bounds.Width, Smallest, Largest);
  bounds.Height = std::clamp<int64_t>(bounds.Height, Smallest, Largest);
  return bounds;
}

void Window::SetBounds(const Place& bounds) {
  const Place old = std::exchange(mPlace, Limited(bounds));
  // A change of size alone, as from SetSize, doesn't count as placing, so PlaceBeforeShow may
  // still centre the window.
  if (old.Left != mPlace.Left || old.Top != mPlace.Top) mPlaced = true;
  ApplyBounds();
  // After ApplyBounds, so that the content already has its new size when the controls are
  // adjusted.
  if (old.Width != mPlace.Width || old.Height != mPlace.Height) AdjustControls();
  FrameMoved();
}

void Window::ReturnTo(Place bounds) {
  constexpr int titleHeight = 16, handle = 50;  // as much of the title bar as the mouse needs
  // The strip just above the menu bar: with Top 100 and no bar it covers the rows 84 to 99. A
  // screen counts if it shows the full height of the strip and at least 50 pixels of its width.
  const QRect title(ToInt(bounds.Left), ToInt(bounds.Top) - BarHeight() - titleHeight, ToInt(bounds.Width),
                    titleHeight);
  const auto screens = QGuiApplication::screens();
  const auto shown = std::ranges::find_if(screens, [&](const QScreen* screen) {
    const QRect seen = title & screen->geometry();
    return seen.width() >= handle && seen.height() == titleHeight;
  });
  const bool isGone = shown == screens.end();

  const QRect room = (isGone ? QGuiApplication::primaryScreen() : *shown)->availableGeometry();
  const int above = BarHeight() + TitleBar;
  // Below its designed size it would hide its buttons.
  const int64_t width = std::max<int64_t>(room.width(), Width());
  const int64_t height = std::max<int64_t>(room.height() - above, Height());
  // A width of 2560 saved on a larger screen becomes 1920 in a room that wide, starting at the
  // room's left edge.
  if (bounds.Width > width) bounds.Left = room.left(), bounds.Width = width;
  if (bounds.Height > height) bounds.Top = room.top() + above, bounds.Height = height;
  // It may lie on two screens, but not beyond them.
  QRegion beyond(ToInt(bounds.Left), ToInt(bounds.Top), ToInt(bounds.Width), ToInt(bounds.Height));
  // What is left after all screens are taken away lies on none of them.
  for (const QScreen* screen : screens) beyond -= screen->geometry();
  if (!beyond.isEmpty()) {
    // QRect::right() is the last pixel inside, hence the 1. In a room from 0 to 1919 a window 800
    // wide at 1500 moves to 1120. If it is wider than the room, the left edge wins.
    bounds.Left = std::max<int64_t>(std::min(bounds.Left, room.right() + 1 - bounds.Width), room.left());
    bounds.Top = std::max<int64_t>(std::min(bounds.Top, room.bottom() + 1 - bounds.Height), room.top() + above);
  }
  // Without its screen only the size returns; the old position would be out of sight.
  isGone ? SetSize(bounds.Width, bounds.Height) : SetBounds(bounds);
}

int Window::BarHeight() const {
  // isHidden() and not isVisible(), which is false for a bar in a window that isn't shown yet,
  // when the height is already needed.
  return mBar && !mBar->isHidden() ? mBar->sizeHint().height() : 0;
}

void Window::ApplyBounds() {
  QWidget* frame = Widget();
  // The limits come first: Qt would hold the new size to the old ones, above all in a window of
  // fixed size.
  ApplyLimits();
  // Top 100 and Height 400 with a bar of 24 make a frame at 76 that is 424 high.
  const QSize size(ToInt(mPlace.Width), ToInt(mPlace.Height) + BarHeight());
  const QPoint corner(ToInt(mPlace.Left), ToInt(mPlace.Top) - BarHeight());
  if (!frame->isWindow()) {
    // A child's geometry counts from its parent, but mPlace holds screen pixels.
    frame->setGeometry(QRect(frame->parentWidget()->mapFromGlobal(corner), size));
  } else if (mPlaced) {
    frame->setGeometry(QRect(corner, size));
  } else {
    // Not placed yet: only the size is set and the position is left to the window manager.
    frame->resize(size);
  }
  LayOutFrame();
}

void Window::ApplyLimits() {
  if (mFrame == InlineFrame) return;
  if (mResizeable) {
    Widget()->setMinimumSize(Smallest, Smallest + BarHeight());
    Widget()->setMaximumSize(Largest, Largest + BarHeight());
  } else {
    Widget()->setFixedSize(ToInt(mPlace.Width), ToInt(mPlace.Height) + BarHeight());
  }
}

void Window::LayOutFrame() {
  const int bar = BarHeight();
  // The widget's real size, not mPlace: FrameEvent calls this before mPlace has followed.
  const QSize size = Widget()->size();
  if (mBar) mBar->setGeometry(0, 0, size.width(), bar);
  mContent->setGeometry(0, bar, size.width(), std::max(size.height() - bar, 0));
}

void Window::SetResizeable(bool resizeable) {
  mResizeable = resizeable;
  ApplyLimits();
}

// The title bar follows when PlaceBeforeShow applies the flags; the Close event in FrameEvent
// reads the value at once.
void Window::SetCloseButton(bool has) {
  mCloseButton = has;
}
void Window::SetMinimizeButton(bool has) {
  mMinimizeButton = has;
}

void Window::ApplyFlags(bool hasParent) {
  // Only dialogs are kept above their parent.
  Qt::WindowFlags flags = hasParent ? Qt::Dialog : Qt::Window;
  // CustomizeWindowHint turns off Qt's default set of hints, so that a button appears only if its
  // flag is added below.
  flags |= Qt::CustomizeWindowHint | Qt::WindowTitleHint | Qt::WindowSystemMenuHint;
  if (mCloseButton) flags |= Qt::WindowCloseButtonHint;
  // Those of fixed size are dialogs.
  if (mResizeable) flags |= Qt::WindowMaximizeButtonHint;
  if (mResizeable && mMinimizeButton) flags |= Qt::WindowMinimizeButtonHint;
  // setWindowFlags hides a widget that is on the screen, so equal flags are not set again.
  if (Widget()->windowFlags() != flags) Widget()->setWindowFlags(flags);
}

void Window::SetMenuBarVisible(bool visible) {
  mMenuBarVisible = visible;
  ApplyMenuBar();
}

bool Window::HasMenuBar() const {
  return mMenuBarVisible && mFrame != InlineFrame && Application::Instance().MainMenu;
}

// The bar is made when first needed and afterwards only hidden. Its menus are filled in before
// ApplyBounds, which measures it.
void Window::ApplyMenuBar() {
  const bool has = HasMenuBar();
  if (has && !mBar) mBar = new QMenuBar(Widget());
  if (!mBar) return;
  if (has) Application::Instance().MainMenu->Synchronize(mBar);
  mBar->setVisible(has);
  ApplyBounds();
}

void Window::PlaceBeforeShow() {
  auto parent = std::dynamic_pointer_cast<Window>(mAttachedTo.lock());
  if (mFrame == InlineFrame) {
    Widget()->setAutoFillBackground(true);
    if (!parent) parent = Application::Instance().FrontWindow().Shared();
    if (!parent) return;
    AttachTo(*parent);
    // Before ApplyBounds, which maps the corner through this parent.
    Widget()->setParent(parent->mContent);
    ApplyBounds();
    return;
  }
  // Only a parent on the screen can have this window above it. window() finds the top-level widget
  // if the parent is itself an inline host.
  const QWidget* above = parent && parent->IsShown() ? parent->Widget()->window() : nullptr;
  ApplyFlags(above);
  ApplyMenuBar();
  if (!mPlaced && mPlacement != DefaultPlacement) {
    const QScreen* screen = QGuiApplication::primaryScreen();
    if (mPlacement == CentredOnParent) {
      if (!parent) parent = Application::Instance().FrontWindow().Shared();
      // Only the screen is taken from the parent: the window is centred on that screen, not over
      // the parent.
      if (parent && parent.get() != this && parent->Widget()) screen = parent->Widget()->screen();
    }
    const QRect room = screen->availableGeometry();
    // A window of 560 x 395 in a room of 1920 x 1040 at 0, 0 comes to 680, 322.
    mPlace.Left = room.left() + std::max<int64_t>((room.width() - mPlace.Width) / 2, 0);
    // The title and the menus stay on a small screen. A window that is too large for it fills it.
    const int bars = BarHeight() ? BarHeight() + TitleBar : 0;
    mPlace.Top = room.top() + std::max<int64_t>((room.height() - mPlace.Height) / 2, bars);
    // With a menu bar of 24, bars is 56, so in a room 1040 high a Height of up to 984 fits.
    // Without a menu bar the window isn't maximized here.
    const bool fits = mPlace.Width <= room.width() && mPlace.Height + bars <= room.height();
    if (bars && mResizeable && !fits) Maximize();
    // Makes ApplyBounds set the position too, and keeps a later show from centring the window
    // again.
    mPlaced = true;
  }
  ApplyBounds();
  Widget()->winId();  // makes the native window, at its place, so that its parent can be set
  Widget()->windowHandle()->setTransientParent(above ? above->windowHandle() : nullptr);
}

void Window::FrameMoved() {
  // A drag sends many events but leaves one report waiting. Before the first activation nothing is
  // reported, so design values raise no events.
  if (mReportPending || !mActivated) return;
  mReportPending = true;
  Application::Instance().Later([this, weak = weak_from_this()] {
    if (auto alive = weak.lock()) ReportGeometry();
  });
}

void Window::ReportGeometry() {
  mReportPending = false;
  // mReported stays as it was, so a change skipped here is part of the next report.
  if (mClosed || !mVisible || mGrowing) return;
  // Compared with the last report, not the last change: a window that was moved away and back in
  // between raises nothing.
  const Place old = std::exchange(mReported, mPlace);
  if (old.Left != mPlace.Left || old.Top != mPlace.Top) Event_Moved();
  if (old.Width != mPlace.Width || old.Height != mPlace.Height) Event_Resized();
}

void Window::Maximize() {
  if (IsMaximized()) return;
  if (mVisible) {
    // The window manager answers later: until then the size is the old one and worth no report.
    mGrowing = true;
    // Ends the waiting if no Resize event does, or reports would stay off.
    QTimer::singleShot(500, Context(), [this] {
      if (std::exchange(mGrowing, false)) FrameMoved();
    });
  }
  Widget()->setWindowState((Widget()->windowState() & ~Qt::WindowMinimized) | Qt::WindowMaximized);
  // Qt reports the change as well. Whichever comes first raises the events; the other finds mSize
  // already changed.
  StateChanged();
}

void Window::Restore() {
  Widget()->setWindowState(Qt::WindowNoState);
  StateChanged();
}

bool Window::IsMaximized() const {
  return mSize == Size::Maximized;
}
bool Window::IsMinimized() const {
  return mSize == Size::Minimized;
}
bool Window::FullScreen() const {
  return Widget()->isFullScreen();
}

void Window::StateChanged() {
  const Qt::WindowStates state = Widget()->windowState();
  // A window can be minimized and maximized at once; minimized counts first.
  const Size now = state & Qt::WindowMinimized   ? Size::Minimized
                   : state & Qt::WindowMaximized ? Size::Maximized
                                                 : Size::Normal;
  const Size old = std::exchange(mSize, now);
  if (now == old) return;
  if (now == Size::Minimized) {
    Event_Minimize();
    return;
  }
  // From minimized straight to maximized raises Restore and then Maximize, from normal to
  // maximized just Maximize.
  if (old == Size::Minimized || now == Size::Normal) Event_Restore();
  if (now == Size::Maximized) Event_Maximize();
}

bool Window::FrameEvent(QEvent* event) {
  switch (event->type()) {
    case QEvent::Resize:
    case QEvent::Move: {
      QWidget* frame = Widget();
      // The geometry of a child, hidden or minimized frame is not taken over, so mPlace keeps the
      // last real place.
      if (!frame->isWindow() || !frame->isVisible() || IsMinimized()) return false;
      // First, because the size of mContent is read below.
      LayOutFrame();
      const Place old = mPlace;
      const QPoint corner = frame->geometry().topLeft();
      mPlace = {corner.x(), corner.y() + BarHeight(), mContent->width(), mContent->height()};
      if (mPlace == old) return false;
      if (event->type() == QEvent::Resize) mGrowing = false;
      if (old.Width != mPlace.Width || old.Height != mPlace.Height) AdjustControls();
      FrameMoved();
      return false;
    }
    case QEvent::WindowStateChange:
      StateChanged();
      return false;
    case QEvent::WindowActivate:
      // Qt passes activation on to child widgets, so an inline host gets it along with the window
      // it lies in.
      if (mFrame == InlineFrame || !mVisible) return false;
      if (!ModalLoop::IsBlocked(Widget())) Application::Instance().BringToFront(this);
      // The first activation starts the reports, measured from the place the window has now.
      if (!std::exchange(mActivated, true)) mReported = mPlace;
      Event_Activate();
      return false;
    case QEvent::WindowDeactivate:
      if (mFrame != InlineFrame && mActivated && !mClosed) Event_Deactivate();
      return false;
    case QEvent::Close:
      // Not before Qt is done with the event: as long as a question waits in here, Qt takes a second press on the close
      // box as granted and removes the window from the screen, whatever the answer will be.
      event->ignore();
      if (mCloseButton) {
        Application::Instance().Later([this, weak = weak_from_this()] {
          if (auto alive = weak.lock()) Close();
        });
      }
      return true;
    default:
      return false;
  }
}

bool Window::QtEvent(QObject* target, QEvent* event) {
  if (!mIsPanel && target == Widget()) {
    if (event->type() == QEvent::KeyPress) {
      const auto* key = static_cast<QKeyEvent*>(event);
      const QString text = KeyText(*key);
      // The window's own handler comes before the buttons. A key held down presses a button once,
      // not with each repeat.
      if (!text.isEmpty() && (Event_KeyDown(text) || (!key->isAutoRepeat() && PressButtonFor(text)))) return true;
      return mFrame == InlineFrame;  // what is typed into the host is not for the window below
    }
    if (FrameEvent(event)) return true;
  }
  return Control::QtEvent(target, event);
}
