// A window of the program. A subclass says what stands in it; the framework makes it in steps, all before it is shown
// and also when it never is:
//
//   constructor (keeps its arguments), Layout (title, size), CreateControls, Prepare, each control's Open, BaseOpen,
//   Event_Open
//
//   class PayeeWindow : public Window {
//     void Layout() override { SetTitle("Payee"); SetSize(560, 395); }
//     void CreateControls() override { NameField = Add<TextField>({185, 16, 340, 22}); }
//   };
//   Make<PayeeWindow>(payee)->ShowModal();
//
// Closing has one path, whoever asks: Event_CancelClose, Event_Close, then the window is off the application's list and
// hidden, and who waited for it goes on. The object lives as long as somebody holds it or one of its handlers runs.
#pragma once

#include "framework/Control.h"
#include "framework/Menu.h"

// The page panel, group or rectangle that a new control stands on.
struct On {
  On(Control* parent = nullptr, int64_t page = 0) : Parent(parent), Page(page) {}
  Control* Parent;
  int64_t Page;
};

class Window : public Control {
 public:
  Window();
  ~Window() override;
  void Made() override;

  // Design values and their changes.
  QString Title() const { return mTitle; }
  void SetTitle(const QString& title);
  void SetSize(int64_t width, int64_t height) { SetBounds({Left(), Top(), width, height}); }
  void SetResizeable(bool resizeable);
  void SetCloseButton(bool has);  // without it the user can't close the window, not by the window manager either
  void SetMinimizeButton(bool has);
  void SetBackColor(const QColor& color);
  // The program's bar stands above the content and doesn't count in Height. Without it no menu key works in the window.
  void SetMenuBarVisible(bool visible);

  static constexpr int64_t DocumentFrame = 0, InlineFrame = 7, SheetFrame = 8;
  int64_t Frame() const { return mFrame; }
  void SetFrame(int64_t frame) { mFrame = frame; }
  static constexpr int64_t DefaultPlacement = 0, CentredOnScreen = 2, CentredOnParent = 3;
  void SetPlacement(int64_t placement) { mPlacement = placement; }

  // The content area in screen pixels; what is read restores the same place.
  int64_t Left() const override;
  int64_t Top() const override;
  int64_t Width() const override;
  int64_t Height() const override;
  void SetBounds(const Place& bounds) override;
  void ReturnTo(Place bounds);  // where it stood last time: that screen may have been larger, or is gone

  void Show();  // in front; brings an open window to the front
  void Hide();
  bool Visible() const override;
  void SetVisible(bool visible) override;
  // Returns when the window is closed or hidden. Windows opened before it take no input meanwhile, later ones do.
  void ShowModal();
  void ShowModalWithin(const Ref<Window>& parent);
  // The window that this one stands above. An inline host lies over its content and moves along with it; without a call
  // it takes the front window when it is shown.
  void AttachTo(Window& parent);
  void Close();
  bool IsClosed() const { return mClosed; }
  bool IsShown() const;  // on the screen now, perhaps minimized
  void Maximize();
  void Restore();
  bool IsMaximized() const;
  bool IsMinimized() const;
  bool FullScreen() const;

  // The window's own controls in order of creation, those on pages and in groups too.
  int64_t ControlCount() const { return static_cast<int64_t>(mControls.size()); }
  Control* ControlAt(int64_t index) const;
  Control* FocusControl() const;  // none while the window isn't shown; a panel tells its window's
  int64_t MouseX() const;
  int64_t MouseY() const;

  virtual void Layout() {}
  virtual void CreateControls() {}
  virtual void Prepare() {}
  virtual void BaseOpen() {}
  void Event_Open() override {}  // needs no call of its base: the owner's handler comes after it
  virtual bool Event_CancelClose(bool quitting);
  virtual void Event_Close() {}
  virtual void Event_Activate() {}
  virtual void Event_Deactivate() {}
  virtual void Event_Resized() {}
  virtual void Event_Moved() {}
  virtual void Event_Maximize() {}
  virtual void Event_Minimize() {}
  virtual void Event_Restore() {}
  virtual void Event_EnableMenuItems() {}
  virtual void Event_FocusMoved(const Control&) {}

  template <class T>
  T* Add(const Place& place, Lock locks = Lock::Left | Lock::Top, On on = {}) {
    auto control = std::make_shared<T>();
    control->Made();
    Insert(control, place, locks, on);
    return control.get();
  }
  // The same with the caption or text of the control.
  template <class T>
  T* Add(const QString& text, const Place& place, Lock locks = Lock::Left | Lock::Top, On on = {}) {
    T* control = Add<T>(place, locks, on);
    control->SetDesignText(text);
    return control;
  }

 protected:
  explicit Window(QWidget* widget);  // panels
  bool QtEvent(QObject* target, QEvent* event) override;
  QWidget* ChildWidget(int64_t page) const override;

 private:
  friend class Application;
  friend class Control;
  friend class ContainerControl;
  friend class Timer;
  class FrameWidget;  // the Qt side of a top-level window
  enum class Size { Normal, Maximized, Minimized };

  void Insert(const std::shared_ptr<Control>& control, const Place& place, Lock locks, On on);
  void Build();         // Layout, CreateControls, Prepare
  void OpenControls();  // each control's Open, then BaseOpen and Event_Open
  void AdjustControls();

  // Frame and geometry (WindowFrame.cpp).
  int BarHeight() const;
  Place Limited(Place bounds) const;
  void ApplyBounds();
  void ApplyLimits();
  void ApplyFlags(bool hasParent);
  void ApplyMenuBar();
  bool HasMenuBar() const;
  void PlaceBeforeShow();
  void LayOutFrame();
  void FrameMoved();
  void ReportGeometry();
  void StateChanged();
  bool FrameEvent(QEvent* event);

  // Focus and keys (Focus.cpp).
  void GiveFocus(Control* control, Qt::FocusReason reason);
  void FocusMoved(Control* control);
  void FocusFirst();
  void ReturnFocus();
  bool MoveFocus(bool next);
  void CollectTabStops(const Control* parent, std::vector<Control*>& stops) const;
  bool PressButtonFor(const QString& key);

  void Present();
  void FinishClose();
  void Disappear();

  const bool mIsPanel;
  QString mTitle;
  bool mResizeable = true, mCloseButton = true, mMinimizeButton = true;
  int64_t mFrame = DocumentFrame, mPlacement = DefaultPlacement;
  bool mPlaced = false, mEverShown = false, mClosed = false, mClosing = false, mOpened = false;
  bool mStaysOpen = false;  // a quit that the running Close event had asked for was refused
  std::vector<std::shared_ptr<Control>> mControls;
  QPointer<QWidget> mContent;
  QPointer<QMenuBar> mBar;
  bool mMenuBarVisible = false;
  std::weak_ptr<Object> mAttachedTo;
  Control* mFocus = nullptr;
  Control* mFocusWish = nullptr;
  bool mMovesFocus = false;  // by code: Qt's own report of it is none of the user's
  Size mSize = Size::Normal;
  bool mActivated = false, mReportPending = false;
  bool mGrowing = false;  // maximized by code, the size has not followed yet
  Place mReported;
  std::vector<std::function<void()>> mWhenShown;  // timers that wait for the window
};
