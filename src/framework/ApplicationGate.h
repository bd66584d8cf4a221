// The one place that every event of Qt passes: here waits block the windows below them, and menu shortcuts are matched.
// Used by Application alone.
#pragma once

#include "framework/Application.h"

class Application::Gate : public QApplication {
 public:
  using QApplication::QApplication;

  uint64_t Inputs = 0;      // of key and mouse presses so far
  int Painting = 0;         // above 0 while something is being painted
  bool PaintsOnly = false;  // everything else is dropped, or waits

  bool event(QEvent* event) override;
  bool notify(QObject* receiver, QEvent* event) override;

 private:
  static void ActivateBlocking(bool restore);
  static bool HasGone(const QWidget* widget);

  QPointer<QWidget> mLastPressed;
};
