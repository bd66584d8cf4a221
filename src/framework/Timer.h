// Runs its action later, from the event loop. A timer that belongs to a window, or to a control in one, waits until the
// window was shown, and never fires after it has closed.
//
//   SplitTimer.Action = [this] { SplitTimer_Action(); };
//   SplitTimer.Start(250);
#pragma once

#include "base/Event.h"

class Control;

class Timer {
 public:
  explicit Timer(Control* owner = nullptr);  // a window, panel or control
  ~Timer();

  static constexpr int64_t Off = 0, Once = 1, Repeating = 2;
  int64_t Mode() const;
  void SetMode(int64_t mode);  // Once starts anew; a single run is off when Action begins
  void SetPeriod(int64_t milliseconds);
  void Start(int64_t milliseconds) {
    SetPeriod(milliseconds);
    SetMode(Once);
  }

  Event<void()> Action;

 private:
  void Fire();

  struct State;
  std::shared_ptr<State> mState;
};
