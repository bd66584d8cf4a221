// What every control has: a place, locks to edges, visibility, a tab position, a font and the common events. Values
// read back as they were set, whether the control can be seen or not, and setting one raises its event before the
// setter returns.
//
// Places are pixels of the content of the control's window or panel, also for children of a page or group. A control
// keeps its distance to each edge that it is locked to: the edge of its page, group or rectangle, else of the window.
#pragma once

#include "base/Event.h"
#include "base/Object.h"
#include "framework/MenuHandler.h"

class Window;

struct Place {
  int64_t Left = 0, Top = 0, Width = 0, Height = 0;
  friend bool operator==(const Place&, const Place&) = default;
};

enum class Lock : unsigned { None = 0, Left = 1, Top = 2, Right = 4, Bottom = 8 };
constexpr Lock operator|(Lock a, Lock b) {
  return static_cast<Lock>(static_cast<unsigned>(a) | static_cast<unsigned>(b));
}
constexpr bool Has(Lock locks, Lock one) {
  return (static_cast<unsigned>(locks) & static_cast<unsigned>(one)) != 0;
}

class Control : public Object {
 public:
  ~Control() override;

  Event<void()> Open;  // once, when the window is complete and before it is shown
  Event<void()> GotFocus;
  Event<void()> LostFocus;  // the focus really moved to another control
  // The key as text: Return 13, Enter 3, arrows and their like a control character of their own (Keys.h). True
  // consumes.
  Event<bool(const QString& key)> KeyDown;
  Event<bool(int64_t x, int64_t y)> MouseDown;  // true consumes the press, and MouseUp follows
  Event<void(int64_t x, int64_t y)> MouseUp;
  Event<void(int64_t x, int64_t y)> MouseMove;
  Event<void()> MouseExit;

  virtual int64_t Left() const { return mPlace.Left; }
  virtual int64_t Top() const { return mPlace.Top; }
  virtual int64_t Width() const { return mPlace.Width; }
  virtual int64_t Height() const { return mPlace.Height; }
  void SetLeft(int64_t left) { SetBounds({left, Top(), Width(), Height()}); }
  void SetTop(int64_t top) { SetBounds({Left(), top, Width(), Height()}); }
  void SetWidth(int64_t width) { SetBounds({Left(), Top(), width, Height()}); }
  void SetHeight(int64_t height) { SetBounds({Left(), Top(), Width(), height}); }
  Place Bounds() const { return {Left(), Top(), Width(), Height()}; }
  virtual void SetBounds(const Place& bounds);  // negative places and sizes of 0 or less read back

  void SetLocks(Lock locks);

  virtual bool Visible() const { return mVisible; }  // the control's own flag, not whether it can be seen
  virtual void SetVisible(bool visible);
  bool Enabled() const { return mEnabled; }
  virtual void SetEnabled(bool enabled);

  int64_t TabIndex() const { return mTabIndex; }  // equal ones go by creation
  void SetTabIndex(int64_t index) { mTabIndex = index; }
  virtual void SetTabStop(bool stop) { mTabStop = stop; }
  void SetFocus();  // kept until the window is shown; nothing on a hidden or disabled control
  bool HasFocus() const;

  void SetTextFont(const QString& font);          // "System", "SmallSystem" or a font's name
  int64_t TextSize() const { return mTextSize; }  // points of 4/3 pixel; 0 is the default size
  void SetTextSize(int64_t size);
  void SetBold(bool bold);
  void SetUnderline(bool underline);

  void SetHelpTag(const QString& text);  // plain text shown when the pointer rests
  void SetMouseCursor(Qt::CursorShape shape);
  void Refresh();  // repaints at once, also inside a running handler

  // Menu commands that this control answers while it has the focus, by the item's name.
  void AddMenuHandler(const QString& itemName, MenuHandler handler);

  // The window or panel that the control belongs to, and the outermost window; none before it was added.
  Window* Owner() const { return mOwner; }
  Window* TopWindow() const;
  Control* Parent() const { return mParent; }  // the enclosing page panel, group or rectangle

  // The Qt side, for the framework, for tests and for pictures of a window.
  QWidget* Widget() const { return mWidget; }
  static Control* Of(const QWidget* widget);  // whose widget or inner part this is, or none

 protected:
  explicit Control(QWidget* widget);

  // What the control itself does on an event. An override calls its base, which raises the owner's handler.
  virtual void Event_Open() { Open(); }
  virtual void Event_GotFocus() { GotFocus(); }
  virtual void Event_LostFocus() { LostFocus(); }
  virtual bool Event_KeyDown(const QString& key) { return KeyDown(key); }
  virtual bool Event_MouseDown(int64_t x, int64_t y) { return MouseDown(x, y); }
  virtual void Event_MouseUp(int64_t x, int64_t y) { MouseUp(x, y); }
  virtual void Event_MouseMove(int64_t x, int64_t y) { MouseMove(x, y); }
  virtual void Event_MouseExit() { MouseExit(); }

  // Sees every Qt event of the widget and of the parts given to Watch before they do. True consumes.
  virtual bool QtEvent(QObject* target, QEvent* event);
  void Watch(QWidget* part);
  // Signals of Qt are connected with this as their context: the widget lives on until the event loop comes round, the
  // control doesn't. The slot enters through Guarded.
  //   QObject::connect(edit, &QLineEdit::textEdited, Context(), [this] { Guarded([this] { Typed(); }); });
  QObject* Context() const;
  // The font, place or state of the control changed: pass it on to inner widgets.
  virtual void FontChanged() {}
  virtual void PlaceChanged() {}
  // The widget that children of this control (a page, a group) stand on.
  virtual QWidget* ChildWidget(int64_t page) const;
  virtual QWidget* FocusWidget() const { return mWidget; }

  // Raises an event from a setter: the control and its windows stay alive meanwhile, and what is thrown reaches the
  // caller of the setter.
  template <class Result, class... Arguments, class... Given>
  Result Raise(const Event<Result(Arguments...)>& event, Given&&... given) {
    if (!event) return Result();
    auto alive = Hold();
    return event(std::forward<Given>(given)...);
  }
  template <class Class, class Result, class... Parameters, class... Given>
  Result Raise(Result (Class::*event)(Parameters...), Given&&... given) {
    auto alive = Hold();
    return (static_cast<Class&>(*this).*event)(std::forward<Given>(given)...);
  }

  // Every call from Qt into a handler goes through here: the control and its windows stay alive meanwhile, and what is
  // thrown ends in the application's handler instead of in Qt's frames.
  template <class F>
  auto Guarded(F&& call) -> decltype(call()) {
    auto alive = Hold();
    try {
      return call();
    } catch (...) {
      ReportException();
    }
    return decltype(call())();
  }

 private:
  friend class Window;
  friend class ContainerControl;
  friend class Application;
  friend class Timer;
  class Filter;

  // The control itself and its outermost window, which holds everything between.
  std::pair<std::shared_ptr<Object>, std::shared_ptr<Object>> Hold();
  static void ReportException();
  bool IsNewInput();           // not an event that an inner part has already passed through here
  Place Surroundings() const;  // of the enclosing page, group or rectangle, else of the window, in its content's pixels
  void Adjust();               // the place from the kept distances
  void KeepDistances();
  void PlaceWidget();
  void ShowPlace();  // on the widget and to the children
  void ApplyFont();
  bool CanTakeFocus() const;

  QPointer<QWidget> mWidget;
  std::unique_ptr<Filter> mFilter;
  const QWidget* mKey;  // the widget, also when Qt has deleted it
  Window* mOwner = nullptr;
  Control* mParent = nullptr;
  int64_t mPage = 0;
  std::vector<Control*> mChildren;
  Place mPlace;
  Lock mLocks = Lock::Left | Lock::Top;
  int64_t mFromLeft = 0, mFromTop = 0, mFromRight = 0, mFromBottom = 0;  // kept distances to the edges
  bool mVisible = true, mEnabled = true;
  int64_t mTabIndex = 0;
  bool mTabStop = true;
  QString mTextFont = QStringLiteral("System");
  int64_t mTextSize = 0;
  bool mBold = false, mUnderline = false;
  bool mPressed = false;  // MouseDown consumed the press: MouseUp is due
  uint64_t mSeenInput = 0;
  MenuHandlers mMenuHandlers;
};
