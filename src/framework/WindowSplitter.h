// A vertical bar that the user drags. The control before it gets wider or narrower, the one behind moves its left edge;
// designed overlaps stay. Positions are window pixels, for bars inside a page too.
#pragma once

#include "framework/Control.h"
#include "framework/Graphics.h"

class WindowSplitter : public Control {
 public:
  WindowSplitter();
  void AddControl(Control* control, bool beforeSplitter);
  int64_t Position() const { return Left(); }
  void SetPosition(int64_t x);  // moves, resizes and raises as a drag does
  // Where it was put, also when there is no room for it there.
  int64_t WantedPosition() const { return Left() - mPushed; }
  // After the window or a minimum has changed: the bar goes to where it was put, or as near to it as there is room.
  void Fit() { SetPosition(WantedPosition()); }
  // From the window's left and right edge.
  void SetMinBeforeArea(int64_t pixels) { mMinBefore = pixels; }
  void SetMinAfterArea(int64_t pixels) { mMinAfter = pixels; }

  Event<void(int64_t x, int64_t y)> SplitterMoved;
  Event<void(Graphics& g, bool isHorizontal)> Paint;  // alone draws the bar

 protected:
  bool QtEvent(QObject* target, QEvent* event) override;

 private:
  int64_t Within(int64_t x) const;

  std::vector<std::pair<Control*, bool>> mControls;
  int64_t mMinBefore = 0, mMinAfter = 0;
  int64_t mPushed = 0;           // how far the bar stands from where it was put
  std::optional<int64_t> mGrab;  // from the pointer to the bar's left edge while it is dragged
};
