// The entry of a transaction inside its row of the register, each field under the heading of its column.
#pragma once

#include "ui/InlineWindow.h"
#include "ui/OpenItemWindow.h"

class TransactionContainer;

class InlineTransactionWindow : public InlineWindow {
 public:
  explicit InlineTransactionWindow(const UI::ItemOptions& options);

  TransactionContainer* Panel = nullptr;

 protected:
  void Prepare() override;
  void ArrangeOverColumns(const CustomListBox& list) override;

 private:
  UI::ItemOptions mOptions;
};
