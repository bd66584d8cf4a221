// What answers a menu command: true ends the command's way, false passes it on. One that gives nothing always answers.
//
//   AddMenuHandler("FileSaveAs", [this] { SaveAs(); });
#pragma once

class MenuHandler {
 public:
  template <std::invocable Handler>
  MenuHandler(Handler handler) {
    if constexpr (std::is_void_v<std::invoke_result_t<Handler&>>) {
      answer_ = [handler = std::move(handler)] { return handler(), true; };
    } else {
      answer_ = std::move(handler);
    }
  }
  bool operator()() const { return answer_(); }

 private:
  std::function<bool()> answer_;
};

using MenuHandlers = std::vector<std::pair<QString, MenuHandler>>;  // by the item's name
