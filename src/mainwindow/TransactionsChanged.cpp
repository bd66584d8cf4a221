/*
 * Brings open views up to date after transactions have changed. OpenTransactionOfRow lets the user
 * edit one transaction and, unless that is cancelled, passes its identifier to
 * TransactionsChanged, which refreshes the reconciliation and the main window.
 */
#include "mainwindow/TransactionsChanged.h"

#include "app/App.h"
#include "controls/ButtonResultWindow.h"
#include "mainwindow/MainWindow.h"
#include "reconcile/ReconcileWindow2.h"
#include "register/RegisterPage.h"
#include "ui/OpenItemWindow.h"

void TransactionsChanged(const std::vector<int64_t>& transactionIds) {
  if (transactionIds.empty() || !App().MainWindowPointer) return;
  // As a set, an identifier given twice counts once.
  const std::set<int64_t> changed(transactionIds.begin(), transactionIds.end());
  if (const Ref<ReconcileWindow2> reconciling = ReconcileWindow2::Shown()) {
    reconciling->RegisterList->RefreshTransactions(changed);
    reconciling->RegisterList->Recorded();
  }
  MainWindow& window = *App().MainWindowPointer;
  // A shown register needs only its changed rows and the balances renewed; another page may draw
  // on the transactions in other ways, so its contents are refreshed as a whole.
  if (App().CurrentPage == MainWindow::Register) {
    window.RegisterView->RegisterList->RefreshTransactions(changed);
    window.RefreshBalances();
  } else {
    window.RefreshWindowContents(false, true);
  }
}

void OpenTransactionOfRow(const CustomListBox& list) {
  const int64_t row = list.ListIndex();
  const int64_t id = row < 0 ? 0 : list.RowTag(row).Integer();  // 0: a sum, or a gap
  // The account is looked up at this moment, because the list may be older than the database.
  const int64_t account = id == 0 ? 0 : App().MainDatabase->GetTransactionAccountId(id);
  if (account == 0) return;  // deleted in the meantime
  const int64_t result = UI::OpenItemWindow(
      UI::Item::Transaction,
      {.ItemId = id, .NoAddMore = true, .AccountId = account, .Parent = list.TopWindow(), .AlwaysInWindow = true});
  if (result != ButtonResultWindow::Cancelled) TransactionsChanged({id});
}
