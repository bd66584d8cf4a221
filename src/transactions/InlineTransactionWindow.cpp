/*
 * Builds the transaction panel, embeds it locked to all four edges, sizes the window around it and
 * only then lets the panel choose its first focus; arranging over the columns is handed on to the
 * panel.
 */
#include "transactions/InlineTransactionWindow.h"

#include "transactions/TransactionContainer.h"

InlineTransactionWindow::InlineTransactionWindow(const UI::ItemOptions& options)
    : InlineWindow(*options.Parent, *options.List, options.Row), mOptions(options) {}

void InlineTransactionWindow::Prepare() {
  const auto panel = Make<TransactionContainer>(*this, mOptions, true);
  Panel = panel.Get();
  Panel->RecordButtonsContainer1->LinuxDontResize = true;
  Panel->Embed(*this, {0, 0, Width(), Height()}, Lock::Left | Lock::Top | Lock::Right | Lock::Bottom);
  SizeInlineWindow();
  Panel->ChooseFirstFocus();
}

void InlineTransactionWindow::ArrangeOverColumns(const CustomListBox& list) {
  Panel->ArrangeOverColumns(list);
}
