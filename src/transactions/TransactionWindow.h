// The entry of a transaction in a window of its own: where the user prefers it to the row of the register, from search
// results and reports, and for reminders. A reminder that is due can be recorded without showing the window.
#pragma once

#include "controls/ButtonResultWindow.h"
#include "ui/OpenItemWindow.h"

class TransactionContainer;

class TransactionWindow : public ButtonResultWindow {
 public:
  explicit TransactionWindow(const UI::ItemOptions& options);

  void RecordButtonPush();

  TransactionContainer* Panel = nullptr;

 protected:
  void Layout() override;
  void Prepare() override;

 private:
  UI::ItemOptions mOptions;
};
