/*
 * Gives one new value to all selected rows of a register. The row tags are collected first, a
 * dialog asks for the value, one bulk call for the chosen field writes it, and the changed
 * transactions are announced last.
 */
#include "app/App.h"
#include "controls/CustomListBox.h"
#include "data/BulkChange.h"
#include "data/Database.h"
#include "dialogs/BulkWindow.h"
#include "mainwindow/TransactionsChanged.h"
#include "ui/OpenWindow.h"
#include "ui/Popups.h"
#include "ui/ToolWindows.h"

void UI::OpenSetBulkWindow(CustomListBox& list, BulkField field) {
  if (!CheckSelected(list)) return;
  std::vector<Variant> transactions;
  for (int64_t row = 0; row < list.ListCount(); ++row)
    if (list.Selected(row)) transactions.push_back(list.RowTag(row));

  const auto window = Make<BulkWindow>(field);
  if (OpenWindow(window, true, true) != ButtonResultWindow::Saved) return;

  Data::Database& database = *App().MainDatabase;
  // Memo and Number are written from the dialog's Text, Payee and Category from its ID. The calls
  // get the full row tags, not just the transaction numbers.
  switch (field) {
    case BulkField::Memo:
      Data::SetBulkTransactionMemo(database, window->Text, transactions);
      break;
    case BulkField::Payee:
      Data::SetBulkTransactionPayee(database, window->ID, transactions);
      break;
    case BulkField::Category:
      Data::SetBulkTransactionCategory(database, window->ID, transactions);
      break;
    case BulkField::Number:
      Data::SetBulkTransactionNumber(database, window->Text, transactions);
      break;
  }

  // Several selected rows can be lines of one transaction.
  std::set<int64_t> changed;
  // The set keeps a number once, so a transaction is announced once however many of its lines were
  // selected.
  for (const Variant& row : transactions) changed.insert(row.Integer());
  TransactionsChanged({changed.begin(), changed.end()});
}
