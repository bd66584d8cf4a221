// The entry of an investment transaction inside its row of the register.
#pragma once

#include "investments/InvestmentTransactionContainer.h"
#include "transactions/EntryWindows.h"

class InlineInvestmentTransactionWindow : public InlineEntryWindow<InvestmentTransactionContainer> {
 public:
  using InlineEntryWindow::InlineEntryWindow;
};
