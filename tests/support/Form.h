// A window whose controls and handlers a test gives it, and which writes down what happens to it.
//
//   auto form = Make<Form>([](Form& form) { form.Add<PushButton>("OK", {10, 10, 104, 27}); });
#pragma once

#include "framework/Window.h"

class Form : public Window {
 public:
  using Step = std::function<void(Form&)>;
  explicit Form(Step create = {}, Step open = {}) : mCreate(std::move(create)), mOpen(std::move(open)) {}

  QStringList Log;
  std::function<bool(bool quitting)> MayNotClose;
  std::function<void()> Closing;
  std::function<void()> EnableMenus;

  // The controls of a class in order of creation.
  template <class T>
  T* The(int64_t number = 0) const {
    for (int64_t i = 0; i < ControlCount(); ++i) {
      auto* control = dynamic_cast<T*>(ControlAt(i));
      if (control && number-- == 0) return control;
    }
    return nullptr;
  }

  void Layout() override { SetSize(400, 300); }
  void CreateControls() override {
    if (mCreate) mCreate(*this);
  }
  void Event_Open() override {
    Log += "Open";
    if (mOpen) mOpen(*this);
  }
  bool Event_CancelClose(bool quitting) override {
    Log += quitting ? "CancelClose(quitting)" : "CancelClose";
    return MayNotClose && MayNotClose(quitting);
  }
  void Event_Close() override {
    Log += "Close";
    if (Closing) Closing();
  }
  void Event_EnableMenuItems() override {
    if (EnableMenus) EnableMenus();
  }
  void Event_Resized() override { Log += "Resized"; }
  void Event_Moved() override { Log += "Moved"; }
  void Event_Maximize() override { Log += "Maximize"; }
  void Event_Restore() override { Log += "Restore"; }

 private:
  Step mCreate, mOpen;
};
