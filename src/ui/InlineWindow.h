// An entry that stands inside a register row: a host without frame, laid over the row and the three below it, that
// holds the entry panel. It follows its row while the register scrolls and its window moves; while the row is out of
// sight the host is a single pixel, and the entry waits in it.
//
// A host makes its panel in Prepare and ends that with SizeInlineWindow. UI::CheckInlineWindows and its siblings find
// the hosts of a window by GetParent.
#pragma once

#include "controls/ButtonResultWindow.h"

class CustomListBox;

class InlineWindow : public ButtonResultWindow {
 public:
  // The window that holds the register, the register, and its row.
  InlineWindow(Window& parent, CustomListBox& list, int64_t row);

  Window* GetParent() const { return &mParent; }
  void SizeInlineWindow();            // lays the host over its row again
  void TakeKeyboard();                // where the user typed last
  void ComeBack();                    // into sight, with the keyboard
  virtual bool IsEdited() const = 0;  // something would be lost if it closed now

 protected:
  void Layout() override;
  void Event_Close() override;
  void Event_FocusMoved(const Control& control) override;
  bool QtEvent(QObject* target, QEvent* event) override;
  virtual void ArrangeOverColumns(const CustomListBox& list) = 0;  // each field of the panel over its column

 private:
  bool IsInSight() const;
  void ScrollToRow();
  void ScrollColumns(int64_t pixels);

  Window& mParent;
  CustomListBox& mList;
  int64_t mRow;
  int64_t mScrolledBy = 0, mScrolledTo = 0;  // the columns, for a field beside the visible ones
};
