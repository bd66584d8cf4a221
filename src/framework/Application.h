// The running program: its event loop, its windows, the commands of its menus and the place where every unhandled
// exception ends. There is one; the program derives its own from it.
#pragma once

#include "base/FolderItem.h"
#include "framework/Menu.h"
#include "framework/MenuHandler.h"

class Control;
class Picture;
class Window;

class Application {
 public:
  Application(int& argumentCount, char** arguments);
  virtual ~Application();
  static Application& Instance();

  // Event_Open, then Event_NewDocument or Event_OpenDocument for each path of the command line, then the event loop.
  int Run();
  // Asks every window with Event_CancelClose(true); the first true ends the quit. Else closes all and ends every loop.
  void Quit();
  bool IsQuitting() const { return mQuitting; }

  virtual void Event_Open() {}
  virtual void Event_NewDocument() {}
  virtual void Event_OpenDocument(const FolderItem& file);
  virtual void Event_Activate() {}  // the program comes to the front, or leaves it
  virtual void Event_Deactivate() {}
  virtual void Event_EnableMenuItems() {}
  // The user logs out, or the system ends the program: whoever could answer a question may be gone. Save what counts.
  virtual void Event_SessionEnd() {}
  // True: go on. What it raises itself is dropped.
  virtual bool Event_UnhandledException(const RuntimeException& exception);

  // All windows made and neither closed nor released, hidden ones too, the oldest first. A copy: windows may close
  // while the caller walks it.
  std::vector<Ref<Window>> Windows() const;
  Ref<Window> FrontWindow() const;  // never an inline host
  bool ModalOpen() const;           // a modal window other than an inline host is up

  Ref<MenuBar> MainMenu;
  void AddMenuHandler(const QString& itemName, MenuHandler handler);
  void EnableMenuItems();  // an enabling pass now
  bool Dispatch(const QString& itemName);

  void SetIcon(const Ref<Picture>& icon);  // of all windows
  void ShowWaitCursor(bool wait);          // one slot, no counting
  void PaintPending();                     // repaints the visible windows at once and lets nothing else happen
  static void Pause(int64_t milliseconds);
  static void Beep();
  static bool ControlKeyDown();
  static int64_t MouseX();
  static int64_t MouseY();

  // Runs it from the event loop, after the handler that is running now and never during PaintPending.
  void Later(std::function<void()> call);
  // Where every exception that reaches the edge of Qt ends. Called inside a catch block.
  void HandleException();
  void Guarded(const std::function<void()>& call);  // what it throws ends there

 protected:
  uint64_t InputCount() const;  // of key and mouse presses so far

 private:
  friend class Control;
  friend class Window;
  friend class Timer;
  class Gate;  // sees every event of Qt first
  struct State;

  static std::unique_ptr<State> StartQt(int& argumentCount, char** arguments);
  void Enlist(Window* window);
  void Keep(Window* window);  // shown windows live until they are closed
  void Remove(Window* window);
  void BringToFront(Window* window);
  void LeaveFront(Window* window);
  QWidget* FocusedWidget() const;
  bool IsAnswered(const QString& itemName) const;  // by the focused control, the front window or the application
  void DisableUnanswered(const MenuItem& menu);
  bool PressShortcut(const QKeyEvent& key);
  void Report(const RuntimeException& exception);
  void HeedSignals();

  std::unique_ptr<State> mState;
  MenuHandlers mMenuHandlers;
  QPointer<QWidget> mFocused;  // the last part of a control that had the focus
  bool mQuitting = false;
};

// Shows the wait cursor while it lives.
class WaitCursor {
 public:
  WaitCursor() { Application::Instance().ShowWaitCursor(true); }
  ~WaitCursor() { Application::Instance().ShowWaitCursor(false); }
  WaitCursor(const WaitCursor&) = delete;
  WaitCursor& operator=(const WaitCursor&) = delete;
};
