// What answers a menu command: true ends the command's way, false passes it on. One that gives nothing always answers.
//
//   AddMenuHandler("FileSaveAs", [this] { SaveAs(); });
#pragma once

class MenuHandler {
 public:
  template <std::invocable Handler>
  MenuHandler(Handler handler) {
    if constexpr (std::is_void_v<std::invoke_result_t<Handler&>>) {
      mAnswer = [handler = std::move(handler)] { return handler(), true; };
    } else {
      mAnswer = std::move(handler);
    }
  }
  bool operator()() const { return mAnswer(); }

 private:
  std::function<bool()> mAnswer;
};

using MenuHandlers = std::vector<std::pair<QString, MenuHandler>>;  // by the item's name
