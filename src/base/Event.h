// An event holds the one handler that its owner gave it. Raising it without a handler gives false, 0 or nothing.
//
//   SaveButton->Action = [this] { SaveButton_Action(); };
#pragma once

template <class Signature>
class Event;

template <class Result, class... Arguments>
class Event<Result(Arguments...)> {
 public:
  Event() = default;
  Event(const Event&) = delete;
  Event& operator=(const Event&) = delete;

  template <class Handler>
  Event& operator=(Handler handler) {
    mHandler = std::move(handler);
    return *this;
  }
  void Clear() { mHandler = nullptr; }
  explicit operator bool() const { return static_cast<bool>(mHandler); }

  Result operator()(Arguments... arguments) const {
    if (!mHandler) return Result();
    auto handler = mHandler;  // the handler may replace itself while it runs
    return handler(std::forward<Arguments>(arguments)...);
  }

 private:
  std::function<Result(Arguments...)> mHandler;
};
