// The entry of an investment transaction in a window of its own: where the user prefers it to the row of the register,
// from search results, while reconciling, and from the register of the account that paid.
#pragma once

#include "investments/InvestmentTransactionContainer.h"
#include "transactions/EntryWindows.h"

class InvestmentTransactionWindow : public EntryWindow<InvestmentTransactionContainer> {
 public:
  using EntryWindow::EntryWindow;

 protected:
  void Layout() override {
    EntryWindow::Layout();
    SetTitle("Investment Transaction");
    SetSize(636, 360);
  }
};
