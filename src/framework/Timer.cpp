#include "framework/Timer.h"

#include "framework/Application.h"
#include "framework/Window.h"

struct Timer::State {
  QTimer Qt;
  Control* Owner;
  int64_t Mode = Off;
};

Timer::Timer(Control* owner) : state_(std::make_shared<State>()) {
  state_->Owner = owner;
  QObject::connect(&state_->Qt, &QTimer::timeout, &state_->Qt, [this] { Fire(); });
}

Timer::~Timer() {
  state_->Qt.disconnect();
}

int64_t Timer::Mode() const {
  return state_->Mode;
}

void Timer::SetMode(int64_t mode) {
  state_->Mode = mode;
  state_->Qt.setSingleShot(mode == Once);
  if (mode == Off) {
    state_->Qt.stop();
  } else {
    state_->Qt.start();
  }
}

int64_t Timer::Period() const {
  return state_->Qt.interval();
}

void Timer::SetPeriod(int64_t milliseconds) {
  state_->Qt.setInterval(static_cast<int>(std::max<int64_t>(milliseconds, 0)));
}

void Timer::Fire() {
  const auto state = state_;  // the action may end the timer's owner
  Control* owner = state->Owner;
  if (owner) {
    Window* window = owner->TopWindow();
    if (!window) window = dynamic_cast<Window*>(owner);
    if (window && window->isPanel_) window = nullptr;  // a panel that stands nowhere yet
    if (window && window->closed_) return SetMode(Off);
    if (!window || !window->everShown_) {
      // Its time has come before its window: it goes on as soon as that is shown.
      state->Qt.stop();
      const auto goOn = [weak = std::weak_ptr(state)] {
        if (const auto waiting = weak.lock(); waiting && waiting->Mode != Off) waiting->Qt.start();
      };
      if (window)
        window->whenShown_.push_back(goOn);
      else
        QTimer::singleShot(50, &state->Qt, goOn);
      return;
    }
  }
  if (state->Mode == Once) state->Mode = Off;
  const auto run = [this] { Action(); };
  if (owner) {
    owner->Guarded(run);
    return;
  }
  try {
    run();
  } catch (...) {
    Application::Instance().HandleException();
  }
}
