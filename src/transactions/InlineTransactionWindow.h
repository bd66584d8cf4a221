// The entry of a transaction inside its row of the register, each field under the heading of its column.
#pragma once

#include "transactions/EntryWindows.h"
#include "transactions/TransactionContainer.h"

class InlineTransactionWindow : public InlineEntryWindow<TransactionContainer> {
 public:
  using InlineEntryWindow::InlineEntryWindow;
};
