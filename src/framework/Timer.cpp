/*
 * Wraps a QTimer whose timeout runs Fire, which decides by the owner's window whether the action
 * runs now, waits or is dropped. The state sits behind a shared pointer, so it lasts through a
 * Fire whose action destroys the Timer.
 */
#include "framework/Timer.h"

#include "framework/Application.h"
#include "framework/Window.h"

struct Timer::State {
  QTimer Qt;
  Control* Owner;
  int64_t Mode = Off;
};

Timer::Timer(Control* owner) : mState(std::make_shared<State>()) {
  mState->Owner = owner;
  QObject::connect(&mState->Qt, &QTimer::timeout, &mState->Qt, [this] { Fire(); });
}

Timer::~Timer() {
  // The state can outlive this object, and the connected lambda holds a bare pointer to it.
  mState->Qt.disconnect();
}

int64_t Timer::Mode() const {
  return mState->Mode;
}

void Timer::SetMode(int64_t mode) {
  mState->Mode = mode;
  mState->Qt.setSingleShot(mode == Once);
  if (mode == Off) {
    mState->Qt.stop();
  } else {
    mState->Qt.start();
  }
}

void Timer::SetPeriod(int64_t milliseconds) {
  mState->Qt.setInterval(static_cast<int>(std::max<int64_t>(milliseconds, 0)));
}

void Timer::Fire() {
  const auto state = mState;  // the action may end the timer's owner
  Control* owner = state->Owner;
  if (owner) {
    Window* window = owner->TopWindow();
    if (!window) window = dynamic_cast<Window*>(owner);
    if (window && window->mIsPanel) window = nullptr;  // a panel that stands nowhere yet
    if (window && window->mClosed) return SetMode(Off);
    if (!window || !window->mEverShown) {
      // Its time has come before its window: it goes on as soon as that is shown.
      state->Qt.stop();
      // The weak pointer keeps no ended timer alive, and one set Off meanwhile stays off. A
      // restart waits the full period again: at 250 ms without a window, the next look comes after
      // about 300.
      const auto goOn = [weak = std::weak_ptr(state)] {
        if (const auto waiting = weak.lock(); waiting && waiting->Mode != Off) waiting->Qt.start();
      };
      if (window)
        window->mWhenShown.push_back(goOn);
      else
        QTimer::singleShot(50, &state->Qt, goOn);
      return;
    }
  }
  // Done before the action, so that a Start inside it isn't undone.
  if (state->Mode == Once) state->Mode = Off;
  const auto run = [this] { Action(); };
  if (owner) {
    owner->Guarded(run);
  } else {
    Application::Instance().Guarded(run);
  }
}
