// The entry of a transaction in a window of its own: where the user prefers it to the row of the register, from search
// results and reports, and for reminders. A reminder that is due can be recorded without showing the window.
#pragma once

#include "transactions/EntryWindows.h"
#include "transactions/TransactionContainer.h"

class TransactionWindow : public EntryWindow<TransactionContainer> {
 public:
  using EntryWindow::EntryWindow;

 protected:
  void Layout() override {
    EntryWindow::Layout();
    SetTitle("Transaction");
    SetSize(651, 397);
  }
};
