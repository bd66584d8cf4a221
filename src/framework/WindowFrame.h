// The Qt side of a window of its own: a frame that the window manager decorates, with the menu bar and the content in
// it. For an inline host it is a plain child that lies over the content of another window.
#pragma once

#include "framework/Window.h"

class Window::FrameWidget : public QWidget {
 public:
  Window* Owner = nullptr;  // none once the window is gone: the widget lives on until the event loop comes round

 protected:
  bool focusNextPrevChild(bool next) override {
    return Owner && Owner->Guarded([&] { return Owner->MoveFocus(next); });
  }
};
