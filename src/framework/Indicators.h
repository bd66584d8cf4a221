// Small controls that show progress or step a value.
#pragma once

#include <QBasicTimer>

#include "framework/Control.h"

class ProgressBar : public Control {  // from 0 to 100
 public:
  ProgressBar();
  int64_t Value() const;
  void SetValue(int64_t value);
};

// Turns while it is visible; stands still while the thread is held.
class ProgressWheel : public Control {
 public:
  ProgressWheel();

 protected:
  bool QtEvent(QObject* target, QEvent* event) override;

 private:
  void Paint();

  QBasicTimer mTimer;
  int mStep = 0;
};

// Two arrows without a value of their own; never takes the focus. They repeat while they are held down.
class UpDownArrows : public Control {
 public:
  UpDownArrows();
  Event<void()> Up;
  Event<void()> Down;

 protected:
  bool QtEvent(QObject* target, QEvent* event) override;

 private:
  void Paint();
  void Press();

  QBasicTimer mTimer;
  int mPressed = 0;  // 1 up, -1 down
};
